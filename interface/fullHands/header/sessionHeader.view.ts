/*
 * Works out what the session header prints, as plain functions without React. One builds the title
 * and facts from the config, the hand and the actions shown so far; the other sums up the
 * completed analyses and prepares the score bars. Missing values become null or are left out, so
 * that the components needn't check the raw data.
 */
import type { DrillPlaySessionConfig } from '../../../bridge/service';
import { getConceptName } from '../../../drills/concepts';
import { chipsPerBb, heroIndexOf } from '../../../drills/liveBetting';
import { bySign } from '../../../figures/rounding';
import { mean, sumOf } from '../../../figures/sums';
import type { ActionScriptEntry } from '../../../handHistory/handRecord';
import { drilledConcepts } from '../../drillPlay/drilledConcepts';
import type { CompletedAnalysis, DrillHand } from '../../drillPlay/drillTable';
import { finite } from '../../drillPlay/grading/analysisQueue';
import { formatSignedNumber } from '../../kit/figures';

/** What is drilled, and the facts of the hand in play as far as it is shown. */
export function sessionHeaderView(
  config: DrillPlaySessionConfig | null,
  hand: DrillHand | null,
  shown: readonly ActionScriptEntry[] = [],
) {
  const { format, potType } = config ?? {};
  const names = drilledConcepts(config ?? {})
    .map(getConceptName)
    .filter(Boolean);
  // Null without a hand. The facts below drop it then, as they do a depth that rounds to 0 or
  // less.
  const depthBb = hand && Math.round(depthOf(hand, shown));
  return {
    title: names.length > 1 ? `${names.length} concepts` : (names[0] ?? 'Full-hand session'),
    facts: [
      (hand?.info?.potType ?? potType ?? 'SRP').toUpperCase(),
      format && format.toUpperCase() !== 'ALL' && format.toUpperCase(),
      depthBb && depthBb > 0 && `${depthBb}bb`,
      names.length > 1 && conceptsLabel(names),
    ].filter(fact => !!fact) as string[],
  };
}

const SHOWN_NAMES = 2;

/** "Facing C-Bet (Blind) · Double Barrel +3" */
function conceptsLabel(names: readonly string[]): string {
  // Five names give 3, so "+3" follows the first two. With two names it is 0 and nothing is added.
  const more = names.length - SHOWN_NAMES;
  return names.slice(0, SHOWN_NAMES).join(' · ') + (more > 0 ? ` +${more}` : '');
}

/** What whoever acted last has left, before that the hero's stack. */
function depthOf(hand: DrillHand, shown: readonly ActionScriptEntry[]): number {
  // Entries that open a street carry no action, and an action may lack a usable stack, so the
  // search goes back past both.
  const last = shown.findLast(entry => !entry.isNewStreet && Number.isFinite(entry.action.chipsAfter));
  if (last && !last.isNewStreet) return last.action.chipsAfter / chipsPerBb(hand);
  // Takes the first seat when the hero's index is negative.
  const hero = hand.playerChips?.[Math.max(0, heroIndexOf(hand))];
  return hero?.bb ?? (hero?.chips || 100) / chipsPerBb(hand);
}

/**
 * Sixteen bars of 3px with 15 gaps of 3px take 93px, which fits the 94px that the header gives the
 * chart.
 */
const CHARTED = 16;

/** How the session goes. Null figures are shown as a dash. */
export function sessionStatsView(completed: readonly CompletedAnalysis[]) {
  // A hand without a score is left out, so it doesn't pull the mean down. In the net sum a missing
  // figure counts as 0.
  const scores = completed.flatMap(({ handScore }) => finite(handScore) ?? []);
  const netBb = sumOf(completed, ({ evDeltaBB }) => finite(evDeltaBB) ?? 0);
  return {
    net: completed.length > 0 ? `${formatSignedNumber(netBb, 1)}bb` : null,
    netTone: bySign(netBb, 1, ['text-[#f87171]', 'text-text-2', 'text-good']),
    accuracy: scores.length > 0 ? mean(scores) : null,
    /** Oldest first. */
    bars: completed
      .toSorted((a, b) => (a.completedAt ?? 0) - (b.completedAt ?? 0))
      .slice(-CHARTED)
      .map(({ handId, handScore }) => {
        const score = finite(handScore);
        // A score of 75 gives 12px. A missing one is drawn at half height, 8px, in the neutral
        // colour, and the floor of 3px keeps a score near 0 visible.
        return { handId, score, heightPx: Math.min(16, Math.max(3, ((score ?? 50) / 100) * 16)) };
      }),
  };
}

/**
 * Both limits belong to the better colour: 80 is green, 60 is orange.
 */
export function scoreColor(score: number | null): string {
  if (score === null) return 'rgb(255 255 255 / 65%)';
  return score >= 80 ? '#4bde80' : score >= 60 ? '#ee7b30' : '#f87171';
}
