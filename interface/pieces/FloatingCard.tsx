import {
  arrow,
  autoUpdate,
  FloatingArrow,
  FloatingFocusManager,
  FloatingPortal,
  flip,
  hide,
  offset,
  type Placement,
  safePolygon,
  shift,
  useClick,
  useDismiss,
  useFloating,
  useFocus,
  useHover,
  useInteractions,
  useMergeRefs,
  useRole,
} from '@floating-ui/react';
import {
  type ComponentProps,
  cloneElement,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
  useRef,
  useState,
} from 'react';
import { classes } from '../look';
import { ClosesByEscape } from './ClosesByEscape';
import { room } from './room';

export type FloatingCardProps = {
  content: ReactNode;
  placement?: Placement;
  openAfterMs?: number;
  closeAfterMs?: number;
  /** The pointer passes through the card, so that it never hides what lies below it. */
  isUntouchable?: boolean;
  /** A click opens the card too, or closes it. */
  opensByClick?: boolean;
  hasArrow?: boolean;
  className?: string;
  /** What the card is about: one element that can take a `ref`. */
  children: ReactElement<ComponentProps<'button'>>;
};

const ARROW = { width: 14, height: 7 };
const EDGE_PX = 12;
/** Of the card's width, on either side. An arrow at its very corner would look broken off. */
const ARROW_MARGIN = 0.15;

/** A card beside what the pointer or the focus is on. The pointer may move into it, to read or to press something. */
export function FloatingCard({
  content,
  placement = 'bottom',
  openAfterMs = 150,
  closeAfterMs = 150,
  isUntouchable = false,
  opensByClick = false,
  hasArrow = false,
  className = 'w-[260px] p-4',
  children,
}: FloatingCardProps) {
  const [isOpen, setIsOpen] = useState(false);
  const arrowRef = useRef<SVGSVGElement>(null);
  const { refs, floatingStyles, middlewareData, context } = useFloating({
    open: isOpen,
    onOpenChange(willBeOpen) {
      setIsOpen(willBeOpen);
      context.dataRef.current.openEvent = undefined; // or a card that a click opened would stay when the pointer leaves
    },
    placement,
    strategy: 'fixed', // or a card whose word is scrolled away would make the whole page scroll
    whileElementsMounted: autoUpdate,
    middleware: [
      offset(hasArrow ? EDGE_PX : 8),
      flip({ padding: EDGE_PX }),
      shift({ padding: EDGE_PX }),
      room(EDGE_PX),
      hasArrow &&
        arrow(({ rects }) => ({
          element: arrowRef,
          padding: rects.floating.width * ARROW_MARGIN - ARROW.width / 2,
        })),
      hide(),
    ],
  });
  const { getReferenceProps, getFloatingProps } = useInteractions([
    useHover(context, {
      delay: { open: openAfterMs, close: isUntouchable ? 0 : closeAfterMs },
      handleClose: isUntouchable ? null : safePolygon(),
      move: false,
      mouseOnly: opensByClick, // a finger that taps would open and close it at once
    }),
    useFocus(context),
    useClick(context, { enabled: opensByClick, stickIfOpen: false }),
    useDismiss(context, { referencePress: !opensByClick, escapeKey: false }),
    useRole(context, { role: 'tooltip' }),
  ]);
  const ref = useMergeRefs([refs.setReference, children.props.ref]);
  // What lies around the word must not take a press on it, or in its card, for one of its own.
  const keepClick = { onClick: (event: MouseEvent) => event.stopPropagation() };

  const closeByKey = (event: KeyboardEvent) => {
    const hadFocus = refs.floating.current?.contains(document.activeElement);
    context.onOpenChange(false, event, 'escape-key');
    if (hadFocus) (refs.domReference.current as HTMLElement | null)?.focus();
  };

  return (
    <>
      {cloneElement(children, getReferenceProps({ ...children.props, ...(opensByClick && keepClick), ref }))}
      {isOpen && (
        <FloatingPortal>
          {/* Tab leads from the word into its card and on to the next word. */}
          <FloatingFocusManager
            context={context}
            modal={false}
            initialFocus={-1}
            returnFocus={false}
            disabled={!opensByClick}
          >
            <div
              ref={refs.setFloating}
              style={{ ...floatingStyles, visibility: middlewareData.hide?.referenceHidden ? 'hidden' : undefined }}
              className={classes('z-40 transition-opacity starting:opacity-0', isUntouchable && 'pointer-events-none')}
              {...getFloatingProps(keepClick)}
            >
              <div
                className={classes(
                  'max-h-(--room) overflow-y-auto rounded-xl border border-line-strong bg-raised-2 shadow-raised',
                  className,
                )}
              >
                {content}
              </div>
              {hasArrow && (
                <FloatingArrow
                  ref={arrowRef}
                  context={context}
                  {...ARROW}
                  strokeWidth={1}
                  style={{ transform: 'translateY(-1px)' }} // over the border
                  className="fill-raised-2 [&>path:first-of-type]:stroke-line-strong"
                />
              )}
              {opensByClick && <ClosesByEscape close={closeByKey} />}
            </div>
          </FloatingFocusManager>
        </FloatingPortal>
      )}
    </>
  );
}
