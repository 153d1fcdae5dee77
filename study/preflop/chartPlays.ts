import type { ActionKind } from '../../poker/actionCodes';
import { eitherOf } from '../../words/forms';
import type { ChartFamily, ChartPlay, ChartReading } from './chartReading';

export type PreflopPlay = 'raise' | 'call' | '3-bet' | '4-bet' | '5-bet';

const RAISE_NAMES: Record<ChartFamily, PreflopPlay> = { rfi: 'raise', open: '3-bet', '3bet': '4-bet', '4bet': '5-bet' };
export const playName = (family: ChartFamily, play: ChartPlay) => (play === 'call' ? 'call' : RAISE_NAMES[family]);

/** How a starting hand is played: everything that it does, the most frequent first, in percent. */
export type PlayedMix = { play: PreflopPlay | 'fold'; percent: number }[];

export function playedMix({ spot, hands }: Pick<ChartReading, 'spot' | 'hands'>, handClass: string): PlayedMix {
  const { raise, call } = hands[handClass]!;
  const [raisePercent, callPercent] = [Math.round(raise * 100), Math.round(call * 100)];
  const all: PlayedMix = [
    { play: 'call', percent: callPercent },
    { play: playName(spot.family, 'raise'), percent: raisePercent },
    { play: 'fold', percent: 100 - raisePercent - callPercent },
  ];
  return all.filter(({ percent }) => percent > 0).sort((a, b) => b.percent - a.percent);
}

/** A play that is chosen less often is one of several. */
const CLEAR_ABOVE_PERCENT = 60;

/** The one judgement whether a hand has a clear play. */
export const isClear = ([first]: PlayedMix) => first!.percent > CLEAR_ABOVE_PERCENT;

/** What a player is advised to do: the clear play, or all of them where none is. */
const advisedIn = (mix: PlayedMix) => (isClear(mix) ? mix.slice(0, 1) : mix).map(({ play }) => play);
export const advisedPlays = (mix: PlayedMix) =>
  advisedIn(mix).map((play): ActionKind => (play === 'call' || play === 'fold' ? play : 'raise'));
/** "3-bet", "fold, call or 3-bet" */
export const adviceWords = (mix: PlayedMix) => eitherOf(advisedIn(mix));

/** "call 75%, fold 25%" */
export const mixWords = (mix: PlayedMix) => mix.map(({ play, percent }) => `${play} ${percent}%`).join(', ');
