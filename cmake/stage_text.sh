#!/bin/sh
# stage_text.sh SOURCE TARGET: a UTF-8 text of the source tree in the form the program reads and writes.
set -e
mkdir -p "$(dirname "$2")"
sed 's/$/\r/' "$1" | iconv -f UTF-8 -t CP932 >"$2"
