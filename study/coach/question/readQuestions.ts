import type { BettingStreet } from '../../../handHistory/handRecord';
import { RANK_WORDS } from '../../../handHistory/told/cardWords';
import type { ActionKind } from '../../../poker/actionCodes';
import { normalizePositionName } from '../../seatLabels';
import { type Condition, readClauses } from './clauses';
import { ACTIONS, type AskedSize, found, SEAT, STREETS, sizeIn } from './deeds';
import { type Holding, readHoldings } from './holdings';
import { inPlainWords, unknownWords } from './plainWords';
import { type NamedPreflop, readPreflopDecision } from './preflopDecision';
import { EXACT_SUBJECTS, OF_OPPONENT, SUBJECTS, type Subject } from './subjects';
import { courtesyIn, type Talk, talkIn } from './talk';

/** One thing that a player wants to know of his hand. What he doesn't name is empty. */
export type CoachQuestion = {
  subject: Subject;
  streets: BettingStreet[];
  holdings: Holding[];
  actions: ActionKind[];
  /** Of the bet or raise that is asked about. */
  size: AskedSize | null;
  /** "Should I have called?": it is about what the player has done, and not about what is to come. */
  isPast: boolean;
  /** It is about the other one's play. */
  isAboutOpponent: boolean;
  /** Null for what really happened. */
  condition: Condition | null;
  /** "If the SB folds": the seats of those who are out by then. */
  folded: string[];
  /** "Which hands does CO open?" */
  seat: string | null;
  /** The rank or suit of "What if the river is an ace?" and "What if a heart comes?" */
  card: string | null;
  /** The decision before the flop that it names. */
  preflop: NamedPreflop | null;
  /** "What should I do at 55bb?" */
  depthBb: number | null;
  /** It has a part that nobody here knows: these words, or without any a supposition such as "if he is tired". */
  doubt: { words: string[] } | null;
  /** What is answered alike in every hand: "What is a c-bet?" */
  talk: Talk | null;
};
type Sentence = Omit<CoachQuestion, 'subject'> & { subject: Subject | null };

const WHOLE_HAND = /(?:each|every|all) (?:street|decision)s?|(?:whole|entire) hand/;

/** "And on the turn?" asks the same once more. */
const FOLLOW_UP = /^(?:and|also|same|what about|how about)\b/;
/** "Why?" asks for the reason of what was answered last. */
const ASKS_REASON = /^(?:why|how come|really|are you sure)$/;
/** The point in "2.5bb" ends no sentence. "What are my odds and should I call?" is two. */
const SENTENCE_END =
  /[?!\n]+|\.(?=\s|$)|,? (?=and (?:what|how|why(?= \w)|which|(?:should|can|do|am|would) i|(?:is|does|would) (?:he|it))\b)/i;

const NOTHING: Sentence = {
  subject: null,
  streets: [],
  holdings: [],
  actions: [],
  size: null,
  isPast: false,
  isAboutOpponent: false,
  condition: null,
  folded: [],
  seat: null,
  card: null,
  preflop: null,
  depthBb: null,
  doubt: null,
  talk: null,
};

/**
 * What a text asks, sentence by sentence. A street or a hand that is only mentioned, "I have JJ on the flop.", belongs to the
 * question after it. Empty when nothing is understood. Where one sentence has a part that nobody here knows, nothing is answered
 * that may hang on it.
 */
