/*
 * Draws the bar above the drill: the way back, a title with a line of facts, the session's figures
 * and whatever the caller puts at the right end. The session config and the live replay are read
 * from their stores, turned into texts by the view functions, and laid out here. The plan block
 * comes in as a prop and changes the title only on narrow screens. The figures appear on wide
 * screens once a hand has been played or is pending.
 */
import { ArrowLeft } from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { useStore } from 'zustand';
import { type PlanBlockMatch, planBlockStreet, planBlockTitle } from '../../../drills/trainingPlan';
import { useDrillSession } from '../../drillPlay';
import type { CompletedAnalysis } from '../../drillPlay/drillTable';
import type { DrillSessionTotals } from '../../drillPlay/session/keepSession';
import type { LiveTable } from '../../drillPlay/table/liveTable';
import { useMediaQuery } from '../../look/useMediaQuery';
import { IconButton } from '../../pieces';
import { TonePill } from '../../pieces/TonePill';
import { scoreColor, sessionHeaderView, sessionStatsView } from './sessionHeader.view';

/**
 * The totals give the number of hands played, while the completed analyses give net, accuracy and
 * bars. The two can differ, since a played hand may still wait for its analysis.
 */
type DrillSessionHeaderProps = {
  live: LiveTable;
  planBlock: PlanBlockMatch | null;
  totals: DrillSessionTotals;
  completed: readonly CompletedAnalysis[];
  onBack: () => void;
  /** At the right end. */
  children: ReactNode;
};

/** What is drilled, and how it goes. */
export function DrillSessionHeader(props: DrillSessionHeaderProps) {
  const { live, planBlock, totals, completed, onBack, children } = props;
  const config = useDrillSession(session => session.config);
  const { hand, currentActionIndex } = useStore(live.replay);
  // With Tailwind's default breakpoints this is the width below which PlanBlockBanner hides
  // itself. The header then takes over its job, with the block's title and "Block 3 of 12" in the
  // facts line, so the two limits have to move together.
  const isNarrow = useMediaQuery('(max-width: 1023px)');
  // The end of a slice is exclusive, hence the + 1: at index 2 the entries 0 to 2 count as shown,
  // at index -1 none do. Without a hand or a script the argument is undefined, and the view falls
  // back to an empty list. Passing only the shown part keeps the stack depth from running ahead of
  // the replay.
  const { title, facts } = sessionHeaderView(config, hand, hand?.actionScript?.slice(0, currentActionIndex + 1));
  return (
    <header className="drill-header flex h-14 shrink-0 items-center gap-3 border-line border-b pr-6 pl-3">
      <IconButton icon={ArrowLeft} label="Back to drills" onClick={onBack} />
      <div className="min-w-0 flex-1">
        <h1 className="flex items-center gap-2 font-semibold leading-5">
          <span className="truncate">{planBlock && isNarrow ? planBlockTitle(planBlock.block) : title}</span>
          {planBlock && <TonePill tone="street">{planBlockStreet(planBlock.block)}</TonePill>}
        </h1>
        <p className="flex h-[18px] items-center gap-1.5 truncate text-[12px] text-text-2 leading-[18px]">
          {planBlock && isNarrow && (
            <span>
              Block {planBlock.index + 1} of {planBlock.total} ·
            </span>
          )}
          {facts.map((fact, place) => (
            <Fragment key={fact}>
              {place > 0 && <span aria-hidden>·</span>}
              <span className={place === 0 ? 'font-mono' : undefined}>{fact}</span>
            </Fragment>
          ))}
        </p>
      </div>
      {!isNarrow && totals.played + totals.pending > 0 && (
        <DrillSessionStats played={totals.played} completed={completed} />
      )}
      {children}
    </header>
  );
}

type DrillSessionStatsProps = { played: number; completed: readonly CompletedAnalysis[] };

/**
 * Can be drawn while the completed list is still empty, for instance when the first hand is
 * pending. Net and accuracy are then dashes and the bars are left out.
 */
function DrillSessionStats({ played, completed }: DrillSessionStatsProps) {
  // Accuracy is compared with null below because 0 is a real score that has to be printed and
  // coloured.
  const { net, netTone, accuracy, bars } = sessionStatsView(completed);
  return (
    <dl className="flex items-center gap-6">
      <Stat name="Hands" value={played} />
      <Stat name="Net" value={net ?? '—'} className={netTone} />
      <Stat
        name="Acc"
        value={accuracy === null ? '—' : Math.round(accuracy)}
        color={accuracy === null ? undefined : scoreColor(accuracy)}
      />
      {bars.length > 0 && (
        <div
          role="img"
          aria-label={`The scores of the last ${bars.length} hands`}
          className="flex h-4 w-[94px] items-end justify-end gap-[3px]"
        >
          {bars.map(({ handId, score, heightPx }) => (
            <span
              key={handId}
              className="w-[3px] rounded-sm"
              style={{ height: heightPx, background: scoreColor(score) }}
            />
          ))}
        </div>
      )}
    </dl>
  );
}

type StatProps = { name: string; value: string | number; className?: string; color?: string };

/**
 * The tone comes either as a class, as for net, or as an inline colour, as for accuracy. An
 * undefined colour sets no style, so the class or the inherited colour holds.
 */
const Stat = ({ name, value, className, color }: StatProps) => (
  <div className="min-w-10 text-right">
    <dt className="type-caption text-text-2">{name}</dt>
    <dd className={`type-small font-semibold ${className ?? ''}`} style={{ color }}>
      {value}
    </dd>
  </div>
);
