import { useEffect, useState } from 'react';
import type { CoachReadReport } from '../../../bridge/service';
import { createLatest } from '../../kit/latest';
import { FailedState } from '../../pieces/FailedState';
import { LoadingShape } from '../../pieces/LoadingShape';
import { apiClient, type RequestError } from '../../service';
import { FirstRead } from './FirstRead';
import { ReadReport } from './ReadReport';

/** What the coach makes of the last thirty days. */
export function CoachRead() {
  const [report, setReport] = useState<CoachReadReport | null>(null);
  const [isLoading, setLoading] = useState(true);
  const [isGenerating, setGenerating] = useState(false);
  const [failure, setFailure] = useState<string | null>(null);
  const [latest] = useState(createLatest);

  async function load() {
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
        setFailure(known => known ?? 'Not eligible — keep drilling to unlock.');
      } else {
        setFailure(message || 'Generation failed');
      }
    }
    setGenerating(false);
  }

  if (!report && !isLoading) {
    return <FailedState title={failure ?? 'Failed to load coach read'} onRetry={load} className="py-24!" />;
  }
  return (
    <div className="h-full overflow-y-auto [scrollbar-gutter:stable]">
      <div className="mx-auto max-w-[960px] px-6 py-8 low:py-4">
        {!report && <LoadingShape className="h-72 rounded-card!" />}
        {report && !report.current && (
          <FirstRead unlock={report.unlockState} failure={failure} isGenerating={isGenerating} onGenerate={generate} />
        )}
        {report?.current && (
          <ReadReport
            key={report.current.version}
            report={report}
            read={report.current}
            failure={failure}
            isGenerating={isGenerating}
            onGenerate={generate}
          />
        )}
      </div>
    </div>
  );
}
