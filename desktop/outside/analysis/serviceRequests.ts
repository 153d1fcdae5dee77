import { isOnThisComputer, SERVICE_IS_STARTING } from '../../../bridge/outside';
import type { AnswerOf, ServiceLine } from '../../../bridge/service';
import type { Services } from '../../services';
import { askService } from '../askService';
import type { Containers } from './containers';
import { createIdSource } from './idSource';
import { ServiceError } from './serviceError';

export type ServiceRequests = ReturnType<typeof createServiceRequests>;

const ANSWERS_WITHIN_MS = 60_000;

export type RequestOf<Line extends ServiceLine> = Omit<
  Parameters<typeof askService<Line>>[2],
  'token' | 'timeoutMs'
> & {
  timeoutMs?: number;
};

/** Asks the service in the name of the signed-in user. `onOtherSource` hears when stored ids don't count any more. */
export function createServiceRequests(services: Services, isOurs: Containers['isOurs'], onOtherSource: () => void) {
  const source = createIdSource({ services, isOurs, send, onOtherSource });

  /** A refusal is an error, and so is an answer for who has meanwhile gone. */
  async function ask<Line extends ServiceLine>(line: Line, request: RequestOf<Line>): Promise<AnswerOf<Line>> {
    const checkSource = source.watch();
    await source.know();
    checkSource();
    const answer = await send(line, request);
    checkSource();
    return answer;
  }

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
    source,

    /** Somebody is, even while the identity provider can't renew his token. */
    isSignedIn: async () => (await (await services.auth)?.isAuthenticated()) ?? false,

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
