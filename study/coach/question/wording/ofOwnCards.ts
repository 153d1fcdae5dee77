import { RANK_WORDS } from '../../../../handHistory/told/cardWords';
import { ANY_SUIT, cardNamed } from '../cardNamed';
import type { CoachQuestion } from '../coachQuestion';
import { oneCardIn } from '../handsNamed';
import { asPocketPair, isKind, ofCard, ofCardMeant, readHoldings } from '../holdings';
import type { Reading } from './reading';

const SUIT = '(?:club|diamond|heart|spade)s?';
const CARD = `(?:(?:10|[2-9tjqka])[cdhs]|(?:${Object.keys(RANK_WORDS).join('|')}|[2-9tjqka]) of ${SUIT})`;

const RANK = new RegExp(`^(?:${Object.keys(RANK_WORDS).join('|')})s?$`, 'i');
const OTHER_SUIT =
  /\b(?:if|had) (?:one of |either of )?my (\w+) (?:(?:had|have) been |was |were |is |been )(?:an? |the )?(?:\w+ of )?(club|diamond|heart|spade)s?\b/i;
const RANK_SAID = `(${Object.keys(RANK_WORDS).join('|')})(?:e?s)?`;
const OTHER_RANK = new RegExp(
  `\\bif my (?:pair|kicker|${RANK_SAID}) (?:was|were|had been|is) (?:an? |of )?${RANK_SAID}\\b(?! of)(?: instead of (?:an? |my |the )?${RANK_SAID}\\b)?`,
  'i',
);
/** What asks for a difference. */
const MATTERS = '\\b(?:better|worse|good|bad|want|prefer|rather|matters?|helps?|chang(?:e|es|ing)|differen\\w*)\\b';
/** "Than what I had", "like my hand" */
const THAN_MINE =
  /\b(?:better|worse|stronger|weaker|different|same|as good)\b[^?]*\b(?:than|as|from|like|to) (?:what i (?:had|have|held)|(?:my|this) (?:hand|one|own)|mine)\b/i;
/** "Is AT any different from A5?", "King nine, same thing like ace nine?" */
const THAN_OTHER = /\b(?:any|much|no) different (?:from|to|than)\b|\bsame (?:thing |way )?(?:as|like)\b/i;
const WHOLE_LINE = /\bplay(?:ed)?\b[^?]*\bsame\b/i;
const handsIn = (text: string) =>
  readHoldings(text)
    .map(asPocketPair)
    .filter(one => !isKind(one));
const OF_OWN_CARD = {
  subject: 'ownCards',
  holdings: [],
  actions: [],
  streets: [],
  isPast: false,
} satisfies Partial<CoachQuestion>;

/** Whether the player's hand would be better with another card. The first that fits counts. */
export const OF_OWN_CARDS: readonly Reading[] = [
  // "Would AQ with the spade be better than what I had?"
  {
    said: new RegExp(`${THAN_MINE.source}|${THAN_OTHER.source}`, 'i'),
    not: /\b(?:why|he|his|him|they|villain)\b/i,
    of: ['choice', 'comparison', 'equity', 'frequency', 'callWorth', 'asGood'],
    isMeant: (_, __, text) => handsIn(text).length > 0,
    means: ({ streets }, text) => ({
      ...OF_OWN_CARD,
      ...{ card: null, condition: null, preflop: null, size: null, holdings: handsIn(text) },
      // "Would you play queens the same way as I played the kings?"
      streets: WHOLE_LINE.test(text) ? ['preflop', 'flop', 'turn', 'river'] : streets,
    }),
  },
  // "If my pair was threes instead of sevens, would I still call?" His other card stays.
  {
    said: OTHER_RANK,
    isMeant: ({ condition }) => condition === null,
    means: ({ subject, streets, actions }, text) => {
      const [, own, rank, instead = own] = OTHER_RANK.exec(text)!;
      const card = ofCard(cardNamed(rank!), instead && cardNamed(instead));
      return { subject: subject === 'unknown' ? 'choice' : subject, streets, actions, card: null, holdings: [card] };
    },
  },
  // "Does it matter that I hold a jack of one suit or another?"
  {
    said: new RegExp(
      `^(?=.*${MATTERS}).*\\b(?:(?:one|which|what|other) suits?|(?:my|the) suits|suits? (?:of|or) (?:my|the|another))\\b`,
      'i',
    ),
    not: /\b(?:comes?|coming|he|his|him|they|villain)\b/i,
    of: ['blockers', 'unknown', 'comparison', 'choice', 'equity', 'board'],
    isMeant: ({ condition }) => condition === null,
    means: { ...OF_OWN_CARD, card: ANY_SUIT },
  },
  // "Would it have been different if one of my queens had been a heart?"
  {
    said: OTHER_SUIT,
    isMeant: ({ condition }) => condition === null,
    means: (_, text) => {
      const [, card, suit] = OTHER_SUIT.exec(text)!;
      return { ...OF_OWN_CARD, card: cardNamed(RANK.test(card!) ? `${card!.replace(/s$/, '')} of ${suit}s` : suit!) };
    },
  },
  // "If I had the king of clubs instead, would it change anything?"
  {
    said: new RegExp(
      `^(?=.*\\b(?:change|matter|differen\\w*)\\b).*\\bif i (?:have|had|held|hold) (?:an?|the) ${CARD}\\b`,
      'i',
    ),
    // "Or pocket threes, then?" is about another hand.
    isMeant: ({ condition, holdings }) => condition === null && holdings.every(ofCardMeant),
    means: (_, text) => ({ ...OF_OWN_CARD, card: cardNamed(new RegExp(`\\b${CARD}\\b`, 'i').exec(text)![0]) }),
  },
  // "AdJh, I mean." What to do with it is asked.
  {
    said: /^\W*(?:(?:10|[2-9tjqka])[cdhs] ?){2}(?:,? i mean)?\W*$/i,
    of: ['blockers'],
    means: (_, text) => ({ subject: 'choice', holdings: readHoldings(text) }),
  },
  // "Do I want a club in my hand or not?", "Do I want the Td here?", "Is it better to have the ace of clubs?"
  {
    said: new RegExp(
      `^(?=.*${MATTERS}).*\\b(?:(?:have|having|had|hold|holding|held) (?:an?|the|my|any|no) (?:${CARD}|${SUIT})(?! (?:draw|flush))\\b|(?:${CARD}|${SUIT}) (?:in my hand|to (?:have|hold))\\b|(?:want|prefer) (?:the |my )?${CARD}\\b)`,
      'i',
    ),
    not: /\b(?:turn|river|comes?|coming|he|his|him|if i)\b/i,
    isMeant: ({ condition }) => condition === null,
    means: (_, text) => ({
      ...OF_OWN_CARD,
      card: cardNamed(new RegExp(`\\b(?:${CARD}|${SUIT})\\b`, 'i').exec(text)![0]),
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
    said: /\b(?:(?:my|the|ace|king|queen|jack|ten|nine|\w) kicker\b[^?.]*(?:\bmatter|\bcount|\btoo\b|\bgood enough\b|\?|$)|(?:better|worse|bigger|other|another|higher|lower|worst|weakest|lowest|smallest) kicker\b)/i,
    not: /\b(?:he|his|him|they|villain|top pair|honestly|and with)\b/i,
    of: ['equity', 'choice', 'comparison', 'blockers', 'standing', 'unknown', 'frequency', 'callWorth', 'bettingRange'],
    means: ({ actions }) => ({ subject: 'ownCards', card: null, holdings: [], size: null, actions }),
  },
];
