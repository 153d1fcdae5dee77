import type { ComponentProps } from 'react';
import { classes } from '../look';

/** The surface on which things that belong together stand. `dense` is for tables and lists. */
export function Card({ dense, className, ...rest }: ComponentProps<'section'> & { dense?: boolean }) {
  return (
    <section
      className={classes('rounded-card border border-line bg-card', dense ? 'p-4' : 'p-6', className)}
      {...rest}
    />
  );
}
