export { followDrillPlay } from './followDrillPlay';
export { drillSessionStore, useDrillSession } from './session/drillSessionStore';
export { getStoredDrillSessionId } from './session/storedSession';
export { type StartFailure, useSignatureDrill } from './useSignatureDrill';
