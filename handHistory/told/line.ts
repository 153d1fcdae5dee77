import type { Suit } from '../../poker/cards';
import type { ToldCard, ToldTexture } from '../../reading/cardsOf';
import type { BettingStreet } from '../handRecord';

/**
 * The line of play as a text tells it: who did what, for how much, on which street. Nothing is filled in yet, and nothing
 * stands here that the text doesn't say.
 */
export type ToldLine = {
  table: {
    isTournament: boolean | null;
    players: number | null;
    /** In money or chips. */
    blinds: { sb: number; bb: number } | null;
    /** Null where the text says nothing about it. */
    hasAnte: boolean | null;
  };
  hero: { seat: ToldSeat | null; cards: ToldHolding | null };
  stacks: ToldStack[];
  /** A street is there when it was reached, also without any deed on it. */
  streets: Partial<Record<BettingStreet, ToldStreet & { deeds: LineDeed[] }>>;
  /** The street on which the hero has to decide; null where the hand is told to its end. */
  question: BettingStreet | null;
} & Asides;

/** What few texts say. It is absent where they don't. */
export type Asides = {
  /** Null within it is what the text leaves open. */
  straddle?: { by: 'hero' | ToldSeat | null; size: LineSize | null };
  /** With the flop, the hero has four cards of a suit. */
  hasFlushDraw?: boolean;
  /** What the last opponent showed. */
  shown?: ToldHolding;
  winner?: 'hero' | 'villain' | 'both';
  /** The text has amounts of money that the line doesn't tell. */
  hasOtherMoney?: boolean;
};

export type ToldStack = {
  of: LinePlayer | 'all';
  size: LineSize;
  /** "With 300 behind": he had this when all the told bets were in, but for the all-ins. */
  isLeft?: boolean;
};

export type LineDeed = {
  player: LinePlayer;
  action: 'fold' | 'check' | 'call' | 'bet' | 'raise' | 'all-in';
  /** What he puts in front of him altogether on this street, or null where the text leaves it open. */
  size: LineSize | null;
};

/** "somebody" is whoever the text doesn't seat: "he", "a loose player", "one of the limpers". Several may be called so. */
export type LinePlayer = 'hero' | ToldSeat | 'somebody';

export type LineSize =
  /** `isMore`: on top of the bet before. `isPlain`: the text names the unit, so however odd it is, it is meant so. */
  | { unit: 'money' | 'bb'; amount: number; isMore?: boolean; isPlain?: boolean }
  /** A share of the pot: 0.5. */
  | { unit: 'pot'; amount: number }
  /** That many times the bet before: 3. `isLeast`: the smallest raise there is. */
  | { unit: 'times'; amount: number; isLeast?: boolean };

/** Players write MP and EP for several seats. */
export type ToldSeat =
  | ('UTG' | 'UTG+1' | 'UTG+2' | 'UTG+3' | 'EP' | 'MP' | 'MP1' | 'MP2' | 'MP3')
  | ('LJ' | 'HJ' | 'CO' | 'BU' | 'SB' | 'BB');

/** `isSuited` is null where the text doesn't say it. */
export type ToldHolding = { cards: [ToldCard, ToldCard]; isSuited: boolean | null };
/** What is told of the cards, by street. */
export type ToldBoard = Partial<Record<BettingStreet, ToldStreet>>;
export type ToldStreet = {
  cards: ToldCard[];
  texture?: ToldTexture;
  /** "Two hearts": the suit that its texture is about. */
  suit?: Suit;
  isFlushCard?: boolean;
};
