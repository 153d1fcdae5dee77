import { ChevronDown, ChevronRight } from 'lucide-react';
import { classes } from '../look';

type OpenMarkProps = {
  isOpen: boolean;
  /** Points to the right while closed, and down once it is open. Without it: down, then up. */
  isAside?: boolean;
  size?: number;
  className?: string;
};

/** Stands in a button and turns while what belongs to it is open. */
export function OpenMark({ isOpen, isAside, size = 16, className }: OpenMarkProps) {
  const Chevron = isAside ? ChevronRight : ChevronDown;
  return (
    <Chevron
      size={size}
      strokeWidth={1.75}
      className={classes('shrink-0 transition', isOpen && (isAside ? 'rotate-90' : 'rotate-180'), className)}
      aria-hidden
    />
  );
}
