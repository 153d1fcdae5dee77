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
  suited: 'Both cards have the same suit: "AKs". "AKo" stands for two suits.',
  'all-in': 'A bet of all that somebody has left. It is also called a jam, a shove or a push.',
  seats:
    'They are called by when they act. Before the flop "under the gun" (UTG) begins, then come the hijack, the cutoff (CO) and the button (BTN), and the blinds (SB and BB), who have paid already, are last. After the flop the small blind begins, and the button acts last, which is worth a lot: so he plays the most hands, and UTG the fewest.',
} as const;
/**
 * The keys exactly as the table spells them, spaces and hyphens included, so a new entry widens
 * this type by itself. The other names below are checked against it: if "all-in" were renamed
 * here, "jam", "shove", "push" and "stack off" would no longer compile until they point at the new
 * key. Slugs such as "trips" have no entry above, so they are added to the union by hand. A name
 * leads straight to its key in one step: "the btn" gives "seats", while "big blind" gives "bb",
 * the unit and not the seat.
 */
export type OwnWord = keyof typeof OWN_WORDS;

/** What else is asked for, and the word or the slug of the term that explains it. */
export const OTHER_NAMES: Record<string, OwnWord | 'mixed-strategy' | 'commitment-threshold' | 'trips' | 'icm'> = {
  combination: 'combo',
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
  mix: 'mixed-strategy',
  mixing: 'mixed-strategy',
  committed: 'commitment-threshold',
  "prize money isn't counted": 'icm',
  'prize money': 'icm',
  'the big blind': 'bb',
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
