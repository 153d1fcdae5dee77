import { memo } from 'react';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { seatStyleOf } from './seatStyleComponents';
import type { SeatProps } from './useSeatData';

/** Who sits at the table, in the style that the user has chosen. */
export const SeatPlate = memo(function SeatPlate(props: SeatProps) {
  const { Seat } = seatStyleOf(useTableTheme().playerStackStyle);
  return <Seat {...props} />;
});
