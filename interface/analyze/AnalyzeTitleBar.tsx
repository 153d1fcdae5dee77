/*
 * Draws the bar above the analysis, with import progress on the left and the update notice on the
 * right. The middle follows the hand opened in the hand flow store: its score, cards and headline,
 * or the path from the dashboard while there is no headline.
 */
import { Link } from 'react-router';
import { scoreColor } from '../handReview';
import { ImportProgressBanner } from '../imports/ImportProgressBanner';
import { UpdateBanner } from '../updates';
import { useHandFlow } from './flow/handFlow';

/** Where the player is, or which listed hand he looks at. */
export function AnalyzeTitleBar() {
  const hand = useHandFlow(flow => flow.opened?.hand);
  // Decides between the two views, so an opened hand without a finished headline still shows the
  // path.
  const headline = hand?.analysis?.headline;
  // The empty object lets this work without a hand or a summary; the cards are then undefined and
  // left out.
  const { card1, card2 } = hand?.preflopSummary?.cards ?? {};
  // Checked by type further down, so that a score of 0 is shown too.
  const score = hand?.analysis?.handScore;
  // The two outer columns share the free space equally, which keeps the middle centred whatever
  // the banners hold. Its minimum of 0 lets a long headline be cut short.
  return (
    <header className="grid h-10 shrink-0 grid-cols-[minmax(0,1fr)_minmax(0,auto)_minmax(0,1fr)] items-center gap-4 border-line border-b px-3">
      <ImportProgressBanner />
      <nav className="type-small flex min-w-0 items-center gap-2" aria-label="Location">
        {headline ? (
          <>
            {typeof score === 'number' && <b className={scoreColor(score)}>{score}</b>}
            {card1 && card2 && <span className="font-study text-text-2">{card1 + card2}</span>}
            <span className="truncate font-medium" title={headline}>
              {headline}
            </span>
          </>
        ) : (
          <>
            <Link to="/" className="rounded text-text-2 transition hover:text-text">
              Dashboard
            </Link>
            <span className="text-faint">/</span>
            <span className="font-medium">Analyze</span>
          </>
        )}
      </nav>
      <div className="flex justify-end">
        <UpdateBanner />
      </div>
    </header>
  );
}
