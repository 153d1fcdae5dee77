/*
 * Shows how often the opponent enters and raises the pot from each position, as a grid of small
 * cells. Cells are ordered by a fixed list of seats, and those with enough hands stand out.
 */
import type { PositionRow } from '../../../insights/patternsContext';
import { classes } from '../../look/classes';
import { DossierPanel, DossierSection } from './paper';

/**
 * Place in this list is place in the grid. An unknown label gets 11, the length of the list. A
 * bare indexOf would give -1 and put it first.
 */
const DOSSIER_POSITION_ORDER = ['BTN', 'CO', 'HJ', 'MP', 'LJ', 'UTG+2', 'UTG+1', 'UTG', 'EP', 'SB', 'BB'];
const MOST_COLUMNS = 6;
/**
 * Inclusive: 20 hands are highlighted, 19 are not. The panel's kicker states the number as fixed
 * text and has to change with it.
 */
const WELL_KNOWN = 20;

/** One that is not in the list comes last. */
const placeOf = ({ posLabel }: PositionRow) =>
  DOSSIER_POSITION_ORDER.includes(posLabel) ? DOSSIER_POSITION_ORDER.indexOf(posLabel) : DOSSIER_POSITION_ORDER.length;

/**
 * The column count is only known at run time, hence the inline style. Four positions fill one row
 * of four, while eight make six columns and wrap two cells to a second row.
 */
export const KnownPositions = ({ positions }: { positions: PositionRow[] }) => (
  <DossierSection title="Known Positions">
    <DossierPanel kicker="VPIP / PFR by position · highlighted = 20+ hands">
      <div
        className="grid gap-1.5"
        style={{ gridTemplateColumns: `repeat(${Math.min(positions.length, MOST_COLUMNS)}, minmax(0, 1fr))` }}
      >
        {positions
          .toSorted((a, b) => placeOf(a) - placeOf(b))
          .map(({ posLabel, posId, vpipPct, pfrPct, hands }) => (
            <div
              key={posId}
              className={classes(
                'rounded border px-1 py-1.5 text-center tabular-nums',
                hands >= WELL_KNOWN ? 'border-ink/30 bg-ink/8' : 'border-ink/10 text-ink/60',
              )}
            >
              <p className="font-mono text-[11px]">{posLabel}</p>
              <p className="font-extrabold text-[17px] leading-6">{vpipPct.toFixed(0)}</p>
              <p className="text-[12px]">{pfrPct.toFixed(0)}</p>
              <p className="mt-1 border-ink/20 border-t border-dashed pt-1 text-[11px]">{hands.toLocaleString()}h</p>
            </div>
          ))}
      </div>
    </DossierPanel>
  </DossierSection>
);
