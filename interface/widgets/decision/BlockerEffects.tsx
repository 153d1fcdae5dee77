/*
 * Draws the blocker section of a decision: a summary row of two rings, two percentages and a
 * verdict, which is also the button that unfolds the details. Whether the hero faces a bet is
 * settled once from the snapshot, and that answer picks the verdict, the label of the second
 * figure, the explanation and the legend, so these stay in step. The verdict supplies tones, not
 * colours, and one table here turns them into classes for rings, dots, icon and text. The open
 * state is the only state kept; the rest is worked out from the props at each render.
 */
import { ShieldCheck, ShieldMinus } from 'lucide-react';
import { useState } from 'react';
import type { Card } from '../../../poker/cards';
import type { DecisionBlockers, DecisionBoard, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { OpenMark } from '../../pieces/OpenMark';
import { PlayingCard } from '../../table';
import {
  type BlockerTone,
  type BlockerVerdict,
  bettingVerdict,
  blockedClassName,
  callingVerdict,
  isCalling,
  percentageOf,
} from './blockers.view';
import { whole } from './figures';

export type BlockerEffectsProps = {
  /**
   * Null or undefined leaves out the whole section, heading included.
   */
  blockerImpact?: DecisionBlockers | null;
  /** Tells whether the hero calls or bets. */
  snapshot?: DecisionSnapshot | null;
  /**
   * Shrinks the rings from 64 to 48 pixels and the figures from 17 to 15; no content is dropped.
   */
  compact?: boolean;
  className?: string;
  // Callers have them at hand. Nothing here depends on them.
  boardAnalysis?: DecisionBoard | null;
  heroCards?: Card[];
};

/**
 * "fair" is a dimmed "good". "quiet" and "poor" share one colour, so in the centre of the rings
 * only the icon tells them apart. As a Record over the tone type, it stops compiling when a new
 * tone has no entry.
 */
const TONES: Record<BlockerTone, string> = {
  good: 'text-good',
  fair: 'text-good/70',
  bluff: 'text-caution',
  quiet: 'text-text-2',
  poor: 'text-text-2',
};

/** What the hero's cards take out of the other range, and whether that helps him here. */
export function BlockerEffects({ blockerImpact, snapshot, compact = false, className }: BlockerEffectsProps) {
  // Stays above the early return, because React needs the same hooks in the same order at each
  // render, also when the blocker data comes or goes.
  const [isOpen, setIsOpen] = useState(false);
  if (!blockerImpact) return null;

  // The defaults stand in for undefined only, so a field that is left out counts as 0 or as an
  // empty list.
  const { valueBlockedPct: value = 0, bluffsUnblockedPct: bluffs = 0, topBlocked = [] } = blockerImpact;
  const calls = isCalling(snapshot);
  // The two verdicts read the same data differently: blocked value hands help a call but hurt a
  // value bet. For a bet the tone of the value figure can rest on the blocked calls instead of the
  // percentage printed beside it. The parts of the verdict's line are keyed by their text, so no
  // two parts of one line may be alike.
  const verdict = calls ? callingVerdict(blockerImpact, snapshot) : bettingVerdict(blockerImpact);
  // The first entry as delivered, with no sorting here. It is undefined for an empty list, and its
  // line appears only above 3 percent: 3 stays hidden, 3.4 shows.
  const [top] = topBlocked;
  return (
    <section className={className}>
      <h3 className="type-small mb-2 font-semibold">Blocker Effects</h3>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
        className="group grid w-full grid-cols-[auto_1fr_16px] items-center gap-x-3 rounded-lg text-left"
      >
        <Rings value={value} bluffs={bluffs} verdict={verdict} sizePx={compact ? 48 : 64} />
        <span className="min-w-0">
          <span className="flex flex-wrap gap-x-3">
            <Figure pct={value} tone={verdict.value} compact={compact}>
              value
            </Figure>
            <Figure pct={bluffs} tone={verdict.bluffs} compact={compact}>
              {calls ? 'bluffs free' : 'unblocked'}
            </Figure>
          </span>
          <span className="mt-1 block text-[12px] leading-[18px]">
            {verdict.line.map(({ text, tone }) => (
              <span key={text} className={tone && TONES[tone]}>
                {text}
              </span>
            ))}
          </span>
        </span>
        <OpenMark isOpen={isOpen} className="text-text-2 group-hover:text-text" />
      </button>
      {top && percentageOf(top) > 3 && (
        <p className="mt-2 flex flex-wrap items-center gap-x-2 gap-y-1 text-[12px] text-text-2 leading-[18px]">
          Top blocked:
          <span className="text-text">
            {blockedClassName(top)} ({whole(percentageOf(top))}%)
          </span>
          <Examples combos={top.examples ?? []} most={2} />
        </p>
      )}
      {isOpen && <Details blockerImpact={blockerImpact} calls={calls} />}
    </section>
  );
}

type RingsProps = { value: number; bluffs: number; verdict: BlockerVerdict; sizePx: number };

/** Both shares as rings, the value hands outside. */
function Rings({ value, bluffs, verdict, sizePx }: RingsProps) {
  // Only a "poor" verdict gets the shield with a minus; "quiet" keeps the check mark in a muted
  // colour. The icon scales with the rings: 64 / 3.2 gives 20 pixels, 48 / 3.2 gives 15.
  const Mark = verdict.centre === 'poor' ? ShieldMinus : ShieldCheck;
  return (
    <span className="relative grid place-items-center" style={{ width: sizePx, height: sizePx }}>
      <svg viewBox="0 0 64 64" className="-rotate-90 absolute inset-0" aria-hidden>
        <Ring radius={29} pct={value} tone={verdict.value} />
        <Ring radius={22} pct={bluffs} tone={verdict.bluffs} delayMs={100} />
      </svg>
      <Mark size={sizePx / 3.2} strokeWidth={1.75} className={TONES[verdict.centre]} aria-hidden />
    </span>
  );
}

/**
 * The radius is in units of the 64 by 64 view box, not in pixels. With a stroke of 4, radius 29
 * covers 27 to 31 and radius 22 covers 20 to 24, so the rings fit the box and leave a gap of 3
 * between them.
 */
type RingProps = { radius: number; pct: number; tone: BlockerTone; delayMs?: number };

/**
 * A path length of 100 lets the dash be given in percent whatever the radius: 35 draws a dash of
 * 35 and then a gap of 100, long enough that no second dash begins. A circle's stroke starts at
 * three o'clock, which is why the svg around it is turned back by 90 degrees to start at the top.
 */
const Ring = ({ radius, pct, tone, delayMs = 0 }: RingProps) => (
  <>
    <circle cx={32} cy={32} r={radius} fill="none" strokeWidth={4} className="stroke-white/8" />
    <circle
      cx={32}
      cy={32}
      r={radius}
      fill="none"
      strokeWidth={4}
      stroke="currentColor"
      pathLength={100}
      strokeDasharray={`${Math.min(100, pct)} 100`}
      className={classes(
        'transition-[stroke-dasharray] duration-800 starting:[stroke-dasharray:0_100] motion-reduce:transition-none',
        TONES[tone],
      )}
      style={{ transitionDelay: `${delayMs}ms` }}
    />
  </>
);

/**
 * The label has to be a plain string. The tone colours only the dot, so the number stays readable
 * in a muted tone.
 */
type FigureProps = { pct: number; tone: BlockerTone; compact: boolean; children: string };

const Figure = ({ pct, tone, compact, children }: FigureProps) => (
  <span className="flex items-center gap-1 whitespace-nowrap">
    <span aria-hidden className={classes('size-1.5 rounded-full bg-current', TONES[tone])} />
    <b className={classes('font-semibold', compact ? 'text-[15px]' : 'text-[17px]')}>{whole(pct)}%</b>
    <span className="text-[12px] text-text-2">{children}</span>
  </span>
);

/**
 * Mounted only while the section is open, so its entry animation runs at each opening. The list
 * takes the first four classes in the order given, while the total in its heading is the delivered
 * one and can exceed the sum of the rows.
 */
function Details({ blockerImpact, calls }: { blockerImpact: DecisionBlockers; calls: boolean }) {
  const { topBlocked = [], totalCombosBlocked = 0 } = blockerImpact;
  return (
    <div className="mt-3 animate-[arrive_0.2s] space-y-3 text-[12px] text-text-2 leading-[18px]">
      <div className="rounded-lg bg-white/4 p-3">
        <h4 className="font-semibold text-text">{calls ? 'Calling Analysis' : 'Betting Analysis'}</h4>
        {calls ? (
          <p>
            When calling, you want to block value hands (making villain more likely to be bluffing) while NOT blocking
            bluffs (keeping them in villain's range).
          </p>
        ) : (
          <dl className="grid grid-cols-[auto_1fr] gap-x-3">
            <dt className="font-semibold text-good">VALUE</dt>
            <dd>Want villain to call → Unblock their calling hands (don't remove combos they'd continue with)</dd>
            <dt className="font-semibold text-caution">BLUFF</dt>
            <dd>Want villain to fold → Block their calling hands (remove combos they'd continue with)</dd>
          </dl>
        )}
      </div>
      {topBlocked.length > 0 && (
        <div>
          <h4 className="font-semibold text-text">Blocked Hands ({totalCombosBlocked} combos)</h4>
          <ul>
            {topBlocked.slice(0, 4).map((blocked, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the rows don't move
              <li key={place} className="flex items-center gap-2 py-0.5">
                <span className="min-w-0 truncate text-text">{blockedClassName(blocked)}</span>
                <Examples combos={blocked.examples ?? []} most={4} hasRest />
                <span className="ml-auto shrink-0 text-right">
                  <b className="font-semibold text-text">{whole(percentageOf(blocked))}%</b>{' '}
                  {blocked.combosBlocked ?? 0} combos
                </span>
              </li>
            ))}
          </ul>
        </div>
      )}
      <ul className="flex gap-4 text-[11px] leading-4">
        {(calls ? CALLING_LEGEND : BETTING_LEGEND).map(([tone, label]) => (
          <li key={label} className="flex items-center gap-1.5">
            <span aria-hidden className={classes('size-1.5 rounded-full bg-current', TONES[tone])} />
            {label}
          </li>
        ))}
      </ul>
    </div>
  );
}

/**
 * Both legends stand below the component that reads them. That works because they are read at
 * render, after the module has been evaluated; reading them while it loads would throw.
 */
const CALLING_LEGEND: [BlockerTone, string][] = [
  ['good', 'Good for calling'],
  ['quiet', 'Neutral/Poor'],
];
const BETTING_LEGEND: [BlockerTone, string][] = [
  ['good', 'Good for value'],
  ['bluff', 'Good for bluff'],
  ['quiet', 'Neutral'],
];

/** "AhKd" as two cards. The name of a starting hand stays a word. */
const Examples = ({ combos, most, hasRest }: { combos: string[]; most: number; hasRest?: boolean }) => (
  <span className="flex shrink-0 items-center gap-1.5">
    {combos.slice(0, most).map(combo =>
      combo.length >= 4 ? (
        <span key={combo} className="flex gap-px">
          <PlayingCard card={combo.slice(0, 2)} size="xs" />
          <PlayingCard card={combo.slice(2, 4)} size="xs" />
        </span>
      ) : (
        <span key={combo}>{combo}</span>
      ),
    )}
    {hasRest && combos.length > most && <span>+{combos.length - most}</span>}
  </span>
);
