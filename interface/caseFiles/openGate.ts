import { goOnWith } from '../kit/goOnWith';
/** What the gate shows. `ready` is final: what it guards is never taken away again. */
export type GateView =
  | { state: 'loading' | 'disabled' | 'ready' }
  | { state: 'enabling'; processed: number; total: number }
  | { state: 'error'; message: string };

export type OpenGate = ReturnType<typeof openGate>;

/** So long the finished bar stays in view. */
const FINISHED_MS = 800;

/** Finds out whether hands are classified, and has them classified where nobody did yet. `show` is told every change. */
export function openGate(show: (view: GateView) => void) {
  const { vov } = window.ostelvan;
  let isClosed = false;
  let stopListening = () => {};

  function become(view: GateView) {
    if (isClosed) return;
    stopListening();
    stopListening = () => {};
    show(view);
    if (view.state !== 'enabling') return;
    const follow = ({ processed, total }: { processed: number; total: number }) =>
      show({ state: 'enabling', processed, total });
    const stops = [vov.onClassificationProgress(follow), vov.onClassificationComplete(follow)];
    stopListening = () => {
      for (const stop of stops) stop();
    };
  }

  async function check() {
    const status = await vov.getGateStatus().catch(goOnWith(null, '[AnalysisGate] Its state is not known'));
    if (isClosed) return;
    if (!status?.enabled) return become({ state: 'disabled' });
    if (status.classified > 0 || status.pending === 0) return becomeReady(status.pending);
    become({ state: 'enabling', processed: 0, total: status.pending });
    const { error } = await vov
      .enableVov()
      .catch(goOnWith({ error: 'Classification failed unexpectedly.' }, '[AnalysisGate] Classification failed'));
    become(error ? { state: 'error', message: error } : { state: 'ready' });
  }

  /** What came in meanwhile is classified behind the open screen. */
  function becomeReady(pending: number) {
    become({ state: 'ready' });
    if (pending > 0 && !isClosed) vov.enableVov().catch(goOnWith(null, '[AnalysisGate] New hands are not classified'));
  }

  async function enable() {
    const waiting = await vov
      .getGateStatus()
      .catch(goOnWith({ pending: 0, total: 0 }, '[AnalysisGate] The waiting hands are not counted'));
    become({ state: 'enabling', processed: 0, total: waiting.pending || waiting.total });
    try {
      const { processed, total, error } = await vov.enableVov();
      if (error) return become({ state: 'error', message: error });
      if (isClosed) return;
      show({ state: 'enabling', processed, total });
      const { pending } = await vov.getGateStatus();
      // Hands that came in during the run wait too, and say nothing about it.
      if (pending > 0 && processed === 0) {
        return become({ state: 'error', message: 'Classification did not complete. Try restarting the app.' });
      }
      await new Promise(resolve => setTimeout(resolve, FINISHED_MS));
      becomeReady(pending);
    } catch (error) {
      console.error('Hand analytics could not be switched on:', error);
      become({ state: 'error', message: 'Something went wrong enabling analysis.' });
    }
  }

  void check();
  return {
    enable,
    close() {
      isClosed = true;
      stopListening();
    },
  };
}
