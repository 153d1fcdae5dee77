/*
 * Turns the hands of a night into its running result, the texts about it and the data to draw it.
 * buildSessionArc adds up the hands in the order given, and the peak, trough and final sum from
 * that pass set both the scale of the line and the choice of body text. The largest pots become
 * the key pots, and the annotations are made from the same list, so that both arrays match place
 * by place. giveBackOf is shared with the reading of the arc's shape, which keeps one threshold
 * for both.
 */
import { bbText, signed, toneOf } from '../figures';
import type { NightHand } from './nightHands';

/** The running result of a session, and the pots that moved it most. */
export type SessionArc = {
  points: { index: number; cumulativeBb: number }[];
  /** At most three, the largest first. */
  keyPots: KeyPot[];
  /** Never below 0. */
  peakBb: number;
  /** Never above 0. */
  troughBb: number;
  /** What was lost again since the peak. */
  giveBackBb: number | null;
  bodyCopy: string;
  /** The line in a box of 680 by 110. */
  svgPath: string;
  /** One for each key pot. Places are in percent of the box. */
  annotations: { xPct: number; yPct: number; bbLabel: string; subLabel: string; tone: 'good' | 'bad' }[];
};

export type KeyPot = {
  handId: number;
  indexInSession: number;
  bbDelta: number;
  headline: string | null;
  kind: 'peak' | 'trough';
  label: string;
};

const KEY_POTS = 3;
const LABEL_LENGTH = 24;
const BOX = { width: 680, height: 110, lineHeight: 88 };

export function buildSessionArc(hands: NightHand[]): SessionArc | null {
  if (hands.length === 0) return null;
  // Peak and trough start at 0, the level before the first hand. A night of -5 and -3 therefore
  // has a peak of 0 and a trough of -8.
  let [finalBb, peakBb, troughBb] = [0, 0, 0];
  const points = hands.map(({ indexInSession, bb }) => {
    finalBb += bb;
    peakBb = Math.max(peakBb, finalBb);
    troughBb = Math.min(troughBb, finalBb);
    return { index: indexInSession, cumulativeBb: finalBb };
  });
  const giveBackBb = giveBackOf(peakBb, finalBb);
  // A night that stays at 0 has no span, and the 1 keeps the division below from giving NaN.
  const spanBb = peakBb - troughBb || 1;
  // With a single hand this is 1 instead of 0, so that its place divides to 0.
  const lastPlace = Math.max(hands.length - 1, 1);
  // The copy matters: sorting in place would reorder the caller's hands.
  const keyHands = hands.toSorted((a, b) => Math.abs(b.bb) - Math.abs(a.bb)).slice(0, KEY_POTS);
  const keyPots = keyHands.map(keyPotOf);
  const line = points.map(({ cumulativeBb }, place) => {
    // In SVG y grows downwards, so the trough lies at 110 and the peak at 22. With a trough of -10
    // and a peak of 30, a sum of 10 lies halfway, at 110 - 0.5 * 88 = 66.
    const y = BOX.height - ((cumulativeBb - troughBb) / spanBb) * BOX.lineHeight;
    return `${Math.round((place / lastPlace) * BOX.width)},${Math.round(y)}`;
  });
  return {
    points,
    keyPots,
    peakBb,
    troughBb,
    giveBackBb,
    bodyCopy: bodyOf({ peakBb, giveBackBb, finalBb, hands: hands.length }),
    svgPath: `M${line.join(' L')}`,
    annotations: keyHands.map((hand, rank) => ({
      xPct: (hand.index / lastPlace) * 100,
      yPct: hand.bb >= 0 ? 12 : 72,
      bbLabel: signed(hand.bb),
      subLabel: keyPots[rank]!.label,
      tone: toneOf(hand.bb, 1),
    })),
  };
}

/** A small lead that is lost is nothing to speak of. */
export const giveBackOf = (peakBb: number, finalBb: number) =>
  peakBb > 5 && finalBb < peakBb ? peakBb - finalBb : null;

function keyPotOf({ handId, indexInSession, bb, headline }: NightHand): KeyPot {
  return {
    handId,
    indexInSession,
    bbDelta: bb,
    headline,
    kind: bb >= 0 ? 'peak' : 'trough',
    label: headline?.slice(0, LABEL_LENGTH) ?? (bb >= 0 ? 'peak pot' : 'cooler'),
  };
}

function bodyOf(night: { peakBb: number; giveBackBb: number | null; finalBb: number; hands: number }): string {
  const { peakBb, giveBackBb, finalBb, hands } = night;
  // This comes before the sign of the result: a peak of 30 that ends at 12 is told as 18.0 given
  // back, although the night was won.
  if (giveBackBb !== null) {
    return `Up ${bbText(peakBb)} at the peak, then gave back ${giveBackBb.toFixed(1)} BB. The result was variance; the give-back is worth reviewing.`;
  }
  if (finalBb >= 0) return `Finished ${bbText(finalBb)} through ${hands} hands. Cumulative line below.`;
  return `Down ${(-finalBb).toFixed(1)} BB on the night. Key swings pinned on the arc.`;
}
