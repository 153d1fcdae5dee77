import { readLocal, writeLocal } from '../../kit/localStore';

/** The session to go on with after a restart. */
export const DRILL_PLAY_SESSION_ID_KEY = 'drillPlay.sessionId';

export const getStoredDrillSessionId = () => readLocal(DRILL_PLAY_SESSION_ID_KEY) || null;
export const storeDrillSessionId = (sessionId: string | null) => writeLocal(DRILL_PLAY_SESSION_ID_KEY, sessionId);
