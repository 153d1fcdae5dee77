import type { Token } from './tokens';

/**
 * Puts what was told out of order where it happened. Players begin with what the hand is about, "Tough river spot", and come back to
 * the play before the flop.
 */
export function inOrder(tokens: Token[]): Token[] {
  const flopAt = tokens.findIndex(isDealtFlop);
  if (flopAt < 0) return tokens;
  const preflopAt = tokens.findIndex(
    (token, at) => at > flopAt && streetOf(token) === 'preflop' && isStart(tokens, at),
  );
  if (preflopAt > 0) {
    const [before, sentence, after] = cutAround(tokens, preflopAt);
    return inOrder([...sentence, END, ...before, ...after]);
  }

  const early = tokens.findIndex(token => streetOf(token) !== null && streetOf(token) !== 'preflop');
  if (early === flopAt) return tokens;
  const [before, sentence, after] = cutAround(tokens, early);
  if (sentence.some(isDealtFlop)) return inOrder(tokens.toSpliced(early, 1));
  const rest = [...before, ...sentence.filter(({ kind }) => !PLAY.includes(kind)), ...after];
  return inOrder(isPlayed(rest, streetOf(tokens[early]!)!) ? rest : [...rest, END, ...sentence]);
}

const END: Token = { kind: 'stop', isWeak: false, isEnd: true };
const isEnd = (token: Token | undefined) => token?.kind === 'stop' && token.isEnd === true;
const isStart = (tokens: Token[], at: number) => at === 0 || isEnd(tokens[at - 1]);

const isDealtFlop = (token: Token) =>
  token.kind === 'board' || (token.kind === 'street' && token.street === 'flop' && token.told.cards.length > 0);
/** "We see a flop" goes on from what was told. */
const streetOf = (token: Token) =>
  token.kind === 'board'
    ? 'flop'
    : token.kind === 'street' && !(token.isAhead && token.told.cards.length === 0 && token.street === 'flop')
      ? token.street
      : null;

/** What somebody does, and where. The rest of a sentence is true anywhere. */
const PLAY: Token['kind'][] = ['street', 'action', 'size', 'does', 'suffers', 'checkDown', 'crowd', 'foldsTo', 'won'];

/** What stands before a sentence, the sentence itself, and what stands behind it. */
function cutAround(tokens: Token[], at: number): [Token[], Token[], Token[]] {
  const start = tokens.slice(0, at).findLastIndex(isEnd) + 1;
  const length = tokens.slice(at).findIndex(isEnd);
  const end = length < 0 ? tokens.length : at + length + 1;
  return [tokens.slice(0, start), tokens.slice(start, end), tokens.slice(end)];
}

function isPlayed(tokens: Token[], street: string): boolean {
  const after = tokens.slice(tokens.findLastIndex(token => streetOf(token) === street) + 1);
  const next = after.findIndex(token => streetOf(token) !== null);
  const own = next < 0 ? after : after.slice(0, next);
  return after.length < tokens.length && own.some(({ kind }) => kind === 'action' || kind === 'checkDown');
}
