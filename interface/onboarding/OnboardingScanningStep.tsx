/*
 * Shows the scan as a number that counts up and a list of rooms that light up. The parent says
 * which rooms are lit and how many files there are; only the running number is kept here, in
 * Counter. A changed total is also its key, so the count starts again from 0.
 */
import { Check } from 'lucide-react';
import { useEffect, useState } from 'react';
import { classes } from '../look/classes';
import { WaitingDots } from './marks';
import { countedFiles, countOn } from './phrases';

type OnboardingScanningStepProps = {
  totalFound: number;
  /** A room is lit once it has been looked through. */
  rooms: { id: string; name: string; fileCount: number; lit: boolean }[];
};

export const OnboardingScanningStep = ({ totalFound, rooms }: OnboardingScanningStepProps) => (
  <div role="status" className="flex w-full flex-col items-center text-center">
    <p className="animate-ov-rise font-mono text-[72px] leading-[80px]" style={{ animationDelay: '0.1s' }}>
      <Counter key={totalFound} total={totalFound} />
    </p>
    <h1 className="type-heading mt-4 animate-ov-rise" style={{ animationDelay: '0.25s' }}>
      Scanning for hands
      <WaitingDots />
    </h1>
    <p className="mt-1 animate-ov-rise text-text-2" style={{ animationDelay: '0.4s' }}>
      Looking through your hand-history folders
    </p>
    <ul className="type-small mt-8 w-full max-w-xs animate-ov-rise space-y-2" style={{ animationDelay: '0.55s' }}>
      {rooms.map(({ id, name, fileCount, lit }) => (
        <li key={id} className={classes('flex items-center gap-3 transition duration-500', !lit && 'opacity-34')}>
          <span className="size-4 text-good">{lit && <Check size={16} strokeWidth={2.5} aria-hidden />}</span>
          <span className="font-medium">{name}</span>
          <span className="ml-auto text-text-2">{lit ? countedFiles(fileCount) : '—'}</span>
        </li>
      ))}
    </ul>
  </div>
);

const TICK_MS = 55;

/** Runs up to what was found. The rooms below tell it to who can't see it. */
function Counter({ total }: { total: number }) {
  // Each new count runs the effect again, which sets the timer for the next one until the total is
  // reached. With a total of 0 no timer starts.
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (count >= total) return;
    // The third argument is what setTimeout passes to setCount. countOn must return more than
    // count, or the state stays the same and the counting stops.
    const timer = setTimeout(setCount, TICK_MS, countOn(count, total));
    return () => clearTimeout(timer);
  }, [count, total]);
  return <span aria-hidden>{count.toLocaleString()}</span>;
}
