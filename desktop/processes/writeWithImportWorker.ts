import type { ImportCalls } from '../import/importCalls';
import type { Services } from '../services';

/**
 * Runs a write that takes long in a large library. In the import process it waits for no import, and the window not for it.
 * Here it runs only when that process can't do it.
 */
export async function writeWithImportWorker<Name extends keyof ImportCalls>(
  { imports }: Services,
  name: Name,
  here: ImportCalls[Name],
  ...args: Parameters<ImportCalls[Name]>
): Promise<Awaited<ReturnType<ImportCalls[Name]>>> {
  try {
    if (imports) return await imports.call(name, ...args);
  } catch (error) {
    console.warn(`[Main] The import process could not run ${name} (non-fatal):`, error);
  }
  return (here as (...args: unknown[]) => Awaited<ReturnType<ImportCalls[Name]>>)(...args);
}
