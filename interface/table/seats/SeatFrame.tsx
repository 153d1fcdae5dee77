import type { ReactNode } from 'react';
import { useTableTheme } from '../appearance/TableThemeProvider';

/** The box of a seat. A press on it switches all amounts between big blinds and money; the settings offer the same. */
export function SeatFrame({ className, children }: { className?: string; children: ReactNode }) {
  const { toggleDisplayAsBB } = useTableTheme();
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/noStaticElementInteractions: nine stops of the focus for one switch that the settings have
    <div className={`relative cursor-pointer select-none ${className}`} onClick={toggleDisplayAsBB}>
      {children}
    </div>
  );
}
