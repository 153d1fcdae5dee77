/*
 * Starts a session of full hands once the scene is mounted, and renders nothing until the store
 * reports it as active.
 */
import { useEffect } from 'react';
import { useDrillSession } from '../../../interface/drillPlay';
import { DrillPlay } from '../../../interface/fullHands/DrillPlay';
import { openFullHands } from '../examples/fullHandService';

export const room = 'window';

export function Scene() {
  const isOpen = useDrillSession(({ status }) => status === 'active');
  // The void drops the promise, since an effect may only return a cleanup function.
  useEffect(() => void openFullHands(), []);
  return isOpen ? <DrillPlay inRecapFrame={recap => recap} /> : null;
}
