import { ArrowRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { useNavigate } from 'react-router';
import { DEFAULT_TIME_WINDOW, HERO_TIME_WINDOWS } from '../../../insights/hero/timeWindows';
import { classifyArchetype } from '../../../insights/opponents/archetype';
import { PlayerFace } from '../../avatars/PlayerFace';
import { CaseRate, HeightRules } from '../../caseFiles';
import { CashOutNote } from '../../sessions/CashOutNote';
import { wholePct } from '../playersList';
import { type HeroFile, useHeroLeaks } from './useHeroFile';

/** What the others could read about the hero. */
export function HeroCaseFile({ stats, hasCashOuts }: HeroFile) {
  const names = stats.screen_names.length;
  const figures = [
    { label: 'VPIP', pct: stats.vpip_pct },
    { label: 'PFR', pct: stats.pfr_pct },
    { label: '3-bet', pct: stats.three_bet_pct },
    { label: 'WTSD', pct: stats.wtsd_pct },
  ];
  return (
    <section
      aria-label="Your file"
      className="mt-5 flex overflow-hidden rounded-card bg-paper text-ink low:mt-2 low:text-[13px]"
    >
      <div className="relative w-1/3 max-w-[220px] shrink-0 low:max-w-[88px]">
        <PlayerFace name={stats.player_name} className="absolute inset-0" />
        <HeightRules />
      </div>
      <div className="min-w-0 flex-1 px-6 py-5 low:px-4 low:py-2">
        <p className="type-caption text-ink-2 low:hidden">Your file · hero</p>
        <div className="flex flex-wrap items-center gap-x-4 gap-y-1">
          <h2 className="font-extrabold text-[28px] leading-9 tracking-[-0.02em] low:text-[18px] low:leading-6">You</h2>
          <Chip>{classifyArchetype(stats).archetype ?? 'Unclassified'}</Chip>
          <Chip>{`${names} ${names === 1 ? 'screen name' : 'screen names'}`}</Chip>
          <Chip>{stats.total_hands.toLocaleString()} hands</Chip>
        </div>
        <div className="mt-4 flex flex-wrap items-end gap-x-8 gap-y-3 low:mt-1 low:gap-x-5">
          <CaseRate bbPer100={stats.bb_per_100 ?? 0} className="text-[34px] leading-9 low:text-[20px] low:leading-6" />
          {figures.map(({ label, pct }) => (
            <p key={label} className="low:flex low:items-baseline low:gap-1.5">
              <span className="block font-bold text-[22px] leading-7 tabular-nums low:text-[15px]">
                {wholePct(pct)}
              </span>
              <span className="font-mono text-[10px] text-ink-2 uppercase tracking-[0.08em]">{label}</span>
            </p>
          ))}
          {hasCashOuts && <CashOutNote tone="paper" />}
        </div>
        <HeroLeaks />
      </div>
    </section>
  );
}

const PLACES = ['Top leak', 'Leak 2', 'Leak 3'];

/** What costs him most, and the way to all of it. In a low window only the way. */
function HeroLeaks() {
  const leaks = useHeroLeaks();
  const navigate = useNavigate();
  const since = HERO_TIME_WINDOWS[DEFAULT_TIME_WINDOW]!.label.toLowerCase();
  return (
    <div className="mt-4 flex items-end justify-between gap-6 low:mt-1 low:justify-end">
      <div className="min-h-14 min-w-0 flex-1 low:hidden">
        {leaks?.length === 0 && <p className="text-[13px] text-ink-2">No leaks flagged in the {since}.</p>}
        <ol className="grid grid-cols-3 gap-3">
          {(leaks ?? PLACES).map((leak, index) => (
            <li
              key={PLACES[index]}
              className={`rounded border border-ink/15 px-3 py-2 ${leaks ? '' : 'animate-loading text-transparent'}`}
            >
              <p className="font-mono text-[10px] uppercase tracking-[0.06em] opacity-70">{PLACES[index]}</p>
              <p className="truncate font-bold text-[13px]" title={leak}>
                {leak}
              </p>
            </li>
          ))}
        </ol>
      </div>
      <button
        type="button"
        onClick={() => navigate('/leaks')}
        className="flex h-9 shrink-0 items-center gap-2 rounded border border-ink/35 px-3 font-medium text-[13px] transition hover:bg-ink/8 low:h-7"
      >
        Open my profile and leaks
        <ArrowRight size={15} strokeWidth={1.75} aria-hidden />
      </button>
    </div>
  );
}

const Chip = ({ children }: { children: ReactNode }) => (
  <span className="rounded border border-ink/25 px-2 py-0.5 font-mono text-[11px] text-ink-2 uppercase">
    {children}
  </span>
);
