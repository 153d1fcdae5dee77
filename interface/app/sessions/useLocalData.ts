/*
 * Wraps the database calls of `window.ostelvan` for components. Each read hands its failure to
 * `logged`, which supplies an empty list or null in place of the result.
 */
import type { HandLibraryFilter, SessionFilter } from '../../../bridge/filters';
import type { HandRow } from '../../../bridge/rows';

/** Reads sessions and hands. A failed read is logged and gives nothing, a failed change rejects. */
export const useLocalData = () => localData;

/**
 * Made once for the module, so every render gets the same object and effects may depend on it.
 */
const localData = {
  getSessions: (filter: SessionFilter = {}) =>
    window.ostelvan.db.getSessions(filter).catch(logged('Failed to get sessions:', [])),
  getSession: (id: number) => window.ostelvan.db.getSession(id).catch(logged('Failed to get session:', null)),
  getHands: (filter: HandLibraryFilter = {}) =>
    window.ostelvan.db.getHands(filter).catch(logged('Failed to get hands:', [])),
  getHand: (id: number) => window.ostelvan.db.getHand(id).catch(logged('Failed to get hand:', null)),
  updateHand: async (id: number, fields: Partial<HandRow>) => {
    try {
      return await window.ostelvan.db.updateHand(id, fields);
    } catch (error) {
      console.error('Failed to update hand:', error);
      // Thrown on after logging, so that the caller does not take the change as stored.
      throw error;
    }
  },
};

/**
 * Builds the handler for `catch`. Since it returns `nothing`, the promise resolves, and a caller
 * cannot tell a failed read from an empty one.
 */
function logged<Value>(message: string, nothing: Value) {
  return (error: unknown) => {
    console.error(message, error);
    return nothing;
  };
}
