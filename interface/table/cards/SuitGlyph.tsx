import { SuitSign } from './SuitSign';

type SuitGlyphProps = { suitChar: string; size?: number; color?: string };

/** The suit in the corner of a card, red or dark unless told otherwise. Draws nothing for what is no suit. */
export function SuitGlyph({ suitChar, size = 14, color }: SuitGlyphProps) {
  if (!['h', 'd', 's', 'c'].includes(suitChar)) return null;
  return (
    <span className="block" style={{ color: color ?? (suitChar === 'h' || suitChar === 'd' ? '#d94f3b' : '#0b0b0e') }}>
      <SuitSign suit={suitChar} size={size} className="block" />
    </span>
  );
}
