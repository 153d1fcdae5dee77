import { toWhole } from '../figures/rounding';
import type { BettingStreet, HandAction, HandRecord } from '../handHistory/handRecord';
import { positionId } from './dimensions';
import { handClassId } from './handClass';

/** A player while his hand is replayed. */
export type Seat = {
  index: number;
  name: string;
  positionId: number;
  isHero: boolean;
  areCardsKnown: boolean;
  handClassId: number | null;
  resultBbX100: number;
  /** Less what he called, bet and raised. Blinds and antes are not taken off. */
  stack: number;
  hasFolded: boolean;
  isAllIn: boolean;
  deeds: Deeds;
  deedsBefore: Deeds;
  /** His decisions so far, each as spot type and action, and those of finished streets as one text. */
  line: string[];
  linePrefix: string | null;
};

/** What a player did on one street. */
type Deeds = { hasActed: boolean; hasChecked: boolean; hasCalled: boolean; hasBet: boolean; hasRaised: boolean };

export type Street = {
  name: BettingStreet;
  potAtStart: number;
  /** Who has the initiative: before the flop the last raiser, later who made the last bet of the street before. */
  leader: Seat | null;
  /** Nobody bet on the street before. */
  wasCheckedThrough: boolean;
  checks: number;
  /** Bets and raises. */
  bets: number;
  raises: number;
  /** Calls before the first raise, and between the first and the second. */
  limps: number;
  openCallers: number;
  hasAllInBet: boolean;
  lastBet: { seat: Seat; action: HandAction } | null;
};

const NO_DEEDS: Deeds = { hasActed: false, hasChecked: false, hasCalled: false, hasBet: false, hasRaised: false };

const NO_ACTIONS = { checks: 0, bets: 0, raises: 0, limps: 0, openCallers: 0, hasAllInBet: false, lastBet: null };

export function takeSeats({ playerChips, spoilers, info, preflopSummary }: HandRecord): Seat[] {
  const shownCards = new Map(spoilers.map(({ pos, cards }) => [playerChips.findIndex(p => p.pos === pos), cards]));
  return playerChips.map((player, index) => {
    const isHero = index === info.heroSeatIndex;
    const cards = isHero ? preflopSummary.cards : shownCards.get(index);
    return {
      index,
      name: player.name,
      positionId: positionId(player.pos),
      isHero,
      areCardsKnown: isHero || cards !== undefined,
      handClassId: handClassId(cards?.card1, cards?.card2) || null,
      resultBbX100: toWhole(player.winLossBB * 100),
      stack: player.chips,
      hasFolded: false,
      isAllIn: false,
      deeds: { ...NO_DEEDS },
      deedsBefore: NO_DEEDS,
      line: [],
      linePrefix: null,
    };
  });
}

export const openPreflop = ({ header }: HandRecord): Street => ({
  name: 'preflop',
  potAtStart: header.pots.preflop,
  leader: null,
  wasCheckedThrough: false,
  ...NO_ACTIONS,
});

export function openStreet(
  name: BettingStreet,
  hand: HandRecord,
  seats: Seat[],
  last: Street,
  preflop: Street,
): Street {
  for (const seat of seats) {
    seat.deedsBefore = seat.deeds;
    seat.deeds = { ...NO_DEEDS };
    seat.linePrefix = seat.line.join('>') || null;
  }
  return {
    name,
    potAtStart: hand.header.pots[name],
    // A street without a bet gives the initiative back to the last raiser before the flop.
    leader: last.lastBet?.seat ?? preflop.leader,
    wasCheckedThrough: last.bets === 0,
    ...NO_ACTIONS,
  };
}

export const isBet = ({ type }: HandAction) => type === 'bet' || type === 'raise';

export function applyAction(street: Street, seat: Seat, action: HandAction) {
  const { deeds } = seat;
  deeds.hasActed = true;
  if (action.type === 'fold') seat.hasFolded = true;
  if (action.type === 'check') {
    deeds.hasChecked = true;
    street.checks++;
  }
  if (action.type === 'call') {
    deeds.hasCalled = true;
    if (street.raises === 0) street.limps++;
    if (street.raises === 1) street.openCallers++;
  }
  if (action.type === 'raise') {
    deeds.hasRaised = true;
    street.raises++;
  }
  if (isBet(action)) {
    deeds.hasBet = true;
    street.bets++;
    street.hasAllInBet ||= action.allin === true;
    street.lastBet = { seat, action };
    if (street.name === 'preflop') street.leader = seat;
  }
  if (isBet(action) || action.type === 'call') {
    seat.stack = Math.max(0, seat.stack - (action.amount ?? 0));
    seat.isAllIn ||= action.allin === true;
  }
}
