export { loadSessions, sessionsChanged } from './sessionsStore';
