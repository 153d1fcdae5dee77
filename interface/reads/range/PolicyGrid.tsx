/*
 * Shows how often each action is taken, as a grid of tiles with a thin bar below and up to two
 * remarks. PolicyGrid has policyTiles turn the mix into tiles, then hands the same tiles to Tile
 * and PolicyBar, so both agree on order, colour and figures. The filter belongs to the parent: a
 * tile only reports a press and draws itself by the active code that comes back.
 */
import { classes } from '../../look';
import {
  filterHint,
  type PolicyAction,
  type PolicyTile,
  playedAgainstSolver,
  policyLabel,
  policyTiles,
  silentActions,
} from './policy.view';

type PolicyGridProps = {
  mix: readonly PolicyAction[];
  /** Whose: "BTN range", "AhKd". */
  who: string;
  /**
   * Lets policyTiles compare what the actions earn, so that EVs of 1.2 and 1.0 read "best" and
   * "−0.2". It also drops the remark on actions that never happen.
   */
  isOfHand?: boolean;
  /**
   * An action code, matched exactly against the labels of the mix.
   */
  played?: string | null;
  /** Shows in the grid only the hands that take an action. Null shows all again. */
  filter?: { active: string | null; onChange: (code: string | null) => void };
};

/** What is played how often: a tile for each action. */
export function PolicyGrid({ mix, who, isOfHand = false, played = null, filter }: PolicyGridProps) {
  // Actions with a frequency of 0.0005 or less get no tile, and so no part of the bar.
  const tiles = policyTiles(mix, { isOfHand, played });
  // A played action without a tile has nowhere to carry the "You" mark, so playedAgainstSolver
  // puts it into words. Either remark can be null and is then filtered out.
  const notes = [playedAgainstSolver(mix, played), isOfHand ? null : silentActions(mix)].filter(Boolean);
  return (
    <section aria-label={policyLabel(who, tiles)}>
      <ul className="grid grid-cols-[repeat(auto-fit,minmax(104px,1fr))] gap-1">
        {tiles.map(tile => (
          <li key={tile.code} className="flex">
            <Tile tile={tile} filter={filter} />
          </li>
        ))}
      </ul>
      <PolicyBar tiles={tiles} className="mt-1 h-1.5" />
      {notes.map(note => (
        <p key={note} className="type-small mt-2 text-text-2">
          {note}
        </p>
      ))}
    </section>
  );
}

function Tile({ tile, filter }: { tile: PolicyTile } & Pick<PolicyGridProps, 'filter'>) {
  const { code, name, color, freqLabel, evLabel, combosLabel, isPlayed } = tile;
  // Without a filter this compares undefined with the code and is false, so the tile is neither
  // underlined nor faded.
  const isActive = filter?.active === code;
  const look = classes(
    'w-full rounded-lg p-2.5 text-left text-white transition',
    filter?.active && !isActive && 'opacity-45',
    isActive && 'shadow-[inset_0_-3px_white]',
  );
  // Built once for both wrappers below, the plain div and the button.
  const content = (
    <>
      <span className="type-small flex items-center gap-1.5 font-medium">
        <span className="truncate">{name}</span>
        {isPlayed && <span className="rounded-full bg-black/30 px-1.5 text-[11px] leading-4">You</span>}
      </span>
      <span className="block font-bold text-[22px] leading-7">{freqLabel}</span>
      {[evLabel, combosLabel].map(
        line =>
          line && (
            <span key={line} className="block text-[12px] text-white/85 leading-4">
              {line}
            </span>
          ),
      )}
    </>
  );
  // With nothing to filter the tile stays a div, so it takes no keyboard focus and announces no
  // pressed state.
  if (!filter) {
    return (
      <div className={look} style={{ background: color }}>
        {content}
      </div>
    );
  }
  // Pressing the active tile sends null, which clears the filter; pressing another sends its code
  // and replaces the active one.
  return (
    <button
      type="button"
      aria-pressed={isActive}
      title={filterHint(tile, isActive)}
      onClick={() => filter.onChange(isActive ? null : code)}
      className={look}
      style={{ background: color }}
    >
      {content}
    </button>
  );
}

/**
 * Unnamed, the bar is hidden from screen readers, as it is under the tiles, which already say the
 * same. Named, each part has a title, but only those of 25% or more have room for text.
 */
type PolicyBarProps = { tiles: readonly PolicyTile[]; className?: string; isNamed?: boolean };

/** The same as one bar. */
export const PolicyBar = ({ tiles, className, isNamed = false }: PolicyBarProps) => (
  <div className={classes('flex gap-px overflow-hidden rounded-lg', className)} aria-hidden={!isNamed}>
    {tiles.map(({ code, name, freq, freqLabel, color }) => (
      <span
        key={code}
        title={isNamed ? `${name} ${freqLabel}` : undefined}
        className="grid min-w-0 place-items-center overflow-hidden"
        style={{ width: `${freq * 100}%`, background: color }}
      >
        {isNamed && freq >= 0.25 && (
          <span className="truncate px-1.5 font-medium text-[12px] text-white">
            {name} {freqLabel}
          </span>
        )}
      </span>
    ))}
  </div>
);
