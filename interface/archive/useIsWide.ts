import { useMediaQuery } from '../look/useMediaQuery';

/** Whether the summary of a session has room beside the list. */
export const useIsWide = () => useMediaQuery('(min-width: 1100px)');
