/*
 * Shows a bet in the look the user has chosen: a rounded label, or drawn chips with a label below
 * them. betChipsView turns the amount into text, unit and piles, and this component lays them out.
 * A small table gets one mixed stack in place of a pile for each colour.
 */
import { useTableTheme } from '../appearance/TableThemeProvider';
import { Unit } from '../seats/Unit';
import { textSize } from '../textSize';
import { betChipsView } from './betChips.view';
import { ChipStack, MixedChipStack } from './ChipStack';
import { flattenChipBreakdown } from './chipBreakdown';

type BetChipsProps = {
  /**
   * Zero, a negative amount or NaN shows nothing.
   */
  amount: number;
  /** "$", or nothing for tournament chips. */
  sign: string;
  /** For small tables. */
  compact?: boolean;
};

/** A bet on the felt, as chips or as a label, whatever the user likes. */
export function BetChips({ amount, sign, compact = false }: BetChipsProps) {
  const { displayAsBB, chipStyle, getChipStyles } = useTableTheme();
  const view = betChipsView(amount, { displayAsBB, sign, chipStyle, compact });
  if (!view) return null;
  // Without a sign, 50 arrives as "50.00" and is shown as "50"; "1.5k" has nothing to cut.
  const label = sign || displayAsBB ? view.label : view.label.replace('.00', ''); // tournament chips have no cents
  const unit = view.unit && <Unit className="ml-[3px] font-semibold opacity-55" />;

  if (chipStyle !== 'visual') {
    return (
      <div
        className={`whitespace-nowrap rounded-full border text-center font-semibold text-white leading-none ${compact ? 'min-w-9 px-1.5 py-1' : 'px-2.5 py-[5px]'}`}
        style={{ ...getChipStyles(), fontSize: textSize(compact ? 11 : 13) }}
      >
        {label}
        {unit}
      </div>
    );
  }
  // Separate piles overlap by 0.35 of this, 8.4 pixels at 24. The compact stack holds three chips
  // at most: 145 gives two purple and two black, and the last black is dropped.
  const chipSize = compact ? 20 : 24;
  return (
    <div className="flex flex-col items-center">
      <div className="flex items-end drop-shadow-[0_2px_2px_rgb(0_0_0/0.3)]">
        {compact ? (
          <MixedChipStack items={flattenChipBreakdown(view.piles)} chipSize={chipSize} />
        ) : (
          view.piles.map(({ id, count }, place) => (
            <div key={id} style={{ marginLeft: place === 0 ? 0 : -chipSize * 0.35 }}>
              <ChipStack color={id} count={count} chipSize={chipSize} />
            </div>
          ))
        )}
      </div>
      <div
        className="-mt-0.5 whitespace-nowrap rounded-md bg-black/65 px-1.5 py-[3px] font-bold text-white leading-none"
        style={{ fontSize: textSize(compact ? 11 : 12) }}
      >
        {label}
        {unit}
      </div>
    </div>
  );
}
