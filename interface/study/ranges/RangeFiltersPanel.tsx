/*
 * Lets the user pick suits, made hands, draws and equity groups of a node's range, and reports the
 * matching combos to the parent. The rows are worked out after paint, the groups and shares derive
 * from them, and the choices live in one FilterState. When the rows, the choices or the include
 * switch change, an effect sends a new set of combos, or null where nothing is chosen. Nothing is
 * hidden here: what include or exclude does to a chart is up to the receiver.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { sumOf } from '../../../figures/sums';
import { formatPctShort } from '../../../poker/numberFormats';
import type { SolveViewerNode } from '../../../poker/solverNode';
import { classes } from '../../look';
import { LoadingShape } from '../../pieces/LoadingShape';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import {
  type ComboFilter,
  comboPassesFilters,
  type FilterState,
  isFiltering,
  NO_FILTERS,
  type RangeExplorerRow,
  type RangeGroup,
  rangeExplorerRows,
  rangeGroups,
} from '../../solves/comboFilter';
import { SuitIcon } from '../../table';
import { mixBackground } from '../actionMix';
import { useAfterPaint } from '../afterPaint';

const SUITS = [
  { suit: 's', name: 'spades' },
  { suit: 'h', name: 'hearts' },
  { suit: 'd', name: 'diamonds' },
  { suit: 'c', name: 'clubs' },
];
/**
 * Each key is both a field of FilterState and a list in the result of rangeGroups, so one loop can
 * draw the sections. `as const` keeps the keys literal, which the typed lookups need.
 */
const SECTIONS = [
  { key: 'made', title: 'Hands' },
  { key: 'draw', title: 'Draws' },
  { key: 'eq', title: 'Equity vs his range' },
] as const;

/**
 * One shared array, so that `rows` stays the same object while nothing is worked out. A fresh []
 * in each render would run the memo and the effect again every time.
 */
const NO_ROWS: RangeExplorerRow[] = [];

/** Null until they are worked out: a whole range on a new board takes a moment. */
export const useRangeExplorerRows = (node: SolveViewerNode) =>
  useAfterPaint(useCallback(() => rangeExplorerRows(node), [node]));

/** Takes a range apart by what its hands are, and tells which combos are wanted. Null when nothing is chosen. */
export function RangeFiltersPanel(props: { node: SolveViewerNode; onChange: (filter: ComboFilter | null) => void }) {
  // The board is part of the key besides the index, so the same index on another board also mounts
  // the filters afresh.
  const { board, node_index } = props.node;
  return <Filters key={`${board} ${node_index}`} {...props} />; // each node begins without filters
}

/**
 * Holds the choices for a single node. Nothing in here resets them on a change of node; that rests
 * on the key set by the parent.
 */
function Filters({ node, onChange }: { node: SolveViewerNode; onChange: (filter: ComboFilter | null) => void }) {
  const explored = useRangeExplorerRows(node);
  const rows = explored ?? NO_ROWS;
  const [state, setState] = useState(NO_FILTERS);
  const [include, setInclude] = useState(true);
  const groups = useMemo(() => rangeGroups(rows, node.menu.length), [rows, node.menu.length]);
  // Falls back to 1, so that an empty range, or one not worked out yet, gives shares of 0 and not
  // 0 / 0.
  const total = sumOf(rows, ({ w }) => w) || 1;

  // `onChange` is a dependency, so the caller should pass a stable function. With one made anew in
  // each render the effect would run each time, and as the filter it sends is a new object, a
  // parent that stores it would render again without end. A choice made before the rows are there
  // sends an empty set first, and the full one when they arrive.
  useEffect(() => {
    const pass = () => new Set(rows.filter(row => comboPassesFilters(row, state)).map(({ combo }) => combo));
    onChange(isFiltering(state) ? { pass: pass(), include } : null);
  }, [rows, state, include, onChange]);

  // Works on the latest state, so that two quick toggles both count. The new set from `toggled` is
  // what lets React and the effect see the change.
  const toggle = (name: keyof FilterState, key: string) =>
    setState(before => ({ ...before, [name]: toggled(before[name], key) }));
  // Puts back the very set that NO_FILTERS holds, so no set in the state may be changed in place.
  const clear = (name: keyof FilterState) => setState(before => ({ ...before, [name]: NO_FILTERS[name] }));

  return (
    <section aria-label="Range filters" className="space-y-4">
      <div className="flex flex-wrap items-center gap-3">
        <SegmentedControl
          label="Chosen hands"
          value={include ? 'include' : 'exclude'}
          onChange={value => setInclude(value === 'include')}
          options={[
            { value: 'include', label: 'Include' },
            { value: 'exclude', label: 'Exclude' },
          ]}
        />
        {isFiltering(state) && <ClearButton onClick={() => setState(NO_FILTERS)}>clear all</ClearButton>}
      </div>
      <div className="flex flex-wrap gap-x-6 gap-y-2">
        <SuitButtons label="Offsuit" chosen={state.off} onToggle={suit => toggle('off', suit)} />
        <SuitButtons label="Suited" isDouble chosen={state.suited} onToggle={suit => toggle('suited', suit)} />
      </div>
      {SECTIONS.map(({ key, title }) => (
        <section key={key} aria-label={title}>
          <h3 className="type-caption mb-1 flex h-8 items-center justify-between text-text-2">
            {title}
            {state[key].size > 0 && <ClearButton onClick={() => clear(key)}>clear</ClearButton>}
          </h3>
          {!explored && <LoadingShape className="h-40" />}
          <ul className="space-y-0.5">
            {groups[key].map(group => (
              <li key={group.key}>
                <GroupButton
                  group={group}
                  share={group.weight / total}
                  menu={node.menu}
                  isChosen={state[key].has(group.key)}
                  onToggle={() => toggle(key, group.key)}
                />
              </li>
            ))}
          </ul>
        </section>
      ))}
    </section>
  );
}

