#!/usr/bin/env bash
# Writes variants of all texts for train.py: prepare.sh FOLDER HOW-MANY. Run it from the project's root.
set -euo pipefail
here=tools/toldReader
mkdir -p "$1"
node --import tsx $here/writeExamples.ts "$1/held" 0 1 $here/data/unseen.json
for seed in $(seq 1 "$2"); do
  python3 $here/plainTellings.py "$seed" 3000 "$1/plain.json"
  node --import tsx $here/writeExamples.ts "$1/$seed" 1 "$seed" "$here/data/strangers.json*4" "$here/data/likeStrangers.json*3" $here/data/tellings.json "$1/plain.json"
done
