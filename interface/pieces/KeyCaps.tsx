import { classes } from '../look';

/** Keys to press together, as they stand on a keyboard. "mod" is Command on a Mac and Control elsewhere. */
export function KeyCaps({ keys, className }: { keys: string[]; className?: string }) {
  return (
    <span className={classes('inline-flex shrink-0 gap-1', className)}>
      {keys.map(key => (
        <kbd
          key={key}
          className="inline-grid h-5 min-w-5 place-items-center rounded-[5px] border border-line-strong bg-white/5 px-1.5 font-sans text-[11px] text-text-2 leading-none"
        >
          {key === 'mod' ? modKeyLabel() : key}
        </kbd>
      ))}
    </span>
  );
}

export const modKeyLabel = () => (window.ostelvan.platform.isMac ? '⌘' : 'Ctrl');
