/*
 * Shows ready-made groups of concepts as cards, a few at first and the rest on request. Which
 * concepts are picked belongs to the parent: a card's pressed state is worked out from `picked` on
 * each render, and a press reports the complete new pick through `onPick`. Only whether the list
 * is unfolded is kept here.
 */
import { Check, Flame, type LucideIcon, Plus, Shield, Target, TrendingUp, Users, Zap } from 'lucide-react';
import { useState } from 'react';
import { type DrillMode, pickableBundles } from '../../../drills/concepts';
import type { DrillBundle } from '../../../drills/drillBundles';
import { countOf } from '../../../words/forms';
import { classes } from '../../look';
import { Button } from '../../pieces';
import { OpenMark } from '../../pieces/OpenMark';

type BundlesSectionProps = { mode: DrillMode; picked: ReadonlySet<string>; onPick: (concepts: string[]) => void };

const SHOWN_BUNDLES = 3;
const ICONS: Record<DrillBundle['id'], LucideIcon> = {
  'flop-essentials': Target,
  'barrel-lines': TrendingUp,
  'reraised-pots': Flame,
  'pressure-defense': Shield,
  'tricky-lines': Zap,
  bvb: Users,
};
/**
 * Class names are written out whole, because Tailwind finds them by scanning the source text. A
 * name put together at run time would get no styles.
 */
const ACCENTS: Record<DrillBundle['accent'], string> = {
  orange: 'bg-accent/12 text-accent',
  green: 'bg-good/12 text-good',
  gold: 'bg-caution/12 text-caution',
};

/** Concepts that belong together, picked with one press. A second one takes them back. */
export function BundlesSection({ mode, picked, onPick }: BundlesSectionProps) {
  const [isOpen, setOpen] = useState(false);
  const bundles = pickableBundles(mode);
  // Counts what the folded list leaves out, and stays the same when it is open, so the button
  // remains for folding it again. Five bundles give 2. Two bundles give -1, and the check for more
  // than zero then leaves the button away.
  const hidden = bundles.length - SHOWN_BUNDLES;
  return (
    <>
      <ul className="grid gap-3 sm:grid-cols-2 lg:grid-cols-3">
        {bundles.slice(0, isOpen ? undefined : SHOWN_BUNDLES).map(bundle => {
          // A bundle counts as added only when the pick is exactly its concepts. With a bundle of
          // three, picking a fourth concept by hand makes the sizes 4 and 3, so the card is no
          // longer marked, and pressing it sets the pick back to those three. Comparing sizes
          // works as long as a bundle names no concept twice.
          const isAdded = picked.size === bundle.concepts.length && bundle.concepts.every(slug => picked.has(slug));
          return (
            <li key={bundle.id}>
              <BundleCard bundle={bundle} isAdded={isAdded} onPick={() => onPick(isAdded ? [] : bundle.concepts)} />
            </li>
          );
        })}
      </ul>
      {hidden > 0 && (
        <Button look="quiet" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)} className="mt-2">
          {isOpen ? 'Show fewer bundles' : `Show ${countOf(hidden, 'more bundle')}`}
          <OpenMark isOpen={isOpen} />
        </Button>
      )}
    </>
  );
}

/**
 * Holds no state: `isAdded` switches the border, the mark, the wording and `aria-pressed`
 * together, so they can't disagree.
 */
function BundleCard({ bundle, isAdded, onPick }: { bundle: DrillBundle; isAdded: boolean; onPick: () => void }) {
  const Icon = ICONS[bundle.id];
  const Mark = isAdded ? Check : Plus;
  return (
    <button
      type="button"
      aria-pressed={isAdded}
      onClick={onPick}
      className={classes(
        'flex h-full w-full flex-col rounded-card border p-4 text-left transition',
        isAdded ? 'border-white/25 bg-white/8' : 'border-line bg-card hover:border-line-strong hover:bg-card-hover',
      )}
    >
      <span className="flex w-full items-start justify-between">
        <span className={classes('grid size-9 place-items-center rounded-control', ACCENTS[bundle.accent])}>
          <Icon size={16} strokeWidth={1.75} aria-hidden />
        </span>
        <span className="text-[12px] text-text-2 leading-[18px]">{countOf(bundle.concepts.length, 'concept')}</span>
      </span>
      <span className="mt-3 font-semibold">{bundle.name}</span>
      <span className="type-small mt-0.5 text-text-2">{bundle.blurb}</span>
      <span
        className={classes(
          'type-small mt-auto flex items-center gap-1.5 pt-3 font-medium',
          isAdded ? 'text-accent' : 'text-text-2',
        )}
      >
        <Mark size={14} strokeWidth={2} aria-hidden />
        {isAdded ? 'Bundle added' : 'Add bundle'}
      </span>
    </button>
  );
}
