import { ARCHETYPE_DESCRIPTIONS, type PlayerArchetype } from '../../../insights/opponents/archetype';
import type { PopulationStat } from '../../../insights/opponents/population';
import { GLOSSARY } from '../../glossary/glossary';
import type { Offered } from './askedBack';
import type { CoachQuestion } from './coachQuestion';
import { OTHER_NAMES, OWN_PHRASES, OWN_WORDS, type OwnWord } from './ownWords';

/** What needs no decision to be answered. */
export type Talk =
  /** What a message may ask, where it isn't clear: the player is asked back. */
  | { mayMean: Offered[] }
  | { courtesy: Courtesy }
  /** "And with a worse kicker?" What is asked, once the hand is named. */
  | { ofWhichHand: CoachQuestion }
  /** "How much did I lose in this hand?" */
  | { ofHand: HandMatter }
  /** "What does VPIP mean?" */
  | { terms: Term[] }
  /** "Is 24/18 good?" */
  | { figures: Figure[] };
/**
 * What is told of a whole hand in one go: what it brought, what all plays gave up, which one gave up most, whether it could have cost
 * less, how it could have won more, on which street to bet or raise, who was lucky, and whether it was luck or the player's own fault,
 * which cards it is reckoned with, whether the chips that are in already count, and what the antes change.
 */
export type HandMatter =
  'result' | 'givenUp' | 'dearest' | 'cheaper' | 'winMore' | 'street' | 'luck' | 'fault' | 'cards' | 'putIn' | 'antes';
/** "Bad luck or bad play?" */
export const isOfFault = ({ talk }: Pick<CoachQuestion, 'talk'>): boolean =>
  talk !== null && 'ofHand' in talk && talk.ofHand === 'fault';

export type Courtesy = 'thanks' | 'greeting' | 'farewell' | 'help' | 'agreement' | 'foreign';
/** The slug of a term in the glossary, a word of the coach's own, a kind of player or a statistic. */
export type Term = { slug: string } | { word: OwnWord } | { player: PlayerArchetype } | { stat: PopulationStat };
/** Null for "What's a good VPIP?" */
export type Figure = { stat: PopulationStat; value: number | null };

export const talkQuestion = (talk: Talk): CoachQuestion => ({
  subject: 'talk',
  streets: [],
  follows: null,
  holdings: [],
  besides: [],
  actions: [],
  size: null,
  otherSize: null,
  isOfResult: false,
  isPast: false,
  isAboutOpponent: false,
  condition: null,
  folded: [],
  seat: null,
  card: null,
  flop: null,
  preflop: null,
  depthBb: null,
  isDepthInMoney: false,
  isHisDepth: false,
  isOfStacks: false,
  explained: null,
  figures: [],
  isOfWeakest: false,
  isGuess: false,
  isOfCount: false,
  isOfWholeRange: false,
  isOfArrival: false,
  isOfPrizes: false,
  talk,
  hisRange: null,
  hisWay: null,
  heard: null,
  isHedged: false,
  chancesAt: null,
});

const COURTESIES: [said: RegExp, courtesy: Courtesy][] = [
  [/^(?:thanks?|thank you|thx|tha?nx|ty|cheers)$/, 'thanks'],
  [/^(?:hi|hello|hey|hiya|yo|good (?:morning|afternoon|evening|day))$/, 'greeting'],
  [/^(?:(?:good)?bye|good ?night|see you|cya)$/, 'farewell'],
  [/^(?:help|help me|who are you|what can (?:you do|i ask|you (?:tell|help) me)|how does this work)$/, 'help'],
  [/^$/, 'agreement'],
];
/** What stands around them, or alone: "ok, thanks a lot coach" */
const AROUND =
  /\b(?:ok|okay|k|gg|wp|lol|haha|alright|all right|great|cool|nice|perfect|awesome|good|got it|i see|makes sense|understood|sure|well|coach|tovo|there|man|mate|again|so much|very much|a lot|for (?:the|your) (?:help|answer|advice)|please|that (?:helps|helped)|very helpful)\b/g;

/** Whether a message asks nothing, or nothing that anybody here can read. */
export function courtesyIn(text: string): Courtesy | null {
  const words = wordsOf(text);
  if (!words) return null;
  const core = wordsOf(words.replace(AROUND, ' '));
  if (!core && text.includes('?')) return null; // "Good?"
  return COURTESIES.find(([said]) => said.test(words) || said.test(core))?.[1] ?? null;
}

