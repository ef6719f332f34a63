#!/bin/sh
# Feeds the decoder with damaged messages for 30 seconds, or as many as given. What it finds stays in fuzz/cases, which the
# protocol tests go through from then on.
set -e
cd "$(dirname "$0")/../.."
cmake --preset dev -B build/fuzz -DCMAKE_CXX_COMPILER="$(command -v clang++-14 || command -v clang++)" -DDRAW_ASSETS=OFF >/dev/null
cmake --build build/fuzz --target protocol_fuzz
mkdir -p build/fuzz/corpus
cases=tests/protocol/fuzz/cases
build/fuzz/tests/protocol_fuzz -max_total_time="${1:-30}" -max_len=20000 -timeout=5 -rss_limit_mb=1024 -print_final_stats=1 \
  -artifact_prefix="$cases/" build/fuzz/corpus "$cases"
