/*
 * Lists the preflop ranges of the players, hero first, as compact lines or as full grids, and
 * opens one of them in a modal. `usePreflopDecision` turns the props into rows; the panel sorts
 * them and gives each to `InlineRow` or `ListRow`. A row reports a press through `onOpen`, which
 * stores its key, and `OpenedRange` shows the row found under that key. A row with `cells` is
 * drawn as a chart in the grids, the hover card and the modal alike, any other as a plain range.
 */
import { ChevronRight, Frown, ShieldUser } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import { isSameSeat, type PlayerRanges, type PreflopRangeRow } from '../../../reads/preflop/rangeRows';
import { classes } from '../../look';
import { FloatingCard } from '../../pieces/FloatingCard';
import { RangeGrid } from '../../widgets';
import { ChartCellGrid } from './ChartCellGrid';
import { ChartShareLine, ChartShareStats } from './ChartShares';
import { PlayerRangeModal } from './PlayerRangeModal';
import { RangeThumbnail } from './RangeThumbnail';
import { heroClassOf, playedRange, priorPhrase, shareItems, withoutRange } from './ranges.view';
import { usePreflopDecision } from './usePreflopDecision';

type PreflopRangesPanelProps = {
  playerRanges: PlayerRanges | null | undefined;
  heroPos?: string | null;
  /** "AhKd" */
  heroHand?: string | null;
  /** The grids themselves, in place of a line for each player. */
  inline?: boolean;
  /** The rows are those of the hand that is replayed, as far as it is shown. */
  followReplay?: boolean;
  /** The hero's first decision has a chart, too. */
  heroDecides?: boolean;
};

/** The range of everybody who matters before the flop, the hero first. */
export function PreflopRangesPanel({
  playerRanges,
  heroPos,
  heroHand,
  inline = false,
  followReplay = true,
  heroDecides = false,
}: PreflopRangesPanelProps) {
  const rows = usePreflopDecision(playerRanges, heroPos, { followReplay, heroDecides });
  // Has to be spelled as the grid names its hands, since `ChartCellGrid` looks for it with a
  // strict comparison. It is passed on for the hero's row alone, so no other grid marks the hand.
  const heroClass = useMemo(() => heroClassOf(heroHand), [heroHand]);
  // The key is kept and not the row, so an open modal shows the row's current data after each
  // render.
  const [openedKey, setOpenedKey] = useState<string | null>(null);
  const isHero = ({ position }: PreflopRangeRow) => isSameSeat(position, heroPos);
  // `toSorted` leaves the hook's array untouched. For a hero in `b` the difference is 1 - 0 = 1,
  // which puts him first; two villains give 0 and keep their order.
  const shown = rows.toSorted((a, b) => Number(isHero(b)) - Number(isHero(a)));
  // A row opens only while it has a `rangeObject`. If it loses that or drops out of the rows,
  // `opened` becomes undefined and the modal closes, though the key stays stored until `onClose`.
  const opened = shown.find(({ key, rangeObject }) => key === openedKey && rangeObject);
  // Has to stay below the hooks, which React needs to be called in the same order on every render.
  if (shown.length === 0) return null;
  // Both are components at module level, so the choice gives a stable type and `ListRow` can use a
  // hook for each row. Switching `inline` mounts the rows anew.
  const RowView = inline ? InlineRow : ListRow;
  return (
    <section aria-label="Preflop Ranges" className={inline ? '@container' : undefined}>
      {!inline && <h3 className="type-small mb-1 font-semibold">Preflop Ranges</h3>}
      <ul className={inline ? 'grid items-start gap-6 @min-[640px]:grid-cols-2' : '-mx-2'}>
        {shown.map(row => (
          <RowView
            key={row.key}
            row={row}
            heroClass={isHero(row) ? heroClass : null}
            isHero={isHero(row)}
            onOpen={() => setOpenedKey(row.key)}
          />
        ))}
      </ul>
      <OpenedRange
        row={opened}
        heroClass={opened && isHero(opened) ? heroClass : null}
        onClose={() => setOpenedKey(null)}
      />
    </section>
  );
}

