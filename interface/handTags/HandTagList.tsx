import { X } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { classes } from '../look/classes';
import { findHandTags } from './handTags';

const SIZES = { xs: 'h-5 px-1.5 text-[11px]', sm: 'h-6 px-2.5 text-[12px]', md: 'h-7 px-3 text-[13px]' };

type HandTagListProps = {
  tags: string[];
  /** Called with the id of the tag that the hand shall lose. */
  onRemove?: (id: string) => void;
  size?: keyof typeof SIZES;
};

/** The tags of a hand. Ids without a tag are passed over. */
export function HandTagList({ tags, onRemove, size = 'sm' }: HandTagListProps) {
  const chips = findHandTags(tags).map(({ id, icon, label }) => (
    <motion.span
      key={id}
      title={label}
      initial={SMALL}
      animate={{ opacity: 1, scale: 1 }}
      exit={SMALL}
      transition={{ duration: 0.15 }}
      className={classes('inline-flex min-w-0 items-center gap-1.5 rounded-full bg-white/8', SIZES[size])}
    >
      <span aria-hidden>{icon}</span>
      <span className="truncate">{label}</span>
      {onRemove && (
        <button
          type="button"
          aria-label={`Remove ${label}`}
          onClick={event => {
            event.stopPropagation(); // the row around it would open its hand
            onRemove(id);
          }}
          className="-mr-2 grid size-6 shrink-0 place-items-center rounded-full text-text-2 hover:text-text"
        >
          <X size={12} strokeWidth={1.75} aria-hidden />
        </button>
      )}
    </motion.span>
  ));
  return <AnimatePresence initial={false}>{chips}</AnimatePresence>;
}

const SMALL = { opacity: 0, scale: 0.8 };
