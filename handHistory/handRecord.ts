import type { Board } from './board';
import type { Card, HoleCards, ParsedInfo, ParsedSeat, ParsedSummaryEntry } from './parsedHand';

/**
 * One imported hold'em hand, ready to be read: stored as JSON in `hands.raw_data` and replayed, classified and shown from
 * there. Keys are written in the order of these types, so that the same hand always gives the same text.
 * Chips are in the units of the hand history; names that end in BB are in big blinds.
 * A player index addresses `players` and `playerChips` alike.
 */
export type HandRecord = {
  preflopSummary: { cards?: HoleCards; pos?: PositionLabel; heroPreflopSummary: string };
  flopSummary: Partial<StreetSummary<Card[]>> & { heroFlopSummary: string };
  turnSummary: Partial<StreetSummary<Card>> & { heroTurnSummary: string };
  riverSummary: Partial<StreetSummary<Card>> & { heroRiverSummary: string };
  players: HandPlayer[];
  info: HandFlags;
  notes: unknown[];
  header: HandHeader;
  board: Board;
  actionScript: ActionScriptEntry[];
  playerChips: PlayerChipsEntry[];
  totalPot: { amount: number; bb: number };
  raw: { seats: Omit<ParsedSeat, 'metadata'>[]; info: ParsedInfo; summary: ParsedSummaryEntry[]; original: string };
  indexInCollection: number;
  /** The cards that others showed. */
  spoilers: { pos: PositionLabel; cards: HoleCards }[];
  posts: HandPost[];
  /** "drill-play" for a hand that was dealt to be practised. */
  source?: string;
  /** So many of the hero's first decisions were made for him, to bring him to the one that he practises. */
  autoPlayed?: number;
};

/** The button is "BU" here; the analytics tables and the screens write "BTN". */
export type PositionLabel = 'SB' | 'BB' | 'UTG' | 'UTG+1' | 'UTG+2' | 'MP' | 'LJ' | 'HJ' | 'CO' | 'BU';

export type PotTypeKey =
  | 'srp'
  | '3bp'
  | '4bp'
  | 'c4bp'
  | '5bp+'
  | 'limped'
  | 'lp1'
  | 'lp2'
  | 'lp3'
  | 'walk'
  | 'sqz_caller'
  | 'sqz_opener'
  | 'aipf';

export type StreetSummary<Dealt> = { pot: number; potBB: number; board: Dealt; playersInvolved: number };

export type HandPlayer = {
  pos: PositionLabel;
  name: string;
  cards?: HoleCards;
  preflopOrder: number;
  postflopOrder: number;
};

/**
 * What is true of the hero and of the flop. Without a hero: no position, index -1, effective stack 0.01, no result. A
 * showdown needs two players who did not fold.
 */
export type HandFlags = {
  /** Empty while nobody has come in yet, and the hero is to act. */
  potType: PotTypeKey | '';
  effStack: number;
  isVPIP: boolean;
  isPFR: boolean;
  isHeroAllIn: boolean;
  heroPos: PositionLabel | '';
  isHero2B: boolean;
  isHero3B: boolean;
  isHero3BOpp: boolean;
  isHero4B: boolean;
  isHero5B: boolean;
  isRainbow: boolean;
  isTwoTones: boolean;
  isMonoTone: boolean;
  isBroadway: boolean;
  isPaired: boolean;
  isThreeOfAKind: boolean;
  highestCard: string;
  sawFlop: boolean;
  sawTurn: boolean;
  sawRiver: boolean;
  sawShowdown: boolean;
  heroWinning: number;
  heroWinningBB: number;
  heroCashedOut: boolean;
  heroSeatIndex: number;
};

export type HandHeader = Omit<ParsedInfo, 'ante' | 'currency' | 'donation' | 'rake'> & {
  ante: number;
  currency: string;
  donation: number;
  rake: number;
  /** Dealt in: players who sit out do not count. */
  players: number;
  /** A drill that asks for an all-in or a fold before the flop, and for nothing else. */
  isJamOrFold?: boolean;
  anyInvested: boolean;
  anySawFlop: boolean;
  maxseats: number;
  pots: StreetPots;
  /** Milliseconds, the text's date read as local time. Null when the text has none. */
  timestamp: number | null;
};

/** The pot at the start of each street; `preflop` is the sum of all posts. */
export type StreetPots = { preflop: number; flop: number; turn: number; river: number; showdown: number };

export type BettingStreet = 'preflop' | 'flop' | 'turn' | 'river';
export type ScriptStreet = BettingStreet | 'showdown';

export type ActionScriptEntry = StreetMarker | ScriptAction;
export type StreetMarker = { isNewStreet: true; street: 'posts' | ScriptStreet };
export type ScriptAction = { action: HandAction; playerIndex: number; street: ScriptStreet; isNewStreet?: undefined };

export type HandAction = {
  type: 'fold' | 'check' | 'call' | 'bet' | 'raise' | 'bet-returned' | 'collect' | (string & {});
  /** A raise in relation to the last bet, everything else to the pot. */
  ratio?: number;
  allin?: boolean;
  /** Chips added, of a raise those that `chipsInFront` grows by; chips taken back or won. */
  amount?: number;
  /** The pot before the action. */
  pot?: number;
  potAfter?: number;
  /** The player's stack before the action. */
  chips: number;
  chipsAfter: number;
  /** 1 at the start of each street and one more after each raise: an open raise makes 2, a 3-bet 3. */
  bet?: number;
  /** On this street, after the action: a blind in full and no straddle, so that a raise always gives its total. */
  chipsInFront?: number;
  /** The only winner, apart from the rake. */
  winall?: boolean;
};

export type PlayerChipsEntry = {
  pos: PositionLabel;
  name: string;
  chips: number;
  chipsAfter: number;
  bb: number;
  bbAfter: number;
  winLoss: number;
  winLossBB: number;
  hero: boolean;
  bounty: string;
  isVPIP: boolean;
  isPFR: boolean;
  is3B: boolean;
};

export type HandPost = {
  name: string;
  amount: number;
  type: string;
  playerIndex: number;
  chips: number;
  /** After this post alone. */
  chipsAfter: number;
};
