import { RANK_WORDS } from '../../../reading/cardWords';
import { bareRanksIn } from './bareRank';
import { cardNamed } from './cardNamed';
import type { AskedSubject, CoachQuestion } from './coachQuestion';
import {
  asOnePair,
  asPocketPair,
  type Holding,
  inSuits,
  isHolding,
  isKind,
  OFFSUIT,
  ofCard,
  ranksLike,
  readHoldings,
  SUITED,
} from './holdings';
import type { SaidSubject } from './questionWords';
import type { SaidQuestion } from './saidQuestions';
import { SENTENCE_END } from './sentences';

/** The hands that each question names, sentence by sentence: "How often do I bet AK? And 99?" */
export function holdingsOf(said: readonly SaidQuestion[], text: string): Holding[][] {
  const naming = said.filter(({ hasHands }) => hasHands);
  const isOfBlockers = said.some(({ subject }) => subject === 'blockers');
  const told = text.replace(CRIED_OUT, ' ').replace(isOfBlockers ? /(?!)/ : BLOCKED, ' ');
  const about = withoutFigures(withOneNamed(told), said);
  const named = about
    .split(SENTENCE_END)
    .map(handsIn)
    .filter(holdings => holdings.length > 0);
  const all = [...new Set(named.flat())];
  return said.map(one => {
    if (!one.hasHands) return [];
    if (all.length === 0 && (one.isHis || OF_HIS_CARDS.includes(one.subject)))
      return bareRanksIn(about.replace(ON_BOARD, ' '));
    const place = naming.indexOf(one);
    return named.length < naming.length || naming.length === 1 ? all : named[place]!;
  });
}

const OF_HIS_CARDS: readonly SaidSubject[] = [
  ...(['opponentRange', 'reply', 'replyHands', 'standing', 'equity', 'rangeAdvantage'] as const),
];

/** "There are two eights on the table, what if he has one?" "Does he have the ace?" */
function withOneNamed(text: string): string {
  const [, , lying] = text.match(ON_BOARD)?.flatMap(said => RANK_SAID.exec(said) ?? []) ?? [];
  const named = text.replace(THE_RANK, '$1 a $2');
  return lying ? named.replace(/\b(has|had|have|got|holds?) one\b/gi, `$1 a ${lying}`) : named;
}
/** "Did he have the ace?" */
const THE_RANK = new RegExp(
  `\\b(has|had|have|holds?|fold(?:ed)?) the (${Object.keys(RANK_WORDS).join('|')})\\b(?! (?:of|high|kicker)\\b)`,
  'gi',
);
const RANK_SAID = new RegExp(`\\b(two |three )?(${Object.keys(RANK_WORDS).join('|')})(?:e?s)?\\b`, 'i');

