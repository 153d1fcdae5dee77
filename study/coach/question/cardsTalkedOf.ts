import type { CoachQuestion } from './coachQuestion';
import type { SaidQuestion } from './saidQuestions';

const RANK = '(?:ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three|deuce|10(?!\\d)|[2-9tjqk](?![\\w.%]))s?';
/** What makes "the nine outs" and "a queen high flush" of them. */
const OTHER =
  ' ?(?:%|-|bb|x\\b|big|blinds?|outs?|cards?|combos?|times|percent|bets?|high|kicker|flush|draw|board|flop|of them)';
/** "With a nine", "the 3", "J river", "Th and Jh". "9s" may be nines, and "Ah" a sigh. */
const CARD = new RegExp(
  [
    `(?<!\\b(?:has|have|had|holds?|got) )\\b(?:an?|the|another) (?:(?:10|[2-9tjqka])s|${RANK})\\b(?!${OTHER})`,
    `\\b(?:${RANK}|a) (?:turn|river)\\b`,
    '\\b(?:(?:10|[2-9tjqk])[cdh]|ac)\\b',
  ].join('|'),
  'gi',
);

const COUNTED =
  /\b(?:one|any) of (?:those|these|the|them|my) (?:\w+ )?(?:two|three|four|five|six|seven|eight|nine|ten|\d+)\b/i;

const OF_PLAY: readonly SaidQuestion['subject'][] = [
  ...(['choice', 'comparison', 'sizing', 'frequency', 'options', 'again'] as const),
];
const OF_PLAYED: readonly SaidQuestion['subject'][] = ['verdict', 'mistakes'];
const OF_WORTH: readonly SaidQuestion['subject'][] = [
  ...([
    'comparison',
    'opponentRange',
    'replyHands',
    'source',
    'equity',
    'callWorth',
    'rangeAdvantage',
    'board',
  ] as const),
];

const LYING = `((?:(?:third|fourth) )?(?:hearts?|spades?|clubs?|diamonds?)|${RANK}(?: of \\w+)?)\\b(?!${OTHER})`;
/** "When the ace came": it lies there. */
const CAME = new RegExp(
  `(?<!\\b(?:if|before|until|till) )\\b(?:the|that|an?) ${LYING} (?:came|hit|fell|landed|dropped|arrived|showed up|rolled off)\\b`,
  'i',
);
/** "Was a check ok on the ace?" */
const PLAYED_ON = new RegExp(`\\b(?:on|after) (?:the|that) ${LYING}`, 'i');

/** "Was a check ok when the ace came?" Where no street is said, the card that lies there tells it. */
function withCardLying(said: SaidQuestion, text: string): SaidQuestion {
  const isOfPlay = OF_PLAY.includes(said.subject) || OF_PLAYED.includes(said.subject);
  if (!isOfPlay || said.given.length > 0 || /\b(?:flop|turn|river)\b/i.test(text)) return said;
  // "Why so big? Who has the advantage on the queen?" What comes later says nothing of the first question.
  const [first = ''] = text.split('?');
  const [, card] = CAME.exec(first) ?? (said.isPast ? PLAYED_ON.exec(first) : null) ?? [];
  return card ? { ...said, isPast: true, card, streets: [] } : said;
}

/**
 * "Which rivers are good for me?" "89% with a nine. How much do I bet then?", "Why the king?" In a talk about cards to come a card that
 * is named is the one that comes.
 */
export function withCardTalkedOf(read: SaidQuestion, text: string, before: CoachQuestion | null): SaidQuestion {
  const said = withCardLying(read, text);
  if (said !== read) return said;
  // "Why is the king bad?"
  const isJudged =
    said.card !== undefined && said.subject === 'comparison' && /\b(?:bad|good|worse|better)\b/i.test(text);
  const isOfCards = before?.subject === 'nextCards' || isJudged;
  // The card of a play that was judged lies there.
  if (!isOfCards && (!before?.card || before.isPast)) return said;
  // "You have 9 outs." "And if one of those nine comes?"
  if (said.card && COUNTED.test(text)) return { ...said, card: 'one of them' };
  const found = (text.match(CARD) ?? []).map(one => one.replace(/ (?:turn|river)$/i, ''));
  const card = said.card ?? (found.length > 0 ? found.join(' or ') : undefined);
  if (!card) return said;
  // What is to be known of a card is what it does to his hand.
  const isOfWorth = (isJudged || (isOfCards && before?.actions.length === 0)) && OF_WORTH.includes(said.subject);
  if (isOfWorth && said.deeds.length + said.given.length === 0)
    return { ...said, subject: 'nextCards', isHis: false, hasHands: false, card };
  return OF_PLAY.includes(said.subject) ? { ...said, card } : said;
}
