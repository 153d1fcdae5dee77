import { type Arguments, type Operation, runWithQueryWorker } from '../processes/runWithQueryWorker';
import type { Services } from '../services';
import type { QueryTarget } from '../workerMessages';

/**
 * Makes a handler that always answers. When its work fails, the log gets `failure` and the error, and `instead` makes the
 * answer from the error's text and from what was asked. A table that is not there yet is no failure.
 */
export const orAnswer =
  <Args extends unknown[], Value, Instead>(
    work: (...args: Args) => Value | Promise<Value>,
    instead: (error: string, ...args: Args) => Instead,
    failure: string,
  ) =>
  async (...args: Args): Promise<Value | Instead> => {
    try {
      return await work(...args);
    } catch (error) {
      const { message } = error as Error;
      if (!message.includes('no such table')) console.error(failure, error);
      return instead(message, ...args);
    }
  };

/** Makes a handler whose failures reach the log and the page. */
export const orFail =
  <Args extends unknown[], Value>(work: (...args: Args) => Value | Promise<Value>, failure: string) =>
  async (...args: Args): Promise<Value> => {
    try {
      return await work(...args);
    } catch (error) {
      console.error(failure, error);
      throw error;
    }
  };

/** Makes handlers for reads that run in the query process. Without the service they answer `empty`. Failures reach the page. */
export const failingQueriesOf =
  <Target extends QueryTarget>(services: Services, target: Target) =>
  <Name extends Operation<Target>, Empty>(name: Name, empty: Empty) =>
  async (...args: Arguments<Target, Name>) =>
    services[target] ? runWithQueryWorker(services, target, name, ...args) : empty;

/** The same for reads that answer `empty` when they fail, too. With a label the log tells how long each of them took. */
export const queriesOf =
  <Target extends QueryTarget>(services: Services, target: Target, timeLabel?: string) =>
  <Name extends Operation<Target>, Empty>(name: Name, empty: Empty, failure: string) => {
    const query = failingQueriesOf(services, target)(name, empty);
    return orAnswer(
      async (...args: Arguments<Target, Name>) => {
        const startedMs = performance.now();
        const answer = await query(...args);
        if (timeLabel) console.info(`${timeLabel} ${name}: ${Math.round(performance.now() - startedMs)}ms`);
        return answer;
      },
      () => empty,
      failure,
    );
  };
