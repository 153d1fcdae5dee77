import { KeyCaps } from '../../pieces/KeyCaps';
import { leaveHand } from '../chosenHand';

const KEYS = [
  { keys: ['Space'], label: 'Play/Pause' },
  { keys: ['↑', '↓'], label: 'Navigate hands' },
  { keys: ['←', '→'], label: 'Navigate actions' },
  { keys: ['R'], label: 'Restart' },
  { keys: ['1-5'], label: 'Jump to street' },
];

/** The keys of the replay, where there is room for them. */
export const ReplayerFooter = () => (
  <footer className="hidden h-10 shrink-0 items-center gap-5 border-line border-t px-4 text-[12px] text-text-2 @min-[860px]:flex">
    {KEYS.map(({ keys, label }) => (
      <span key={label} className="flex items-center gap-2 whitespace-nowrap">
        <KeyCaps keys={keys} />
        {label}
      </span>
    ))}
    <button
      type="button"
      onClick={leaveHand}
      className="-mr-2 ml-auto flex h-8 items-center gap-2 whitespace-nowrap rounded-control px-2 transition hover:bg-card-hover hover:text-text"
    >
      <KeyCaps keys={['ESC']} />
      Exit to overview
    </button>
  </footer>
);
