/*
 * Slides a full-height panel in at the right edge, through the same Modal that the dialogs use.
 * The caller holds the open state; Modal and the cross both receive onClose. The header keeps its
 * height while the content below it scrolls.
 */
import { X } from 'lucide-react';
import { motion } from 'motion/react';
import { type ReactNode, useId } from 'react';
import { standsAtRight } from '../kit';
import { classes, fromRight } from '../look';
import { IconButton } from './IconButton';
import { Modal } from './Modal';

type DrawerProps = {
  isOpen: boolean;
  onClose: () => void;
  title: string;
  children: ReactNode;
  /**
   * Replaces the default width of 420px when given. The panel is in any case capped at the width
   * of its container.
   */
  className?: string;
};

/** More about something on the screen, over its right side. `className` gives its width. */
export function Drawer({ isOpen, onClose, title, children, className = 'w-[420px]' }: DrawerProps) {
  // Links the heading to aria-labelledby, so the full title names the drawer even where it is cut
  // off on screen.
  const titleId = useId();
  return (
    <Modal isOpen={isOpen} onClose={onClose} className="justify-end bg-black/40">
      <motion.div
        ref={standsAtRight}
        role="dialog"
        aria-modal
        aria-labelledby={titleId}
        {...fromRight}
        className={classes(
          'flex h-full max-w-full flex-col border-line-strong border-l bg-raised shadow-raised',
          className,
        )}
      >
        <header className="flex shrink-0 items-center justify-between gap-4 border-line border-b py-4 pr-4 pl-6">
          <h2 id={titleId} className="type-title truncate">
            {title}
          </h2>
          <IconButton icon={X} label="Close" onClick={onClose} />
        </header>
        <div className="min-h-0 flex-1 overflow-y-auto p-6">{children}</div>
      </motion.div>
    </Modal>
  );
}
