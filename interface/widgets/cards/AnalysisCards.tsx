/*
 * Draws the cards that explain one decision: ranges, equity, blockers, pot odds, action mix, board
 * and stack depth. Each card takes the same snapshot, picks out its part and shows a single line
 * in its place when that part is missing, so a half-filled snapshot never leaves a card blank.
 * Most of the figures and sentences are prepared in cards.view, and the cards lay them out; the
 * blocker and action mix cards read the solver's data directly. No card keeps state or changes the
 * snapshot.
 */
import { Droplets, Sun } from 'lucide-react';
import type { ReactNode } from 'react';
import { decisionStreetKey } from '../../../study/decisionFacts';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { ActionFrequencyBars } from '../decision/ActionFrequencyBars';
import { Bar, BarMark } from '../decision/Bar';
import { BlockerEffects } from '../decision/BlockerEffects';
import { EquityPanel } from '../decision/EquityPanel';
import { knownEquity } from '../decision/equity.view';
import { tenths, whole } from '../decision/figures';
import { boardView, equityHeadline, potOddsCardView, rangeFitView, sprView } from './cards.view';

/**
 * The snapshot may be missing or null, so a card can be placed before there is one; it then shows
 * its line about missing data.
 */
export type AnalysisCardProps = { snapshot?: DecisionSnapshot | null };

const Missing = ({ children }: { children: string }) => <p className="type-small text-text-2">{children}</p>;

/** What a card says first, for who reads no further. */
const Headline = ({ children }: { children: ReactNode }) => <p className="type-small font-medium">{children}</p>;

/**
 * This is a div because several cards put paragraphs into it, which HTML does not allow inside a
 * p.
 */
const Quiet = ({ children, className }: { children: ReactNode; className?: string }) => (
  <div className={classes('text-[12px] text-text-2 leading-[18px]', className)}>{children}</div>
);

/** How both ranges fit the board. */
export function RangeFitCard({ snapshot }: AnalysisCardProps) {
  const view = rangeFitView(snapshot);
  if (!view) return <Missing>No range data available</Missing>;
  // The parts are independent: the hand, the equities, the rows and the footnote each drop out on
  // their own. Bar lengths in the rows are relative to `largest`, not to 100: with a largest value
  // of 40, a hero share of 20 fills half of its bar, while the number beside it still says 20%.
  // The hero's bar is turned by 180 degrees so that both sides grow outwards from the label in the
  // middle.
  const { headline, handClass, equities, rows, largest, footnote } = view;
  return (
    <div className="space-y-3">
      <Headline>{headline}</Headline>
      {handClass && (
        <Quiet>
          You hold: <span className="text-text">{handClass}</span>
        </Quiet>
      )}
      {equities && (
        <div>
          <Bar pct={equities.hero} />
          <Quiet className="mt-1 flex justify-between">
            <span className="text-text">Hero {tenths(equities.hero)}%</span>
            <span>Villain {tenths(equities.villain)}%</span>
          </Quiet>
        </div>
      )}
      {rows.length > 0 && (
        <div className="grid grid-cols-[28px_1fr_92px_1fr_28px] items-center gap-x-2 text-[12px] leading-[18px]">
          <span className="col-span-2 text-text-2">Hero</span>
          <span className="col-start-4 col-end-6 text-right text-text-2">Villain</span>
          {rows.map(({ label, hero, villain }) => (
            <div key={label} className="col-span-5 grid grid-cols-subgrid items-center">
              <span className="text-right">{whole(hero)}%</span>
              <Bar pct={(hero / largest) * 100} className="rotate-180" />
              <span className="truncate text-center text-text-2" title={label}>
                {label}
              </span>
              <Bar pct={(villain / largest) * 100} color="bg-white/35" />
              <span>{whole(villain)}%</span>
            </div>
          ))}
        </div>
      )}
      {footnote && <Quiet>{footnote}</Quiet>}
    </div>
  );
}

/**
 * Shows the equity sentence above the detailed panel. The two come from separate functions, and
 * the card needs both: if either gives nothing, the line about missing data stands instead.
 */
