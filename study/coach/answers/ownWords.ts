/** What the coach himself says, and a newcomer may not know. The glossary has the rest. */
export const OWN_WORDS = {
  range:
    'All hands that somebody can have at this moment, each as often as he would have come here with it. Nobody plays against a single hand: what counts is how yours does against the whole range.',
  combo:
    'One way to hold a hand, suits and all. AK has 16 of them: 4 of one suit, and 12 of two. Pocket aces have 6, so AK is held more often.',
  solver:
    'A program that lets both sides play a hand against each other, again and again, until neither could win more by playing otherwise. What they do then is what your plays are measured by.',
  bb: 'Big blinds. Stacks, pots and bets are counted in them, so that a hand reads alike at every stake: at $0.50/$1, 20bb are $20.',
  draw: 'A hand that is worth little yet, and becomes strong with the right card: four cards to a flush, or to a straight.',
  blank: 'A card that changes nothing: it completes no draw, and is no pair or high card that helps somebody.',
  bluff: 'A bet or raise with a hand that hardly ever wins when it is called. It lives on the folds.',
  'value bet':
    'A bet that worse hands pay off. It pays if more than half of the hands that call it are worse than yours.',
  'high card': 'A hand without as much as a pair.',
  'two pair': 'Two cards of one rank and two of another.',
  straight: 'Five ranks in a row, such as 5 6 7 8 9. An ace is the highest of them or the lowest.',
  flush: 'Five cards of one suit.',
  'full house': 'Three cards of one rank and two of another.',
  quads: 'All four cards of one rank.',
  'second pair':
    'A pair with the second highest card on the board, a nine on K 9 4. With the third highest it is third pair, and with the lowest bottom pair.',
  'pocket pair': 'Both of your own cards have the same rank.',
  'double gutter':
    'A card of either of two ranks completes a straight, so 8 cards do: as many as for an open-ended draw.',
  rainbow: 'The three cards of the flop have different suits, so nobody has a flush draw yet.',
  counterfeited:
    'A card on the board has made a part of your hand worthless: it pairs, and now everybody has a pair that is higher than the lower one of your two.',
  barrel: 'Another bet on the next street, after the one before was called.',
  showdown: 'After the last bet both hands are turned over, and the better one wins the pot.',
  streets:
    'Three cards are dealt for all, the flop, then a fourth, the turn, and a fifth, the river. Together they are the board. Before the flop and after each of these one can bet.',
  suited: 'Both cards have the same suit: "AKs". "AKo" stands for two suits.',
  'all-in': 'A bet of all that somebody has left. It is also called a jam, a shove or a push.',
  antes:
    'What everybody pays before the cards are dealt. They make the pot larger, so a raise wins more at once and a call gets a better price: raise more hands from the late seats, defend more in the big blind, and with few chips go all-in with more. The sizes stay the same.',
  'giving up':
    "What a play gives up is how much more the best one would have won, on average and from there on. It isn't what you lost in the hand: a good call can lose, and gives nothing up. And where two plays win nearly the same, neither does.",
  'practically never':
    'The solver does that less than once in 200 times, so it has hardly learned what follows. Its figures for such a line are rough, or not to be relied on at all. Then I go by the price of the bet and by the cards.',
  'how far the solver is right':
    'It plays both sides until neither could win more, so nobody can beat what it does. But it reckons with an opponent who plays as well. Against people who fold or bluff more or less than that, another play can win more: tell me how he plays, and I tell you what follows.',
  seats:
    'They are called by when they act. Before the flop "under the gun" (UTG) begins, then come the hijack, the cutoff (CO) and the button (BTN), and the blinds (SB and BB), who have paid already, are last. After the flop the small blind begins, and the button acts last, which is worth a lot: so he plays the most hands, and UTG the fewest.',
} as const;
/**
 * Taken from the keys, so OTHER_NAMES below can point only to an entry that exists here or to one
 * of the slugs in its own type: renaming a key makes every alias that still uses the old one fail
 * to compile. The aliases themselves are plain strings, so a misspelt one isn't noticed. The seats
 * at the end of that table are spread in by code: twelve names, each with and without "the", give
 * 24 keys such as "button" and "the button", which all lead to the one text on seats.
 */
export type OwnWord = keyof typeof OWN_WORDS;

/** What else is asked for, and the word or the slug of the term that explains it. */
export const OTHER_NAMES: Record<
  string,
  OwnWord | 'mixed-strategy' | 'commitment-threshold' | 'trips' | 'icm' | 'equity-realization'
> = {
  combination: 'combo',
  solve: 'solver',
  'the solve': 'solver',
  'big blind': 'bb',
  brick: 'blank',
  bluffing: 'bluff',
  value: 'value bet',
  'betting for value': 'value bet',
  offsuit: 'suited',
  jam: 'all-in',
  shove: 'all-in',
  push: 'all-in',
  'stack off': 'all-in',
  'three of a kind': 'trips',
  realize: 'equity-realization',
  realise: 'equity-realization',
  'gives up': 'giving up',
  'give up': 'giving up',
  mix: 'mixed-strategy',
  mixing: 'mixed-strategy',
  committed: 'commitment-threshold',
  "prize money isn't counted": 'icm',
  'prize money': 'icm',
  'the big blind': 'bb',
  blinds: 'seats',
  'four of a kind': 'quads',
  'double gutshot': 'double gutter',
  'middle pair': 'second pair',
  'third pair': 'second pair',
  'bottom pair': 'second pair',
  'middling pocket pair': 'pocket pair',
  'ace high': 'high card',
  'king high': 'high card',
  flop: 'streets',
  turn: 'streets',
  river: 'streets',
  board: 'streets',
  ...Object.fromEntries(
    [
      'position',
      'under the gun',
      'utg',
      'hijack',
      'lojack',
      'cutoff',
      'co',
      'button',
      'btn',
      'dealer',
      'small blind',
      'sb',
    ].flatMap(seat => [
      [seat, 'seats' as const],
      [`the ${seat}`, 'seats' as const],
    ]),
  ),
};
