/*
 * Renders the story of a spot as one paragraph, with the hero's cards set between the words. The
 * text comes from spotStory; this component adds the cards, the brighter closing question and a
 * fade from one story to the next.
 */
import { AnimatePresence, motion } from 'motion/react';
import type { DrillSpot } from '../../../drills/drillSpot';
import { classes } from '../../look';
import { CardText } from './CardText';
import { spotStory } from './spotStory.view';

type SpotStoryProps = { spot: DrillSpot | null; animate?: boolean; className?: string };

/** How the hand came to the player's decision, in a few sentences above the table. */
export function SpotStory({ spot, animate = true, className }: SpotStoryProps) {
  const story = spot && spotStory(spot);
  // Covers a null spot as well as an empty story. The whole presence wrapper goes, so no exit
  // animation runs.
  if (!story?.text) return null;
  // With animate off this is false, and spreading false adds no props.
  const fades = animate && {
    initial: { opacity: 0, filter: 'blur(6px)' },
    animate: { opacity: 1, filter: 'blur(0px)' },
    exit: { opacity: 0 },
    transition: { duration: 0.25 },
  };
  // The paragraph is keyed by the story's text, so a new text mounts a new paragraph, and "wait"
  // holds it back until the old one has faded out.
  return (
    <AnimatePresence mode="wait">
      <motion.p key={story.text} {...fades} className={classes('text-balance text-center text-text-2', className)}>
        {story.parts.map((part, place) =>
          typeof part === 'string' ? (
            part
          ) : (
            // biome-ignore lint/suspicious/noArrayIndexKey: a story never changes
            <span key={place} className="mx-px inline-flex gap-1">
              {part.map(card => (
                <CardText key={card} card={card} />
              ))}
            </span>
          ),
        )}
        <span className="text-text">{story.tail}</span>
      </motion.p>
    </AnimatePresence>
  );
}
