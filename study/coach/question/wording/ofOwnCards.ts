import { RANK_WORDS } from '../../../../handHistory/told/cardWords';
import { cardNamed } from '../cardNamed';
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
  // "Does my kicker even matter here?"
  {
    said: /\b(?:(?:my|the|ace|king|queen|jack|ten|nine|\w) kicker\b[^?.]*(?:\bmatter|\bcount|\btoo\b|\bgood enough\b|\?|$)|(?:better|worse|bigger|other|another|higher|lower) kicker\b)/i,
    not: /\b(?:he|his|him|they|villain|top pair|honestly|and with)\b/i,
    of: ['equity', 'choice', 'comparison', 'blockers', 'standing', 'unknown', 'frequency', 'callWorth'],
    means: ({ actions }) => ({ subject: 'ownCards', card: null, holdings: [], size: null, actions }),
  },
];
