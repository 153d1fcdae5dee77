import { isOnThisComputer, SERVICE_IS_STARTING } from '../../../bridge/outside';
import type { AnswerOf, ServiceLine } from '../../../bridge/service';
import type { DatabaseService } from '../../database/databaseService';
import type { Services } from '../../services';
import { askService, type ServiceRefusal } from '../askService';
import type { Containers } from './containers';
import { createStoredIds } from './storedIds';

export type ServiceRequests = ReturnType<typeof createServiceRequests>;

/** The service refused, or could not be reached. Its message is for the player. */
export class ServiceError extends Error {
  readonly code: string | null;
  /** The HTTP status. Null when no answer came. */
  readonly status: number | null;
  constructor(message: string, { status, code }: Partial<ServiceRefusal> = {}, options?: ErrorOptions) {
    super(message, options);
    this.status = status ?? null;
    this.code = code ?? null;
  }
}

/** Nobody is signed in, or no longer. */
export const isSignedOut = (error: unknown) => error instanceof ServiceError && error.status === 401;
/** The service has no such thing, at least not for this user. */
export const isUnknown = (error: unknown) => error instanceof ServiceError && error.status === 404;
/** The service has not refused: it could not be reached, knew no user, or failed. Later it may do the same without a word. */
export const mayWorkLater = (error: unknown) =>
  isSignedOut(error) || (error instanceof ServiceError && (error.status === null || error.status >= 500));

const ANSWERS_WITHIN_MS = 60_000;
/** A sign-in waits for it. */
const PROFILE_COMES_WITHIN_MS = 10_000;

export type RequestOf<Line extends ServiceLine> = Omit<
  Parameters<typeof askService<Line>>[2],
  'token' | 'timeoutMs'
> & {
  timeoutMs?: number;
};

/**
 * Asks the service in the name of the signed-in user. `onOtherSource`: some stored ids don't count any more, since another service
 * or account is in use, or an older copy of the service's file.
 */
export function createServiceRequests(services: Services, isOurs: Containers['isOurs'], onOtherSource: () => void) {
  let source: Promise<void> | null = null;
  /** How often the source has changed. */
  let changes = 0;
  /** How often it was asked for. */
  let learning = 0;

  /** A refusal is an error, and so is an answer for who has meanwhile gone. */
  async function ask<Line extends ServiceLine>(line: Line, request: RequestOf<Line>): Promise<AnswerOf<Line>> {
    const changesBefore = changes;
    const checkSource = () => {
      if (changes !== changesBefore) throw new ServiceError(ACCOUNT_CHANGED);
    };
    await knowSource();
    checkSource();
    const answer = await send(line, request);
    checkSource();
    return answer;
  }

  function knowSource(): Promise<void> {
    source ??= learnSource();
    return source;
  }

  /** Who gives the ids, and which of the stored ones are right. While that can't be known, they count as before. */
  async function learnSource() {
    learning += 1;
    const own = learning;
    try {
      const { data } = await send('GET /v1/my-profile', { timeoutMs: PROFILE_COMES_WITHIN_MS });
      const name = [data.service, data.user_id].filter(Boolean).join(' ');
      if (services.db) await keepSource(services.db, name, () => own === learning);
    } catch (error) {
      if (mayWorkLater(error) && own === learning) source = null;
    }
  }

  /** `isWanted`: nobody else has signed in since then. */
  async function keepSource(db: DatabaseService, name: string, isWanted: () => boolean) {
    const ids = createStoredIds({ db, isOurs, find: findWhile(isWanted) });
    const before = db.getRemoteSource();
    const isOlderCopy = await ids.isOlderCopy(name);
    if (name === before && !isOlderCopy) return;
    leaveSource(db);
    await ids.confirm(name, isOlderCopy);
    db.setRemoteSource(name);
    if (before !== null) services.window?.send('analysis:otherService');
  }

  /** Until the next one is known no id counts. */
  function leaveSource(db: DatabaseService) {
    const before = db.getRemoteSource();
    db.setRemoteSource('');
    if (before === null) return;
    console.log('[AnalysisService] Another service or account, or an older copy: what it has not given counts no more');
    changes += 1;
    onOtherSource();
  }

  /** Answers null where the service knows of nothing. What it says to the next user is no answer for the last one. */
  const findWhile =
    (isWanted: () => boolean) =>
    async <Line extends ServiceLine>(line: Line, request: RequestOf<Line>) => {
      const answer = await send(line, request).catch(error => {
        if (isUnknown(error)) return null;
        throw error;
      });
      if (!isWanted()) throw new ServiceError(ACCOUNT_CHANGED);
      return answer;
    };

  async function send<Line extends ServiceLine>(line: Line, request: RequestOf<Line>): Promise<AnswerOf<Line>> {
    const serviceUrl = (await services.outside)?.serviceUrl;
    if (!serviceUrl) throw new ServiceError('There is no analysis service.');
    const token = await (await services.auth)?.getAccessToken();
    console.log(`[AnalysisService] ${line} ${Object.values(request.path ?? {}).join(' ')} (token: ${Boolean(token)})`);
    const reply = await reach(
      askService(serviceUrl, line, { timeoutMs: ANSWERS_WITHIN_MS, ...request, token } as never),
      isOnThisComputer(serviceUrl) ? SERVICE_IS_STARTING : UNREACHABLE,
    );
    if (reply.ok) return reply.answer as AnswerOf<Line>;
    console.error(`[AnalysisService] ${line} was refused:`, reply.status, reply.message);
    throw new ServiceError(reply.message, reply);
  }

  return {
    ask,
    /** For who reads stored ids before he asks. */
    knowSource,
    /** For who has just signed in. */
    async renewSource() {
      source = learnSource();
      await source;
      if (source !== null || !services.db?.getRemoteSource()) return;
      leaveSource(services.db); // the next answer tells it
      services.window?.send('analysis:otherService');
    },

    /** What was told of a request, for who has missed some of it. */
    async fetchAnalysisEvents(requestId: string, from: number) {
      const line = 'GET /v1/analysis-requests/:requestId/events';
      return (await ask(line, { path: { requestId }, query: { from } })).data ?? null;
    },

    /** Whether the service runs on this computer, for development or in place of the real one. */
    async isLocal() {
      return isOnThisComputer((await services.outside)?.serviceUrl ?? '');
    },
  };
}

const ACCOUNT_CHANGED = 'The account has changed. Please try again.';
const UNREACHABLE = 'The analysis service could not be reached. Check your connection.';

/** Whatever kept an answer from coming, the player reads what it means for him. */
export async function reach<Value>(answer: Promise<Value>, message = UNREACHABLE): Promise<Value> {
  try {
    return await answer;
  } catch (cause) {
    if (cause instanceof SyntaxError) throw cause; // it answered, but no JSON
    throw new ServiceError(message, {}, { cause });
  }
}
