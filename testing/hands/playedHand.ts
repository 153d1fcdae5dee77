import type { BettingActionType, Card, PostType } from '../../handHistory/parsedHand';
import type { Blinds } from './blinds';

/**
 * One hand as it truly happened, before any room writes it down. Amounts are whole numbers: cents in cash games, chips in
 * tournaments. Players are known by their seat number.
 */
export type PlayedHand = Blinds & {
  /** Grows with time. Each room makes its own kind of number from it. */
  id: number;
  /** The clock on the wall of the table, as if it were UTC. */
  startedAtMs: number;
  table: PlayedTable;
  /** Everybody with a seat, in order of seat numbers. */
  players: PlayedPlayer[];
  /** The hero's seat. */
  hero: number;
  posts: PlayedPost[];
  actions: PlayedAction[];
  /** One board, or two when the players ran it twice; as many cards as were dealt. */
  boards: Card[][];
  /** Who had to open his cards, in that order. Empty when all others folded. */
  showdown: { seat: number; isMucked: boolean }[];
  /** The main pot first. */
  pots: PlayedPot[];
  rake: number;
  /** Who left the tournament with this hand, the worst place first. */
  finishes: TournamentFinish[];
};

export type PlayedTable = {
  name: string;
  maxSeats: number;
  smallBlind: number;
  bigBlind: number;
  ante: number;
  currency: '$' | '€';
  tournament?: PlayedTournament;
};

export type PlayedTournament = {
  id: number;
  level: number;
  /** In cents. The bounty is 0 in a tournament without bounties. */
  prizeShare: number;
  bounty: number;
  fee: number;
};

export type PlayedPlayer = {
  seat: number;
  name: string;
  chips: number;
  /** Absent for a player who was dealt none. */
  cards?: [Card, Card];
  /** Away from the table. In tournaments he still posts, and folds to every bet. */
  isSittingOut: boolean;
  /** The price on his head, in cents. */
  bounty?: number;
  /** What the hand brought him after all: below 0 when he lost. */
  net: number;
};

/** `dead` goes into the pot, but is no part of a bet. */
export type PlayedPost = { seat: number; type: PostType; amount: number; isAllIn: boolean };

export type PlayedStreet = 'preflop' | 'flop' | 'turn' | 'river';

export type PlayedAction = {
  street: PlayedStreet;
  seat: number;
  type: BettingActionType;
  /** Chips moved by this action: put in by a call, bet or raise, taken back by "bet-returned". */
  amount: number;
  /** A raise only: by how much it tops the bet before, and what lies in front of the player afterwards. */
  raiseBy?: number;
  raiseTo?: number;
  isAllIn: boolean;
};

export type PlayedPot = {
  /** Before the rake. */
  amount: number;
  rake: number;
  /** Who could win it. */
  contenders: number[];
  shares: { seat: number; board: number; amount: number }[];
};

/** Money in cents. */
export type TournamentFinish = {
  seat: number;
  place: number;
  prize: number;
  /** Who took his last chips, and the part of the bounty that he is paid at once; the rest goes on his own head. */
  eliminatedBy?: { seat: number; paid: number; addedToOwn: number };
};
