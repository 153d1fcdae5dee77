import type { StoredAnalysis } from '../../bridge/requests/analysis';
import type { ListedHandRow } from '../../bridge/rows';
import { type HandAnalysisRecord, readAnalysisRow } from '../replay/hand/handAnalysis';
import type { ReplayHand } from '../replay/hand/replayHand';

/** A hand as the lists of the session show it. The rest is read when it comes to the table. */
export type SessionHand = Omit<ListedHandRow, 'analysis'> & {
  /** Without its decisions. */
  analysis: HandAnalysisRecord | null;
};

export const readListedHand = ({ analysis, ...hand }: ListedHandRow): SessionHand => ({
  ...hand,
  analysis: analysis ? readAnalysisRow(JSON.parse(analysis)) : null,
});

/** What lists show of a whole analysis. */
export const analysisInShort = ({ headline, hand_score, mistakes, study }: StoredAnalysis): HandAnalysisRecord =>
  readAnalysisRow({ headline, hand_score, mistakes, study });

/** Enough to step from hand to hand, and to tell of each. */
export function toReplayHand(hand: SessionHand): ReplayHand {
  const { id, hand_id, remote_id, session_id, index_in_session, analysis_status, analysis } = hand;
  const [card1, card2] = hand.hero_cards?.match(/../g) ?? [];
  const known = {
    info: {
      heroPos: hand.hero_position ?? '',
      isVPIP: hand.is_vpip === 1,
      sawFlop: hand.saw_flop === 1,
      sawTurn: hand.saw_turn === 1,
      sawRiver: hand.saw_river === 1,
      sawShowdown: hand.is_showdown === 1,
      heroWinning: hand.hero_winning ?? 0,
      heroWinningBB: hand.hero_winning_bb ?? 0,
      effStack: hand.effective_stack ?? 0,
    },
    preflopSummary: { pos: hand.hero_position ?? undefined, ...(card2 && { cards: { card1, card2 } }) },
    totalPot: { bb: hand.total_pot_bb ?? 0 },
  };
  return {
    _id: String(id),
    id,
    hand_id,
    remote_id,
    session_id,
    index_in_session,
    analysis_status,
    analysis,
    ...(known as Pick<ReplayHand, keyof typeof known>),
  };
}
