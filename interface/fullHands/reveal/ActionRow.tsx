/*
 * Draws one line of a hand's timeline: seat, icon, action with its size, then an optional note and
 * grade. Given a detail, the line becomes a button that unfolds it; otherwise it is plain text.
 * The row keeps no state of its own, so whoever renders it decides which row is open.
 */
import type { ReactNode } from 'react';
import { actionSizeLabel } from '../../../drills/drillWords';
import { seatName } from '../../../handHistory/positions';
import { classes } from '../../look';
import { OpenMark } from '../../pieces/OpenMark';
import { Unfolding } from '../../pieces/Unfolding';
import { actionIcon } from './looks';
import type { RevealAction } from './revealTimeline';

type ActionRowProps = {
  item: RevealAction;
  isDim?: boolean;
  /** Below the action, and at the right end. */
  note?: ReactNode;
  grade?: ReactNode;
  /** What the row opens. Without it it can't be pressed. */
  detail?: ReactNode;
  /**
   * Both matter only together with a detail. The row merely reports a press, and the owner has to
   * pass the new value back.
   */
  isOpen?: boolean;
  onToggle?: () => void;
};

/** Who did what, and what there is to say about it. */
export function ActionRow({ item, isDim, note, grade, detail, isOpen = false, onToggle }: ActionRowProps) {
  // An amount of 0 or none is handed to the label as null, so it is treated as an action without a
  // size.
  const { position, actionType, amountBB, isHero } = item;
  const Icon = actionIcon(actionType);
  const line = (
    <>
      <span className={classes('w-9 shrink-0 font-medium text-[12px]', isHero && !isDim ? 'text-text' : 'text-text-2')}>
        {seatName(position)}
      </span>
      <Icon size={16} strokeWidth={1.75} className="shrink-0 text-text-2" aria-hidden />
      <span className="min-w-0 flex-1">
        <span className={classes('block', isHero && !isDim ? 'font-medium text-text' : 'text-text-2')}>
          {actionSizeLabel(actionType, amountBB || null)}
        </span>
        {note}
      </span>
      {grade}
    </>
  );
  const look = 'type-small flex w-full items-center gap-2.5 rounded-lg px-2.5 text-left';
  // Any falsy detail counts as none, so callers may pass the result of a condition. The hero's
  // rows keep the height of the pressable ones, the others are lower.
  if (!detail) return <div className={classes(look, isHero ? 'min-h-9 py-1.5' : 'h-7')}>{line}</div>;
  return (
    <div className={classes('rounded-lg transition', isOpen && 'bg-card')}>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={onToggle}
        className={classes(look, 'min-h-9 py-1.5 transition hover:bg-card-hover')}
      >
        {line}
        <OpenMark isOpen={isOpen} className="text-text-2 duration-200" />
      </button>
      <Unfolding isOpen={isOpen}>
        <div className="space-y-2 px-2.5 pt-1 pb-3">{detail}</div>
      </Unfolding>
    </div>
  );
}
