/** How things move, everywhere alike. Motion tells where something came from and never makes the player wait. */
const CALM: [number, number, number, number] = [0.22, 1, 0.36, 1];

export const hover = { duration: 0.12, ease: CALM };
export const drawer = { duration: 0.35, ease: CALM };

/** What appears rises by 6 px. Spread it over a `motion` element. */
export const appear = {
  initial: { opacity: 0, y: 6 },
  animate: { opacity: 1, y: 0 },
  exit: { opacity: 0, y: -4 },
  transition: { duration: 0.25, ease: CALM },
};

/** The entries of a list follow each other; from the tenth on they come together. */
export const staggered = (index: number) => ({
  ...appear,
  transition: { ...appear.transition, delay: Math.min(index, 10) * 0.015 },
});
