/*
 * Shows what is being drilled and how the session is going, all of it worked out from the props on
 * each render. The spot may still be missing, in which case its line stays empty but keeps its
 * height. `ResultStrip` draws the latest answers as coloured bars, next to the score that counts
 * the whole session.
 */
import { ArrowLeft } from 'lucide-react';
import { DRILL_CONCEPTS } from '../../drills/concepts';
import type { DrillSpot } from '../../drills/drillSpot';
import { classes } from '../look';
import { IconButton } from '../pieces';
import { ToneBadge } from '../pieces/ToneBadge';
import type { TrainerSession } from './trainerSession';

type SpotTrainerHeaderProps = {
  concept: string;
  session: TrainerSession;
  spot: DrillSpot | null;
  onBack: () => void;
};

/**
 * The number of places in the strip. Those without an answer yet are drawn faint, so its width
 * stays the same from the first answer on.
 */
const STRIP_LENGTH = 12;

/** What is drilled, and how it goes. */
export function SpotTrainerHeader({ concept, session, spot, onBack }: SpotTrainerHeaderProps) {
  // The empty object lets this work before a spot is there. The missing parts are then filtered
  // out below, so no stray separators are left.
  const { street, potType, heroPositionRelative, coachExplanation } = spot ?? {};
  const { total, correct, streak } = session;
  // Held back until the third answer, because with one or two it could only be 0, 50 or 100. With
  // 2 right out of 3 it is 67, which falls in the middle shade, from 50 up to 69.
  const pct = total >= 3 ? Math.round((correct / total) * 100) : null;
  return (
    <header className="flex h-14 shrink-0 items-center gap-3 border-line border-b pr-5 pl-3">
      <IconButton icon={ArrowLeft} label="Back to drills" onClick={onBack} />
      <div className="min-w-0 flex-1">
        <h1 className="truncate font-semibold leading-5">{DRILL_CONCEPTS.get(concept)?.name ?? concept}</h1>
        <p className="flex h-[18px] items-center gap-2 truncate text-[12px] text-text-2 leading-[18px]">
          {[street, potType, heroPositionRelative?.toUpperCase()].filter(Boolean).join(' · ')}
          {coachExplanation?.explanation && <ToneBadge size="sm">Coach Breakdown</ToneBadge>}
        </p>
      </div>
      <ResultStrip history={session.history} />
      <p className="type-small flex min-w-24 items-center justify-end gap-3 text-right text-text-2">
        {streak >= 3 && <span className="whitespace-nowrap">{streak} streak</span>}
        <span className="font-semibold leading-[18px]">
          <span className="block text-text">
            {correct}/{total}
          </span>
          {pct !== null && (
            <span className={classes('block text-[12px]', pct >= 70 ? 'text-text' : pct >= 50 ? 'text-text/80' : '')}>
              {pct}% correct
            </span>
          )}
        </span>
      </p>
    </header>
  );
}

function ResultStrip({ history }: Pick<TrainerSession, 'history'>) {
  const shown = history.slice(-STRIP_LENGTH);
  // How many answers have already left the strip, which makes each key the answer's place in the
  // history. With 15 answers the keys run from 3 to 14, and with 16 from 4 to 15: eleven bars are
  // kept, and only the new one is mounted and animated. Keys by place alone would leave the full
  // strip without any entrance.
  const first = history.length - shown.length;
  return (
    <div role="img" aria-label={`The last ${shown.length} answers`} className="flex gap-1 max-sm:hidden">
      {Array.from({ length: STRIP_LENGTH }, (_, place) => {
        // Undefined for places beyond the last answer, since the strip fills from the left.
        const answer = shown[place];
        return (
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: the answers move through the places
            key={first + place}
            className={classes(
              'h-4 w-1.5 rounded-full',
              answer ? `animate-[arrive-from-below_0.25s_backwards] ${resultColor(answer)}` : 'bg-white/8',
            )}
          />
        );
      })}
    </div>
  );
}

/**
 * Correct is asked first, so an answer that is both correct and acceptable counts as correct.
 */
const resultColor = ({ isCorrect, isAcceptable }: TrainerSession['history'][0]) =>
  isCorrect ? 'bg-good' : isAcceptable ? 'bg-caution' : 'bg-bad';
