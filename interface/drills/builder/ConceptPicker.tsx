/*
 * Lets the player choose concepts one by one, sorted by category. The open category is kept here,
 * while the picked slugs belong to the parent and come back as props after each toggle. The
 * category buttons count the picks in their own rows, so picks in a category that isn't open
 * remain visible. Each row offers two separate actions: toggling it in the pick, or launching a
 * drill with it alone.
 */
import { ArrowRight, Check } from 'lucide-react';
import { motion } from 'motion/react';
import { useState } from 'react';
import { CategoryIcon } from '../../drillSpots';
import { appear, classes } from '../../look';
import { ToneBadge } from '../../pieces/ToneBadge';
import type { ConceptRow, DrillCategory } from './conceptGroups';

type ConceptPickerProps = {
  /**
   * Must hold at least one category when the picker first renders, since the first one is opened.
   */
  categories: DrillCategory[];
  picked: ReadonlySet<string>;
  /**
   * Gets the slug alone. Whether that adds or removes it is decided by the parent, which owns
   * `picked`.
   */
  onToggle: (slug: string) => void;
  /** Drills this one alone, at once. */
  onLaunch: (slug: string) => void;
};

/** What can be drilled: a kind of decision at the left, its concepts beside it. */
export function ConceptPicker({ categories, picked, onToggle, onLaunch }: ConceptPickerProps) {
  // The starting category is read on the first render only. When new categories arrive later, the
  // player stays on the one he opened.
  const [active, setActive] = useState(categories[0]!.key);
  // Looked up again by key on each render, so that changed rows show at once. A key that is no
  // longer among the categories gives an empty list and its message. The list below carries the
  // same key, so a switch mounts it anew and its entrance animation runs again.
  const rows = categories.find(({ key }) => key === active)?.rows ?? [];
  return (
    <div className="grid gap-3 rounded-card border border-line bg-card p-3 lg:grid-cols-[220px_minmax(0,1fr)]">
      <nav aria-label="Kinds of decisions" className="flex gap-1 overflow-x-auto [scrollbar-width:none] lg:flex-col">
        {categories.map(({ key, label, rows }) => {
          // Here `rows` are those of this button's category and not the open one's. Zero has to
          // become `false` before it is rendered, because React would print a bare 0.
          const count = rows.filter(({ slug }) => picked.has(slug)).length;
          return (
            <button
              key={key}
              type="button"
              aria-current={key === active}
              onClick={() => setActive(key)}
              className={classes(
                'type-small -outline-offset-2 relative flex h-9 shrink-0 items-center gap-2 rounded-lg px-2.5 font-medium transition',
                key === active ? 'bg-white/8 text-text' : 'text-text-2 hover:bg-card-hover hover:text-text',
              )}
            >
              <CategoryIcon category={key} />
              {label}
              <span className="text-accent max-lg:absolute max-lg:top-0 max-lg:right-1 max-lg:text-[11px] max-lg:leading-4 lg:ml-auto">
                {count > 0 && count}
              </span>
            </button>
          );
        })}
      </nav>
      {/* As high as the longest list, so that what stands below keeps its place. */}
      <motion.ul
        key={active}
        {...appear}
        className="grid min-h-[290px] auto-rows-min gap-0.5 md:grid-cols-2 lg:border-line lg:border-l lg:pl-3"
      >
        {rows.length === 0 && <li className="type-small p-2.5 text-text-2">No concepts in this category yet.</li>}
        {rows.map(row => (
          <ConceptItem
            key={row.slug}
            row={row}
            isPicked={picked.has(row.slug)}
            onToggle={() => onToggle(row.slug)}
            onLaunch={() => onLaunch(row.slug)}
          />
        ))}
      </motion.ul>
    </div>
  );
}

type ConceptItemProps = { row: ConceptRow; isPicked: boolean; onToggle: () => void; onLaunch: () => void };

/**
 * The toggle and the quick launch are siblings, as a button may not contain another button. The
 * launch button lies over the right padding of the toggle, so a press on it launches without
 * changing the pick.
 */
function ConceptItem({ row, isPicked, onToggle, onLaunch }: ConceptItemProps) {
  // `accuracy` is a fraction, or null when there is nothing to show: 0.666 reads 67%, and 0 still
  // reads 0%, which is why it is compared with null and not just tested for truth.
  const { name, description, comingSoon, isNew, isSpotOnly, notReadyReason, hasCoachTake, accuracy } = row;
  // A closed row can't be toggled or launched, and its badge takes the place of the New mark, the
  // coach dot and the launch button. If both reasons apply, the badge says Soon, while the tooltip
  // still explains the Spot Trainer limit.
  const isClosed = comingSoon || isSpotOnly;
  return (
    <li
      title={isSpotOnly ? `Spot Trainer only: ${notReadyReason}. Switch to Spot Trainer to drill this one.` : undefined}
      className={classes('group relative rounded-lg transition', isPicked ? 'bg-white/6' : 'hover:bg-card-hover')}
    >
      <button
        type="button"
        aria-pressed={isPicked}
        disabled={isClosed}
        onClick={onToggle}
        className="-outline-offset-2 flex w-full items-center gap-3 rounded-lg py-2 pr-16 pl-2.5 text-left disabled:opacity-30"
      >
        <span
          className={classes(
            'grid size-[18px] shrink-0 place-items-center rounded-full border transition',
            isPicked ? 'border-accent bg-accent text-on-accent' : 'border-white/25 group-hover:border-white/50',
          )}
        >
          {isPicked && <Check size={12} strokeWidth={3} aria-hidden />}
        </span>
        <span className="min-w-0">
          <span className="type-small flex items-center gap-2 font-medium">
            <span className="truncate">{name}</span>
            {isNew && !isClosed && <ToneBadge size="sm">New</ToneBadge>}
          </span>
          <span className="block truncate text-[12px] text-text-2 leading-[18px]" title={description}>
            {description}
          </span>
        </span>
      </button>
      <span className="absolute inset-y-0 right-1 flex items-center gap-1">
        {isClosed && <ToneBadge size="sm">{comingSoon ? 'Soon' : 'Spot only'}</ToneBadge>}
        {hasCoachTake && !isClosed && (
          <span
            role="img"
            aria-label="Coach Take included"
            title="Coach Take included"
            className="size-1.5 rounded-full bg-accent/70"
          />
        )}
        {!isClosed && (
          <button
            type="button"
            aria-label={`Quick-launch with just ${name}`}
            title="Quick-launch with just this concept"
            onClick={onLaunch}
            className="relative grid h-8 w-10 place-items-center rounded-lg text-[12px] text-text-2 transition hover:bg-white/8 hover:text-text"
          >
            {/* How often the player was right. Under the pointer or the focus, the arrow takes its place. */}
            <span className="group-focus-within:opacity-0 group-hover:opacity-0">
              {accuracy !== null && `${Math.round(accuracy * 100)}%`}
            </span>
            <ArrowRight
              size={16}
              strokeWidth={1.75}
              className="absolute opacity-0 group-focus-within:opacity-100 group-hover:opacity-100"
              aria-hidden
            />
          </button>
        )}
      </span>
    </li>
  );
}
