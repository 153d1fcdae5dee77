/*
 * A button that shows how many tags are selected and opens the panel to change them.
 * `useOpenPanel` holds the open state and the placement, while the selection stays with the owner.
 * It passes through to `HandTagChoice`, and the count changes once the owner hands down a new
 * list.
 */
import { shift } from '@floating-ui/react';
import { Plus, Tag } from 'lucide-react';
import { motion } from 'motion/react';
import { classes } from '../look/classes';
import { OpenPanel, useOpenPanel } from '../pieces/OpenPanel';
import { HandTagChoice } from './HandTagChoice';
import { countedTags } from './handTags';

/**
 * Slides the panel along to keep it 20 px from the edges. It stands outside the component so that
 * each render passes the same array.
 */
const BELOW = [shift({ padding: 20 })];

type HandTagPickerProps = { selectedTags: string[]; onTagsChange: (ids: string[]) => void };

/** Opens the tags to choose from. The owner stores what was chosen. */
export function HandTagPicker({ selectedTags, onTagsChange }: HandTagPickerProps) {
  const panel = useOpenPanel({ placement: 'bottom-start', gapPx: 4, middleware: BELOW });
  const count = selectedTags.length;

  // In a container narrower than 30rem the label disappears from view but is still read out. It
  // has to stay in the markup, since both icons are hidden from screen readers.
  return (
    <>
      <button
        ref={panel.refs.setReference}
        type="button"
        className="type-small inline-flex h-8 items-center gap-2 rounded-control px-3 font-medium @max-[30rem]:gap-1 @max-[30rem]:px-2 text-text-2 transition hover:bg-card-hover hover:text-text"
        {...panel.getReferenceProps()}
      >
        <Tag size={16} strokeWidth={1.75} aria-hidden />
        <span className="@max-[30rem]:sr-only">{count === 0 ? 'Tag' : countedTags(count)}</span>
        <Plus
          size={14}
          strokeWidth={1.75}
          className={classes('transition-transform', panel.isOpen && 'rotate-45')}
          aria-hidden
        />
      </button>
      <OpenPanel panel={panel}>
        <motion.div
          initial={{ opacity: 0, scale: 0.96 }}
          animate={{ opacity: 1, scale: 1 }}
          transition={{ duration: 0.15 }}
          className="flex max-h-(--room) w-[300px] flex-col rounded-xl border border-line-strong bg-raised shadow-raised"
        >
          <HandTagChoice selectedTags={selectedTags} onTagsChange={onTagsChange} />
        </motion.div>
      </OpenPanel>
    </>
  );
}
