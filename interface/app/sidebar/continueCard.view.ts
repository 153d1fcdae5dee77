/*
 * Turns a session and the known ends of tournaments into the title, details and result of a card.
 */
import type { SessionRow } from '../../../bridge/rows';
import { countOf } from '../../../words/forms';
import { formatSignedNumber } from '../../kit/figures';
import { sessionResult } from '../../sessions/sessionResult';
import type { TournamentEnds } from '../../sessions/tournamentEnds';

/**
 * Missing stakes or a hand count of 0 are filtered out before joining, so no stray dot remains.
 */
export const continueCardView = (session: SessionRow, ends: TournamentEnds) => ({
  title: session.title || `Session #${session.id}`,
  details: [session.stakes, session.hand_count && countOf(session.hand_count, 'hand')].filter(Boolean).join(' · '),
  result: sessionResult(session, ends, resultBb => formatSignedNumber(resultBb, 1)),
});
