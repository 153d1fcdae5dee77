import { ChevronRight } from 'lucide-react';

/** Between two streets. */
export const Chevron = () => (
  <ChevronRight size={16} strokeWidth={1.75} className="shrink-0 self-center text-text-3" aria-hidden />
);
