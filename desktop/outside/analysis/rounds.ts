/** A player looks at what he has just started. What takes long can wait for the next look a little longer. */
const SHORTEST_PAUSE_MS = 4000;
const LONGEST_PAUSE_MS = 60_000;
const LONGER_EACH_TIME = 1.5;

/** Does a work again and again until it says that nothing is left. One that fails is done again, too. */
export function createRounds(work: () => Promise<boolean>, { longestPauseMs = LONGEST_PAUSE_MS } = {}) {
  let timer: NodeJS.Timeout | undefined;
  let pauseMs = SHORTEST_PAUSE_MS;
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
    const isMoreLeft = await work().catch(error => {
      if (!hasEnded) console.warn('[AnalysisService] Results are still due:', (error as Error).message);
      return true;
    });
    isWorking = false;
    if (hasEnded) return;
    if (isWantedAgain) return begin();
    if (!isMoreLeft) return;
    timer = setTimeout(doRound, pauseMs).unref();
    pauseMs = Math.min(longestPauseMs, pauseMs * LONGER_EACH_TIME);
  }

  function begin() {
    clearTimeout(timer);
    pauseMs = SHORTEST_PAUSE_MS;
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
