import { Check, Pencil, X } from 'lucide-react';
import { type KeyboardEvent, type MouseEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { takeKey } from '../../kit/keys';
import { IconButton } from '../../pieces/IconButton';
import { MiddleCut } from '../../pieces/MiddleCut';

/** A longer title, mostly the name of a file, keeps to one line. */
const LONGEST_IN_LINES = 36;

type SessionTitleProps = { title: string; onTitleChange?: (title: string) => void };

/** The page's heading. Where it can be changed, a pencil turns it into a field. */
export function SessionTitle({ title, onTitleChange }: SessionTitleProps) {
  const [draft, setDraft] = useState<string | null>(null);
  const pencil = useRef<HTMLButtonElement>(null);

  function commit() {
    const newTitle = draft?.trim();
    if (newTitle && newTitle !== title) onTitleChange?.(newTitle);
    setDraft(null);
  }
  const cancel = () => setDraft(null);
  /** The field goes, and the focus with it, unless the pencil takes it back. */
  function close(act: () => void) {
    flushSync(act);
    pencil.current?.focus();
  }
  function onKeyDown(event: KeyboardEvent) {
    const act = { Enter: commit, Escape: cancel }[event.key];
    if (!act) return;
    takeKey(event); // or Enter would press the pencil at once, and Escape leave the screen, too
    close(act);
  }

  if (draft === null) {
    return (
      <div className="group/title flex min-w-0 items-center gap-1">
        {title.length > LONGEST_IN_LINES ? (
          <h1 className="type-title min-w-0">
            <MiddleCut text={title} />
          </h1>
        ) : (
          <h1 className="type-heading min-w-0 text-balance [overflow-wrap:anywhere]">{title}</h1>
        )}
        {onTitleChange && (
          <IconButton
            ref={pencil}
            icon={Pencil}
            label="Edit title"
            onClick={() => setDraft(title)}
            className="opacity-0 focus-visible:opacity-100 group-hover/title:opacity-100"
          />
        )}
      </div>
    );
  }
  return (
    <div className="flex min-w-0 flex-1 items-center gap-1">
      <input
        ref={selectAll}
        aria-label="Title"
        value={draft}
        onChange={event => setDraft(event.target.value)}
        onKeyDown={onKeyDown}
        onBlur={commit}
        className="type-heading w-full min-w-0 rounded-control border border-accent bg-card px-3 outline-none"
      />
      <IconButton icon={Check} label="Save" onMouseDown={keepFocus} onClick={() => close(commit)} />
      <IconButton icon={X} label="Cancel" onMouseDown={keepFocus} onClick={() => close(cancel)} />
    </div>
  );
}

const selectAll = (field: HTMLInputElement | null) => field?.select();

/** A field that loses the focus saves its text, also when the player meant to cancel. */
const keepFocus = (event: MouseEvent) => event.preventDefault();
