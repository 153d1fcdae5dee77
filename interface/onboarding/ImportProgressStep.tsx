/*
 * Shows a running import as a ring, a count and a bar. All three come from the one progress value
 * in the props, so they can't disagree, and before the first event they stand at zero.
 */
import type { ImportEvents } from '../../bridge/imports';
import { ProgressBar } from '../pieces/ProgressBar';
import { WaitingDots } from './marks';

type ImportProgressStepProps = { progress: ImportEvents['import-progress'] | null; roomName: string | null };

const RADIUS = 56;
/**
 * The circumference of the ring, 2π × 56 ≈ 351.9, rounded up, so that one dash goes once around.
 * It must change together with RADIUS.
 */
const AROUND = 352;

/** How many files have been read. Each step comes from the importer. */
export function ImportProgressStep({ progress, roomName }: ImportProgressStepProps) {
  const { current, total } = progress ?? { current: 0, total: 0 };
  // A total of 0 would divide 0 by 0; the max makes the share 0 instead. With 3 of 6 files it is
  // 0.5, the dash is shifted by 176 and half the ring is filled. At 0 the arc is also transparent,
  // since its round cap could leave a dot.
  const share = current / Math.max(1, total);
  return (
    <div className="flex w-full flex-col items-center text-center">
      <div className="relative grid size-40 place-items-center">
        <svg viewBox="-64 -64 128 128" className="-rotate-90 absolute inset-0" fill="none" strokeWidth="5" aria-hidden>
          <circle r={RADIUS} stroke="currentColor" className="text-white/8" />
          <circle
            r={RADIUS}
            stroke="var(--color-accent)"
            strokeLinecap="round"
            strokeDasharray={AROUND}
            strokeDashoffset={AROUND * (1 - share)}
            className="transition-[stroke-dashoffset] duration-300"
            opacity={share > 0 ? 1 : 0}
          />
        </svg>
        <p className="relative">
          <span className="type-figure block">{current.toLocaleString()}</span>
          <span className="type-small text-text-2">/{total.toLocaleString()}</span>
        </p>
      </div>
      <h1 className="type-heading mt-8">
        Importing hands
        <WaitingDots />
      </h1>
      <p className="mt-1 text-text-2">Parsing and storing your hand history files</p>
      <ProgressBar label="Imported files" pct={share * 100} className="mt-8 w-full max-w-xs" />
      <p className="type-small mt-3 h-5 text-text-2">{roomName && `Importing from ${roomName}`}</p>
    </div>
  );
}
