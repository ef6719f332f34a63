#!/bin/sh
# Installs what packages.txt lists and this machine lacks; with "tests" also what the tests need. On Debian and its relatives only: elsewhere
# CMake says what it does not find.
cd "$(dirname "$(readlink -f "$0")")" || exit 1
lists=packages.txt
[ "$1" = tests ] && lists="$lists packages-tests.txt"

# A clone that was moved is configured anew: CMake refuses what it noted for another place.
for cache in build/*/CMakeCache.txt; do
    grep -q -s -x -F "CMAKE_HOME_DIRECTORY:INTERNAL=$(pwd -P)" "$cache" || rm -f "$cache"
done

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
packages=$(missing)
[ -z "$packages" ] && exit 0
if [ "$(id -u)" != 0 ]; then
    if command -v sudo >/dev/null; then
        echo "Some packages are missing. Only root may install them, so sudo may ask for your password."
        sudo ./setup.sh "$@"
        status=$?
        [ $status = 1 ] || exit $status  # sudo's own word for no
    fi
    echo "Only root may install what is missing. As root: apt-get update; apt-get install --no-install-recommends$packages"
    exit 1
fi
apt-get update -q >/dev/null
packages=$(missing)  # now by the names that this release has for them
echo "Installing, which takes some minutes:$packages"
DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends $packages >/dev/null
