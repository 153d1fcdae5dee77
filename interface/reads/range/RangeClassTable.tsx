/*
 * Compares the two ranges in a table with one button per kind of hand: the hero's share on the
 * left, the villain's on the right, and a pair of bars below that grow outwards from the middle.
 * Rows come ready made, with headings and bar widths, so nothing is computed here but the text of
 * the shares. Each button is bound under classClaim of its key, which is how useRangeStory finds
 * the hands of that row.
 */
import { formatPctShort as pct } from '../../../poker/numberFormats';
import type { RangeClassRow } from '../../../reads/wholeRange/rangeClasses';
import { RANGE_TIER_FILLS, TIER_ROLES } from '../../../reads/wholeRange/tiers';
import { BucketRoleIcon } from '../BucketRoleIcon';
import type { BindClaim } from '../useEvidenceTooltip';
import { classClaim, type Seats } from './rangeStory';

/**
 * The order of rows matters: a heading is drawn above the row that carries it and so covers those
 * after it until the next heading.
 */
type RangeClassTableProps = Seats & { rows: readonly RangeClassRow[]; bind: BindClaim };

/** Both ranges, kind by kind. A kind lights up in the grid, and a press keeps it there. */
export const RangeClassTable = ({ rows, seat, villainSeat, bind }: RangeClassTableProps) => (
  <div className="type-small">
    <p className="flex justify-between font-semibold">
      {seat} <span>{villainSeat}</span>
    </p>
    {rows.map(({ key, label, tier, heading, hero, villain, heroWidth, villainWidth }) => {
      // One colour for the icon and both bars, so the sides differ by position and length and not
      // by colour.
      const fill = RANGE_TIER_FILLS[tier];
      return (
        <div key={key}>
          {heading && <h4 className="type-caption mt-3 mb-1 text-center text-text-2">{heading}</h4>}
          <button
            type="button"
            {...bind(classClaim(key))}
            aria-label={`${label}: ${seat} ${shareText(hero)}, ${villainSeat} ${shareText(villain)}`}
            className="-mx-2 grid w-[calc(100%+16px)] grid-cols-[44px_1fr_44px] items-center gap-y-1 rounded-lg px-2 py-1.5 transition hover:bg-white/6"
          >
            <span className="text-left font-study text-[12px]">{shareText(hero)}</span>
            <span className="flex min-w-0 items-center justify-center gap-1.5">
              <BucketRoleIcon role={TIER_ROLES[tier]} color={fill} size={14} />
              <span className="truncate" title={label}>
                {label}
              </span>
            </span>
            <span className="text-right font-study text-[12px]">{shareText(villain)}</span>
            <span aria-hidden className="col-span-3 grid grid-cols-2 gap-px">
              <Bar width={heroWidth} fill={fill} className="ml-auto rounded-l-full" />
              <Bar width={villainWidth} fill={fill} className="rounded-r-full" />
            </span>
          </button>
        </div>
      );
    })}
  </div>
);

/**
 * Null means there is no share to show and becomes a dash, in the label for screen readers too. A
 * share of 0 is a real figure and is formatted as a percentage.
 */
const shareText = (share: number | null) => (share === null ? '—' : pct(share));

/** Both begin in the middle. */
const Bar = ({ width, fill, className }: { width: number; fill: string; className: string }) => (
  <span className={`h-1 ${className}`} style={{ width: `${width * 100}%`, background: fill }} />
);
