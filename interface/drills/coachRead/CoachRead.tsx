/*
 * Chooses what the page shows from the state of useCoachRead: a failure with a retry, a loading
 * shape, the way to a first read, or the current read. Both report views get the same failure,
 * busy flag and generate.
 */
import { FailedState } from '../../pieces/FailedState';
import { LoadingShape } from '../../pieces/LoadingShape';
import { FirstRead } from './FirstRead';
import { ReadReport } from './ReadReport';
import { useCoachRead } from './useCoachRead';

/** What the coach makes of the last thirty days. */
export function CoachRead() {
  const { report, isLoading, isGenerating, failure, load, generate } = useCoachRead();
  // A failure takes the whole page only when there is no report to show. With a report it is
  // passed down and stands within the view.
  if (!report && !isLoading) {
    return <FailedState title={failure ?? 'Failed to load coach read'} onRetry={load} className="py-24!" />;
  }
  // The version as key mounts the report anew when another read becomes current, so an archive row
  // picked under the old one isn't kept.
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
