import type { Asked } from '../study/coach/question/asked';

/** A question to the coach as he hears it: "What should I do?", and whatever else it names. */
export const asked = (more: Partial<Asked> = {}): Asked => ({
  matter: 'play',
  subject: 'choice',
  chances: [],
  staysAt: null,
  plays: [],
  size: null,
  hands: [],
  card: null,
  isPast: false,
  isHis: false,
  street: null,
  isOfEach: false,
  supposed: [],
  seats: { from: null, versus: null },
  depthBb: null,
  isOfPrizes: false,
  ...more,
});
