export { roomName } from './sessionLabels';
export { sessionLists } from './sessionsStore';
