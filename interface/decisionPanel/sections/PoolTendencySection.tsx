/*
 * Shows what is known of the player pool in one collapsible card: a sentence, then a block each
 * for pressure, check-raise and showdown. The section decides whether there is a card, and each
 * block decides again whether its own data is enough to draw. Wording, rounding and lookups come
 * from pool.view, so the components here mostly lay out what it returns. StanceBadge, Pill, Label
 * and Line are the small pieces the blocks share.
 */
import { Users } from 'lucide-react';
import type { ReactNode } from 'react';
import type { DecisionPool } from '../../../study/decisionSnapshot';
import { capitalized } from '../../../words/forms';
import { classes } from '../../look';
import { CollapsibleCard } from './CollapsibleCard';
import {
  actionPhrase,
  CONFIDENCE_LABELS,
  formatLine,
  POOL_STANCES,
  poolPreview,
  pressureView,
  stripArticle,
} from './pool.view';

type PoolTendencySectionProps = {
  populationData?: DecisionPool | null;
  /** The same in a sentence. */
  poolRead?: string | null;
  /**
   * This and defaultOpen travel on in the rest props. Left undefined, they take the defaults of
   * CollapsibleCard.
   */
  animationOrder?: number;
  defaultOpen?: boolean;
};

/** How the player pool answers in this spot. */
export function PoolTendencySection({ populationData, poolRead, ...card }: PoolTendencySectionProps) {
  // The data may be null or undefined, and the empty object lets all three parts come out as
  // undefined instead of throwing.
  const { pressure, checkRaise, showdown } = populationData ?? {};
  // Any one of the four is enough for a card, so a sentence without figures still gets one.
  if (!pressure && !checkRaise && !showdown && !poolRead) return null;
  return (
    <CollapsibleCard
      icon={Users}
      label="Pool Tendency"
      accent="text-good/70"
      preview={poolPreview(populationData, poolRead)}
      {...card}
    >
      {poolRead && <p className="type-small">{poolRead}</p>}
      {pressure && <PressureRead read={pressure} />}
      {checkRaise && <CheckRaiseRead read={checkRaise} />}
      {showdown && <ShowdownRead read={showdown} />}
    </CollapsibleCard>
  );
}

/**
 * The type of one part of the pool data with null and undefined taken out. The section checks that
 * the part is there before it draws the block.
 */
type Read<Name extends keyof DecisionPool> = { read: NonNullable<DecisionPool[Name]> };

function PressureRead({ read }: Read<'pressure'>) {
  const view = pressureView(read);
  // Without slices for this board the whole block goes, the sizes and the outlook included, since
  // bar, range and confidence all come from the view.
  if (!view) return null;
  // The sizes are drawn from two upwards, as a single one compares with nothing. Of the runouts
  // the first three are told, in the order they arrive.
  const { stance, sizing = [], runoutOutlook = [], action, line } = read;
  return (
    <div className="space-y-2">
      <Label>When you {actionPhrase(action)}</Label>
      <div className="type-small flex flex-wrap items-center gap-x-3">
        <span aria-hidden className="h-1.5 w-[100px] rounded-full bg-white/8">
          <span className="block h-full rounded-full bg-good" style={{ width: `${view.barPct}%` }} />
        </span>
        <b className="font-semibold">{view.range} fold</b>
        <span className="text-[12px] text-text-2">{view.confidence} conf</span>
      </div>
      <p className="flex flex-wrap gap-1.5">
        <StanceBadge stance={stance} />
        {view.cuts.map(cut => (
          <Pill key={cut}>{cut}</Pill>
        ))}
      </p>
      {sizing.length > 1 && (
        <div>
          <Label>Fold by size</Label>
          <div className="mt-1 flex gap-1">
            {sizing.map(({ label, foldPct, hero }) => (
              <p
                key={label}
                className={classes(
                  'min-w-0 flex-1 rounded-lg py-1 text-center text-[11px] leading-4',
                  hero ? 'bg-good/12 font-bold text-good' : 'text-text-2',
                )}
              >
                <span className={classes('block text-[13px]', !hero && 'text-text')}>{foldPct}%</span>
                {label}
                {hero && <span className="sr-only"> (your size)</span>}
              </p>
            ))}
          </div>
        </div>
      )}
      {runoutOutlook.length > 0 && (
        <p className="text-[12px] text-text-2 leading-[18px]">
          <span className="text-text">Barrel outlook</span>
          {'  '}
          {runoutOutlook
            .slice(0, 3)
            .map(({ runout, foldPct }) => `${stripArticle(runout)} ${foldPct}%`)
            .join(' · ')}
        </p>
      )}
      <Line whose="your" line={line} />
    </div>
  );
}

/**
 * A missing confidence becomes an empty string, which has no entry among the labels and so reads
 * "Low", as an unknown one does.
 */
function CheckRaiseRead({ read: { stance, foldPct, conf = '' } }: Read<'checkRaise'>) {
  if (!stance) return null;
  return (
    <div className="space-y-1.5">
      <Label>If you check-raise</Label>
      <p className="type-small flex flex-wrap items-center gap-x-3">
        <StanceBadge stance={stance} />
        <b className="font-semibold">{foldPct}% fold</b>
        <span className="text-[12px] text-text-2">{CONFIDENCE_LABELS[conf] ?? 'Low'} conf</span>
      </p>
      <p className="text-[12px] text-text-2 leading-[18px]">{POOL_STANCES[stance]?.advice}</p>
    </div>
  );
}

function ShowdownRead({ read: { strength, matchup, line } }: Read<'showdown'>) {
  // The strength carries this block. The matchup and the line are extras that may be missing.
  if (!strength) return null;
  return (
    <div className="space-y-1.5">
      <Label>If they bet the river</Label>
      <p className="type-small flex flex-wrap gap-2">
        {capitalized(strength)}
        {matchup && <Pill>{capitalized(matchup)}</Pill>}
      </p>
      <Line whose="their" line={line} />
    </div>
  );
}

const Label = ({ children }: { children: ReactNode }) => (
  <h4 className="text-[12px] text-text-2 leading-[18px]">{children}</h4>
);

const Pill = ({ children }: { children: ReactNode }) => (
  <span className="inline-flex items-center gap-1.5 rounded-full bg-white/6 px-2.5 text-[12px] leading-5">
    {children}
  </span>
);

function StanceBadge({ stance = '' }: { stance?: string }) {
  const known = POOL_STANCES[stance];
  // A stance without an entry in POOL_STANCES draws nothing, so callers can pass on whatever they
  // have, undefined included.
  if (!known) return null;
  return (
    <Pill>
      <span aria-hidden className={`size-1.5 rounded-full ${known.dot}`} />
      {known.label}
    </Pill>
  );
}

function Line({ whose, line }: { whose: 'your' | 'their'; line?: string }) {
  // formatLine returns an empty string for a line without ">", and then there is no paragraph: "b"
  // shows nothing, "b>b" shows "bet › bet".
  const text = formatLine(line);
  return text ? (
    <p className="font-mono text-[11px] text-text-2">
      {whose} line: {text}
    </p>
  ) : null;
}
