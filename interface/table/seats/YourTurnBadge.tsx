import { motion } from 'motion/react';
import { textSize } from '../textSize';

type YourTurnBadgeProps = { textPx?: number; gapPx?: number; isBesideDealer?: boolean };

const DEALER_BUTTON_PX = 16;

/** The decision that is being discussed is this player's. It stands right of his plate, and of the dealer button there. */
export const YourTurnBadge = ({ textPx = 9, gapPx = 8, isBesideDealer }: YourTurnBadgeProps) => (
  <motion.span
    data-fine-print
    initial={{ opacity: 0, scale: 0.9, x: -4 }}
    animate={{ opacity: 1, scale: 1, x: 0 }}
    transition={{ duration: 0.3 }}
    className="absolute left-full z-20 whitespace-nowrap rounded-full bg-white px-2 py-1 font-bold text-[#15171a] uppercase leading-none shadow-lg"
    style={{
      top: 'calc(50% - 0.5em - 4px)',
      marginLeft: gapPx + (isBesideDealer ? DEALER_BUTTON_PX : 0),
      fontSize: textSize(textPx, textPx),
    }}
  >
    Your Turn
  </motion.span>
);
