import { RANK_WORDS } from '../../../../handHistory/told/cardWords';
import { cardNamed } from '../cardNamed';
import { oneCardIn } from '../handsNamed';
import type { Reading } from './reading';

const SUIT = '(?:club|diamond|heart|spade)s?';
const CARD = `(?:(?:10|[2-9tjqka])[cdhs]|(?:${Object.keys(RANK_WORDS).join('|')}|[2-9tjqka]) of ${SUIT})`;

/** Whether the player's hand would be better with another card. The first that fits counts. */
export const OF_OWN_CARDS: readonly Reading[] = [
  // "Do I want a club in my hand or not?", "Do I want the Td here?", "Is it better to have the ace of clubs?"
  {
    said: new RegExp(
      `^(?=.*\\b(?:better|worse|good|bad|want|prefer|rather|matter|helps?)\\b).*\\b(?:(?:have|having|hold|holding) (?:an?|the|my|any) (?:${CARD}|${SUIT})(?! (?:draw|flush))\\b|(?:${CARD}|${SUIT}) (?:in my hand|to (?:have|hold))\\b|(?:want|prefer) (?:the |my )?${CARD}\\b)`,
      'i',
    ),
    not: /\b(?:turn|river|comes?|coming|he|his|him|if i)\b/i,
    isMeant: ({ condition }) => condition === null,
    means: (_, text) => ({
      subject: 'ownCards',
      card: cardNamed(new RegExp(`\\b(?:${CARD}|${SUIT})\\b`, 'i').exec(text)![0]),
      holdings: [],
      actions: [],
      streets: [],
      isPast: false,
    }),
  },
  // "If I have a club in my hand?" Both are told.
  {
    said: new RegExp(`\\bi (?:have|had|hold|held) (?:an?|one) (?:${SUIT})(?! (?:draw|flush))\\b`, 'i'),
    not: /\b(?:comes?|coming|he|his|him)\b/i,
    of: ['choice', 'frequency', 'callWorth', 'comparison'],
    isMeant: ({ holdings, condition }) => holdings.length === 0 && condition === null,
    means: (_, text) => ({
      subject: 'ownCards',
      card: cardNamed(new RegExp(`\\b${SUIT}\\b`, 'i').exec(text)![0]),
      actions: [],
      isPast: false,
    }),
  },
  // "And on the river with that ace of spades, call or fold?" He holds it.
  {
    said: new RegExp(`\\b(?:with|had|have|hold|holding|held) (?:the |that |my )?${CARD}\\b`, 'i'),
    not: new RegExp(`\\b(?:comes?|coming|falls?|lands?|hits?|he|his|him)\\b|${CARD} (?:on|out|there|lying)\\b`, 'i'),
    of: ['choice', 'frequency', 'callWorth', 'asGood'],
    isMeant: ({ holdings }) => holdings.length === 0,
    means: (_, text) => ({ holdings: [oneCardIn(text) ?? []].flat(), card: null }),
  },
  // "Does my kicker even matter here?"
  {
    said: /\b(?:(?:my|the|ace|king|queen|jack|ten|nine|\w) kicker\b[^?.]*(?:\bmatter|\bcount|\btoo\b|\bgood enough\b|\?|$)|(?:better|worse|bigger|other|another|higher|lower) kicker\b)/i,
    not: /\b(?:he|his|him|they|villain|top pair|honestly|and with)\b/i,
    of: ['equity', 'choice', 'comparison', 'blockers', 'standing', 'unknown', 'frequency', 'callWorth'],
    means: ({ actions }) => ({ subject: 'ownCards', card: null, holdings: [], size: null, actions }),
  },
];
