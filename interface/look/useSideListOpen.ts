import { useEffect, useState } from 'react';
import { useMediaQuery } from './useMediaQuery';

/**
 * Whether the list beside a screen is open, and what opens or closes it. When the window becomes narrow, or something else needs its
 * room, the list closes, and afterwards it is as the player had left it. In between it obeys him alone, but lies over everything else.
 */
export function useSideListOpen({ stepsAside = false } = {}) {
  const isWide = useMediaQuery('(min-width: 1101px)') && !stepsAside;
  const [isOpen, setOpen] = useState({ wide: true, narrow: false });
  useEffect(() => {
    if (isWide) setOpen(({ wide }) => ({ wide, narrow: false }));
  }, [isWide]);
  const width = isWide ? 'wide' : 'narrow';
  return {
    isOpen: isOpen[width],
    isOver: !isWide,
    toggle: () => setOpen({ ...isOpen, [width]: !isOpen[width] }),
  };
}
