import { type HandState, startHand } from './handState';
import { eventsOf, type LineToPlay, settingOf } from './lineToPlay';
import { type Way, waysToPlay } from './waysToPlay';

/** The cheapest way to play a line as the rules allow it, and the pace at which it was found. */
export function searchPlay(line: LineToPlay, firstPace = 0): { state: HandState; cost: number; pace: number } {
  for (let pace = firstPace; ; pace++) {
    const found = searchAt(PACES[pace]!, line);
    if (found) return { ...found, pace };
  }
}

/**
 * With more haste, an event that is still to be played counts more, so that fewer readings are looked at. Nearly all lines are
 * played within some ten ways.
 */
const PACES = [
  { haste: 2, mostWays: 700 },
  { haste: 40, mostWays: 150 },
  { haste: 1000, mostWays: Number.POSITIVE_INFINITY },
];

function searchAt(
  { haste, mostWays }: (typeof PACES)[number],
  line: LineToPlay,
): { state: HandState; cost: number } | null {
  const events = eventsOf(line);
  /** By their rank, the cost with what is still to be expected. Of those with one rank, the last comes first. */
  const open: { way: Way; before: number; left: number }[][] = [];
  let lowest = 0;
  const push = (way: Way, before: number, left: number) => {
    const rank = before + way.cost + haste * left;
    const own = open[rank];
    if (own) own.push({ way, before, left });
    else open[rank] = [{ way, before, left }];
    lowest = Math.min(lowest, rank);
  };
  for (const table of line.tables.toReversed()) {
    push({ cost: table.cost, go: () => startHand(settingOf(line, events, table)) }, 0, events.length);
  }
  const seen = new Set<string>();
  for (let ways = 0; ways < mostWays && lowest < open.length; ) {
    const next = open[lowest]?.pop();
    if (!next) {
      lowest++;
      continue;
    }
    ways++;
    const cost = next.before + next.way.cost;
    const there = next.way.go();
    if (!there) continue;
    if (!('setting' in there)) {
      // They start from where this way began.
      for (const way of there.toReversed()) push(way, next.before, next.left);
      continue;
    }
    if (there.toll > 0) {
      push({ cost: next.way.cost + there.toll, go: () => ({ ...there, toll: 0 }) }, next.before, next.left);
      continue;
    }
    if (there.end) return { state: there, cost };
    const key = keyOf(there);
    if (seen.has(key)) continue;
    seen.add(key);
    for (const way of waysToPlay(there).toReversed()) push(way, cost, events.length - there.at);
  }
  return null;
}

const keyOf = ({ setting, at, hero, betting, hasImplied, known }: HandState) =>
  `${setting.line.tables.indexOf(setting.table)}|${at}|${hero}|${hasImplied}|${betting.bet}|${betting.toAct}|${known}|${betting.players
    .map(({ hasFolded, chips }) => (hasFolded ? 'f' : chips))
    .join()}`;
