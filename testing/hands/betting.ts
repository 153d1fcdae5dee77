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

/** Where a street begins. */
export type StreetStart = {
  street: PlayedStreet;
  board: CardCode[];
  bigBlind: number;
  /** The highest bet so far: before the flop that of the blinds or the straddle. */
  bet: number;
  /** Who bet or raised last on the streets before. */
  aggressor?: number;
};

type Betting = StreetStart & { minRaise: number; raises: number; callers: number };

/** Plays one street; `order` begins with the first to act. Chips that nobody matched go back at its end. */
export function playStreet(start: StreetStart, order: Contender[], random: Random): PlayedAction[] {
  const betting = { ...start, minRaise: Math.max(start.bet, start.bigBlind), raises: 0, callers: 0 };
  const actions: PlayedAction[] = [];
  for (let turn = 0, passedOver = 0; passedOver < order.length; turn++) {
    const contender = order[turn % order.length]!;
    if (hasToAct(contender, order, betting.bet)) {
      actions.push(act(contender, order, betting, random));
      passedOver = 0;
    } else {
      passedOver++;
    }
  }
  actions.push(...returnUnmatched(start.street, order));
  for (const contender of order) {
    contender.inFront = 0;
    contender.answeredBet = undefined;
  }
  return actions;
}

export function putInFront(contender: Contender, amount: number) {
  contender.chips -= amount;
  contender.inFront += amount;
  contender.staked += amount;
}

const canBet = ({ hasFolded, chips }: Contender) => !hasFolded && chips > 0;

/** Nobody has to answer a bet twice, nor to bet against players who have no chips left. */
function hasToAct(contender: Contender, order: Contender[], bet: number): boolean {
  if (!canBet(contender) || contender.answeredBet === bet) return false;
  return order.some(
    other => other !== contender && !other.hasFolded && (other.chips > 0 || other.inFront > contender.inFront),
  );
}

function act(contender: Contender, order: Contender[], betting: Betting, random: Random): PlayedAction {
  const { street, bet } = betting;
  const { seat } = contender;
  const target = chooseTarget(contender, order, betting, random);
  if (target === null) {
    contender.hasFolded = true;
    return { street, seat, type: 'fold', amount: 0, isAllIn: false };
  }
  const amount = target - contender.inFront;
  putInFront(contender, amount);
  const isAllIn = contender.chips === 0;
  contender.answeredBet = Math.max(bet, target);
  if (target <= bet) {
    if (amount > 0) betting.callers++;
    return { street, seat, type: amount > 0 ? 'call' : 'check', amount, isAllIn };
  }
  betting.bet = target;
  betting.minRaise = Math.max(betting.minRaise, target - bet);
  if (bet === 0) return { street, seat, type: 'bet', amount, isAllIn };
  betting.raises++;
  return { street, seat, type: 'raise', amount, raiseBy: target - bet, raiseTo: target, isAllIn };
}

/** What the player will have in front of him, by his own wish and the rules. Null when he folds. */
function chooseTarget(contender: Contender, order: Contender[], betting: Betting, random: Random): number | null {
  const { bet, minRaise } = betting;
  const { inFront, chips, answeredBet } = contender;
  const others = order.filter(other => other !== contender && !other.hasFolded);
  const pot = order.reduce((total, { staked, dead }) => total + staked + dead, 0);
  const spot = {
    board: betting.board,
    bigBlind: betting.bigBlind,
    bet,
    cards: contender.cards,
    chips,
    inFront,
    pot,
    raises: betting.raises,
    callers: betting.callers,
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

/** A bet that nobody called, also a part of the ante when all others were all-in for less. */
function returnUnmatched(street: PlayedStreet, order: Contender[]): PlayedAction[] {
  const [first, second] = [...order].sort((a, b) => b.staked - a.staked);
  const amount = first!.staked - second!.staked;
  if (amount === 0) return [];
  putInFront(first!, -amount);
  return [{ street, seat: first!.seat, type: 'bet-returned', amount, isAllIn: false }];
}