/**
 * `heroClass` is null for everybody but the hero, and for him too when his hand gives no class.
 */
type RowProps = { row: PreflopRangeRow; heroClass: string | null; isHero: boolean; onOpen: () => void };

/**
 * Whatever can be drawn comes first, even while `state` is still 'loading'. The pulsing square
 * appears when there is neither a chart nor a range yet, and the sentence from `withoutRange` when
 * nothing is on its way. The colour key is for plain ranges with `actionColors`; a chart explains
 * itself through its share line.
 */
function InlineRow({ row, heroClass, isHero, onOpen }: RowProps) {
  const { position, label, mode, rangeSummary, rangeObject, cells, actionColors, state } = row;
  return (
    <li>
      <p className="type-small mb-2 flex items-baseline gap-2">
        <b className={classes('font-semibold', isHero && 'text-accent')}>{position}</b>
        {isHero && <span className="type-caption text-text-2">Hero</span>}
        {mode !== 'static' && label && <span className="text-text-2">{label}</span>}
        <Vpip of={rangeSummary?.vpip} />
      </p>
      {cells || rangeObject ? (
        // biome-ignore lint/a11y/noStaticElementInteractions: a press on any cell opens the range, and the cells are buttons
        // biome-ignore lint/a11y/useKeyWithClickEvents: the cells hear the keys
        <div onClick={onOpen} className="cursor-pointer">
          <RangePicture row={row} heroClass={heroClass} />
        </div>
      ) : state === 'loading' ? (
        <div
          role="status"
          aria-label="Loading"
          className="aspect-square w-full animate-loading rounded-lg bg-white/4"
        />
      ) : (
        <p className="type-small text-text-2">{withoutRange(row).text}</p>
      )}
      {!cells && actionColors && <ActionKey />}
    </li>
  );
}

/**
 * One line for a player, with a thumbnail of the range and, where there is a range, a larger
 * picture on hover. The press opens the modal.
 */
function ListRow({ row, heroClass, isHero, onOpen }: RowProps) {
  const { position, label, scenario, rangeSummary, rangeObject, matched, hasHint, state } = row;
  const Icon = isHero ? ShieldUser : Frown;
  // `matched` has to be false itself; an undefined one doesn't make a hint. A hint hides the label
  // and leaves the explanation to the thumbnail, which gets `hasHint` and `matched` as well.
  const isHint = hasHint && matched === false;
  // Remembered by the row's identity, so it is computed again whenever the hook delivers a new row
  // object.
  const played = useMemo(() => playedRange(row), [row]);
  // Set when there is no range, none is loading and no hint covers it. Then the short `note`
  // replaces the label and the full `text` becomes the tooltip.
  const missing = rangeObject || state === 'loading' || isHint ? null : withoutRange(row);
  // Built once and used either bare or as the anchor of the hover card. Without a range the button
  // is disabled and its chevron invisible, not removed, so the columns of all lines stay aligned.
  const line = (
    <button
      type="button"
      disabled={!rangeObject}
      onClick={onOpen}
      className="-outline-offset-2 flex h-10 w-full items-center gap-2 rounded-lg px-2 text-left text-[13px] transition enabled:hover:bg-card-hover"
    >
      <Icon
        size={16}
        strokeWidth={1.75}
        className={classes('shrink-0', isHero ? 'text-accent' : 'text-text-2')}
        aria-hidden
      />
      <span className="shrink-0 text-text-2">{isHero ? 'Hero' : 'Villain'}</span>
      <b className="shrink-0 font-semibold">{position}</b>
      <span className="min-w-0 truncate text-text-2" title={missing?.text}>
        {missing ? missing.note : !isHint && label}
      </span>
      <Vpip of={rangeSummary?.vpip} />
      <span className="grid h-[26px] min-w-[26px] place-items-center">
        {state === 'loading' ? (
          <span className="size-[26px] animate-loading rounded bg-white/8" />
        ) : (
          <RangeThumbnail
            rangeObject={played}
            rangeSummary={rangeSummary}
            label={label || scenario}
            matched={matched}
            hasHint={hasHint}
          />
        )}
      </span>
      <ChevronRight
        size={14}
        strokeWidth={1.75}
        className={classes('shrink-0 text-text-2', !rangeObject && 'invisible')}
        aria-hidden
      />
    </button>
  );
  if (!rangeObject) return <li>{line}</li>;
  // The picture is `inert`, because its cells would otherwise take focus and clicks inside a card
  // that is meant for looking; opening stays with the button.
  return (
    <li>
      <FloatingCard
        placement="left-start"
        isUntouchable
        className="w-[420px] max-w-[calc(100vw-24px)] p-4"
        content={
          <>
            <p className="type-small mb-2 flex items-baseline gap-2">
              <span className="text-text-2">{isHero ? 'Hero' : 'Villain'}</span>
              <b className="font-semibold">{position}</b>
              <span className="text-text-2">{label ?? scenario}</span>
              <Vpip of={rangeSummary?.vpip} />
            </p>
            <div inert>
              <RangePicture row={row} heroClass={heroClass} />
            </div>
          </>
        }
      >
        {line}
      </FloatingCard>
    </li>
  );
}

