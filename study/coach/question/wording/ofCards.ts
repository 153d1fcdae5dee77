import type { BettingStreet } from '../../../../handHistory/handRecord';
import { cardNamed } from '../cardNamed';
import { readHoldings } from '../holdings';
import { OF_OWN_PLAY, type Reading } from './reading';

const RANK = '(?:ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three|two|deuce)';
/** "The queen", "5d", and "Q" where something is said of it. */
const LYING_CARD = new RegExp(
  `\\b(?:[Tt]he|[Tt]hat|[Tt]his) (${RANK}|10|[2-9TJQKA])\\b(?![- ]high)|\\b((?:10|[2-9TJQKA])[cdhs])\\b|\\b(${RANK}|[TJQKA]) (?:(?:on the )?(?:turn|river)|is|was|helps?|helped|hits?|changed?s?|favou?rs?|improves?d?)\\b`,
);
const cardLying = (text: string) => LYING_CARD.exec(text)!.slice(1).find(Boolean)!;
const CARD_THAT_CAME = new RegExp(
  `\\b(?:was|did|does|is) (?:the|that|this) (?:second |third |last |other )?(?:(turn|river)(?: card)?|(${RANK}))\\b[^?]*\\b(?:me|my)\\b`,
  'i',
);

/** "Should I slow down there?" */
const GOING_ON = /\b(?:slow(?:ing)? down|give up|giving up|stop|keep (?:betting|going|firing|barrell?ing))\b/i;

/** Cards and streets. The first that fits counts. */
export const OF_CARDS: readonly Reading[] = [
  // "What would I need to hit on the river, after the king?" The king lies there.
  {
    said: /\bafter (?:the|that) (?:ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three|deuce|[2-9tjqka])\b/i,
    of: ['nextCards'],
    means: { card: null },
  },
  // "Was the turn card good for me?", "Did the king kill my hand?" It has come, and what it did to his hand is asked.
  {
    said: CARD_THAT_CAME,
    not: /\b(?:if|range|ranges|he|him|his)\b/i,
    of: ['nextCards', 'rangeAdvantage', 'board', 'blockers', 'equity'],
    isMeant: ({ condition, actions }) => condition === null && actions.length === 0,
    means: (_question, text) => {
      const [, street, card] = CARD_THAT_CAME.exec(text)!;
      const streets = street ? [street.toLowerCase() as BettingStreet] : [];
      return {
        subject: 'nextCards',
        isPast: true,
        streets,
        card: card ? cardNamed(card) : 'came',
        holdings: [],
        actions: GOING_ON.test(text) ? ['check', 'bet'] : [],
      };
    },
  },
  // "How many outs did I have when he bet?" That bet is no plan for a card to come.
  {
    said: /\bouts?\b/i,
    of: ['nextCards'],
    isMeant: ({ condition, actions }) => condition?.isTold === true && actions.length === 0,
    means: ({ condition, streets }) => ({
      condition: null,
      isPast: true,
      streets: condition!.street && condition!.street !== 'river' ? [condition!.street] : streets,
    }),
  },
  // "What does the king change?", "Does the ace hit him more than me?"
  {
    said: LYING_CARD,
    of: ['board', 'rangeAdvantage'],
    isMeant: ({ card }) => card === null,
    means: (_question, text) => ({ card: cardNamed(cardLying(text)) }),
  },
  // "On blank turns like a 2, am I still good?" What a card does to his hand is to be known.
  {
    said: /\b(?:if|came|comes|like|blanks?)\b/i,
    of: ['equity', 'standing'],
    isMeant: ({ card, holdings, condition, actions }) =>
      card !== null && card !== 'some' && holdings.length + actions.length === 0 && condition === null,
    means: { subject: 'nextCards' },
  },
  // "If he calls my turn bet and I miss, do I keep firing?" After a call the next bet is on the next street.
  {
    said: /\bmy (?:flop (?:c-?)?(?:bet|raise|stab)(?!.*\briver\b)|turn (?:bet|barrel|raise|stab))\b/i,
    of: OF_OWN_PLAY,
    isMeant: ({ condition, isPast }) => condition?.by === 'opponent' && condition.action === 'call' && !isPast,
    means: (_question, text) => ({ streets: [/\bmy flop\b/i.test(text) ? 'turn' : 'river'] }),
  },
  // "Do I fold the river unless I hit a ten?" "And if a spade doesn't come?"
  {
    said: /\bunless\b|\bnever (?:comes?|came|hits?|falls?|shows?)\b|\b(?:does|did|do|is)(?: not|n['’]?t) (?:come|hit|show|land|fall|arrive)/i,
    isMeant: ({ card }) => card !== null && /^(?:[2-9TJQKAcdhs]+|helping)$/.test(card),
    means: ({ card }) => ({ card: card === 'helping' ? 'blank' : `-${card}` }),
  },
  // "So I folded the best hand?" It is told of the street where he did.
  {
    said: /\bi (?:just )?(?:folded|mucked|threw away|laid down)\b/i,
    of: ['equity', 'standing'],
    isMeant: ({ streets, actions, condition }) => streets.length + actions.length === 0 && !condition,
    means: { subject: 'equity', isPast: true, actions: ['fold'] },
  },
  // "Does it matter that I have hearts, and there is one heart out there?"
  {
    said: /\bback[- ]?door\b|\b(?:one|1|a single|only a|another) (?:heart|spade|club|diamond) (?:is )?(?:out there|there|on (?:the )?(?:board|flop|table)|lies|lying)\b/i,
    not: /\b(?:beats?|ahead|came|hit|got there|made)\b/i,
    of: ['blockers', 'nextCards', 'equity', 'board', 'unknown', 'comparison', 'rangeAdvantage'],
    isMeant: ({ actions, isAboutOpponent }) => actions.length === 0 && !isAboutOpponent,
    means: { subject: 'nextCards', streets: ['turn'], holdings: ['a flush'], card: 'some', condition: null },
  },
  // "What turn cards would have been good for me?" Not what comes after the turn is meant.
  {
    said: /\bturns\b|\bturn cards?\b/i,
    not: /\b(?:river|card|it|that) turns\b/i,
    of: ['nextCards'],
    means: ({ card }) => ({ streets: ['turn'], card: card ?? 'some' }),
  },
  // "No, I mean betting out instead of checking."
  {
    said: /\b(?:bet|lead|donk|fir|barrel)\w*\b[^?.!]*\binstead of (?:a )?check(?:ing)?\b/i,
    of: OF_OWN_PLAY,
    isMeant: ({ card, condition, isPast }) => card === null && condition === null && !isPast,
    means: { subject: 'comparison', actions: ['bet', 'check'] },
  },
  // "Who has the range advantage on K94?"
  {
    said: /\bon (?:an? |the )?(?=[A-Z]*\d|[A-Z]{3})[2-9TJQKA]{3}(?:r|tt|m)?\b/,
    isMeant: ({ streets }) => streets.length === 0,
    means: { streets: ['flop'] },
  },
  // "What are my outs if he has queens?", "What if he has a flush draw, too?" These are his hands.
  {
    said: /\b(?:against|vs\.?|versus|if (?:he|she|they) (?:also |already )?(?:has|have|had|holds?))\b/i,
    of: ['equity', 'nextCards'],
    isMeant: ({ condition, card }) => !condition && !card,
    means: ({ subject, holdings }, text) => {
      const his = holdings.length > 0 || subject === 'equity' ? holdings : readHoldings(text);
      return his.length > 0 ? { subject: 'equity', holdings: his, isAboutOpponent: true, actions: [] } : {};
    },
  },
];
