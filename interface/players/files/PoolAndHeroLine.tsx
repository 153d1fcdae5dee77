/*
 * Fits the summary, the hero's winrate and the link to the field manual into a single line. The
 * figures come from the same function as the strip of the taller layout, and the hero's full file
 * is the same component, opened here in a dialog. Only whether that dialog is open is kept as
 * state.
 */
import { ArrowRight, FileUser } from 'lucide-react';
import { useMemo, useState } from 'react';
import { Link } from 'react-router';
import { signedRate } from '../../caseFiles';
import { useHasScreen } from '../../kit';
import { Button } from '../../pieces/Button';
import { Dialog } from '../../pieces/Dialog';
import type { ListedPlayer } from '../playersList';
import { FIELD_MANUAL } from './FieldManualBanner';
import { HeroCaseFile } from './HeroCaseFile';
import { poolFigures } from './PlayersSummaryStrip';
import type { HeroFile } from './useHeroFile';

/**
 * `hero` may be null; then neither the button nor the dialog's content is drawn, and the figures
 * stand alone.
 */
type PoolAndHeroLineProps = { players: ListedPlayer[]; hero: HeroFile | null };

/** What stands above the opponents, in the one line that a low window has for it. The hero's file lies behind a press. */
export function PoolAndHeroLine({ players, hero }: PoolAndHeroLineProps) {
  // Without opponents there are no figures at all, rather than a row of zeros. The empty list
  // still takes up the free width, which keeps the button and the link at the right.
  const figures = useMemo(() => (players.length > 0 ? poolFigures(players) : []), [players]);
  const [isOpen, setIsOpen] = useState(false);
  // Asked by the bare path, as in the banner, so both layouts offer the manual under the same
  // condition.
  const hasManual = useHasScreen()('/field-manual');
  return (
    <div className="type-small flex h-9 items-center gap-4 whitespace-nowrap text-text-2">
      {/* What doesn't fit wraps, and is cut off whole. */}
      <dl className="flex h-5 min-w-0 flex-1 flex-wrap gap-x-4 overflow-hidden">
        {figures.map(({ label, value, note }) => (
          <div key={label} title={note} className="flex flex-row-reverse gap-1.5">
            <dt className="first-letter:lowercase">{label}</dt>
            <dd className="font-bold text-text tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
      {hero && (
        <Button icon={FileUser} className="h-8! px-3!" title="Open your file" onClick={() => setIsOpen(true)}>
          You {signedRate(hero.stats.bb_per_100 ?? 0)}
        </Button>
      )}
      {hasManual && (
        <Link to={FIELD_MANUAL} className="flex h-8 items-center gap-1.5 font-semibold text-accent">
          Field Manual
          <ArrowRight size={14} strokeWidth={2} aria-hidden />
        </Link>
      )}
      <Dialog isOpen={isOpen} onClose={() => setIsOpen(false)} title="Your file" className="max-w-[760px]">
        {hero && <HeroCaseFile {...hero} />}
      </Dialog>
    </div>
  );
}
