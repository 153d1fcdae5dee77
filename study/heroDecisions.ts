import { roundChips, roundTo } from '../figures/rounding';
import { cardsOn } from '../handHistory/board';
import type { BettingStreet, HandAction, HandRecord } from '../handHistory/handRecord';
import { seatName } from '../handHistory/positions';
import type { Card } from '../poker/cards';
import type { SolveSide } from '../poker/solverNode';
import { isDecision } from './handActions';
import { type PotOdds, potOddsOf } from './price/potOdds';

/** One decision of the hero, also before the flop, and the situation in which he took it. */
export type HeroDecision = {
  /** Its place among the hero's decisions. */
  snapshotIndex: number;
  /** Its place in the script of the hand. */
  actionIndex: number;
  street: BettingStreet;
  /** Counted from 0 on each street. */
  heroOrdinal: number;
  /** A drill made it for him. */
  isAutoPlayed: boolean;
  action: PlayedAction;
  input: SnapshotInput;
};

export type PlayedAction = {
  type: string;
  allin: boolean;
  /** A raise in total, and what a call or a bet adds. Null for a check or a fold. */
  amountBB: number | null;
};

export type SnapshotInput = {
  /** "FLOP" */
  street: string;
  /** What was done by street and in words, "bet 3.3". The decision itself stands last. */
  streetActionsHistory: Record<string, string[]>;
  next_to_act: SolveSide;
  /** The hero, and the opponent who counts: who has bet, or else the last one to act. */
  positions: Record<SolveSide, string>;
  pot_bb: number;
  /** The smaller of their two stacks. */
  stack_bb: number;
  board: Card[];
  pot_type: string;
  potOdds: PotOdds;
};

/** The table while the hand is played through. Lists are in the order of the players. */
type Table = {
  street: BettingStreet | null;
  stacks: number[];
  inFront: number[];
  folded: Set<number>;
  lastBet: { player: number; action: HandAction; paid: number } | null;
  history: Record<string, string[]>;
};

export function heroDecisions(hand: HandRecord): HeroDecision[] {
  const { actionScript, info, header, autoPlayed = 0 } = hand;
  const table = tableBefore(hand);
  const decisions: HeroDecision[] = [];
  actionScript.forEach((entry, actionIndex) => {
    if (entry.isNewStreet || entry.street === 'showdown') return;
    const { action, playerIndex, street } = entry;
    if (street !== table.street) beginStreet(table, street);
    if (isDecision(entry)) {
      const played = playedAction(action, header.bb);
      const key = street.toUpperCase();
      table.history = { ...table.history, [key]: [...(table.history[key] ?? []), actionInWords(played)] };
      if (playerIndex === info.heroSeatIndex) {
        const heroOrdinal = decisions.filter(decision => decision.street === street).length;
        const snapshotIndex = decisions.length;
        const isAutoPlayed = snapshotIndex < autoPlayed;
        const input = inputOf(hand, table, action, street);
        decisions.push({ snapshotIndex, actionIndex, street, heroOrdinal, isAutoPlayed, action: played, input });
      }
    }
    if (action.type === 'fold') table.folded.add(playerIndex);
    // What the script has in front of a player leaves his straddle out.
    const paid = roundChips(table.stacks[playerIndex]! - action.chipsAfter);
    if (action.type === 'bet' || action.type === 'raise') table.lastBet = { player: playerIndex, action, paid };
    table.stacks[playerIndex] = action.chipsAfter;
    table.inFront[playerIndex] = roundChips(table.inFront[playerIndex]! + paid);
  });
  return decisions;
}

function tableBefore({ playerChips, posts, header }: HandRecord): Table {
  const postsOf = (player: number) => posts.filter(({ playerIndex }) => playerIndex === player);
  const postedBy = (player: number) => {
    const own = postsOf(player);
    const types = own.map(({ type }) => type);
    const blind = types.includes('bb') ? header.bb : types.includes('sb') ? header.sb : 0;
    return blind + (own.find(({ type }) => type === 'straddle')?.amount ?? 0);
  };
  return {
    street: null,
    stacks: playerChips.map(({ chips }, player) => postsOf(player).reduce((left, { amount }) => left - amount, chips)),
    inFront: playerChips.map((_, player) => postedBy(player)),
    folded: new Set(),
    lastBet: null,
    history: {},
  };
}

function beginStreet(table: Table, street: BettingStreet) {
  if (table.street !== null) table.inFront.fill(0); // the blinds lie there from the start
  table.street = street;
  table.lastBet = null;
}

function inputOf(hand: HandRecord, table: Table, action: HandAction, street: BettingStreet): SnapshotInput {
  const { playerChips, info, header, board } = hand;
  const hero = info.heroSeatIndex;
  const { stacks, inFront, folded, lastBet, history } = table;
  const others = [...playerChips.keys()].filter(player => player !== hero && !folded.has(player));
  const opponent = lastBet && others.includes(lastBet.player) ? lastBet.player : (others.at(-1) ?? hero);
  const [oop, ip] = hero < opponent ? [hero, opponent] : [opponent, hero];
  const inBb = (chips: number) => roundTo(chips / header.bb, 2);
  const cardCount = { preflop: 0, flop: 3, turn: 4, river: 5 }[street];

  // What others have bet beyond the hero's stack he can neither call nor win.
  const mostOfHero = inFront[hero]! + stacks[hero]!;
  const beyond = inFront.map((chips, player) => (player === hero ? 0 : Math.max(0, chips - mostOfHero)));
  const faced = lastBet && {
    toCallBb: Math.min(Math.max(...inFront) - inFront[hero]!, stacks[hero]!) / header.bb,
    addedBb: (lastBet.paid - beyond[lastBet.player]!) / header.bb,
    raiseToBb: lastBet.action.type === 'raise' ? lastBet.action.chipsInFront! / header.bb : null,
  };
  const potBb = (action.pot ?? 0) / header.bb;
  const winnableBb = potBb - beyond.reduce((sum, chips) => sum + chips, 0) / header.bb;
  return {
    street: street.toUpperCase(),
    streetActionsHistory: history,
    next_to_act: hero === oop ? 'oop' : 'ip',
    positions: { oop: seatName(playerChips[oop]!.pos), ip: seatName(playerChips[ip]!.pos) },
    pot_bb: roundTo(potBb, 2),
    stack_bb: inBb(Math.min(stacks[hero]!, stacks[opponent]!)),
    board: cardsOn(board).slice(0, cardCount),
    pot_type: info.potType,
    potOdds: potOddsOf(winnableBb, faced && faced.toCallBb > 0 ? faced : null),
  };
}

function playedAction({ type, allin = false, amount, chipsInFront }: HandAction, bigBlind: number): PlayedAction {
  const chips = type === 'raise' ? chipsInFront : type === 'call' || type === 'bet' ? amount : undefined;
  return { type, allin, amountBB: chips === undefined ? null : roundTo(chips / bigBlind, 2) };
}

/** "bet 3.3" */
const actionInWords = ({ type, amountBB }: PlayedAction) => (amountBB === null ? type : `${type} ${amountBB}`);
