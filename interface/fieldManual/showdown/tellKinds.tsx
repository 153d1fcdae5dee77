/*
 * Gives each kind of tell its name, colour and one-line advice, and draws the label that shows
 * them beside the kind's icon.
 */
import type { TellType } from '../../../insights/pool/showdownTells';
import { ReadKindIcon } from '../../poolReads/glyphs';
import { MANUAL_PALETTE } from '../../poolReads/palette';

/**
 * Being a `Record` over `TellType`, this fails to compile when a kind is added without an entry,
 * so lookups by kind need no fallback.
 */
export const TELL_KINDS: Record<TellType, { name: string; color: string; gloss: string }> = {
  trap: {
    name: 'The Trap',
    color: MANUAL_PALETTE.purple,
    gloss: 'They show up strong far more than the line suggests.',
  },
  value_heavy: { name: 'Value-Heavy', color: MANUAL_PALETTE.red, gloss: 'Mostly real hands. Pay off carefully.' },
  give_up: { name: 'Give-Up', color: MANUAL_PALETTE.grey, gloss: 'Their range is weak here. Bluff-catch wide.' },
  thin_value: { name: 'Thin Value', color: MANUAL_PALETTE.gold, gloss: 'Top pair and worse. Call down, raise rarely.' },
  mixed: { name: 'Mixed', color: MANUAL_PALETTE.teal, gloss: 'Balanced range. Play straightforward.' },
};

/**
 * The one `size` sets both the icon and the text in pixels, and the advice is passed along as the
 * tip.
 */
export const TellKindLabel = ({ type, size }: { type: TellType; size: 14 | 18 }) => (
  <span
    className="inline-flex items-center gap-1.5 font-bold"
    style={{ color: TELL_KINDS[type].color, fontSize: size }}
    data-tip={TELL_KINDS[type].gloss}
  >
    <ReadKindIcon kind={type} size={size} />
    {TELL_KINDS[type].name}
  </span>
);
