import { OF_OWN_PLAY, type Reading } from './reading';

/** Cards and streets. The first that fits counts. */
export const OF_CARDS: readonly Reading[] = [
  // "What would I need to hit on the river, after the king?" The king lies there.
  {
    said: /\bafter (?:the|that) (?:ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three|deuce|[2-9tjqka])\b/i,
    of: ['nextCards'],
    means: { card: null },
  },
  // "On blank turns like a 2, am I still good?" What a card does to his hand is to be known.
  {
    said: /\b(?:if|came|comes|like|blanks?)\b/i,
    of: ['equity', 'standing'],
    isMeant: ({ card, holdings, condition, actions }) =>
      card !== null && card !== 'some' && holdings.length + actions.length === 0 && condition === null,
    means: { subject: 'nextCards' },
  },
  // "If I check the river and he bets?" The check is on the river, too.
  {
    said: /\b(?:check|call)(?:ing)?(?: (?:back|behind))?(?: on)?(?: the)? river\b/i,
    isMeant: ({ condition }) => condition?.by === 'opponent' && condition.after?.street === null,
    means: ({ condition }) => ({
      streets: ['river'],
      condition: { ...condition!, street: 'river', after: { ...condition!.after!, street: 'river' } },
    }),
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
    said: /\bunless\b|\b(?:does|did|do|is)(?: not|n['’]?t) (?:come|hit|show|land|fall|arrive)/i,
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
  // "I mean on the actual river, when do I fold?" It lies there.
  {
    said: /\b(?:actual|real) (?:flop|turn|river)\b/i,
    of: ['nextCards'],
    isMeant: ({ actions }) => actions.length > 0,
    means: { subject: 'choice', card: null },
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
];
