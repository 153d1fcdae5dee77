import { chipBreakdown } from './chipBreakdown';

type BetLook = {
  displayAsBB: boolean;
  /** "$", or nothing for tournament chips. */
  sign: string;
  chipStyle: 'visual' | 'classic';
  compact?: boolean;
};

/** A bet as a label, or as piles of chips with a label below. Null when there is nothing to show. */
export function betChipsView(amount: number, { displayAsBB, sign, chipStyle, compact = false }: BetLook) {
  if (!(amount > 0)) return null;
  const isPlain = compact || chipStyle === 'visual';
  return {
    label: displayAsBB ? amount.toFixed(1) : formatChipAmount(amount, isPlain ? '' : sign),
    unit: displayAsBB && (chipStyle === 'visual' || !compact) ? 'BB' : '',
    piles:
      chipStyle === 'visual'
        ? chipBreakdown(displayAsBB ? amount : Math.max(1, amount / 100), compact ? 2 : 3, compact ? 2 : 3)
        : [],
  };
}

/** "$2.50", "$150", "$1.5k", "$12k", "$1.2M" */
export function formatChipAmount(amount: number, prefix = ''): string {
  const size = Math.abs(amount);
  if (size >= 1e6) return `${prefix}${(amount / 1e6).toFixed(1)}M`;
  if (size >= 1e4) return `${prefix}${(amount / 1000).toFixed(0)}k`;
  if (size >= 1000) return `${prefix}${(amount / 1000).toFixed(1)}k`;
  return prefix + amount.toFixed(size >= 100 ? 0 : 2);
}
