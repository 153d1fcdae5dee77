import { createStore } from 'zustand/vanilla';

export type ToastType = 'success' | 'error' | 'warning' | 'info' | 'loading';

export type Toast = {
  id: number;
  type: ToastType;
  message: string;
  /** Milliseconds until it closes by itself. 0 leaves it open. */
  duration: number;
  action?: { label: string; onClick: () => void };
  /** From 0 to 1, while something is loading. Without it nobody knows how long it takes. */
  progress?: number;
};

type Options = Partial<Omit<Toast, 'id' | 'message'>>;

const CLOSES_AFTER_MS = 4000;

/** The notices on the page, in the order in which they came, and what can be done with them. */
export function createToastList() {
  const list = createStore<Toast[]>(() => []);
  const add = (type: ToastType, duration: number) => (message: string, options?: Options) => {
    const id = Date.now() + Math.random();
    list.setState([...list.getState(), { type, duration, message, ...options, id }], true);
    return id;
  };

  return {
    list,
    success: add('success', CLOSES_AFTER_MS),
    error: add('error', CLOSES_AFTER_MS),
    warning: add('warning', CLOSES_AFTER_MS),
    info: add('info', CLOSES_AFTER_MS),
    loading: add('loading', 0),
    update: (id: number, changes: Partial<Omit<Toast, 'id'>>) =>
      list.setState(
        list.getState().map(toast => (toast.id === id ? { ...toast, ...changes } : toast)),
        true,
      ),
    remove: (id: number) =>
      list.setState(
        list.getState().filter(toast => toast.id !== id),
        true,
      ),
  };
}

export type Toasts = Omit<ReturnType<typeof createToastList>, 'list'>;
