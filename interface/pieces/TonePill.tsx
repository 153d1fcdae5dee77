/*
 * Draws a status word in an uppercase pill whose colours and weight come from an exported table,
 * looked up by tone.
 */
import type { ReactNode } from 'react';
import { classes } from '../look';

export const TONE_PILL_CLASSES = {
  street: 'bg-white/90 text-ground font-bold',
  confirmed: 'bg-good text-ground font-bold',
  recent: 'bg-white/12 text-white/70 font-semibold',
  inkStreet: 'bg-[#15140f] text-[#f4f3f1] font-bold',
  inkConfirmed: 'bg-good text-[#15140f] font-bold',
  paper: 'bg-[#f4f3f1] text-[#15140f] font-bold',
};

/** A status word on the cards of the training plan and the drills. */
export const TonePill = ({
  tone = 'recent',
  children,
}: {
  /**
   * The type follows the table's keys, so an entry added there is at once a valid `tone`.
   */
  tone?: keyof typeof TONE_PILL_CLASSES;
  children: ReactNode;
}) => (
  <span
    className={classes(
      'inline-block shrink-0 rounded-[5px] px-[9px] py-[3.5px] font-badge text-[13px] uppercase italic leading-none',
      TONE_PILL_CLASSES[tone],
    )}
  >
    {children}
  </span>
);
