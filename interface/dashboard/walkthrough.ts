/*
 * Holds the fixed content of the dashboard's introduction: the steps of how the app works, in
 * reading order, and the shortcuts worth knowing first. The hints are built from the shared
 * command definitions once, when the module loads.
 */
import { COMMANDS } from '../../bridge/commands';
import { shortcutsOf } from '../commands/keyboardShortcuts';

type Step = {
  title: string;
  description: string;
  /** Where it happens. It is left out while that screen is missing. */
  path?: string;
};

export const HOW_IT_WORKS_STEPS: Step[] = [
  {
    title: 'Point it at your folder',
    description: 'The hand-history folder PokerStars, GG, 888 or ACR already writes to. Once, on this machine.',
  },
  {
    title: 'Sessions import themselves',
    description: 'New files are parsed as they land, while you are still at the table.',
  },
  {
    title: 'Every decision gets priced',
    description: 'Each action measured against solver-optimal play, then explained in plain English.',
    path: '/analyze',
  },
  {
    title: 'You drill what repeats',
    description: 'The mistakes that keep coming back become patterns, and patterns become your plan.',
    path: '/drills',
  },
];

/**
 * Commands are referred to by their definitions rather than by written-out keys, so a hint has no
 * second copy of a key to keep in step.
 */
const { previousHand, nextHand, previousAction, nextAction, jumpToStreet, playPause } = COMMANDS.replay;

/** The keys to know first. */
export const SHORTCUT_HINTS = shortcutsOf('dashboard', [
  COMMANDS.menu.import,
  previousHand,
  nextHand,
  previousAction,
  nextAction,
  jumpToStreet,
  playPause,
  COMMANDS.general.leave,
]);
