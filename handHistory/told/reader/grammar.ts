/*
 * Decides, word by word, what may come next while a line of play is told. From START, each word
 * said or sign pointed at goes through `placeAfter`, which answers with a new Place: the words
 * allowed there, what may be pointed at, and the state of the betting. `canSay` and `canPoint`
 * only read that Place. A Place isn't altered once made, so several lines can go on from the same
 * one. The order is table, blinds, seat, cards, stacks, then the streets.
 */
import { COLOURS, cardsOf, suitOf } from '../../../reading/cardsOf';
import { amountAt, type FigureUnit } from '../../../reading/figures';
import type { Grammar } from '../../../reading/sayLines';
import type { Sign } from '../../../reading/signs';
import { LINE_WORDS, type LineWord } from './lineWords';
import { FIRST_TURN, type Turn, turnAfterDeed, turnOnStreet, turnRows } from './turn';

const UNITS = ['money', 'cents', 'thousands', 'bb', 'pot', 'times', 'more'] as const satisfies readonly FigureUnit[];
const COINS = ['money', 'cents', 'thousands'] as const;
const SEATS = ['UTG', 'UTG+1', 'UTG+2', 'LJ', 'HJ', 'CO', 'BU', 'SB', 'BB', 'EP', 'MP'] as const;
const PLAYERS = ['hero', 'somebody', ...SEATS] as const;
const DEEDS = ['fold', 'check', 'call', 'bet', 'raise', 'all-in'] as const;
/**
 * The order counts: an index here is the street number in Turn, 0 for preflop and 3 for the river.
 */
const STREETS = ['preflop', 'flop', 'turn', 'river'] as const;
const COUNTS = LINE_WORDS.filter(word => word.startsWith('players'));
const BLINDS = ['blinds', 'stake', 'bigBlind'] as const;
/** Several players may be called so. */
const VAGUE: readonly LineWord[] = ['somebody', 'EP', 'MP'];

/**
 * Where a line stands, which decides what may come next: the words, and whether the text may be pointed at for cards, or for a
 * figure in a unit.
 */
type Place = {
  /**
   * Settles what follows a pointed sign, and how a word with several uses is read: a seat behind
   * 'seat' is his own, behind 'stack' it owns the chips, elsewhere it acts.
   */
  context: 'table' | 'blinds' | 'seat' | 'cards' | 'suit' | 'stack' | 'board' | 'play' | 'deed' | 'end';
  words: readonly LineWord[];
  points: 'cards' | 'moreCards' | 'suit' | FigureUnit | null;
  /** Of two blinds, the first is still to be told. */
  hasSmallBlind: boolean;
  play: Play;
};

/** What the rules ask of the next deed, and who can't be next. */
type Play = { turn: Turn; last: LineWord | null; folded: readonly LineWord[] };

const START: Place = {
  context: 'table',
  words: ['cash', 'tournament'],
  points: null,
  hasSmallBlind: false,
  play: { turn: FIRST_TURN, last: null, folded: [] },
};

const isOneOf = <T extends string>(list: readonly T[], word: string): word is T =>
  (list as readonly string[]).includes(word);

