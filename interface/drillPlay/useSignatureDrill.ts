/*
 * Starts a session for one signature and goes to the table once there is a session id. The outcome
 * is kept as state for the caller: the key of the block that is starting, or why it failed. A flag
 * shared by all users of the hook lets one start run at a time.
 */
import { useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { type DrillSignature, planBlockKey } from '../../drills/trainingPlan';
import { writeLastDrill } from './lastDrill';
import { drillSessionStore } from './session/drillSessionStore';
import { statusOf } from './session/sessionState';

/** `nothing`: no such hand can be dealt yet. */
export type StartFailure = 'nothing' | 'failed';
type Start = { startingKey: string | null; failure: StartFailure | null };
const AT_REST: Start = { startingKey: null, failure: null };
/** One at a time, wherever it was asked for. */
let isStarting = false;

/** Starts to drill hands of one kind, and leads to the first of them. */
export function useSignatureDrill() {
  const navigate = useNavigate();
  const [state, setState] = useState(AT_REST);
  // Turns false on unmount, so a start that ends late does not pull the player away from where he
  // has gone since.
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);

  async function start(signature: DrillSignature) {
    // This has to stay before the try, or a refused call would free the flag of the running one in
    // its finally.
    if (isStarting) return;
    isStarting = true;
    setState({ startingKey: planBlockKey(signature), failure: null });
    try {
      const sessionId = await drillSessionStore.getState().startSession({ seedSource: 'signature', signature });
      writeLastDrill({ mode: 'full-hand', conceptIds: [], format: 'all', at: Date.now(), signature });
      setState(AT_REST);
      if (sessionId && isHere.current) navigate('/drill-play');
    } catch (error) {
      console.error('[SignatureDrill] The drill could not be started:', error);
      setState({ startingKey: null, failure: statusOf(error) === 422 ? 'nothing' : 'failed' });
    } finally {
      isStarting = false;
    }
  }
  return { ...state, start };
}
