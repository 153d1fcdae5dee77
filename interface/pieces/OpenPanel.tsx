import {
  autoUpdate,
  FloatingFocusManager,
  FloatingPortal,
  flip,
  type Middleware,
  offset,
  type Placement,
  shift,
  useClick,
  useDismiss,
  useFloating,
  useInteractions,
  useRole,
} from '@floating-ui/react';
import { type ReactNode, useState } from 'react';
import { KeyLayer, useKeyLayer } from '../kit';

type PanelPlace = { placement?: Placement; gapPx: number; middleware?: Middleware[] };

/** Gives a button a panel beside itself: `OpenPanel`. A press elsewhere or Escape closes it. */
export function useOpenPanel({
  placement,
  gapPx,
  middleware = [flip({ padding: 8 }), shift({ padding: 8 })],
}: PanelPlace) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const { refs, floatingStyles, context } = useFloating({
    open: isOpen,
    onOpenChange: setOpen,
    placement,
    strategy: 'fixed',
    whileElementsMounted: autoUpdate,
    middleware: [offset(gapPx), ...middleware],
  });
  const interactions = useInteractions([
    useClick(context),
    useDismiss(context, { escapeKey: false }),
    useRole(context, { role: 'dialog' }),
  ]);
  const layer = useKeyLayer(isOpen, { Escape: close });
  return { isOpen, close, refs, floatingStyles, context, layer, ...interactions };
}

type OpenPanelProps = { panel: ReturnType<typeof useOpenPanel>; label?: string; children: ReactNode };

/** There while the panel is open. What lies below it hears no keys meanwhile. */
export const OpenPanel = ({ panel, label, children }: OpenPanelProps) =>
  panel.isOpen && (
    <FloatingPortal>
      <FloatingFocusManager context={panel.context} modal={false}>
        <div
          ref={panel.refs.setFloating}
          style={panel.floatingStyles}
          className="z-40 outline-none"
          {...panel.getFloatingProps({ 'aria-label': label })}
        >
          <KeyLayer value={panel.layer}>{children}</KeyLayer>
        </div>
      </FloatingFocusManager>
    </FloatingPortal>
  );
