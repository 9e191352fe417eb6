#!/usr/bin/env bash
# setup.sh [PACKAGE ...]: installs the Debian packages that the build needs, and these, if they are not there yet. Quiet when
# nothing is missing.
set -euo pipefail
packages=(
    cmake ninja-build ccache clang-19 clang-format-19 lld-19 libclang-rt-19-dev llvm-19
    libgtest-dev libgmock-dev libbenchmark-dev
    libsdl2-dev libegl-dev libgles-dev libegl-mesa0 libgl1-mesa-dri
    libfreetype-dev libfribidi-dev libpng-dev libturbojpeg0-dev nlohmann-json3-dev
    libbullet-dev libopenal-dev libenet-dev
    libprotobuf-dev protobuf-compiler libsqlite3-dev libssl-dev
    python3 pngquant
    "$@"
)
# One question for all of them: each takes a while. It fails for those that nobody has heard of.
installed=$'\n'$(dpkg-query -W -f='${Package} ${db:Status-Status}\n' "${packages[@]}" 2>/dev/null || true)$'\n'
missing=()
for package in "${packages[@]}"; do
    [[ $installed == *$'\n'"$package installed"$'\n'* ]] || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0
echo "Installing ${missing[*]}"
sudo=()
if [ "$(id -u)" -ne 0 ]; then
    sudo=(sudo)
    sudo true || { echo "Without sudo, root has to run this first: $(printf '%q ' "$(realpath "$0")" "$@")" >&2; exit 1; }
fi
"${sudo[@]}" apt-get update -qq
# Questions would wait where nobody sees them. sudo keeps no variables of its caller.
"${sudo[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
