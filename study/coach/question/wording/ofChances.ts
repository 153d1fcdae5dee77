import { cardNamed } from '../cardNamed';
import type { CoachQuestion } from '../coachQuestion';
import { readHoldings, SHOWN } from '../holdings';
import type { Reading } from './reading';

const CHANCE = '(?:how (?:often|likely|rare|many times)|chances?|odds|probability|percent(?:age)?)\\b[^.?!]*';
const RANK = '(?:aces?|kings?|queens?|jacks?|tens?|nines?|eights?|sevens?|six(?:es)?|fives?|fours?|threes?|deuces?)';
const SET = '(?:sets?|trips|three of a kind)';
const CARD_HIT =
  /\bhit\b[^?]*?\b(?:like|say) (?:an? |the )?(ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three|deuce)\b/i;

/** "How often do you flop a set?", "How often does an ace come on the flop?", "How often do you hit a set with a small pair?" */
const OF_ANY_FLOP = new RegExp(
  [
    `\\b${CHANCE}\\bflop(?:p?ing?)? (?:an?|the|my|your|that|quads|${SET}|two|top)\\b`,
    `\\b${CHANCE}\\b(?:${RANK}|${SET})\\b[^.?!]*\\bon (?:the|a) flop\\b`,
    `\\b${CHANCE}\\bflops? (?:\\w+ )?(?:comes?|has|have|brings?)\\b[^.?!]*\\b${RANK}\\b`,
    `\\b${CHANCE}\\b${SET}\\b[^.?!]*\\bwith (?:them|those|these|(?:an?|any|small|pocket) (?:\\w+ )?pairs?)\\b`,
  ].join('|'),
  'i',
);
const OF_PAIR = /\bwith (?:an?|any|small|pocket) (?:\w+ )?pairs?\b/i;
const HIS_HAND = /\b(?:if|when|that) (?:he|she|they) (?:has|have|had|holds?) (an? \w+)\b/i;
const OF_HIS_HAND = /\b(?:against|vs\.?|versus|if (?:he|she|they) (?:\w+ )?(?:has|have|had|holds?)) .*/i;
const TURNED_OVER = /\b(?:he|she|they) (?:turn|flip|roll)(?:p?ed|s)? over (?:the |an? |his )?([\w -]+)/i;
const ENOUGH = /(\d+(?:\.\d+)?) ?(?:%|percent\b|pct\b)[^.!]*\benough\b/i;

