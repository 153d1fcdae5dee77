/*
 * Lays out the report on a session: decision quality and texture tags first, opponents beside
 * them, then the key pots and the tilt after a loss. SessionInsights takes the report apart and
 * gives each card its share, along with the callback that opens a hand. The outer section is a
 * size container, so the breakpoints here and in the cards measure its width and not the window's.
 */
import type { LocalIntelReport } from '../../../bridge/requests';
import { classes } from '../../look/classes';
import { InsightDivider } from '../../pieces/InsightCard';
import { DecisionQualityChart, DecisionQualityPlaceholder, NothingGraded } from './DecisionQualityChart';
import { OpponentsCard } from './OpponentsCard';
import { PivotalPotsCard } from './PivotalPotsCard';
import { PostLossTiltCard } from './PostLossTiltCard';
import { SessionTextureTags } from './SessionTextureTags';

type SessionInsightsProps = {
  data: LocalIntelReport | null;
  /** Takes the id of a stored hand. */
  onReviewHand?: (handId: number) => void;
  /** The hands were picked, not played one after the other. */
  collection?: boolean;
  /**
   * Matters only while the report has no decision quality: true then says that nothing was graded,
   * false shows the placeholder.
   */
  isAnalyzed?: boolean;
  isTournament?: boolean;
};

/** What the hands of a session say about how it was played. */
export function SessionInsights({
  data,
  onReviewHand,
  collection = false,
  isAnalyzed = false,
  isTournament = false,
}: SessionInsightsProps) {
  // Without a report not even the heading is drawn.
  if (!data) return null;
  const { decisionQuality, textureTags, opponents, pivotalPots, story } = data;
  // Decides on both the second column and its content, so that no empty column is left when there
  // are no opponents. The pots and the tilt card are likewise checked before they are drawn,
  // although they check themselves, because the divider above them must vanish too.
  const hasOpponents = opponents.length > 0;
  return (
    <section aria-labelledby="session-insights" className="@container">
      <h2 id="session-insights" className="type-caption mb-5 text-text-2 tracking-[0.14em]!">
        Session insights
      </h2>
      <div
        className={classes(
          'grid grid-cols-[minmax(0,1fr)] gap-8',
          hasOpponents && '@min-[820px]:grid-cols-[minmax(0,1.5fr)_minmax(0,1fr)]',
        )}
      >
        <div className="space-y-8">
          {decisionQuality ? (
            <DecisionQualityChart data={decisionQuality} onReviewHand={onReviewHand} />
          ) : isAnalyzed ? (
            <NothingGraded />
          ) : (
            <DecisionQualityPlaceholder />
          )}
          <SessionTextureTags tags={textureTags} />
        </div>
        {hasOpponents && (
          <div className="border-line @min-[820px]:border-l @min-[820px]:pl-8">
            <OpponentsCard opponents={opponents} collection={collection} isTournament={isTournament} />
          </div>
        )}
      </div>
      {pivotalPots.length > 0 && (
        <>
          <InsightDivider className="my-8" />
          <PivotalPotsCard pots={pivotalPots} onReviewHand={onReviewHand} />
        </>
      )}
      {story.tiltAfterLoss?.fired && (
        <>
          <InsightDivider className="my-8" />
          <PostLossTiltCard data={story.tiltAfterLoss} />
        </>
      )}
    </section>
  );
}
