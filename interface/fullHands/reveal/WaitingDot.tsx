/** Something is still being worked out. */
export const WaitingDot = () => (
  <span
    aria-hidden
    className="inline-block size-[5px] shrink-0 animate-[breathe_2.2s_ease-in-out_infinite] rounded-full bg-white/50"
  />
);
