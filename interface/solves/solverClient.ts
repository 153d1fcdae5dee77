/*
 * Talks to the solve service over HTTP and turns its loose answers into strict types.
 * `createSolverClient` builds four calls on one `send`, which turns refusals into `StudyApiError`;
 * `readSolveStatus` and the guards at the end decide what an answer means. A status is read
 * leniently, with a default for each field, while an artifact or a session study without its
 * expected shape is an error. The client keeps no state between calls, so polling, caching and
 * repeating are left to the callers.
 */
import type { SessionStudy } from '../../bridge/service';
import type { Card } from '../../poker/cards';
import type { SolveArtifact } from '../../study/solves';

export type SolveStatus = {
  solveKey: string;
  status: 'queued' | 'running' | 'ready' | 'failed';
  /** From 0 to 1. */
  progress: number;
  /**
   * Always there on a failed solve, but a `ready` one can carry it too, so its presence alone
   * doesn't mean failure.
   */
  error?: { code: string; message: string; retryable: boolean };
};

/** The next street after an action that closes one. */
export type ContinuationRequest = {
  parentSolveKey: string;
  nodeIndex: number;
  /** Its place in the menu of the node. */
  closingActionIndex: number;
  runout: Card;
  /**
   * From suit to suit, as in `{ h: 's', s: 'h' }`.
   */
  suitMap?: Record<string, string>;
};

/** A refusal of the service, or an answer that makes no sense. */
export class StudyApiError extends Error {
  override readonly name = 'StudyApiError';
  constructor(
    message: string,
    readonly status: number,
    readonly code: string,
  ) {
    super(message);
  }
}

export const REQUEST_LASTS_MS = 45_000;

type ClientOptions = {
  baseUrl: string;
  fetchImpl?: (url: string, request: RequestInit) => Promise<Response>;
  timeoutMs?: number;
};
export type SolverClient = ReturnType<typeof createSolverClient>;

/** Asks the service about solves. It neither retries nor remembers; time-outs and lost connections reject as they come. */
export function createSolverClient(options: ClientOptions) {
  const { fetchImpl = fetch, timeoutMs = REQUEST_LASTS_MS } = options;
  // A function, because the clock of a signal starts when it is made: each request needs its own.
  // An artifact that is stored elsewhere takes two requests and can so last twice `timeoutMs`.
  const signal = () => AbortSignal.timeout(timeoutMs);

  async function send(method: 'GET' | 'POST', path: string, body?: object): Promise<unknown> {
    // One trailing slash is taken off since the paths begin with one. Without a `body`,
    // `JSON.stringify` gives undefined and the request has none, as a GET requires.
    const response = await fetchImpl(options.baseUrl.replace(/\/$/, '') + path, {
      method,
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
      signal: signal(),
    });
    // Read as text first, so that a refusal with an HTML page still ends as a `StudyApiError` with
    // its HTTP status and not as a parse error.
    const answer = readJson(await response.text());
    if (response.ok) return answer;
    const { message, code } = asRecord(asRecord(answer).error);
    throw new StudyApiError(
      firstLine(message) || `Request failed with ${response.status}`,
      response.status,
      typeof code === 'string' && code ? code : `HTTP_${response.status}`,
    );
  }

  // Unlike `send`, it passes no headers, and a body that isn't JSON rejects with the parser's own
  // error.
  async function readStored(url: string): Promise<SolveArtifact> {
    const response = await fetchImpl(url, { signal: signal() });
    if (!response.ok) {
      const message = `The stored artifact could not be read (${response.status}).`;
      throw new StudyApiError(message, response.status, 'ARTIFACT_UNREADABLE');
    }
    const stored: unknown = await response.json();
    if (isArtifact(stored)) return stored;
    throw new StudyApiError('The stored artifact has no viewer.', 502, 'ARTIFACT_MALFORMED');
  }

  return {
    status: async (solveKey: string) =>
      readSolveStatus(await send('GET', `/v1/solves/${encodeURIComponent(solveKey)}`), solveKey),

    /** A large artifact lies at an address of its own. */
    async artifact(solveKey: string): Promise<SolveArtifact> {
      const answer = await send('GET', `/v1/artifacts/${encodeURIComponent(solveKey)}`);
      // An answer that has a `url` doesn't pass, even with a viewer beside it, and goes on to the
      // download.
      if (isArtifact(answer)) return answer;
      const { url } = asRecord(answer);
      if (typeof url === 'string' && url) return readStored(url);
      throw new StudyApiError('This solve returned no artifact.', 502, 'ARTIFACT_MALFORMED');
    },

    // The answer is the state of a solve, not the solve itself: the caller has to ask for `status`
    // until it ends and then for the `artifact`.
    async continuation({ parentSolveKey, nodeIndex, closingActionIndex, runout, suitMap }: ContinuationRequest) {
      const body = {
        parent_solve_id: parentSolveKey,
        closing_node_index: nodeIndex,
        closing_action_index: closingActionIndex,
        runout,
        ...(suitMap && { suitMap }),
      };
      return readSolveStatus(await send('POST', '/v1/solves/continuation', body));
    },

    async sessionStatus(sessionId: string | number): Promise<SessionStudy> {
      const answer = await send('GET', `/v1/sessions/${encodeURIComponent(String(sessionId))}/study`);
      if (isSessionStudy(answer)) return answer;
      throw new StudyApiError('This is not how far a study is.', 502, 'STUDY_MALFORMED');
    },
  };
}

