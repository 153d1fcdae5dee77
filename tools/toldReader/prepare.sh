#!/usr/bin/env bash
# Writes variants of all texts for train.py: prepare.sh FOLDER HOW-MANY. Run it from the project's root.
set -euo pipefail
here=tools/toldReader
data=$here/data
mkdir -p "$1"
node --import tsx $here/writeExamples.ts "$1/held" 0 1 $data/unseen.json
for seed in $(seq 1 "$2"); do
  python3 $here/plainTellings.py "$seed" 3000 "$1/plain.json"
  python3 $here/everydayTellings.py "$seed" 9000 "$1/everyday.json"
  node --import tsx $here/writeExamples.ts "$1/$seed" 1 "$seed" "$data/strangers.json*6" "$data/siblings.json*3" \
    "$data/manyVoices.json*1.3" "$data/likeStrangers.json" "$data/everyday.json*10" "$data/sized.json*10" "$data/shorthand.json*6" "$data/corrections.json*5" \
    "$1/plain.json" "$1/everyday.json"
done
