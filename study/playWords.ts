import { type ActionKind, actionKindOf, actionSizeOf } from '../poker/actionCodes';
import { formatSolverBb } from '../poker/numberFormats';
import type { PlayedAction } from './heroDecisions';

/** "bet 3.5bb", "all-in", or "raise" for one of any size. */
export function codeWords(code: string): string {
  const kind = actionKindOf(code);
  const isSized = (kind === 'bet' || kind === 'raise') && code.length > 1;
  return isSized ? `${kind} ${formatSolverBb(actionSizeOf(code))}` : kind;
}

/** The same for what was played. */
export function playedWords({ type, allin, amountBB }: PlayedAction): string {
  if (type === 'call' || amountBB === null) return type;
  return allin ? 'all-in' : `${type} ${amountBB}bb`;
}

/** What such a play is called without its size: "bet", "all-in". */
export const playName = (play: string) => play.split(' ')[0]!;
export const playedKind = (action: PlayedAction) => playName(playedWords(action)) as ActionKind;

type Tense = { words: Partial<Record<string, string>>; raise: string };
const PAST: Tense = {
  words: { check: 'checked', call: 'called', fold: 'folded', raise: 'raised', 'all-in': 'went all-in' },
  raise: 'raised to',
};
const INFINITIVE: Tense = { words: { raise: 'raise', 'all-in': 'go all-in' }, raise: 'raise to' };
const NOUN: Tense = {
  words: {
    ...{ check: 'a check', call: 'a call', fold: 'a fold', raise: 'a raise', 'all-in': 'an all-in' },
    ...{ limp: 'a limp', open: 'an open', '3-bet': 'a 3-bet', '4-bet': 'a 4-bet', '5-bet': 'a 5-bet' },
  },
  raise: 'a raise to',
};

const inTense =
  ({ words, raise }: Tense) =>
  (play: string) =>
    words[play] ?? play.replace(/^raise/, raise);

/** In sentences: "You called", "You raised to 9bb". */
export const pastWords = inTense(PAST);
/** "The solver would raise to 9bb" */
export const infinitiveWords = inTense(INFINITIVE);
/** "A bet of 3bb is worth more" */
export const nounWords = (play: string) => inTense(NOUN)(play).replace(/^bet/, 'a bet of');

/** "Your bet of 3bb was right" */
export const yourWords = (play: string) => nounWords(play).replace(/^an? /, 'Your ');

const GERUNDS: Record<string, string> = {
  fold: 'folding',
  check: 'checking',
  call: 'calling',
  bet: 'betting',
  raise: 'raising',
  'all-in': 'going all-in',
};
/** "Raising to 9bb earns more" */
export const gerundActionWords = (play: string) =>
  play.replace(/^(fold|check|call|bet|raise|all-in)/i, verb => GERUNDS[verb.toLowerCase()]!);
