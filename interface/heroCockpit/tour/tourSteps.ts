/**
 * Holds the steps of the cockpit tour and ties each one to its place on the screen. A part of the
 * cockpit spreads tourTarget to carry the step's id as data-tour, and findTourTarget looks for
 * that attribute inside the cockpit.
 */
export type TourStep = { id: 'play' | 'solver' | 'scrub' | 'coach'; title: string; text: string };

export const COCKPIT_TOUR_STEPS: readonly TourStep[] = [
  { id: 'play', title: 'Press play to walk the hand', text: 'Step through every action — pause anytime.' },
  {
    id: 'solver',
    title: 'Tap Solver for the deep math',
    text: 'Frequencies, ranges, and EVs — the full GTO read for this spot.',
  },
  { id: 'scrub', title: 'Or scrub through actions', text: 'Tap any chip to jump straight to that decision.' },
  { id: 'coach', title: "Coach's read sits right here", text: 'The verdict, why it matters, and the math beneath.' },
];

/**
 * Without a solver, play, scrub and coach remain.
 */
export const tourSteps = (hasSolver: boolean) => COCKPIT_TOUR_STEPS.filter(({ id }) => hasSolver || id !== 'solver');

/** Marks the part of the cockpit that a step points at. */
export const tourTarget = (id: TourStep['id']) => ({ 'data-tour': id });
export const findTourTarget = (cockpit: HTMLElement | null, id: TourStep['id']) =>
  cockpit?.querySelector<HTMLElement>(`[data-tour=${id}]`) ?? null;
