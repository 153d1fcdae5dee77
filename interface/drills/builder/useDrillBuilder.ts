/*
 * Holds the plan being built and starts drills from it. Edits go through change, which stores and
 * shows them together. begin fits the plan to the service's lists, then either goes to the
 * trainer's address or has startHands open a session. resume takes the same ways with an earlier
 * drill, but may also reopen a stored session or deal from a signature. isStarting keeps begin and
 * resume from starting again while a session is being opened.
 */
import { useState } from 'react';
import { useNavigate } from 'react-router';
import type { DrillPlaySessionConfig } from '../../../bridge/service';
import { drillSessionStore, getStoredDrillSessionId, type LastDrill, writeLastDrill } from '../../drillPlay';
import type { RequestError } from '../../service';
import { dealtPlan, startFailure } from './drillBuilder.view';
import { type DealtLists, NO_DRILL_FILTERS } from './drillFilters';
import { type DrillPlan, drillAddress, readDrillPlan, sessionWishes, writeDrillPlan } from './drillPlan';

/** The plan that the player puts together, and the ways from it into a drill. */
export function useDrillBuilder(lists: DealtLists) {
  const [plan, setPlan] = useState(readDrillPlan);
  const [{ isStarting, failure }, setStart] = useState({ isStarting: false, failure: null as string | null });
  const navigate = useNavigate();
  const openSession = (id: string) => navigate(`/drill-play?sid=${encodeURIComponent(id)}`);

  function change(changed: DrillPlan) {
    writeDrillPlan(changed);
    setPlan(changed);
  }

  async function begin(drill: DrillPlan) {
    if (isStarting) return;
    const { mode, picked, format } = drill;
    const dealt = dealtPlan(drill, lists);
    // Noted before the start is tried, so the drill stays on record even when its session fails to
    // open.
    writeLastDrill({ mode, conceptIds: picked, format, at: Date.now() });
    if (mode === 'spot-trainer') return navigate(drillAddress(dealt));
    await startHands(sessionWishes(dealt));
  }

  async function startHands(wishes: DrillPlaySessionConfig) {
    setStart({ isStarting: true, failure: null });
    try {
      const sessionId = await drillSessionStore.getState().startSession(wishes);
      setStart({ isStarting: false, failure: null });
      // Without an id the page stays where it is, and no failure is shown.
      if (sessionId) openSession(sessionId);
    } catch (error) {
      console.error('[InlineDrillFooter] Begin failed:', error);
      setStart({ isStarting: false, failure: startFailure(error as RequestError) });
    }
  }

  /** One concept alone: single decisions begin at once, for whole hands it is picked. */
  function launch(slug: string) {
    // The other branch doesn't go through change, so beginning a single concept at once leaves the
    // plan on the page and in storage as it was.
    if (plan.mode === 'full-hand') change({ ...plan, picked: [slug] });
    else begin({ ...plan, picked: [slug], filters: NO_DRILL_FILTERS });
  }

  function resume(last: LastDrill) {
    if (isStarting) return;
    const { mode, conceptIds, format, signature } = last;
    // The last hand may be waiting for him, while the report of an older session was opened last.
    const runningId = mode === 'full-hand' && getStoredDrillSessionId();
    if (runningId) return openSession(runningId);
    // Such hands are asked for by the signature alone: the plan's concepts and filters stay out of
    // the request, and the plan isn't changed.
    if (signature) {
      writeLastDrill({ ...last, at: Date.now() });
      return startHands({ seedSource: 'signature', signature });
    }
    // The last drill carries no filters, so those of the present plan apply.
    const drill = { ...plan, mode, picked: conceptIds, format };
    change(drill);
    // The drill is handed over directly, because plan still holds the old value until the next
    // render.
    begin(drill);
  }

  return { plan, change, begin, launch, resume, isStarting, failure };
}
