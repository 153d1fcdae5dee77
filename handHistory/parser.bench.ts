import { fastestMs, reportBench } from '../testing/benchmark';
import { parseHands } from './parser';

// The importer reads a file in slices and stores each before it reads the next.
const SLICES = 200;
const HANDS_IN_SLICE = 100;
const slice = Array.from({ length: HANDS_IN_SLICE }, (_, index) => cashHand(200_000_000_000 + index)).join('\n\n\n');
const hands = SLICES * HANDS_IN_SLICE;
const megabytes = (SLICES * slice.length) / 1e6;

const onePassMs = msForAllSlices(() => {
  let sum = 0;
  for (let at = 0; at < slice.length; at++) sum += slice.charCodeAt(at);
  return sum;
});
const parseMs = msForAllSlices(() => parseHands(slice).parsedHands.length);

const floorName = 'one plain pass over the text';
reportBench('parseHands', {
  value: hands / (parseMs / 1000),
  floor: hands / (onePassMs / 1000),
  unit: 'hands/s',
  floorName,
});
reportBench('parseHands', {
  value: megabytes / (parseMs / 1000),
  floor: megabytes / (onePassMs / 1000),
  unit: 'MB/s',
  floorName,
});

function msForAllSlices(readSlice: () => number) {
  return fastestMs(() => {
    for (let done = 0; done < SLICES; done++) {
      if (readSlice() < HANDS_IN_SLICE) throw new Error('Not every hand was read');
    }
  });
}

function cashHand(id: number): string {
  return `PokerStars Hand #${id}:  Hold'em No Limit ($0.05/$0.10 USD) - 2025/04/24 17:21:34 CET [2025/04/24 11:21:34 ET]
Table 'Mira' 6-max Seat #5 is the button
Seat 1: anna ($12.04 in chips)
Seat 2: ben_77 ($10 in chips)
Seat 3: carla ($17.68 in chips)
Seat 4: dov ($5.96 in chips)
Seat 5: eve k ($5.66 in chips)
Seat 6: finn ($11.54 in chips)
finn: posts small blind $0.05
anna: posts big blind $0.10
*** HOLE CARDS ***
Dealt to finn [As Kc]
ben_77: folds
carla: raises $0.20 to $0.30
dov: folds
eve k: calls $0.30
finn: calls $0.25
anna: folds
*** FLOP *** [Kh 7c 5d]
finn: checks
carla: checks
eve k: checks
*** TURN *** [Kh 7c 5d] [Ad]
finn: bets $0.96
carla: folds
eve k: calls $0.96
*** RIVER *** [Kh 7c 5d Ad] [3c]
finn: bets $5.08
eve k: calls $4.40 and is all-in
Uncalled bet ($0.68) returned to finn
*** SHOW DOWN ***
finn: shows [As Kc] (two pair, Aces and Kings)
eve k: shows [Ac 9c] (a pair of Aces)
finn collected $11.14 from pot
*** SUMMARY ***
Total pot $11.72 | Rake $0.58
Board [Kh 7c 5d Ad 3c]
Seat 1: anna (big blind) folded before Flop
Seat 2: ben_77 folded before Flop (didn't bet)
Seat 3: carla folded on the Turn
Seat 4: dov folded before Flop (didn't bet)
Seat 5: eve k (button) showed [Ac 9c] and lost with a pair of Aces
Seat 6: finn (small blind) showed [As Kc] and won ($11.14) with two pair, Aces and Kings`;
}
