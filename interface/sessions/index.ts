export { sessionLists } from './sessionsStore';
