#!/bin/sh
# Whether what starts the game does as it is told; without a window. launchers.sh PROGRAM, which is the game.
set -e
place=$(mktemp -d)
trap 'rm -rf "$place"' EXIT
export XDG_DATA_HOME="$place/data"
fail() {
    echo "$*"
    exit 1
}

mkdir -p "$place/bin" "$place/lib/shanshui"
cp desktop/shanshui "$place/bin"
ln -s "$(realpath "$1")" "$place/lib/shanshui/play"
for launcher in ./play "$place/bin/shanshui"; do
    "$launcher" --help | grep -q '^  --size WxH ' || fail "$launcher does not tell the game's options"
    status=0
    "$launcher" --sise 960x640 2>"$place/word" || status=$?
    { [ $status = 2 ] && grep -q -e --sise "$place/word"; } || fail "$launcher takes an option that does not exist"
done
"$place/bin/shanshui" --size 960 2>/dev/null && fail "half a size is none"
[ ! -e "$XDG_DATA_HOME" ] || fail "who only asks leaves files"
