#!/usr/bin/env bash
# What ./test looks at before it builds: who includes whom, whether the content is as its programs make it, and how the
# sources are laid out.
set -euo pipefail
cd "$(dirname "$0")/.."
cmake/setup.sh
python3 cmake/check_layers.py
python3 content/build.py --check || { echo "Change the programs in content/, run content/build.py, and commit what it makes" >&2; exit 1; }
if ! wrong=$(find src -name '*.cpp' -o -name '*.h' | xargs -n 64 -P 8 clang-format-19 --dry-run -Werror 2>&1); then
    grep -oE '^src/[^:]+' <<<"$wrong" | sort -u
    echo "These are laid out differently: clang-format-19 -i FILE" >&2
    exit 1
fi
