#!/bin/sh
# Installs what packages.txt lists and this machine lacks. Debian and its relatives only; elsewhere it says what is needed.
cd "$(dirname "$0")" || exit 1
packages=$(grep -v '^#' packages.txt)
missing=
for package in $packages; do
    dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q '^install ok installed' || missing="$missing $package"
done
[ -z "$missing" ] && exit 0
if ! command -v apt-get >/dev/null; then
    echo "Please install:$missing" >&2
    exit 1
fi
root=
[ "$(id -u)" = 0 ] || root=sudo
echo "Installing:$missing"
$root apt-get update -q >/dev/null && DEBIAN_FRONTEND=noninteractive $root apt-get install -q -y --no-install-recommends $missing >/dev/null
