/*
 * Builds an icon button and the hint that floats beside it. ControlButton wraps its button in
 * ControlHint, which shows the text and, if there is one, the key as a cap. The hint can also wrap
 * other controls. Neither listens to the keyboard: the shortcut is only displayed here.
 */
import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classes } from '../../look/classes';
import { FloatingCard } from '../../pieces/FloatingCard';
import { KeyCaps } from '../../pieces/KeyCaps';

type ControlButtonProps = {
  icon: LucideIcon;
  /**
   * Also the button's accessible name, since the icon is hidden from screen readers.
   */
  tooltip: string;
  /** The key that does the same. */
  shortcut: string;
  onClick: () => void;
  disabled?: boolean;
  size?: 'md' | 'lg';
};

/** A round button of the replay controls. */
export const ControlButton = ({ icon: Icon, tooltip, shortcut, size = 'md', ...rest }: ControlButtonProps) => (
  <ControlHint text={tooltip} shortcut={shortcut}>
    <button
      type="button"
      aria-label={tooltip}
      className={classes(
        'grid shrink-0 place-items-center rounded-full text-text-2 transition active:scale-95',
        'hover:bg-white/8 hover:text-text disabled:cursor-not-allowed disabled:bg-transparent disabled:text-faint',
        size === 'lg' ? 'size-10' : 'size-8',
      )}
      {...rest}
    >
      <Icon size={size === 'lg' ? 20 : 16} strokeWidth={1.75} aria-hidden />
    </button>
  </ControlHint>
);

/**
 * Without a shortcut the card holds the text alone.
 */
type ControlHintProps = { text: string; shortcut?: string; children: ComponentProps<typeof FloatingCard>['children'] };

/**
 * The card waits 300 ms before it opens, so passing over a row of controls doesn't flash every
 * hint.
 */
export const ControlHint = ({ text, shortcut, children }: ControlHintProps) => (
  <FloatingCard
    isUntouchable
    openAfterMs={300}
    className="flex items-center gap-2 px-2.5 py-1.5 text-[12px] leading-5"
    content={
      <>
        {text}
        {shortcut && <KeyCaps keys={[shortcut]} />}
      </>
    }
  >
    {children}
  </FloatingCard>
);
