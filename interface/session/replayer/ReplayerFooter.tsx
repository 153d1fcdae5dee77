import { COMMANDS } from '../../../bridge/commands';
import { shortcutsOf } from '../../commands/keyboardShortcuts';
import { KeyCaps } from '../../pieces/KeyCaps';

const { playPause, previousHand, nextHand, previousAction, nextAction, restart, jumpToStreet } = COMMANDS.replay;
const SHORTCUTS = shortcutsOf('footer', [
  playPause,
  previousHand,
  nextHand,
  previousAction,
  nextAction,
  restart,
  jumpToStreet,
]);
const { leaveHand, leaveTableOnly } = COMMANDS.sessionHand;

type ReplayerFooterProps = { way: typeof leaveHand | typeof leaveTableOnly; onLeave: () => void };

/** The keys of the replay and the way back, where there is room for them. */
export const ReplayerFooter = ({ way, onLeave }: ReplayerFooterProps) => (
  <footer className="hidden h-10 shrink-0 items-center gap-5 border-line border-t px-4 text-[12px] text-text-2 @min-[860px]:flex">
    {SHORTCUTS.map(({ keys, label }) => (
      <span key={label} className="flex items-center gap-2 whitespace-nowrap">
        <KeyCaps keys={keys} />
        {label}
      </span>
    ))}
    <button
      type="button"
      onClick={onLeave}
      className="-mr-2 ml-auto flex h-8 items-center gap-2 whitespace-nowrap rounded-control px-2 transition hover:bg-card-hover hover:text-text"
    >
      <KeyCaps keys={[way.shownKeys.footer]} />
      {way.footer}
    </button>
  </footer>
);
