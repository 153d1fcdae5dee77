import type { Card } from '../../poker/cards';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide, type SolveSide } from '../../poker/solverNode';
import { liveCombosOfClass } from '../../poker/startingHands';
import { orderedCombo } from '../../solver/hands';
import type { StreetNode } from '../../solver/street';
import { type FlopSpot, flopSpotOf } from '../../study/flopSpot';
import type { SnapshotInput } from '../../study/heroDecisions';
import { potOddsOf } from '../../study/price/potOdds';
import { answerByPrice } from '../../study/price/priceAnswer';
import { rangeBefore, strongHandsOf } from '../../study/price/strongHands';
import { readShortHand } from '../shortHand';

/** A pot in which the player faces an all-in. Later streets are as if nobody had bet before. */
export type AllInPot = { hero: string; preflop: string; board: string };

/** One hand against one all-in. */
type Step = {
  cards: string;
  isRaise: boolean;
  /** The price in pots. */
  pots: number;
  play: 'call' | 'fold' | null;
  needed: number;
  /** With the call. */
  potBb: number;
  /** Against all hands that he came with, and against strong ones: a card of theirs can make a weaker hand the better call. */
  equities: number[];
};

/** A fold that can't be right beside a call, and what it gives up if the call is right. */
export type AllInCliff = { words: string; costBb: number };

/** From a third of the pot to fifteen pots. */
export const priceRoad = (steps: number) => Array.from({ length: steps }, (_, i) => 0.3 * 50 ** (i / (steps - 1)));

/** A hand is better than another one that it beats so often: a pair and a draw are none the better. */
const BETTER_FROM = 2 / 3;

/** Where somebody folds to a better price, to a bet in place of a raise, or with a better hand than he calls with. The dearest first. */
export function allInCliffs(pot: AllInPot, hands: readonly string[], prices: readonly number[]): AllInCliff[] {
  const answer = allInAnswers(pot);
  const steps = hands.flatMap(cards =>
    [false, true].flatMap(isRaise => prices.map(pots => answer(cards, pots, isRaise))),
  );
  const dealt = pot.board.match(/../g) as Card[];
  const isBetter = (one: string, other: string) =>
    (comboEquityVsRange(one, [{ combo: other, weight: 1 }], dealt)?.equity ?? 0) > BETTER_FROM;
  const calls = steps.filter(({ play }) => play === 'call');
  const cliffs = steps.flatMap(fold => {
    if (fold.play !== 'fold') return [];
    return calls.flatMap(call => {
      const isOfOneHand = call.cards === fold.cards && call.pots >= fold.pots && call.isRaise >= fold.isRaise;
      const isOfOnePrice = call.pots === fold.pots && call.isRaise === fold.isRaise;
      if (!isOfOneHand && !(isOfOnePrice && isBetter(fold.cards, call.cards))) return [];
      const lead = isOfOneHand
        ? call.needed - fold.needed
        : Math.min(...fold.equities.map((equity, against) => equity - call.equities[against]!));
      if (lead <= 0) return [];
      const words = `${pot.preflop}, ${pot.board}: ${wordsOf(fold)}, and ${wordsOf(call)}`;
      return { words, costBb: lead * fold.potBb };
    });
  });
  return cliffs.sort((a, b) => b.costBb - a.costBb);
}

const wordsOf = ({ cards, play, pots, isRaise }: Step) =>
  `${cards} ${play}s to ${isRaise ? 'a raise' : 'a bet'} of ${pots.toFixed(1)} pots`;

/** What to answer to an all-in, for any hand and price. */
export function allInAnswers({ hero, preflop, board }: AllInPot) {
  const spot = flopSpotOf(readShortHand({ hero, cards: '2s2h', board: board.slice(0, 6), preflop })) as FlopSpot;
  const { players, heroSide, potBb: beforeBb } = spot;
  const dealt = board.match(/../g) as Card[];
  const rangeOf = (side: SolveSide) =>
    Object.entries(players[side].range).flatMap(([handClass, weight]) =>
      liveCombosOfClass(handClass, dealt).map(combo => ({
        combo: orderedCombo(combo),
        reach: 0, // the solver never bets so
        root_weight: weight,
      })),
    );
  const node = {
    actor: heroSide,
    board: dealt,
    history: ['A 1000'],
    range_oop: rangeOf('oop'),
    range_ip: rangeOf('ip'),
  } as unknown as StreetNode;
  const came = rangeBefore(node, otherSide(heroSide));
  const positions = { oop: players.oop.seat, ip: players.ip.seat };

  return (cards: string, pots: number, isRaise: boolean): Step => {
    // What he raises is a bet of a third of the pot.
    const ownBb = isRaise ? beforeBb / 3 : 0;
    const toCallBb = pots * (beforeBb + 2 * ownBb);
    const addedBb = ownBb + toCallBb;
    const potOdds = potOddsOf(beforeBb + ownBb + addedBb, { toCallBb, addedBb, raiseToBb: isRaise ? addedBb : null });
    if (!potOdds.isFacingBet) throw new Error('allInCliffs: there is an all-in');
    const input = { potOdds, positions, next_to_act: heroSide, stack_bb: 0 } as SnapshotInput;
    const best = answerByPrice(node, cards, input)?.best;
    return {
      cards,
      isRaise,
      pots,
      play: best === 'call' || best === 'fold' ? best : null,
      needed: potOdds.requiredEquity,
      potBb: potOdds.potBB + toCallBb,
      equities: [came, strongHandsOf(node, cards, potOdds)].map(
        range => comboEquityVsRange(cards, range, dealt)!.equity,
      ),
    };
  };
}
