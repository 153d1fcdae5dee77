/*
 * Draws the latest scored hands as a row of bars, each with a floating card that tells more. One
 * bar is lit at a time: the one under the pointer or in focus, else the selected hand, else the
 * newest. The lit bar is also the one that Tab reaches, while `moveByArrows` handles the keys
 * within the row. A click hands the whole entry to the caller, who owns the selection.
 */
import { useState } from 'react';
import type { AnalyzedHandEntry } from '../../../bridge/service';
import { classes } from '../../look';
import { moveByArrows } from '../../pieces/chooseByArrows';
import { FloatingCard } from '../../pieces/FloatingCard';
import { toEpochMs } from '../../sessions/sessionFormats';
import { HoleCardsCell } from './AnalyzedHandRow';
import { formatAnalyzedAge, SCORE_COLORS, scoreBarHeight, scoreTone } from './handLabels';
import { scoreOf } from './listedHands';

const FEWEST = 3;
const MOST = 16;

type ScoreStripProps = {
  hands: AnalyzedHandEntry[];
  selectedId: string | null;
  onSelect: (hand: AnalyzedHandEntry) => void;
};

/** How the last hands were played, the newest at the end. */
export function ScoreStrip({ hands, selectedId, onSelect }: ScoreStripProps) {
  // Relies on `hands` being newest first. Hands without a score go before the cut, so they take no
  // places. Of 20 scored hands the first 16 stay, and after the reversal the newest of them stands
  // at the right.
  const scored = hands
    .filter(hand => scoreOf(hand) !== null)
    .slice(0, MOST)
    .reverse();
  // Stands above the early return because React needs the same hooks in the same order on each
  // render.
  const [pointedId, setPointedId] = useState<string | null>(null);
  if (scored.length < FEWEST) return null;
  const isSelected = scored.some(({ _id }) => _id === selectedId);
  // A selected hand without a bar doesn't count here, or no bar would be left for Tab to reach.
  // The last entry exists, since shorter lists have returned already.
  const litId = pointedId ?? (isSelected ? selectedId : scored.at(-1)!._id);

  return (
    <div
      role="toolbar"
      aria-label="Scores of your last hands"
      onKeyDown={moveByArrows}
      onPointerLeave={() => setPointedId(null)}
      className="flex h-8 items-end"
    >
      {scored.map(hand => {
        // Can't be null: `scored` holds only hands with a score. `ScoredHand` leans on the same
        // filter.
        const score = scoreOf(hand)!;
        const isLit = hand._id === litId;
        return (
          <FloatingCard
            key={hand._id}
            content={<ScoredHand hand={hand} />}
            openAfterMs={0}
            isUntouchable
            className="w-60 p-3"
          >
            <button
              type="button"
              aria-label={`Hand graded ${Math.round(score)}: ${hand.analysis?.headline || 'open this hand'}`}
              tabIndex={isLit ? 0 : -1}
              onPointerEnter={() => setPointedId(hand._id)}
              onFocus={() => setPointedId(hand._id)}
              onBlur={() => setPointedId(null)}
              onClick={() => onSelect(hand)}
              className="flex h-7 w-2 items-end px-px"
            >
              <span
                className={classes(
                  'w-full rounded-[2px] transition',
                  isLit ? `bg-current ${SCORE_COLORS[scoreTone(score)]}` : 'bg-white/20',
                )}
                style={{ height: `${scoreBarHeight(score)}%` }}
              />
            </button>
          </FloatingCard>
        );
      })}
    </div>
  );
}

function ScoredHand({ hand }: { hand: AnalyzedHandEntry }) {
  const score = scoreOf(hand)!;
  return (
    <div className="type-small">
      <p className="flex items-center gap-2">
        <HoleCardsCell cards={hand.preflopSummary?.cards ?? {}} size="sm" />
        <b className={`ml-auto text-[20px] ${SCORE_COLORS[scoreTone(score)]}`}>{Math.round(score)}</b>
      </p>
      <p className="mt-2 line-clamp-3">{hand.analysis?.headline}</p>
      <p className="mt-1 text-text-2">{formatAnalyzedAge(toEpochMs(hand.createdAt), Date.now())}</p>
    </div>
  );
}
