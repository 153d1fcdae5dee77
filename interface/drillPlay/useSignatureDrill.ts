import { useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { type DrillSignature, planBlockKey } from '../../drills/trainingPlan';
import { drillSessionStore } from './session/drillSessionStore';
import { statusOf } from './session/sessionState';

type Start = { startingKey: string | null; failure: string | null };
const AT_REST: Start = { startingKey: null, failure: null };
/** One at a time, wherever it was asked for. */
let isStarting = false;

/** Starts to drill hands of one kind, and leads to the first of them. */
export function useSignatureDrill() {
  const navigate = useNavigate();
  const [state, setState] = useState(AT_REST);
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);

  async function start(signature: DrillSignature) {
    if (isStarting) return;
    isStarting = true;
    setState({ startingKey: planBlockKey(signature), failure: null });
    try {
      const sessionId = await drillSessionStore.getState().startSession({ seedSource: 'signature', signature });
      setState(AT_REST);
      if (sessionId && isHere.current) navigate('/drill-play');
    } catch (error) {
      console.error('[SignatureDrill] The drill could not be started:', error);
      const failure =
        statusOf(error) === 422
          ? 'No drillable spots for this one yet. Try another block.'
          : 'Could not start that block. Try again.';
      setState({ startingKey: null, failure });
    } finally {
      isStarting = false;
    }
  }
  return { ...state, start };
}
