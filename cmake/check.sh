#!/usr/bin/env bash
# What ./test looks at before it builds: who includes whom, whether the content is as its programs make it, and how the
# sources are laid out.
set -euo pipefail
cd "$(dirname "$0")/.."
. cmake/clang.sh
cmake/setup.sh
python3 cmake/check_layers.py
python3 content/build.py --check || { echo "Change the programs in content/, run content/build.py, and commit what it makes" >&2; exit 1; }
if ! find src -name '*.cpp' -print0 -o -name '*.h' -print0 | xargs -0 -n 64 -P 8 "clang-format$clang" --dry-run -Werror 2>/tmp/format.$$; then
    grep -oE '^src/[^:]+' "/tmp/format.$$" | sort -u | head -n 20
    rm "/tmp/format.$$"
    echo "These are laid out differently: clang-format$clang -i FILE" >&2
    exit 1
fi
rm "/tmp/format.$$"
