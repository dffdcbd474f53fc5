#!/bin/sh
# tools/shots.sh FOLDER [WxH] [LANGUAGE] [OPTION]...
# Writes a picture of every screen and popup with its sample data, at 1080x2340 and in English unless told otherwise.
#   --banner    leaves room for the banner
#   --levels N  instead plays as a new player up to level N, and writes a picture of every board and before every tap
set -e
[ "$1" ] || { sed -n '2,5s/^# //p' "$0" >&2; exit 1; }
mkdir -p "$1"
TILVANE_SHOTS=$(realpath "$1")
export TILVANE_SHOTS TILVANE_WIDTH=1080 TILVANE_HEIGHT=2340 TILVANE_LANGUAGE=en TILVANE_BANNER=0
test=EveryTemplate
while shift && [ $# -gt 0 ]; do
  case $1 in
    --banner) TILVANE_BANNER=1 ;;
    --levels) shift && export TILVANE_LEVELS="$1" && test=EverythingThatANewPlayer ;;
    [0-9]*x[0-9]*) TILVANE_WIDTH=${1%x*} TILVANE_HEIGHT=${1#*x} ;;
    *)
      [ -f "$(dirname "$0")/../content/strings/$1.txt" ] || { echo "$1 is no option, size or language." >&2; exit 1; }
      TILVANE_LANGUAGE=$1 ;;
  esac
done
exec "$(dirname "$0")/../test" App/LooksTest --gtest_filter="*.$test*"
