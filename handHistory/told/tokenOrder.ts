import type { BettingStreet } from '../handRecord';
import type { Token } from './tokens';

/**
 * Puts what was told out of order where it happened. Players begin with what the hand is about, "Tough river spot", and come back to
 * the play before the flop.
 */
export function inOrder(tokens: Token[]): Token[] {
  const flopAt = tokens.findIndex(isDealtFlop);
  if (flopAt < 0) return tokens;
  const start = startOfSentence(tokens, flopAt);
  const before = sentencesIn(tokens.slice(0, start));
  const after = sentencesIn(tokens.slice(start));
  const isPreflop = ([first]: Token[]) => first && streetOf(first) === 'preflop';
  const rest = after.filter(sentence => !isPreflop(sentence)).flat();
  const isAhead = (sentence: Token[]) => sentence.some(isLaterStreet);
  const isNew = (sentence: Token[]) => !isPlayed(rest, streetOf(sentence.find(isLaterStreet)!)!);
  // "I bet the turn after I opened and he called, flop K92 ...": all in one sentence.
  const dealtAt = rest.findIndex(isDealtFlop);
  const clauses = partsOf(rest.slice(0, dealtAt), ({ kind }) => kind === 'stop');
  return [
    ...after.filter(isPreflop).flat(),
    ...before.flatMap(sentence => (isAhead(sentence) ? sentence.filter(({ kind }) => !PLAY.includes(kind)) : sentence)),
    ...clauses.filter(clause => !isAhead(clause)).flat(),
    ...rest.slice(dealtAt),
    END,
    ...[...before, ...clauses].filter(part => isAhead(part) && isNew(part)).flat(),
  ];
}

const END: Token = { kind: 'stop', isWeak: false, isEnd: true };
const isEnd = (token: Token) => token.kind === 'stop' && token.isEnd === true;

const isDealtFlop = (token: Token) =>
  token.kind === 'board' || (token.kind === 'street' && token.street === 'flop' && token.told.cards.length > 0);

function streetOf(token: Token): BettingStreet | null {
  if (token.kind === 'board') return 'flop';
  if (token.kind !== 'street') return null;
  // "We see a flop" goes on from what was told.
  return token.street === 'flop' && token.isAhead && !isDealtFlop(token) ? null : token.street;
}
const isLaterStreet = (token: Token) => ![null, 'preflop'].includes(streetOf(token));

/** What somebody does, and where. The rest of a sentence is true anywhere. */
const PLAY: Token['kind'][] = ['street', 'action', 'size', 'does', 'suffers', 'checkDown', 'crowd', 'foldsTo', 'won'];

const startOfSentence = (tokens: Token[], at: number) => tokens.slice(0, at).findLastIndex(isEnd) + 1;

const sentencesIn = (tokens: Token[]) => partsOf(tokens, isEnd);

function partsOf(tokens: Token[], isLast: (token: Token) => boolean): Token[][] {
  const parts: Token[][] = [[]];
  for (const token of tokens) {
    parts.at(-1)!.push(token);
    if (isLast(token)) parts.push([]);
  }
  return parts;
}

/** Somebody acts on that street, before another one begins. */
function isPlayed(tokens: Token[], street: BettingStreet): boolean {
  const at = tokens.findLastIndex(token => streetOf(token) === street);
  const after = tokens.slice(at + 1);
  const next = after.findIndex(token => streetOf(token) !== null);
  const own = next < 0 ? after : after.slice(0, next);
  return at >= 0 && own.some(({ kind }) => kind === 'action' || kind === 'checkDown');
}
