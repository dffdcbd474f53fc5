#!/bin/sh
# Fails when a feature includes one of a higher group, or when feature folders include each other in a circle.
#   check-includes.sh FEATURES_FOLDER
cd "$1" || exit 1

# One line per include: "Group/Folder Group/Folder file".
includes=$(grep -rE '^#include "Features/' . |
  sed -E 's|^\./(([^/]+/[^/]+)/[^:]+):#include "Features/([^/]+/[^/]+)/.*|\2 \3 \1|')

printf '%s\n' "$includes" | awk '
  BEGIN { for (count = split("Common Economy Puzzle Meta Modes Shell", groups); count; --count) rank[groups[count]] = count }
  { split($1, from, "/"); split($2, to, "/") }
  !(from[1] in rank) { print $3 " lies in no known group."; failed = 1; next }
  rank[to[1]] > rank[from[1]] { print $3 " includes " $2 ", which is in a higher group."; failed = 1 }
  END { exit failed }' >&2 || exit 1

# tsort names the folders of every circle.
printf '%s\n' "$includes" | cut -d' ' -f1,2 | sort -u | tsort > /dev/null ||
  { echo "These feature folders include each other in a circle." >&2; exit 1; }
