/*
 * Draws the report card of a made-up session that the address can vary.
 */
import { DrillReportCard } from '../../../interface/drillReview/report/DrillReportCard';
import { drilledSession } from '../examples/drilledSession';

export const room = 'window';

const wanted = new URLSearchParams(location.search);
/**
 * Only the presence of `isUnscored` counts, so `?isUnscored=0` also leaves the session unscored.
 */
const session = drilledSession({
  hands: Number(wanted.get('hands') ?? 10),
  isScored: !wanted.has('isUnscored'),
  status: wanted.get('status') ?? 'ready',
});
// Any status in the address, even `ready`, removes the summary.
if (wanted.get('status')) session.summary = null as never;

/** `?hands=200`, `?isUnscored=1`, `?status=pending` */
export const Scene = () => (
  <DrillReportCard
    {...session}
    onRefresh={() => {}}
    onRestart={() => {}}
    onRedrillWeak={() => {}}
    onHandOpen={() => {}}
  />
);
