export { useAuthStore, whenAuthSettles } from './authStore';
export { createLiveOfUser } from './liveOfUser';
