import type { PlayedAction, PlayedStreet } from './playedHand';
import { decide, type Style } from './players';
import type { Random } from './random';

/** A card's place in the full deck: quicker to rank than its text. */
export type CardCode = number;

/** A player in the middle of a hand. */
export type Contender = {
  seat: number;
  style: Style;
  cards: [CardCode, CardCode];
  chips: number;
  /** What lies in front of him on this street. */
  inFront: number;
  /** All that he put in, but for dead money, which nobody has to match. */
  staked: number;
  dead: number;
  hasFolded: boolean;
  /** The bet of this street when he last acted. Absent while he has not. */
  answeredBet?: number;
};

/** The betting of one street. */
export type Betting = {
  street: PlayedStreet;
  board: CardCode[];
  bigBlind: number;
  /** The highest bet so far: before the flop that of the blinds or the straddle. */
  bet: number;
  /** Who bet or raised last, also on an earlier street. */
  aggressor?: number;
};

/** Plays one street; `order` begins with the first to act. Chips that nobody matched go back at its end. */
export function playStreet(betting: Betting, order: Contender[], random: Random): PlayedAction[] {
  const { street } = betting;
  const actions: PlayedAction[] = [];
  let minRaise = Math.max(betting.bet, betting.bigBlind);

  for (let turn = 0, passedOver = 0; passedOver < order.length; turn++) {
    const contender = order[turn % order.length]!;
    if (!hasToAct(contender, order, betting.bet)) {
      passedOver++;
      continue;
    }
    passedOver = 0;
    const { seat } = contender;
    const before = betting.bet;
    const target = chooseTarget(contender, order, betting, actions, minRaise, random);
    if (target === null) {
      contender.hasFolded = true;
      actions.push({ street, seat, type: 'fold', amount: 0, isAllIn: false });
      continue;
    }
    const amount = putInFront(contender, target - contender.inFront);
    const isAllIn = contender.chips === 0;
    if (target > before) {
      const raise = { raiseBy: target - before, raiseTo: target };
      actions.push({ street, seat, type: before ? 'raise' : 'bet', amount, isAllIn, ...(before && raise) });
      minRaise = Math.max(minRaise, target - before);
      betting.bet = target;
      betting.aggressor = seat;
    } else {
      actions.push({ street, seat, type: amount ? 'call' : 'check', amount, isAllIn });
    }
    contender.answeredBet = betting.bet;
  }
  return [...actions, ...returnUnmatched(street, order)];
}

export function putInFront(contender: Contender, amount: number): number {
  contender.chips -= amount;
  contender.inFront += amount;
  contender.staked += amount;
  return amount;
}

const canBet = ({ hasFolded, chips }: Contender) => !hasFolded && chips > 0;

/** Nobody has to answer a bet twice, nor to bet against players who have no chips left. */
function hasToAct(contender: Contender, order: Contender[], bet: number): boolean {
  if (!canBet(contender) || contender.answeredBet === bet) return false;
  return order.some(
    other => other !== contender && !other.hasFolded && (other.chips > 0 || other.inFront > contender.inFront),
  );
}

/** What the player will have in front of him, by his own wish and the rules. Null when he folds. */
function chooseTarget(
  contender: Contender,
  order: Contender[],
  betting: Betting,
  actions: PlayedAction[],
  minRaise: number,
  random: Random,
): number | null {
  const { bet } = betting;
  const { inFront, chips, answeredBet } = contender;
  const others = order.filter(other => other !== contender && !other.hasFolded);
  const pot = order.reduce((total, { staked, dead }) => total + staked + dead, 0);
  const raises = actions.filter(({ type }) => type === 'raise').length;
  const spot = {
    board: betting.board,
    bigBlind: betting.bigBlind,
    bet,
    cards: contender.cards,
    chips,
    inFront,
    pot,
    raises,
    callers: raises ? 0 : actions.filter(({ type }) => type === 'call').length,
    opponents: others.length,
    behind: others.filter(other => canBet(other) && other.answeredBet === undefined).length,
    isAggressor: betting.aggressor === contender.seat,
  };
  const choice = decide(spot, contender.style, random);
  // Rooms disagree about a lone blind that wins nothing but itself: the last one to fold plays on.
  const isLoneBlind = others.length === 1 && others[0]!.staked + others[0]!.dead === pot;
  if (choice === 'fold' && !isLoneBlind) return null;

  const allIn = inFront + chips;
  // A raise of less than the minimum, all-in, doesn't open the betting again for those who have acted.
  const mayRaise = others.some(canBet) && (answeredBet === undefined || bet - answeredBet >= minRaise);
  if (typeof choice === 'number' && mayRaise && allIn > bet) return Math.min(allIn, Math.max(choice, bet + minRaise));
  return Math.min(allIn, Math.max(bet, inFront));
}

function returnUnmatched(street: PlayedStreet, order: Contender[]): PlayedAction[] {
  const [first, second] = [...order].sort((a, b) => b.inFront - a.inFront);
  const amount = first!.inFront - second!.inFront;
  if (amount === 0) return [];
  putInFront(first!, -amount);
  return [{ street, seat: first!.seat, type: 'bet-returned', amount, isAllIn: false }];
}
