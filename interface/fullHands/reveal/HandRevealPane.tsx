/*
 * Lays out a finished hand: a header with verdict, counts, result and headline, and below it the
 * timeline of streets and actions. The hook supplies the data as it arrives, handRevealView words
 * the header, and revealTimelineOf merges the hand with its decisions into rows. Each action goes
 * to a plain or a study row, depending on the mode and on what is known of it. Which row is open
 * is kept here, so at most one decision is unfolded.
 */
import { motion } from 'motion/react';
import { useMemo, useState } from 'react';
import { appear, classes } from '../../look';
import { DecisionRow } from './DecisionRow';
import { handRevealView } from './handReveal.view';
import { WORD_TONES } from './looks';
import { RevealStreetHeader } from './RevealStreetHeader';
import { type RevealAction, revealTimelineOf } from './revealTimeline';
import { StudyDecisionRow } from './StudyDecisionRow';
import { type FinishedHand, useHandReveal } from './useHandReveal';
import { WaitingDot } from './WaitingDot';

/** A finished hand with a grade for every decision. It shows at once what is known, and the rest as it comes. */
export function HandRevealPane({ className, ...props }: FinishedHand & { className?: string }) {
  const { liveHand } = props;
  const { study, studyDecisions, decisions, isLoading, ...view } = useHandReveal(props);
  // Holds the index of the hero's decision, not the row's place in the list, so streets and other
  // players' actions don't shift it. Null means that all are closed.
  const [openRow, setOpenRow] = useState<number | null>(null);
  // Rebuilt only when the hand or its decisions change, so opening a row doesn't work out the
  // timeline again.
  const timeline = useMemo(() => revealTimelineOf(liveHand, decisions), [liveHand, decisions]);
  const { verdict, counts, result, isWon, headline, isHeadlineAwaited } = handRevealView({ study, decisions, ...view });

  // Chooses the row for an action and ties it to the open state. With decision 2 open, pressing 2
  // closes it, and pressing 3 closes 2 and opens 3.
  function rowOf(item: RevealAction) {
    const place = item.heroDecisionIndex ?? null;
    // The check for null is needed: an action without a decision index would otherwise equal the
    // null of "nothing open" and count as expanded.
    const row = {
      item,
      expanded: place !== null && place === openRow,
      onToggle: () => setOpenRow(place === openRow ? null : place),
    };
    if (!view.isStudy) return <DecisionRow {...row} />;
    // In a study, an action without a street ordinal can't go to the study row. Taking its
    // snapshot away makes DecisionRow show it dimmed, with no grade and nothing to open. The loose
    // comparison covers undefined too, and lets an ordinal of 0 through.
    if (item.streetOrdinal == null) return <DecisionRow {...row} item={{ ...item, snapshot: null }} />;
    return <StudyDecisionRow {...row} study={study} studyDecisions={studyDecisions} />;
  }
  return (
    <section aria-label="How you played" className={classes('flex flex-col', className)}>
      <header className="shrink-0 border-line border-b px-4 py-3">
        <div className="flex items-baseline justify-between gap-3">
          <p aria-live="polite" className={classes('flex items-center gap-2 font-semibold', WORD_TONES[verdict.tone])}>
            {verdict.isWaiting && <WaitingDot />}
            {verdict.label}
            {verdict.score !== undefined && <span>{Math.round(verdict.score)}</span>}
          </p>
          <p className="type-small text-text-2">
            {result.verb}{' '}
            {'amount' in result && (
              <span className={classes('font-semibold', isWon ? 'text-good' : 'text-text')}>{result.amount}</span>
            )}
          </p>
        </div>
        <p className="type-small min-h-5 text-text-2">{counts}</p>
        <div className="type-small min-h-5">
          {headline && (
            <motion.p key={headline} {...appear}>
              {headline}
            </motion.p>
          )}
          {isHeadlineAwaited && (
            <p className="flex items-center gap-2 text-text-2">
              <WaitingDot />
              Deeper read on the way
            </p>
          )}
        </div>
      </header>
      <ol className="min-h-0 flex-1 overflow-y-auto p-1.5">
        {timeline.length === 0 && (
          <li className="type-small px-2.5 py-2 text-text-2">{isLoading ? 'Loading hand…' : 'Analysing…'}</li>
        )}
        {timeline.map((item, place) => (
          <li
            // biome-ignore lint/suspicious/noArrayIndexKey: the hand is over, and its rows stay where they are
            key={place}
            className={classes('animate-[arrive-from-below_0.34s_backwards]', item.type === 'street' && 'px-2.5')}
            style={{ animationDelay: `${120 + Math.min(place, 10) * 55}ms` }}
          >
            {item.type === 'street' ? <RevealStreetHeader {...item} /> : rowOf(item)}
          </li>
        ))}
      </ol>
    </section>
  );
}
