export { useAuthStore, whenAuthSettles } from './authStore';
