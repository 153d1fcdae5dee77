/*
 * Keeps whether something floating is open, places it beside its button, and closes it on Escape
 * through a key layer. The interactions are returned as a list that isn't merged yet, so the
 * caller has to pass them to `useInteractions`.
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
  useRole,
} from '@floating-ui/react';
import { useState } from 'react';
import { useKeyLayer } from '../kit';
import { room } from './room';

/**
 * A `middleware` of the caller's replaces flipping and shifting, but not the gap or `room`, which
 * are added around it.
 */
export type PlaceBeside = { placement?: Placement; gapPx: number; middleware?: Middleware[] };

/** What a press on a button opens beside it. A press elsewhere or Escape closes it. */
export function useOpenBeside(
  role: 'dialog' | 'menu',
  { placement, gapPx, middleware = [flip({ padding: 8 }), shift({ padding: 8 })] }: PlaceBeside,
) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const { refs, floatingStyles, context } = useFloating({
    open: isOpen,
    onOpenChange: setOpen,
    placement,
    strategy: 'fixed',
    whileElementsMounted: autoUpdate,
    middleware: [offset(gapPx), ...middleware, room(8)],
  });
  // Floating UI leaves Escape alone here, because the key layer below handles it.
  const interactions = [useClick(context), useDismiss(context, { escapeKey: false }), useRole(context, { role })];
  const layer = useKeyLayer(isOpen, { Escape: close });
  return { isOpen, close, refs, floatingStyles, context, layer, interactions };
}
