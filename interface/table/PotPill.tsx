/*
 * Shows the pot as a rounded pill in the colours that `potPillOf` draws from the current theme.
 * The type of `pot` excludes null, so the caller checks for a pot first, as `TableCentre` does.
 */
import { useTableTheme } from './appearance/TableThemeProvider';
import { potPillOf } from './appearance/tableThemes';
import { AnimatedAmount } from './seats/AnimatedAmount';
import type { tableView } from './table.view';
import { textSize } from './textSize';

/** All chips of the hand, in the middle of the table. */
export function PotPill({ pot }: { pot: NonNullable<ReturnType<typeof tableView>['pot']> }) {
  const { theme, displayAsBB } = useTableTheme();
  const { pill, pillShadow, label, value } = potPillOf(theme);
  // Prefix and suffix stand outside `AnimatedAmount`, which gets the bare amount and the choice of
  // unit. The suffix takes the label's colour and is left out when empty.
  return (
    <div
      data-pot
      className="flex items-baseline gap-1.5 whitespace-nowrap rounded-full px-3.5 py-[7px] leading-none"
      style={{ background: pill, boxShadow: pillShadow, color: value }}
    >
      <span className="font-medium" style={{ color: label, fontSize: textSize(13) }}>
        Pot
      </span>
      <span className="font-bold" style={{ fontSize: textSize(17) }}>
        {pot.prefix}
        <AnimatedAmount amount={pot.amount} displayAsBB={displayAsBB} form="pot" durationMs={300} />
      </span>
      {pot.suffix && (
        <span className="font-semibold" style={{ color: label, fontSize: textSize(12) }}>
          {pot.suffix}
        </span>
      )}
    </div>
  );
}
