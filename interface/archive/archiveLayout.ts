/** The panel beside the list. */
export const PANEL_WIDTH = 'w-[420px] max-w-[36%] shrink-0 border-line border-l bg-card';

/** What scrolls beside it, from heading to last row. */
export const PAGE_COLUMN = '@container mx-auto max-w-[1120px] p-6 pb-24';
