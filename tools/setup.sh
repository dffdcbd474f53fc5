# Sourced by ./play and ./test: brings the machine to where the game can be built, and says so only when there is
# something to do.

# What ./play needs. CMake looks for all libraries, those of the tests included.
packages="clang-19 lld-19 cmake ninja-build ccache pkg-config
  libsdl2-dev libfreetype-dev libharfbuzz-dev libpng-dev libpugixml-dev libutf8proc-dev libmd-dev
  nlohmann-json3-dev libspdlog-dev libssl-dev zlib1g-dev libcurl4-openssl-dev libcpp-httplib-dev
  libnotify-bin xdg-utils
  libharfbuzz-bin librsvg2-dev libimagequant-dev libvorbis-dev
  libgtest-dev libgmock-dev libbenchmark-dev"
# Large, and needed only at the end of the build: ./play installs it while the compiler runs.
late_packages=fonts-noto-cjk
# What ./test needs on top.
test_packages="libclang-rt-19-dev llvm-19 clang-format-19 clang-tidy-19 xvfb xauth xdotool libgl1 libgl1-mesa-dri"

[ -t 1 ] && terminal=yes || terminal=
say() { if [ "$terminal" ]; then printf '\033[1m%s\033[0m\n' "$*"; else printf '%s\n' "$*"; fi; }
stop() {
  [ "$(df -Pm . | awk 'END { print $4 }')" -gt 50 ] || set -- "${*:+$* }The disk is full."
  printf '%s\n' "$*" >&2
  exit 1
}

# Shows how far apt, ninja or ctest is: in one line of the terminal, or about ten lines of a log file. What else they
# say goes to file 3.
progress() {
  shown=10
  sed -uE '
    s#^..status:[^:]*:([0-9]+)[^:]*:#@\1 #
    s#^\[([0-9]+)/([0-9]+)\] #@100*\1/\2 #
    s#^ *([0-9]+)/([0-9]+) Test +.[0-9]+: ([^ ]+) .* Passed .*#@100*\1/\2 \3#
    / Re-checking globbed directories|^Test project |^ +Start +[0-9]+: |^-- |^ninja: (no work|build stopped)/d
    /^FAILED: / { n; d }' |
    while IFS= read -r line; do
      case $line in
        @[0-9]*)
          percent=${line%% *}
          percent=$((${percent#@}))
          what=${line#* }
          what=${what##*/}
          if [ "$terminal" ]; then
            printf '\r%3d%% %.70s\033[K' "$percent" "${what%.o}"
          elif [ $((percent / 10)) != "$shown" ]; then
            shown=$((percent / 10))
            printf '%3d%% %s\n' "$percent" "${what%.o}"
          fi ;;
        *)
          [ ! -t 3 ] || printf '\r\033[K'
          printf '%s\n' "$line" >&3 ;;
      esac
    done
  [ ! "$terminal" ] || printf '\r\033[K'
}

# run COMMAND...: shows its progress and fails with it.
run() {
  rm -f "$state/done"
  { "$@" 2>&1 && touch "$state/done"; } | progress 3>&1
  [ -f "$state/done" ]
}

blame_network() {
  case $1 in
    *resolving* | *connect* | *unreachable* | *EAI_AGAIN* | *ENOTFOUND* | *ECONN* | *TIMEDOUT*)
      stop "There is no network: $1" ;;
  esac
}

missing() {
  installed=$(dpkg-query -W -f='${Package}=${db:Status-Status}\n' $packages 2> /dev/null | sed -n 's/=installed$//p')
  printf '%s\n' $packages | grep -vxF "$installed"
  command -v npm > /dev/null || echo npm
}

install_packages() {
  missing=$(missing)
  [ "$missing" ] || return 0
  install="apt-get install --no-install-recommends"
  [ "$(id -u)" = 0 ] && root= || root=sudo
  $root true 2> /dev/null || stop "Only root can install what is missing:" $install $missing
  say "Installing" $missing
  $root env LC_ALL=C DEBIAN_FRONTEND=noninteractive sh -c "
    apt-get update
    $install --yes -o DPkg::Lock::Timeout=300 -o APT::Status-Fd=1 $(echo $missing)
  " 2>&1 < /dev/null | progress 3> "$state/apt.log"
  [ "$(missing)" ] || return 0
  why=$(sed -nE '/^(E:|W: Failed)/ { s/^.: (Failed to fetch [^ ]+ *)?//p; q }' "$state/apt.log")
  blame_network "$why"
  stop "The game needs packages of Debian 12, and this $system can't install them: $why ($state/apt.log)"
}

# Says so if the build failed because it could not fetch pictures, glyphs and fonts.
npm_log=build/play/packages/npm.log
blame_npm() {
  why=$(sed -nE 's/^npm .*(code|reason:) //p' "$npm_log" 2> /dev/null | tail -n 1)
  [ "$why" ] || return 0
  blame_network "$why"
  stop "Pictures, glyphs and fonts can't be fetched: $why ($npm_log)"
}

# generate PRESET [OPTION...]
generate() { cmake --preset "$@" > "$state/configure.log" 2>&1 || stop "$(grep -v '^--' "$state/configure.log")"; }
configure() { [ -f "build/$1/build.ninja" ] || generate "$1"; }

set_up() {
  system=$(. /etc/os-release 2> /dev/null && echo "$PRETTY_NAME") || system=$(uname)
  command -v apt-get > /dev/null || stop "The game is built on Debian 12, and this is $system."
  install_packages
  configure play
}

# build PRESET TARGET...
build() {
  preset=$1
  shift
  configure "$preset"
  rm -f "$npm_log"
  run cmake --build --preset "$preset" --target "$@" && return
  blame_npm
  stop "The build has failed."
}

cd "$(dirname "$0")" || exit 1
state=build/setup
mkdir -p "$state" || exit 1
[ -w "$state" ] || stop "$PWD/build can't be written. Was it made by root?"
{ [ -d "$HOME" ] && [ -w "$HOME" ]; } || export HOME="$PWD/build/home"
