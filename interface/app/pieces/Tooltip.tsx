/*
 * Shows a small floating box next to one child element while the pointer or the focus is on it. A
 * single flag drives everything: the interaction hooks set it through `onOpenChange`, and the box
 * is mounted in a portal only while it is true. The child is cloned instead of wrapped, so no
 * extra element enters the layout.
 */
import {
  FloatingPortal,
  flip,
  offset,
  type Placement,
  shift,
  useFloating,
  useFocus,
  useHover,
  useInteractions,
  useMergeRefs,
  useRole,
} from '@floating-ui/react';
import { type ComponentProps, cloneElement, type ReactElement, useState } from 'react';

type TooltipProps = {
  title?: string;
  text?: string;
  placement?: Placement;
  /**
   * Holds back only the opening by pointer. Focus opens without this wait, and closing is not
   * delayed.
   */
  delayMs?: number;
  /** One element that can take a `ref`. */
  children: ReactElement<ComponentProps<'button'>>;
};

/** A short explanation beside what the pointer or the focus is on. It never takes the pointer itself. */
export function Tooltip({ title, text, placement = 'bottom', delayMs = 300, children }: TooltipProps) {
  const [isOpen, setIsOpen] = useState(false);
  const { refs, floatingStyles, context } = useFloating({
    open: isOpen,
    onOpenChange: setIsOpen,
    placement,
    middleware: [offset(8), flip(), shift({ padding: 8 })],
  });
  const { getReferenceProps, getFloatingProps } = useInteractions([
    useHover(context, { delay: { open: delayMs }, move: false }),
    useFocus(context),
    useRole(context, { role: 'tooltip' }),
  ]);

  // The clone gets one `ref`, which would replace the child's own. Merged, the element reaches
  // both the positioning and whoever held a ref to the child.
  const ref = useMergeRefs([refs.setReference, children.props.ref]);

  // The child's props pass through `getReferenceProps`, so its own event handlers run together
  // with those of the tooltip.
  return (
    <>
      {cloneElement(children, getReferenceProps({ ...children.props, ref }))}
      {isOpen && (
        <FloatingPortal>
          <div
            ref={refs.setFloating}
            style={floatingStyles}
            className="pointer-events-none z-40 max-w-[260px] rounded-control border border-line bg-raised-2 px-3 py-2 shadow-raised"
            {...getFloatingProps()}
          >
            {title && <p className="font-semibold text-[13px] leading-5">{title}</p>}
            {text && <p className="text-[12px] text-text-2 leading-[18px]">{text}</p>}
          </div>
        </FloatingPortal>
      )}
    </>
  );
}
