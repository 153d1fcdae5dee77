export const HEAD_HEIGHT = 40;
export const ROW_HEIGHT = 56;

/** The columns that head and rows share: box, session, date, stakes, hands, status, score, result. */
export const TABLE_COLUMNS =
  'grid items-center gap-x-2 px-2 grid-cols-[32px_minmax(120px,1fr)_48px_68px_44px_44px_40px_64px] ' +
  '@min-[700px]:gap-x-3 @min-[700px]:grid-cols-[32px_minmax(120px,1fr)_64px_92px_52px_48px_44px_80px] ' +
  '@min-[900px]:grid-cols-[32px_minmax(160px,1fr)_96px_104px_64px_116px_48px_88px]';

/** For what belongs to a row (`group/row`) and is only seen while the pointer or the keys are on it. */
export const SHOWN_IN_USE =
  'opacity-0 group-data-hovered/row:opacity-100 group-focus-visible/row:opacity-100 group-has-focus-visible/row:opacity-100';
/** For what gives way to it. */
export const HIDDEN_IN_USE =
  'group-data-hovered/row:opacity-0 group-focus-visible/row:opacity-0 group-has-focus-visible/row:opacity-0';
