export { apiClient } from './apiClient';
export { outside } from './outside';
export { createRealtime, type HandlersOf, type Realtime } from './realtime';
export { userApiClient } from './userApiClient';
