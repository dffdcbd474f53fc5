#!/bin/sh
# letters.sh FILE...: the letters beyond ASCII in the files, each once, as UTF-8.
set -eu
cat "$@" | LC_ALL=C.UTF-8 grep -o '[^ -~]' | LC_ALL=C sort -u