export function readQuestions(text: string, last: CoachQuestion | null = null): CoachQuestion[] {
  const courtesy = courtesyIn(text);
  if (courtesy) return [{ ...NOTHING, subject: 'talk', talk: { courtesy } }];
  const before = last && isOfHand(last) ? last : null;
  const questions: CoachQuestion[] = [];
  let mentioned = NOTHING;
  let isOther = false;
  for (const part of text.split(SENTENCE_END)) {
    if (!part.trim()) continue;
    const talk = talkIn(part);
    if (talk) {
      questions.push({ ...NOTHING, subject: 'talk', talk });
      continue;
    }
    const plain = inPlainWords(part);
    const sentence = readSentence(part, plain);
    const isReason = ASKS_REASON.test(plain);
    const earlier = isReason || FOLLOW_UP.test(plain) ? (questions.findLast(isOfHand) ?? before) : null;
    const subject = sentence.subject ?? (earlier ? null : subjectOfSupposed(sentence));
    // Who tells of several streets has come to the last one.
    const told = earlier ? { ...earlier, doubt: null } : { ...mentioned, streets: mentioned.streets.slice(-1) };
    if (isReason)
      questions.push({ ...completed(sentence, { ...told, actions: [], size: null }), subject: 'comparison' });
    else if (subject) questions.push({ ...completed(sentence, told), subject });
    // "What does he shove with? And with AQs?": all his hands are told, so the player asks for his own play.
    else if (earlier && ALL_HIS_HANDS.includes(earlier.subject) && sentence.holdings.length > 0)
      questions.push({ ...sentence, streets: earlier.streets, subject: 'choice' });
    else if (earlier && mentionsSomething(sentence))
      questions.push({ ...completed(sentence, earlier), subject: earlier.subject });
    else {
      mentioned = completed(sentence, mentioned);
      isOther = asksOther(plain, sentence);
    }
  }
  if (questions.length === 0 && mentionsSomething(mentioned) && !isOther)
    questions.push({ ...mentioned, subject: 'choice' });
  const doubts = [...questions, mentioned].flatMap(({ doubt }) => doubt ?? []);
  const exact = questions.filter(({ subject }) => EXACT_SUBJECTS.includes(subject));
  const isAllExact = questions.length > 0 && questions.length === exact.length;
  if (doubts.length === 0 || isAllExact) return questions;
  const words = [...new Set(doubts.flatMap(doubt => doubt.words))];
  const isUnderstood = questions.length > 0 || words.length === 0;
  return isUnderstood ? [...exact, { ...NOTHING, subject: 'unknown', doubt: { words } }] : [];
}

/** "QQ on the turn?" and "Is it a fold?" ask for the play that they name. "Who is he on this flop?" asks for something else. */
const asksOther = (plain: string, { actions, holdings }: Sentence) =>
  /^(?:(?:and|so|but|then|ok) )*(?:who|(?:what|how)(?! about| if)|which|why|when|where)\b/.test(plain) ||
  (actions.length + holdings.length === 0 &&
    /^(?:(?:and|so|but|then|ok) )*(?:is|are|was|were|do|does|did|has|have)\b/.test(plain));

function readSentence(text: string, plain: string): Sentence {
  const clauses = readClauses(plain);
  const { main, condition, folded, isAboutOpponent, isUnclear } = clauses;
  const seat = new RegExp(`\\b${SEAT}\\b`).exec(main)?.[0];
  const card = COMING_CARD.exec(plain)?.[1] ?? null;
  const depth = DEPTH.exec(main);
  const actions = found(ACTIONS, main);
  const named = found(STREETS, main);
  const streets = named.length === 0 && /\bc-?bet/i.test(text) ? (['flop'] as const).slice() : named;
  const sentence = {
    streets: WHOLE_HAND.test(main)
      ? (['flop', 'turn', 'river'] as const).slice()
      : streets.length > 0 || !condition?.street || condition.isTold
        ? streets
        : [condition.street],
    holdings: readHoldings(text),
    actions,
    size: actions.includes('bet') || actions.includes('raise') || NAMES_SIZE.test(main) ? sizeIn(main) : null,
    isPast: IS_PAST.test(plain),
    isAboutOpponent,
    condition,
    folded,
    seat: seat ? normalizePositionName(seat) : null,
    card: card && (SUITS[card] ?? RANK_WORDS[card] ?? card.toUpperCase()),
    preflop: readPreflopDecision(plain, clauses),
    depthBb: depth ? Number(depth[1] ?? depth[2]) : null,
    doubt: null,
    talk: null,
  };
  if (card) return { ...sentence, subject: 'nextCards', streets: found(STREETS, plain), condition: null };
  const subject = subjectOf(main, sentence);
  // "My outs on the turn" are river cards.
  if (/\bouts\b/.test(main)) sentence.streets = streets.map(street => NEXT_STREET[street] ?? street);
  const isNeed = ASKS_NEED.test(main) && !KNOW_NEED.includes(subject);
  const words = unknownWords(main);
  const doubt = isUnclear || isNeed || subject === 'unknown' ? { words: [] } : words.length > 0 ? { words } : null;
  return { ...sentence, subject, doubt };
}

