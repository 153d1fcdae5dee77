import { type Betting, type Choice, endStreet, legalMoves, move, startBetting } from '../betting/betting';
import { potSize, uncalledBet } from '../betting/pots';
import type { BettingStreet, HandRecord, PositionLabel } from '../handHistory/handRecord';
import { readWritten } from '../handHistory/told/readWritten';
import { bestHands, type PlayedMove, writeTold } from '../handHistory/told/writeTold';
import type { Card } from '../poker/cards';
import { DRILL_CHIPS_PER_BB } from './actionTexts';
import { SPOT_STREETS } from './spotPlay';

/** A hand that is dealt to be played to its end, with everything that nobody may see yet. */
export type DrilledHand = {
  /** The slug of what is drilled. */
  concept: string;
  /** In the order in which they act after the flop: the small blind first, the button last. */
  seats: string[];
  /** Places in `seats`. */
  hero: number;
  villain: number;
  cards: { hero: [Card, Card]; villain: [Card, Card] };
  /** All five cards. */
  board: Card[];
  /** What lay there when the player took over, the same for boards that differ in their suits alone. */
  boardSig: string;
  choices: DrilledChoice[];
  /** So many of the hero's first decisions were made for him. */
  autoPlayed: number;
  dealtAtMs: number;
};

/** What the next player does. Those of the player himself have the id under which he sent them. */
type DrilledChoice = { choice: Choice; clientActionId?: string };

/** How far a hand has been played, by the rules of betting. */
export type HandPlay = {
  betting: Betting;
  street: BettingStreet;
  moves: PlayedMove[];
  /** The place of who acts next. Null once the hand is over. */
  toAct: number | null;
  /** Null while it is played. */
  end: 'fold' | 'showdown' | null;
  /** What everybody can see of it. */
  board: Card[];
};

const DRILL_STACK_BB = 100;
const BOARD_SIZES: Record<BettingStreet, number> = { preflop: 0, flop: 3, turn: 4, river: 5 };

export function playDrilled({ seats, board, choices }: DrilledHand): HandPlay {
  let { betting } = startBetting({
    stacks: seats.map(() => DRILL_STACK_BB * DRILL_CHIPS_PER_BB),
    bigBlind: DRILL_CHIPS_PER_BB,
    posts: [
      { player: 0, type: 'sb', amount: DRILL_CHIPS_PER_BB / 2 },
      { player: 1, type: 'bb', amount: DRILL_CHIPS_PER_BB },
    ],
  });
  const moves: PlayedMove[] = [];
  let place = 0;
  const isFolded = () => betting.players.filter(({ hasFolded }) => !hasFolded).length === 1;
  function dealOn() {
    while (betting.toAct.length === 0 && !isFolded() && place < 3) {
      betting = endStreet(betting).betting;
      place++;
    }
  }
  for (const { choice } of choices) {
    const position = labelOf(seats[betting.toAct[0]!]!);
    const played = move(betting, choice);
    const { type, amount, isAllIn } = played.action;
    moves.push({ street: SPOT_STREETS[place]!, position, action: type, addedBb: amount / DRILL_CHIPS_PER_BB, isAllIn });
    betting = played.betting;
    dealOn();
  }
  const street = SPOT_STREETS[place]!;
  const toAct = betting.toAct[0] ?? null;
  return {
    betting,
    street,
    moves,
    toAct,
    end: isFolded() ? 'fold' : toAct === null ? 'showdown' : null,
    board: board.slice(0, BOARD_SIZES[street]),
  };
}

/** Records write the button "BU". */
const labelOf = (seat: string) => (seat === 'BTN' ? 'BU' : seat) as PositionLabel;

/** The hand as the importer reads it, with nothing in it that the player may not see yet. */
export function recordOfDrilled(hand: DrilledHand): HandRecord {
  const { seats, hero, villain, cards, autoPlayed, dealtAtMs } = hand;
  const { betting, moves, end, board } = playDrilled(hand);
  const labels = seats.map(labelOf);
  const [heroLabel, villainLabel] = [labels[hero]!, labels[villain]!];
  const holdings: [string, [Card, Card]][] = [
    [heroLabel, cards.hero],
    [villainLabel, cards.villain],
  ];
  const isShown = end === 'showdown';
  const winner = isShown
    ? bestHands(holdings, board)
    : end === 'fold'
      ? labels.filter((_, place) => !betting.players[place]!.hasFolded)
      : [];
  const text = writeTold({
    played: {
      seats: labels.map((position, place) => ({
        position,
        stackBb: DRILL_STACK_BB,
        hasFolded: betting.players[place]!.hasFolded,
      })),
      moves,
      potBb: (potSize(betting.players) - (uncalledBet(betting.players)?.amount ?? 0)) / DRILL_CHIPS_PER_BB,
    },
    cards: { hero: cards.hero, board, shown: new Map(isShown ? holdings.slice(1) : []) },
    hero: heroLabel,
    table: { isTournament: false, sb: DRILL_CHIPS_PER_BB / 2, bb: DRILL_CHIPS_PER_BB, ante: 0, price: null },
    winner,
  });
  const record = readWritten(text, { isOver: end !== null });
  return {
    ...withSeats(record, labels),
    header: { ...record.header, timestamp: dealtAtMs },
    source: 'drill-play',
    autoPlayed,
  };
}

/** Histories don't say who sits where, and the importer has names of its own for the seats of a short table. */
export function withSeats(record: HandRecord, labels: readonly string[]): HandRecord {
  const { players, playerChips, preflopSummary, info, spoilers } = record;
  const names = new Map(players.map(({ pos }, place) => [pos, labels[place] as PositionLabel]));
  const named = <Entry extends { pos: PositionLabel }>(entry: Entry): Entry => ({
    ...entry,
    pos: names.get(entry.pos) ?? entry.pos,
  });
  return {
    ...record,
    players: players.map(named),
    playerChips: playerChips.map(named),
    preflopSummary: { ...preflopSummary, pos: preflopSummary.pos && names.get(preflopSummary.pos) },
    info: { ...info, heroPos: info.heroPos && names.get(info.heroPos)! },
    spoilers: spoilers.map(named),
  };
}

/** Null for what the rules don't allow now. `sizeBb` is the total of the street: too little becomes the least that is legal. */
export function choiceOf({ betting }: HandPlay, type: unknown, sizeBb: unknown): Choice | null {
  const { call, raiseTo } = legalMoves(betting);
  if (type === 'fold') return call > 0 ? 'fold' : null;
  if (type === 'check') return call === 0 ? 'call' : null;
  if (type === 'call') return call > 0 ? 'call' : null;
  const isFitting = type === (betting.bet > 0 ? 'raise' : 'bet');
  if (!isFitting || !raiseTo || typeof sizeBb !== 'number' || Number.isNaN(sizeBb)) return null;
  return Math.min(raiseTo.most, Math.round(sizeBb * DRILL_CHIPS_PER_BB));
}
