/** The panel beside the list. */
export const PANEL_WIDTH = 'w-[420px] max-w-[32%] shrink-0 border-line border-l bg-card';

/** What stands beside it, from heading to last row. */
export const PAGE_COLUMN = '@container mx-auto w-full max-w-[1120px] px-6 low:px-4';
