/*
 * Holds the onboarding steps as plain data, in the order of the array. The key ties a row to its
 * task in the progress store, and the compiler rejects one that isn't an OnboardingTask.
 */
import { Dumbbell, Eye, type LucideIcon, MessageCircle, Palette, Play, Search, StickyNote, Upload } from 'lucide-react';
import type { OnboardingTask } from './progressStore';

/**
 * Rows have to be told apart by key and not by route, since reviewing a hand and taking a note
 * both lead to '/sessions'. Whoever handles a row has to check for a missing route before
 * navigating.
 */
type ChecklistRow = { key: OnboardingTask; label: string; color: string; icon: LucideIcon; route?: string };

/** The first steps, in order. The one without a route runs the import instead. */
export const ONBOARDING_CHECKLIST: ChecklistRow[] = [
  { key: 'importSession', label: 'Import a session', color: '#EE7B30', icon: Upload },
  { key: 'reviewHand', label: 'Review a hand', color: '#F43F5E', icon: Play, route: '/sessions' },
  { key: 'askCoach', label: 'Ask the coach', color: '#3B82F6', icon: MessageCircle, route: '/analyze' },
  { key: 'takeNote', label: 'Take a note', color: '#F59E0B', icon: StickyNote, route: '/sessions' },
  { key: 'completeDrill', label: 'Complete a drill', color: '#22C55E', icon: Dumbbell, route: '/drills' },
  { key: 'discoverLeak', label: 'Find a leak', color: '#EC4899', icon: Search, route: '/leaks' },
  { key: 'scoutOpponent', label: 'Scout an opponent', color: '#14B8A6', icon: Eye, route: '/players' },
  { key: 'customizeTable', label: 'Customize your table', color: '#F97316', icon: Palette, route: '/settings' },
];
