/** Does something at once, and from then on no more often than this, however often it is asked for. */
export function paced(act: () => void, pauseMs: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isWanted = false;
  function run() {
    isWanted = false;
    timer = setTimeout(() => {
      timer = undefined;
      if (isWanted) run();
    }, pauseMs);
    act();
  }
  return {
    ask() {
      if (timer === undefined) run();
      else isWanted = true;
    },
    stop() {
      clearTimeout(timer);
      timer = undefined;
      isWanted = false;
    },
  };
}
