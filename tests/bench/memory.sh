#!/bin/sh
# What the client takes of a phone: heap, resident memory and instructions, each beside what it may take. memory.cpp says what is counted.
# Instructions are those of the client on all of its threads, without the server's, and without the making of textures, which is the card's.
set -e
cd "$(dirname "$0")/../.."
preset=${1:-release}
cmake --preset "$preset" >/dev/null
cmake --build --preset "$preset" --target assets phone >/dev/null
memory=build/$preset/tests/phone
$memory fights 2>/dev/null
$memory ways 2>/dev/null
$memory ways-on-a-phone 2>/dev/null
$memory windows 2>/dev/null
$memory openings 2>/dev/null  # those that the eye may notice

if ! command -v valgrind >/dev/null; then
    echo "Instructions are counted where valgrind is installed."
    exit
fi
millions() {
    valgrind --tool=callgrind --callgrind-out-file=/dev/null --toggle-collect='server::LocalServer::step(*' \
        --toggle-collect='server::LocalServer::LocalServer(*' --toggle-collect=SDL_CreateTexture --collect-atstart=yes \
        "$memory" "$1" 2>&1 | sed -n 's/.*Collected : \([0-9]*\)[0-9]\{6\}$/\1/p'
}
login=$(millions login)
city=$(millions city)
printf '%-46s %6d millions wanted %5d\n' "instructions to the login view" "$login" 450 "instructions from there to the city" $((city - login)) 1100
