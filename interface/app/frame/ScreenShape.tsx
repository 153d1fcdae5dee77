import type { ComponentType } from 'react';
import { classes } from '../../look/classes';
import { LoadingShape } from '../../pieces/LoadingShape';

type ScreenShapeProps = {
  /** What the screen itself shows while its data comes. */
  of?: ComponentType;
  className?: string;
};

/** Stands in the place of a screen whose code takes long. Whoever sees it has waited already, so it comes at once. */
export const ScreenShape = ({ of: Shape = HeadingAndContent, className }: ScreenShapeProps) => (
  <div
    className={classes(
      'flex h-full overflow-hidden *:flex-1',
      '[--animate-loading:arrive_0.25s_backwards,breathe_1.6s_0.25s_ease-in-out_infinite]',
      className,
    )}
  >
    <Shape />
  </div>
);

/** Where most screens have them. */
const HeadingAndContent = () => (
  <div role="status" aria-label="Loading" className="mx-auto flex max-w-[1240px] flex-col gap-4 p-6 low:p-4">
    <LoadingShape className="h-[34px] w-56" />
    <LoadingShape className="h-16" />
    <LoadingShape className="min-h-0 flex-1 rounded-card!" />
  </div>
);