export function EquityCard({ snapshot }: AnalysisCardProps) {
  const headline = equityHeadline(snapshot);
  const equity = knownEquity(snapshot);
  if (!headline || !equity) return <Missing>No equity data</Missing>;
  // The empty object lets this work without a solver result. The panel then gets undefined for
  // these three and has to cope with it, as equity alone decides whether it is drawn.
  const { rangeAdvantage, heroRange, comboStrategy } = snapshot?.solver ?? {};
  return (
    <div className="space-y-3">
      <Headline>{headline}</Headline>
      <EquityPanel
        equity={equity}
        rangeAdvantage={rangeAdvantage}
        potOdds={snapshot?.snapshotInput?.potOdds}
        heroRange={heroRange}
        comboStrategy={comboStrategy}
        street={decisionStreetKey(snapshot)}
      />
    </div>
  );
}

/**
 * Hands the solver's blocker figures on to BlockerEffects. Only `blockerImpact` is required; the
 * board analysis and the hero's cards may be undefined when they arrive there.
 */
export function BlockerCard({ snapshot }: AnalysisCardProps) {
  const { blockerImpact, boardAnalysis } = snapshot?.solver ?? {};
  if (!blockerImpact) return <Missing>No blocker data</Missing>;
  return (
    <BlockerEffects
      blockerImpact={blockerImpact}
      snapshot={snapshot}
      boardAnalysis={boardAnalysis}
      heroCards={snapshot?.heroCards}
    />
  );
}

/** The price of a call beside what the hand is worth. */
export function PotOddsCard({ snapshot }: AnalysisCardProps) {
  const view = potOddsCardView(snapshot);
  if (!view) return <Missing>No pot odds data</Missing>;
  // `ratio` is shown only beside a bet, so without `bet` it is dropped. The defence line does not
  // depend on the bet and can stand alone below the border.
  const { headline, comparison, bet, ratio, defence } = view;
  return (
    <div className="space-y-3">
      <Headline>{headline}</Headline>
      {comparison && <PriceComparison {...comparison} />}
      {(bet || defence) && (
        <Quiet className="border-line border-t pt-2">
          {bet && (
            <p className="flex justify-between gap-4">
              {bet}
              {ratio && <span className="text-text">{ratio}</span>}
            </p>
          )}
          {defence && (
            <p className="flex justify-between gap-4">
              Min Defense Freq <span className="text-text">{defence}</span>
            </p>
          )}
        </Quiet>
      )}
    </div>
  );
}

/**
 * Fills the bar up to the hand's equity and marks the price of the call on it. `surplus` is taken
 * as given and not worked out again, so the caller must keep it in line with the other two. With
 * equity 30, required 25 and surplus 5, the bar is green, passes the mark at 25 and reads "equity
 * surplus".
 */
function PriceComparison({ equity, required, surplus }: { equity: number; required: number; surplus: number }) {
  // Breaking even counts as enough, so a surplus of 0 gets the tick and the good colour.
  const isEnough = surplus >= 0;
  const tone = isEnough ? 'text-good' : 'text-bad';
  return (
    <Quiet>
      <p className="flex justify-between">
        Your Equity <b className={classes('font-semibold', tone)}>{tenths(equity)}%</b>
      </p>
      <Bar pct={equity} color={isEnough ? 'bg-good' : 'bg-bad'} className="my-1.5">
        <BarMark atPct={required} />
      </Bar>
      <p className="flex justify-between">
        Required to call <b className="font-semibold text-text">{tenths(required)}%</b>
      </p>
      <p className="mt-1">
        <b className={classes('font-semibold', tone)}>
          {isEnough ? '✓ +' : '✗ '}
          {tenths(surplus)}%
        </b>{' '}
        {isEnough ? 'equity surplus' : 'equity deficit'}
      </p>
    </Quiet>
  );
}

/**
 * Shows how often the solver takes each of its top actions with this combo.
 */
export function ActionMixCard({ snapshot }: AnalysisCardProps) {
  const mix = snapshot?.solver?.comboStrategy?.topActions;
  // This covers a missing solver result, a missing list and an empty one alike.
  if (!mix?.length) return <Missing>No mix data</Missing>;
  return (
    <div>
      <p className="type-caption mb-2 text-text-2">Action Mix</p>
      <ActionFrequencyBars mix={mix} />
    </div>
  );
}

