/*
 * Draws the recap page of a made-up drill session, with actions that do nothing.
 */
import { DrillRecapPage } from '../../../interface/drillReview';
import { drilledSession } from '../examples/drilledSession';

export const room = 'window';

/**
 * Read once on load; without `hands` it is 12.
 */
const session = drilledSession({ hands: Number(new URLSearchParams(location.search).get('hands') ?? 12) });
const nothing = () => {};

/** `?hands=200` */
export const Scene = () => (
  <DrillRecapPage {...session} onBack={nothing} onRefresh={nothing} onRestart={nothing} onRedrillWeak={nothing} />
);
