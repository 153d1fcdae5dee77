import spotTypes from '../../classification/data/spotTypes.json';
import { VOV_ACTION } from '../../classification/dimensions';
import type { SpotStreet } from '../../classification/spotIds';
import miningFacingSpot from './data/miningFacingSpot.json';
import { type ExploitConfidence, judgeFolds, sizeBucketMidpoint } from './foldRates';

/**
 * A line is what a player did street by street, written as spot type and action of each decision: "1:5>20:4>50:4" opens, bets
 * the flop and bets the turn again. After some of them the others give up more often than the last bet needs to pay.
 */
export type HotSpotLine = {
  /** Without the decision before the flop that begins the line. */
  steps: { spotTypeId: number; spotLabel: string; actionId: number; actionLabel: string }[];
  lineKey: string;
  /** How often the players who face the last bet fold, in percent. */
  terminalFoldRate: number;
  terminalFoldRateWilsonLow: number;
  breakEvenPct: number;
  foldExcess: number;
  totalOccurrences: number;
  terminalTrials: number;
  exploitScore: number;
  confidenceLevel: ExploitConfidence;
  headline: string;
  detail: string;
};

type LineStep = { spotTypeId: number; actionId: number };

/** How often this step followed a line. */
export type LineStepCount = LineStep & { parentPrefix: string; count: number };

export type FrequentLine = LineStepCount & { steps: LineStep[]; lineKey: string };

/** The last bet of a line, and the spot in which the others answer it. */
export type LineBet = { parentPrefix: string; spotTypeId: number; facingSpotTypeId: number };

/** How they answered. */
export type LineBetAnswers = LineBet & {
  trials: number;
  folds: number;
  avgPotBb: number;
  modalSizeBucketId: number | null;
};

/** How rare a line may be, and how far the search goes. */
export type MiningThresholds = {
  /** The least decisions of a step, and their least share of those of the line before it, in percent. */
  minSupportAbs: number;
  minSupportPct: number;
  /** The most steps after the flop is dealt. */
  maxDepth: number;
  /** Only so many lines of each length go on. */
  beamWidth: number;
  minFoldTrials: number;
};

/** One player has few decisions in all. Else the more there are, the more of them a line must have. */
export function miningThresholds(totalDecisions: number, isOnePlayer: boolean): MiningThresholds {
  if (isOnePlayer) return { minSupportAbs: 3, minSupportPct: 0.5, maxDepth: 2, beamWidth: 100, minFoldTrials: 3 };
  if (totalDecisions < 100_000)
    return { minSupportAbs: 15, minSupportPct: 1, maxDepth: 2, beamWidth: 200, minFoldTrials: 10 };
  if (totalDecisions < 1_000_000)
    return { minSupportAbs: 30, minSupportPct: 2, maxDepth: 3, beamWidth: 300, minFoldTrials: 20 };
  return { minSupportAbs: 50, minSupportPct: 3, maxDepth: 3, beamWidth: 500, minFoldTrials: 30 };
}

/** The lines that end in a bet which others answer, street by street, the most frequent first. */
export function findBettingLines(stepCounts: LineStepCount[], thresholds: MiningThresholds): FrequentLine[] {
  const { minSupportAbs, minSupportPct, maxDepth, beamWidth } = thresholds;
  const mostFrequent = (lines: FrequentLine[]) => lines.sort((a, b) => b.count - a.count).slice(0, beamWidth);

  const lines: FrequentLine[] = [];
  let beam = mostFrequent(
    stepCounts
      .filter(step => !step.parentPrefix.includes('>') && step.count >= minSupportAbs)
      .map(step => after([], step)),
  );
  for (let depth = 2; depth <= maxDepth; depth++) {
    // A fold ends the line.
    const parents = new Map(beam.filter(line => line.actionId !== VOV_ACTION.FOLD).map(line => [line.lineKey, line]));
    beam = mostFrequent(
      stepCounts.flatMap(step => {
        const parent = parents.get(step.parentPrefix);
        const isFrequent =
          parent && step.count >= Math.max(minSupportAbs, Math.floor((parent.count * minSupportPct) / 100));
        return isFrequent ? [after(parent.steps, step)] : [];
      }),
    );
    lines.push(...beam);
  }
  return lines.filter(line => lineBetOf(line));
}

