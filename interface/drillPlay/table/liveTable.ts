import { heroMove } from '../../../drills/heroMove';
import { heroIndexOf, liveBetting } from '../../../drills/liveBetting';
import { drillSessionStore } from '../session/drillSessionStore';
import { canDealNextHand, newClientActionId } from '../session/tableActions';
import { createLiveHandReplay } from './liveHandReplay';

export type LiveTable = ReturnType<typeof createLiveTable>;

/** A table of the session, as the player sees it. He acts when he has seen everything that has come. */
export function createLiveTable(tableId: string) {
  const { getState, subscribe } = drillSessionStore;
  const { replay, isAtTail, show, pause, stop } = createLiveHandReplay();
  /** For an empty table a hand is asked for once. After that it is the player who asks. */
  let isHandAskedFor = false;

  const tableNow = () => getState().tables.get(tableId);
  const deal = () =>
    getState()
      .dealNextHand(tableId)
      .catch(() => null); // the store tells why

  function keepStep() {
    const { status, pendingCoachCommentary, promotePendingCoach } = getState();
    const table = tableNow();
    if (table?.liveHand) isHandAskedFor = false;
    else if (status === 'active' && !isHandAskedFor && canDealNextHand(table)) {
      isHandAskedFor = true;
      void deal();
    }
    if (pendingCoachCommentary && isAtTail()) promotePendingCoach();
  }

  /** He has seen how it came to his decision. */
  function isHeroToAct() {
    const { liveHand, terminal, inFlight } = tableNow() ?? {};
    return Boolean(liveHand) && !terminal && !inFlight && isAtTail();
  }

  return {
    replay,
    deal,
    isHeroToAct,
    pause,

    /** Keeps the table up to date until the function that it gives is called. */
    follow() {
      let shownHand = tableNow()?.liveHand;
      if (shownHand) show(shownHand);
      keepStep();
      const stops = [
        subscribe(() => {
          const hand = tableNow()?.liveHand;
          if (hand && hand !== shownHand) show(hand);
          shownHand = hand;
          keepStep();
        }),
        replay.subscribe(keepStep),
      ];
      return () => {
        for (const end of stops) end();
        stop();
      };
    },

    /** Takes what the answer buttons tell: "Call", or "Bet 45" with the size in big blinds. */
    async submitHeroAction(text: string, sizeBB: number | null) {
      const liveHand = tableNow()?.liveHand;
      if (!liveHand || !isHeroToAct() || heroIndexOf(liveHand) === -1) return;
      const script = liveHand.actionScript ?? [];
      const street = script.findLast(entry => entry.street !== 'posts')?.street;
      const { request, entry } = heroMove(
        liveBetting(liveHand, script),
        { text, sizeBB },
        (street as 'flop') ?? 'preflop',
      );
      const clientActionId = newClientActionId();
      const { optimisticHeroAct, act, rollbackOptimistic } = getState();
      optimisticHeroAct(tableId, { ...entry, _meta: { clientActionId, optimistic: true } });
      await act(tableId, { ...request, clientActionId }).catch(() => rollbackOptimistic(tableId, clientActionId));
    },
  };
}
