import { sumOf } from '../../figures/sums';
import type { OpponentRows } from '../opponents/opponentRows';
import { weightedMean } from './byOpps';
import { errorsOf, LEAST_DECISIONS } from './chance';

/**
 * Here it is decided whether somebody differs from the others. Whoever calls a player loose, colours a figure or tells a habit
 * asks this file: it compares what he did with what the others did in the same places, and knows nothing else.
 */

/** A percentage of so many decisions. */
export type Rate = { pct: number; opps: number };
export type Compared = { own: Rate; others: Rate };
export type Side = 'low' | 'normal' | 'high';

/** The odds of the others, so many times, are a habit: 45 beside 35 %, as well as 6 beside 4 %. */
const LARGE = 1.45;

/**
 * Whether he does something less or more than the others, in all these places together. Null while it is too early to tell.
 * Whoever asks the same about many things, and tells what stands out, says how many.
 */
export function sideOf(places: Compared[], asked = 1): Side | null {
  const opps = sumOf(places, ({ own }) => own.opps);
  if (opps < LEAST_DECISIONS) return null;
  // What the others would have done in his place: each counts as often as he was there.
  const shareOf = (whose: keyof Compared) => sumOf(places, place => place[whose].pct * place.own.opps) / opps / 100;
  const [own, usual] = [shareOf('own'), shareOf('others')];
  const [more, less] = [Math.max(own, usual), Math.min(own, usual)];
  if (more * (1 - less) < LARGE * less * (1 - more) || more === less) return 'normal';
  const variance = sumOf(places, ({ own, others }) => {
    const share = weightedMean([own, others], rate => rate.pct) / 100;
    return own.opps ** 2 * share * (1 - share) * (1 / own.opps + 1 / others.opps);
  });
  if (more - less <= (errorsOf(asked) * Math.sqrt(variance)) / opps) return null;
  return own > usual ? 'high' : 'low';
}

/** What somebody did at one kind of table, and what the others did there. */
export type AtTables = { own: OpponentRows; others: OpponentRows };
/** How often something was done, by place: each is compared with its like. */
export type Rates = ReadonlyMap<string, Rate>;

/** What he does more than the others, or less. A habit is made of one or several: all must hold. */
export type Question = {
  side: 'high' | 'low';
  ratesOf: (rows: OpponentRows) => Rates;
  /** Among how many such places it was looked for. */
  places?: number;
};

export const more = (ratesOf: Question['ratesOf'], places?: number): Question => ({ side: 'high', ratesOf, places });
export const less = (ratesOf: Question['ratesOf'], places?: number): Question => ({ side: 'low', ratesOf, places });

/** So many kinds of habits are looked for in everybody. */
const HABITS = 50;

/** The findings that are habits of his own. */
export const ownHabits = <Finding extends { asks: Question[] }>(findings: Finding[], tables: AtTables[]): Finding[] =>
  findings.filter(({ asks }) => asks.every(question => holds(question, tables)));

const holds = ({ side, ratesOf, places = 0 }: Question, tables: AtTables[]) =>
  sideOf(compare(ratesOf, tables), Math.max(HABITS, places)) === side;

/** His rates beside those of the others. Where they never were, nobody knows what is usual. */
export const compare = (ratesOf: Question['ratesOf'], tables: AtTables[]): Compared[] =>
  tables.flatMap(({ own, others }) => {
    const usual = ratesOf(others);
    return [...ratesOf(own)].flatMap(([place, rate]) => {
      const other = usual.get(place);
      return rate.opps > 0 && other && other.opps > 0 ? { own: rate, others: other } : [];
    });
  });

/** How often the others would have done it in his place, in percent. */
export const usualPct = (places: Compared[]) =>
  sumOf(places, ({ own, others }) => own.opps * others.pct) / sumOf(places, ({ own }) => own.opps);
