/*
 * Measures how many millions of hands a second are ranked, singly and as whole boards, next to
 * bare random look-ups as a floor. The random cards and places are made before the clock starts,
 * so making them is not timed.
 */
import { fastestMs, reportBench } from '../testing/benchmark';
import { cardCode, FULL_DECK } from './cards';
import { rankSeven } from './ranking';
import { randomHands } from './ranking.judge';
import { analyzeRelativeStrength, clearRelativeCache } from './relativeStrength';

const HAND_COUNT = 500_000;
const TABLE_SIZE = 2 ** 23;
const BOARD_RUNS = 100;

const cards = Uint8Array.from(randomHands(HAND_COUNT, 7, FULL_DECK).flat(), cardCode);
/**
 * As long as the table that `rankSeven` reads. Filling it with ones writes to all its memory, so
 * no look-up meets an untouched page.
 */
const table = new Int32Array(TABLE_SIZE).fill(1);
const places = Int32Array.from({ length: HAND_COUNT }, () => Math.random() * TABLE_SIZE);

function rankAll() {
  let all = 0;
  for (let i = 0; i < cards.length; i += 7) {
    all ^= rankSeven(
      cards[i]!,
      cards[i + 1]!,
      cards[i + 2]!,
      cards[i + 3]!,
      cards[i + 4]!,
      cards[i + 5]!,
      cards[i + 6]!,
    );
  }
  return all;
}

function lookUpAll() {
  let all = 0;
  for (let i = 0; i < HAND_COUNT; i++) all ^= table[places[i]!]!;
  return all;
}

const lookUps = {
  floor: millionASecond(HAND_COUNT, lookUpAll),
  floorName: 'bare look-ups in a table of the same size',
};
const unit = 'million a second';
reportBench('rank seven cards', { value: millionASecond(HAND_COUNT, rankAll), unit, ...lookUps });

for (const board of ['Ah7c2s', 'Ah7c2sTd', 'Ah7c2sTd9d']) {
  const rankBoard = () => {
    // Without this, each run after the first would only find the remembered standings.
    clearRelativeCache();
    return analyzeRelativeStrength('KhKd', board).totalLegalCombos;
  };
  const combos = rankBoard();
  const value = millionASecond(combos * BOARD_RUNS, () => {
    for (let i = 0; i < BOARD_RUNS; i++) rankBoard();
  });
  reportBench(`rank and sort the ${combos} combos of a board`, { value, unit, ...lookUps });
}

function millionASecond(count: number, run: () => void): number {
  // 500,000 hands in 5 ms are 500 / 5 = 100 million a second.
  return count / 1000 / fastestMs(run, 20);
}
