import { Dumbbell, List } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useHasScreen } from '../kit';
import { classes } from '../look';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import { PatternsArt } from './PatternsArt';

type PatternsEmptyStateProps = { title?: string; artWidth?: number; className?: string };

const WAYS = [
  { label: 'Review sessions', path: '/sessions', icon: List },
  { label: 'Practice drills', path: '/drills', icon: Dumbbell },
];

/** Stands where no pattern is known yet. */
export function PatternsEmptyState({ title = 'No patterns yet', artWidth = 260, className }: PatternsEmptyStateProps) {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  return (
    <EmptyState
      picture={<PatternsArt width={artWidth} />}
      title={title}
      text="Analyze more hands and play more drills to uncover recurring mistakes here."
      className={classes('[&>p]:max-w-[46ch]', className)}
      action={
        <div className="flex flex-wrap justify-center gap-2">
          {WAYS.filter(({ path }) => hasScreen(path)).map(({ label, path, icon }) => (
            <Button key={label} icon={icon} onClick={() => navigate(path)}>
              {label}
            </Button>
          ))}
        </div>
      }
    />
  );
}
