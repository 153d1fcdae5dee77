/**
 * A night worth telling, as a hand history: aces are cracked by a set, a flush draw misses, and of two shoves on the river without
 * anything one is called. In the other hands the player folds.
 */
export function writeToldNight({ otherHands = 26, startedAtMs = Date.UTC(2026, 0, 10, 19) } = {}): string {
  // The index in this list gives each hand its number and its start time, one minute after the
  // hand before.
  const told = [CRACKED_ACES, MISSED_DRAW, CALLED_BLUFF, GOOD_BLUFF];
  const hands = [...told, ...Array.from({ length: otherHands }, () => FOLDED)];
  return hands.map((hand, place) => writeHand(hand, place, new Date(startedAtMs + place * 60_000))).join('\n\n\n');
}

/**
 * `play` runs from the first fold to the last payout and must contain a `collected $` amount,
 * which `writeHand` reads.
 */
type ToldHand = { cards: string; play: string; board?: string };

const HERO = 'Hero';
const RIVAL = 'constructor'; // as good a name as any other
/**
 * The index plus one is the seat, so the rival in seat 5 has the button, Dan the small blind and
 * Ann the big blind.
 */
const SEATS = ['Ann', 'Bo', 'Cleo', HERO, RIVAL, 'Dan'];
/**
 * `writeHand` searches for this text and for `REST_FOLDS` to put Bo, who acts first, in front of
 * Cleo. A hand that spells these folds differently would keep the wrong order.
 */
const FOLDS = 'Cleo: folds\n';
const REST_FOLDS = 'Dan: folds\nAnn: folds\nBo: folds\n';

/**
 * The raise to $3 is uncalled beyond the big blind, so $2 goes back and $1 + $0.50 + $1 = $2.50 is
 * won.
 */
const FOLDED = {
  cards: '7c 2d',
  play: `${FOLDS}${HERO}: folds
${RIVAL}: raises $2 to $3
${REST_FOLDS}Uncalled bet ($2) returned to ${RIVAL}
${RIVAL} collected $2.50 from pot`,
};

/**
 * Two stacks of $100 and the folded blinds of $1.50 make the $201.50.
 */
const CRACKED_ACES = {
  cards: 'Ah Ad',
  board: 'Kh 7d 2c 5s 9h',
  play: `${FOLDS}${HERO}: raises $2 to $3
${RIVAL}: raises $97 to $100 and is all-in
${REST_FOLDS}${HERO}: calls $97 and is all-in
*** FLOP *** [Kh 7d 2c]
*** TURN *** [Kh 7d 2c] [5s]
*** RIVER *** [Kh 7d 2c 5s] [9h]
*** SHOW DOWN ***
${HERO}: shows [Ah Ad] (a pair of Aces)
${RIVAL}: shows [Kc Kd] (three of a kind, Kings)
${RIVAL} collected $201.50 from pot`,
};

const MISSED_DRAW = {
  cards: 'Qh Jh',
  board: 'Ah 7h 3c 4s 4d',
  play: `${FOLDS}${HERO}: raises $2 to $3
${RIVAL}: calls $3
${REST_FOLDS}*** FLOP *** [Ah 7h 3c]
${HERO}: bets $97 and is all-in
${RIVAL}: calls $97 and is all-in
*** TURN *** [Ah 7h 3c] [4s]
*** RIVER *** [Ah 7h 3c 4s] [4d]
*** SHOW DOWN ***
${HERO}: shows [Qh Jh] (a pair of Fours)
${RIVAL}: shows [As Kd] (two pair, Aces and Fours)
${RIVAL} collected $201.50 from pot`,
};

/**
 * Both bluffs share this play up to the shove, so their `board` must name the same five cards as
 * the streets here.
 */
const toTheRiver = (end: string) => `${FOLDS}${HERO}: raises $2 to $3
${RIVAL}: calls $3
${REST_FOLDS}*** FLOP *** [Ah 7h 3c]
${HERO}: checks
${RIVAL}: checks
*** TURN *** [Ah 7h 3c] [4s]
${HERO}: checks
${RIVAL}: checks
*** RIVER *** [Ah 7h 3c 4s] [9d]
${HERO}: bets $97 and is all-in
${end}`;

const CALLED_BLUFF = {
  cards: 'Ks Qs',
  board: 'Ah 7h 3c 4s 9d',
  play: toTheRiver(`${RIVAL}: calls $97 and is all-in
*** SHOW DOWN ***
${HERO}: shows [Ks Qs] (high card Ace)
${RIVAL}: shows [Ac 2d] (a pair of Aces)
${RIVAL} collected $201.50 from pot`),
};

/**
 * The uncalled $97 is no part of the pot: $3 + $3 + $1.50 = $7.50.
 */
const GOOD_BLUFF = {
  cards: 'Kd Js',
  board: 'Ah 7h 3c 4s 9d',
  play: toTheRiver(`${RIVAL}: folds
Uncalled bet ($97) returned to ${HERO}
${HERO} collected $7.50 from pot`),
};

function writeHand({ cards, play, board }: ToldHand, place: number, time: Date): string {
  // Turns `2026-01-10T19:00:00.000Z` into `2026/01/10 19:00:00`; the cut at 19 characters drops
  // the milliseconds and the zone.
  const at = time.toISOString().replace(/-/g, '/').replace('T', ' ').slice(0, 19);
  // With no rake the first collected amount is the whole pot. A play without one would throw here.
  const pot = /collected \$([\d.]+)/.exec(play)![1];
  return [
    `PokerStars Hand #${250000000001 + place}:  Hold'em No Limit ($0.50/$1.00 USD) - ${at} UTC`,
    `Table 'Elara' 6-max Seat #5 is the button`,
    ...SEATS.map((name, i) => `Seat ${i + 1}: ${name} ($100 in chips)`),
    'Dan: posts small blind $0.50',
    'Ann: posts big blind $1',
    '*** HOLE CARDS ***',
    `Dealt to ${HERO} [${cards}]`,
    play.replace(FOLDS, `Bo: folds\n${FOLDS}`).replace(REST_FOLDS, 'Dan: folds\nAnn: folds\n'),
    '*** SUMMARY ***',
    `Total pot $${pot} | Rake $0`,
    ...(board ? [`Board [${board}]`] : []),
  ].join('\n');
}
