export { followDrillPlay } from './followDrillPlay';
export { LAST_DRILL_KEY, type LastDrill, writeLastDrill } from './lastDrill';
export { drillSessionStore, useDrillSession } from './session/drillSessionStore';
export { getStoredDrillSessionId } from './session/storedSession';
export { type StartFailure, useSignatureDrill } from './useSignatureDrill';
