import { afterAll, beforeAll } from 'vitest';
import { type Ask, type ServiceProcess, startServiceProcess } from './serviceProcess';

/** The real service that all tests of a file use. `ask` asks it in the name of Anna. */
export function shareService() {
  /** Empty until the tests run, so that it can be handed on before. */
  const service = {} as ServiceProcess;
  let askAsAnna: Ask;
  beforeAll(async () => {
    Object.assign(service, await startServiceProcess());
    askAsAnna = await service.as('anna');
  });
  afterAll(() => service.close());
  const ask: Ask = (...request) => askAsAnna(...request);
  return { service, ask };
}
