/*
 * Slides a titled panel in from the right over a darkened window, with a body for the caller to
 * fill. HandDrawer gives the open state to Modal and the rest to Panel, which draws the frame and
 * answers the close command. Whether it is open is up to the caller: the drawer asks to be closed
 * through onClose.
 */
import { X } from 'lucide-react';
import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import { COMMANDS } from '../../bridge/commands';
import { useCommands } from '../commands/useCommands';
import { leaveField } from '../kit/leaveField';
import { standsAtRight } from '../kit/rightPanel';
import { classes } from '../look/classes';
import { fromRight } from '../look/motion';
import { IconButton } from '../pieces/IconButton';
import { Modal } from '../pieces/Modal';

type HandDrawerProps = {
  isOpen: boolean;
  onClose: () => void;
  /**
   * Shown in the bar, and also the dialog's name for screen readers.
   */
  title: string;
  /** Stand at the right end of the title. */
  actions?: ReactNode;
  /** Gives its width. */
  className: string;
  children: ReactNode;
};

/** Covers most of the window with one hand. */
export const HandDrawer = ({ isOpen, ...drawer }: HandDrawerProps) => (
  <Modal isOpen={isOpen} onClose={drawer.onClose} className="justify-end bg-black/70">
    <Panel {...drawer} />
  </Modal>
);

function Panel({ onClose, title, actions, className, children }: Omit<HandDrawerProps, 'isOpen'>) {
  // If leaveField returns something truthy, the command ends there and the drawer stays open. The
  // X button skips this step and calls onClose directly.
  useCommands(COMMANDS.tableCover, { close: () => leaveField() || onClose() });
  return (
    <motion.section
      ref={standsAtRight}
      role="dialog"
      aria-modal
      aria-label={title}
      {...fromRight}
      className={classes('flex h-full flex-col border-line-strong border-l bg-ground shadow-raised', className)}
    >
      <header className="flex h-10 shrink-0 items-center gap-2 border-line border-b px-2">
        <IconButton icon={X} label="Close" onClick={onClose} />
        <h2 className="type-small min-w-0 flex-1 truncate font-medium text-text-2">{title}</h2>
        {actions}
      </header>
      <div className="min-h-0 flex-1">{children}</div>
    </motion.section>
  );
}
