import type { BettingStreet } from '../handRecord';
import type { ToldHolding, ToldSeat, ToldStreet } from './line';

export type { ToldCard, ToldHolding, ToldSeat, ToldStreet, ToldTexture } from './line';

/** What a description says, before anything is filled in. */
export type ToldHand = {
  game: ToldGame;
  /** In the order in which it happened. */
  steps: ToldStep[];
  streets: Partial<Record<BettingStreet, ToldStreet>>;
  /** Any street is named. Else all steps count as played before the flop. */
  namesStreet: boolean;
  /** How many called or limped whom the text doesn't name. */
  unnamed: { callers: number; limpers: number };
  /** Whose cards are told, by player. */
  cards: Map<ToldPlayer, ToldHolding>;
  /** Where the players sit whom the text doesn't call by their seats. */
  seats: Partial<Record<'hero' | 'villain', ToldSeat>>;
  /** Who gets the pot, where the text says so. */
  winner: 'hero' | 'villain' | 'both' | null;
  /** The text asks what to do. */
  hasQuestion: boolean;
  hasFlushDraw: boolean;
  /** "MP5", where no table has such a seat. */
  unknownSeat: string | null;
};

export type ToldGame = {
  isTournament: boolean | null;
  players: number | null;
  blinds: { sb: number; bb: number } | null;
  /** The blinds are told as "1/2": who does so gives bets in money too. */
  speaksMoney: boolean;
  /** After the flop, where that is all he says about his seat. */
  heroActs: 'first' | 'last' | null;
  /** Null where the text says nothing about it. */
  hasAnte: boolean | null;
  /** Null within it is what the text leaves open. */
  straddle: { player: 'hero' | ToldSeat | null; size: ToldStack | null } | null;
  /** Everybody's under "all". */
  stacks: Partial<Record<ToldPlayer | 'all', ToldStack>>;
  /** "3-bet pot": 2 raises. For who skips the play before the flop. */
  raises: number | null;
};

/** `unit` is null for a bare number. */
export type ToldStack = { amount: number; unit: 'bb' | 'money' | null };

/** "villain" is whoever the text only calls "he". */
export type ToldPlayer = 'hero' | 'villain' | ToldSeat;

export type ToldStep = {
  street: BettingStreet;
  /** Null for whoever's turn it is. */
  player: ToldPlayer | 'both' | null;
  action: ToldAction;
  isAllIn: boolean;
  size: ToldSize | null;
  /** Which raise it is, where the text says so: 2 for a 3-bet. */
  level?: number;
  /** It is only mentioned, as in "I called his bet", and may have been told before. */
  isMentioned: boolean;
};
export type ToldAction = 'fold' | 'check' | 'call' | 'limp' | 'bet' | 'raise' | 'jam';

export type ToldSize =
  | { of: 'pot'; share: number; isVague?: boolean }
  /** Of the bet before it. */
  | { of: 'bet'; times: number }
  /** `isMore`: on top of what was bet before. */
  | { of: 'chips'; amount: number; unit: 'bb' | 'money' | null; isMore: boolean };
