/*
 * Keeps whether a panel is open, places it beside its button, and closes it on Escape through a
 * key layer. The interactions are already merged, and their prop getters lie directly in the
 * result for the caller to spread on button and panel.
 */
import {
  autoUpdate,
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
import { useState } from 'react';
import { useKeyLayer } from '../kit';

type PanelPlace = { placement: Placement; gapPx: number; middleware?: Middleware[] };

/** A panel that a button opens beside itself. A press elsewhere or Escape closes it. */
export function useOpenPanel({
  placement,
  gapPx,
  middleware = [flip({ padding: 8 }), shift({ padding: 8 })],
}: PanelPlace) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  // No `strategy` is given, so Floating UI positions the panel as `absolute`.
  const { refs, floatingStyles, context } = useFloating({
    open: isOpen,
    onOpenChange: setOpen,
    placement,
    whileElementsMounted: autoUpdate,
    middleware: [offset(gapPx), ...middleware],
  });
  // Escape is switched off here because the key layer below closes the panel.
  const interactions = useInteractions([
    useClick(context),
    useDismiss(context, { escapeKey: false }),
    useRole(context, { role: 'dialog' }),
  ]);
  const layer = useKeyLayer(isOpen, { Escape: close });
  return { isOpen, close, refs, floatingStyles, context, layer, ...interactions };
}
