import { VOV_ACTION } from '../../classification/dimensions';
import { type SpotStreet, spotTypeIds, streetOfSpot } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { isAggressiveAction, parseLineKey } from '../findings/spotNames';
import type { LineRow, SizeSlice, SpotAction, SpotRow } from '../patternsContext';
import type { Facing, PoolHotspot, SizeToken } from './hotspots';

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
      const [street, facing] = [streetOfSpot(termSpotTypeId), SPOT_FACING.get(termSpotTypeId)];
      if (!street || !facing) return [];
      const key = `${street.toLowerCase()}|${facing}|${betsBefore(street, linePrefix)}`;
      return [{ key, folds: foldCount, n: foldCount + callCount + betRaiseCount }];
    }),
  );

/** What he answers to each size of such a bet. Keys are as in "river|vs_barrel_river|50". */
export const indexSizesByFacing = (slices: SizeSlice[]) =>
  samplesOf(
    slices.flatMap(({ spotTypeId, sizeLabel, foldPct, opps }) => {
      const [street, facing, size] = [
        streetOfSpot(spotTypeId),
        SPOT_FACING.get(spotTypeId),
        SIZE_TOKENS_OF.get(sizeLabel),
      ];
      if (!street || !facing || !size) return [];
      return [{ key: `${street.toLowerCase()}|${facing}|${size}`, folds: (foldPct * opps) / 100, n: opps }];
    }),
  );

/** The sizes that stand for the groups in which decisions are stored. */
const SIZE_TOKENS_OF = new Map<string, SizeToken>([
  ['Small', '33'],
  ['Medium', '50'],
  ['Large', '75'],
  ['Overbet', 'overbet'],
]);

/** Where the sample of a row stands in `indexLinesByKey`. */
export const hotspotLineKey = ({ street, facing, line_key }: PoolHotspot) =>
  `${street}|${facing}|${line_key.split('>').slice(1).join('>')}`;

const SPOT_FACING = new Map(
  (
    [
      ['FLOP_FACING_CBET', 'vs_cbet'],
      ['FLOP_FACING_DONK', 'vs_donk'],
      ['FLOP_FACING_CHECKRAISE', 'vs_checkraise'],
      ['TURN_FACING_BARREL', 'vs_barrel_turn'],
      ['TURN_FACING_DELAYED_CBET', 'vs_barrel_turn'],
      ['TURN_FACING_PROBE', 'vs_donk'],
      ['TURN_FACING_DONK', 'vs_donk'],
      ['TURN_FACING_CHECKRAISE', 'vs_checkraise'],
      ['RIVER_FACING_BET', 'vs_barrel_river'],
      ['RIVER_FACING_DONK', 'vs_donk'],
      ['RIVER_FACING_CHECKRAISE', 'vs_checkraise'],
    ] as [string, Facing][]
  ).flatMap(([kind, facing]) => [...spotTypeIds(kind)].map(id => [id, facing] as const)),
);

const FACING_RAISERS_BET = spotTypeIds('FLOP_FACING_CBET', 'TURN_FACING_BARREL', 'TURN_FACING_DELAYED_CBET');
const FACING_LEAD = spotTypeIds('FLOP_FACING_DONK', 'TURN_FACING_PROBE', 'TURN_FACING_DONK', 'RIVER_FACING_DONK');
const MAY_LEAD = spotTypeIds('FLOP_DONK_OPP', 'TURN_PROBE_OPP', 'TURN_DONK_OPP', 'RIVER_PROBE_OPP', 'RIVER_DONK_OPP');

/** Who bet on the streets before this one: "cbet" the raiser, "lead" another, "xx" nobody. */
function betsBefore(lastStreet: SpotStreet, linePrefix: string): string {
  const bets = new Map<SpotStreet, 'cbet' | 'lead'>();
  for (const { spotTypeId, actionId } of parseLineKey(linePrefix)) {
    const street = streetOfSpot(spotTypeId);
    const bet = betSeen(spotTypeId, actionId);
    if (street && bet && bets.get(street) !== 'cbet') bets.set(street, bet);
  }
  const earlier = { PREFLOP: [], FLOP: [], TURN: ['FLOP'], RIVER: ['FLOP', 'TURN'] } as const;
  return earlier[lastStreet].map(street => bets.get(street) ?? 'xx').join('>');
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
