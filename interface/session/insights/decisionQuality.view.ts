import type { DecisionPoint } from '../../../insights/sessions/night/decisionQuality';
import { countOf } from '../../../words/forms';
import type { PlaceScale } from '../../charts/scales';
import { formatSignedNumber } from '../../kit/figures';

export const DECISION_GRADES = {
  good: { color: '#5FB985', word: 'Clean', barColor: 'rgba(255,255,255,0.20)' },
  warn: { color: '#D9A441', word: 'Mixed', barColor: 'rgba(255,255,255,0.30)' },
  bad: { color: '#C76A5C', word: 'Misplayed', barColor: 'rgba(231,76,60,0.72)' },
};

/** Each bar has an equal part of the width, and the pointer means the one whose part it is in. */
export function barPlaces(count: number, widthPx: number): PlaceScale {
  const stepPx = widthPx / count;
  const last = count - 1;
  return {
    last,
    xOf: place => (place + 0.5) * stepPx,
    nearestTo: x => Math.max(0, Math.min(last, Math.floor(x / stepPx))),
  };
}

/** Where the card of a point stands, in percent of the width: above its bar, but never over an edge. */
export const cardPlacePct = (place: number, count: number) =>
  count === 1 ? 50 : Math.min(88, Math.max(12, (place / (count - 1)) * 100));

/** The run of weaker decisions, in percent of the width. */
export function tiltBand(points: DecisionPoint[]) {
  const start = points.findIndex(({ inTiltWindow }) => inTiltWindow);
  if (start === -1) return null;
  const hands = points.filter(({ inTiltWindow }) => inTiltWindow).length;
  return { startPct: (start / points.length) * 100, widthPct: (hands / points.length) * 100 };
}

/** "2 flagged mistakes". Some analyses tell that there is one, but not how many. */
export function mistakesText({ hasMistake, mistakeCount }: Pick<DecisionPoint, 'hasMistake' | 'mistakeCount'>) {
  if (!hasMistake) return null;
  return mistakeCount === 0 ? 'flagged mistake' : countOf(mistakeCount, 'flagged mistake');
}

/** What screen readers say of a bar. */
export function pointText(point: DecisionPoint, place: number, count: number) {
  const { heroCards, score, grade, resultBb } = point;
  const parts = [
    `Graded hand ${place + 1} of ${count}`,
    heroCards.join(' '),
    `score ${score}`,
    DECISION_GRADES[grade]?.word,
    resultBb !== null && `${formatSignedNumber(resultBb, 1)} BB`,
    mistakesText(point),
  ];
  return parts.filter(Boolean).join(', ');
}
