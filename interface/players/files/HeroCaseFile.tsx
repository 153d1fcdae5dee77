/*
 * Draws the hero's own file: his rates, and under them the leaks that cost him most. One sheet
 * serves both the known file and its loading shape, so the two have the same layout. The known one
 * spreads the loaded file into the sheet and gets the leaks from a hook of its own, so they can
 * arrive after the rates; the loading one passes empty stats and no leaks. Until the leaks are
 * there, their boxes hold the room.
 */
import { ArrowRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { useNavigate } from 'react-router';
import { DEFAULT_TIME_WINDOW, HANDS_FOR_LEAKS, HERO_TIME_WINDOWS } from '../../../insights/hero/timeWindows';
import { classifyArchetype } from '../../../insights/opponents/archetype';
import { countOf } from '../../../words/forms';
import { PlayerFace } from '../../avatars/PlayerFace';
import { CaseRate, HeightRules } from '../../caseFiles';
import { LoadingShape } from '../../pieces/LoadingShape';
import { CashOutNote } from '../../sessions/CashOutNote';
import { ratedText } from '../../sessions/counted';
import { wholePct } from '../playersList';
import { type HeroFile, type HeroLeaks, useHeroLeaks } from './useHeroFile';

/** What the others could read about the hero. */
export const HeroCaseFile = (file: HeroFile) => <Sheet {...file} found={useHeroLeaks()} />;

/** Its shape, before anything is known of him. */
export const ComingHeroCaseFile = () => (
  <LoadingShape className="rounded-card!">
    <Sheet stats={NOBODY} hasCashOuts={false} found={null} />
  </LoadingShape>
);

/**
 * Stats that give the loading shape its usual lines. The single screen name makes that chip count
 * one, and equal hand counts (0 and 0) keep the note about rated hands away. `satisfies` checks
 * the object against the sheet's needs, so a figure added there has to be added here too.
 */
const NOBODY = {
  player_name: '',
  screen_names: [''],
  total_hands: 0,
  rated_hands: 0,
  rated_game: 'cash',
  bb_per_100: null,
  vpip_pct: null,
  pfr_pct: null,
  three_bet_pct: null,
  wtsd_pct: null,
} satisfies SheetProps['stats'];

/**
 * Narrowed to the fields that the sheet reads, so that the loading shape needn't make up a whole
 * stats record.
 */
type SheetProps = Omit<HeroFile, 'stats'> & {
  stats: Pick<
    HeroFile['stats'],
    | 'player_name'
    | 'screen_names'
    | 'total_hands'
    | 'rated_hands'
    | 'rated_game'
    | 'bb_per_100'
    | 'vpip_pct'
    | 'pfr_pct'
    | 'three_bet_pct'
    | 'wtsd_pct'
  >;
  /**
   * Null means that the leaks aren't known yet; an empty `leaks` inside it means that none were
   * found.
   */
  found: HeroLeaks | null;
};

function Sheet({ stats, hasCashOuts, found }: SheetProps) {
  const navigate = useNavigate();
  const figures = [
    { label: 'VPIP', pct: stats.vpip_pct },
    { label: 'PFR', pct: stats.pfr_pct },
    { label: '3-bet', pct: stats.three_bet_pct },
    { label: 'WTSD', pct: stats.wtsd_pct },
  ];
  // An unknown winrate is shown as 0, and the rate is coloured only when the rated game is cash.
  // The note below it appears only if some hands weren't rated: 900 of 1,000 brings it up, 1,000
  // of 1,000 leaves its line empty. The line has a fixed height, so the row looks the same either
  // way.
  return (
    <section aria-label="Your file" className="flex overflow-hidden rounded-card bg-paper text-ink">
      <div className="relative w-[16%] max-w-[200px] shrink-0">
        <PlayerFace name={stats.player_name} className="absolute inset-0" />
        <HeightRules />
      </div>
      <div className="min-w-0 flex-1 px-6 py-4">
        <div className="flex items-start justify-between gap-4">
          <div>
            <p className="type-caption text-ink-2">Your file · hero</p>
            <div className="flex flex-wrap items-center gap-x-4 gap-y-1">
              <h2 className="font-extrabold text-[26px] leading-8 tracking-[-0.02em]">You</h2>
              <Chip>{classifyArchetype(stats).archetype ?? 'Unclassified'}</Chip>
              <Chip>{countOf(stats.screen_names.length, 'screen name')}</Chip>
              <Chip>{countOf(stats.total_hands, 'hand')}</Chip>
            </div>
          </div>
          <button
            type="button"
            onClick={() => navigate('/leaks')}
            className="flex h-9 shrink-0 items-center gap-2 rounded border border-ink/35 px-3 font-medium text-[13px] transition hover:bg-ink/8"
          >
            Open my profile and leaks
            <ArrowRight size={15} strokeWidth={1.75} aria-hidden />
          </button>
        </div>
        <div className="mt-2 flex flex-wrap items-end gap-x-8 gap-y-2">
          <p>
            <CaseRate
              bbPer100={stats.bb_per_100 ?? 0}
              isColored={stats.rated_game === 'cash'}
              className="text-[32px] leading-9"
            />
            <span className="block h-4 font-mono text-[11px] text-ink-2 leading-4">
              {stats.rated_hands < stats.total_hands && ratedText(stats)}
            </span>
          </p>
          {figures.map(({ label, pct }) => (
            <p key={label}>
              <span className="block font-bold text-[20px] leading-6 tabular-nums">{wholePct(pct)}</span>
              <span className="block font-mono text-[11px] text-ink-2 uppercase leading-4 tracking-[0.08em]">
                {label}
              </span>
            </p>
          ))}
          {hasCashOuts && <CashOutNote tone="paper" />}
        </div>
        <FoundLeaks found={found} />
      </div>
    </section>
  );
}

// All other figures of his file are of all time.
const { label: SINCE, short: SHORT_SINCE } = HERO_TIME_WINDOWS[DEFAULT_TIME_WINDOW]!;
/**
 * Each label is a box's heading, its key and, while loading, its hidden filler text. As the key
 * stays the same, a pulsing box turns into the filled one instead of being replaced. There are
 * labels for three leaks, so no more than three may come in.
 */
const PLACES = [`Top leak · ${SHORT_SINCE}`, `Leak 2 · ${SHORT_SINCE}`, `Leak 3 · ${SHORT_SINCE}`];

/** What costs him most. Their room is there before they are. */
function FoundLeaks({ found }: Pick<SheetProps, 'found'>) {
  // With nothing found yet `leaks` is null: the sentence stays away and three pulsing boxes are
  // drawn from the labels. An empty array brings the sentence and no boxes, while two leaks fill
  // two of the three columns. The minimum height equals that of a box, so the sheet doesn't shrink
  // when the sentence takes their place.
  const { leaks, hands } = found ?? { leaks: null, hands: 0 };
  // Tells a hero with too few hands from one without flagged leaks. A count that equals the
  // threshold is enough. The text is also worked out while loading, with 0 hands, but isn't shown
  // then.
  const nothing = hands < HANDS_FOR_LEAKS ? 'Not enough hands to find leaks' : 'No leaks flagged';
  return (
    <div className="mt-3 min-h-[70px]">
      {leaks?.length === 0 && (
        <p className="text-[13px] text-ink-2">
          {nothing} in the {SINCE.toLowerCase()}.
        </p>
      )}
      <ol className="grid grid-cols-3 gap-3">
        {(leaks ?? PLACES).map((leak, index) => (
          <li
            key={PLACES[index]}
            className={`h-[70px] rounded border border-ink/15 px-3 py-2 ${leaks ? '' : 'animate-loading text-transparent'}`}
          >
            <p className="font-mono text-[11px] uppercase leading-4 tracking-[0.06em] opacity-70">{PLACES[index]}</p>
            <p className="line-clamp-2 font-bold text-[13px] leading-[18px]" title={leak}>
              {leak}
            </p>
          </li>
        ))}
      </ol>
    </div>
  );
}

const Chip = ({ children }: { children: ReactNode }) => (
  <span className="rounded border border-ink/25 px-2 py-0.5 font-mono text-[11px] text-ink-2 uppercase">
    {children}
  </span>
);
