export { apiClient } from './apiClient';
export { outside } from './outside';
export { createRealtime, type HandlersOf, type Realtime } from './realtime';
export { isServiceStarting, RequestError } from './request';
export { userApiClient } from './userApiClient';