/** Chances that the cards or the chips alone tell. The first that fits counts. */
export const OF_CHANCES: readonly Reading[] = [
  {
    said: OF_ANY_FLOP,
    not: /\b(?:he|she|they|villain|his|her|outs?)\b/i,
    of: ['nextCards', 'equity', 'frequency', 'standing'],
    // "With a pocket pair" is what he holds before it.
    means: (_question, text) => ofAnyFlop(readHoldings(text.replace(OF_PAIR, ''))),
  },
  // "How often does a flush draw hit on the last card anyway?"
  {
    said: new RegExp(
      `\\b${CHANCE}\\b(?:an?|any|your (?:average|typical)) (?:\\w+ )?(?:flush draw|gutshot|gutter|open[- ]?end)`,
      'i',
    ),
    not: /\b(?:i|my|me|he|his|him|she|they|their|villain|have|has|had|bets?|calls?|raises?|folds?)\b/i,
    of: ['nextCards', 'equity', 'frequency'],
    isMeant: ({ holdings, condition }) => holdings.length === 1 && condition === null,
    means: { subject: 'nextCards', isOfCount: true, streets: [], card: null, actions: [] },
  },
  // "How often do I hit by the river from that flop?"
  {
    said: /\bfrom (?:the|that|this) flop\b/i,
    of: ['nextCards'],
    isMeant: ({ card }) => card === null || card === 'helping',
    means: { streets: ['flop'], card: null },
  },
  // "How many cards save me on the river if he has the flush?" They are counted before it.
  {
    said: new RegExp(`\\bhow many (?:\\w+ )?(?:cards|outs)\\b.*${OF_HIS_HAND.source}`, 'i'),
    of: ['equity', 'standing', 'nextCards'],
    isMeant: ({ streets }) => streets.join() === 'river',
    means: (_question, text) => {
      const his = readHoldings(OF_HIS_HAND.exec(text)?.[0] ?? '');
      return his.length > 0 ? { ...OF_OUTS, streets: ['turn'], holdings: his } : {};
    },
  },
  // "If he has a ten, is my ace a good card?" That ten is in his hand.
  {
    said: HIS_HAND,
    of: ['nextCards', 'blockers'],
    isMeant: ({ actions }) => actions.length === 0,
    means: ({ card, holdings }, text) => {
      const held = HIS_HAND.exec(text)![1]!;
      const his = readHoldings(held);
      const isHis = his.length > 0 && (card === cardNamed(held) || holdings.includes(his[0]!));
      return isHis ? { subject: 'equity', holdings: his, isAboutOpponent: true, card: null } : {};
    },
  },
  // "How much do I have to win on the river when I hit?" Every draw pays only then.
  {
    said: /\b(?:hit|get there|make it)\b/i,
    of: ['impliedOdds'],
    means: ({ streets, actions }, text) => {
      // "When I do hit, like a queen?"
      const [, such] = CARD_HIT.exec(text) ?? [];
      return { card: such ? cardNamed(such) : null, actions: streets.includes('river') ? ['call'] : actions };
    },
  },
  // "What were my chances once he turned over the king and queen?"
  {
    said: TURNED_OVER,
    of: ['equity', 'standing', 'nextCards'],
    isMeant: ({ holdings }) => holdings.length === 0,
    means: (_question, text) => {
      const his = readHoldings(TURNED_OVER.exec(text)![1]!.replace(/ and (?:the |an? )?/i, ' '));
      return his.length > 0 ? { subject: 'equity', holdings: his, isPast: true, actions: [], condition: null } : {};
    },
  },
  // "That's it, with top pair? Why so little?", "How did six high have so much equity?" His draw tells.
  {
    said: /\bwhy (?:only|so (?:little|low|few|much|high|close))\b|\b(?:less|lower|more|higher|closer) than i (?:thought|expected|hoped)\b|\bhow\b[^?]*\bso much equity\b/i,
    not: /\b(?:call|fold|bet|raise|shove|jam|should)\b/i,
    isMeant: (_, before, text) => before?.subject === 'equity' || /\bequity\b/i.test(text),
    means: ({ streets }, _, before) => ({
      subject: 'standing',
      holdings: [SHOWN],
      isAboutOpponent: false,
      actions: [],
      size: null,
      ...(before?.subject === 'equity' && streets.length === 0
        ? { streets: before.streets, condition: before.condition }
        : {}),
    }),
  },
  // "How much is still behind after his 35?"
  {
    said: /\bhow much\b[^?]*\b(?:behind|left)\b[^?]*\bafter (?:his|her|their|that|this) (?:\w+ )?(?:bet|raise|\d+)/i,
    of: ['commitment', 'pot', 'odds'],
    means: { subject: 'commitment', isOfCount: true, condition: null, actions: [], size: null },
  },
  // "If I call and he jams the river?" "How much would be left for that?"
  {
    said: /\bhow (?:much|many)\b[^?]*\b(?:behind|left)\b/i,
    of: ['commitment', 'pot', 'odds'],
    means: { subject: 'commitment', isOfCount: true, actions: [], size: null },
  },
  // "So around 22 percent, is that enough to call?"
  {
    said: ENOUGH,
    not: /\b(?:bluffs?|folds?|bet|raise)\b/i,
    of: ['odds', 'callWorth', 'choice', 'frequency', 'neededBluffs', 'nextCards', 'equity', 'comparison'],
    means: (_question, text) => ({
      subject: 'enough',
      figures: [ENOUGH.exec(text)![1]!],
      actions: ['call'],
      holdings: [],
      size: null,
      card: null,
      condition: null,
      isAboutOpponent: false,
    }),
  },
  // "How often do I need to be good?" "And am I?"
  {
    said: /^(?:(?:and|but|so|ok) )*(?:am|do|was|did) i\b[^a-z]*$/i,
    of: ['equity'],
    isMeant: ({ actions, holdings }, before) => before?.subject === 'odds' && actions.length + holdings.length === 0,
    means: { actions: ['call'] },
  },
];

const OF_OUTS: Partial<CoachQuestion> = {
  subject: 'equity',
  isOfCount: true,
  isAboutOpponent: true,
  actions: [],
  condition: null,
};

const ofAnyFlop = (holdings: string[]) => ({
  subject: 'nextCards' as const,
  streets: ['preflop' as const],
  holdings,
  isOfCount: true,
  isPast: false,
  actions: [],
  condition: null,
});
