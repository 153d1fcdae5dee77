/*
 * Builds a small card from a title and a text, and leaves showing and placing it to
 * `FloatingCard`.
 */
import { FloatingCard, type FloatingCardProps } from './FloatingCard';

type TooltipProps = Pick<FloatingCardProps, 'placement' | 'openAfterMs' | 'children'> & {
  title?: string;
  text?: string;
};

/** A few words about what the pointer or the focus is on. */
export function Tooltip({ title, text, openAfterMs = 300, ...rest }: TooltipProps) {
  // Each paragraph is left out when its words are absent or empty, so a title can stand alone.
  const content = (
    <>
      {title && <p className="font-semibold text-[13px] leading-5">{title}</p>}
      {text && <p className="text-[12px] text-text-2 leading-[18px]">{text}</p>}
    </>
  );
  return (
    <FloatingCard
      content={content}
      openAfterMs={openAfterMs}
      isUntouchable
      className="max-w-[260px] px-3 py-2"
      {...rest}
    />
  );
}
