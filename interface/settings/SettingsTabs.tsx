/*
 * Draws the list of settings tabs and reports the one that is chosen; the choice itself is kept by
 * the parent. The list is a row that scrolls sideways, and becomes a sticky column once the
 * container is 820px wide, the same width at which the page switches to two columns. The note
 * about saving shows only in the column.
 */
import { Database, Info, type LucideIcon, Palette, Spade, User } from 'lucide-react';
import { classes } from '../look/classes';
import { chooseByArrows } from '../pieces/chooseByArrows';

/**
 * The order here is the order on screen. "as const" keeps each id as a literal, which the type
 * below depends on, and "satisfies" checks the shape without widening it.
 */
const TABS = [
  { id: 'rooms', label: 'Poker Rooms', icon: Spade },
  { id: 'appearance', label: 'Appearance', icon: Palette },
  { id: 'profile', label: 'Profile', icon: User },
  { id: 'data', label: 'Data', icon: Database },
  { id: 'about', label: 'About', icon: Info },
] as const satisfies { id: string; label: string; icon: LucideIcon }[];

/**
 * Follows from the table, so a new entry there extends the type by itself.
 */
export type SettingsTab = (typeof TABS)[number]['id'];

/** A column beside the settings, and a row above them where that would leave too little room. */
export const SettingsTabs = ({ value, onChange }: { value: SettingsTab; onChange: (tab: SettingsTab) => void }) => (
  <nav className="min-w-0 @min-[820px]:sticky @min-[820px]:top-8 @min-[820px]:low:top-5 @min-[820px]:self-start">
    <div
      role="tablist"
      aria-label="Settings"
      onKeyDown={chooseByArrows}
      className="-m-1 flex gap-1 overflow-x-auto p-1 @min-[820px]:flex-col"
    >
      {TABS.map(({ id, label, icon: Icon }) => {
        // Exactly one tab can be reached with the Tab key, the chosen one; the others have
        // tabIndex -1 and are reached through the arrow handler on the list.
        const isChosen = id === value;
        return (
          <button
            key={id}
            type="button"
            role="tab"
            aria-selected={isChosen}
            tabIndex={isChosen ? 0 : -1}
            onClick={() => onChange(id)}
            className={classes(
              'type-small flex h-9 shrink-0 items-center gap-3 rounded-control px-3 font-medium transition',
              isChosen ? 'bg-white/8 text-text' : 'text-text-2 hover:bg-card-hover hover:text-text',
            )}
          >
            <Icon size={16} strokeWidth={1.75} className={classes(isChosen && 'text-accent')} aria-hidden />
            {label}
          </button>
        );
      })}
    </div>
    <p className="type-small mt-4 hidden px-3 text-text-2 @min-[820px]:block">Settings save automatically</p>
  </nav>
);
