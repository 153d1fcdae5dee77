import {
  autoUpdate,
  FloatingPortal,
  flip,
  offset,
  type Placement,
  safePolygon,
  shift,
  useDismiss,
  useFloating,
  useFocus,
  useHover,
  useInteractions,
  useMergeRefs,
  useRole,
} from '@floating-ui/react';
import { type ComponentProps, cloneElement, type ReactElement, type ReactNode, useState } from 'react';
import { classes } from '../look';

export type FloatingCardProps = {
  content: ReactNode;
  placement?: Placement;
  openAfterMs?: number;
  /** The pointer passes through the card, so that it never hides what lies below it. */
  isUntouchable?: boolean;
  className?: string;
  /** What the card is about: one element that can take a `ref`. */
  children: ReactElement<ComponentProps<'button'>>;
};

const CLOSES_AFTER_MS = 150;

/** A card beside what the pointer or the focus is on. The pointer may move into it, to read or to press something. */
export function FloatingCard({
  content,
  placement = 'bottom',
  openAfterMs = 150,
  isUntouchable = false,
  className = 'w-[260px] p-4',
  children,
}: FloatingCardProps) {
  const [isOpen, setIsOpen] = useState(false);
  const { refs, floatingStyles, context } = useFloating({
    open: isOpen,
    onOpenChange: setIsOpen,
    placement,
    whileElementsMounted: autoUpdate,
    middleware: [offset(8), flip({ padding: 12 }), shift({ padding: 12 })],
  });
  const { getReferenceProps, getFloatingProps } = useInteractions([
    useHover(context, {
      delay: { open: openAfterMs, close: isUntouchable ? 0 : CLOSES_AFTER_MS },
      handleClose: isUntouchable ? null : safePolygon(),
      move: false,
    }),
    useFocus(context),
    useDismiss(context, { referencePress: true, escapeKey: false }),
    useRole(context, { role: 'tooltip' }),
  ]);
  const ref = useMergeRefs([refs.setReference, children.props.ref]);

  return (
    <>
      {cloneElement(children, getReferenceProps({ ...children.props, ref }))}
      {isOpen && (
        <FloatingPortal>
          <div
            ref={refs.setFloating}
            style={floatingStyles}
            className={classes(
              'z-40 rounded-xl border border-line-strong bg-raised-2 shadow-raised transition-opacity starting:opacity-0',
              isUntouchable && 'pointer-events-none',
              className,
            )}
            {...getFloatingProps()}
          >
            {content}
          </div>
        </FloatingPortal>
      )}
    </>
  );
}
