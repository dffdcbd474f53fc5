# Sourced by ./play and ./test: brings the machine to where the game can be built, and says so only when there is
# something to do.

say() { printf '\033[1m%s\033[0m\n' "$*"; }
stop() { printf '%s\n' "$*" >&2; exit 1; }

packages="clang-19 lld-19 libclang-rt-19-dev llvm-19 cmake ninja-build ccache pkg-config
  libsdl2-dev libfreetype-dev libharfbuzz-dev libpng-dev libpugixml-dev libutf8proc-dev
  nlohmann-json3-dev libspdlog-dev libssl-dev zlib1g-dev
  libharfbuzz-bin librsvg2-dev libvorbis-dev fonts-noto-cjk
  libgtest-dev libgmock-dev libbenchmark-dev"

set_up() {
  command -v apt-get > /dev/null || stop "This needs Debian 12: there is no apt-get here."
  missing=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' $packages 2> /dev/null |
    awk '$1 == "installed" { print $2 }' | sort > "$state/have"; printf '%s\n' $packages | sort | comm -23 - "$state/have")
  command -v npm > /dev/null || missing="$missing npm"
  if [ -n "$missing" ]; then
    say "Installing" $missing
    [ "$(id -u)" = 0 ] && root= || root=sudo
    { $root apt-get update -qq && DEBIAN_FRONTEND=noninteractive $root apt-get install -y -qq --no-install-recommends $missing; } \
      > "$state/apt.log" 2>&1 || stop "Debian's packages can't be installed: $(grep -m1 '^E:' "$state/apt.log"). Is there a network?"
  fi
}

# build PRESET [TARGET...]: configures when needed, and shows what goes wrong.
build() {
  preset=$1
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" > "$state/configure.log" 2>&1 ||
    stop "$(cat "$state/configure.log")"
  NINJA_STATUS='[%f/%t] ' cmake --build --preset "$preset" || stop "The build has failed."
}

cd "$(dirname "$0")" || exit 1
state=build/setup
mkdir -p "$state"
