/** How things move, everywhere alike. Motion tells where something came from and never makes the player wait. */
const CALM: [number, number, number, number] = [0.22, 1, 0.36, 1];

export const drawer = { duration: 0.35, ease: CALM };

/** A panel that slides in over the right side. Spread it over a `motion` element. */
export const fromRight = {
  initial: { x: '100%' },
  animate: { x: 0 },
  exit: { x: '100%' },
  transition: drawer,
};

/** What appears rises by 6 px. Spread it over a `motion` element. */
export const appear = {
  initial: { opacity: 0, y: 6 },
  animate: { opacity: 1, y: 0 },
  exit: { opacity: 0, y: -4 },
  transition: { duration: 0.25, ease: CALM },
};

/** What is scrolled into view appears once, each of a row a little after the one before it. */
export const arriving = (place: number) => ({
  initial: appear.initial,
  whileInView: appear.animate,
  viewport: { once: true, margin: '-40px' },
  transition: { ...appear.transition, delay: place * 0.06 },
});