const ASKS =
  /(?:^|[.?!,] ?)(?:(?:and|but|so|ok|or|hey|hi|yo) )*(?:who|what|(?:when|where) (?:is|are|do|does|did|can|should|would|was)|why|how|which|is|are|am|do|does|did|can|could|should|shall|will|would|was|were|have|has|any|tell|show|give|explain|help)\b/i;

/** "Only four cards?? Goodness", "60?!" */
const CRIED = /^\W*(?:[^\s?]+ ){0,3}[^\s?]+ ?!*\?/;

/** What asks for nothing needs no excuse: "Thank you, now I go to sleep", "My cat thinks so, too". Null for a question that nobody here can answer. */
export const courtesyToRemark = (text: string): Courtesy | null =>
  /\b(?:thanks?|thx|ty|cheers)\b/i.test(text)
    ? 'thanks'
    : ASKS.test(text) || (text.includes('?') && !CRIED.test(text))
      ? null
      : 'agreement';

const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .replace(/[^\p{L}\p{N}']+/gu, ' ')
    .trim();

/** What a sentence asks of poker in general. */
export function talkIn(sentence: string): Talk | null {
  const asked = sentence
    .toLowerCase()
    .replaceAll('’', "'")
    .replace(/["“”]|(?<!\w)'|'(?!\w)/g, '')
    .trim();
  if (ASKS_RESULT.test(asked)) return { ofHand: 'result' };
  if (ASKS_CARDS.test(asked)) return { ofHand: 'cards' };
  if (TELLS_PUT_IN.test(asked) && !ASKS_PUT_IN.test(asked)) return { ofHand: 'putIn' };
  const terms = termsIn(asked);
  if (terms) return { terms };
  if (ASKS_ANTES.test(asked)) return { ofHand: 'antes' };
  const figures = figuresIn(asked);
  return figures && { figures };
}

/** "How much did I lose?" alone may mean what a mistake cost. */
const ASKS_RESULT =
  /^(?:(?:no|and|so|ok|but|i mean|wait),? )*(?:how (?:much|many \w+(?: blinds)?) (?:did|have) i (?:lose|lost|win|won|make|made)|what did i (?:lose|win|make)|how much (?:did|has) (?:it|this|that)(?: all)? cost me)(?: (?:total|overall|altogether|in total|all in all|(?:in|on|with) (?:this|that|the) (?:whole )?(?:hand|one|pot)|in (?:money|bb|blinds|big blinds)))+$/;

/** "Which board do you see there?", "I wrote the flop wrong" */
const CARDS = '(?:board|flop|turn|river|cards?|hand|suits?)';
const ASKS_CARDS = new RegExp(
  [
    `\\b(?:which|what) (?:\\w+ )?${CARDS} (?:do|did) you (?:see|have|read|think|reckon)\\b`,
    `\\b(?:which|what)(?:'s| is| are)? (?:the )?${CARDS}(?: are| is| lie| lies)? (?:(?:lying )?(?:there |out )?on the (?:table|board)(?: for you)?|for you)$`,
    `\\b(?:what(?:'?s| is| was| were| are)?|show me|tell me|remind me of) the ${CARDS} again\\b`,
    `\\bi (?:wrote|typed|told|gave|said|entered|put) (?:you |in )?(?:the |my |his )?(?:\\w+ )?${CARDS} (?:in )?wrong\\b`,
    `\\bi (?:wrote|typed|told|gave|said|entered|put) (?:you |in )?(?:the |a )?wrong ${CARDS}\\b`,
    `\\b(?:that's|that is|those are|that was) not (?:the|my) (?:board|flop|cards|hand)$`,
  ].join('|'),
);

/** "But I had already put in 14!", "I've invested so much, how can I fold?" */
const PAID = '(?:put|paid|invested|sunk)(?! (?:him|her|them|it|in an?)\\b)';
const TELLS_PUT_IN = new RegExp(
  [
    `\\b(?:i|we)(?:'ve|'d)? (?:have |had )?already (?:have |had )?${PAID}`,
    `\\b(?:i|we)(?:'ve|'d)? (?:have |had )?${PAID}[^,]{0,20}\\balready\\b`,
    `\\b(?:i|we)(?:'ve|'d)? (?:have |had )?(?:${PAID}|got|had|have) (?:so|that|too) much\\b[^,]{0,12}\\bin\\b`,
    `\\binvested (?:so|too|that) much\\b`,
  ].join('|'),
);
const ASKS_PUT_IN = /\bhow (?:much|many)\b|\bcommitted\b|\bshould/;

/** "What is a c-bet?" and "What does SPR mean?" ask for the word. "What is the SPR?" asks for the one of this hand. */
const ASKS_MEANING =
  /^(?:what(?: does (?:it|that) mean,?(?: when you say)?| (?:it )?means(?: this word,?)?| do you mean (?:by|with)| is meant by|'?s| is| are| does| do)|define|explain(?: what)?) (?:an? |the (?:term|word) )?(.+?)(?:, is (?:that|it|this) .*)?$/;
const ENDS_WITH_WHAT = /^(.+?) (?:is|are|means?|stands? for) what$/;
const ASKS_DIFFERENCE = /\bdifference between (?:an? )?(.+?) and (?:an? )?(.+)$/;
/** "No, I mean what is a 3-bet lol" */
const BEFORE_TERMS =
  /^(?:(?:and|so|but|no|nah|ok|oh|ah|hi|hey|also|wait|well|coach|please|sorry|i'?m sorry|i am sorry|i mean|i meant|excuse me|um+|thanks?|thank you),? )+/;
const AROUND_TERMS = /,? (?:please|exactly|again|anyway|really|actually|in poker|lol|haha|though|tho|btw)\b/g;
const AFTER_TERM = /^(?:what(?:'?s| is| are| does) )?(?:an? |the little )?| (?:is|are|means?|stands? for)$/g;
/** "What is a combo, and 45 sounds like loads" asks for one word, and "What's a c-bet and should I make one?" for more than that. */
const ASKS_MORE = /\b(?:how|why|which|when|should|would|could|can|do|does|did|am|was|were)\b/;

function termsIn(asked: string): Term[] | null {
  const plain = asked.replace(BEFORE_TERMS, '').replace(AROUND_TERMS, '').trim();
  const [, ...names] = ASKS_DIFFERENCE.exec(plain) ?? ASKS_MEANING.exec(plain) ?? ENDS_WITH_WHAT.exec(plain) ?? [];
  const parts = names.flatMap(name => (termOf(name) ? [name] : name.split(/(?:,| and| or)+ /)));
  const terms = parts.map(termOf);
  const known = terms.flatMap(term => term ?? []);
  const isAnswered = parts.every((part, place) => terms[place] || !ASKS_MORE.test(part));
  if (terms[0] && isAnswered) return known;
  if (ASKS_TRUST.test(asked)) return [{ word: 'how far the solver is right' }];
  const phrase = /\bmean(?:s|t|ing)?\b/.test(asked) && OWN_PHRASES.find(([said]) => said.test(asked));
  return phrase ? [{ word: phrase[1] }] : null;
}

/** "K7s", and what its "s" stands for */
const NAME_OF_HAND = /^(?:[2-9tjqka]{2}[so]|(?:letter )?[so](?: in [2-9tjqka]{2}[so])?)$/;

function termOf(name: string): Term | undefined {
  const said = name.replace(AFTER_TERM, '');
  const stat = STATISTICS.find(one => new RegExp(`^(?:${one.said.source})$`).test(said))?.stat;
  return TERMS.get(plainTerm(said)) ?? (stat ? { stat } : NAME_OF_HAND.test(said) ? { word: 'suited' } : undefined);
}

/** "What do the antes change?" */
const ASKS_ANTES =
  /\bantes?\b.*\b(?:change|matter|affect|do|difference)\b|\b(?:change|difference|matter)\b.*\bantes?\b/;

/** "Is the solver even right about this?", "Why should I trust you?" */
const ASKS_TRUST =
  /\b(?:is|are|can|could) (?:the |your |this )?(?:solver|solve|computer|program|you) (?:\w+ )?(?:right|wrong|correct|reliable|mistaken)\b(?! (?:to|that))|\btrust (?:you|the solver|this|that|it)\b/;

const TERMS = new Map<string, Term>([
  ...(Object.keys(ARCHETYPE_DESCRIPTIONS) as PlayerArchetype[]).map((player): [string, Term] => [
    plainTerm(player),
    { player },
  ]),
  ...[...GLOSSARY.values()].flatMap(({ name, slug, aliases = [] }) =>
    [name, slug, ...aliases].map((phrase): [string, Term] => [plainTerm(phrase), { slug }]),
  ),
  ...(Object.keys(OWN_WORDS) as OwnWord[]).map((word): [string, Term] => [plainTerm(word), { word }]),
  ...Object.entries(OTHER_NAMES).map(([name, term]): [string, Term] => [
    plainTerm(name),
    term in OWN_WORDS ? { word: term as OwnWord } : { slug: term },
  ]),
]);

/** "C-Bets" and "cbet" are one term. */
function plainTerm(phrase: string) {
  return phrase
    .toLowerCase()
    .replace(/[\s-]+/g, '')
    .replace(/(?<=\w{3})s$/, '');
}

/** What the statistics of a player are called. The first that fits is meant. Some are called like a play. */
const STATISTICS: { stat: PopulationStat; said: RegExp; isPlay?: true }[] = [
  { stat: 'gap', said: /vpip ?[-/] ?pfr gap|gap between vpip and pfr/ },
  { stat: 'vpip_pct', said: /vpip/ },
  { stat: 'pfr_pct', said: /pfr/ },
  { stat: 'fold_to_3bet_pct', said: /fold(?:s|ing)? to (?:an? )?3-?b(?:et)?s?/, isPlay: true },
  { stat: 'fold_to_cbet_pct', said: /fold(?:s|ing)? to (?:an? )?c-?b(?:et)?s?/, isPlay: true },
  { stat: 'fold_to_steal_pct', said: /fold(?:s|ing)? to (?:an? )?steals?/, isPlay: true },
  { stat: 'three_bet_pct', said: /3-?bet/, isPlay: true },
  { stat: 'cbet_flop_pct', said: /c-?bet/, isPlay: true },
  { stat: 'steal_pct', said: /steal/, isPlay: true },
  { stat: 'wtsd_pct', said: /wtsd|went to showdown/ },
  { stat: 'wsd_pct', said: /w\$?sd/ },
  { stat: 'wwsf_pct', said: /wwsf/ },
  { stat: 'aggression_factor', said: /aggression factor|af/ },
];

/** "24/18/7": the hands that somebody plays, raises and 3-bets. A third of the pot is no such figure. */
const PROFILE = /(?<![\d/])([1-9]\d) ?\/ ?(\d\d?)(?: ?\/ ?(\d\d?))?(?![\d/])/;
const PROFILE_STATS = ['vpip_pct', 'pfr_pct', 'three_bet_pct'] as const;
const NUMBER = /\d+(?:\.\d+)?/;
const IS_PERCENTAGE = /%|\bpercent|\bfrequency\b|\bstat/;
/** What may stand around these figures. Those of somebody in this hand have other words beside them. */
const AROUND_FIGURES =
  /\b(?:an?|about|aggressive|am|and|are|as|at|average|bad|be|decent|do|does|fine|for|frequency|good|high|how|i|in|is|it|loose|low|many|mean|much|my|nitty|normal|of|ok|okay|passive|percent|percentage|play|player|rate|run|running|should|solid|stats?|statistics?|style|that|this|think|tight|too|typical|usual|vpip|pfr|what|with|you|your)\b|'[sm]\b|[\s%,/]/g;

function figuresIn(asked: string): Figure[] | null {
  const isAlone = (rest: string) => rest.replace(AROUND_FIGURES, '') === '';
  const profile = PROFILE.exec(asked);
  if (profile) {
    const figures = PROFILE_STATS.map((stat, place) => ({ stat, value: Number(profile[place + 1] ?? Number.NaN) }));
    return isAlone(asked.replace(PROFILE, '')) ? figures.filter(({ value }) => !Number.isNaN(value)) : null;
  }
  const statistic = STATISTICS.find(({ said }) => new RegExp(`(?<![\\w-])(?:${said.source})(?![\\w-])`).test(asked));
  if (!statistic || (statistic.isPlay && !IS_PERCENTAGE.test(asked))) return null;
  const rest = asked.replace(statistic.said, '');
  const value = NUMBER.exec(rest)?.[0];
  return isAlone(rest.replace(NUMBER, '')) ? [{ stat: statistic.stat, value: value ? Number(value) : null }] : null;
}
