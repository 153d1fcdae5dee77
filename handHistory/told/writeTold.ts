/*
 * Turns a hand that is already worked out into JSON text, and separately finds the best of several
 * holdings. Stacks, moves and the pot come in big blinds and leave in chips, multiplied by the big
 * blind and rounded. Players are known by position on the way in and by their index in seats on
 * the way out, so the order of seats fixes every id and seat number.
 */
import { roundChips } from '../../figures/rounding';
import { type Card, cardCode } from '../../poker/cards';
import { rankCodes } from '../../poker/ranking';
import type { BettingStreet, PositionLabel } from '../handRecord';
import { seatName } from '../positions';
import type { DealtCards } from './dealCards';

export type ToldTable = {
  isTournament: boolean;
  sb: number;
  bb: number;
  ante: number;
  /** "$25" for a tournament. */
  price: number | null;
};

type Written = {
  played: {
    seats: PlayedSeat[];
    /** Absent where nobody straddled. */
    straddle?: { position: PositionLabel; addedBb: number };
    moves: PlayedMove[];
    /** What can be won: a bet that nobody matched goes back. */
    potBb: number;
  };
  cards: Pick<DealtCards, 'hero' | 'shown' | 'board'>;
  hero: string;
  table: ToldTable;
  winner: string[];
};

type PlayedSeat = { position: PositionLabel; stackBb: number; hasFolded: boolean };
export type PlayedMove = {
  street: BettingStreet;
  position: PositionLabel;
  action: 'fold' | 'check' | 'call' | 'bet' | 'raise';
  addedBb: number;
  isAllIn: boolean;
};

/** Writes a told hand down in the open format of hand histories, so that it is read like any other hand. */
export function writeTold({ played, cards, hero, table, winner }: Written): string {
  const { seats, straddle, moves, potBb } = played;
  const { bb, isTournament, price } = table;
  const chips = (amountBb: number) => roundChips(amountBb * bb);
  // Positions have to be among the seats, 'SB' and 'BB' included, as the blinds look these up by
  // name. An absent one gives -1, on which stackOf throws.
  const idOf = (position: string) => seats.findIndex(seat => seat.position === position);
  const stackOf = (position: string) => chips(seats[idOf(position)]!.stackBb);
  const entry = (position: string, action: string, amount = 0, isAllIn = false) => ({
    player_id: idOf(position),
    action,
    amount,
    is_allin: isAllIn,
  });
  // Keeps the order of the moves within a street. The amount is what the move adds, not the total
  // bet so far.
  const movesOn = (street: string) =>
    moves
      .filter(move => move.street === street)
      .map(({ position, action, addedBb, isAllIn }) =>
        entry(position, `${action[0]!.toUpperCase()}${action.slice(1)}`, chips(addedBb), isAllIn),
      );

  // A short big blind pays the blind before the ante: with a blind of 2, an ante of 2 and 3 chips,
  // the ante is min(2, 3 - 2) = 1 and the blind 2. With a single chip the ante stops at 0.
  const blinds = [
    ...(table.ante > 0 ? [entry('BB', 'Post Ante', Math.max(0, Math.min(table.ante, stackOf('BB') - bb)))] : []),
    entry('SB', 'Post SB', Math.min(table.sb, stackOf('SB'))),
    entry('BB', 'Post BB', Math.min(bb, stackOf('BB'))),
    ...(straddle ? [entry(straddle.position, 'Straddle', chips(straddle.addedBb))] : []),
  ];
  const { board } = cards;
  // A board of four cards gives a flop and a turn, and the empty river is dropped. Later moves are
  // written only for streets that have cards here.
  const dealt = [
    { street: 'Flop', cards: board.slice(0, 3) },
    { street: 'Turn', cards: board.slice(3, 4) },
    { street: 'River', cards: board.slice(4, 5) },
  ].filter(street => street.cards.length > 0);
  const shows = [...cards.shown].map(([position, own]) => ({ ...entry(position, 'Shows Cards'), cards: own }));
  const pot = chips(potBb);
  const hand = {
    spec_version: '1.4.6',
    site_name: 'Told',
    game_type: 'Holdem',
    table_name: 'Told in words',
    table_size: seats.length,
    game_number: '1',
    currency: 'USD',
    ...(table.ante > 0 && { ante_amount: table.ante }),
    small_blind_amount: table.sb,
    big_blind_amount: bb,
    bet_limit: { bet_type: 'NL' },
    dealer_seat: seats.length === 2 ? 2 : seats.length,
    hero_player_id: idOf(hero),
    ...(isTournament && {
      tournament: true,
      tournament_info: { tournament_number: '1', currency: 'USD', ...(price !== null && { buyin_amount: price }) },
    }),
    players: seats.map(({ position, stackBb }, id) => ({
      id,
      seat: id + 1,
      name: position === hero ? 'Hero' : seatName(position),
      starting_stack: chips(stackBb),
    })),
    rounds: [
      {
        street: 'Preflop',
        actions: [...blinds, { ...entry(hero, 'Dealt Cards'), cards: cards.hero }, ...movesOn('preflop')],
      },
      ...dealt.map(street => ({ ...street, actions: movesOn(street.street.toLowerCase()) })),
      ...(shows.length > 0 ? [{ street: 'Showdown', actions: shows }] : []),
    ],
    pots: [
      {
        number: 0,
        amount: pot,
        rake: 0,
        player_wins: winner.map(position => ({
          player_id: idOf(position),
          win_amount: roundChips(pot / winner.length),
        })),
      },
    ],
  };
  return JSON.stringify({ ohh: hand }, null, 1);
}

/** Who has the best cards, as far as they are known. */
export function bestHands<Position extends string>(
  holdings: [position: Position, cards: readonly Card[]][],
  board: readonly Card[],
): Position[] {
  const ranked = holdings.map(([position, cards]) => ({
    position,
    strength: rankCodes([...cards, ...board].map(cardCode)),
  }));
  const highest = Math.max(...ranked.map(({ strength }) => strength));
  // Equal strengths all stay, in the order given, so a split pot returns several positions.
  // Without holdings the result is empty.
  return ranked.filter(({ strength }) => strength === highest).map(({ position }) => position);
}