/** How much the board can still change. */
export function BoardCard({ snapshot }: AnalysisCardProps) {
  const view = boardView(snapshot);
  if (!view) return <Missing>No board data</Missing>;
  // A `connectedness` of 0 or null hides its whole row. A value of 3 lights the first three of
  // five dots and is read out as "3 of 5". Tags double as React keys, so they must not repeat.
  const { character, isWet, wetnessPct, tags, advice, connectedness } = view;
  // The icon and both colours hang on `isWet`, while the length of the bar follows `wetnessPct`;
  // the two have to agree in boardView.
  const Icon = isWet ? Droplets : Sun;
  return (
    <div className="space-y-3">
      <Headline>{advice}</Headline>
      <div>
        <p className="type-small mb-2 flex items-center gap-2 font-semibold">
          <Icon size={16} strokeWidth={1.75} className={isWet ? 'text-[#7cb4ff]' : 'text-accent'} aria-hidden />
          {character}
        </p>
        <Bar pct={wetnessPct} color={isWet ? 'bg-[#7cb4ff]' : 'bg-accent'} />
        <Quiet className="mt-1 flex justify-between">
          <span>Dry</span>
          <span>Wet</span>
        </Quiet>
      </div>
      {tags.length > 0 && (
        <ul className="flex flex-wrap gap-1.5">
          {tags.map(tag => (
            <li key={tag} className="rounded-full bg-white/6 px-2.5 py-0.5 text-[12px] text-text-2 leading-[18px]">
              {tag}
            </li>
          ))}
        </ul>
      )}
      {connectedness && (
        <Quiet className="flex items-center justify-between">
          Connectedness
          <span role="img" aria-label={`${connectedness} of 5`} className="flex gap-1">
            {[1, 2, 3, 4, 5].map(dot => (
              <span
                key={dot}
                className={classes('size-1.5 rounded-full', dot <= connectedness ? 'bg-accent' : 'bg-white/12')}
              />
            ))}
          </span>
        </Quiet>
      )}
    </div>
  );
}

/**
 * Widths are shares of the strip, not pixels. They add up to 12, so the zones take about 17, 17,
 * 33 and 33 percent of it, apart from the small gaps. The pointer is placed by a percentage from
 * sprView, so changing a width here moves the zones under it but not the pointer. Colours are the
 * React keys and must differ.
 */
const SPR_ZONES = [
  { width: 2, color: 'bg-bad/60' },
  { width: 2, color: 'bg-accent/60' },
  { width: 4, color: 'bg-white/20' },
  { width: 4, color: 'bg-good/50' },
];

/** How many bets the stacks are away from an all-in. */
export function SprCard({ snapshot }: AnalysisCardProps) {
  const view = sprView(snapshot);
  if (!view) return <Missing>No SPR data</Missing>;
  // `color` goes into inline styles for both the number and the pointer, so it has to be a CSS
  // colour and not a class name like those in SPR_ZONES. Without a `plan`, the part about the
  // remaining streets is left out.
  const { spr, band, color, stacks, pointerPct, strategy, plan } = view;
  return (
    <div className="space-y-3">
      <Headline>{strategy}</Headline>
      <p className="flex items-baseline gap-2">
        <b className="font-bold text-[28px] leading-8" style={{ color }}>
          {spr}
        </b>
        <span className="type-small font-semibold">{band}</span>
        <span className="ml-auto text-[12px] text-text-2">{stacks}</span>
      </p>
      <div>
        <div aria-hidden className="relative flex h-1.5 gap-0.5">
          {SPR_ZONES.map(zone => (
            <span key={zone.color} className={classes('rounded-full', zone.color)} style={{ flexGrow: zone.width }} />
          ))}
          <span
            className="absolute -inset-y-1 w-1 -translate-x-1/2 rounded-full ring-2 ring-raised-2"
            style={{ left: `${pointerPct}%`, background: color }}
          />
        </div>
        <Quiet className="mt-1 flex justify-between">
          <span>Committed</span>
          <span>Medium</span>
          <span>Deep</span>
        </Quiet>
      </div>
      {plan && (
        <Quiet className="border-line border-t pt-2">
          <p className="flex justify-between">
            Streets remaining <span className="text-text">{plan.streetsLeft}</span>
          </p>
          <p className="flex justify-between">
            Avg bet to commit <span className="text-text">{plan.average}</span>
          </p>
        </Quiet>
      )}
    </div>
  );
}
