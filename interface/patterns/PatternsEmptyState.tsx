/*
 * Fills the space of an empty pattern list with the picture, a text and the ways to find patterns.
 * Each part has a default, so it can be used without props, and a page that wants other words, a
 * smaller picture or no buttons overrides just that.
 */
import { classes } from '../look';
import { EmptyState } from '../pieces/EmptyState';
import { PatternsArt } from './PatternsArt';
import { WaysToPatterns } from './WaysToPatterns';

type PatternsEmptyStateProps = {
  title?: string;
  text?: string;
  artWidth?: number;
  /** Not where they stand above it already. */
  hasWays?: boolean;
  className?: string;
};

/** Stands where no pattern is known yet. */
export const PatternsEmptyState = ({
  title = 'No patterns yet',
  text = 'Analyze more hands and play more drills to uncover recurring mistakes here.',
  artWidth = 260,
  hasWays = true,
  className,
}: PatternsEmptyStateProps) => (
  <EmptyState
    picture={<PatternsArt width={artWidth} />}
    title={title}
    text={text}
    className={classes('[&>p]:max-w-[46ch]', className)}
    action={hasWays && <WaysToPatterns className="justify-center" />}
  />
);
