/*
 * Draws the rows of a list of hands: a button with cards, headline, takeaway, faults and score for
 * a graded hand, and a placeholder with loading bars for one whose grade is still to come. Both
 * rows share their layout classes, the column for two cards and the score ring, so a hand keeps
 * its shape when its grade arrives. Neither row holds state, and a click goes straight to the
 * caller.
 */
import { TriangleAlert } from 'lucide-react';
import type { PendingAnalysis } from '../../../bridge/service';
import { lossText } from '../../../study/lossOfHand';
import { countOf } from '../../../words/forms';
import { classes } from '../../look';
import { PlayingCard } from '../../table';
import type { JourneyEntry } from '../journey';
import { HandScoreRing } from './HandScoreRing';

const ROW = 'flex w-full items-center gap-3 rounded-xl p-2.5 text-left';

/** A finished hand in the list of those that were graded. */
export function QueueHandCard({ entry, onClick }: { entry: JourneyEntry; onClick: () => void }) {
  // Absent counts become 0. With undefined the sum below would be NaN, and as NaN > 0 is false, a
  // hand with one counted mistake would lose its whole line of faults.
  const { handScore, headline, tlDr, narrationStatus, mistakeCount = 0, inaccuracyCount = 0 } = entry;
  // An empty tlDr counts as none. After a failed narration the line is left out, while under any
  // other status it says that there is no takeaway yet.
  const takeaway = tlDr || (narrationStatus === 'failed' ? null : 'No takeaway yet.');
  return (
    <button type="button" onClick={onClick} className={`${ROW} transition hover:bg-card-hover`}>
      <HeroCards cards={entry.heroCards} />
      <span className="type-small min-w-0 flex-1">
        <span className={classes('line-clamp-2', headline ? 'font-medium' : 'text-text-2 italic')}>
          {headline || 'Analyzed hand'}
        </span>
        {takeaway && <span className="line-clamp-2 text-text-2">{takeaway}</span>}
        {mistakeCount + inaccuracyCount > 0 && (
          <span className="mt-0.5 flex items-center gap-x-3 text-[12px] text-text-2 leading-4">
            {mistakeCount > 0 && (
              <span className="flex items-center gap-1 text-caution">
                <TriangleAlert size={12} strokeWidth={2} aria-hidden />
                {countOf(mistakeCount, 'mistake')}
              </span>
            )}
            {inaccuracyCount > 0 && <span>{countOf(inaccuracyCount, 'inaccuracy', 'inaccuracies')}</span>}
            <span>{lossText(entry.lossBb)}</span>
          </span>
        )}
      </span>
      <HandScoreRing score={handScore} />
    </button>
  );
}

/** One that is still graded. */
export const PendingHandCard = ({ heroCards }: Pick<PendingAnalysis, 'heroCards'>) => (
  <div className={ROW}>
    <HeroCards cards={heroCards} />
    <span className="flex-1 space-y-2" aria-hidden>
      {['w-4/5', 'w-full', 'w-1/3'].map(width => (
        <span key={width} className={`block h-2 animate-loading rounded bg-white/8 ${width}`} />
      ))}
    </span>
    <HandScoreRing pending />
  </div>
);

/**
 * Two cards or none: with fewer than two the dots fill the same 68px column, so the texts of all
 * rows line up. The card is its own key, so the two have to differ.
 */
const HeroCards = ({ cards = [] }: { cards?: string[] }) => (
  <span className="flex w-[68px] shrink-0 justify-center gap-1">
    {cards.length >= 2
      ? cards.slice(0, 2).map(card => <PlayingCard key={card} card={card} size="md" variant="review" />)
      : '·· ··'}
  </span>
);
