/*
 * Opens a list of actions beside the button given as its child. `useOpenBeside` supplies the open
 * state, the position and the first interactions; arrow keys and typing are added here, and
 * `useInteractions` merges the handlers of all of them. Two ref arrays, indexed like `items`, tell
 * these hooks which element and which text belongs to a position. `activeIndex` is the state they
 * share, and it also decides which item can be reached with Tab.
 */
import {
  FloatingFocusManager,
  FloatingPortal,
  type Placement,
  useInteractions,
  useListNavigation,
  useMergeRefs,
  useTypeahead,
} from '@floating-ui/react';
import { Check, type LucideIcon } from 'lucide-react';
import { motion } from 'motion/react';
import { type ComponentProps, cloneElement, type ReactElement, type ReactNode, useRef, useState } from 'react';
import { appear, classes } from '../look';
import { KeyCaps } from './KeyCaps';
import { useOpenBeside } from './useOpenBeside';

export type MenuItem = {
  /**
   * Also the React key, so two items of one menu need different labels.
   */
  label: string;
  icon?: LucideIcon;
  /** The keys that do the same, for reading only. */
  keys?: string[];
  isDangerous?: boolean;
  isDisabled?: boolean;
  /** Of a choice among the items: whether this one is it. */
  isChosen?: boolean;
  /**
   * Called after the menu has been told to close.
   */
  choose: () => void;
};

type MenuProps = {
  items: (MenuItem | 'separator')[];
  /** Stands above the items. */
  header?: ReactNode;
  placement?: Placement;
  /** The button that opens it. */
  children: ReactElement<ComponentProps<'button'>>;
};

export function Menu({ items, header, placement = 'bottom-end', children }: MenuProps) {
  // Null while no item is active; then all items have tabIndex -1.
  const [activeIndex, setActiveIndex] = useState<number | null>(null);
  // Filled by the ref callbacks of the buttons. A separator takes up an index but sets no element,
  // so the positions still match `items`.
  const buttons = useRef<(HTMLElement | null)[]>([]);
  const { isOpen, close, refs, floatingStyles, context, interactions } = useOpenBeside('menu', { placement, gapPx: 4 });
  const labels = useRef<(string | null)[]>([]);
  // Rewritten on each render so that typing matches the current items. Null keeps the place of a
  // separator or a disabled item without offering text: with "Open", a separator and "Delete" the
  // list is ["Open", null, "Delete"], and typing "d" leads to index 2.
  labels.current = items.map(item => (item === 'separator' || item.isDisabled ? null : item.label));
  const { getReferenceProps, getFloatingProps, getItemProps } = useInteractions([
    ...interactions,
    useListNavigation(context, { listRef: buttons, activeIndex, onNavigate: setActiveIndex, loop: true }),
    useTypeahead(context, { listRef: labels, activeIndex, onMatch: setActiveIndex }),
  ]);

  // The clone below replaces the ref of the child, so the child's own is merged in. Without that,
  // a caller holding a ref to its button would lose it.
  const ref = useMergeRefs([refs.setReference, children.props.ref]);

  return (
    <>
      {cloneElement(children, getReferenceProps({ ...children.props, ref }))}
      {isOpen && (
        <FloatingPortal>
          <FloatingFocusManager context={context} modal={false}>
            <div ref={refs.setFloating} style={floatingStyles} className="z-40 outline-none" {...getFloatingProps()}>
              <motion.div
                {...appear}
                className="max-h-(--room) min-w-48 max-w-80 overflow-y-auto rounded-xl border border-line-strong bg-raised p-1 shadow-raised"
              >
                {header}
                {items.map((item, index) =>
                  item === 'separator' ? (
                    // biome-ignore lint/suspicious/noArrayIndexKey: the items of a menu don't move
                    <hr key={index} className="mx-2 my-1 border-line" />
                  ) : (
                    <button
                      key={item.label}
                      ref={button => {
                        // React passes null when the button goes, which clears the entry.
                        buttons.current[index] = button;
                      }}
                      type="button"
                      {...(item.isChosen === undefined
                        ? { role: 'menuitem' }
                        : { role: 'menuitemradio', 'aria-checked': item.isChosen })}
                      disabled={item.isDisabled}
                      tabIndex={index === activeIndex ? 0 : -1}
                      className={classes(
                        'type-small flex h-8 w-full items-center gap-3 rounded-lg px-3 text-left outline-none',
                        'focus:bg-white/8 disabled:opacity-40',
                        item.isDangerous && 'text-bad',
                      )}
                      {...getItemProps({
                        // Handed to `getItemProps` rather than set on the button, so that it is
                        // merged with the click handlers of the hooks instead of overwriting them
                        // or being overwritten.
                        onClick() {
                          // Closing comes first, so the menu is asked to close even if the action
                          // throws.
                          close();
                          item.choose();
                        },
                      })}
                    >
                      {item.icon && <item.icon size={16} strokeWidth={1.75} className="shrink-0" aria-hidden />}
                      <span className="truncate">{item.label}</span>
                      {item.keys && <KeyCaps keys={item.keys} className="ml-auto pl-4" />}
                      {item.isChosen && <Check size={16} strokeWidth={1.75} className="ml-auto shrink-0" aria-hidden />}
                    </button>
                  ),
                )}
              </motion.div>
            </div>
          </FloatingFocusManager>
        </FloatingPortal>
      )}
    </>
  );
}
