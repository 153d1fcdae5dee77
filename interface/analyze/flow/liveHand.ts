/*
 * Condenses the told hand into one row for the list while its study goes on. It reads the told
 * hand and not the opened one, so the row stays the same when a listed hand covers the screen.
 * There is no row without a study.
 */
import type { HoleCards } from '../../../handHistory/parsedHand';
import { lossOfHand } from '../../../study/lossOfHand';
import { gradedShareOf } from '../../../study/mistakeSummary';
import { keepEqual } from '../../kit/keepEqual';
import { studyStage, summarizeStudyGrades } from '../../studyRuns';
import { useHandFlow } from './handFlow';
import type { ToldHand } from './toldHand';

/** The hand that is being studied, as the list of analysed hands shows it. */
export type LiveHandSummary = NonNullable<ReturnType<typeof summarize>>;

export const useLiveHand = () => useHandFlow(({ told }) => liveHandOf(told));

let last: LiveHandSummary | null = null;
/** The same object as before while nothing in it has changed. */
function liveHandOf(told: ToldHand): LiveHandSummary | null {
  // summarize builds a new object on each call, which the store would take for a change. The last
  // row is kept for the module, so all users share it.
  last = keepEqual(last, summarize(told));
  return last;
}

function summarize({ study, hand, analysis, parsedHand, text }: ToldHand) {
  if (!study) return null;
  // Until then grades are held back: an analysis with a handScore of 80 but no scoredAt gives null
  // for score and mistakes, and 0 for inaccuracies and lossBb.
  const isScored = study.scoredAt !== undefined;
  const cards: Partial<HoleCards> | null = hand?.preflopSummary?.cards ?? parsedHand?.heroCards ?? null;
  return {
    handId: study.handId ?? null,
    cards,
    heroPos: hand?.info?.heroPos || parsedHand?.heroPos || null,
    effStack: hand?.info?.effStack ?? null,
    gameType: hand?.header?.gametype ?? null,
    line: study.spot?.line ?? null,
    headline: analysis?.headline ?? null,
    handScore: isScored ? (analysis?.handScore ?? null) : null,
    mistakes: isScored ? (analysis?.mistakes?.length ?? null) : null,
    inaccuracies: isScored ? (analysis?.inaccuracies?.length ?? 0) : 0,
    ...gradedShareOf((isScored && analysis) || {}),
    lossBb: isScored ? lossOfHand(analysis) : 0,
    description: text,
    stage: studyStage(study, analysis),
    potType: study.spot?.potType ?? hand?.info?.potType ?? null,
    streets: study.streets?.streets ?? null,
    streetsPlayed: study.spot?.streets ?? null,
    soFar: summarizeStudyGrades(study.grades),
  };
}
