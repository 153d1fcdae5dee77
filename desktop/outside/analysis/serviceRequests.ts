import { isOnThisComputer, SERVICE_IS_STARTING } from '../../../bridge/outside';
import type { AnswerOf, ServiceLine } from '../../../bridge/service';
import type { Services } from '../../services';
import { askService, type ServiceRefusal } from '../askService';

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

const ANSWERS_WITHIN_MS = 60_000;

type Request<Line extends ServiceLine> = Omit<Parameters<typeof askService<Line>>[2], 'token' | 'timeoutMs'> & {
  timeoutMs?: number;
};

/** Asks the service in the name of the signed-in user. */
export function createServiceRequests(services: Services) {
  /** A refusal is an error. */
  async function ask<Line extends ServiceLine>(line: Line, request: Request<Line>): Promise<AnswerOf<Line>> {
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
