export { useToast } from './ToastProvider';
export type { Toast } from './toastList';