/** The place behind a word that was said, or behind a sign that was pointed at (null). */
function placeAfter(place: Place, word: LineWord | null): Place {
  const { context, play } = place;
  const to = (next: Place['context'], words: readonly LineWord[], points: Place['points'] = null): Place => ({
    ...place,
    context: next,
    words,
    points,
  });
  const playOn = (next: Play, more: readonly LineWord[] = []): Place => {
    // Neither who has just acted nor who has folded comes next. Vague names stay, since a second
    // 'MP' may be another player.
    const players = PLAYERS.filter(one => VAGUE.includes(one) || (one !== next.last && !next.folded.includes(one)));
    // A street can't be skipped: on the flop (1) the slice from 2 to 3 holds just 'turn', and on
    // the river (3) it is empty.
    return {
      ...to('play', [
        ...more,
        ...players,
        ...STREETS.slice(next.turn.street + 1, next.turn.street + 2),
        'asks',
        'over',
      ]),
      play: next,
    };
  };

  if (word === null) {
    // The first of two blinds keeps the unit for the second. In 'blinds', 'cents', 5, 10, the 5
    // clears the flag and the 10 leads on to seat and cards.
    if (context === 'blinds' && place.hasSmallBlind) return { ...to('blinds', [], place.points), hasSmallBlind: false };
    if (context === 'blinds') return to('table', ['seat', 'cards']);
    if (context === 'cards') return to('cards', ['suited', 'offsuit', 'stack', 'preflop'], 'moreCards');
    if (context === 'stack' || context === 'suit') return to('stack', ['stack', 'preflop']);
    if (context === 'board') return { ...playOn(play), context, points: 'moreCards' };
    // Here the figure was the size of a bet. Units aren't offered again, so a deed has one size at
    // most.
    return playOn(play);
  }
  // With no words left, a figure must follow. The context stays, as it decides where that figure
  // leads.
  if (isOneOf(UNITS, word)) return to(context, [], word);
  if (isOneOf(STREETS, word)) {
    // A new street lets the last player act again, while those who folded stay out.
    const next = playOn({ ...play, turn: turnOnStreet(play.turn, STREETS.indexOf(word)), last: null });
    return word === 'preflop' ? next : { ...next, context: 'board', points: 'cards' };
  }
  // This and the stack come before the test for PLAYERS, or a seat would be taken for somebody who
  // acts.
  if (context === 'seat')
    return { ...to('table', ['cards']), play: { ...play, turn: { ...play.turn, heroSeat: word } } };
  if (context === 'stack' && (word === 'all' || isOneOf(PLAYERS, word)))
    return to('stack', ['money', 'thousands', 'bb', 'left']);
  if (isOneOf(PLAYERS, word)) return { ...to('deed', deedsFor(play.turn)), play: { ...play, last: word } };
  if (isOneOf(DEEDS, word)) {
    const folded = word === 'fold' && !VAGUE.includes(play.last!) ? [...play.folded, play.last!] : play.folded;
    const isBet = word === 'bet' || word === 'raise' || word === 'all-in';
    return playOn({ ...play, turn: turnAfterDeed(play.turn, play.last!, word), folded }, isBet ? UNITS : []);
  }
  switch (word) {
    case 'cash':
    case 'tournament':
      return to('table', [...COUNTS, ...BLINDS, 'seat', 'cards']);
    case 'stake':
      return to('blinds', [], 'money');
    case 'blinds':
    case 'bigBlind':
      return { ...to('blinds', COINS), hasSmallBlind: word === 'blinds' };
    case 'seat':
      return to('seat', SEATS);
    case 'cards':
      // The words are open before any card is pointed at, so a line can reach the play without
      // telling his cards.
      return to('cards', ['suited', 'offsuit', 'stack', 'preflop'], 'cards');
    case 'stack':
      return to('stack', ['all', ...PLAYERS]);
    case 'left':
      return to('stack', ['money', 'thousands', 'bb']);
    case 'suited':
      return to('suit', ['stack', 'preflop'], 'suit');
    case 'offsuit':
      return to('stack', ['stack', 'preflop']);
    case 'asks':
    case 'over':
      return to('end', ['end']);
    default:
      return to('table', [...BLINDS, 'seat', 'cards']); // how many players there are
  }
}

function deedsFor({ street, hasBet }: Turn): readonly LineWord[] {
  // Before the flop there is no 'bet', and `hasBet` isn't asked: 'fold' and 'check' are both open.
  if (street === 0) return ['fold', 'check', 'call', 'raise', 'all-in'];
  return hasBet ? ['fold', 'call', 'raise', 'all-in'] : ['check', 'bet', 'all-in'];
}

/** Whether the sign can be what is pointed at. */
function canPoint({ points }: Place, signs: readonly Sign[], at: number): boolean {
  if (points === null) return false;
  const sign = signs[at]!;
  // "A two" is no ace.
  const next = signs[at + 1];
  if (points === 'cards' || points === 'moreCards') {
    if (sign.text === 'a' && next?.kind === 'word' && next.text !== 'a' && cardsOf(next)) return false;
    // A suit belongs to the card before it.
    return cardsOf(sign) !== null || sign.text in COLOURS || (points === 'moreCards' && suitOf(sign) !== null);
  }
  if (points === 'suit') return suitOf(sign) !== null;
  return amountAt(signs, at, points) !== null;
}

export const TOLD_GRAMMAR: Grammar<Place> = {
  words: LINE_WORDS,
  start: START,
  placeAfter: (place, said) => placeAfter(place, typeof said === 'string' ? (said as LineWord) : null),
  canSay: ({ words }, word) => words.includes(word as LineWord),
  // No card is told for two places, nor is "65" both a hand and a bet.
  canPoint: (place, signs, at, said) =>
    canPoint(place, signs, at) && !(said.includes(at) && cardsOf(signs[at]!) !== null),
  known: ({ play }) => turnRows(play.turn),
};