/** "Could I bluff-raise, I block AK and AQ?" These are the other one's hands. */
const BLOCKED = /\bi(?:['’]?m| am| do)? (?:also |kind of )?block(?:ing)?\b[^.?!]*/gi;

/** "Nothing?? Not even aces?" */
const CRIED_OUT = /\bnothing(?=[?!]{2})/gi;

/** "Not K5o, my own K9s" corrects who had the wrong one in mind. */
function handsIn(typed: string): Holding[] {
  const text = typed.replace(ON_BOARD, ' ').replace(SHARE_OF_AIR, ' ');
  const meant = readHoldings(text.replace(CORRECTED, ' ').replace(INSTEAD_OF, ' '));
  if (meant.length > 0) return meant;
  const all = readHoldings(text);
  // "Raise 87" can be a size, but here a hand is named.
  return all.length > 0 ? all : readHoldings(text.replace(/\b(bet|raise|to|for) (?=\d\d\b)/gi, '$1 with '));
}
/** "Really call? There's an ace on the board." */
const ON_BOARD =
  /\b(?:there ?['’]?s|there (?:is|was|are|were)|with) (?:an?|the|two|three|2|3) (?:pair of )?(?!flush|straight|set|draw)\w+ (?:(?:up|out|lying) )?(?:there|on (?:the )?(?:board|flop|turn|river|table))\b|\bon (?:an? )?\w+[- ]high\b/gi;
/** "Only 24% air" */
const SHARE_OF_AIR = /\d+ ?(?:%|percent) (?:air|bluffs|nothing)\b/gi;
/** "What if I had aces instead of kings?" is about the aces. */
const INSTEAD_OF = /\binstead of (?:(?:my|the|an?|pocket|pair of) )*[\w-]+(?: (?:suited|off\w*|high))?/gi;
const CORRECTED = /(?:^|[,.!] *)(?:no,? )?not (?:with )?(?:the )?[2-9TJQKAtjqka]{2}[so]?\b/g;

/** "If he bets 66" names no pair of sixes. */
function withoutFigures(text: string, said: readonly SaidQuestion[]): string {
  const passages = said.flatMap(({ size, card, deep, given }) => [size, card, deep, ...given.map(play => play.size)]);
  const about = text
    .replace(BEHIND, ' ')
    .replace(NOT_SO_MUCH, (all, much: string) => (passages.some(passage => passage?.includes(much)) ? much : all));
  return withoutPassages(about, passages);
}

/** "With 95 behind, do I fire again?" */
const BEHIND = /\b\d\d(?= (?:more )?behind\b| in the (?:pot|middle)\b)/gi;
/** "And if he makes it 30 and not 22?" */
const NOT_SO_MUCH = /\b(\d+),? (?:(?:and|but) )?(?:not|instead of|rather than) \d\d\b/gi;

export const withoutPassages = (text: string, passages: readonly (string | undefined)[]) =>
  passages.reduce((left: string, passage) => {
    const at = passage ? left.toLowerCase().indexOf(passage) : -1;
    return at < 0 ? left : `${left.slice(0, at)} ${left.slice(at + passage!.length)}`;
  }, text);

/** What stands for the hands that were spoken of before. */
const POINTING = /\b(?:it|that|this|those|these|them|one|ones|any|each|all|likely|often)\b/i;

/** The hands that a question is about, with what it leaves to the one before: "Is Q6 suited a jam?" "And offsuit?" */
export function handsMeant(
  named: Holding[],
  { hasHands, subject }: SaidQuestion,
  text: string,
  before: CoachQuestion | null,
): Holding[] {
  if (OF_HIS_HANDS.includes(subject) && ONLY_THESE.test(text) && !isGuessed(text)) return [];
  // "What did he have beside AK?" wants to see all of it, and "Which straights are there besides KQ?" all straights.
  if (OF_HIS_HANDS.includes(subject) && BESIDE.test(text)) return readHoldings(text.replace(BESIDE, ' '));
  // Nobody bets nothing for value.
  if (subject === 'valueBets') return named.filter(holding => holding !== 'nothing');
  // "Which hands should I call with, if KK is a fold?" "If not AK, which hands do I bluff with?"
  if (OF_OWN_HANDS.includes(subject) && ASIDE.test(text)) return readHoldings(text.replace(ASIDE, ' '));
  // "A7 calls, ok. What's my worst ace that does?"
  if (subject === 'bettingRange' && WEAKEST.test(text)) return named.filter(isKind);
  // "How often do I raise 87?" "Which suits?"
  if (named.length === 0 && isOfSuits(text) && before?.holdings.some(one => !isKind(one)))
    return before.holdings.filter(one => !isKind(one));
  if (!before || before.holdings.length === 0 || OF_RANGE.includes(subject)) return named;
  const [kind] = named;
  const ranks = subject === 'again' ? ranksLike(before.holdings, named) : null;
  if (ranks) return ranks;
  if (named.length === 1 && (kind === SUITED || kind === OFFSUIT)) return inSuits(kind, before.holdings);
  if (named.length > 0 || subject === 'again') return named;
  // "Can he have a set?" "How likely is it?"
  return hasHands && POINTING.test(text) ? before.holdings : named;
}

/** "What does he fold, a queen?", "Which hands beat me, only sets?": the question stands before the hands that it names. */
export function isGuessed(text: string): boolean {
  const [, asked] = ASKED_OPENLY.exec(text) ?? [];
  if (asked === undefined) return false;
  const [open, ...guess] = asked.split(/[,:;?]|\b(?:like|because|mostly|only|just)\b/i) as [string, ...string[]];
  return readHoldings(open).length === 0 && readHoldings(guess.join(' ')).length > 0;
}
const ASKED_OPENLY =
  /\b(?:what(?:['’]?s)?(?! if| about| are the (?:odds|chances))|wat|who|(?:which|how many) (?:\w+ )?(?:hands?|ones?|combos?))\b(.*)/is;

/** "Which suits?", "Which combos?", "Which 87 doesn't raise?" */
export const isOfSuits = (text: string): boolean =>
  /\b(?:which|what) (?:suits?|(?!at)[2-9tjqka]{2}[so]?)\b|^\W*(?:which|what) combos?\W*$/i.test(text);
const WEAKEST = /\b(?:worst|weakest|lowest|bottom)\b/i;

const OF_HIS_HANDS: readonly SaidSubject[] = ['replyHands', 'opponentRange', 'valueBets', 'bluffs'];
const ONLY_THESE =
  /\b(?:just|only|not|nothing but|mostly|mainly|always),? (?:like |the |pocket |his )*(?:aces|kings|queens|jacks|tens|nines|sets|the nuts|flushes|[2-9TJQKAtjqka]{2}[so]?)\b/i;
/** "What did he have beside AK?" */
const BESIDE = new RegExp(
  `\\b(?:besides?|apart from|aside from|other than|except(?: for)?) (?:\\w+ ){0,2}[\\w-]+|\\bwithout (?:an? |the )?(?:${Object.keys(RANK_WORDS).join('|')})\\b`,
  'i',
);
/** The hands that such a question leaves out. */
export const besidesIn = (text: string): Holding[] => readHoldings(BESIDE.exec(text)?.[0] ?? '');
const OF_OWN_HANDS: readonly SaidSubject[] = ['bettingRange', 'bluffs'];
const ASIDE =
  /\bif (?:not (?:with )?(?:the )?[\w-]+|(?:even )?(?:my )?[\w-]+ (?:is|are|isn['’]?t|aren['’]?t|was|were)\b[^,.?!]*)/i;
const OF_RANGE: readonly SaidSubject[] = ['preflopRange', 'bettingRange', 'replyHands'];
/** "Which hands do I open?" "Any suited connectors in that?" The list tells. */
const SHOWING_ALL: readonly AskedSubject[] = [
  ...(['preflopRange', 'bettingRange', 'replyHands', 'opponentRange', 'valueBets', 'bluffs'] as const),
];
const OF_ONE_HAND: readonly SaidSubject[] = ['choice', 'comparison', 'frequency', 'callWorth', 'equity'];
/**
 * What is said of the cards of a hand beside its name: "And 98 without hearts?", "And queens with a heart?", "If I only had a pair of
 * nines?" Where no ranks are named, as in "Would I call without the flush draw?", his own are meant.
 */
export function withCardsSaid(said: Holding[], { subject, isHis, hasHands }: SaidQuestion, text: string): Holding[] {
  if (!hasHands || isHis || !(subject === 'again' || OF_ONE_HAND.includes(subject))) return said;
  // "Only 23% nothing? So if I had a pair of nines I call?"
  const named = PAIR_SAID.test(text) ? said.filter(one => one !== 'nothing').map(asOnePair) : said;
  const [, having] = HAVING.exec(text) ?? [];
  const hands = said.map(asPocketPair).filter(holding => !isKind(holding) && holding.length < 4);
  if (having && hands.length > 0) {
    const card = cardNamed(having);
    return hands.map(hand => `${hand} with ${card.length === 2 ? `the ${card}` : `a ${having.toLowerCase()}`}`);
  }
  const lacking = LACKING.exec(text);
  if (!lacking) return named;
  const [, suit] = lacking;
  const without = `without ${suit ? `${suit.toLowerCase()}s` : 'a flush draw'}`;
  const ranks = named.filter(holding => !isKind(holding) && holding.length < 4);
  return ranks.length > 0 ? ranks.map(holding => `${holding} ${without}`) : [without];
}
const PAIR_SAID = /(?<!pocket )\bpair of \w+/i;
const HAVING = new RegExp(
  `\\bwith (?:an? |one |the )?((?:heart|spade|club|diamond)(?! draw)|(?:${Object.keys(RANK_WORDS).join('|')}) of (?:heart|spade|club|diamond)s)\\b`,
  'i',
);
const LACKING =
  /\b(?:without|no|not|minus)(?: an?| the| any| my| in)? (?:(heart|spade|club|diamond)s?|flush(?:[- ]?draws?)?)\b/i;

/** "With the ace of spades instead of the king" Null where only a suit or a rank is named. */
export function oneCardIn(text: string): Holding | null {
  const [, rank, suit] = OWN_IN_SUIT.exec(text) ?? [];
  const own = rank && cardNamed(`${rank} of ${suit}s`);
  if (own) return ofCard(own, own[0]);
  const [about, instead = ''] = text.split(/\binstead of\b/i) as [string, string?];
  // "The ace of diamonds instead of spades, is that better?"
  const [other = ''] = instead.split(/[,.?!]/);
  const [said, ...others] = [SPOKEN_CARD, CARD].flatMap(card => about.match(card) ?? []);
  const [, replaced = other] = /^\s*(?:the |my )?((?:10|[2-9TJQKA])[cdhs])\b/i.exec(instead) ?? [];
  return said && others.length === 0 ? ofCard(cardNamed(said), /^[2-9TJQKA]/.exec(cardNamed(replaced))?.[0]) : null;
}
/** "If my ten was a heart", "if one of my queens had been a heart" */
const OWN_IN_SUIT = new RegExp(
  `\\b(?:my|the) (${Object.keys(RANK_WORDS).join('|')})(?:e?s)? (?:was|were|is|had been|would be|would have been|being) (?:an? |of |the )?(heart|spade|club|diamond)s?\\b`,
  'i',
);
const SPOKEN_CARD = new RegExp(
  `\\b(?:${Object.keys(RANK_WORDS).join('|')}|10|[2-9tjqka]) of (?:heart|spade|club|diamond)s?\\b`,
  'gi',
);
/** Small letters spell words, too: "as" is a card only behind "the". */
const CARD = /\b(?:10|[2-9TJQKA])[cdhs](?![a-z\d])|(?<=\b(?:the|my) )(?:10|[tjqka])[cdhs]\b/g;

const ONE_CARD =
  /\b(?:[Hh]eart|[Ss]pade|[Cc]lub|[Dd]iamond)s?\b|\b(?:10|[2-9TJQKA])[cdhs]\b|\b(?:the|my) (?:10|[2-9tjqka])[cdhs]\b/;

/** "And with the ace of hearts?", "And with a worse kicker?" The answer for his own hand would be one to another question. */
export const isHalfNamed = (
  { subject, isHis, streets, given, size, card, deep, from, vs }: SaidQuestion,
  text: string,
  before: CoachQuestion | null,
) =>
  subject === 'again'
    ? streets.length + given.length === 0 &&
      !(size || card || deep || from || vs) &&
      !(before?.holdings.length === 0 && SHOWING_ALL.includes(before.subject))
    : OF_ONE_HAND.includes(subject) && !isHis && ONE_CARD.test(text);

/** What can be asked of any hand. */
const OF_ANY_HAND: readonly SaidQuestion['subject'][] = [
  ...(['choice', 'comparison', 'frequency', 'callWorth', 'defence', 'again', 'reply', 'hisVerdict'] as const),
];
/** These ask for a hand as one of many, also where it is the player's own. */
const OF_ONE_OF_MANY: readonly SaidQuestion['subject'][] = ['frequency', 'defence'];

/** "How often do I call with TT?" The model sees that a hand is typed, but not whether it is the player's own. */
export function withHandTyped(said: readonly SaidQuestion[], text: string, cards: string): SaidQuestion[] {
  const typed = readHoldings(text).filter(holding => !isKind(holding));
  const isOther = typed.some(holding => !isHolding(holding, cards, []));
  const isTyped = ({ subject }: SaidQuestion) =>
    (isOther && OF_ANY_HAND.includes(subject)) || (typed.length > 0 && OF_ONE_OF_MANY.includes(subject));
  return said.some(({ hasHands }) => hasHands)
    ? [...said]
    : said.map(one => (isTyped(one) ? { ...one, hasHands: true } : one));
}
