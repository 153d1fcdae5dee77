import { AnimatePresence, motion } from 'motion/react';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { ImportProgressBanner } from '../../imports/ImportProgressBanner';
import { appear } from '../../look/motion';
import { useMediaQuery } from '../../look/useMediaQuery';
import { UpdateBanner } from '../../updates';
import { Sidebar } from '../sidebar/Sidebar';
import { GrainBackground } from './GrainBackground';

export type PageFrame = {
  title?: string;
  /** Where the crumb before the title leads. */
  backPath?: string;
  /** Controls at the right end of the title bar. */
  actions?: ReactNode;
  /** Takes the place of the whole title bar. Such a screen scrolls and appears in its own way. */
  bar?: ReactNode;
  /** Forces the sidebar into its narrow form. */
  collapsed?: boolean;
  /** Paths with the same key change without a transition. */
  transitionKey?: string;
};

/** The frame in which most screens stand. It stays while they change. */
export function PageLayout({ children, ...frame }: PageFrame & { children: ReactNode }) {
  const isCramped = useMediaQuery('(max-width: 999px)'); // a small window, or a large zoom

  return (
    // A screen that rises into its place reaches beyond the window for a moment, which must not bring a scroll bar.
    <div className="flex h-full flex-col overflow-clip bg-ground">
      {frame.bar ?? <TitleBar {...frame} />}
      <div className="relative flex min-h-0 flex-1">
        <GrainBackground />
        <Sidebar collapsed={frame.collapsed || isCramped} />
        <main className="relative min-w-0 flex-1">
          {frame.bar ? children : <Transition transitionKey={frame.transitionKey}>{children}</Transition>}
        </main>
      </div>
    </div>
  );
}

export const TitleBar = ({ title, backPath, actions }: PageFrame) => (
  <header className="grid h-10 shrink-0 grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-center gap-4 border-line border-b px-3">
    <ImportProgressBanner />
    <nav className="type-small flex items-center gap-2" aria-label="Location">
      {backPath && (
        <Link to={backPath} className="rounded text-text-2 transition hover:text-text">
          {BACK_LABELS[backPath] ?? 'Back'}
        </Link>
      )}
      {backPath && title && <span className="text-faint">/</span>}
      {title && <span className="font-medium">{title}</span>}
    </nav>
    <div className="flex items-center justify-end gap-2">
      <UpdateBanner />
      {actions}
    </div>
  </header>
);

function Transition({ transitionKey, children }: { transitionKey?: string; children: ReactNode }) {
  return (
    <AnimatePresence mode="wait" initial={false}>
      <motion.div key={transitionKey} className="h-full overflow-y-auto" {...appear}>
        {children}
      </motion.div>
    </AnimatePresence>
  );
}

const BACK_LABELS: Record<string, string> = {
  '/': 'Dashboard',
  '/players': 'Players',
  '/sessions': 'Sessions',
};
