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
ln -s "$PWD/play" "$place/play"
for launcher in "$place/play" "$place/bin/shanshui"; do
    "$launcher" --help | grep -q '^  --size WxH ' || fail "$launcher does not tell the game's options"
    status=0
    "$launcher" --sise 960x640 2>"$place/word" || status=$?
    { [ $status = 2 ] && grep -q -e --sise "$place/word"; } || fail "$launcher takes an option that does not exist"
done
"$place/bin/shanshui" --size 960 2>/dev/null && fail "half a size is none"
[ ! -e "$XDG_DATA_HOME" ] || fail "who only asks leaves files"

accounts() { desktop/with-server "$1" true sh -c 'echo "$SHANSHUI_ACCOUNTS"'; }
[ "$(accounts "$place/bin")" != "$(accounts "$place/lib")" ] || fail "two worlds have the same ports"

# "ls" is no server, and says so.
world() { desktop/with-server "$1" "$2" sh -c 'echo "$SHANSHUI_WORLD"'; }
lacking=$(world "$place/bin" ls)
served=$(world "$place/lib" true)
{ [ -s "$lacking/server-failed" ] && [ ! -e "$served/server-failed" ]; } || fail "a world does not keep why its own server is not there"

mkdir "$place/tmp"
rm "$place/lib/shanshui/play"
cat >"$place/lib/shanshui/play" <<'END'
#!/bin/sh
[ "$1" = --help ] && exit
cat "$SHANSHUI_WORLD/server-failed"
exec sleep 20
END
chmod +x "$place/lib/shanshui/play"
word=$(TMPDIR="$place/tmp" XDG_DATA_HOME=/dev/null timeout --foreground 2 "$place/bin/shanshui") || true  # only the launcher is told to end
[ "$word" = "不能写入 /dev/null/shanshui" ] || fail "where nothing can be kept the game does not hear of it: $word"
rmdir "$place/tmp" || fail "a game that can keep nothing does not end with its launcher, or leaves files"

# Two play, each until his pipe closes. What their server says is complete when it has ended.
cat >"$place/server" <<'END'
#!/bin/sh
echo "the server starts"
cat
echo "the server ends"
END
chmod +x "$place/server"
mkfifo "$place/first" "$place/second"
heard=$(
    desktop/with-server "$place" "$place/server" cat "$place/first" &
    first=$!
    exec 3>"$place/first"
    desktop/with-server "$place" "$place/server" cat "$place/second" 3>&- &
    exec 4>"$place/second" 3>&-
    wait $first
    sleep 0.3
    echo "the first has left"
)
case $heard in
"the server starts
the first has left
the server ends"*) ;;
*) fail "one server for all, until the last one leaves: $heard" ;;
esac
