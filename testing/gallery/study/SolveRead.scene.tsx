import { useEffect, useState } from 'react';
import { SolveReadingLoader, useStudyRead } from '../../../interface/solveReads';
import { useStudy } from '../../../interface/solves';
import { Box } from '../examples/Box';
import { StudiedHand } from '../examples/StudiedHand';

export const room = 'window';

/** Whatever decision of the hand is studied, the reasons for it stand beside it. */
export const Scene = () => (
  <div className="flex h-full">
    <StudiedHand />
    <Reasons />
  </div>
);

function Reasons() {
  const artifactId = useStudy(study => study.graph.rootArtifactId);
  const nodeIndex = useStudy(study => study.nodeIndex);
  const combo = useStudy(study => study.combo);
  const read = useStudyRead(artifactId && nodeIndex !== null ? { artifactId, nodeIndex, combo } : null);
  const waitedMs = useWaitedMs(`${artifactId} ${nodeIndex} ${combo}`, read.status === 'ready');
  const isWaiting = ['idle', 'building', 'deepening'].includes(read.status);
  return (
    <div className="w-[420px] shrink-0 overflow-y-auto p-4">
      <Box name="Reasons" className="">
        {isWaiting && <SolveReadingLoader />}
        {read.status === 'failed' && <p role="alert">{read.failReason}</p>}
        {read.status === 'ready' && (
          <>
            <h2 className="type-title">
              {combo ?? 'Whole range'} · {read.chain?.decision}
            </h2>
            <p className="type-small text-text-2">{waitedMs} ms</p>
            <dl className="type-small my-4 grid gap-3">
              {read.chain?.steps.map(({ type, prose }) => (
                <div key={type}>
                  <dt className="text-text-2">{type}</dt>
                  <dd>{prose}</dd>
                </div>
              ))}
            </dl>
            <ul className="type-small text-text-2">
              {read.tags?.map(tag => (
                <li key={tag}>{tag}</li>
              ))}
            </ul>
          </>
        )}
      </Box>
    </div>
  );
}

/** From the moment a question is another one until it is answered. */
function useWaitedMs(question: string, isAnswered: boolean): number {
  const [waited, setWaited] = useState({ question: '', ms: 0 });
  const [asked, setAsked] = useState({ question: '', atMs: 0 });
  useEffect(() => setAsked({ question, atMs: performance.now() }), [question]);
  useEffect(() => {
    if (isAnswered && asked.question === question && waited.question !== question) {
      setWaited({ question, ms: Math.round(performance.now() - asked.atMs) });
    }
  }, [isAnswered, asked, question, waited]);
  return waited.ms;
}
