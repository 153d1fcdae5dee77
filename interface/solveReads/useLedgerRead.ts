import { useEffect, useRef, useState } from 'react';
import type { ReadEnvelope } from '../../readWorker/protocol';
import { createLedgerClient, graphFingerprint, type Question } from './ledgerClient';

/** What the worker has read, as far as it is. */
export type LedgerReadState = Pick<ReadEnvelope, 'chain' | 'record' | 'nextStreet' | 'nodeRead' | 'evAvailable'> &
  Required<Pick<ReadEnvelope, 'tags' | 'tagBlock'>> & {
    stage: ReadEnvelope['stage'] | null;
    status: 'idle' | 'building' | 'deepening' | 'ready' | 'failed';
    failReason?: string;
  };

export const LEDGER_READ_IDLE: LedgerReadState = {
  chain: null,
  record: null,
  nextStreet: null,
  nodeRead: null,
  tags: null,
  tagBlock: null,
  stage: null,
  evAvailable: false,
  status: 'idle',
};
const BUILDING: LedgerReadState = { ...LEDGER_READ_IDLE, status: 'building' };

/** Who steps through decisions with a held key asks only where he rests. */
const RESTED_MS = 100;

const client = createLedgerClient(
  // The bundler knows a worker by exactly these words, and makes a script file of it.
  () => new Worker(new URL('../../readWorker/ledgerWorker.ts', import.meta.url), { type: 'module' }),
);

/** Has a decision read. Null asks nothing. */
export function useLedgerRead(question: Question | null): LedgerReadState {
  const [read, setRead] = useState<{ key: string; state: LedgerReadState }>();
  const answered = useRef('');
  const key = question && questionKey(question);
  const whole = question && `${key}@${graphFingerprint(question.graph, question.bbSizeChips)}`;

  // biome-ignore lint/correctness/useExhaustiveDependencies: these texts say all that makes it another question
  useEffect(() => {
    if (!question || !key || !whole || answered.current === whole) return;
    const show = (state: LedgerReadState) => setRead({ key, state });
    let stop = () => {};
    const rest = setTimeout(() => {
      stop = client.ask(question, {
        onAnswer(envelope) {
          if (isLast(envelope, question)) answered.current = whole;
          show(stateOf(envelope, question));
        },
        onFailure: failReason => show({ ...LEDGER_READ_IDLE, status: 'failed', failReason }),
      });
    }, RESTED_MS);
    return () => {
      clearTimeout(rest);
      stop();
    };
  }, [key, whole]);

  if (!key) return LEDGER_READ_IDLE;
  return read?.key === key ? read.state : BUILDING;
}

/** What is shown stays while the same hand is read again with another street. Cards in other suits are another hand. */
function questionKey({ graph, activeArtifactId, nodeIndex, combo }: Question): string {
  const board = graph.artifacts[activeArtifactId]?.root.board ?? [];
  return [activeArtifactId, board.join(''), nodeIndex, combo ?? ''].join('#');
}

/** The first answer about a whole range may come without its tags. */
const isLast = ({ chain, stage, tags, nodeRead }: ReadEnvelope, { combo }: Question) =>
  combo ? stage === 'deep' || !chain : !!tags || !nodeRead;

function stateOf(
  { elapsedMs: _, tags = null, tagBlock = null, ...read }: ReadEnvelope,
  { combo }: Question,
): LedgerReadState {
  const isThere = combo ? read.chain : read.nodeRead;
  const status = !isThere ? 'failed' : combo && read.stage === 'fast' ? 'deepening' : 'ready';
  return { ...read, tags, tagBlock, status };
}
