import { useTableTheme } from './appearance/TableThemeProvider';
import { potPillOf } from './appearance/tableThemes';

/** The application's name, woven into the felt. */
export const TableMark = () => (
  <span
    className="flex items-center gap-2 font-bold text-[26px] leading-none tracking-[-0.03em] opacity-25"
    style={{ color: potPillOf(useTableTheme().theme).value }}
  >
    <svg viewBox="0 0 64 64" className="size-7" fill="currentColor" aria-hidden>
      <circle cx="29" cy="29" r="20" fill="none" stroke="currentColor" strokeWidth="9" />
      <circle cx="51" cy="51" r="7" />
    </svg>
    Ostelvan
  </span>
);
