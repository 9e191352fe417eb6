#!/usr/bin/env bash
# build.sh KIND [TARGET ...]: configures build/KIND if need be and builds it. Prints errors only.
#   release  ./run and ./bench      test  with address and undefined-behaviour sanitizers      thread  with the thread sanitizer
#   debug    for a debugger: gdb --args build/debug/src/client --sample ui
#   fuzz     src/fuzz: feeds the readers of what strangers send
#   phone    compiles the client with the C++ library that phones have, and links nothing: the other libraries here have another
set -euo pipefail
cd -P "$(dirname "$0")/.."
[[ $PWD != *['"#;<>\']* ]] || { echo "CMake can't build where a folder's name has one of \" # ; < > \\ in it: $PWD" >&2; exit 1; }
kind=$1
shift
more=()
case $kind in
    release) options=(-DCMAKE_BUILD_TYPE=Release) ;;
    test) options=(-DSANITIZE=address,undefined) ;;
    thread) options=(-DSANITIZE=thread) ;;
    debug) options=(-DCMAKE_BUILD_TYPE=Debug) ;;
    fuzz)
        options=(-DCMAKE_BUILD_TYPE=Release -DSANITIZE=address,undefined,fuzzer-no-link)
        [ $# -gt 0 ] || set fuzz_readers ;;
    phone)
        # Debug: each file is compiled alone, so that one that lacks an include is found.
        options=(-DCMAKE_BUILD_TYPE=Debug -DCMAKE_CXX_FLAGS_DEBUG=-O0 -DCMAKE_CXX_FLAGS=-stdlib=libc++ "-DCMAKE_CXX_LINK_EXECUTABLE=<CMAKE_COMMAND> -E touch <TARGET>")
        [ $# -gt 0 ] || set client
        more=(libc++-19-dev libc++abi-19-dev) ;;
    *) echo "unknown kind of build: $kind" >&2; exit 2 ;;
esac
cmake/setup.sh "${more[@]}"
# Other checkouts of the same files share what was compiled.
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1
export CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
# Where the home can't be written, everything is compiled each time.
cache=$(ccache -k cache_dir)
{ mkdir -p "$cache" && [ -w "$cache" ]; } 2>/dev/null || export CCACHE_DISABLE=1
mkdir -p "build/$kind"
log=build/$kind/last.log
fail() {
    grep -E '(error|warning):|CMake Error' -A6 "$log" | cut -c1-300 | head -n 120 >&2 || tail -n 30 "$log" | cut -c1-300 >&2
    exit 1
}
# Once, and again where the folder has been moved.
if [ ! -f "build/$kind/build.ninja" ] || ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "build/$kind/CMakeCache.txt"; then
    cmake --fresh -S . -B "build/$kind" -G Ninja -DCMAKE_C_COMPILER=clang-19 -DCMAKE_CXX_COMPILER=clang++-19 \
        -DCMAKE_EXE_LINKER_FLAGS=-fuse-ld=lld "${options[@]}" >"$log" 2>&1 || fail
fi
if [ -t 2 ]; then
    # In a terminal: how far it is, in one line.
    ninja -C "build/$kind" ${JOBS:+-j "$JOBS"} "$@" 2>&1 | tee "$log" |
        { grep --line-buffered -oE '^\[[0-9]+/[0-9]+\]' || true; } |
        while read -r step; do printf '\rBuilding %s ' "$step" >&2; done || fail
    printf '\r%30s\r' "" >&2
else
    ninja -C "build/$kind" ${JOBS:+-j "$JOBS"} "$@" >"$log" 2>&1 || fail
fi
