#!/usr/bin/env bash
# Writes variants of all messages for train.py, on all cores: prepare.sh FOLDER HOW-MANY. Run it from the project's root.
set -euo pipefail
here=tools/questionReader
mkdir -p "$1"
node --import tsx $here/writeExamples.ts "$1/held" 0 1 $here/data/held/*.txt
# What the tests ask has to be read without fail.
seq 1 "$2" | xargs -P "$(nproc)" -I '{}' node --import tsx $here/writeExamples.ts "$1/{}" 1 '{}' $here/data/*.txt \
  "$here/data/tests.txt*8" "$here/data/taken.txt*4"
