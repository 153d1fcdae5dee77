import { rankOf } from '../poker/cards';
import type { HandPlayer } from './handRecord';
import type { HoleCards, ParsedHand, ParsedSeat } from './parsedHand';
import { inPosition } from './positions';

/** Somebody who was dealt in, as he sits there before the first decision. `index` is his place in the list. */
export type Player = HandPlayer & DealtPlayer & { index: number };

type DealtPlayer = {
  name: string;
  seat: ParsedSeat;
  seatno: number;
  isHero: boolean;
  cards?: HoleCards;
  /** Everything he posted, and the kinds of it that count towards a call. */
  posted: number;
  postedSb: number;
  postedBb: number;
  postedStraddle: number;
  /** The place of his first action among all actions before the flop; absent when he had none. */
  firstTurn?: number;
};

/** The players in the order of the record: the first to act after the flop comes first, the button last. */
export function findPlayers(hand: ParsedHand): Player[] {
  const placed = inPosition(dealtPlayers(hand), hand.table.button);
  return placed.map(({ player, pos }, index) => ({
    index,
    pos,
    // A big blind without a turn, as in a walk, would have been the last to act.
    preflopOrder: player.firstTurn ?? (player.postedBb ? placed.length - 1 : 0),
    postflopOrder: index,
    ...player,
  }));
}

/** Everybody who posts or acts. Who has a seat and does neither is sitting out. */
function dealtPlayers(hand: ParsedHand): DealtPlayer[] {
  const players = hand.seats.map(seat => seatedPlayer(seat, hand));
  for (const { player: name, type, amount } of hand.posts) {
    const player = playerNamed(name, players);
    player.posted += amount;
    if (type === 'sb') player.postedSb += amount;
    if (type === 'bb') player.postedBb += amount;
    if (type === 'straddle') player.postedStraddle += amount;
  }
  hand.preflop.forEach(({ player: name }, turn) => {
    playerNamed(name, players).firstTurn ??= turn;
  });
  return players.filter(player => player.posted > 0 || player.firstTurn !== undefined || actsLater(player, hand));
}

function playerNamed(name: string, players: DealtPlayer[]): DealtPlayer {
  const player = players.find(player => player.name === name);
  if (!player) throw new Error(`"${name}" plays without a seat`);
  return player;
}

const actsLater = ({ name }: DealtPlayer, { flop, turn, river }: ParsedHand) =>
  [flop, turn, river].some(street => street.some(({ player }) => player === name));

function seatedPlayer(seat: ParsedSeat, hand: ParsedHand): DealtPlayer {
  const isHero = seat.player === hand.hero;
  const cards =
    (isHero && hand.holecards) || shownCards(seat.player, hand.showdown) || shownCards(seat.player, hand.summary);
  return {
    name: seat.player,
    seat,
    seatno: seat.seatno,
    isHero,
    cards: cards && higherFirst(cards),
    posted: 0,
    postedSb: 0,
    postedBb: 0,
    postedStraddle: 0,
    firstTurn: undefined,
  };
}

const shownCards = (name: string, shown: (Partial<HoleCards> & { player: string })[]) =>
  shown.find(({ player, card1, card2 }) => player === name && card1 && card2) as HoleCards | undefined;

const higherFirst = ({ card1, card2 }: HoleCards): HoleCards =>
  rankOf(card2) > rankOf(card1) ? { card1: card2, card2: card1 } : { card1, card2 };
