# Sourced: $clang is what the names of clang's packages and programs end with. That of Debian 12 is too old, but it has a
# later one beside it.
if grep -q '^VERSION_ID="12"' /etc/os-release; then clang=-19; else clang=; fi
