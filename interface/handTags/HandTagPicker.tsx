import {
  autoUpdate,
  FloatingFocusManager,
  FloatingPortal,
  offset,
  shift,
  size,
  useClick,
  useDismiss,
  useFloating,
  useInteractions,
  useRole,
} from '@floating-ui/react';
import { Plus, Tag } from 'lucide-react';
import { motion } from 'motion/react';
import { useState } from 'react';
import { KeyLayer, useKeyLayer } from '../kit/keys';
import { classes } from '../look/classes';
import { HandTagChoice } from './HandTagChoice';
import { countedTags } from './handTags';

type HandTagPickerProps = { selectedTags: string[]; onTagsChange: (ids: string[]) => void };

/** Opens the tags to choose from. The owner stores what was chosen. */
export function HandTagPicker({ selectedTags, onTagsChange }: HandTagPickerProps) {
  const [isOpen, setOpen] = useState(false);
  const { refs, floatingStyles, context } = useFloating({
    open: isOpen,
    onOpenChange: setOpen,
    placement: 'bottom-start',
    whileElementsMounted: autoUpdate,
    middleware: [
      offset(4),
      shift({ padding: 20 }),
      size({
        padding: 8,
        apply: ({ availableHeight, elements }) =>
          void elements.floating.style.setProperty('--room', `${availableHeight}px`),
      }),
    ],
  });
  const { getReferenceProps, getFloatingProps } = useInteractions([
    useClick(context),
    useDismiss(context, { escapeKey: false }),
    useRole(context, { role: 'dialog' }),
  ]);
  const layer = useKeyLayer(isOpen, { Escape: () => setOpen(false) });
  const count = selectedTags.length;

  return (
    <>
      <button
        ref={refs.setReference}
        type="button"
        className="type-small inline-flex h-8 items-center gap-2 rounded-control px-3 font-medium @max-[30rem]:gap-1 @max-[30rem]:px-2 text-text-2 transition hover:bg-card-hover hover:text-text"
        {...getReferenceProps()}
      >
        <Tag size={16} strokeWidth={1.75} aria-hidden />
        <span className="@max-[30rem]:sr-only">{count === 0 ? 'Tag' : countedTags(count)}</span>
        <Plus
          size={14}
          strokeWidth={1.75}
          className={classes('transition-transform', isOpen && 'rotate-45')}
          aria-hidden
        />
      </button>
      {isOpen && (
        <FloatingPortal>
          <FloatingFocusManager context={context} modal={false}>
            <div ref={refs.setFloating} style={floatingStyles} className="z-40 outline-none" {...getFloatingProps()}>
              <KeyLayer value={layer}>
                <motion.div
                  initial={{ opacity: 0, scale: 0.96 }}
                  animate={{ opacity: 1, scale: 1 }}
                  transition={{ duration: 0.15 }}
                  className="flex max-h-(--room) w-[300px] flex-col rounded-xl border border-line-strong bg-raised shadow-raised"
                >
                  <HandTagChoice selectedTags={selectedTags} onTagsChange={onTagsChange} />
                </motion.div>
              </KeyLayer>
            </div>
          </FloatingFocusManager>
        </FloatingPortal>
      )}
    </>
  );
}
