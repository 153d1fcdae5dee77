import type { LedgerBuildMessage, LedgerMessage, LedgerResultMessage, ReadEnvelope } from '../../readWorker/protocol';
import type { SolveGraph } from '../../study/solves';

/** What is asked about a decision: the hand that plays there, or without one the whole range. */
export type Question = Pick<LedgerBuildMessage, 'activeArtifactId' | 'nodeIndex' | 'combo'> & {
  graph: SolveGraph;
  bbSizeChips?: number;
};
type Hearer = {
  /** May be called twice. */
  onAnswer: (envelope: ReadEnvelope) => void;
  onFailure: (reason: string) => void;
};

/** A read takes a second at most. A worker that is silent for so long has been ended, and nobody tells the page. */
const SILENT_MS = 5000;

type OpenQuestion = Question & Hearer & { isAnswered: boolean };

/** Asks the one worker that reads solves. It starts with the first question, and anew after it has failed. */
export function createLedgerClient(startWorker: () => Worker) {
  const open = new Map<number, OpenQuestion>();
  let worker: Worker | null = null;
  let sentGraph: string | null = null;
  let lastRequestId = 0;
  let silence: ReturnType<typeof setTimeout> | undefined;

  function post(message: LedgerMessage) {
    worker ??= openWorker();
    worker.postMessage(message);
  }

  function openWorker(): Worker {
    const started = startWorker();
    started.addEventListener('message', ({ data }: MessageEvent<LedgerResultMessage>) => {
      const question = open.get(data.requestId);
      if (question) question.isAnswered = true;
      listenForSilence();
      question?.onAnswer(data.envelope);
    });
    started.addEventListener('error', ({ message }) => {
      const waiting = [...open.values()];
      open.clear();
      dropWorker();
      for (const { onFailure } of waiting) onFailure(`worker_error: ${message || 'the read worker could not run'}`);
    });
    return started;
  }

  function dropWorker() {
    clearTimeout(silence);
    worker?.terminate();
    worker = null;
    sentGraph = null;
  }

  function listenForSilence() {
    clearTimeout(silence);
    if ([...open.values()].every(({ isAnswered }) => isAnswered)) return;
    silence = setTimeout(() => {
      dropWorker();
      for (const [requestId, question] of open) if (!question.isAnswered) send(requestId, question);
    }, SILENT_MS);
  }

  /** The graph is large, so it goes only when it is another one. */
  function send(requestId: number, { graph, bbSizeChips, activeArtifactId, nodeIndex, combo }: Question) {
    const fingerprint = graphFingerprint(graph, bbSizeChips);
    if (fingerprint !== sentGraph) post({ type: 'graph', graph, bbSizeChips });
    sentGraph = fingerprint;
    post({ type: 'build', requestId, activeArtifactId, nodeIndex, combo });
    listenForSilence();
  }

  return {
    /** Gives what stops the listening. The worker works on, so ask only what is wanted. */
    ask(question: Question, hearer: Hearer) {
      lastRequestId += 1;
      const requestId = lastRequestId;
      open.set(requestId, { ...question, ...hearer, isAnswered: false });
      send(requestId, question);
      return () => void open.delete(requestId);
    },
  };
}

/** The same for graphs that read the same. Hands may share a solve and differ in its suits, so the cards count too. */
export function graphFingerprint({ artifacts }: SolveGraph, bbSizeChips?: number): string {
  const parts = Object.values(artifacts).map(({ id, root, job, parent }) =>
    [id, job.updated_at, job.state, root.board.join(''), parent?.artifactId].join(':'),
  );
  return `${parts.sort().join('|')}#${bbSizeChips ?? ''}`;
}
