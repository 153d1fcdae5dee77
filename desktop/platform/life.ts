/**
 * The end of the application. Every wish to quit comes through here, from the menu, the closed window or the system. `mayQuit`
 * can hold it back, finish its work, and ask again; only a wish that passes ends the process.
 */
export function createLife(mayQuit: () => boolean, end: () => Promise<void>) {
  let isEnding = false;
  const quit = () => {
    if (isEnding || !mayQuit()) return;
    isEnding = true;
    void end().finally(() => process.exit(0));
  };
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, quit);
  process.once('disconnect', quit); // the test that started us has ended
  return { quit };
}
