/*
 * Holds the measures that the header and the rows share, so that their cells line up. The header
 * walks through LIBRARY_COLUMNS, while a row asks columnClass for one column at a time. Widths and
 * breakpoints are changed here for both.
 */
import type { LibraryColumn } from '../librarySort';

type Column = {
  id: string;
  label?: string;
  /**
   * Makes the header of the column a sort button. Without it the label is plain text.
   */
  sort?: LibraryColumn;
  /** Its width, and from which width of the list on it is there. Cards, position, score and result always are. */
  className: string;
};

/** From left to right. */
export const LIBRARY_COLUMNS = [
  { id: 'date', label: 'Date', sort: 'date', className: 'hidden w-13 @min-[600px]:block' },
  { id: 'room', label: 'Room', className: 'hidden w-6 @min-[860px]:block @min-[1100px]:w-24' },
  { id: 'position', label: 'Pos', sort: 'position', className: 'w-12' },
  { id: 'stakes', label: 'Stakes', sort: 'stakes', className: 'hidden w-20 @min-[760px]:block' },
  { id: 'seats', label: 'Type', className: 'hidden w-8 @min-[1100px]:block' },
  { id: 'stack', label: 'Stack', sort: 'stack', className: 'hidden w-12 text-right @min-[680px]:block' },
  { id: 'hand', label: 'Hand', className: 'ml-2 w-[52px]' },
  { id: 'flop', label: 'Flop', className: 'w-[80px]' },
  { id: 'turn', label: 'Turn', className: 'w-[28px]' },
  { id: 'river', label: 'River', className: 'w-[30px]' },
  { id: 'score', label: 'Score', sort: 'score', className: 'w-11 text-right' },
  { id: 'bb', label: 'BB', sort: 'bb', className: 'w-15 text-right' },
  { id: 'flags', label: 'Flags', className: 'hidden w-25 @min-[940px]:block' },
  { id: 'tags', label: 'Tags', className: 'min-w-0 flex-1' },
  { id: 'marks', className: 'w-12 @min-[760px]:w-24' },
] as const satisfies Column[];

/**
 * Taken from the list itself, so a misspelt id in columnClass doesn't compile and the lookup finds
 * a class for each id.
 */
export type ColumnId = (typeof LIBRARY_COLUMNS)[number]['id'];

const CLASSES = new Map<ColumnId, string>(LIBRARY_COLUMNS.map(({ id, className }) => [id, className]));
export const columnClass = (id: ColumnId) => `shrink-0 ${CLASSES.get(id)}`;

export const HEAD_HEIGHT = 40;
/**
 * In pixels, and also the estimate for rows not yet measured, so it has to agree with what a row
 * really takes up.
 */
export const ROW_HEIGHT = 44;
/** With the beginning of the notes below. */
export const NOTED_ROW_HEIGHT = 70;
export const ROW = 'flex items-center gap-3 px-2';
