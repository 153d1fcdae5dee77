import { useLocation, useNavigate } from 'react-router';
import { isActivePath, type NavItem } from './navItems';
import { SidebarEntry } from './SidebarEntry';
import { useNavClick } from './useNavClick';

/** For a screen that keeps its place: he has not come back to it, but begins anew. */
const FROM_START = { isFromStart: true };

/** A row of the sidebar that leads to a screen. */
export function NavEntry({ item, isNarrow }: { item: NavItem; isNarrow: boolean }) {
  const { id, label, path, icon, analyticsItem = id, isNew } = item;
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const navClick = useNavClick();
  const open = () => {
    navClick(analyticsItem);
    navigate(path, { state: FROM_START });
  };
  return (
    <SidebarEntry
      icon={icon}
      label={label}
      isNarrow={isNarrow}
      isActive={isActivePath(path, pathname)}
      onClick={open}
      mark={isNew && <NewMark isNarrow={isNarrow} />}
    />
  );
}

const NewMark = ({ isNarrow }: { isNarrow: boolean }) =>
  isNarrow ? (
    <span className="absolute top-2 right-2 size-1.5 rounded-full bg-accent" />
  ) : (
    <span className="type-badge ml-auto rounded bg-accent/15 px-1.5 text-[12px] text-accent leading-4">New</span>
  );
