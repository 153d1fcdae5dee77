import {
  Crosshair,
  Dumbbell,
  LayoutDashboard,
  Library,
  List,
  type LucideProps,
  ScanSearch,
  Settings,
  Users,
} from 'lucide-react';
import type { ComponentType } from 'react';
import { PatternsNavIcon, PlanNavIcon } from './navIcons';

export type NavItem = {
  id: string;
  label: string;
  path: string;
  icon: ComponentType<LucideProps>;
  /** What analytics call it, where that is not its id. */
  analyticsItem?: string;
  isNew?: boolean;
};

/** The main destinations from top to bottom. Those without a screen are left out. */
export const SIDEBAR_NAV_ITEMS: NavItem[] = [
  { id: 'dashboard', label: 'Dashboard', path: '/', icon: LayoutDashboard },
  { id: 'analyze', label: 'Analyze', path: '/analyze', icon: ScanSearch },
  { id: 'drills', label: 'Practice', path: '/drills', icon: Dumbbell, analyticsItem: 'practice' },
  { id: 'sessions', label: 'Sessions', path: '/sessions', icon: List },
  { id: 'patterns', label: 'Patterns', path: '/patterns', icon: PatternsNavIcon },
  { id: 'training-plan', label: 'Plan', path: '/training-plan', icon: PlanNavIcon, analyticsItem: 'plan', isNew: true },
  { id: 'players', label: 'Players', path: '/players', icon: Users },
  { id: 'spots', label: 'My Spots', path: '/spots', icon: Crosshair },
  { id: 'hands', label: 'Library', path: '/hands', icon: Library, analyticsItem: 'library' },
];

/** Stands apart from the others, at the end. */
export const SETTINGS_ITEM: NavItem = { id: 'settings', label: 'Settings', path: '/settings', icon: Settings };

export const isActivePath = (path: string, pathname: string) =>
  path === '/' ? pathname === '/' : pathname.startsWith(path);
