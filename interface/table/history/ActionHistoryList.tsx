/*
 * Lists the hand's streets and actions as `actionHistoryView` delivers them, and scrolls the
 * current action towards the middle. The hand comes from the store, the unit of the amounts from
 * the table's theme, but the current index and the reaction to a click come from the parent. A
 * click only reports the action's index; the mark moves once the parent passes that index back.
 */
import { ArrowUpRight, CircleCheck, Coins, Crown, type LucideIcon, Minus, TrendingUp, X } from 'lucide-react';
import { memo, useEffect, useMemo, useRef } from 'react';
import { giveKeysToScreen } from '../../kit/keys';
import { classes } from '../../look/classes';
import { useReplay } from '../../replay/replayStore';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { type ActionHistoryItem, actionHistoryView } from './actionHistory.view';

/**
 * A type that isn't listed here gets the coins in `ActionRow`.
 */
const ACTION_ICONS: ReadonlyMap<string, LucideIcon> = new Map([
  ['bet', TrendingUp],
  ['raise', ArrowUpRight],
  ['allin', Coins],
  ['call', CircleCheck],
  ['check', Minus],
  ['fold', X],
]);

type ActionHistoryListProps = {
  /** The last action that the table shows. */
  currentActionIndex?: number;
  /** Called with an action's place in the script. */
  onActionSelect?: (index: number) => void;
};

/** Every action of the hand on the table. The current one is marked and stays in view. */
export const ActionHistoryList = memo(function ActionHistoryList({
  currentActionIndex = -1,
  onActionSelect,
}: ActionHistoryListProps) {
  const hand = useReplay(replay => replay.hand);
  const { displayAsBB } = useTableTheme();
  // Doesn't depend on the current index, so a step through the hand keeps the same item objects.
  // The memoised rows build on that.
  const items = useMemo(() => (hand ? actionHistoryView(hand, displayAsBB) : []), [hand, displayAsBB]);
  const list = useRef<HTMLDivElement>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls whenever another action becomes the current one
  useEffect(() => {
    // Effects run after the rows are in the document, so the mark is already on the new row. Other
    // rows lack the attribute altogether, as `ActionRow` passes `undefined` rather than false. At
    // -1 no row matches and the list stays where it is. The list is `relative`, which makes
    // `offsetTop` count from its own top: a row at 600 in a list 400 high scrolls it to 400, with
    // the row starting halfway down.
    const row = list.current?.querySelector<HTMLElement>('[aria-current]');
    // Not `scrollIntoView`, which would scroll the page too and take the table out of sight.
    if (row) list.current!.scrollTo({ top: row.offsetTop - list.current!.clientHeight / 2, behavior: 'smooth' });
  }, [currentActionIndex]);

  // Street headings alone are not worth a list. The check stands below the hooks, which have to
  // run on every render.
  if (!items.some(({ kind }) => kind === 'action')) return null;
  return (
    <div ref={list} className="type-small relative h-full overflow-y-auto">
      {items.map(item =>
        item.kind === 'street' ? (
          <h3
            key={item.index}
            className={classes(
              'type-caption flex items-center gap-3 pt-4 pb-1 transition-colors first:pt-0',
              'after:h-px after:flex-1 after:bg-line-strong',
              currentActionIndex >= item.index ? 'text-text' : 'text-text-2',
            )}
          >
            {item.name}
          </h3>
        ) : (
          <ActionRow
            key={item.index}
            action={item}
            isCurrent={item.index === currentActionIndex}
            onSelect={onActionSelect}
          />
        ),
      )}
    </div>
  );
});

type ActionRowProps = {
  action: Extract<ActionHistoryItem, { kind: 'action' }>;
  isCurrent: boolean;
  onSelect: ActionHistoryListProps['onActionSelect'];
};

/**
 * Gets `isCurrent` instead of the index, so that a step changes the props of two rows at most: the
 * one that loses the mark and the one that gets it. This holds only while the parent passes the
 * same `onActionSelect`; a new function on each render would draw every row again.
 */
const ActionRow = memo(function ActionRow({ action, isCurrent, onSelect }: ActionRowProps) {
  const Icon = ACTION_ICONS.get(action.actionType) ?? Coins;
  return (
    <button
      type="button"
      aria-current={isCurrent || undefined}
      onMouseDown={giveKeysToScreen} // Space plays and pauses afterwards
      onClick={() => onSelect?.(action.index)}
      className={classes(
        'relative flex h-8 w-full items-center gap-1.5 rounded-lg pr-2 pl-4 text-left transition hover:bg-card-hover',
        isCurrent && 'bg-white/8 before:absolute before:left-1.5 before:size-1 before:rounded-full before:bg-accent',
        action.actionType === 'fold' && !isCurrent && 'opacity-45 hover:opacity-100',
      )}
    >
      <span className="w-11 shrink-0 font-semibold">{action.position}</span>
      <Icon
        size={16}
        strokeWidth={1.75}
        className={classes('shrink-0', isCurrent ? 'text-accent' : 'text-text-2')}
        aria-hidden
      />
      <span className="shrink-0">{action.label}</span>
      {action.isHero && <Crown size={12} strokeWidth={1.75} className="shrink-0 text-accent" aria-label="Hero" />}
      {action.pot && <span className="ml-auto truncate text-text-2">{action.pot}</span>}
    </button>
  );
});
