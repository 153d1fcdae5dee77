import { LoaderCircle } from 'lucide-react';

/** Fills the window while the start waits for an answer. Most answers come before it can be seen. */
export function StartSpinner() {
  return (
    <div
      role="status"
      className="grid h-full place-items-center bg-ground transition-opacity delay-150 starting:opacity-0"
    >
      <LoaderCircle size={24} strokeWidth={1.75} className="animate-spin text-text-3" aria-hidden />
      <span className="sr-only">Starting Ostelvan</span>
    </div>
  );
}
