/*
 * Sums up how the next card moves the hero's equity, using the `nextStreetAnalysis` that came with
 * the solver. The main component turns the counts into shares of the deck for the gauge and the
 * bar, and the card impacts into a map that the best and worst cards and the table all read. The
 * whole summary is one button that unfolds the table. Choosing a card there sets `wanted`, which
 * brings up that card's figures below.
 */
import { ArrowDown, ArrowUp } from 'lucide-react';
import { useId, useMemo, useState } from 'react';
import { roundTo } from '../../../figures/rounding';
import type { Card } from '../../../poker/cards';
import type { DecisionSolver } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { OpenMark } from '../../pieces/OpenMark';
import { Unfolding } from '../../pieces/Unfolding';
import { PlayingCard } from '../../table';
import { NextCardTable } from './NextCardTable';
import { averageChangeText, cardChangeText, hasChoices, outlookSentence, outlookTitle } from './runout.view';

/**
 * Derived from the solver's type, so a change to the nested fields there shows up here at compile
 * time.
 */
type Outlook = NonNullable<NonNullable<DecisionSolver['handFeatures']>['nextStreetAnalysis']>;
type NextStreetRunoutProps = {
  solver?: DecisionSolver | null;
  /** Of the decision: "FLOP". */
  street?: string;
  board?: readonly Card[];
  compact?: boolean;
};

/** What the next card does to the hero's equity: in all, at best and at worst, and card by card for who wants it. */
export function NextStreetRunout({ solver, street, board = [], compact = false }: NextStreetRunoutProps) {
  const [isOpen, setOpen] = useState(false);
  // Holds the card and not its figures. They are looked up anew on each render, so after new data
  // the same card shows new numbers, or nothing if it can't come any more.
  const [wanted, setWanted] = useState<Card | null>(null);
  const tableId = useId();
  const { cardImpacts, startingEquity, summary } = solver?.handFeatures?.nextStreetAnalysis ?? {};
  // Stands before the early return because hooks must run in the same order on every render. A
  // missing list gives an empty map, a missing change counts as 0, and of two entries for one card
  // the later wins.
  const changes = useMemo(
    () => new Map((cardImpacts ?? []).map(({ card = '', equityDelta = 0 }) => [card, equityDelta])),
    [cardImpacts],
  );
  // An equity of 0 is valid, hence the comparisons with undefined.
  if (!summary || startingEquity === undefined || summary.avgEquity === undefined) return null;

  const { gains = 0, neutral = 0, losses = 0, avgEquity, bestCard, worstCard } = summary;
  const counts = { gains, neutral, losses };
  const total = gains + neutral + losses;
  // Without any counted cards the share is 0 instead of NaN. With 19 gains of 46 cards it is about
  // 41.3.
  const pctOf = (count: number) => (total > 0 ? (count / total) * 100 : 0);
  // In percentage points: an average of 52.5 after a start of 50 gives 2.5.
  const average = avgEquity - startingEquity;
  const chosen = cardImpacts?.find(({ card }) => card === wanted);
  // The summary's layout uses spans with block and grid classes, since a button may hold only
  // phrasing content. `tableId` ties the button to the part it unfolds. The thin bar is hidden
  // from screen readers because the line above it already tells the three counts.
  return (
    <section>
      <h3 className="type-small mb-2 font-semibold">{outlookTitle(street)}</h3>
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={tableId}
        onClick={() => setOpen(!isOpen)}
        className="-m-2 block w-[calc(100%+16px)] rounded-xl p-2 text-left transition hover:bg-card-hover"
      >
        <span className="flex items-center gap-3">
          <Gauge improvePct={pctOf(gains)} hurtPct={pctOf(losses)} sizePx={compact ? 64 : 96} average={average} />
          <span className="grid flex-1 gap-2 text-[12px] text-text-2">
            {bestCard && <Extreme icon={ArrowUp} label="Best" card={bestCard} change={changes.get(bestCard)} isGood />}
            {worstCard && <Extreme icon={ArrowDown} label="Worst" card={worstCard} change={changes.get(worstCard)} />}
          </span>
          <OpenMark isOpen={isOpen} className="text-text-2" />
        </span>
        <span className="mt-3 block text-[12px] text-text-2 leading-[18px]">
          {outlookSentence(counts, hasChoices(startingEquity, solver))}
        </span>
        <span className="mt-1 block text-[12px] text-text-2 leading-[18px]">
          {gains} improve · {neutral} neutral · {losses} hurt
        </span>
        <span aria-hidden className="mt-1.5 flex h-1 overflow-hidden rounded-full">
          <span className="bg-good" style={{ width: `${pctOf(gains)}%` }} />
          <span className="bg-white/12" style={{ width: `${pctOf(neutral)}%` }} />
          <span className="bg-[#71717a]" style={{ width: `${pctOf(losses)}%` }} />
        </span>
      </button>
      <Unfolding isOpen={isOpen} id={tableId}>
        <div className="space-y-3 px-1 pt-4 pb-1">
          <NextCardTable changes={changes} board={board} chosen={wanted} onChoose={setWanted} />
          {chosen && <ChosenCard impact={chosen} startingEquity={startingEquity} />}
        </div>
      </Unfolding>
    </section>
  );
}

