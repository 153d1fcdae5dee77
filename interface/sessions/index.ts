export { roomName } from './rooms';
export { sessionLists } from './sessionsStore';
