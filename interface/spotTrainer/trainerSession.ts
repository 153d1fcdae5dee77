/*
 * Keeps the session as a plain value: an answer yields a new session, and session and wishes
 * together yield the next query. The trainer compares the JSON text of two queries to see whether
 * a spot fetched ahead still fits, so equal input must give the same keys in the same order.
 */
import type { NextSpotQuery } from '../../bridge/service';
import type { DrillSpot, SizingResult } from '../../drills/drillSpot';
import { boardKeyOf } from '../../drills/grading';
import type { SpotGrade } from '../../drills/verdict';

/** What the player has answered since he opened the trainer. */
export type TrainerSession = {
  sessionId: string;
  total: number;
  correct: number;
  /** Correct answers in a row. */
  streak: number;
  history: { spotId: string; isCorrect: boolean; isAcceptable: boolean; sizingResult: SizingResult | null }[];
  /** What isn't dealt again. */
  excludeIds: string[];
  excludeBoards: string[];
};

/** Which spots are dealt. */
export type DrillWishes = Omit<NextSpotQuery, 'exclude' | 'excludeBoards'>;

export const newSession = (sessionId: string): TrainerSession => ({
  sessionId,
  total: 0,
  correct: 0,
  streak: 0,
  history: [],
  excludeIds: [],
  excludeBoards: [],
});

export const withAnswer = (
  session: TrainerSession,
  spot: DrillSpot,
  { isCorrect, isAcceptable, sizingResult }: SpotGrade,
): TrainerSession => ({
  ...session,
  total: session.total + 1,
  correct: session.correct + (isCorrect ? 1 : 0),
  streak: isCorrect ? session.streak + 1 : 0,
  history: [...session.history, { spotId: spot._id, isCorrect, isAcceptable, sizingResult }],
  excludeIds: [...session.excludeIds, spot._id],
  excludeBoards: [...session.excludeBoards, boardKeyOf(spot)],
});

/**
 * The lists in the session grow with each answer; only their ends are sent. After 25 answers the
 * query names spots 6 to 25 and all 25 boards.
 */
const REMEMBERED_SPOTS = 20;
const REMEMBERED_BOARDS = 30;

/** Asks for a spot that fits and wasn't there lately. */
export function nextSpotQuery({ concept, concepts, ...filters }: DrillWishes, session: TrainerSession): NextSpotQuery {
  // `concepts` wins over `concept`, 'random' is sent as no concept at all, and filters without a
  // value are left out.
  const { excludeIds, excludeBoards } = session;
  return {
    ...(concepts ? { concepts } : concept && concept !== 'random' && { concept }),
    ...Object.fromEntries(Object.entries(filters).filter(([, value]) => value)),
    ...(excludeIds.length > 0 && { exclude: excludeIds.slice(-REMEMBERED_SPOTS).join() }),
    ...(excludeBoards.length > 0 && { excludeBoards: excludeBoards.slice(-REMEMBERED_BOARDS).join() }),
  };
}
