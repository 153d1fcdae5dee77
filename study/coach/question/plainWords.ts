import { RANK_WORDS } from '../../../handHistory/told/cardWords';
import KNOWN from './data/knownWords.json';

/** Words that the readers of a question know, and those that change nothing in it. */
const KNOWN_WORDS = new Set([
  ...Object.values(KNOWN)
    .flat()
    .flatMap(line => line.split(' ')),
  ...Object.keys(RANK_WORDS),
]);

const OPPONENT_NAMES = '(?:(?:the|this|that|my|other) )*(?:villain|opponent|opp|player|guy|dude)';

/** Short forms, and the many names of one thing. Their order matters. */
const REWRITES: [said: RegExp, plain: string][] = [
  [/\bcan'?t\b/g, 'can not'],
  [/\bwon'?t\b/g, 'will not'],
  [/\b(do|does|did|is|are|was|were|has|have|had|would|could|should)n'?t\b/g, '$1 not'],
  [/\b(what|who|how|where|that|here|there|s?he)'?s\b/g, '$1 is'],
  [/\bi'?m\b/g, 'i am'],
  [/'re\b/g, ' are'],
  [/'ve\b/g, ' have'],
  [/'ll\b/g, ' will'],
  [/'d\b/g, ' had'],
  [/\bif (?:not|so)\b/g, ''],
  [/\b(should|could|would)a\b/g, '$1 have'],
  [/^y\b/g, 'why'],
  [/\bdid i (?:need|have) to\b/g, 'should i have'],
  [/\bwhat (?:do|did|would) i need to (?=continue|defend|go on\b)/g, 'which hands do i '],
  [/\b(?:needs?|ha(?:s|ve)) to\b/g, 'must'],
  [/\brequired?\b/g, 'need'],
  [/\bshow me\b|^show\b/g, 'what is'],
  [/how much fold equity does (.*) have/g, 'how often does he fold to $1'],
  [/how much fold equity do i have|do i have (?:enough |any )?fold equity/g, 'how often does he fold'],
  // "I'm not sure if I should call" supposes nothing.
  [/\b(sure|dunno|idk|wonder(?:ing)?|know|tell me|decide|curious|asking) if\b/g, '$1 whether'],
  [/\b(my|the|your|best|right|correct|optimal|good) move\b/g, '$1 play'],
  [/\brep(?:s|ping|ped)?\b/g, 'represent'],
  [/\bsteal(?:ing)? (?:it|this|that|(?:the |this )?pots?)\b/g, 'bluffing'],
  [/\bsteal(?:ing)?\b/g, 'open'],
  [/\blay-?down\b/g, 'fold'],
  [/\bwwyd\b/g, 'what would you do'],
  [
    /\bwhat (?:would|do|does|will) (?:an? )?(?:(?:good|strong|great|winning) )?(?:pros?|professionals?|players?) do\b/g,
    'what should i do',
  ],
  [/\bpunt(?:ed|ing)?\b/g, 'mistake'],
  [/\breckless(?:ly)?\b/g, 'too aggressive'],
  [/\bsqueez(?:es?|ed|ing)\b/g, '3-bet'],
  [/\bfull house\b/g, 'boat'],
  [/\bget there\b/g, 'improve'],
  [/\bturn(?:ed|ing)? my [\w ]+? into a bluff\b/g, 'bluff'],
  [/\bwhat is the point (?:of|in) (?=\w+ing\b)/g, 'why '],
  [/\bstack(?:ing)? off\b/g, 'shove'],
  [/\b(?:show|turn)(?:s|ing)? up with\b/g, 'have'],
  [/\b(?:when|once|after) (?:all )?(?:the |my )?(?:money|chips|stacks) (?:went|go|goes|got) in\b/g, ''],
  // "Would a smaller raise get called?"
  [
    /\b(would|will|does) (an? (?:[\w%/-]+ )*?(?:bet|raise|shove|jam)) (?:get|be) (?:called|paid(?: off)?)\b/g,
    '$1 he call $2',
  ],
  [
    /\bwhat (?:hands )?(?:am|do|did|would|was) i (?:(?:trying|want|hoping) to )?(?:fold out|get to fold)\b/g,
    'which hands fold to my bet',
  ],
  [
    /\bhow often (?:do|will|would|did) i win (?:when|if) (?:i (?:am|get) )?called\b/g,
    'which worse hands does he call with',
  ],
  [/\bhero'?s\b/g, 'my'],
  [/\bhero\b/g, 'i'],
  [/\b(?:the )?button\b/g, 'btn'],
  [/\b(?:the )?cut-?off\b/g, 'co'],
  [/\b(?:the )?hijack\b/g, 'hj'],
  [/\b(?:the )?small blind\b/g, 'sb'],
  [/\b(?:the )?big blind(s?)\b/g, 'bb$1'],
  [/\blo-?jack\b/g, 'lj'],
  [/\bunder the gun\b/g, 'utg'],
  [/\bthe (?=(?:utg|lj|hj|mp|co|btn|sb|bb)\b)/g, ''],
  [/\b(?:if|when) (?:it|every(?:one|body)) (?:folds?|is folded|checks?) (?:around )?to me\b/g, 'first in'],
  [/\bif nobody (?:(?:has|had) )?(?:raise[sd]?|open(?:s|ed))(?: before me)?\b/g, 'first in'],
  // Who folds leaves everybody else what he had to decide.
  [
    /\b(?:if|when|after|once) (?:the )?(?:blinds|others|rest|every(?:one|body)(?: else)?)(?: behind me)?(?: all)? folds?\b,? ?/g,
    '',
  ],
  [/\b(?:the )?blinds(?= (?:fold|call|raise|3-?bet|defend|have|do)\b)/g, 'they'],
  // "V" is also short for "versus".
  [
    /(^|[,;] |\b(?:if|when|does|did|is|can|could|would|will|has|that|often|hands|but|and|to) )v\b(?! [akqjt\d])/g,
    '$1he',
  ],
  [new RegExp(`\\b${OPPONENT_NAMES}(?:'s?|s'?(?= \\w* ?(?:range|hands?|bets?|bluffs?|raise|equity)\\b))`, 'g'), 'his'],
  [new RegExp(`(?<!\\b(?:an?|most|some|any|\\d) (?:\\w+ ){0,2})\\b${OPPONENT_NAMES}\\b`, 'g'), 'he'],
  [/\b(?:she|they|(?:some|any)(?:one|body)(?! (?:who|that)\b))\b/g, 'he'],
  [/\b(?:her|their)\b/g, 'his'],
  [/\bthem\b/g, 'him'],
  // Three barrels are no 3-bet.
  [/\b(?:(?:double|triple|two|three)[- ])?barrell?(?:s|ed|ing)?\b/g, 'bet'],
  [/\bpotting\b/g, 'betting pot'],
  [/\b(?:lead(s?)|led)(?= (?:out|into|the|turn|river|flop)\b)/g, 'bet$1'],
  [/\bfired(?: \w+ barrels?)?\b/g, 'bet'],
  [/\b(?:c-?bet|donk(?:[- ]?bet)?|stab|fire)(s|ting|ing)?\b/g, 'bet$1'],
  [/\bcal\b/g, 'call'],
  [/\b(?:3|three) ?-?bet/g, '3-bet'],
  [/\b(?:4|four) ?-?bet/g, '4-bet'],
  [/\b(?:5|five) ?-?bet/g, '5-bet'],
  [/\bflat(?:-call)?(s|ed|ting|ing)?\b/g, 'call'],
  [/\b(?:lay (?:it|this) down|muck|let (?:it|this) go)\b/g, 'fold'],
  [/\b(?:am|do) i (?:get )?called\b/g, 'does he call'],
  // "If I bet and get raised"
  [/\b(?:i |we )?(?:gets?|got|getting|am|are) (check-|re-?)?raised\b/g, 'he $1raises'],
  [/\b(?:i |we )?(?:gets?|got|getting) ([345]-bet)\b/g, 'he $1s'],
  // "Would he have called?"
  [/\b(would|could|might) (he|utg|lj|hj|mp|co|btn|sb|bb) have (call|fold|check|rais|bet|do)(?:ed|ne)?\b/g, '$1 $2 $3'],
  // "If he bets this big"
  [/(?<=(?:bet|rais)\w* )(?:this|that|so) (?:big|much|large|small)\b/g, ''],
  // "If I was in the small blind"
  [
    /\bwhat if i (?:was|were|am|had been|sat) (?:in|on|at) (?=(?:utg|lj|hj|mp|co|btn|sb|bb)\b)/g,
    'what should i do from ',
  ],
  [/\bif i (?:was|were|am|had been|sat) (?:in|on|at) (?=(?:utg|lj|hj|mp|co|btn|sb|bb)\b)/g, 'from '],
  [/\bmade it (?=\d)/g, 'raised to '],
  [/\bmake(s?) it (?=\d)/g, 'raise$1 to '],
  // "Against a 3x"
  [/\ban? (\d(?:\.\d)?)x\b(?! (?:pot|the))/g, 'a $1bb raise'],
  [/\bdifferently next time\b/g, 'differently'],
  [/\bis (?:this|that|it) (?:\w+ )?a bluff\b/g, 'is he bluffing'],
  [/\bmy (\w+ )?value bet\b/g, 'my $1bet'],
  [/\bhow thin (?:is|was) my (.*)\bbet\b/g, 'what worse hands call my $1bet'],
  [/\bis my (\w+ )?bet (?:an? |for )?(?:value|bluff)\b.*/g, 'what worse hands call my $1bet'],
  [/\b(?:get|ship|put|stick) (?:it|him|me|my (?:money|chips|stack)) (?:all )?in\b/g, 'shove'],
];

/** A question as the readers of its parts expect it: small letters, "he" for the opponent, no short forms and no slips. */
export function inPlainWords(text: string): string {
  const words = text
    .toLowerCase()
    .replaceAll('’', "'")
    .replace(/(?<![\w'])[a-z]{4,}(?![\w'])/g, word => (KNOWN_WORDS.has(word) ? word : (withoutSlip(word) ?? word)));
  return REWRITES.reduce((plain, [said, meant]) => plain.replace(said, meant), words)
    .replace(/ +/g, ' ')
    .trim();
}

/** A hand such as "aks". */
const HAND = /^(?:[akqjt][cdhs]?){2}[so]?$/;

/** What nobody here knows: whoever answers regardless answers another question. */
export const unknownWords = (plain: string): string[] =>
  wordsIn(plain.replaceAll("'s", '')).filter(
    // Sizes are told in big blinds: what a dollar is worth in this hand, nobody has said.
    word => /[$€£]/.test(word) || !(/\d/.test(word) || HAND.test(word) || isKnown(word)),
  );

/** "lightly" is known by "light". */
const isKnown = (word: string) =>
  KNOWN_WORDS.has(word) || KNOWN_WORDS.has(word.replace(/(?<=\w{3})(?:ly|ing|ed|s)$/, ''));

const wordsIn = (text: string) => text.match(/[\p{L}\p{M}\p{N}'$€£]+/gu) ?? [];

/** "Soll ich callen?" */
export function isForeign(text: string): boolean {
  const words = wordsIn(inPlainWords(text)).filter(word => word.length > 1 || !/\w/.test(word));
  return unknownWords(words.join(' ')).length > words.length / 2;
}

/** "shuold", "villian", "cal": the known word that is one slip of the fingers away. */
const withoutSlip = (word: string) => [...KNOWN_WORDS].find(known => isSlipOf(known, word));

/** A letter too many, one too few, or two that changed places. In a long word also another letter. */
function isSlipOf(known: string, word: string): boolean {
  if (known.length < 4 || known[0] !== word[0] || Math.abs(known.length - word.length) > 1) return false;
  let from = 0;
  while (from < word.length && known[from] === word[from]) from += 1;
  let left = 0;
  while (left < Math.min(known.length, word.length) - from && known.at(-1 - left) === word.at(-1 - left)) left += 1;
  const [one, other] = [known, word].map(text => text.slice(from, text.length - left)) as [string, string];
  if (one.length + other.length === 1) return true;
  if (one.length !== other.length) return false;
  return one.length === 1 ? word.length > 6 : one.length === 2 && one === other[1]! + other[0]!;
}
