/** A player looks at what he has just started. What takes long can wait for the next look a little longer. */
const SHORTEST_PAUSE_MS = 4000;
const LONGEST_PAUSE_MS = 60_000;
const LONGER_EACH_TIME = 1.5;
/** Somebody waits for what is due soon. If it hasn't come by then, it may never come. */
const SOON_WITHIN_MS = 15 * 60_000;

/** Does a work again and again until it says that nothing is left. One that fails is done again, too. */
export function createRounds(work: () => Promise<boolean | 'soon'>, { longestPauseMs = LONGEST_PAUSE_MS } = {}) {
  let timer: NodeJS.Timeout | undefined;
  let pauseMs = SHORTEST_PAUSE_MS;
  let begunAtMs = 0;
  let isWorking = false;
  let isWantedAgain = false;
  let hasEnded = false;

  async function doRound(): Promise<void> {
    if (isWorking) {
      isWantedAgain = true;
      return;
    }
    isWorking = true;
    isWantedAgain = false;
    const left = await work().catch(error => {
      if (!hasEnded) console.warn('[AnalysisService] Results are still due:', (error as Error).message);
      return true;
    });
    isWorking = false;
    if (hasEnded) return;
    if (isWantedAgain) return begin();
    if (!left) return;
    if (left === 'soon' && Date.now() < begunAtMs + SOON_WITHIN_MS) pauseMs = SHORTEST_PAUSE_MS;
    timer = setTimeout(doRound, pauseMs).unref();
    pauseMs = Math.min(longestPauseMs, pauseMs * LONGER_EACH_TIME);
  }

  function begin() {
    clearTimeout(timer);
    pauseMs = SHORTEST_PAUSE_MS;
    begunAtMs = Date.now();
    return doRound();
  }

  return {
    /** At once, also for who wants it in the middle of a round. */
    begin,
    end() {
      hasEnded = true;
      clearTimeout(timer);
    },
  };
}
