import type { BettingStreet } from '../../handRecord';
import type { ToldFixes } from '../assumptions';
import { type LineReading, playLine } from '../playLine';
import type { ToldStake } from '../toldTable';
import { withAsides } from './asides';
import { TOLD_GRAMMAR } from './grammar';
import { lineOf, type Pointed, pointedIn } from './lineOf';
import type { Network } from './network';
import { sayLines } from './sayLines';
import { readSigns, type Sign } from './signs';

/** One way to read a text: how likely the model finds it, and the hand that comes of it. */
export type LineOption = {
  logChance: number;
  /** So many figures of the text it doesn't point at. */
  figuresLeft: number;
  /** Among them is one in big blinds that is no ante, and told nowhere else: a bet or a stack. */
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
    const left = signs.flatMap(({ kind }, at) => (kind === 'figure' && !pointed.has(at) ? [at] : []));
    const isLeft = (street: BettingStreet) => !line.streets[street] && signs.some(({ text }) => text === street);
    return {
      logChance,
      figuresLeft: left.length,
      hasBlindsLeft: left.some(at => isNewInBlinds(signs, at, pointed)),
      streetsLeft: (['flop', 'turn', 'river'] as const).filter(isLeft).length,
      played: playLine(withAsides(line, signs, pointed), options),
    };
  });
}

function isNewInBlinds(signs: readonly Sign[], at: number, pointed: Pointed): boolean {
  const { text } = signs[at]!;
  const isAnte = signs.slice(Math.max(0, at - 3), at + 5).some(sign => /^antes?$/.test(sign.text));
  return /\dbbs?$/.test(text) && !isAnte && ![...pointed.keys()].some(place => signs[place]!.text === text);
}
