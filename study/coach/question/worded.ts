import type { BettingStreet } from '../../../handHistory/handRecord';
import { BEFORE_FLOP, isBeforeFlop } from './beforeFlopSaid';
import { cardNamed } from './cardNamed';
import type { AskedSubject, CoachQuestion, Condition } from './coachQuestion';
import { besidesIn, isGuessed } from './handsNamed';
import { hisRangeIn } from './hisRange';
import { type HisWay, hisWayIn, isHisWaySupposed, OF_PRIZES } from './hisWay';
import { isKind, readHoldings } from './holdings';
import { ownPlay } from './inTalk';
import type { WiderSubject } from './questionWords';
import type { SaidQuestion } from './saidQuestions';
import type { AskedSize } from './sizes';
import { sizesSaid } from './sizesSaid';
import { asWider } from './widerSubjects';
import { OF_PREFLOP } from './wording/beforeFlop';
import { OF_CARDS } from './wording/ofCards';
import { OF_CHANCES } from './wording/ofChances';
import { OF_HANDS } from './wording/ofHands';
import { OF_LINES } from './wording/ofLines';
import { OF_OWN_CARDS } from './wording/ofOwnCards';
import { OF_PRICES } from './wording/ofPrices';
import { OF_REASONS } from './wording/ofReasons';
import { OF_SIZES } from './wording/ofSizes';
import { OF_WHOLE_HAND } from './wording/ofWholeHand';
import { AFTER_FLOP, type Reading } from './wording/reading';

/** The first that fits counts. */
const READINGS: readonly Reading[] = [
  ...OF_LINES,
  ...OF_CHANCES,
  ...OF_SIZES,
  ...OF_PRICES,
  ...OF_WHOLE_HAND,
  ...OF_PREFLOP,
  ...OF_OWN_CARDS,
  ...OF_HANDS,
  ...OF_REASONS,
  ...OF_CARDS,
];

const FIRST_IN =
  /\bfold(?:s|ed)? (?:a?round )?to me\b|\bfirst (?:one )?in\b|\bnobody (?:has |had )?(?:opened|raised)\b/i;

/** "And from the cutoff, if it's folded to me?" */
const asFirstIn = (question: CoachQuestion): CoachQuestion =>
  question.preflop?.seat && question.preflop.raises === null && !question.condition && !question.isAboutOpponent
    ? { ...question, streets: ['preflop'], preflop: { ...question.preflop, raises: 0 } }
    : question;

/** "9-7 of clubs" is a hand. */
const FIGURE = /(?<![\w.]|\d-)\d+(?:\.\d+)?(?![\d.]|-?bet|-\d+ (?:of|suited|off))/g;

const WEAKEST = /\b(?:worst|weakest|lowest|smallest|thinnest|how (?:thin|low)|draw the line)\b/i;

const OF_HANDS_PLAYED: readonly AskedSubject[] = ['bettingRange', 'valueBets', 'preflopRange'];

