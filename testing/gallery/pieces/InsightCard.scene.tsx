/*
 * Puts the pieces of an insight card together: title, lede, figures in three tones, a divider and
 * inline stats. The figures come as finished text with their signs and units, so nothing is
 * calculated or formatted here.
 */
import { InlineStat } from '../../../interface/pieces/InlineStat';
import {
  InsightCard,
  InsightCardLede,
  InsightCardTitle,
  InsightDivider,
  InsightFigure,
} from '../../../interface/pieces/InsightCard';

export const Scene = () => (
  <InsightCard>
    <InsightCardTitle right="last 90 days">Table-count ROI</InsightCardTitle>
    <InsightCardLede>You win more per hand when fewer tables are open.</InsightCardLede>
    <div className="flex items-baseline gap-6">
      <InsightFigure value="+4.2" tone="good" size="xl" />
      <InsightFigure value="−1.8" tone="bad" />
      <InsightFigure value="37%" tone="accent" />
    </div>
    <InsightDivider className="my-4" />
    <div className="flex gap-4">
      <InlineStat label="Hands">1,204</InlineStat>
      <InlineStat label="Time">3h 12m</InlineStat>
    </div>
  </InsightCard>
);
