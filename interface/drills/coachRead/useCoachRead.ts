/*
 * Fetches the coach's report when the component mounts and has a new one made on demand. Both
 * requests write into the same report and failure, and each has its own busy flag. A refused
 * generation runs the load again, because the refusal shows that the screen is behind the service.
 */
import { useEffect, useState } from 'react';
import type { CoachReadReport } from '../../../bridge/service';
import { createLatest } from '../../kit/latest';
import { apiClient, type RequestError } from '../../service';

/** The coach's report on the drills, and the wish for a new one. */
export function useCoachRead() {
  const [report, setReport] = useState<CoachReadReport | null>(null);
  const [isLoading, setLoading] = useState(true);
  const [isGenerating, setGenerating] = useState(false);
  const [failure, setFailure] = useState<string | null>(null);
  // Passed as an initializer, so one object lasts over all renders and the cleanup drops the same
  // one that load asks.
  const [latest] = useState(createLatest);

  async function load() {
    // Taken before the request starts. What comes after the await asks it before touching state.
    const isWanted = latest.begin();
    setLoading(true);
    setFailure(null);
    try {
      const { data } = await apiClient.get('/v1/drill/coach-read');
      if (isWanted()) setReport(data);
    } catch (error) {
      console.error('[CoachRead] load failed', error);
      if (isWanted()) setFailure((error as Error).message || 'Failed to load coach read');
    }
    if (isWanted()) setLoading(false);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    void load();
    return latest.drop;
  }, []);

  async function generate() {
    setGenerating(true);
    setFailure(null);
    try {
      setReport((await apiClient.post('/v1/drill/coach-read/generate')).data);
    } catch (error) {
      console.error('[CoachRead] generate failed', error);
      const { status, message } = error as RequestError;
      if (status === 403) {
        await load(); // the report on screen was out of date
        // The load has cleared the failure and may have set its own. That one is kept; the hint
        // appears only if the reload went through.
        setFailure(known => known ?? 'Not eligible — keep drilling to unlock.');
      } else {
        setFailure(message || 'Generation failed');
      }
    }
    setGenerating(false);
  }

  return { report, isLoading, isGenerating, failure, load, generate };
}
