import { otherSide, type SolveSide } from '../poker/solverNode';
import { type BetSizes, BIG_BLIND_CHIPS, type SolvedStreet, type StreetBetSizes } from './street';

/** A decision of the solved street. Amounts are chips; the pot holds the open bets. */
export type Decision = {
  /** The codes that lead here. */
  history: string[];
  actor: SolveSide;
  pot: number;
  stacks: Record<SolveSide, number>;
  actions: Action[];
};
export type Action = { code: string; leadsTo: Outcome };
export type Outcome =
  | { kind: 'decision'; place: number }
  | { kind: 'fold' }
  /** Both have put in the same. Nobody bets again once the stacks are empty. */
  | { kind: 'closed'; pot: number; stack: number };

/** What both may do on one street: bet, raise, raise again, then only go all-in. A decision stands before those it leads to. */
export function streetDecisions(start: {
  potChips: number;
  stackChips: number;
  sizes: Record<SolveSide, StreetBetSizes>;
}): Decision[] {
  const { potChips, stackChips, sizes } = start;
  const decisions: Decision[] = [];

  function decide(history: string[], actor: SolveSide, bets: Record<SolveSide, number>, raises: number): Outcome {
    const other = otherSide(actor);
    const place = decisions.length;
    const faced = bets[other];
    const decision: Decision = {
      history,
      actor,
      pot: potChips + bets.oop + bets.ip,
      stacks: { oop: stackChips - bets.oop, ip: stackChips - bets.ip },
      actions: [],
    };
    decisions.push(decision);

    const closed = (bet: number): Outcome => ({ kind: 'closed', pot: potChips + 2 * bet, stack: stackChips - bet });
    const add = (code: string, leadsTo: (history: string[]) => Outcome) =>
      decision.actions.push({ code, leadsTo: leadsTo([...history, code]) });
    const addBet = (code: string, bet: number) =>
      add(`${code} ${bet}`, line => decide(line, other, { ...bets, [actor]: bet }, faced > 0 ? raises + 1 : 0));

    if (faced === 0) {
      add('X', line => (actor === 'oop' ? decide(line, 'ip', bets, 0) : closed(0)));
    } else {
      add('F', () => ({ kind: 'fold' }));
      add('C', () => closed(faced));
      if (faced === stackChips) return { kind: 'decision', place };
    }
    const { totals, hasAllIn } = sizesOnOffer({ potChips, stackChips, faced, raises }, sizes[actor]);
    for (const total of totals) addBet(faced > 0 ? 'R' : 'B', total);
    if (hasAllIn) addBet('A', stackChips);
    return { kind: 'decision', place };
  }

  decide([], 'oop', { oop: 0, ip: 0 }, 0);
  return decisions;
}

/** Where somebody may bet or raise: what he faces, 0 without a bet, and how many raises there were. */
export type Spot = { potChips: number; stackChips: number; faced: number; raises: number };

/** Who has put in this much of his stack plays for the rest too, so such a size is the all-in. */
export const ALL_IN_FROM = 0.75;
export const MOST_RAISES = 2;
/** In pots. Players hardly know larger ones, and win little more with them than with a bet of a size. */
const LARGEST_ALL_IN = 2;

/**
 * What he can have in front of him then, smallest first. An all-in is on offer where it is no larger than two pots, where a size
 * comes near it, and after the last raise.
 */
export function sizesOnOffer(spot: Spot, sizes: StreetBetSizes): { totals: number[]; hasAllIn: boolean } {
  const { potChips, stackChips, faced, raises } = spot;
  const all = totalsOf(spot, sizes);
  const totals = all.filter(total => total < stackChips * ALL_IN_FROM);
  const hasAllIn =
    sizes.raises !== undefined ||
    raises === MOST_RAISES ||
    totals.length < all.length ||
    (!sizes.hasNoJam && stackChips - faced <= LARGEST_ALL_IN * (potChips + 2 * faced));
  return { totals: [...new Set(totals)].sort((a, b) => a - b), hasAllIn };
}

function totalsOf(spot: Spot, { bets, raisePcts, raises }: StreetBetSizes): number[] {
  if (spot.faced === 0) return bets.map(pct => sizeOfPct(spot, pct));
  if (raises) return spot.raises > 0 ? [] : raises.map(factor => Math.max(2, factor) * spot.faced).map(Math.round);
  return spot.raises < MOST_RAISES ? raisePcts.map(pct => sizeOfPct(spot, pct)) : [];
}

/** Of a bet or a raise, in chips. */
export const sizeOfPct = ({ potChips, faced }: Spot, pct: number) =>
  Math.round(faced + Math.max(BIG_BLIND_CHIPS, faced, (pct * (potChips + 2 * faced)) / 100));

/** Later streets are played with one bet of about this size, in percent of the pot, and without raises. */
const LATER_BET_PCT = 66;

/** The sizes that a solve really uses: all of its own street, one bet on those that follow. */
export function usedBetSizes(betSizes: BetSizes, street: SolvedStreet): BetSizes {
  const oneBet = ({ bets }: StreetBetSizes): StreetBetSizes => {
    const distance = (bet: number) => Math.abs(bet - LATER_BET_PCT);
    return { bets: bets.toSorted((a, b) => distance(a) - distance(b)).slice(0, 1), raisePcts: [] };
  };
  const streets: SolvedStreet[] = ['flop', 'turn', 'river'];
  const used = (name: SolvedStreet) => {
    const { oop, ip } = betSizes[name];
    const isLater = streets.indexOf(name) > streets.indexOf(street);
    return isLater ? { oop: oneBet(oop), ip: oneBet(ip) } : { oop, ip };
  };
  return { flop: used('flop'), turn: used('turn'), river: used('river') };
}

/** In chips. 0 when there is nothing to bet, or no size to bet it in. */
export function laterBet(potChips: number, stackChips: number, { bets }: StreetBetSizes): number {
  if (stackChips === 0 || bets.length === 0) return 0;
  const bet = Math.max(BIG_BLIND_CHIPS, (potChips * bets[0]!) / 100);
  return bet < stackChips * ALL_IN_FROM ? bet : stackChips;
}
