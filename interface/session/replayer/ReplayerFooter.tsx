/*
 * Draws the strip below a replayed hand, with key hints and a button that leads back. There are
 * two forms, one for the table and one for the ranges, built from the same three small pieces. The
 * hints are worked out once when the module loads, while the click handlers come from the parent.
 */
import type { ReactNode } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { shortcutsOf } from '../../commands/keyboardShortcuts';
import { classes } from '../../look/classes';
import { KeyCaps } from '../../pieces/KeyCaps';

const { playPause, previousHand, nextHand, previousAction, nextAction, restart, jumpToStreet } = COMMANDS.replay;
/**
 * Kept apart from play and pause because the ranges footer lists these alone, while the table's
 * footer puts play and pause in front of them.
 */
const WAYS = [previousHand, nextHand, previousAction, nextAction, restart, jumpToStreet];
const SHORTCUTS = shortcutsOf('footer', [playPause, ...WAYS]);
/**
 * The same commands are asked for under another name, so their hints can differ between the two
 * footers.
 */
const RANGES_SHORTCUTS = shortcutsOf('ranges', WAYS);
const { leaveHand, leaveTableOnly } = COMMANDS.sessionHand;

/**
 * Just these two commands are accepted, since the footer reads its button text and key from the
 * command it is given.
 */
type ReplayerFooterProps = { way: typeof leaveHand | typeof leaveTableOnly; onLeave: () => void };

/** The keys of the replay and the way back, where there is room for them. */
export const ReplayerFooter = ({ way, onLeave }: ReplayerFooterProps) => (
  <Footer>
    <Keys shortcuts={SHORTCUTS} />
    <Way keys={[way.shownKeys.footer]} onPress={onLeave} className="-mr-2 ml-auto">
      {way.footer}
    </Way>
  </Footer>
);

/** The same while the ranges stand in place of the table. Arrows then lead from decision to decision. */
export const RangesFooter = ({ onBack }: { onBack: () => void }) => (
  <Footer>
    <Way keys={[COMMANDS.ranges.toggle.keys[0]]} onPress={onBack} className="-ml-2">
      Back to the table
    </Way>
    <Keys shortcuts={RANGES_SHORTCUTS} />
  </Footer>
);

/**
 * Hidden until the surrounding container is 860 px wide. The button that leads back disappears
 * with the hints.
 */
const Footer = ({ children }: { children: ReactNode }) => (
  <footer className="hidden h-10 shrink-0 items-center gap-5 border-line border-t px-4 text-[12px] text-text-2 @min-[860px]:flex">
    {children}
  </footer>
);

/**
 * The label doubles as the React key, so no two shortcuts in one list may share it.
 */
const Keys = ({ shortcuts }: { shortcuts: typeof SHORTCUTS }) =>
  shortcuts.map(({ keys, label }) => (
    <span key={label} className="flex items-center gap-2 whitespace-nowrap">
      <KeyCaps keys={keys} />
      {label}
    </span>
  ));

type WayProps = { keys: string[]; onPress: () => void; className: string; children: ReactNode };

const Way = ({ keys, onPress, className, children }: WayProps) => (
  <button
    type="button"
    onClick={onPress}
    className={classes(
      'flex h-8 items-center gap-2 whitespace-nowrap rounded-control px-2 transition hover:bg-card-hover hover:text-text',
      className,
    )}
  >
    <KeyCaps keys={keys} />
    {children}
  </button>
);
