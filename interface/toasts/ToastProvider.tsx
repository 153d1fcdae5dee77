import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { showFailures } from './failures';
import { ToastPanel } from './ToastPanel';
import { createToastList, type Toasts } from './toastList';

const ToastContext = createContext<Toasts | null>(null);

/**
 * Shows the toasts in the top right corner, below the title bar and beside a panel at the right edge. Mounted once, at the root.
 */
export function ToastProvider({ children }: { children: ReactNode }) {
  const [toasts] = useState(createToastList);
  const list = useStore(toasts.list);
  useEffect(() => showFailures(toasts), [toasts]);
  return (
    <ToastContext value={toasts}>
      {children}
      <div
        aria-live="polite"
        className="pointer-events-none fixed top-[var(--toasts-top,48px)] right-[min(var(--right-panel,0px),100vw-392px)] z-50 mr-4 flex w-[360px] max-w-[calc(100vw-32px)] flex-col gap-2"
      >
        {list.map(toast => (
          <ToastPanel key={toast.id} toast={toast} close={() => toasts.remove(toast.id)} />
        ))}
      </div>
    </ToastContext>
  );
}

export function useToast(): Toasts {
  const toasts = useContext(ToastContext);
  if (!toasts) throw new Error('useToast must be used within a ToastProvider');
  return toasts;
}
