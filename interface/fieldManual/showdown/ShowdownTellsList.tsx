/*
 * Lists groups of showdown tells as rows and opens one of them in a drawer with its full card. The
 * opened group is kept in state as the object itself, and the drawer's header and card both draw
 * from it. Stepping inside the drawer walks `groups` in the order the caller passed, so the
 * caller's filters and sorting also decide what comes next. Each row takes its colour, its main
 * figure and that figure's unit from the kind of tell it shows.
 */
import { useState } from 'react';
import { toWholePct } from '../../../insights/pool/poolRead';
import { highCardOf } from '../../../insights/pool/readWords';
import { peakSlice, type ShowdownTellGroup, TELL_METRICS } from '../../../insights/pool/showdownTells';
import { SuitTextureDots } from '../../poolReads/glyphs';
import { LineBars } from '../../poolReads/LineBars';
import { LineChip, PotPill } from '../../poolReads/LineChip';
import { lineStepsOf } from '../../poolReads/lineSteps';
import { lineFamilyLabel } from '../lineFamilies';
import { ReadDrawer } from '../ReadDrawer';
import { type ListColumn, ReadsList } from '../ReadsList';
import { ShowdownTellCard } from './ShowdownTellCard';
import { TELL_KINDS, TellKindLabel } from './tellKinds';

/**
 * Hides a cell until the container, not the window, is 900px wide. The header columns and the row
 * cells share it, so both drop out together.
 */
const WIDE = 'hidden @min-[900px]:flex';
const COLUMNS: ListColumn[] = [
  { label: '#' },
  { label: 'Pot' },
  { label: 'Line' },
  { label: 'Category' },
  { label: 'High card', className: WIDE },
  { label: 'Texture', className: WIDE },
  { label: 'Type' },
  { label: 'Range', isRight: true },
  { label: 'Win', isRight: true },
  { label: '' },
];
/**
 * One track for each visible column: eight in the narrow layout and ten in the wide one, since two
 * columns carry `WIDE`. A column added to `COLUMNS` needs a track here and a cell in the row, or
 * everything after it shifts.
 */
const TELL_ROW_GRID =
  'grid-cols-[30px_52px_84px_minmax(110px,1.5fr)_124px_76px_52px_18px] @min-[900px]:grid-cols-[30px_52px_110px_minmax(150px,1.5fr)_84px_118px_130px_84px_52px_18px]';

/** What players turn up with on their lines, and the one that is open in full. */
export function ShowdownTellsList({ groups }: { groups: ShowdownTellGroup[] }) {
  // Holds the group rather than its key, so the drawer keeps its contents even when new filters
  // take that group out of the list.
  const [open, setOpen] = useState<ShowdownTellGroup | null>(null);
  function step(by: 1 | -1) {
    // Gives -1 when nothing is open or the open group has left the list. Without the check below,
    // stepping forward from there would compute -1 + 1 = 0 and jump to the first row.
    const place = groups.findIndex(({ key }) => key === open?.key);
    const next = place < 0 ? undefined : groups[place + by];
    // Past either end the lookup is undefined, so the drawer stays on the first or last group and
    // does not wrap around.
    if (next) setOpen(next);
  }
  return (
    <>
      <ReadsList
        items={groups}
        columns={COLUMNS}
        grid={TELL_ROW_GRID}
        keyOf={({ key }) => key}
        openKey={open?.key ?? null}
        onOpen={setOpen}
      >
        {group => <ShowdownTellRow group={group} />}
      </ReadsList>
      <ReadDrawer
        isOpen={open !== null}
        onClose={() => setOpen(null)}
        onStep={step}
        className="w-[1320px] max-w-[97%]"
        header={
          open && (
            <>
              <LineChip
                potType={open.pot_type}
                steps={lineStepsOf(open.line_key).map(({ verb }) => verb)}
                scope={open.scopeLabel}
              />
              <LineBars line={open.line_key} color={TELL_KINDS[open.tell_type].color} height={18} />
            </>
          )
        }
      >
        {open && <ShowdownTellCard key={open.key} group={open} />}
      </ReadDrawer>
    </>
  );
}

/**
 * Fills the columns from 'Pot' onwards, in the order of `COLUMNS`; the cell for '#' is not among
 * them.
 */
function ShowdownTellRow({ group }: { group: ShowdownTellGroup }) {
  const { tell_type: type, scopes } = group;
  const { color } = TELL_KINDS[type];
  // Figure and unit depend on the kind of tell, so the numbers under 'Range' need not measure the
  // same thing from one row to the next.
  const { figureOf, unit } = TELL_METRICS[type].row;
  // A group may lack a scope. It then counts as an empty list, and the cell falls back to a dash.
  const flop = peakSlice(scopes.archetype ?? [], type);
  const suits = peakSlice(scopes.suit ?? [], type);
  return (
    <>
      <span>
        <PotPill potType={group.pot_type} />
      </span>
      <span data-tip={group.line_story} data-tip-side="left">
        <LineBars line={group.line_key} color={color} height={22} hasTokens />
      </span>
      <b className="truncate font-semibold text-[14px]">{lineFamilyLabel(group.family)}</b>
      <span className={WIDE}>{(flop && highCardOf(flop.val)?.label) || '—'}</span>
      <span className={`${WIDE} items-center gap-2`}>
        {suits ? (
          <>
            <SuitTextureDots texture={suits.val} />
            {suits.label}
          </>
        ) : (
          '—'
        )}
      </span>
      <TellKindLabel type={type} size={14} />
      <span className="text-right leading-4">
        <b className="block text-[20px] leading-6" style={{ color }}>
          {toWholePct(figureOf(group))}%
        </b>
        <span className="text-[11px] text-text-2">{unit}</span>
      </span>
      <span className="text-right">{toWholePct(group.gets_there)}%</span>
      <span className="text-right text-[18px] text-text-3" aria-hidden>
        ›
      </span>
    </>
  );
}
