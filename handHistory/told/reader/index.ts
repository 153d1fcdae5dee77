import { COLOURS, suitOf } from '../../../reading/cardsOf';
import { numberAt } from '../../../reading/figures';
import type { Network } from '../../../reading/network';
import { sayLines } from '../../../reading/sayLines';
import { readSigns, type Sign } from '../../../reading/signs';
import type { BettingStreet } from '../../handRecord';
import type { ToldFixes } from '../assumptions';
import type { ToldHolding, ToldLine } from '../line';
import { type LineReading, playLine } from '../playLine';
import type { ToldStake } from '../toldTable';
import { withAsides } from './asides';
import { TOLD_GRAMMAR } from './grammar';
import { lineOf, type Pointed, pointedIn } from './lineOf';
import { inOneScale } from './oneScale';

/** One way to read a text: how likely the model finds it, and the hand that comes of it. */
export type LineOption = {
  logChance: number;
  /** In words and figures, as the model says it. */
  length: number;
  /** So many figures of the text it doesn't point at. */
  figuresLeft: number;
  /** The text has big blinds, or a suit beside his cards, of which the line knows nothing, or it only hints at suits. */
  isLacking: boolean;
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
    const line = inOneScale(lineOf(codes, signs));
    const told = withAsides(line, signs, pointed);
    const played = playLine(told, options);
    const isPot = potsIn(played);
    const left = signs.flatMap(({ kind }, at) =>
      kind === 'figure' &&
      !pointed.has(at) &&
      !isTableSize(signs, at) &&
      !(isCalledPot(signs, at) && isPot(numberAt(signs, at)))
        ? [at]
        : [],
    );
    const isLeft = (street: BettingStreet) => !line.streets[street] && signs.some(({ text }) => text === street);
    return {
      logChance,
      length: codes.length,
      figuresLeft: left.length,
      isLacking:
        left.some(at => isNewInBlinds(signs, at, pointed)) ||
        hasSuitLeft(told.hero.cards, signs, pointed) ||
        hintsAtSuits(told),
      streetsLeft: (['flop', 'turn', 'river'] as const).filter(isLeft).length,
      played,
    };
  });
}

/** "A pair of fives, the red ones": a suit beside his cards of which the line knows none. */
function hasSuitLeft(held: ToldHolding | null, signs: readonly Sign[], pointed: Pointed): boolean {
  if (!held || held.cards.every(({ suit }) => suit)) return false;
  const places = [...pointed].flatMap(([at, word]) => (word === 'cards' ? at : []));
  const isSuit = (sign: Sign) => suitOf(sign) !== null || sign.text in COLOURS;
  return signs.some((sign, at) => isSuit(sign) && !pointed.has(at) && places.some(one => Math.abs(one - at) <= NEAR));
}
const NEAR = 12;

/** "I have the flush draw", "the turn completes the flush", and no suit is named. */
function hintsAtSuits({ hero, hasFlushDraw, streets: { flop, turn, river } }: ToldLine): boolean {
  const ofDraw = hasFlushDraw ? [hero.cards, flop?.suit ? null : flop] : [];
  const ofFlush = [turn, river].filter(street => street?.isFlushCard);
  return [...ofDraw, ...ofFlush].some(told => told?.cards.some(({ suit }) => !suit));
}

/** "6-max", "9 handed" */
const isTableSize = (signs: readonly Sign[], at: number) =>
  /^-?(?:max|handed)/.test(
    signs
      .slice(at + 1, at + 3)
      .map(({ text }) => text)
      .join(''),
  );

/** "Into 5.5bb", "the pot is 9.5bb", "Flop (5.5bb)". A bet of the same size is none. */
const isCalledPot = (signs: readonly Sign[], at: number) =>
  /^(?:into|\()$/.test(signs[at - 1]?.text ?? '') ||
  signs.slice(Math.max(0, at - 3), at + 4).some(({ text }) => text === 'pot');

/** Who tells a pot that the play comes to has told nothing that is left out. */
function potsIn(played: LineReading): (figure: number | null) => boolean {
  if (played.status !== 'hand') return () => false;
  const { header, actionScript } = played.record;
  const pots = actionScript.flatMap(entry =>
    entry.isNewStreet ? [] : [entry.action.pot ?? 0, entry.action.potAfter ?? 0],
  );
  const told = pots.flatMap(pot => [pot, pot / header.bb]).filter(pot => pot >= LEAST_POT);
  return figure => told.some(pot => Math.abs((figure ?? 0) / pot - 1) <= POT_ROUNDED);
}
const LEAST_POT = 4;
const POT_ROUNDED = 0.04;

/** A figure in big blinds that is no ante, and told nowhere else: a bet or a stack. */
function isNewInBlinds(signs: readonly Sign[], at: number, pointed: Pointed): boolean {
  const { text } = signs[at]!;
  const isAnte = signs.slice(Math.max(0, at - 3), at + 5).some(sign => /^antes?$/.test(sign.text));
  return /\dbbs?$/.test(text) && !isAnte && ![...pointed.keys()].some(place => signs[place]!.text === text);
}
