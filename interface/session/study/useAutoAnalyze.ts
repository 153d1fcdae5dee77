import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { useOpenSession } from '../openSession';
import { useAnalyzeSession } from './useAnalyzeSession';

/** Who opens a session with the state `autoAnalyze` wants to have it analysed. Once: the page may be loaded anew. */
export function useAutoAnalyze() {
  const { pathname, state } = useLocation();
  const navigate = useNavigate();
  const analyze = useAnalyzeSession();
  const isReady = useOpenSession(({ hands, hasAllHands }) => hasAllHands && hands.length > 0);
  const isWanted = state?.autoAnalyze === true && isReady;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when it becomes wanted
  useEffect(() => {
    if (!isWanted) return;
    navigate(pathname, { replace: true, state: null });
    void analyze();
  }, [isWanted]);
}
