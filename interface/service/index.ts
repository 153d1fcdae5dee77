export { apiClient } from './apiClient';
export { outside } from './outside';
export { userApiClient } from './userApiClient';
