/*
 * Turns hands into the flat rows that the list draws. A stored hand goes through `storedRow`, and
 * while it is studied `listedRow` lays the live values over the result. A hand that the list
 * doesn't have yet is built by `nowRow` from the live summary alone. Both ways end in the same
 * shape, so what draws a row needn't know where it came from.
 */
import type { AnalyzedHandEntry } from '../../../bridge/service';
import type { HoleCards } from '../../../handHistory/parsedHand';
import { lossOfHand } from '../../../study/lossOfHand';
import { gradedShareOf } from '../../../study/mistakeSummary';
import { toEpochMs } from '../../sessions/sessionFormats';
import type { LiveHandSummary } from '../flow/liveHand';
import { formatAnalyzedAge, isTournamentText, positionLabel, potTypeShortLabel, stackLabel } from './handLabels';
import { positionOf, scoreOf } from './listedHands';
import { analysisRowStatus, liveStageRowStatus } from './rowStatus';

/**
 * Taken from what `storedRow` returns, so a field added there must be given by `nowRow` too. The
 * casts on `handId` and `cards` widen the type for live hands, whose id may be null and whose
 * cards may be missing.
 */
export type HandRowView = ReturnType<typeof storedRow>;

/** The row of a listed hand. `live` is what is known of it beyond that, while it is studied. */
export function listedRow(hand: AnalyzedHandEntry, live: LiveHandSummary | null, nowMs: number): HandRowView {
  // The order of the spreads matters: the live parts replace the stored status and the empty live
  // fields. The stored score stays until a live one is there, so 72 with a live null remains 72,
  // while a live 0 wins.
  const row = storedRow(hand, live, nowMs);
  return live ? { ...row, ...liveParts(live, nowMs), score: live.handScore ?? row.score } : row;
}

/**
 * `live` serves only the title here, as a fallback when there is no headline. `mistakes` is null
 * where the analysis has no such list, which keeps "not known" apart from "none", while
 * `inaccuracies` falls back to 0.
 */
function storedRow(hand: AnalyzedHandEntry, live: LiveHandSummary | null, nowMs: number) {
  const { preflopSummary, info, header, analysis, nlInput, createdAt, isDecisionPoint = false } = hand;
  return {
    handId: hand._id as string | null,
    cards: (preflopSummary?.cards ?? {}) as Partial<HoleCards>,
    chips: chipsOf(positionOf(hand), info?.potType, header?.gametype),
    stack: stackLabel(info?.effStack),
    when: formatAnalyzedAge(toEpochMs(createdAt), nowMs),
    title: analysis?.headline || live?.line || nlInput?.originalDescription || 'Hand',
    isDecisionPoint,
    status: analysisRowStatus(hand),
    score: scoreOf(hand),
    mistakes: analysis?.mistakes?.length ?? null,
    inaccuracies: analysis?.inaccuracies?.length ?? 0,
    ...gradedShareOf(analysis ?? {}),
    lossBb: lossOfHand(analysis),
    ...NOT_LIVE,
  };
}

/** The row of the hand that is studied now, as long as the list doesn't have it. */
export function nowRow(live: LiveHandSummary, nowMs: number): HandRowView {
  const { cards, heroPos, potType, gameType, effStack, headline, line, description } = live;
  return {
    handId: live.handId,
    cards: cards ?? {},
    chips: chipsOf(positionLabel(heroPos), potType, gameType),
    stack: stackLabel(effStack),
    when: 'Now',
    title: headline || line || description || 'New hand',
    isDecisionPoint: false,
    score: live.handScore,
    mistakes: live.mistakes,
    inaccuracies: live.inaccuracies,
    gradedDecisions: live.gradedDecisions,
    decisions: live.decisions,
    preflopMistakes: live.preflopMistakes,
    lossBb: live.lossBb,
    ...liveParts(live, nowMs),
  };
}

/**
 * Gives a stored row the same live fields as a studied one, all null.
 */
const NOT_LIVE: Pick<LiveHandSummary, 'streets'> & {
  soFar: LiveHandSummary['soFar'] | null;
  played: string[] | null;
} = { soFar: null, streets: null, played: null };

function liveParts({ stage, soFar, streets, streetsPlayed }: LiveHandSummary, nowMs: number) {
  // While solving or grading, streets not known yet become an empty object. Null thus means that
  // the hand is in neither of these stages.
  const isSolved = stage?.key === 'solving' || stage?.key === 'grading';
  return {
    status: liveStageRowStatus(stage, nowMs),
    soFar,
    streets: isSolved ? (streets ?? {}) : null,
    played: streetsPlayed,
  };
}

/**
 * Keeps the order position, pot type, tournament mark, and leaves out what is unknown. With no
 * position or pot type, a tournament hand has just "MTT".
 */
const chipsOf = (position: string | null, potType: string | null | undefined, gameType: string | null | undefined) =>
  [position, potTypeShortLabel(potType), isTournamentText(gameType) ? 'MTT' : null].filter(chip => chip !== null);
