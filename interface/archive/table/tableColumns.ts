export const HEAD_HEIGHT = 40;
export const ROW_HEIGHT = 56;

/** The columns that head and rows share: box, session, date, stakes where there is room, hands, result. */
export const TABLE_COLUMNS =
  'grid items-center gap-x-3 px-2 grid-cols-[32px_minmax(120px,1fr)_64px_56px_80px] ' +
  '@min-[720px]:grid-cols-[32px_minmax(160px,1fr)_96px_104px_64px_88px]';

/** For what belongs to a row (`group/row`) and is only seen while the pointer or the keys are on it. */
export const SHOWN_IN_USE =
  'opacity-0 group-data-hovered/row:opacity-100 group-focus-visible/row:opacity-100 group-has-focus-visible/row:opacity-100';
