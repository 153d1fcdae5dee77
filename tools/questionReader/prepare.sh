#!/usr/bin/env bash
# Writes variants of all messages for train.py: prepare.sh FOLDER HOW-MANY. Run it from the project's root.
set -euo pipefail
here=tools/questionReader
mkdir -p "$1"
node --import tsx $here/writeExamples.ts "$1/held" 0 1 $here/data/held/*.txt
for seed in $(seq 1 "$2"); do
  # What the tests ask has to be read without fail.
  node --import tsx $here/writeExamples.ts "$1/$seed" 2 "$seed" $here/data/*.txt "$here/data/tests.txt*12" "$here/data/taken.txt*8" \
    "$here/data/near.txt*2" "$here/data/talks.txt*2" "$here/data/beside.txt"
done
