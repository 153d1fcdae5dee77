/*
 * Draws a button that turns the check of the parsed hand on or off. It keeps no state: a click
 * reports the opposite of `enabled`, and the look changes once the caller passes the new value
 * back. Icon and words tell the present state, not what a click would do.
 */
import { ClipboardCheck, ClipboardX } from 'lucide-react';
import { classes } from '../../look';
import { Tooltip } from '../../pieces/Tooltip';
import { OPTION_BUTTON } from './OptionPanel';

type ReviewToggleProps = { enabled: boolean; onChange: (enabled: boolean) => void };

/** Whether the player first sees how his hand was read. */
export function ReviewToggle({ enabled, onChange }: ReviewToggleProps) {
  const Icon = enabled ? ClipboardCheck : ClipboardX;
  return (
    <Tooltip text={enabled ? 'Review parsed hand before analyzing' : 'Skip review, analyze directly'}>
      <button
        type="button"
        onClick={() => onChange(!enabled)}
        className={classes(OPTION_BUTTON, !enabled && 'text-text-2')}
      >
        <Icon size={16} strokeWidth={1.75} aria-hidden />
        <span className="max-lg:sr-only">{enabled ? 'Review on' : 'Review off'}</span>
      </button>
    </Tooltip>
  );
}
