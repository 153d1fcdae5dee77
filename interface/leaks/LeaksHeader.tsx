/*
 * Draws the top of the hero's file and keeps no state of its own. Two spans of time meet here: the
 * archetype and the win rate come from `player` and cover all time, while `hands` and `sinceMs`
 * follow the chosen window. A press in the time toggle goes up through `setWindowIndex`, and the
 * owner hands down new props.
 */
import type { HeroPlayerStats } from '../../bridge/requests';
import { HERO_TIME_WINDOWS } from '../../insights/hero/timeWindows';
import type { classifyArchetype } from '../../insights/opponents/archetype';
import { PlayerFace } from '../avatars/PlayerFace';
import { HeightRules, isWinning, signedRate } from '../caseFiles';
import { caseNumberOf } from '../dossiers/case/caseNumber';
import { classes } from '../look/classes';
import { chooseByArrows } from '../pieces/chooseByArrows';
import { countedText } from '../sessions/counted';

type LeaksHeaderProps = {
  /**
   * Null while no figures are known. The header then still draws, with the name "Hero" and a dash
   * for the rate.
   */
  player: HeroPlayerStats | null;
  type: ReturnType<typeof classifyArchetype> | null;
  /** In the chosen time. */
  hands: number;
  /** The first day of the chosen time. Null for all time. */
  sinceMs: number | null;
  /**
   * Inside `LeaksHeader` this name hides the browser's global `window`, so the bridge can't be
   * reached from there.
   */
  window: TimeWindow;
};
/**
 * `windowIndex` is a position in `HERO_TIME_WINDOWS`, so the order of that list gives the number
 * its meaning.
 */
type TimeWindow = { windowIndex: number; setWindowIndex: (index: number) => void };

export function LeaksHeader({ player, type, hands, sinceMs, window }: LeaksHeaderProps) {
  // `||` and not `??`, so that an empty name becomes "Hero" too. Face, case number and title must
  // all get this same value.
  const name = player?.player_name || 'Hero';
  // A rate of 0 is a real result and survives `??`; only a missing one becomes the dash. Below, a
  // missing rate and that of a player rated by `mtt` stay neutral in colour, and others turn green
  // or red.
  const rate = player?.bb_per_100 ?? null;
  return (
    <header className="flex flex-wrap items-end gap-x-6 gap-y-4">
      <div className="relative size-[120px] shrink-0 overflow-hidden rounded border border-ink/25 low:size-20">
        <PlayerFace name={name} className="size-full" />
        <HeightRules />
      </div>
      <div className="min-w-0 flex-1 basis-64">
        <p className="font-mono text-[12px] text-ink-2">
          Case No. <b className="text-ink">{caseNumberOf(name)}</b>
        </p>
        <h1 className="truncate font-extrabold text-[34px] leading-10 tracking-[-0.02em] low:text-[26px] low:leading-8">
          {name}
        </h1>
        <p className="mt-1 flex flex-wrap items-center gap-x-3 gap-y-1 text-[12px] text-ink-2">
          <span className="rounded-sm bg-ink px-2 py-0.5 font-bold text-[11px] text-paper uppercase">
            {type?.archetype ?? 'Unclassified'}
          </span>
          <span>{countedText({ hands, sinceMs })}</span>
          {type?.description && <b className="text-stamp">{type.description}</b>}
        </p>
      </div>
      <div className="max-lg:flex max-lg:w-full max-lg:items-end max-lg:gap-2 lg:pt-12 lg:text-right">
        <p
          className={classes(
            'font-extrabold text-[40px] leading-10 tabular-nums low:text-[28px] low:leading-8',
            rate === null || player?.rated_game === 'mtt'
              ? 'text-ink-2'
              : isWinning(rate)
                ? 'text-green-ink'
                : 'text-stamp',
          )}
        >
          {rate === null ? '—' : signedRate(rate)}
        </p>
        <p className="font-mono text-[11px] text-ink-2 uppercase tracking-[0.08em]">
          bb / 100{sinceMs !== null && ' · all time'}
        </p>
        <TimeWindowToggle {...window} />
      </div>
    </header>
  );
}

/**
 * Only the chosen button has `tabIndex` 0, so Tab enters the group once and the arrow keys, heard
 * on the container, do the rest. The labels serve as keys and must differ from one another.
 */
const TimeWindowToggle = ({ windowIndex, setWindowIndex }: TimeWindow) => (
  <div
    role="radiogroup"
    aria-label="Time"
    onKeyDown={chooseByArrows}
    className="flex gap-1 max-lg:ml-auto lg:mt-2 lg:justify-end"
  >
    {HERO_TIME_WINDOWS.map(({ label }, index) => (
      // biome-ignore lint/a11y/useSemanticElements: buttons on paper
      <button
        key={label}
        type="button"
        role="radio"
        aria-checked={index === windowIndex}
        tabIndex={index === windowIndex ? 0 : -1}
        onClick={() => setWindowIndex(index)}
        className={classes(
          'h-8 rounded-full border border-ink/25 px-3 text-[12px] transition',
          index === windowIndex ? 'bg-ink text-paper' : 'hover:bg-ink/8',
        )}
      >
        {label}
      </button>
    ))}
  </div>
);
