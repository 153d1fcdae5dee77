/*
 * Holds what stands in for a read or a comment while it is awaited or has failed, and a wrapper
 * that animates its own height. The placeholders are plain markup with the role "status", so that
 * screen readers can announce them. The wrapper measures its content with a `ResizeObserver` and
 * gives that number to the outer box, where CSS does the animation.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Button } from '../../pieces';
import { LoadingShape } from '../../pieces/LoadingShape';

/**
 * The widths are also the React keys, so they must differ. The short last one makes the block look
 * like the end of a paragraph.
 */
const WIDTHS = ['w-full', 'w-[94%]', 'w-[97%]', 'w-[62%]'];

/** Lines of a text that is on its way. */
const SkeletonLines = () =>
  WIDTHS.map(width => (
    <div key={width} className="flex h-[28px] items-center" aria-hidden>
      <LoadingShape className={`h-3.5 ${width}`} />
    </div>
  ));

/** Stands where the read of a decision will be. */
export const GradingPlaceholder = ({ text = 'Grading this decision' }: { text?: string }) => (
  <div role="status">
    <p className="type-small text-text-2">{text}</p>
    <LoadingShape className="mt-2 h-7 w-[210px]" />
    <LoadingShape className="mt-2 mb-2 h-[18px] w-[140px]" />
    <SkeletonLines />
  </div>
);

export const CommentWritingPlaceholder = () => (
  <div role="status">
    <p className="type-small text-text-2">Writing the coach's comment</p>
    <SkeletonLines />
  </div>
);

/**
 * `retrying` only disables the button. The message stays until the host stops rendering it.
 */
type CommentUnavailableProps = { onRetry: () => void; retrying: boolean };

export const CoachCommentUnavailable = ({ onRetry, retrying }: CommentUnavailableProps) => (
  <p role="status" className="type-small flex flex-wrap items-center gap-2 text-text-2">
    Coach comment unavailable
    <Button look="quiet" onClick={onRetry} disabled={retrying} className="h-8! px-3!">
      Retry
    </Button>
  </p>
);

/**
 * Asked anew at each change of height, so a changed system setting counts without a reload.
 */
const prefersStillness = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** Grows and shrinks with what it holds, so that what lies below never jumps. */
export function HeightTransition({ children }: { children: ReactNode }) {
  const inner = useRef<HTMLDivElement>(null);
  // Undefined until the first measurement, which leaves the height to the browser and lets the
  // first content appear without animation.
  const [height, setHeight] = useState<number>();
  const [isMoving, setMoving] = useState(false);
  useEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      const measured = entry!.borderBoxSize[0]!.blockSize;
      // The updater form gives the last height, which the effect cannot see otherwise because it
      // runs only once. With reduced motion no transition runs and so none ends, and `isMoving`
      // would stay true and keep the content clipped.
      setHeight(before => {
        if (before !== undefined && before !== measured && !prefersStillness()) setMoving(true);
        return measured;
      });
    });
    // Watches the inner box, because the outer one has a fixed height and would not follow its
    // content. `flow-root` keeps the children's margins inside what is measured.
    observer.observe(inner.current!);
    return () => observer.disconnect();
  }, []);
  // Transitions of elements inside bubble up to this handler too, so only an end on the outer box
  // itself lifts the clipping.
  return (
    <div
      className="transition-[height] duration-[360ms] ease-[cubic-bezier(0.25,0.1,0.25,1)] motion-reduce:transition-none"
      style={{ height, overflow: isMoving ? 'clip' : undefined }}
      onTransitionEnd={({ target, currentTarget }) => target === currentTarget && setMoving(false)}
    >
      <div ref={inner} className="flow-root">
        {children}
      </div>
    </div>
  );
}
