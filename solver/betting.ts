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

/** What both may do on one street. A decision stands before those it leads to. */
export function streetDecisions(start: {
  potChips: number;
  stackChips: number;
  sizes: Record<SolveSide, StreetBetSizes>;
}): Decision[] {
  const { potChips, stackChips, sizes } = start;
  const decisions: Decision[] = [];

  function decide(history: string[], actor: SolveSide, bets: Record<SolveSide, number>, hasRaised: boolean): Outcome {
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
      add(`${code} ${bet}`, line => decide(line, other, { ...bets, [actor]: bet }, faced > 0));

    if (faced === 0) {
      add('X', line => (actor === 'oop' ? decide(line, 'ip', bets, false) : closed(0)));
      for (const bet of betTotals(potChips, stackChips, sizes[actor].bets)) addBet('B', bet);
    } else {
      add('F', () => ({ kind: 'fold' }));
      add('C', () => closed(faced));
      if (faced === stackChips) return { kind: 'decision', place };
      // One raise of a chosen size is enough: whoever raises again goes all-in.
      for (const raise of hasRaised ? [] : raiseTotals(faced, stackChips, sizes[actor].raises)) addBet('R', raise);
    }
    addBet('A', stackChips);
    return { kind: 'decision', place };
  }

  decide([], 'oop', { oop: 0, ip: 0 }, false);
  return decisions;
}

/** The bets below an all-in, smallest first. */
function betTotals(potChips: number, stackChips: number, potPercents: number[]): number[] {
  const bets = potPercents.map(percent => Math.max(BIG_BLIND_CHIPS, Math.round((potChips * percent) / 100)));
  return distinctBelowAllIn(bets, stackChips);
}

function raiseTotals(faced: number, stackChips: number, factors: number[]): number[] {
  const raises = factors.map(factor => Math.max(2 * faced, Math.round(faced * factor)));
  return distinctBelowAllIn(raises, stackChips);
}

/** Who has put in this much of his stack plays for the rest too, so such a size is the all-in. */
const ALL_IN_FROM = 0.75;

const distinctBelowAllIn = (totals: number[], stackChips: number) =>
  [...new Set(totals)].filter(total => total < stackChips * ALL_IN_FROM).sort((a, b) => a - b);

/** Later streets are played with one bet of about this size, in percent of the pot, and without raises. */
const LATER_BET_PCT = 66;

/** The sizes that a solve really uses: all of its own street, one bet on those that follow. */
export function usedBetSizes(betSizes: BetSizes, street: SolvedStreet): BetSizes {
  const oneBet = ({ bets }: StreetBetSizes): StreetBetSizes => {
    const distance = (bet: number) => Math.abs(bet - LATER_BET_PCT);
    return { bets: bets.toSorted((a, b) => distance(a) - distance(b)).slice(0, 1), raises: [] };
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