/**
 * The span stays even without a figure: its automatic margin pushes whatever follows to the right
 * edge. Comparing with undefined lets 0 appear as "0%".
 */
const Vpip = ({ of: vpip }: { of: number | undefined }) => (
  <span className="ml-auto shrink-0 text-text-2">{vpip !== undefined && `${Math.round(vpip)}%`}</span>
);

/** As a chart where there is one, or else as a range. */
const RangePicture = ({ row, heroClass }: Pick<RowProps, 'row' | 'heroClass'>) =>
  row.cells ? (
    <>
      <ChartCellGrid cells={row.cells} highlightHand={heroClass} label={`${row.position} ${row.label}`} />
      <ChartShareLine row={row} />
    </>
  ) : (
    <RangeGrid
      range={row.rangeObject ?? {}}
      showLegend={false}
      isReadOnly
      customColors={row.actionColors}
      actionMap={row.actionMap}
      highlightHand={heroClass ?? undefined}
    />
  );

/**
 * Names and colours are fixed here and not read from the row's `actionColors`, so a change of
 * those doesn't reach this key.
 */
const ActionKey = () => (
  <p className="mt-2 flex gap-4 text-[12px] text-text-2">
    {[
      ['Raise', 'bg-[#4caf50]'],
      ['Call', 'bg-accent'],
      ['Fold', 'bg-[#43484e]'],
    ].map(([label, color]) => (
      <span key={label} className="flex items-center gap-1.5">
        <span aria-hidden className={`size-2.5 rounded-[2px] ${color}`} />
        {label}
      </span>
    ))}
  </p>
);

type OpenedRangeProps = { row: PreflopRangeRow | undefined; heroClass: string | null; onClose: () => void };

/**
 * Without `cells` nothing is replaced, and the modal builds the square, the width and the large
 * figure from the range itself. With them, shares such as "Raise" at "18%" and "Call" at "7%"
 * become the subtitle "Raise 18% · Call 7% of", followed by the phrase from `priorPhrase`.
 */
function OpenedRange({ row, heroClass, onClose }: OpenedRangeProps) {
  const fromChart: { grid?: ReactNode; subtitle?: ReactNode; stats?: ReactNode } = row?.cells
    ? {
        grid: <ChartCellGrid cells={row.cells} highlightHand={heroClass} label={`${row.position} ${row.label}`} />,
        subtitle: `${shareItems(row)
          .map(({ name, share }) => `${name} ${share}`)
          .join(' · ')} of ${priorPhrase(row)}`,
        stats: <ChartShareStats row={row} />,
      }
    : {};
  // Later props win: the chart's parts come after the row, so they override any field of the same
  // name in it.
  return (
    <PlayerRangeModal
      isOpen={row !== undefined}
      onClose={onClose}
      title={row ? `${row.position} - ${row.label ?? row.scenario}` : ''}
      {...row}
      {...fromChart}
    />
  );
}
