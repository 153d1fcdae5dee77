import type { Handlers } from '../../bridge/requests';
import { answering, failing } from './missing';

const none = answering([]);
const nothing = answering(null);
const notReady = failing('Database service not initialized');

export const dbHandlers = {
  'db:getSessions': none,
  'db:getSittings': none,
  'db:getTournamentBuyIns': answering({}),
  'db:getSessionSittingLinks': none,
  'db:getSitting': nothing,
  'db:getSession': nothing,
  'db:insertSession': notReady,
  'db:updateSession': notReady,
  'db:deleteSession': notReady,
  'db:deleteSessions': notReady,
  'db:setSessionCollection': notReady,
  'db:getHands': none,
  'db:getHand': nothing,
  'db:insertHand': notReady,
  'db:insertHandsBatch': notReady,
  'db:updateHand': notReady,
  'db:deleteHand': notReady,
  'db:deleteHands': notReady,
  'db:getHandNotes': notReady,
  'db:updateHandNotes': notReady,
  'db:getPerformanceData': none,
  'db:getSessionPerformanceData': none,
  'db:getDashboardStats': answering({ totalHands: 0, totalSessions: 0, totalProfitBB: 0, bb100: 0 }),
  'db:getCashoutHeroes': none,
  'db:getAnalysis': nothing,
  'db:insertAnalysis': notReady,
  'db:updateAnalysis': notReady,
  'db:getRoomConfigs': none,
  'db:getRoomConfig': nothing,
  'db:upsertRoomConfig': notReady,
  'db:getPreference': nothing,
  'db:setPreference': notReady,
  'db:getAllPreferences': notReady,
  'db:updateSettings': notReady,
  'db:clearAllData': notReady,
  'db:resetDatabase': notReady,
} satisfies Partial<Handlers>;
