/*
 * Draws one row of the session table and turns pointer, keys and focus into actions on its group.
 * The texts come ready from sessionRowView; selection, flags, buy-ins and tournament ends are read
 * here from their own hooks, so a change there redraws the row without the table. The table
 * decides where the row stands and whether it is the Tab stop, and hears through onFocus when the
 * row gets the focus. The row's actions are mounted only while it is hovered or is the Tab stop.
 */
import { Layers } from 'lucide-react';
import { memo, useState } from 'react';
import { useNavigate } from 'react-router';
import { rowHandlers } from '../../kit/rows';
import { classes } from '../../look/classes';
import { SelectBox } from '../../pieces/SelectBox';
import { ToneBadge } from '../../pieces/ToneBadge';
import { RoomBadge } from '../../sessions/RoomBadge';
import { RESULT_COLORS } from '../../sessions/sessionResult';
import { useTournamentEnds } from '../../sessions/tournamentEnds';
import { preview, toggleSelected, useArchiveVisit } from '../archiveVisit';
import { useBuyIns } from '../buyIns';
import { FLAG_LOOKS, FLAG_NAMES } from '../flagLooks';
import { flagKey, type RowFlags, useSessionFlags } from '../sessionFlags';
import { type SessionGroup, screenOf } from '../sessionGroups';
import type { SessionStatus } from '../sessionStatus';
import { RowActions } from './RowActions';
import { SessionStatusBadge } from './SessionStatusBadge';
import { type SessionRowView, sessionRowView } from './sessionRow.view';
import { HIDDEN_IN_USE, ROW_HEIGHT, SHOWN_IN_USE, TABLE_COLUMNS } from './tableColumns';

type SessionTableRowProps = {
  group: SessionGroup;
  /**
   * Counted from 0 in the whole list, not among the drawn rows. The aria-rowindex is 2 higher,
   * because ARIA counts from 1 and the head is row 1.
   */
  index: number;
  /** Its distance from the first row, in pixels. */
  top: number;
  /** The row that is reached with Tab, and from it what can be done with it. */
  isTabStop: boolean;
  /**
   * A selected row keeps the colour of the selection even while it is previewed.
   */
  isPreviewed: boolean;
  status: SessionStatus;
  /**
   * Must stay the same function between renders, or memo would redraw every mounted row. The table
   * passes its state setter, which React keeps stable.
   */
  onFocus: (row: { key: string; index: number }) => void;
};

/** One session or sitting. */
export const SessionTableRow = memo(function SessionTableRow(props: SessionTableRowProps) {
  const { group, index, top, isTabStop, isPreviewed, status, onFocus } = props;
  const { key } = group;
  // Kept as state and not left to CSS, because it also decides whether RowActions is mounted. On
  // the row it becomes data-hovered, which is left out altogether when false, since the styles ask
  // only whether the attribute is there.
  const [isHovered, setHovered] = useState(false);
  // This selector and the next give a plain boolean, so a click on one box redraws the rows whose
  // answer changes and not all of them.
  const isSelected = useArchiveVisit(visit => visit.selectedKeys.has(key));
  // From the first selected row on, the boxes of all rows stay visible and the sitting icon gives
  // way to them. Otherwise a box shows only while its row is in use.
  const isSelecting = useArchiveVisit(visit => visit.selectedKeys.size > 0);
  const flags = useSessionFlags(all => all[flagKey(key)]);
  // The clock is read at each render; it only decides whether the year has to be shown.
  const row = sessionRowView(group, useBuyIns(), Date.now(), useTournamentEnds());

  const navigate = useNavigate();

  return (
    <tr
      aria-rowindex={index + 2}
      aria-current={isPreviewed}
      data-hovered={isHovered || undefined}
      tabIndex={isTabStop ? 0 : -1}
      {...rowHandlers({
        preview: () => preview(key),
        open: () => navigate(screenOf(group)),
        select: () => toggleSelected(key),
      })}
      onFocus={() => onFocus({ key, index })}
      onPointerEnter={() => setHovered(true)}
      onPointerLeave={() => setHovered(false)}
      style={{ height: ROW_HEIGHT, transform: `translateY(${top}px)` }}
      className={classes(
        'group/row type-small -outline-offset-2 absolute inset-x-0 top-0 cursor-pointer contain-strict border-line border-b',
        TABLE_COLUMNS,
        isSelected ? 'bg-accent/12' : isPreviewed ? 'bg-white/8' : 'hover:bg-card-hover',
      )}
    >
      <td className="relative">
        {group.sitting && !isSelecting && (
          <Layers
            size={16}
            strokeWidth={1.75}
            aria-hidden
            className={classes('absolute inset-2 text-text-3', HIDDEN_IN_USE)}
          />
        )}
        <SelectBox
          label="Select session"
          isChecked={isSelected}
          onToggle={() => toggleSelected(key)}
          tabIndex={isTabStop ? 0 : -1}
          className={classes(!isSelecting && SHOWN_IN_USE)}
        />
      </td>
      <td className="flex min-w-0 items-center gap-3">
        <RoomBadge room={row.room} />
        <SessionName row={row} flags={flags} />
      </td>
      <td className="text-right">
        {row.date}
        {row.year && <p className="text-[12px] text-text-2 leading-4">{row.year}</p>}
      </td>
      <td className="truncate text-right" title={row.stakesTitle ?? row.stakes}>
        {row.stakes}
      </td>
      <td className="text-right">{row.hands}</td>
      <td className="flex justify-center">
        <SessionStatusBadge status={status} />
      </td>
      <td className={classes('text-right', row.score === '—' && 'text-text-2')} title={row.scoreTitle}>
        {row.score}
      </td>
      <td className={classes('text-right font-medium', RESULT_COLORS[row.result.tone])}>{row.result.text}</td>
      {(isHovered || isTabStop) && <RowActions group={group} flags={flags} />}
    </tr>
  );
});

/**
 * The title with its flags above, the badge and details below. Flags stand in the order of
 * FLAG_NAMES, whatever order they were set in, and a row without flags shows none.
 */
const SessionName = ({ row, flags }: { row: SessionRowView; flags: RowFlags | undefined }) => (
  <div className="min-w-0">
    <div className="flex items-center gap-2">
      <span className="truncate font-medium" title={row.title}>
        {row.title}
      </span>
      {FLAG_NAMES.filter(name => flags?.[name]).map(name => {
        const { icon: Icon, color, give } = FLAG_LOOKS[name];
        return (
          <Icon key={name} size={14} className={classes('shrink-0 fill-current', color)} role="img" aria-label={give} />
        );
      })}
    </div>
    <div className="flex items-center gap-2 text-[12px] text-text-2 leading-[18px]">
      {row.badge && (
        <ToneBadge size="sm" tone={row.badge.isStrong ? 'hero' : 'neutral'}>
          {row.badge.label}
        </ToneBadge>
      )}
      {row.details && <span className="truncate">{row.details}</span>}
    </div>
  </div>
);
