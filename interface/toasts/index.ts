export { tellFailure } from './failures';
export { useToast } from './ToastProvider';
export type { Toast } from './toastList';
