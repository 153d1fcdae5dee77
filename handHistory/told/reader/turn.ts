import type { LineWord } from './lineWords';

/**
 * Who is in a hand and whose turn it is, as far as a line of play has come. The model is told so before each word: what follows from
 * the rules of the game it needn't learn.
 */
export type Turn = {
  /** 0 before the flop */
  street: number;
  hasBet: boolean;
  heroSeat: LineWord | null;
  players: readonly Player[];
  /** Whoever did something last, by his seat. */
  last: LineWord | null;
};
type Player = { name: LineWord; hasAnswered: boolean; isAllIn: boolean };

export const FIRST_TURN: Turn = { street: 0, hasBet: true, heroSeat: null, players: [], last: null };

const SEATS: readonly LineWord[] = ['SB', 'BB', 'UTG', 'UTG+1', 'UTG+2', 'LJ', 'HJ', 'CO', 'BU'];

export function turnAfterDeed(turn: Turn, who: LineWord, deed: LineWord): Turn {
  const name = who === turn.heroSeat ? 'hero' : who;
  const waiting = turn.players.find(player => player.name === name && !player.hasAnswered && !player.isAllIn);
  // Several may be called "somebody".
  const own = waiting ?? (isNamed(name) ? turn.players.find(player => player.name === name) : undefined);
  const others = turn.players.filter(player => player !== own);
  const isBet = deed === 'bet' || deed === 'raise' || deed === 'all-in';
  const after = { name, hasAnswered: true, isAllIn: deed === 'all-in' };
  return {
    ...turn,
    hasBet: turn.hasBet || isBet,
    players: [
      ...(isBet ? others.map(player => ({ ...player, hasAnswered: player.isAllIn })) : others),
      ...(deed === 'fold' ? [] : [after]),
    ],
    last: isNamed(name) ? name : turn.last,
  };
}

export const turnOnStreet = (turn: Turn, street: number): Turn => ({
  ...turn,
  street,
  hasBet: street === 0,
  players: turn.players.map(player => ({ ...player, hasAnswered: player.isAllIn })),
  last: null,
});

const isNamed = (name: LineWord) => name === 'hero' || SEATS.includes(name);

/** How many rows the table has in which the model looks up what it knows of a turn. */
export const TURN_ROWS = 11 + 12 + 32;

/** The rows that say who is next, how many still have to answer, and how the hero stands. */
export function turnRows({ street, hasBet, heroSeat, players, last }: Turn): number[] {
  const placeOf = (name: LineWord | null) => SEATS.indexOf((name === 'hero' ? heroSeat : name)!);
  const waiting = players.filter(({ hasAnswered }) => !hasAnswered);
  const named = waiting.filter(({ name }) => placeOf(name) >= 0);
  const from = last === null ? (street === 0 ? 2 : 0) : placeOf(last) + 1;
  const stepsTo = ({ name }: Player) => (placeOf(name) - from + SEATS.length) % SEATS.length;
  const next = named.toSorted((a, b) => stepsTo(a) - stepsTo(b))[0]?.name;
  const hero = players.find(({ name }) => name === 'hero');
  const heroState = !hero ? 0 : hero.isAllIn ? 1 : hero.hasAnswered ? 2 : 3;
  return [
    !next ? 0 : next === 'hero' ? 1 : 2 + SEATS.indexOf(next),
    11 + 3 * Math.min(3, named.length) + Math.min(2, waiting.length - named.length),
    23 + 8 * street + 4 * Number(hasBet) + heroState,
  ];
}