/** "Would I have lost less?", "How much would a fold have saved me?" */
const OF_RESULT =
  /\b(?:los[et]|losing|won|win|made|make|paid|pay|cost)\b[^.?!]{0,20}\b(?:less|more|cheaper)\b|\bsaved?\b|\bcheaper\b|\b(?:would|wouldve|would['’]ve|could) i (?:have |of )?(?:won|lost|win|lose)\b/i;

const COMBOS =
  /\bhow many (?:\w+ )*?(?:combos?|combinations?)\b|\bhow many hands\b[^?]*\b(?:beats?|better|count)\b|\bcombos?[- ]wise\b|\bin combos\b|\bnumber of comb/i;
/** "How many outs do I count against a pair of tens?" */
const OUTS = /\bhow many (?:\w+ )?(?:outs|cards)\b/i;
const NOT_THAT_HAND = /\bnot (?:(?:just|only) )?(?:vs\.?|versus|against|that|this|his)\b/i;
/** "And against everything he shoves there?", "vs his whole range" */
const WHOLE_RANGE =
  /\b(?:vs\.?|versus|against) (?:(?:his|her|their|the) (?:\w+ )?range\b|(?:all|every(?:thing)?|any(?:thing)?)\b)/i;
const COUNTED: readonly AskedSubject[] = ['replyHands', 'opponentRange', 'standing', 'bluffs', 'reply'];
const OF_ALL_HANDS: readonly AskedSubject[] = [
  ...(['replyHands', 'opponentRange', 'standing', 'bluffs', 'bettingRange', 'valueBets'] as const),
];
const HIS_BET_WAS =
  /\bif (?:his|her|their|the) (?:\w+ )?(?:bet|raise|shove|jam|all-in|3-?bet) (?:was|were|is|had been)\b/i;

const CHECKED_STREET = /\bi (?:\w+ )?check(?: (?:back|behind))?(?: on)?(?: the)? (flop|turn|river)\b/i;

const SO_LARGE = /\b(?:so|that|this) (?:big|small|large|little|much|tiny|huge)\b/i;
const ALL_IN_WITH_PAIR = /\b(?:jam|shove|push)(?:e?s|ed)? ([2-9])\1\b(?! ?(?:b|\$|chips|in))/i;

function conditionIn(read: Condition | null, hisWay: HisWay | null, text: string): Condition | null {
  // "If he jams 55" names a pair.
  if (read?.action === 'all-in' && read.size && ALL_IN_WITH_PAIR.test(text)) return { ...read, size: null };
  // "How often has he an overpair when he bets so small?" is about the bet that he has made.
  if (read?.by === 'opponent' && read.size && 'than' in read.size && SO_LARGE.test(text))
    return { ...read, size: null };
  // "If I check the flop and he bets, how many streets do I call?"
  const [, street] = (read?.after?.action === 'check' && !read.after.street && CHECKED_STREET.exec(text)) || [];
  if (street) return { ...read!, after: { ...read!.after!, street: street.toLowerCase() as BettingStreet } };
  // "And if his raise was only to 14?" is about the one that he has made.
  if (read) return HIS_BET_WAS.test(text) ? { ...read, isInstead: true } : read;
  // "If I raise and he never folds?"
  return hisWay && OWN_BET.test(text) ? ownPlay('bet') : null;
}

const RANKS = 'ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three|two|deuce|[2-9TJQKA]';
/** "Should I check with an ace?", "Can I make him fold a queen?" That is a hand. */
const HELD = new RegExp(
  `\\b(?:folds?|(?:check|bet|call|raise) with) an? (?:${RANKS})\\b(?! (?:on|com|fall|hit|turn|river|flop|out))`,
  'i',
);
/** "If he had gone all-in on that queen?" */
const LYING = new RegExp(`\\bon that (${RANKS})\\b`, 'i');
const isRank = (card: CoachQuestion['card']) => card !== null && /^[2-9TJQKA]$/.test(card);

function cardIn({ card, condition, holdings }: CoachQuestion, text: string): CoachQuestion['card'] {
  if (isRank(card) && HELD.test(text)) return null;
  const [, lying] = (card === null && condition?.isInstead && holdings.length === 0 && LYING.exec(text)) || [];
  return lying ? cardNamed(lying) : card;
}

/** "What if he had 30bb?" */
const BOTH = /\b(?:me too|both|we|us|each)\b/i;
const HIS_STACK =
  /\b(?:he|she|they|villain|opponent|the (?:bb|sb|btn|button|blinds?|shover)) (?:only |just )?(?:had|has|have|was|is|sits?)\b/i;

/** "Who calls the big one?" means the biggest, and "Who calls a bigger one?" the next. */
const THE_MOST =
  /\bthe (?:big|small|large|tiny|huge)(?:g?er|g?est|r|st)?\b(?! blind)|\bbet (?:it |really |just )?(?:huge|massive|giant)\b/i;
const asMost = (size: AskedSize | null) => (size && 'than' in size ? { ...size, isMost: true as const } : size);

/** A question with what its very words tell beside what the model has read. */
export function asWorded(
  read: CoachQuestion,
  text: string,
  before: CoachQuestion | null,
  wider: WiderSubject | null,
): CoachQuestion {
  const meant = asRead(read, text, before, wider);
  const worded = meant.subject === 'equity' && OUTS.test(text) ? { ...meant, isOfCount: true } : meant;
  if (!THE_MOST.test(text)) return worded;
  const { size, condition } = worded;
  return { ...worded, size: asMost(size), condition: condition && { ...condition, size: asMost(condition.size) } };
}

function asRead(
  read: CoachQuestion,
  text: string,
  before: CoachQuestion | null,
  wider: WiderSubject | null,
): CoachQuestion {
  const told = FIRST_IN.test(text) ? asFirstIn(read) : read;
  const hisWay = read.subject === 'unknown' || isHisWaySupposed(text) ? hisWayIn(text) : null;
  const isOfCount = COUNTED.includes(read.subject) && COMBOS.test(text);
  const isOfWholeRange = read.subject === 'equity' && WHOLE_RANGE.test(text);
  const question: CoachQuestion = {
    ...told,
    streets: told.streets.length === 0 && isBeforeFlop(told, text) ? ['preflop'] : told.streets,
    isHisDepth: read.depthBb !== null && HIS_STACK.test(text) && !BOTH.test(text),
    figures: text.match(FIGURE) ?? [],
    // "How many combos does he fold?" His hands are counted.
    subject: isOfCount && read.subject === 'reply' ? 'replyHands' : told.subject,
    isGuess: OF_ALL_HANDS.includes(read.subject) && read.holdings.length > 0 && isGuessed(text),
    isOfCount,
    // "So I was the favourite or not?"
    isPast: read.isPast || (read.subject === 'equity' && /\b(?:was i|i was)\b/i.test(text)),
    isOfWholeRange,
    // "Against his whole range, not against the nines?"
    holdings: isOfWholeRange && NOT_THAT_HAND.test(text) ? [] : told.holdings,
    besides: besidesIn(text),
    isOfResult: read.isPast && OF_RESULT.test(text),
    ...sizesSaid(read, text),
    card: cardIn(told, text),
    hisWay,
    isOfPrizes: read.subject === 'unknown' && OF_PRIZES.test(text),
    condition: conditionIn(told.condition, hisWay, text),
    isOfWeakest: OF_HANDS_PLAYED.includes(read.subject) && WEAKEST.test(text),
  };
  if (wider) return asWider(wider, question, text, before);
  const reading = READINGS.find(
    ({ said, not, of, isMeant }) =>
      (of?.includes(question.subject) ?? question.subject !== 'source') &&
      (isMeant?.(question, before, text) ?? true) &&
      said.test(text) &&
      !not?.test(text),
  );
  if (!reading) return withHisRange(question, text);
  const { means } = reading;
  return { ...question, ...(typeof means === 'function' ? means(question, text, before) : means) };
}

const OF_OWN_HAND = /\b(?:i|my)\b/i;
const OWN_BET = /\bif i (?:\w+ )?(?:bet|raise|jam|shove|bluff)\b/i;

const OF_HIS_RANGE: readonly AskedSubject[] = ['unknown', 'choice', 'equity', 'callWorth'];
const ONLY = /\b(?:he|she|they|villain|guy|people|who)(?: \w+)? (?:only|just)\b/i;
const PART_OF_HANDS = /\b(?:%|percent) of (?:his |all )?hands\b|\bonly \d+ ?% of hands\b/i;
const ANY_TWO = /\b(?:any (?:two|2)|100 ?%|every hand)\b/i;
const SHARE =
  /\b(?:only|just|top|best|like|plays?|shoves?|jams?|opens?|raises?)\b[^.?!]{0,30}?\b(\d{1,2}) ?(?:%|percent|pct)/i;

/** "He only shoves pairs", "the top 20%": before the flop the charts have an answer to that. */
function withHisRange(question: CoachQuestion, text: string): CoachQuestion {
  const hisRange = OF_HIS_RANGE.includes(question.subject) ? hisRangeIn(text) : null;
  if (hisRange) return { ...question, hisRange };
  // "He only shoves sets and two pair."
  // "And if he never folds a king?"
  const isOfHands =
    question.subject === 'unknown' &&
    (ONLY.test(text) || question.hisWay?.folds === 0 || question.hisWay?.folds === 'the rest');
  const kinds = isOfHands ? readHoldings(text).filter(isKind) : [];
  if (kinds.length > 0) return { ...question, holdings: kinds };
  // "So next time I just call with ace high?" That hand is not his.
  if (question.subject === 'unknown' && OF_OWN_HAND.test(text)) return { ...question, holdings: [] };
  const isOfShare = question.subject === 'unknown' || (question.subject === 'choice' && PART_OF_HANDS.test(text));
  const share = isOfShare ? (ANY_TWO.test(text) ? 100 : SHARE.exec(text)?.[1]) : undefined;
  return share ? { ...question, subject: 'unknown', size: { potShare: Number(share) / 100, isOpen: true } } : question;
}

/** All that may stand for a street: "at the end", "my c-bet", "the first bet" */
const STREET_SAID =
  /flop|\b(?:pre|turn|river|ot[ftr]|streets?|end|last|final|next|first|second|third|earlier|before|beginning|c-?bet|barrel)/i;
/** "Back to the river", "I meant the river, not the flop". "Do I see the river?" means no decision there. */
const STREET_NAMED =
  /(?<!\b(?:not|before|after|see|saw|save|reach|myself|fold) )\b(?:on|the|my|his|that|this) (?:\w+ )?(flop|turn|river)\b/gi;

const SEEN = /\b(?:call|pay|paid)\w*\b[^.?!]*\b(?:see|look|watch|peek)(?: at)? (?:the|a|that) (flop|turn|river)\b/i;

const NO_STREET: readonly SaidQuestion['subject'][] = ['unknown', 'nextCards', 'preflopRange'];

/**
 * What the model has read, with the street that the text names. "Which hands does he bluff with?" leaves it to the talk, whatever the
 * model takes it for. A plan for cards to come has its own.
 */
export function withStreetSaid(said: readonly SaidQuestion[], text: string, about: CoachQuestion | null) {
  const isPlan = about?.subject === 'nextCards' || Boolean(about?.card);
  const isGuessed = ({ subject, streets }: SaidQuestion) =>
    streets.length === 1 &&
    AFTER_FLOP.includes(streets[0] as BettingStreet) &&
    !STREET_SAID.test(text) &&
    subject !== 'nextCards' &&
    !(isPlan && subject !== 'replyHands');
  const named = new Set([...text.replace(SEEN, ' ').matchAll(STREET_NAMED)].map(([, street]) => street!.toLowerCase()));
  // "Should I have c-bet the turn?"
  const isOther = ({ subject, streets }: SaidQuestion) =>
    named.size === 1 &&
    streets.join() === 'flop' &&
    !named.has('flop') &&
    !/flop|first/i.test(text) &&
    subject !== 'nextCards';
  // "Why not call and look at the flop?" is decided before it.
  const isBefore = ({ streets, deeds }: SaidQuestion) =>
    streets.length === 1 && deeds.join() === 'call' && SEEN.exec(text)?.[1]?.toLowerCase() === streets[0];
  const known = said.map(one => (isGuessed(one) || isOther(one) || isBefore(one) ? { ...one, streets: [] } : one));
  const isLeftOut = known.every(
    ({ subject, streets, given }) =>
      !NO_STREET.includes(subject) && streets.length === 0 && !given.some(one => one.street),
  );
  return isLeftOut && named.size === 1 && !BEFORE_FLOP.test(text)
    ? known.map((one, place) => (place === 0 ? { ...one, streets: [...named] as BettingStreet[] } : one))
    : known;
}

/** "No, the suited one" names a hand where one was spoken of, "JhJs" is one wherever it stands, and "Would you fold a jack?" asks of any. */
export const withSuits = (one: SaidQuestion, text: string): SaidQuestion =>
  (['choice', 'frequency', 'callWorth'].includes(one.subject) && PLAY_OF_RANK.test(text)) ||
  (OF_RANGE.includes(one.subject) && OF_ONE_RANK.test(text)) ||
  (one.subject === 'again' && /\b(?:suited|off-?suit|unsuited)\b/i.test(text)) ||
  (['again', 'choice', 'comparison', 'frequency'].includes(one.subject) && TWO_CARDS.test(text)) ||
  (['mistakes', 'verdict'].includes(one.subject) && TYPED_CARDS.test(text))
    ? { ...one, hasHands: true }
    : one;
const OF_RANGE: readonly SaidQuestion['subject'][] = ['bettingRange', 'preflopRange'];
/** "Which kings do I fold?", "The worst ace that I can call with?" */
const OF_ONE_RANK =
  /\b(?:(?:which|what|worst|weakest|lowest) (?:of my )?|how (?:low|bad|weak)\b[^?]*\b)(?:ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three)s?\b/i;
const PLAY_OF_RANK =
  /\b(?:call|fold)(?:ed|ing)? (?:with )?an? (?:\w+er )?(?:ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three)\b(?![- ]?bet| (?:high|kicker|on|of|out|turn|river|comes?|falls?|bb|big|blinds?)\b)/i;
/** "th8h calling the flop is just bad?" No word is spelled so but "acts". */
const TYPED_CARDS = /\b(?!acts)(?:10|[2-9tjqka])[cdhs](?:10|[2-9tjqka])[cdhs]\b/i;
const TWO_CARDS = /\b(?:10|[2-9TJQKA])[cdhs] ?(?:10|[2-9TJQKA])[cdhs]\b/;