/**
 * Keys are in capitals because `readSolveStatus` converts the word before it looks it up. A word
 * that isn't listed counts as `queued`, so a caller that polls goes on waiting.
 */
const SOLVE_STATUS_WORDS: ReadonlyMap<string, SolveStatus['status']> = new Map([
  ['QUEUED', 'queued'],
  ['IN_QUEUE', 'queued'],
  ['PENDING', 'queued'],
  ['RUNNING', 'running'],
  ['IN_PROGRESS', 'running'],
  ['READY', 'ready'],
  ['COMPLETED', 'ready'],
  ['SUCCEEDED', 'ready'],
  ['DONE', 'ready'],
  ['FAILED', 'failed'],
  ['CANCELLED', 'failed'],
  ['TIMED_OUT', 'failed'],
  ['EXPIRED', 'failed'],
  ['ERROR', 'failed'],
]);

/** Nothing more will change. */
export const isTerminalSolveStatus = ({ status }: SolveStatus) => status === 'ready' || status === 'failed';

/** Reads whatever comes as the state of a solve. Fields that are missing or make no sense get their usual values. */
export function readSolveStatus(answer: unknown, askedKey = ''): SolveStatus {
  // `state` is read only where `status` is null or missing; a `status` of the wrong type is not
  // passed over but gives `queued`.
  const wire = asRecord(answer);
  const status =
    SOLVE_STATUS_WORDS.get(
      asText(wire.status ?? wire.state)
        .trim()
        .toUpperCase(),
    ) ?? 'queued';
  const error = asRecord(wire.error);
  // A failed solve gets an error even if the service gave no reason, filled with the usual values
  // below. It counts as retryable unless the service says exactly `false`.
  const hasError = status === 'failed' || Object.keys(error).length > 0;
  return {
    solveKey: [wire.solve_key, wire.id, wire.request_key].map(asText).find(Boolean) ?? askedKey,
    status,
    progress: readProgress(wire.progress, status),
    ...(hasError && {
      error: {
        code: asText(error.code) || 'SOLVE_FAILED',
        message: firstLine(error.message) || 'The solve failed.',
        retryable: error.retryable !== false,
      },
    }),
  };
}

/** The service may count to 1 or to 100. */
function readProgress(progress: unknown, status: SolveStatus['status']): number {
  // Whatever number came along, a ready solve is complete: `Done` with 40 gives 1.
  if (status === 'ready') return 1;
  // The comparison also sorts out NaN, which is not `>= 0`.
  const known = typeof progress === 'number' && progress >= 0 ? progress : null;
  if (known === null) return status === 'running' ? 0.5 : 0;
  // Above 1 a number is taken as a percentage: 40 gives 0.4 and 250 is cut from 2.5 to 1. Exactly
  // 1 means done, not one percent.
  return Math.min(1, known > 1 ? known / 100 : known);
}

/**
 * Looks no deeper than the viewer being an object; its nodes and board are not checked. A filled
 * `url` means that the artifact has to be fetched from there.
 */
function isArtifact(answer: unknown): answer is SolveArtifact {
  const { viewer, url } = asRecord(answer);
  return typeof viewer === 'object' && viewer !== null && !(typeof url === 'string' && url);
}

function isSessionStudy(answer: unknown): answer is SessionStudy {
  const { status, counts, hands } = asRecord(answer);
  return (status === 'running' || status === 'done') && typeof counts === 'object' && Array.isArray(hands);
}

/**
 * Gives an empty record for null, text or numbers, so that fields can be taken out of any answer
 * without a check before.
 */
const asRecord = (value: unknown) => (typeof value === 'object' && value ? value : {}) as Record<string, unknown>;
const asText = (value: unknown) => (typeof value === 'string' ? value : '');

/** What a player can read of a message. Empty for one without words. */
const firstLine = (message: unknown) => asText(message).trim().split('\n')[0]!.trim().slice(0, 500);

function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    // An empty record lets the callers go on: a refusal gets its default message, and a successful
    // answer fails its guard or is read as a status with the usual values.
    return {}; // a server in between answers in words
  }
}
