/*
 * Lays a titled panel over the window, with optional icon, text, content and buttons. Dialog gives
 * isOpen to Modal and the rest to Panel, which draws the parts and springs in from the entrance
 * values. onClose goes both to Modal and to the cross, so the caller owns the open state and must
 * change it there.
 */
import { X } from 'lucide-react';
import { motion } from 'motion/react';
import { type ReactNode, useId } from 'react';
import { classes } from '../look';
import { IconButton } from './IconButton';
import { Modal } from './Modal';

export type DialogProps = {
  isOpen: boolean;
  onClose: () => void;
  /** What the cross is called. */
  closeLabel?: string;
  /**
   * Null counts as given: only undefined drops the minimum height that centres the title beside an
   * icon.
   */
  icon?: ReactNode;
  eyebrow?: string;
  title: string;
  lead?: string;
  children?: ReactNode;
  /** The buttons at the end, the main one last. */
  actions?: ReactNode;
  /** From where the panel springs in. */
  entrance?: { scale: number; y: number; stiffness: number; damping: number };
  className?: string;
};

/**
 * Used whole when no entrance is given. The panel starts at 95% of its size and 8px low, then
 * springs to full size at its place; its exit uses the same scale and offset.
 */
const ENTRANCE = { scale: 0.95, y: 8, stiffness: 400, damping: 30 };

/** A question or a short task in the middle of the window. `className` gives its width. */
export function Dialog({ isOpen, onClose, ...content }: DialogProps) {
  return (
    <Modal isOpen={isOpen} onClose={onClose} className="items-center justify-center bg-black/60 p-4 backdrop-blur-sm">
      <Panel onClose={onClose} {...content} />
    </Modal>
  );
}

function Panel({
  onClose,
  closeLabel = 'Close',
  icon,
  eyebrow,
  title,
  lead,
  children,
  actions,
  entrance: { scale, y, stiffness, damping } = ENTRANCE,
  className = 'max-w-md',
}: Omit<DialogProps, 'isOpen'>) {
  // Ties the panel's accessible name to its heading, with an id that stays unique when several
  // dialogs are mounted.
  const titleId = useId();
  return (
    <motion.div
      role="dialog"
      aria-modal
      aria-labelledby={titleId}
      initial={{ scale, y }}
      animate={{ scale: 1, y: 0 }}
      exit={{ scale, y }}
      transition={{ type: 'spring', stiffness, damping }}
      className={classes(
        'relative flex max-h-full w-full flex-col rounded-card border border-line-strong bg-raised shadow-raised',
        className,
      )}
    >
      <header className="flex items-start gap-4 p-6 pr-14">
        {icon}
        <div className={classes('min-w-0', icon !== undefined && 'flex min-h-10 flex-col justify-center')}>
          {eyebrow && <p className="type-caption mb-1 text-text-2">{eyebrow}</p>}
          <h2 id={titleId} className="type-title">
            {title}
          </h2>
          {lead && <p className="type-small mt-1 text-text-2">{lead}</p>}
        </div>
      </header>
      {children && <div className="-mt-1 min-h-0 overflow-y-auto px-6 pt-1 pb-6">{children}</div>}
      {actions && <footer className="flex justify-end gap-2 border-line border-t px-6 py-4">{actions}</footer>}
      <IconButton icon={X} label={closeLabel} onClick={onClose} className="absolute top-4 right-4" />
    </motion.div>
  );
}
