import { VOV_ACTION } from '../../classification/dimensions';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { isAggressiveAction, parseLineKey } from '../findings/spotNames';
import type { LineRow, SpotAction, SpotRow, SpotStreet } from '../patternsContext';
import type { Facing, PoolHotspot, PostflopStreet } from './hotspots';

/** How often somebody folded (a fraction), among the `n` bets that he answered. */
export type FoldSample = { fold: number; n: number };

/** A raise all-in is a raise too. */
const ANSWERS = new Set<number>([VOV_ACTION.FOLD, VOV_ACTION.CALL, VOV_ACTION.RAISE, VOV_ACTION.JAM]);

/** What he answers to each kind of bet, whatever the line. Keys are as in "river|vs_barrel_river". */
export const indexSpotsByFacing = (spots: SpotRow[]) =>
  samplesOf(
    spots.flatMap(({ displayName, street, actions }) => {
      const facing = facingOfSpot(displayName, street);
      const answers = actions.filter(({ actionId }) => ANSWERS.has(actionId));
      const folds = answers.filter(({ actionId }) => actionId === VOV_ACTION.FOLD);
      const countOf = (taken: SpotAction[]) => sumOf(taken, ({ count }) => count);
      return facing ? [{ key: `${street.toLowerCase()}|${facing}`, folds: countOf(folds), n: countOf(answers) }] : [];
    }),
  );

// The first rule that holds decides. A chance to check-raise is the answer to an ordinary bet, so it tells nothing here.
const FACING_RULES: { facing: Facing | null; street?: SpotStreet; name: RegExp }[] = [
  { facing: null, name: /opportunity/i },
  { facing: 'vs_checkraise', name: /check-?raise/i },
  { facing: 'vs_donk', name: /donk|probe|lead/i },
  { facing: 'vs_cbet', street: 'FLOP', name: /c-?bet/i },
  { facing: 'vs_barrel_turn', street: 'TURN', name: /barrel|bet/i },
  { facing: 'vs_barrel_river', street: 'RIVER', name: /barrel|bet/i },
];

const facingOfSpot = (displayName: string, street: SpotStreet): Facing | null =>
  FACING_RULES.find(rule => (!rule.street || rule.street === street) && rule.name.test(displayName))?.facing ?? null;

/** What he answers at the end of each line. Keys are as in "river|vs_barrel_river|cbet>xx". */
export const indexLinesByKey = (lines: LineRow[]) =>
  samplesOf(
    lines.flatMap(({ linePrefix, termSpotTypeId, foldCount, callCount, betRaiseCount }) => {
      const { street, facing } = SPOT_FACING.get(termSpotTypeId) ?? {};
      if (!street) return [];
      const key = `${street}|${facing}|${earlierStreets(linePrefix, street)}`;
      return [{ key, folds: foldCount, n: foldCount + callCount + betRaiseCount }];
    }),
  );

/** Where the sample of a row stands in `indexLinesByKey`. */
export const hotspotLineKey = ({ street, facing, line_key }: PoolHotspot) =>
  `${street}|${facing}|${line_key.split('>').slice(1).join('>')}`;

const SPOT_FACING = new Map(
  (
    [
      [[22, 23], 'flop', 'vs_cbet'],
      [[30, 31], 'flop', 'vs_donk'],
      [[26, 27], 'flop', 'vs_checkraise'],
      [[52, 53, 56, 57], 'turn', 'vs_barrel_turn'],
      [[60, 61, 70, 71], 'turn', 'vs_donk'],
      [[68, 69], 'turn', 'vs_checkraise'],
      [[82, 83], 'river', 'vs_barrel_river'],
      [[96, 97], 'river', 'vs_donk'],
      [[94, 95], 'river', 'vs_checkraise'],
    ] as [number[], PostflopStreet, Facing][]
  ).flatMap(([ids, street, facing]) => ids.map(id => [id, { street, facing }] as const)),
);

const FACING_RAISERS_BET = new Set([22, 23, 52, 53, 56, 57]);
const FACING_LEAD = new Set([30, 31, 60, 61, 70, 71, 96, 97]);
const MAY_LEAD = new Set([28, 29, 58, 59, 66, 67, 86, 87, 92, 93]);
const FIRST_SPOT: [PostflopStreet, number][] = [
  ['river', 80],
  ['turn', 50],
  ['flop', 20],
];
const LAST_SPOT = 109;

/** Who bet on the streets before this one: "cbet" the raiser, "lead" another, "xx" nobody. */
function earlierStreets(linePrefix: string, terminalStreet: PostflopStreet): string {
  const bets = new Map<PostflopStreet, 'cbet' | 'lead'>();
  for (const { spotTypeId, actionId } of parseLineKey(linePrefix)) {
    const street = FIRST_SPOT.find(([, first]) => spotTypeId >= first && spotTypeId <= LAST_SPOT)?.[0];
    const bet = betSeen(spotTypeId, actionId);
    if (street && bet && bets.get(street) !== 'cbet') bets.set(street, bet);
  }
  const streets = { flop: [], turn: ['flop'], river: ['flop', 'turn'] } as const;
  return streets[terminalStreet].map(street => bets.get(street) ?? 'xx').join('>');
}

function betSeen(spotTypeId: number, actionId: number) {
  if (FACING_RAISERS_BET.has(spotTypeId)) return 'cbet';
  if (FACING_LEAD.has(spotTypeId)) return 'lead';
  if (!isAggressiveAction(actionId)) return null;
  return MAY_LEAD.has(spotTypeId) ? 'lead' : 'cbet';
}

type Count = { key: string; folds: number; n: number };

/** Counts with the same key are one sample. */
function samplesOf(counts: Count[]): Map<string, FoldSample> {
  const samples = [...groupBy(counts, ({ key }) => key)].map(([key, same]) => {
    const n = sumOf(same, count => count.n);
    return [key, { fold: sumOf(same, count => count.folds) / n, n }] as const;
  });
  return new Map(samples.filter(([, { n }]) => n > 0));
}
