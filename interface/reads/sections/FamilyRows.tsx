// Only the gallery shows this.
import { ChevronDown, ChevronUp, Minus } from 'lucide-react';
import { type ReactElement, useState } from 'react';
import type { RangeBucket } from '../../../poker/rangeBuckets';
import type { ActionShare } from '../../../reads/outlook/familyRows';
import { FloatingCard } from '../../pieces/FloatingCard';
import { RoleSwatch } from '../BucketRoleIcon';
import { MoreHandTypesToggle } from '../ReadPanel';
import { ACTION_COLORS } from '../readLook';
import type { BindClaim } from '../useEvidenceTooltip';

/** One family of his hands, and what it does. */
export type HandRow = {
  /**
   * Also the React key of the row, so no two rows of a list may share a label.
   */
  label: string;
  /**
   * Picks the swatch in front of the label.
   */
  role: RangeBucket;
  note: string;
  /** The claim that lights its hands. */
  claim?: string;
  /**
   * The order matters, because the first entry alone decides the icon at the end of the row. When
   * it is missing or empty, the row has neither an icon nor a floating card.
   */
  mix?: readonly ActionShare[];
  /** What the player's hand wins against it. */
  eq?: number | null;
};

/**
 * Three icons stand for all kinds of action, and answerOf sorts the kinds into them.
 */
const ANSWERS = {
  raise: { icon: ChevronUp, color: ACTION_COLORS.raise },
  call: { icon: Minus, color: ACTION_COLORS.call },
  fold: { icon: ChevronDown, color: ACTION_COLORS.fold },
};
/**
 * Further rows wait behind the toggle, which exists only when there are some. Five rows give a
 * toggle for 2.
 */
const SHOWN = 3;

/** His hands one below the other, the first three at once. */
export function FamilyRows({ rows, bind }: { rows: readonly HandRow[]; bind: BindClaim }) {
  const [all, setAll] = useState(false);
  return (
    <div>
      <ul className="space-y-2.5">
        {(all ? rows : rows.slice(0, SHOWN)).map(row => (
          <MixCard key={row.label} {...row}>
            <li {...(row.claim && bind(row.claim))} className="-mx-2 rounded-lg px-2 py-1 transition hover:bg-white/4">
              <div className="flex items-center gap-2 text-[14px] leading-5">
                <RoleSwatch role={row.role} />
                <span className="min-w-0 flex-1">{row.label}</span>
                <Answer kind={answerOf(row.mix)} />
              </div>
              <p className="pl-[23px] text-[13px] text-text-2 leading-5">{row.note}</p>
            </li>
          </MixCard>
        ))}
      </ul>
      {rows.length > SHOWN && <MoreHandTypesToggle all={all} setAll={setAll} n={rows.length - SHOWN} />}
    </div>
  );
}

/**
 * The default and the destructuring make a missing mix and an empty one alike: top is undefined
 * and the answer is null. A check counts as giving up, like a fold, while bet, raise and all-in
 * all end in 'raise'.
 */
function answerOf([top]: readonly ActionShare[] = []): keyof typeof ANSWERS | null {
  if (!top) return null;
  if (top.kind === 'call') return 'call';
  return top.kind === 'fold' || top.kind === 'check' ? 'fold' : 'raise';
}

/**
 * Without an answer nothing is drawn. The icon is hidden from screen readers.
 */
function Answer({ kind }: { kind: keyof typeof ANSWERS | null }) {
  if (!kind) return null;
  const { icon: Icon, color } = ANSWERS[kind];
  return <Icon size={16} strokeWidth={1.75} color={color} aria-hidden />;
}

/**
 * The child has to be a single element, since MixCard either returns it untouched or hands it to
 * FloatingCard as what the card hangs on.
 */
type MixCardProps = Pick<HandRow, 'label' | 'mix' | 'eq'> & { children: ReactElement<HTMLElement> };

/** How often a family does what. */
function MixCard({ label, mix = [], eq, children }: MixCardProps) {
  const row = children as ReactElement<object>;
  // A row that has no mix stays a plain list item, with no empty card opening over it.
  if (mix.length === 0) return row;
  return (
    <FloatingCard
      isUntouchable
      openAfterMs={0}
      placement="bottom-end"
      className="w-[220px] p-3"
      content={
        <>
          <p className="type-small flex justify-between gap-2 font-semibold">
            {label}
            {eq != null && <span className="shrink-0 text-text-2">you {Math.round(eq * 100)}%</span>}
          </p>
          <MixParts mix={mix} />
        </>
      }
    >
      {row}
    </FloatingCard>
  );
}

/**
 * The bar uses the frequencies as flex-grow, so 0.6 and 0.4 split it 60 to 40. Entries are keyed
 * by kind, so a kind may occur only once. Each percentage is rounded by itself, so three equal
 * thirds read 33% each and add up to 99%. The caption of a check in RangeBranchSection uses it
 * too.
 */
export const MixParts = ({ mix }: { mix: readonly ActionShare[] }) => (
  <>
    <div className="my-2 flex h-[7px] gap-0.5 overflow-hidden rounded-full" aria-hidden>
      {mix.map(({ kind, freq }) => (
        <span key={kind} style={{ flexGrow: freq, background: ACTION_COLORS[kind] }} />
      ))}
    </div>
    <ul className="type-small">
      {mix.map(({ kind, verb, freq }) => (
        <li key={kind} className="flex items-center gap-2">
          <span aria-hidden className="size-2 rounded-xs" style={{ background: ACTION_COLORS[kind] }} />
          <span className="flex-1">{verb}</span>
          {Math.round(freq * 100)}%
        </li>
      ))}
    </ul>
  </>
);
