import type { BettingStreet } from '../handRecord';
import { readBoard, readCards, readStreet } from './dealtWords';
import type { ToldAction, ToldHolding, ToldSeat, ToldSize, ToldStreet } from './toldHand';
import { WORD_RULES } from './wordRules';

/** A word or a few that mean something for a hand. Everything else is left out. */
export type Token =
  /** `isWeak`: "and", behind which the same player goes on unless another is named. */
  /** `isBackwards`: "after", behind which stands what came before. */
  | { kind: 'stop'; isWeak: boolean; isEnd?: boolean; isBackwards?: boolean }
  /** `isAhead`: "to the flop", which says nothing about the words before it. */
  | { kind: 'street'; street: BettingStreet; told: ToldStreet; isAhead: boolean }
  | { kind: 'board'; told: ToldStreet[] }
  /** `name`: "the fish", who may be another than "the reg". */
  | { kind: 'player'; player: 'hero' | 'villain' | 'both'; name?: string /** "The limper" */; did?: ToldAction }
  /** "In front of me": others did what was told. */
  | { kind: 'ahead' }
  /** "the BTN, who raises" */
  | { kind: 'who' }
  /** "It folds to": the seat behind it is the next to act. */
  | { kind: 'foldsTo'; isEverybody: boolean }
  /** `isOwner`: "the CO's bet" */
  | { kind: 'seat'; seat: ToldSeat; isOwner: boolean }
  /** What follows is named, not done: "his bet", "a raise". Null says nothing about who did it. */
  | { kind: 'owner'; player: 'hero' | 'villain' | null }
  | { kind: 'the' }
  /** "from", "on": a seat follows. */
  | { kind: 'place'; isFrom: boolean }
  | { kind: 'versus' }
  /** "fires a bet", "puts in a raise": he does what is named. */
  | { kind: 'does' }
  /** "gets called by" */
  | { kind: 'suffers' }
  | { kind: 'by' }
  | { kind: 'action'; action: ToldAction; isAllIn: boolean; isFromCheck?: boolean; size?: ToldSize; level?: number }
  /** All streets that are left are checked. */
  | { kind: 'checkDown' }
  /** "Three callers" */
  | { kind: 'crowd'; action: 'call' | 'limp'; count: number }
  | { kind: 'size'; size: ToldSize }
  | { kind: 'holding'; holding: ToldHolding }
  | { kind: 'won'; isWon: boolean | null };

export function tokensOf(untrimmed: string): Token[] {
  const text = untrimmed.trim();
  const tokens: Token[] = [];
  let at = 0;
  const readWord = (): { token: Token | null; end: number } => {
    for (const [pattern, read] of WORD_RULES) {
      pattern.lastIndex = at;
      const match = pattern.exec(text);
      if (match) return { token: read(match, tokens.at(-1)), end: at + match[0].length };
    }
    WORD.lastIndex = at;
    return { token: null, end: at + (WORD.exec(text)?.[0].length ?? 1) };
  };
  while (at < text.length) {
    const { token, end } = readStreet(text, at) ?? readBoard(text, at) ?? readCards(text, at, tokens) ?? readWord();
    if (token) tokens.push(token);
    BLANKS.lastIndex = end;
    at = end + BLANKS.exec(text)![0].length;
  }
  return tokens;
}

const BLANKS = /[^\S\n]*/y;
const WORD = /[\p{L}\d'’]+/uy;
