#!/bin/sh
# Installs what packages.txt lists and this machine lacks; with "tests" also what the tests need. On Debian and its relatives only: elsewhere
# CMake says what it does not find.
cd "$(dirname "$0")" || exit 1
lists=packages.txt
[ "$1" = tests ] && lists="$lists packages-tests.txt"

installed() { dpkg-query -W -f '${Status}' "$1" 2>/dev/null | grep -q '^install ok installed'; }
offered() { LC_ALL=C apt-cache policy "$1" 2>/dev/null | grep -q 'Candidate: [^(]'; }

# The first of the names that this release has.
choose() {
    for name; do
        if installed "$name" || offered "$name"; then
            echo "$name"
            return
        fi
    done
    echo "$1"
}

missing() {
    cat $lists | grep -v '^#' | while read -r names; do
        name=$(choose $names)
        installed "$name" || printf ' %s' "$name"
    done
}

command -v apt-get >/dev/null || exit 0
[ -z "$(missing)" ] && exit 0
root=
[ "$(id -u)" = 0 ] || root=sudo
$root apt-get update -q >/dev/null
packages=$(missing)
echo "Installing:$packages"
DEBIAN_FRONTEND=noninteractive $root apt-get install -q -y --no-install-recommends $packages >/dev/null
