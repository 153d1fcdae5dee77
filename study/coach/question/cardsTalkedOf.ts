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

/**
 * "Which rivers are good for me?" "89% with a nine. How much do I bet then?", "Why the king?" In a talk about cards to come a card that
 * is named is the one that comes.
 */
export function withCardTalkedOf(said: SaidQuestion, text: string, before: CoachQuestion | null): SaidQuestion {
  // "Why is the king bad?"
  const isJudged =
    said.card !== undefined && said.subject === 'comparison' && /\b(?:bad|good|worse|better)\b/i.test(text);
  const isOfCards = before?.subject === 'nextCards' || isJudged;
  if (!isOfCards && !before?.card) return said;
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
