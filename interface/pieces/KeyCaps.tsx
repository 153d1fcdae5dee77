import { classes } from '../look';

type KeyCapsProps = {
  /** In the form of `useKeys`. What is no key, such as "1–5", is drawn as it stands. */
  keys: string[];
  className?: string;
};

/** Keys as they look on a keyboard. */
export function KeyCaps({ keys, className }: KeyCapsProps) {
  return (
    <span className={classes('inline-flex shrink-0 gap-1', className)}>
      {keys.flatMap(capsOf).map(cap => (
        <kbd
          key={cap}
          className="inline-grid h-5 min-w-5 place-items-center rounded-[5px] border border-line-strong bg-white/5 px-1.5 font-sans text-[11px] text-text-2 leading-none"
        >
          {cap}
        </kbd>
      ))}
    </span>
  );
}

/** "Mod+o" has two caps. */
const capsOf = (key: string) =>
  key.split('+').map(part => {
    if (part === 'Mod') return window.ostelvan.platform.isMac ? '⌘' : 'Ctrl';
    return CAPS.get(part) ?? (part.length === 1 ? part.toUpperCase() : part);
  });

const CAPS: ReadonlyMap<string, string> = new Map([
  [' ', 'Space'],
  ['Escape', 'Esc'],
  ['ArrowLeft', '←'],
  ['ArrowRight', '→'],
  ['ArrowUp', '↑'],
  ['ArrowDown', '↓'],
]);
