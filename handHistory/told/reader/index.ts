import type { BettingStreet } from '../../handRecord';
import type { ToldFixes } from '../assumptions';
import { type LineReading, playLine } from '../playLine';
import type { ToldStake } from '../toldTable';
import { withAsides } from './asides';
import { TOLD_GRAMMAR } from './grammar';
import { lineOf, pointedIn } from './lineOf';
import type { Network } from './network';
import { sayLines } from './sayLines';
import { readSigns } from './signs';

/** One way to read a text: how likely the model finds it, and the hand that comes of it. */
export type LineOption = {
  logChance: number;
  /** So many figures of the text it doesn't point at. */
  figuresLeft: number;
  /** Among them is one in big blinds, which can only be a bet or a stack. */
  hasBlindsLeft: boolean;
  /** So many streets that the text names it doesn't come to. */
  streetsLeft: number;
  played: LineReading;
};

const WAYS = 5;

/** What a text may mean, the likeliest first. */
export function readLines(
  network: Network,
  text: string,
  options: { stake?: ToldStake | null; fixes?: ToldFixes } = {},
): LineOption[] {
  const signs = readSigns(text);
  return sayLines(network, TOLD_GRAMMAR, signs, WAYS).map(({ codes, logChance }) => {
    const pointed = pointedIn(codes);
    const line = lineOf(codes, signs);
    const left = signs.filter(({ kind }, at) => kind === 'figure' && !pointed.has(at));
    const isLeft = (street: BettingStreet) => !line.streets[street] && signs.some(({ text }) => text === street);
    return {
      logChance,
      figuresLeft: left.length,
      hasBlindsLeft: left.some(({ text }) => /\dbbs?$/.test(text)),
      streetsLeft: (['flop', 'turn', 'river'] as const).filter(isLeft).length,
      played: playLine(withAsides(line, signs, pointed), options),
    };
  });
}
