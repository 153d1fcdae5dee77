import { type KeyboardEvent, type MouseEvent, useState } from 'react';
import { takeKey } from '../kit';
import type { PlaceScale } from './scales';

type ChartControl = {
  /** What the chart shows, for screen readers. */
  label: string;
  /** Absent until the chart is measured. */
  places?: PlaceScale;
  /** What screen readers say of a place. */
  tell: (place: number) => string;
  /** A place was pressed, or Enter on it. */
  onChoose?: (place: number) => void;
};

/**
 * The place that the pointer is nearest to or that was reached by keys. Spread `control` over the element that the chart fills:
 * it is one stop for Tab, arrows move from place to place, Home and End to the first and the last.
 */
export function usePointed({ label, places, tell, onChoose }: ChartControl) {
  const [place, setPlace] = useState<number | null>(null);
  const last = places?.last ?? 0;
  const pointed = place !== null && place <= last ? place : null; // it may have gone with the data
  const told = pointed ?? last;

  const below = ({ clientX, currentTarget }: MouseEvent) =>
    places?.nearestTo(clientX - currentTarget.getBoundingClientRect().left) ?? null;
  function choose(chosen: number | null) {
    if (chosen !== null) onChoose?.(chosen);
  }
  function onKeyDown(event: KeyboardEvent) {
    const { key } = event;
    if (key === 'Enter') choose(pointed);
    const next = { ArrowRight: (pointed ?? -1) + 1, ArrowLeft: (pointed ?? last + 1) - 1, Home: 0, End: last }[key];
    if (next === undefined) return;
    takeKey(event); // or the page is scrolled, too
    setPlace(Math.min(last, Math.max(0, next)));
  }

  return {
    pointed,
    control: {
      role: 'slider',
      tabIndex: 0,
      'aria-label': label,
      'aria-valuemin': 0,
      'aria-valuemax': last,
      'aria-valuenow': told,
      'aria-valuetext': places && tell(told),
      onKeyDown,
      onBlur: () => setPlace(null),
      onPointerMove: (event: MouseEvent) => setPlace(below(event)),
      onPointerLeave: () => setPlace(null),
      onClick: (event: MouseEvent) => choose(below(event)),
    },
  };
}