/**
 * The props are spread last, so a className given by the caller would replace these classes and
 * not add to them.
 */
const ClearButton = (props: React.ComponentProps<'button'>) => (
  <button
    type="button"
    className="h-8 rounded-lg px-2 text-[12px] text-text-2 normal-case hover:text-text"
    {...props}
  />
);

type SuitButtonsProps = {
  label: string;
  isDouble?: boolean;
  chosen: ReadonlySet<string>;
  onToggle: (suit: string) => void;
};

/**
 * The suit is drawn twice for suited hands and once for offsuit ones. Both kinds of button send
 * the same letter; the caller's onToggle decides which field of the state it goes to.
 */
const SuitButtons = ({ label, isDouble, chosen, onToggle }: SuitButtonsProps) => (
  <fieldset className="flex items-center gap-1">
    <legend className="type-small float-left mr-2 text-text-2">{label}</legend>
    {SUITS.map(({ suit, name }) => (
      <button
        key={suit}
        type="button"
        aria-label={`${label} ${name}`}
        aria-pressed={chosen.has(suit)}
        onClick={() => onToggle(suit)}
        className={classes(
          'inline-flex h-8 min-w-8 items-center justify-center rounded-lg px-1.5 transition',
          chosen.has(suit) ? 'bg-white/16' : 'bg-white/4 hover:bg-white/8',
          'hd'.includes(suit) ? 'text-[#e0705f]' : 'text-text',
        )}
      >
        <SuitIcon suit={suit} size={13} className="" />
        {isDouble && <SuitIcon suit={suit} size={13} className="" />}
      </button>
    ))}
  </fieldset>
);

type GroupButtonProps = {
  group: RangeGroup;
  /** Of the whole range. */
  share: number;
  menu: string[];
  isChosen: boolean;
  onToggle: () => void;
};

/**
 * `group.mix` holds the weight played with each action, so it is divided by the weight of the
 * group to give frequencies: a weight of 8 with [2, 6] becomes [0.25, 0.75]. A group of weight 0
 * is disabled and gets no background, which also avoids the division by zero.
 */
const GroupButton = ({ group, share, menu, isChosen, onToggle }: GroupButtonProps) => (
  <button
    type="button"
    disabled={group.weight === 0}
    aria-pressed={isChosen}
    onClick={onToggle}
    className={classes(
      'type-small flex h-8 w-full items-center gap-3 rounded-lg px-2 text-left transition disabled:opacity-35',
      isChosen ? 'bg-white/12' : 'enabled:hover:bg-card-hover',
    )}
  >
    <span className="min-w-0 flex-1 truncate">{group.label}</span>
    <span className="w-12 text-right font-study text-text-2">{formatPctShort(share)}</span>
    <span
      className="h-2.5 w-16 rounded-[3px] bg-white/6"
      style={
        group.weight > 0
          ? {
              background: mixBackground(
                menu,
                group.mix.map(played => played / group.weight),
              ),
            }
          : undefined
      }
      aria-hidden
    />
  </button>
);

/**
 * `delete` tells whether the key was there: from {a, b}, the key b gives {a}, and c gives {a, b,
 * c}. It works on a copy, because the given set may be the shared one of NO_FILTERS.
 */
function toggled(keys: ReadonlySet<string>, key: string): ReadonlySet<string> {
  const next = new Set(keys);
  if (!next.delete(key)) next.add(key);
  return next;
}
