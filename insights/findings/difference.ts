import { sumOf } from '../../figures/sums';
import type { OpponentRows } from '../opponents/opponentRows';
import { weightedMean } from './byOpps';
import { errorsOf, LEAST_DECISIONS, varianceOfShare } from './chance';

/**
 * Here it is decided whether somebody differs from the others. Whoever calls unusual what a player does, or a line of his a leak,
 * asks this file. The others are players, and each of them counts once, however often he decides. Who lies farther from what is
 * usual among them than players do in general, and by more than chance explains, differs. How far these others lie apart doesn't
 * matter: a few callers and maniacs make it no more usual to play too many hands.
 */

/** A percentage of so many decisions. */
export type Rate = { pct: number; opps: number };
/** How often somebody does something, by place: each is compared with its like. */
export type Rates = ReadonlyMap<string, Rate>;
export type Side = 'low' | 'normal' | 'high';

type Usual = {
  pct: number;
  /** How far players in general lie apart: their standard deviation. */
  spread: number;
  /** The standard error of the percentage. */
  error: number;
};
type Compared = { own: Rate; usual: Usual };

/** The usual range reaches so many spreads to both sides. */
const RANGE = 1.2;

/**
 * Whether he does something less or more than most others, at all these tables together. Null while it is too early to tell.
 * Whoever asks the same about many things, and tells what stands out, says how many.
 */
export function sideOf(tables: Compared[], asked = 1): Side | null {
  const opps = sumOf(tables, ({ own }) => own.opps);
  if (opps < LEAST_DECISIONS) return null;
  const shareOf = ({ own }: Compared) => own.opps / opps;
  const usual = usualPct(tables);
  const distance = sumOf(tables, table => table.own.pct * shareOf(table)) - usual;
  // Who does it more at one kind of table does so at all.
  const spread = sumOf(tables, table => table.usual.spread * shareOf(table));
  const limit = (spread * RANGE * errorsOf(asked)) / errorsOf();
  if (Math.abs(distance) <= limit) return 'normal';
  const chance = sumOf(tables, table => {
    const pct = (table.own.pct + table.usual.pct) / 2;
    return shareOf(table) ** 2 * ((pct * (100 - pct)) / table.own.opps + table.usual.error ** 2);
  });
  // The less is known of him, the nearer to the others he most likely plays.
  const likely = distance / (1 + chance / spread ** 2);
  if (Math.abs(likely) <= limit) return null;
  return distance > 0 ? 'high' : 'low';
}

/** How often most others would have done it in his place, in percent. */
const usualPct = (tables: Compared[]) =>
  sumOf(tables, ({ own, usual }) => own.opps * usual.pct) / sumOf(tables, ({ own }) => own.opps);

/** Where every second time is usual, players lie 7 points apart, and less where something is rare. */
const spreadAt = (pct: number) => varianceOfShare(pct) * 0.0028;

/** His figure in all places where others were, too, beside theirs. Null where nobody knows what is usual. */
export function compare(own: Rates, others: Rates[]): Compared | null {
  const together = new Map(
    [...own.keys()].flatMap(place => {
      const met = others.flatMap(other => rateIn(place, other));
      return met.length > 0 ? [[place, weightedMean(met, ({ pct }) => pct)]] : [];
    }),
  );
  const judged = distanceFrom(together, own);
  if (!judged) return null;
  const players = others.flatMap(other => distanceFrom(together, other) ?? []);
  // What all others do together, with each decision counted once.
  const togetherPct = judged.pct - judged.more;
  const { more, error } = usualAmong(players, varianceOfShare(togetherPct), spreadAt(togetherPct));
  const pct = clamp(togetherPct + more, 0, 100);
  return { own: judged, usual: { pct, spread: spreadAt((judged.pct + pct) / 2), error } };
}

/** After so many decisions a player counts half as much as one who is known for sure. */
const HALF_KNOWN = 10;
/** Whoever lies farther from the one in the middle counts as if he lay so many standard deviations away. */
const FARTHEST = 1.5;

type Player = { more: number; opps: number };
const weightOf = ({ opps }: Player) => opps / (opps + HALF_KNOWN);

/** How much more each of them usually does it than all together. `variance` is that of a single decision. */
function usualAmong(players: Player[], variance: number, spread: number) {
  const deviationOf = ({ opps }: Player) => Math.sqrt(spread ** 2 + variance / opps);
  const middle = findMiddle(players).more;
  const weights = sumOf(players, weightOf);
  const more = sumOf(players, player => {
    const farthest = FARTHEST * deviationOf(player);
    return weightOf(player) * (middle + clamp(player.more - middle, -farthest, farthest));
  });
  const error = Math.hypot(...players.map(player => weightOf(player) * deviationOf(player)));
  return { more: more / weights, error: error / weights };
}

/** Half of them do it more often than he, and half less often. */
function findMiddle(players: Player[]): Player {
  const sorted = players.toSorted((a, b) => a.more - b.more);
  let left = sumOf(players, weightOf) / 2;
  return sorted.find(player => {
    left -= weightOf(player);
    return left <= 0;
  })!;
}

const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/**
 * How much more he does it than all others together, in the places where he was: who does it more in one does so in others, too.
 */
function distanceFrom(together: Map<string, number>, rates: Rates) {
  const met = [...together].flatMap(([place, usual]) => rateIn(place, rates).map(rate => ({ ...rate, usual })));
  if (met.length === 0) return null;
  const opps = sumOf(met, rate => rate.opps);
  return {
    opps,
    pct: weightedMean(met, ({ pct }) => pct),
    more: weightedMean(met, ({ pct, usual }) => pct - usual),
  };
}

/** Where he never was, he has none. */
function rateIn(place: string, rates: Rates): Rate[] {
  const rate = rates.get(place);
  return rate && rate.opps > 0 ? [rate] : [];
}

/** What somebody did at one kind of table, and what each of the others did there. */
export type AtTables = { own: OpponentRows; others: OpponentRows[] };

/** What he does more than the others, or less. A habit is made of one or several: all must hold. */
export type Question = {
  side: 'high' | 'low';
  ratesOf: (rows: OpponentRows) => Rates;
  /** Among how many places it was looked for: one, where all he does there is taken together. */
  places?: number;
};

export const high = (ratesOf: Question['ratesOf'], places?: number): Question => ({ side: 'high', ratesOf, places });
export const low = (ratesOf: Question['ratesOf'], places?: number): Question => ({ side: 'low', ratesOf, places });

/**
 * Without what he does no more, or no less, than the others, where a finding says that he does. As long as too few of them are known,
 * his own figures are enough.
 */
export const ownHabits = <Finding extends { asks?: Question[] }>(findings: Finding[], tables: AtTables[]): Finding[] =>
  findings.filter(({ asks = [] }) => tables.length === 0 || asks.every(question => holds(question, tables)));

/** Each of the single spots in which he may fold, call or bet too much is one of several. */
const SPOTS = 3;

const holds = ({ side, ratesOf, places = SPOTS }: Question, tables: AtTables[]) =>
  sideOf(compareAtTables(ratesOf, tables), places) === side;

const compareAtTables = (ratesOf: Question['ratesOf'], tables: AtTables[]): Compared[] =>
  tables.flatMap(({ own, others }) => compare(ratesOf(own), others.map(ratesOf)) ?? []);
