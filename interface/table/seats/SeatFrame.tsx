import type { MouseEvent, ReactNode } from 'react';
import { useTableTheme } from '../appearance/TableThemeProvider';

/** The box of a seat. A press on it switches all amounts between big blinds and money; the settings offer the same. */
export function SeatFrame({ className, children }: { className?: string; children: ReactNode }) {
  const { toggleDisplayAsBB } = useTableTheme();
  // React tells the seat of presses in its open card, too, though that lies elsewhere on the page.
  const onClick = ({ currentTarget, target }: MouseEvent) =>
    currentTarget.contains(target as Node) && toggleDisplayAsBB();
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/noStaticElementInteractions: nine stops of the focus for one switch that the settings have
    <div className={`relative cursor-pointer select-none ${className}`} onClick={onClick}>
      {children}
    </div>
  );
}
