import type { BettingStreet } from '../../../../handHistory/handRecord';
import type { Condition } from '../coachQuestion';
import { JUDGED } from '../coachQuestion';
import { OF_OWN_PLAY, type Reading } from './reading';

const OPEN = { size: null, raise: null, street: null, isInstead: false } as const;
const OWN_CHECK: Condition = { ...OPEN, by: 'player', action: 'check', seat: null, after: null, isTold: false };
const HIS_BET: Condition = { ...OPEN, by: 'opponent', action: 'bet', seat: null, after: null, isTold: false };

const streetIn = (text: string) =>
  /\b(?:flop|turn|river)\b/i.exec(text)?.[0].toLowerCase() as BettingStreet | undefined;

const BY_CHECKING = /\b(?:i|my|me)\b(?:(?! (?:he|she|they) )[^.?!])*\bcheck|(?<!instead of )\bchecking\b/i;

/** Lines that weren't played, and what a play leads to. The first that fits counts. */
export const OF_LINES: readonly Reading[] = [
  // "Does my turn check make him bluff more?", "Did I cause this by checking?", "I checked so that he bluffs, no?"
  {
    said: /\b(?:caus(?:e[sd]?|ing) (?:this|that|it|him|his)|(?:provok|invit|induc|encourag|tempt|trigger)\w*)\b|\b(?:makes?|made|gets?|got|lets?|so) (?:that )?(?:he|she|they|him|her|them|villain)\b[^?.!]*\b(?:bluff|bet|shov|jam|stab|attack|fir(?:e|ing))/i,
    not: /\b(?:call|fold|rais|why|if he|should i|better|maybe|next time|can ?n?['’]?o?t\b)\w*|\bmy (?:bet|shove|jam|raise)/i,
    isMeant: (_question, _before, text) => BY_CHECKING.test(text),
    means: (_question, text) => {
      const street = streetIn(text) ?? null;
      return {
        ...{ subject: 'bluffs', isAboutOpponent: true, actions: ['bet'], holdings: [], size: null, isPast: false },
        streets: street ? [street] : [],
        condition: { ...OWN_CHECK, street },
      };
    },
  },
  // "Check and then jam the flop, an option?" Where nobody has bet yet, he has to do so first.
  {
    said: /\b(?:check|x)[- /]*(?:(?:and|then|to) )*(?:rais|jam|shov|all[- ]?in|push|rip|r\b)/i,
    not: /\b(?:he|she|they|his|villain)\b/i,
    of: ['choice'],
    isMeant: ({ actions, condition, isAboutOpponent }) =>
      !isAboutOpponent && condition?.by !== 'opponent' && actions.some(type => type === 'raise' || type === 'all-in'),
    means: ({ actions }) => ({
      actions: actions.filter(type => type !== 'check'),
      condition: { ...HIS_BET, after: { ...OPEN, action: 'check' } },
    }),
  },
  // "If I check the flop, does he still get my whole stack?", "Do I lose less?" It asks for this one hand.
  {
    said: /\b(?:gets?|takes?|wins?|lose) (?:still )?(?:my|the) (?:(?:whole|entire|full) )?(?:stack|money|chips)\b|\blose less\b/i,
    of: [...OF_OWN_PLAY, ...JUDGED, 'impliedOdds', 'nextCards'],
    isMeant: ({ actions, condition }) =>
      (condition?.by === 'player' && condition.action === 'check') || actions.join() === 'check',
    means: { subject: 'comparison', actions: ['check'], isOfResult: true, isPast: true, card: null, condition: null },
  },
];
