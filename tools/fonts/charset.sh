#!/bin/sh
# charset.sh CHARSET FIRST LAST: the characters in the rows FIRST to LAST of an East Asian
# two-byte charset, as UTF-8. Those charsets were ordered by how common a character is.
set -eu
LC_ALL=C awk -v charset="$1" -v first="$2" -v last="$3" 'BEGIN {
    for (row = first; row <= last; row++) {
        if (charset == "BIG5") for (cell = 64; cell <= 126; cell++) printf "%c%c\n", row, cell
        for (cell = 161; cell <= 254; cell++) printf "%c%c\n", row, cell
    }
}' | iconv -c -f "$1" -t UTF-8
