/*
 * Cuts a full hand analysis down to the fields that the record keeps. `comboProfileOf` copies
 * named fields group by group with `pick`, splits the list of flush draws into a direct and a
 * backdoor one, and rounds the percentile. Nothing about the hand is worked out anew here.
 */
import { roundTo } from '../../figures/rounding';
import type { HandAnalysis } from '../../poker/handAnalysis';
import type { Kicker } from '../../poker/pairAnalysis';

/** What the hero's hand is on the board, apart from any solve. */
export type ComboProfile = {
  made: Pick<HandAnalysis['made'], 'category' | 'subtype' | 'description' | 'isNuts'>;
  pair: Pick<
    HandAnalysis['pair'],
    'pocketPair' | 'matchedBoardRanks' | 'kind' | 'pairedRankLabel' | 'boardPosition'
  > & { kicker: Pick<Kicker, 'rankLabel' | 'class' | 'nutRank'> | null };
  highCard: Pick<HandAnalysis['highCard'], 'overcardCount' | 'overcardRankLabels' | 'holeHighRankLabel'>;
  draws: Pick<HandAnalysis['draws'], 'labels' | 'isComboDraw' | 'immediateOutCount'> & {
    straightDraw: { type: string; outCount: number; completionRankLabels: string[] } | null;
    flushDraw: { type: string; label: string; outCount: number } | null;
    backdoorFlushDraw: { label: string; nutRank: number; runnerRunnerCombinationCount: number } | null;
    backdoorStraightDraw: { cardCombinationCount: number } | null;
  };
  /**
   * `percentile` is rounded to four decimals, so 0.87654 is kept as 0.8765; the other two are
   * taken over as they are.
   */
  relative: { percentile: number; isNuts: boolean; rankClassFromNuts: number };
  contribution: { usedHoleCardCount: number; boardPlays: boolean };
};

/**
 * Needs an analysis whose `relative` is filled in: it is read with `!`, so a null there throws.
 */
export function comboProfileOf({ made, pair, highCard, draws, relative, contribution }: HandAnalysis): ComboProfile {
  const { straightDraw, backdoorStraightDraw } = draws;
  // `flushDraws` can mix both types, and the first of each is taken. `find` gives undefined where
  // there is none, which is turned into null further down to fit the type.
  const flushDraw = draws.flushDraws.find(({ type }) => type === 'flush_draw');
  const backdoor = draws.flushDraws.find(({ type }) => type === 'backdoor_flush_draw');
  const { kicker } = pair;
  return {
    made: pick(made, 'category', 'subtype', 'description', 'isNuts'),
    pair: {
      ...pick(pair, 'pocketPair', 'matchedBoardRanks', 'kind', 'pairedRankLabel', 'boardPosition'),
      kicker: kicker && pick(kicker, 'rankLabel', 'class', 'nutRank'),
    },
    highCard: pick(highCard, 'overcardCount', 'overcardRankLabels', 'holeHighRankLabel'),
    draws: {
      ...pick(draws, 'labels', 'isComboDraw', 'immediateOutCount'),
      straightDraw: straightDraw && pick(straightDraw, 'type', 'outCount', 'completionRankLabels'),
      flushDraw: flushDraw ? pick(flushDraw, 'type', 'label', 'outCount') : null,
      backdoorFlushDraw: backdoor ? pick(backdoor, 'label', 'nutRank', 'runnerRunnerCombinationCount') : null,
      backdoorStraightDraw: backdoorStraightDraw && pick(backdoorStraightDraw, 'cardCombinationCount'),
    },
    relative: {
      percentile: roundTo(relative!.percentile, 4),
      ...pick(relative!, 'isNuts', 'rankClassFromNuts'),
    },
    contribution: pick(contribution, 'usedHoleCardCount', 'boardPlays'),
  };
}

/**
 * Copies one level deep: arrays such as `labels` stay shared with the analysis, so changing them
 * in the profile changes them there too. The cast restores the key types that `Object.fromEntries`
 * loses.
 */
const pick = <Whole extends object, Key extends keyof Whole>(whole: Whole, ...keys: Key[]) =>
  Object.fromEntries(keys.map(key => [key, whole[key]])) as Pick<Whole, Key>;
