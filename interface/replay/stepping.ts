import { comingDecision, questionOf } from './comingDecision';
import { getSnapshotAt } from './hand/handAnalysis';
import { getHandDecisions, isDrillHandWithSolver } from './hand/handDecisions';
import { cardsOf } from './hand/replayHand';
import { boardAt, isInBlindsPhase, isShowdownAt, potTextAt, streetAt, streetIndicesOf } from './replayPosition';
import type { GetReplay, ReplayState, SetReplay } from './replayState';

/** Moving within a hand, and what the table shows there. */
export function createStepping(set: SetReplay, get: GetReplay) {
  /** A decision is shown as the table was before it. */
  const seekToDecision = (actionIndex: number) =>
    set({ currentActionIndex: Math.max(-1, actionIndex - 1), showBlindsPhase: false, autoPlay: false });

  return {
    seekToDecision,
    advanceFromBlinds: () => {
      if (isInBlindsPhase(get())) set(({ hand }) => startOfPlay(hand));
    },
    seekToSnapshotIndex: (snapshotIndex: number) => {
      const found = get().analysisData?.decisionPointIndices?.find(point => point.snapshotIndex === snapshotIndex);
      if (found) set({ currentActionIndex: Math.max(-1, found.actionIndex - 1), autoPlay: false });
    },
    /** False when the hand has no decisions; at the last one it stays there. */
    stepDecision: (direction: 1 | -1) => {
      const { hand, analysisData } = get();
      const decisions = hand ? getHandDecisions(hand) : [];
      if (decisions.length === 0) return false;
      const { decision } = comingDecision(get());
      const place = decision ? decisions.indexOf(decision) : decisions.length;
      const ahead = direction === 1 ? decisions.slice(place + 1) : decisions.slice(0, place).reverse();
      const target = isDrillHandWithSolver(hand, analysisData) ? ahead.find(({ hero }) => hero) : ahead[0];
      if (target) seekToDecision(target.index);
      else if (direction === 1 && questionOf(get())) seekToDecision(hand!.actionScript!.length);
      return true;
    },

    getCurrentStreet: () => streetAt(get()),
    getCurrentPot: () => potTextAt(get(), get().displayAsBB),
    getCurrentBoard: () => boardAt(get()),
    getIsShowDown: () => isShowdownAt(get()),
    getStreetIndices: () => streetIndicesOf(get().hand),
    getHeroCards: () => cardsOf(get().hand?.preflopSummary?.cards),
    getCurrentSnapshotIndex: () => comingDecision(get()).snapshotIndex,
    /** What is known of the decision that comes next. Null while it is somebody else's. */
    getCurrentSnapshot: () => {
      const { snapshotIndex, isAnalyzed } = comingDecision(get());
      return isAnalyzed ? getSnapshotAt(get().analysisData?.snapshots, snapshotIndex) : null;
    },
  };
}

/** Nobody has acted yet: the hand as a whole is looked at, and no decision of it. */
export const isBeforePlay = ({ hand, currentActionIndex }: Pick<ReplayState, 'hand' | 'currentActionIndex'>) =>
  Boolean(hand?.actionScript?.length) && currentActionIndex <= startOfPlay(hand).currentActionIndex;

/** The blinds are posted and the cards dealt. */
export const startOfPlay = (hand: ReplayState['hand']) => ({
  currentActionIndex: streetIndicesOf(hand).preflopIndex ?? 0,
  showBlindsPhase: false,
});
