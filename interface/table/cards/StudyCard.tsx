import { SuitSign } from './SuitSign';
import { cardFace } from './studyCard.view';

export const STUDY_CARD_SIZES = {
  sm: { face: 'h-[34px] w-[25px] rounded-[3px] px-[5px] py-1 text-[12px]', suitPx: 9 },
  md: { face: 'h-[53px] w-[38px] rounded-[5px] p-1.5 text-[17px]', suitPx: 13 },
  lg: { face: 'h-[88px] w-16 rounded-[5px] px-2.5 py-[9px] text-[25px]', suitPx: 22 },
};
const SHADOW = '0 1px 2px rgb(0 0 0 / 0.32)';
const DEEP_SHADOW = '0 13px 28px rgb(0 0 0 / 0.28)';

/** The colours of the study screens' cards. */
export const STUDY_FACE = '#f4f1ea';
export const studyInk = (isRed: boolean) => (isRed ? '#c2402f' : '#15140f');

type SuitIconProps = { suit: string; size?: number; className?: string };

/** A suit in the colour of its text. In a column it stands at the right. */
export const SuitIcon = ({ suit, size = 12, className = 'self-end opacity-90' }: SuitIconProps) => (
  <SuitSign suit={suit} size={size} className={className} />
);

/** The flat card of the study screens. */
export function StudyCard({ card, size = 'md' }: { card: string; size?: keyof typeof STUDY_CARD_SIZES }) {
  const { rank, suit, symbol, red } = cardFace(card);
  const { face, suitPx } = STUDY_CARD_SIZES[size];
  return (
    <span
      role="img"
      aria-label={rank + symbol}
      className={`inline-flex shrink-0 select-none flex-col justify-between font-bold leading-none ${face}`}
      style={{
        background: STUDY_FACE,
        color: studyInk(red),
        boxShadow: size === 'lg' ? `${SHADOW}, ${DEEP_SHADOW}` : SHADOW,
      }}
    >
      {rank}
      <SuitIcon suit={suit} size={suitPx} />
    </span>
  );
}
