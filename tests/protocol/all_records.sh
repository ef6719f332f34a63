# all_records.sh HEADER...: includes them, and names each record that they describe.
for header; do echo "#include \"$header\""; done
sed -nE 's/^BOOST_DESCRIBE_STRUCT\(([A-Za-z0-9]+),.*/COMPLETE(\1)/p' "$@"
