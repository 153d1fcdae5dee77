import type { HandAnalysis, StudyDecision } from '../../bridge/service';
import { seatName } from '../../handHistory/positions';
import { actionKindOf, type Play, playOf } from '../../poker/actionCodes';
import { playName } from '../../study/playWords';
import type { StoredHand } from './handStorage';

/** What the look back on a session needs of one hand. */
export type ReviewedHand = {
  handId: string;
  index: number;
  /** "AhKd". Empty when the hero's cards are unknown. */
  cards: string;
  seat: string;
  potType: string;
  heroWonBb: number;
  /** "20:15" */
  time: string | null;
  /** Null when no decision could be graded. */
  score: number | null;
  skipReason: HandAnalysis['meta']['solverSkipReason'];
  headline: string | null;
  decisions: ReviewedDecision[];
};

/** A graded decision. */
export type ReviewedDecision = {
  /** "river" */
  street: string;
  isFacingBet: boolean;
  /** The bet answers one of the player's own. */
  isFacingRaise: boolean;
  /** What the hand's headline calls the play, too: an all-in is also a bet or a raise. */
  name: string;
  played: Play;
  best: Play;
  /** What was or should have been a bet or a raise of the whole stack. */
  allIn?: { played: boolean; best: boolean };
  label: NonNullable<StudyDecision['label']>;
  lossBb: number;
  /** In percent of the pot. */
  lossPct: number;
};

export function reviewedHand({ id, indexInCollection, record, analysis }: StoredHand): ReviewedHand {
  const { preflopSummary, info, header } = record;
  const { cards, pos } = preflopSummary;
  const decisions = analysis ? reviewedDecisions(analysis) : [];
  return {
    handId: id,
    index: indexInCollection,
    cards: cards ? cards.card1 + cards.card2 : '',
    seat: pos ? seatName(pos) : '',
    potType: info.potType,
    heroWonBb: info.heroWinningBB,
    time: header.timestamp === null ? null : timeOfDay(new Date(header.timestamp)),
    score: decisions.length > 0 ? (analysis?.studySummary?.score ?? null) : null,
    skipReason: analysis?.meta.solverSkipReason ?? null,
    headline: analysis?.headline ?? null,
    decisions,
  };
}

function reviewedDecisions({ studyDecisions, snapshots, mistakes, inaccuracies }: HandAnalysis): ReviewedDecision[] {
  return studyDecisions.flatMap((decision, snapshotIndex) => {
    const { street, playedActionId, bestActionId, label, evLossBb = 0 } = decision;
    if (!playedActionId || !bestActionId || !label) return [];
    const { isFacingBet } = snapshots[snapshotIndex]!.snapshotInput.potOdds;
    const hasBet = studyDecisions
      .slice(0, snapshotIndex)
      .some(earlier => earlier.street === street && /^(bet|raise)/.test(earlier.played));
    const misstep = [...mistakes, ...inaccuracies].find(one => one.snapshotIndex === snapshotIndex);
    return {
      street,
      isFacingBet,
      isFacingRaise: isFacingBet && hasBet,
      name: playName(decision.played),
      played: playOf(playedActionId, isFacingBet),
      best: playOf(bestActionId, isFacingBet),
      allIn: { played: isAllIn(playedActionId), best: isAllIn(bestActionId) },
      label,
      lossBb: evLossBb,
      lossPct: misstep?.severity ?? 0,
    };
  });
}

const isAllIn = (code: string) => actionKindOf(code) === 'all-in';

const timeOfDay = (date: Date) =>
  [date.getHours(), date.getMinutes()].map(part => String(part).padStart(2, '0')).join(':');
