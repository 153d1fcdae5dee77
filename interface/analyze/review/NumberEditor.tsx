import { Pencil } from 'lucide-react';
import { type KeyboardEvent, useRef, useState } from 'react';
import { takeKey } from '../../kit/keys';
import { classes } from '../../look';

type NumberEditorProps = {
  /** What the number is, for screen readers. */
  label: string;
  value: number;
  unit?: string;
  /** Nobody has told it, so that it counts as told once it is confirmed. */
  isAssumed?: boolean;
  onChange: (value: number) => void;
};

const LOOK = 'type-small h-8 rounded-lg px-2 text-right font-medium';

/** A number that a click turns into a field. Only a number above 0 takes its place. */
export function NumberEditor({ label, value, unit = '', isAssumed = false, onChange }: NumberEditorProps) {
  const [isEdited, setIsEdited] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const shown = String(Number(value.toFixed(2)));

  function leave(typed: string) {
    setIsEdited(false);
    if ((isAssumed || typed !== shown) && Number(typed) > 0) onChange(Number(typed));
  }
  function onKeyDown(event: KeyboardEvent<HTMLInputElement>) {
    if (event.key !== 'Enter' && event.key !== 'Escape') return;
    takeKey(event); // it closes the field, nothing around it
    if (event.key === 'Enter') leave(event.currentTarget.value);
    else setIsEdited(false);
    requestAnimationFrame(() => button.current?.focus());
  }

  if (isEdited) {
    return (
      <input
        type="number"
        min={0}
        step="any"
        aria-label={label}
        defaultValue={shown}
        // biome-ignore lint/a11y/noAutofocus: the player has just pressed the number to change it
        autoFocus
        onFocus={({ currentTarget }) => currentTarget.select()}
        onBlur={({ currentTarget }) => leave(currentTarget.value)}
        onKeyDown={onKeyDown}
        className={classes(LOOK, 'w-24 border border-accent bg-card outline-none')}
      />
    );
  }
  return (
    <button
      ref={button}
      type="button"
      aria-label={`${label}: ${shown}${unit}. Change it`}
      onClick={() => setIsEdited(true)}
      className={classes(LOOK, 'inline-flex items-center gap-2 transition hover:bg-card-hover')}
    >
      {shown}
      {unit}
      {isAssumed && <Pencil size={12} strokeWidth={1.75} className="text-text-2" aria-hidden />}
    </button>
  );
}