/** What must happen is another question than what happens. "Must I call?" is about a play. */
const ASKS_NEED = /(?<!^|do i )\bmust\b|\bneeds?\b/;
const KNOW_NEED: readonly (Subject | null)[] = [...EXACT_SUBJECTS, 'defence', 'commitment', 'bettingRange'];

function subjectOf(
  main: string,
  { isAboutOpponent: isOpponents, holdings, actions }: Omit<Sentence, 'subject'>,
): Subject | null {
  const found = SUBJECTS.find(({ asked }) => asked.test(main))?.subject ?? null;
  // "Does KJs play better than AJo?" compares two hands of his own.
  const own = found === 'standing' && holdings.length > 1 ? 'choice' : found;
  if (isOpponents) {
    const isPlay = own === null && actions.length + holdings.length > 0;
    return isPlay ? 'reply' : own && (OF_OPPONENT[own] ?? own);
  }
  return own;
}

/** "What if he bets?" asks for the answer, "What if I bet?" for what that is worth. */
function subjectOfSupposed({ condition, isAboutOpponent }: Sentence): Subject | null {
  if (!condition || condition.isTold) return null;
  // "How does he react to my bet?"
  if (isAboutOpponent && condition.by === 'player') return 'reply';
  return condition.by === 'opponent' ? 'choice' : 'comparison';
}

const NAMES_SIZE = /\b(?:half|full|third|thirds|quarter|small|smaller|big|bigger)\b|\d ?%/;
const NEXT_STREET: Partial<Record<BettingStreet, BettingStreet>> = { flop: 'turn', turn: 'river' };
const IS_PAST =
  /\b(?:was|were|did|had)\b|\b(?:should|could|would|must) (?:i|we) (?:\w+ )?have\b|\bmy (?:\w+ )?(?:bet|raise|call|check|fold|shove|jam)\b/;
const DEPTH =
  /\b(?:at|with|have(?: only)?|shov\w*|jam\w*) (\d+) ?bbs?\b|\b(\d+) ?bbs? (?:deep|effective|stacks?|left|behind)/;
const SUITS: Record<string, string> = { heart: 'h', spade: 's', diamond: 'd', club: 'c' };
const COMING_CARD = new RegExp(
  `\\b(?:if|when) (?:the )?(?:turn|river|next card)? ?(?:is|comes|brings|were)? ?(?:an? )?(${[...Object.keys(RANK_WORDS), ...Object.keys(SUITS)].join('|')}|[2-9tjqka](?![a-z]))\\b(?= *(?:$|,|comes|hits|falls|on the))`,
);

const isOfHand = ({ subject }: CoachQuestion) => subject !== 'talk';

const ALL_HIS_HANDS: readonly Subject[] = ['replyHands', 'opponentRange'];

/** What a sentence leaves out is as it was said before. */
const completed = (sentence: Sentence, before: Sentence): Sentence => ({
  subject: sentence.subject,
  streets: sentence.streets.length > 0 ? sentence.streets : before.streets,
  holdings: sentence.holdings.length > 0 ? sentence.holdings : before.holdings,
  actions: sentence.actions.length > 0 ? sentence.actions : before.actions,
  size: sentence.size ?? (sentence.actions.length > 0 ? null : before.size),
  isPast: sentence.isPast || before.isPast,
  isAboutOpponent: sentence.isAboutOpponent || before.isAboutOpponent,
  condition: sentence.condition ?? before.condition,
  folded: sentence.folded.length > 0 ? sentence.folded : before.folded,
  seat: sentence.seat ?? before.seat,
  card: sentence.card ?? before.card,
  preflop: sentence.preflop ?? before.preflop,
  depthBb: sentence.depthBb ?? before.depthBb,
  doubt: sentence.doubt ?? before.doubt,
  talk: null,
});

const mentionsSomething = ({ streets, holdings, actions, condition }: Sentence) =>
  streets.length + holdings.length + actions.length > 0 || condition !== null;
