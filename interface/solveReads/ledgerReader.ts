import type { ReadEnvelope } from '../../readWorker/protocol';
import { type createLedgerClient, graphFingerprint, type Question } from './ledgerClient';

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

/** A state, and which question it belongs to. */
export type LedgerRead = { key: string; state: LedgerReadState };

/** Who steps through decisions with a held key asks only where he rests. */
const RESTED_MS = 100;

/** Asks for one place on the screen. What it has been told in full it doesn't ask again. */
export function createLedgerReader(client: ReturnType<typeof createLedgerClient>, show: (read: LedgerRead) => void) {
  let known = '';

  /** Gives what takes the question back. */
  return function ask(question: Question) {
    const [key, whole] = [questionKey(question), wholeQuestion(question)];
    if (whole === known) return () => {};
    let stop = () => {};
    const tell = (state: LedgerReadState, isLast: boolean) => {
      known = isLast ? whole : '';
      show({ key, state });
    };
    const rest = setTimeout(() => {
      stop = client.ask(question, {
        onAnswer: envelope => tell(stateOf(envelope, question), isLastAnswer(envelope, question)),
        onFailure: failReason => tell({ ...LEDGER_READ_IDLE, status: 'failed', failReason }, false),
      });
    }, RESTED_MS);
    return () => {
      clearTimeout(rest);
      stop();
    };
  };
}

/** What is shown stays while the same hand is read again with another street. Cards in other suits are another hand. */
export function questionKey({ graph, activeArtifactId, nodeIndex, combo }: Question): string {
  const board = graph.artifacts[activeArtifactId]?.root.board ?? [];
  return [activeArtifactId, board.join(''), nodeIndex, combo ?? ''].join('#');
}

/** The same for questions that have the same answer. */
export const wholeQuestion = (question: Question) =>
  `${questionKey(question)}@${graphFingerprint(question.graph, question.bbSizeChips)}`;

/** The first answer about a whole range may come without its tags. */
const isLastAnswer = ({ chain, stage, tags, nodeRead }: ReadEnvelope, { combo }: Question) =>
  combo ? stage === 'deep' || !chain : !!tags || !nodeRead;

function stateOf(
  { elapsedMs: _, tags = null, tagBlock = null, ...read }: ReadEnvelope,
  { combo }: Question,
): LedgerReadState {
  const isThere = combo ? read.chain : read.nodeRead;
  const status = !isThere ? 'failed' : combo && read.stage === 'fast' ? 'deepening' : 'ready';
  return { ...read, tags, tagBlock, status };
}
