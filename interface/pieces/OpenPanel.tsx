import { FloatingFocusManager, FloatingPortal, useInteractions } from '@floating-ui/react';
import type { ReactNode } from 'react';
import { KeyLayer } from '../kit';
import { type PlaceBeside, useOpenBeside } from './useOpenBeside';

/** Gives a button a panel beside itself: `OpenPanel`. */
export function useOpenPanel(place: PlaceBeside) {
  const { interactions, ...panel } = useOpenBeside('dialog', place);
  return { ...panel, ...useInteractions(interactions) };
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
