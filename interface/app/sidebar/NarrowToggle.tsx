/*
 * A button that switches the sidebar between wide and narrow through its store, and reports the
 * change.
 */
import { PanelLeftClose, PanelLeftOpen } from 'lucide-react';
import { useLocation } from 'react-router';
import { trackEvent } from '../../analytics/trackEvent';
import { IconButton } from '../../pieces/IconButton';
import { sidebarStore } from './sidebarStore';

export function NarrowToggle({ isNarrow }: { isNarrow: boolean }) {
  const { pathname } = useLocation();
  // Store and event both get the new state, not the present one: pressed while narrow, they
  // receive `collapsed: false`.
  const toggle = () => {
    sidebarStore.getState().setCollapsed(!isNarrow);
    trackEvent('nav_sidebar_toggled', { collapsed: !isNarrow, from_path: pathname });
  };
  return (
    <IconButton
      icon={isNarrow ? PanelLeftOpen : PanelLeftClose}
      label={isNarrow ? 'Expand menu' : 'Collapse menu'}
      onClick={toggle}
      className="h-9 w-10 low:h-8"
    />
  );
}
