import type { LucideIcon } from 'lucide-react';
import { classes } from '../look';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import { PatternsArt } from './PatternsArt';

type PatternsEmptyStateProps = {
  title?: string;
  body?: string;
  actions?: { label: string; onClick: () => void; icon: LucideIcon }[];
  artWidth?: number;
  className?: string;
};

/** Stands where no pattern is known yet. */
export const PatternsEmptyState = ({
  title = 'No patterns yet',
  body = 'Analyze more hands and play more drills to uncover recurring mistakes here.',
  actions = [],
  artWidth = 260,
  className,
}: PatternsEmptyStateProps) => (
  <EmptyState
    picture={<PatternsArt width={artWidth} />}
    title={title}
    text={body}
    className={classes('[&>p]:max-w-[46ch]', className)}
    action={
      actions.length > 0 && (
        <div className="flex flex-wrap justify-center gap-2">
          {actions.map(({ label, onClick, icon: Icon }) => (
            <Button key={label} onClick={onClick}>
              <Icon size={16} strokeWidth={1.75} aria-hidden />
              {label}
            </Button>
          ))}
        </div>
      )
    }
  />
);
