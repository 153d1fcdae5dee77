import { JsonText } from '../../bridge/requests';
import type { Services } from '../services';
import type { QueryTarget } from '../workerMessages';
import { QueryWorkerUnavailableError } from './queryWorkerClient';

/** The services that the query process has too. */
type Queried = Required<Pick<Services, QueryTarget>>;
export type Operation<Target extends QueryTarget> = keyof Queried[Target] & string;
export type Arguments<Target extends QueryTarget, Name extends Operation<Target>> = Queried[Target][Name] extends (
  ...args: infer Args
) => unknown
  ? Args
  : never;
type Value<Target extends QueryTarget, Name extends Operation<Target>> = Queried[Target][Name] extends (
  ...args: never[]
) => infer Result
  ? Awaited<Result>
  : never;

/**
 * Runs an operation of the database or the analytics in the query process, and in this one when that can't answer. An
 * operation that failed there is not tried again.
 */
export async function runWithQueryWorker<Target extends QueryTarget, Name extends Operation<Target>>(
  services: Services,
  target: Target,
  name: Name,
  ...args: Arguments<Target, Name>
): Promise<Value<Target, Name> | JsonText<Value<Target, Name>>> {
  try {
    if (services.queries) return (await services.queries.run(target, name, args)) as JsonText<Value<Target, Name>>;
  } catch (error) {
    if (!(error instanceof QueryWorkerUnavailableError)) throw error;
  }
  const service = services[target] as unknown as Record<string, (...args: unknown[]) => Value<Target, Name>>;
  return service[name]!(...args);
}

/** The same for who works with the answer himself. */
export async function readWithQueryWorker<Target extends QueryTarget, Name extends Operation<Target>>(
  ...request: Parameters<typeof runWithQueryWorker<Target, Name>>
): Promise<Value<Target, Name>> {
  const answer = await runWithQueryWorker(...request);
  return answer instanceof JsonText ? JSON.parse(String(answer.json)) : answer;
}
