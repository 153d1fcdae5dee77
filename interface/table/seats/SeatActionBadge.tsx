/*
 * Shows a short label in a pill at the lower edge of a plate and fades it out and in as the text
 * changes. An empty text leaves no pill.
 */
import { AnimatePresence, motion } from 'motion/react';
import { textSize } from '../textSize';

/**
 * Badge and ROOM_FOR_BADGE share these values, so change them together. At 10px the pill is 16px
 * high and starts 3px up, reaching 13px down; the room is 14px.
 */
const TEXT_SIZE = { sm: textSize(9, 9), md: textSize(10, 10) };
const LINE_HEIGHT = 1.6;
/** How far the badge reaches below the plate. */
export const ROOM_FOR_BADGE = `calc(${LINE_HEIGHT} * ${TEXT_SIZE.md} - 2px)`;

/** What the player did last, on the lower edge of his plate. */
export const SeatActionBadge = ({ text, size = 'md' }: { text: string; size?: 'sm' | 'md' }) => (
  <div data-fine-print className="pointer-events-none absolute inset-x-0 top-full z-20 -mt-[3px] flex justify-center">
    <AnimatePresence mode="wait" initial={false}>
      {text && (
        <motion.span
          key={text}
          initial={{ opacity: 0, y: 3 }}
          animate={{ opacity: 1, y: 0 }}
          exit={{ opacity: 0, y: -3 }}
          transition={{ duration: 0.15 }}
          className="whitespace-nowrap rounded-full bg-white/90 px-[7px] font-bold text-[#15171a] uppercase tracking-[0.02em] shadow-[0_1px_4px_rgb(0_0_0/0.35)]"
          style={{ fontSize: TEXT_SIZE[size], lineHeight: LINE_HEIGHT }}
        >
          {text}
        </motion.span>
      )}
    </AnimatePresence>
  </div>
);
