/*
 * Offers the ready-made ranges in a menu with a search, either as a tree of categories or as one
 * flat list. The view and the search text together decide which of the two is drawn, and a chosen
 * row reports its preset along with the title it was shown under. The caller then loads the range
 * and closes the menu. Both forms share the same row, and the arrow keys are handled once, on the
 * element around them.
 */
import { Search } from 'lucide-react';
import { type KeyboardEvent, useRef, useState } from 'react';
import {
  buildPresetTree,
  type PresetCategory,
  presetPathLabel,
  type RangePreset,
  searchPresets,
} from '../../../poker/rangePresets';
import { useKeys } from '../../kit/keys';
import { moveByArrows } from '../../pieces/chooseByArrows';
import { Field } from '../../pieces/Field';
import { OpenMark } from '../../pieces/OpenMark';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { rangeColor } from '../../widgets';
import { rangeAction } from './rangeBlock';

const VIEWS = [
  { value: 'grouped', label: 'Grouped' },
  { value: 'all', label: 'All' },
] as const;

/**
 * The title is what the row showed: the whole path in the list, just the preset's own label in a
 * category.
 */
type ChoosePreset = (preset: RangePreset, title: string) => void;

/** All ready-made ranges, in their categories or in one list. The list gives a range its whole path as a title. */
export function PresetMenu({ onChoose, onClose }: { onChoose: ChoosePreset; onClose: () => void }) {
  const [search, setSearch] = useState('');
  const [view, setView] = useState<(typeof VIEWS)[number]['value']>('grouped');
  // The function itself is passed, so React builds the tree at the first render and not again on
  // each key typed in the search.
  const [tree] = useState(buildPresetTree);
  // Paths of the categories that were closed, not of the open ones, so that everything starts
  // open. Whole paths are kept because two parents may have children with the same label.
  const [closed, setClosed] = useState<ReadonlySet<string>>(new Set());
  useKeys({ Escape: onClose });
  // A search shows the list in the grouped view too. Spaces alone do not count as a search.
  const isList = view === 'all' || search.trim() !== '';
  // Empty while the tree is shown, so Enter in the search field then chooses nothing.
  const found = isList ? searchPresets(search) : [];
  const list = useRef<HTMLDivElement>(null);
  /** From the search one comes into the list, and Enter takes the first match. */
  function searchByKeys(event: KeyboardEvent) {
    const [match] = found;
    // The first button is a preset in the list, but a category heading in the tree.
    if (event.key === 'ArrowDown') list.current!.querySelector('button')?.focus();
    else if (event.key === 'Enter' && match) onChoose(match, presetPathLabel(match));
    else return;
    // Reached for the handled keys alone. Other keys, and Enter without a match, return before it
    // and keep their normal effect, such as typing.
    event.preventDefault();
  }
  // Makes a new set each time, since React would see no change if the old one were altered.
  const toggle = (path: string) =>
    setClosed(now => new Set(now.has(path) ? [...now].filter(p => p !== path) : [...now, path]));

  return (
    <section
      aria-label="Presets"
      className="absolute top-full right-4 z-10 mt-1 flex max-h-[70vh] w-96 max-w-[calc(100%-32px)] flex-col rounded-xl border border-line-strong bg-raised-2 shadow-raised"
    >
      <div className="flex gap-2 border-line border-b p-2">
        <Field
          label="Search ranges"
          isLabelHidden
          icon={Search}
          placeholder="Search ranges..."
          value={search}
          onChange={event => setSearch(event.target.value)}
          onKeyDown={searchByKeys}
          className="min-w-0 flex-1"
          autoFocus
        />
        <SegmentedControl label="View" value={view} onChange={setView} options={VIEWS} />
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys come from the buttons in it */}
      <div ref={list} className="min-h-0 overflow-y-auto p-1" onKeyDown={moveByArrows}>
        {isList && found.length === 0 && (
          <p className="type-small px-3 py-6 text-center text-text-2">No ranges found</p>
        )}
        {found.map(preset => {
          // Serves as key, label and title at once, so the paths of the found presets must differ
          // from each other.
          const path = presetPathLabel(preset);
          return <PresetRow key={path} preset={preset} label={path} onPress={() => onChoose(preset, path)} />;
        })}
        {!isList &&
          tree.map(category => (
            <Category
              key={category.label}
              category={category}
              closed={closed}
              toggle={toggle}
              onChoose={onChoose}
              path={category.label}
              level={0}
            />
          ))}
      </div>
    </section>
  );
}

type CategoryProps = {
  category: PresetCategory;
  path: string;
  level: number;
  closed: ReadonlySet<string>;
  toggle: (path: string) => void;
  onChoose: ChoosePreset;
};

/**
 * Draws itself again for each child category, one level deeper, and passes `closed`, `toggle` and
 * `onChoose` on unchanged. The path grows on the way: child "B" of "A" becomes "A > B". Closing a
 * category takes its children off the screen but leaves their paths in `closed`, so they come back
 * as they were.
 */
function Category({ category, path, level, ...shared }: CategoryProps) {
  const isOpen = !shared.closed.has(path);
  return (
    <div className={level === 0 ? 'mb-1' : undefined}>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => shared.toggle(path)}
        style={{ paddingLeft: 12 + 8 * level }}
        className={`type-small flex h-8 w-full items-center gap-2 rounded-lg pr-3 hover:bg-white/8 ${level === 0 ? 'bg-white/4 font-semibold' : 'text-text-2'}`}
      >
        <OpenMark isOpen={isOpen} isAside size={14} />
        {category.label}
        {category.rangeCount > 0 && <span className="ml-auto text-text-2">{category.rangeCount}</span>}
      </button>
      {isOpen &&
        category.categories.map(child => (
          <Category
            key={child.label}
            {...shared}
            category={child}
            path={`${path} > ${child.label}`}
            level={level + 1}
          />
        ))}
      {isOpen &&
        category.presets.map(preset => (
          <PresetRow
            key={preset.label}
            preset={preset}
            label={preset.label}
            indentPx={16 + 8 * (level + 1)}
            onPress={() => shared.onChoose(preset, preset.label)}
          />
        ))}
    </div>
  );
}

/**
 * `indentPx` places a preset below its category: at level 0 the heading is indented by 12 and its
 * presets by 24, at level 1 by 20 and 32. The flat list uses the default of 12.
 */
type PresetRowProps = { preset: RangePreset; label: string; indentPx?: number; onPress: () => void };

const PresetRow = ({ preset, label, indentPx = 12, onPress }: PresetRowProps) => (
  <button
    type="button"
    onClick={onPress}
    style={{ paddingLeft: indentPx }}
    className="type-small flex min-h-8 w-full items-center gap-2.5 rounded-lg py-1 pr-3 text-left hover:bg-white/8"
  >
    <span
      className="size-2 shrink-0 rounded-full"
      style={{ backgroundImage: rangeColor(rangeAction(preset.action)?.color).paint }}
    />
    {label}
  </button>
);
