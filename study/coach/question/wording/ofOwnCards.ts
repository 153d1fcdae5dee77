import { RANK_WORDS } from '../../../../reading/cardWords';
import { ANY_SUIT, cardNamed } from '../cardNamed';
import type { CoachQuestion } from '../coachQuestion';
import { oneCardIn } from '../handsNamed';
import { asPocketPair, type Holding, isKind, ofCard, ofCardMeant, ownIn, readHoldings } from '../holdings';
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
const ALL_IN_SUIT =
  /\b(?:if (?:mine|my (?:cards|hand)) (?:are|were|was|is|had been) (?:all |both )?(?:in |of )?|i (?:had|held|have) (?:it|them|this|these|mine|the same(?: hand| cards)?) in )(club|diamond|heart|spade)s\b/i;
const ONE_RANK = `(${Object.keys(RANK_WORDS).join('|')})`;
const OTHER_THAN_HELD = new RegExp(
  `\\bi (?:have|had|held|hold) (?:an? |the )?${ONE_RANK} instead of (?:an? |the |my )?${ONE_RANK}\\b|\\b([2-9tjqka])([2-9tjqka]) (?:here )?instead of (?:my |the )?([2-9tjqka])([2-9tjqka])\\b`,
  'i',
);
/** The card that takes the place of one of his. Null where he would keep none. */
function replacedIn(text: string): Holding | null {
  const [, rank, instead, ...ranks] = OTHER_THAN_HELD.exec(text) ?? [];
  if (rank) return ofCard(cardNamed(rank), cardNamed(instead!));
  const [one, two, was, wasToo] = ranks.map(each => each?.toUpperCase());
  if (!one || [one, two].join() === [was, wasToo].join()) return null;
  if (two === wasToo) return ofCard(cardNamed(one), was);
  return one === was ? ofCard(cardNamed(two!), wasToo) : null;
}
/** What asks for a difference. */
const MATTERS = '\\b(?:better|worse|good|bad|want|prefer|rather|matters?|helps?|chang(?:e|es|ing)|differen\\w*)\\b';
/** "A club in my hand", "I've got no diamond at all" */
const OWN_ONE = `(?:(?:have|having|had|hold|holding|held|got|without) (?:an?|the|my|any|no) (${CARD}|${SUIT})(?! (?:draw|flush))\\b|(?<!\\bof )(${CARD}|${SUIT}) (?:in my hand|to (?:have|hold))\\b|(?:want|prefer) (?:the |my )?(${CARD})\\b)`;
/** "Than what I had", "like my hand" */
const THAN_MINE =
  /\b(?:better|worse|stronger|weaker|different|same|as good)\b[^?]*\b(?:than|as|from|like|to) (?:what i (?:had|have|held)|(?:my|this) (?:hand|one|own)|mine)\b/i;
/** "Is AT any different from A5?", "King nine, same thing like ace nine?" */
const THAN_OTHER =
  /\b(?:any|much|no) different (?:from|to|than)\b|\bsame (?:thing |way )?(?:as|like)\b|\b(?:clearer|easier|closer) (?:one|call|fold|decision|spot)\b/i;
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
    of: [
      ...(['choice', 'comparison', 'equity', 'frequency', 'callWorth', 'asGood', 'standing', 'opponentRange'] as const),
    ],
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
  // "If I had the king instead of the ace next to my eight?", "K8 instead of A8?" What he keeps is in the suits that he holds.
  {
    said: OTHER_THAN_HELD,
    isMeant: ({ condition }, _, text) => condition === null && replacedIn(text) !== null,
    means: ({ subject, streets, actions }, text) => ({
      ...{ subject: ['unknown', 'comparison', 'blockers'].includes(subject) ? 'choice' : subject, streets, actions },
      ...{ card: null, holdings: [replacedIn(text)!] },
    }),
  },
  // "Does it matter if mine are diamonds?"
  {
    said: ALL_IN_SUIT,
    isMeant: ({ condition }) => condition === null,
    means: (_, text) => ({ ...OF_OWN_CARD, card: null, holdings: [ownIn(cardNamed(ALL_IN_SUIT.exec(text)![1]!))] }),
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
  // "Do I want a club in my hand or not?", "Do I want the Td here?", "Is it better to have the ace of clubs?"
  {
    said: new RegExp(`^(?=.*${MATTERS}).*\\b${OWN_ONE}`, 'i'),
    not: /\b(?:turn|river|comes?|coming|he|his|him|if i)\b/i,
    isMeant: ({ condition }) => condition === null,
    means: (_, text) => ({
      ...OF_OWN_CARD,
      card: cardNamed(new RegExp(`^.*\\b${OWN_ONE}`, 'i').exec(text)!.slice(1).find(Boolean)!),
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
    said: /\bas (?:an? |my |the )?kicker\b|\b(?:(?:my|the|ace|king|queen|jack|ten|nine|\w) kicker\b[^?.]*(?:\bmatter|\bcount|\btoo\b|\bgood enough\b|\?|$)|(?:better|worse|bigger|other|another|higher|lower|worst|weakest|lowest|smallest) kicker\b)/i,
    not: /\b(?:he|his|him|they|villain|top pair|honestly|and with)\b/i,
    of: ['equity', 'choice', 'comparison', 'blockers', 'standing', 'unknown', 'frequency', 'callWorth', 'bettingRange'],
    // "And with a worse one, like T8?"
    means: ({ actions, condition }, text) => ({
      ...{ subject: 'ownCards', card: null, holdings: handsIn(text), size: null, actions },
      condition: condition?.isTold ? null : condition,
    }),
  },
];