type GaugeProps = { improvePct: number; hurtPct: number; sizePx: number; average: number };

/** How much of the deck improves the hand, and behind it how much hurts it. */
function Gauge({ improvePct, hurtPct, sizePx, average }: GaugeProps) {
  // Changes smaller than one point either way get a neutral tone.
  const tone = average >= 1 ? 'text-good' : average <= -1 ? 'text-text-2' : 'text-white/70';
  // A circle's stroke starts at three o'clock, so the drawing is turned back a quarter to start at
  // the top. With 41.3 percent improving and 30.4 hurting, the second arc runs from 41.3 to 71.7
  // and the faint ring shows the rest. The improving arc is drawn last, so its round ends lie
  // above the other's.
  return (
    <span className="relative grid shrink-0 place-items-center" style={{ width: sizePx, height: sizePx }}>
      <svg viewBox="0 0 100 100" className="-rotate-90 absolute inset-0" aria-hidden>
        <circle cx={50} cy={50} r={40} fill="none" strokeWidth={8} className="stroke-white/6" />
        <Arc pct={hurtPct} fromPct={improvePct} className="stroke-[#71717a]" delayMs={100} />
        <Arc pct={improvePct} fromPct={0} className="stroke-good" />
      </svg>
      <span className="text-center">
        <b className={`block font-bold text-[17px] leading-5 ${tone}`}>{averageChangeText(average)}</b>
        <span className="text-[11px] text-text-2 leading-4">avg Δ</span>
      </span>
    </span>
  );
}

/**
 * `pathLength` of 100 lets dash lengths be given as percentages whatever the radius. The gap of
 * 100 is long enough that the dash doesn't repeat, and the negative offset moves its start forward
 * by `fromPct`. A share of 0 draws nothing, as round line ends could still leave a dot.
 */
const Arc = ({
  pct,
  fromPct,
  className,
  delayMs = 0,
}: {
  pct: number;
  fromPct: number;
  className: string;
  delayMs?: number;
}) =>
  pct > 0 && (
    <circle
      cx={50}
      cy={50}
      r={40}
      fill="none"
      strokeWidth={8}
      strokeLinecap="round"
      pathLength={100}
      strokeDasharray={`${pct} 100`}
      strokeDashoffset={-fromPct}
      className={`transition-[stroke-dasharray] duration-800 starting:[stroke-dasharray:0_100] motion-reduce:transition-none ${className}`}
      style={{ transitionDelay: `${delayMs}ms`, transitionTimingFunction: 'cubic-bezier(0.34, 1.56, 0.64, 1)' }}
    />
  );

type ExtremeProps = { icon: typeof ArrowUp; label: string; card: Card; change: number | undefined; isGood?: boolean };

/**
 * Colour follows the role and not the sign, so the best card stays green even if it costs equity.
 * A card without an entry in the map is shown without a number.
 */
const Extreme = ({ icon: Icon, label, card, change, isGood }: ExtremeProps) => (
  <span className="flex items-center gap-1.5">
    <Icon size={14} strokeWidth={2} className={isGood ? 'text-good' : 'text-text-2'} aria-hidden />
    <span className="w-9">{label}</span>
    <PlayingCard card={card} size="xs" />
    {change !== undefined && (
      <b className={classes('font-semibold', isGood ? 'text-good' : 'text-text-2')}>{cardChangeText(change)}%</b>
    )}
  </span>
);

type Impact = NonNullable<Outlook['cardImpacts']>[number];

function ChosenCard({ impact, startingEquity }: { impact: Impact; startingEquity: number }) {
  const { card, equityDelta = 0, equityAfter = 0 } = impact;
  // Word and colour both hang on this one test, so they can't disagree; a change of exactly 0
  // counts as improving.
  const isGood = equityDelta >= 0;
  // `toFixed` keeps the decimal that rounding alone would drop, so 55 reads '55.0%'. The sentence
  // passes the absolute change because its verb already tells the direction: -3.2 becomes 'Hurts
  // equity by 3.2%'.
  const pct = (value: number) => `${roundTo(value, 1).toFixed(1)}%`;
  return (
    <p
      aria-live="polite"
      className="flex items-center gap-3 rounded-xl border border-line bg-card p-3 text-[12px] leading-[18px]"
    >
      <PlayingCard card={card} size="sm" />
      <span className="min-w-0 flex-1">
        {isGood ? 'Improves' : 'Hurts'} equity by {pct(Math.abs(equityDelta))}
        <span className="block text-text-2">
          {pct(startingEquity)} → {pct(equityAfter)}
        </span>
      </span>
      <b className={`font-bold text-[20px] ${isGood ? 'text-good' : 'text-text-2'}`}>{cardChangeText(equityDelta)}%</b>
    </p>
  );
}
