/*
 * Draws how often the solver takes each action in three ways: a bar with a legend, a line of
 * words, and a ring for two actions. The bar and the line take the same rows and bind to the claim
 * 'mix', while the ring binds to 'margin'. Lengths are worked out here from the raw fractions, but
 * the printed frequencies come ready-made with the rows. In the bar a share below 2% is still
 * drawn 2% wide, so a rare action does not vanish. Nothing here holds state.
 */
import type { CoinSplit, MixRow } from '../../../reads/outlook/verdict';
import { capitalized } from '../../../words/forms';
import { classes } from '../../look';
import type { BindClaim } from '../useEvidenceTooltip';

/**
 * Both displays use the label as the React key, so no two rows of one mix may share a label.
 */
type MixProps = { mix: readonly MixRow[]; bind: BindClaim };

/** What the solver does with the hand, as a bar with its legend. */
export const MixBar = ({ mix, bind }: MixProps) =>
  mix.length > 0 && (
    <div {...bind('mix')} className="cursor-help">
      <div className="flex h-2.5 gap-0.5 overflow-hidden rounded-full" aria-hidden>
        {mix.map(({ label, freq, fill }) => (
          <span key={label} style={{ width: `${Math.max(2, freq * 100)}%`, background: fill }} />
        ))}
      </div>
      <ul className="type-small mt-2 flex flex-wrap gap-x-4 gap-y-1">
        {mix.map(({ label, freqLabel, fill }) => (
          <li key={label} className="flex items-center gap-1.5 text-text-2">
            <span aria-hidden className="size-2 rounded-xs" style={{ background: fill }} />
            {label} <b className="text-text">{freqLabel}</b>
          </li>
        ))}
      </ul>
    </div>
  );

/** The same in a line of words. */
export function SolverLineStrip({ mix, bind }: MixProps) {
  // For an empty mix this is -Infinity and the search below finds -1. Neither is used, since the
  // component then returns null.
  const most = Math.max(...mix.map(({ freq }) => freq));
  // The first row wins a tie: with 0.5 and 0.5 only place 0 is bold and keeps its own colour, and
  // the other dot is grey.
  const top = mix.findIndex(({ freq }) => freq === most);
  if (mix.length === 0) return null;
  return (
    <div className="border-line border-t pt-3">
      <h3 className="type-caption text-text-2">Solver line</h3>
      <ul
        {...bind('mix')}
        className="mt-1.5 flex cursor-help gap-4 overflow-x-auto whitespace-nowrap text-[15px] [scrollbar-width:none]"
      >
        {mix.map(({ label, freqLabel, fill }, place) => (
          <li
            key={label}
            className={classes('flex items-center gap-2', place === top ? 'font-semibold' : 'text-text-2')}
          >
            <span
              aria-hidden
              className="size-[7px] rounded-full"
              style={{ background: place === top ? fill : 'rgb(255 255 255 / 0.18)' }}
            />
            {capitalized(label)} {freqLabel}
          </li>
        ))}
      </ul>
    </div>
  );
}

const RADIUS = 11;
/**
 * The ring is one dash of `frac` times this length, about 69.1, followed by a gap of the full
 * length, so the dash cannot come round a second time. A `frac` of 0.25 draws about 17.3 units,
 * starting at the top because the svg is turned by a quarter.
 */
const AROUND = 2 * Math.PI * RADIUS;

/** Two actions that are both played, as a coin that the solver tosses. */
export const MarginCoin = ({ coin: { a, b, aLabel, bLabel, frac }, bind }: { coin: CoinSplit; bind: BindClaim }) => (
  <div {...bind('margin')} className="ml-auto flex cursor-help items-center gap-2">
    <svg viewBox="0 0 28 28" width={28} height={28} className="-rotate-90" aria-hidden>
      <circle cx={14} cy={14} r={RADIUS} fill="none" strokeWidth={2.5} className="stroke-white/14" />
      <circle
        cx={14}
        cy={14}
        r={RADIUS}
        fill="none"
        strokeWidth={2.5}
        strokeDasharray={`${frac * AROUND} ${AROUND}`}
        className="stroke-good"
      />
    </svg>
    <p className="type-small leading-4">
      <b>
        {a}/{b}
      </b>
      <span className="block text-[11px] text-text-2">
        {aLabel} / {bLabel}
      </span>
    </p>
  </div>
);