function after(steps: LineStep[], step: LineStepCount): FrequentLine {
  const { parentPrefix, spotTypeId, actionId } = step;
  return { ...step, steps: [...steps, { spotTypeId, actionId }], lineKey: `${parentPrefix}>${spotTypeId}:${actionId}` };
}

const FACING_SPOTS = new Map(Object.entries(miningFacingSpot).map(([spot, facing]) => [Number(spot), facing]));

/** Null for a line that doesn't end in a bet, and for one whose bet is never judged, such as a check-raise. */
export function lineBetOf({ parentPrefix, spotTypeId, actionId }: LineStepCount): LineBet | null {
  const facingSpotTypeId = FACING_SPOTS.get(spotTypeId);
  if (!facingSpotTypeId || actionId < VOV_ACTION.BET) return null;
  return { parentPrefix, spotTypeId, facingSpotTypeId };
}

/** The size of a bet whose usual size is not known. */
const DEFAULT_SIZE_PCT = 66;
const MOST_LINES = 20;

/** The lines whose last bet pays best. */
export function rankHotSpotLines(
  lines: FrequentLine[],
  answers: LineBetAnswers[],
  { minFoldTrials }: MiningThresholds,
): HotSpotLine[] {
  const keyOf = ({ parentPrefix, spotTypeId }: LineStepCount | LineBet) => `${parentPrefix} ${spotTypeId}`;
  const answersTo = new Map(answers.filter(({ trials }) => trials >= minFoldTrials).map(bet => [keyOf(bet), bet]));
  return lines
    .flatMap(line => hotSpotLine(line, answersTo.get(keyOf(line))) ?? [])
    .sort((a, b) => b.exploitScore - a.exploitScore)
    .slice(0, MOST_LINES);
}

function hotSpotLine(line: FrequentLine, answers: LineBetAnswers | undefined): HotSpotLine | null {
  if (!answers) return null;
  const { trials, folds, avgPotBb, modalSizeBucketId } = answers;
  const sizePct = sizeBucketMidpoint(modalSizeBucketId) || DEFAULT_SIZE_PCT;
  const judgement = judgeFolds(folds, trials, sizePct, SPOTS.get(line.spotTypeId)!.street as SpotStreet);
  if (!judgement) return null;

  const { wilsonLowPct, breakEvenPct, excessPct, exploitScore, confidenceLevel } = judgement;
  const terminalFoldRate = (folds / trials) * 100;
  const steps = line.steps.map(({ spotTypeId, actionId }) => ({
    spotTypeId,
    spotLabel: SPOTS.get(spotTypeId)!.label,
    actionId,
    actionLabel: ACTION_LABELS[actionId]!,
  }));
  const story = steps.map(step => `${step.actionLabel.toLowerCase()} at ${spotWords(step.spotLabel)}`).join(' -> ');
  return {
    steps,
    lineKey: line.lineKey,
    terminalFoldRate,
    terminalFoldRateWilsonLow: wilsonLowPct,
    breakEvenPct,
    foldExcess: excessPct,
    totalOccurrences: line.count,
    terminalTrials: trials,
    exploitScore,
    confidenceLevel,
    headline: `${story}: ${terminalFoldRate.toFixed()}% fold (${breakEvenPct.toFixed()}% BE)`,
    detail:
      `Wilson 90% lower bound: ${wilsonLowPct.toFixed(1)}%. Excess: +${excessPct.toFixed(1)}pp. ` +
      `Score: ${exploitScore.toFixed()} (n=${trials}). Avg pot: ${avgPotBb.toFixed(1)}bb.`,
  };
}

const SPOTS = new Map(spotTypes.map(spot => [spot.id, spot]));
const ACTION_LABELS = Object.keys(VOV_ACTION);

/** "TURN_BARREL_OPP_HU" is "barrel opp". */
const spotWords = (label: string) =>
  label
    .replace(/^(PREFLOP|FLOP|TURN|RIVER)_|_(HU|MW)$/g, '')
    .replaceAll('_', ' ')
    .toLowerCase();
