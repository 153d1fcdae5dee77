/*
 * Lays out the whole sidebar from top to bottom: import, destinations, cards, feedback, settings
 * and account. The width is decided once, here, and handed down as `isNarrow`, so that all parts
 * change form together. Rows and cards that lead to a screen appear only if `hasScreen` knows it,
 * and feedback and account only if a service address is set.
 */
import { useEffect } from 'react';
import { useHasScreen } from '../../kit/screens';
import { classes } from '../../look/classes';
import { outside } from '../../service/outside';
import { startUnanalyzedSessionsWatch } from '../../sessions/unanalyzedSessionsStore';
import { Account } from './Account';
import { ContinueCard } from './ContinueCard';
import { FeedbackEntry } from './FeedbackEntry';
import { ImportEntry } from './ImportEntry';
import { LastDrillCard } from './LastDrillCard';
import { NarrowToggle } from './NarrowToggle';
import { NavEntry } from './NavEntry';
import { SETTINGS_ITEM, SIDEBAR_NAV_ITEMS } from './navItems';
import { SidebarCards } from './SidebarCard';
import { useSidebar } from './sidebarStore';
import { UnanalyzedCount } from './UnanalyzedCount';

/** The column with the main destinations. `collapsed` forces the narrow form and leaves the user's choice alone. */
export function Sidebar({ collapsed = false }: { collapsed?: boolean }) {
  // Either source is enough. With `collapsed` forced, the toggle is left out below: it could
  // change the stored choice, but the column would stay narrow. Where the toggle is shown,
  // `isNarrow` therefore equals the stored value, which it relies on when it inverts it.
  const isNarrow = useSidebar(state => state.collapsed) || collapsed;
  const hasScreen = useHasScreen();
  // Handed over directly with no dependencies, so it starts once for each mount, and what it
  // returns is what React runs as the cleanup.
  useEffect(startUnanalyzedSessionsWatch, []);

  // When narrow, the reversed column puts the toggle above the import button on the page, while
  // the keyboard still reaches the import first.
  return (
    <aside
      className={classes(
        'relative flex h-full shrink-0 flex-col gap-4 border-line border-r p-3 low:gap-2 low:py-2',
        'transition-[width] duration-200 motion-reduce:transition-none',
        isNarrow ? 'w-16' : 'w-[260px]',
      )}
    >
      <div className={classes('flex gap-2', isNarrow && 'flex-col-reverse')}>
        <div className="min-w-0 flex-1">
          <ImportEntry isNarrow={isNarrow} />
        </div>
        {!collapsed && <NarrowToggle isNarrow={isNarrow} />}
      </div>
      {/* The margin leaves room for the frame of the focus. In a low window all entries fit by standing closer; with a large zoom they scroll. */}
      <nav aria-label="Main" className="-m-1 flex min-h-0 flex-col gap-1 overflow-y-auto p-1 low:gap-0">
        {SIDEBAR_NAV_ITEMS.filter(({ path }) => hasScreen(path)).map(item => (
          <div key={item.id} className="relative">
            <NavEntry item={item} isNarrow={isNarrow} />
            {item.id === 'sessions' && <UnanalyzedCount isNarrow={isNarrow} />}
          </div>
        ))}
      </nav>
      <div className="flex grow flex-col gap-1 low:gap-0">
        <SidebarCards>
          {hasScreen('/session/:id') && <ContinueCard isNarrow={isNarrow} />}
          {hasScreen('/drill') && <LastDrillCard isNarrow={isNarrow} />}
        </SidebarCards>
        {outside.serviceUrl && <FeedbackEntry isNarrow={isNarrow} />}
        {hasScreen(SETTINGS_ITEM.path) && <NavEntry item={SETTINGS_ITEM} isNarrow={isNarrow} />}
      </div>
      {outside.serviceUrl && <Account isNarrow={isNarrow} />}
    </aside>
  );
}
