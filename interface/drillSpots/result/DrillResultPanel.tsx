/*
 * Lays out the result of one answer from top to bottom: verdict, both plays, sizing guide, charts,
 * action mix, explanation and figures. The judging is done by resultView, and this code just
 * decides which sections appear and in what colours. Sections with nothing to say are dropped with
 * their headings. The coach's text and the quick take exclude each other, and the charts are for
 * preflop spots alone.
 */
import { useMemo } from 'react';
import type { DrillSpot } from '../../../drills/drillSpot';
import type { DrillVerdict } from '../../../drills/verdict';
import { classes } from '../../look';
import { ActionFrequencyBars, SnapshotProse } from '../../widgets';
import { QuickTake } from './QuickTake';
import { actionMix, type FrozenResult, type GivenAnswer, resultView } from './result.view';
import { Section } from './Section';
import { SpotCharts } from './SpotCharts';
import { SpotFigures } from './SpotFigures';
import { spotSnapshot } from './spotSnapshot';
import { TONE_COLORS, VerdictIcon } from './VerdictIcon';

/** How the player has done since he began. */
export type DrillScore = { correct: number; total: number; streak: number };

type DrillResultPanelProps = {
  /**
   * While either this or the answer is null, the panel renders nothing.
   */
  spot: DrillSpot | null;
  selectedAction: GivenAnswer | null;
  session?: DrillScore;
  /** A verdict of another day, which counts in place of today's. */
  frozenResult?: FrozenResult | null;
};

/** What became of an answer, and all that the solver says about the spot. Without a session its score is left out. */
export function DrillResultPanel({ spot, selectedAction, session, frozenResult }: DrillResultPanelProps) {
  // Leaving early is possible because this component calls no hooks itself; the one that this
  // panel needs sits in CoachBreakdown. A hook added here must go above this line.
  if (!spot || !selectedAction) return null;
  // A frozen result goes into the judging itself, so the verdict and the solver's play below
  // already take it into account.
  const { verdict, own, solver, guide } = resultView(spot, selectedAction, frozenResult);
  // Empty where the solver's mix is unknown, which drops the section.
  const mix = actionMix(spot);
  return (
    <div className="space-y-5">
      <section aria-label="Verdict" className="@container">
        <div className="grid gap-4 @min-[640px]:grid-cols-2 @min-[640px]:items-center">
          <div role="status" className="flex items-center gap-3">
            <span
              className={classes('grid size-10 shrink-0 place-items-center rounded-full', TONE_GROUNDS[verdict.tone])}
            >
              <VerdictIcon verdict={verdict} size={20} />
            </span>
            <div className="min-w-0">
              <p className={classes('font-bold text-[20px] leading-7', TONE_COLORS[verdict.tone])}>{verdict.message}</p>
              {verdict.subtext && <p className="type-small text-text-2">{verdict.subtext}</p>}
            </div>
          </div>
          <dl className="grid grid-cols-2 gap-2">
            <Play who="You" {...own} className={TONE_FRAMES[frameOf(verdict)]} />
            <Play who="GTO" {...solver} className="border-line-strong" />
          </dl>
        </div>
      </section>
      {guide && (
        <Section title="Sizing guide">
          <p className="font-semibold">Raise is correct.</p>
          <p className="type-small mt-0.5 text-text-2">{guide}</p>
        </Section>
      )}
      {spot.street === 'PREFLOP' && <SpotCharts spot={spot} />}
      {mix.length > 0 && (
        <Section title="Action Mix">
          <ActionFrequencyBars mix={mix} />
        </Section>
      )}
      {spot.coachExplanation?.explanation ? <CoachBreakdown key={spot._id} spot={spot} /> : <QuickTake spot={spot} />}
      <SpotFigures spot={spot} />
      {session && <Score {...session} />}
    </div>
  );
}

/**
 * Typed by the tones of a verdict, so a new tone does not compile until it has a ground here.
 */
const TONE_GROUNDS: Record<DrillVerdict['tone'], string> = {
  success: 'bg-good/14',
  warning: 'bg-caution/14',
  danger: 'bg-bad/14',
  neutral: 'bg-white/8',
};
/**
 * Has no neutral entry because frameOf never returns one.
 */
const TONE_FRAMES = { success: 'border-good/40', warning: 'border-caution/40', danger: 'border-bad/40' };

/**
 * Goes by the type of the verdict and not by its tone, which colours the icon and the message. Any
 * type that is not named here gets the danger frame, so a new type needs a decision in this line.
 */
const frameOf = ({ type }: DrillVerdict) =>
  type === 'correct' || type === 'acceptable' ? 'success' : type === 'off' ? 'warning' : 'danger';

/**
 * The text and note are spread in from what resultView returns for each side.
 */
type PlayProps = { who: string; text: string; note: string; className: string };

/**
 * The note keeps the height of its line even when empty, so the two plays stay level when just one
 * has a note.
 */
const Play = ({ who, text, note, className }: PlayProps) => (
  <div className={classes('rounded-xl border bg-card px-3 py-2.5', className)}>
    <dt className="type-caption text-text-2">{who}</dt>
    <dd>
      <span className="block truncate font-semibold text-[17px]">{text}</span>
      <span className="block min-h-[18px] text-[12px] text-text-2 leading-[18px]">{note}</span>
    </dd>
  </div>
);

/** What the coach has written about the spot. */
function CoachBreakdown({ spot }: { spot: DrillSpot }) {
  // Built again only for another spot object, so a render of the panel for other reasons hands the
  // same snapshot on. The key at the call also starts the component afresh for a spot with another
  // id.
  const snapshot = useMemo(() => spotSnapshot(spot), [spot]);
  return (
    <Section title="Coach Breakdown">
      <SnapshotProse snapshot={snapshot} />
    </Section>
  );
}

/**
 * Without any answers the percentage is left out, since 0 / 0 would print NaN. Otherwise it is
 * rounded: 7 of 9 shows 78%. A streak is mentioned from three on.
 */
const Score = ({ correct, total, streak }: DrillScore) => (
  <p className="type-small flex justify-between border-line border-t pt-3 text-text-2">
    <span>
      Session: {correct}/{total}
      {total > 0 && ` (${Math.round((correct / total) * 100)}%)`}
    </span>
    {streak >= 3 && <span>{streak} streak</span>}
  </p>
);
