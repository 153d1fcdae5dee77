/*
 * Offers buttons to the screens where mistakes turn up, leaving out a screen that useHasScreen
 * doesn't report. With none left, an empty row remains.
 */
import { Dumbbell, List } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useHasScreen } from '../kit';
import { classes } from '../look';
import { Button } from '../pieces/Button';

/**
 * The order counts: with isMain, the first entry left after filtering gets the main look, so
 * drills take it where sessions are missing.
 */
const WAYS = [
  { label: 'Review sessions', path: '/sessions', icon: List },
  { label: 'Practice drills', path: '/drills', icon: Dumbbell },
];

/** Where mistakes are found, so that patterns and a plan can follow. */
export function WaysToPatterns({ isMain = false, className }: { isMain?: boolean; className?: string }) {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  return (
    <div className={classes('flex flex-wrap gap-2', className)}>
      {WAYS.filter(({ path }) => hasScreen(path)).map(({ label, path, icon }, place) => (
        <Button key={label} icon={icon} look={isMain && place === 0 ? 'main' : 'plain'} onClick={() => navigate(path)}>
          {label}
        </Button>
      ))}
    </div>
  );
}
