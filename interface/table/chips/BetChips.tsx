import { useTableTheme } from '../appearance/TableThemeProvider';
import { betChipsView } from './betChips.view';
import { ChipStack, MixedChipStack } from './ChipStack';
import { flattenChipBreakdown } from './chipBreakdown';

type BetChipsProps = {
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
  const label = sign || displayAsBB ? view.label : view.label.replace('.00', ''); // tournament chips have no cents
  const unit = view.unit && <span className="ml-[3px] font-semibold text-[0.72em] opacity-55">{view.unit}</span>;

  if (chipStyle !== 'visual') {
    return (
      <div
        className={`whitespace-nowrap rounded-full border text-center font-semibold text-white leading-none ${compact ? 'min-w-9 px-1.5 py-1 text-[11px]' : 'px-2.5 py-[5px] text-[13px]'}`}
        style={getChipStyles()}
      >
        {label}
        {unit}
      </div>
    );
  }
  const chipSize = compact ? 20 : 24;
  return (
    <div className={'flex flex-col items-center'}>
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
        className={`-mt-0.5 whitespace-nowrap rounded-md bg-black/65 px-1.5 py-[3px] font-bold text-white leading-none ${compact ? 'text-[11px]' : 'text-[12px]'}`}
      >
        {label}
        {unit}
      </div>
    </div>
  );
}
