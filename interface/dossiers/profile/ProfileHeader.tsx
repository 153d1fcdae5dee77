/*
 * Presents who the player is and his main figures, once in full and once as a slim bar for when
 * the full header is gone. The hook at the end links the two: its watch callback goes on the
 * header as a ref, and its isOut flag tells the bar whether to show. Both views share the
 * archetype badge and the win and loss colours.
 */
import { type Ref, useEffect, useState } from 'react';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import type { classifyArchetype } from '../../../insights/opponents/archetype';
import { countOf } from '../../../words/forms';
import { PlayerFace } from '../../avatars/PlayerFace';
import { isWinning, signedRate } from '../../caseFiles';
import { classes } from '../../look/classes';
import { localDate } from '../../opponents/seenDates';
import { type RoomShare, roomsText } from '../roomShares';
import type { ProfileFigure } from './profileFigures';

/**
 * Taken from the classifier's return type, so a change there reaches these props without a second
 * edit.
 */
type ArchetypeResult = ReturnType<typeof classifyArchetype>;
type ProfileHeaderProps = { playerName: string; player: PlayerStatsRow; type: ArchetypeResult };

/**
 * An archetype without an entry here is drawn in the badge's grey.
 */
const BADGE_COLORS: Record<string, string> = { Fish: '#EE7B30', TAG: '#8FE4A9', LAG: '#FBA566', Shark: '#D3CFC7' };
const TONES = { good: 'text-[#19A84E]', bad: 'text-[#E8503B]' };

const ArchetypeBadge = ({ archetype }: { archetype: string }) => (
  <span
    className="inline-flex items-center gap-1.5 font-semibold text-[11px] uppercase tracking-[0.08em]"
    style={{ color: BADGE_COLORS[archetype] ?? '#A8A39A' }}
  >
    <span className="size-1.5 rounded-full bg-current" aria-hidden />
    {archetype}
  </span>
);

/**
 * The ref sits on the header element and not on the figures below it, so the sticky bar comes in
 * as soon as name and face have left the view.
 */
export function ProfileHeader({
  playerName,
  player,
  type,
  rooms,
  figures,
  ref,
}: ProfileHeaderProps & { rooms: RoomShare[]; figures: ProfileFigure[]; ref: Ref<HTMLElement> }) {
  // Without a first date the whole span is left out. With a first but no last date it ends in
  // "now".
  const { first_seen: first, last_seen: last } = player;
  return (
    <>
      <header ref={ref} className="flex items-center gap-6">
        <PlayerFace name={playerName} className="size-[88px] rounded-full" />
        <div className="min-w-0">
          <h2 className="type-heading truncate" title={playerName}>
            {playerName}
          </h2>
          {type.archetype && (
            <p className="type-small mt-1 flex flex-wrap items-center gap-x-3 text-text-2">
              <ArchetypeBadge archetype={type.archetype} />
              {type.description}
            </p>
          )}
          <p className="type-small mt-1 text-text-2">
            {countOf(player.total_hands, 'hand')}
            {first && ` · ${localDate(first)} — ${last ? localDate(last) : 'now'}`}
          </p>
          <p className="type-small text-text-2">{roomsText(rooms)}</p>
        </div>
      </header>
      <dl className="mt-6 grid grid-cols-5 gap-4 border-line border-y py-4 max-md:gap-2">
        {figures.map(({ label, value, suffix, trend, tone }) => (
          <div key={label} className="min-w-0">
            <dt className="type-caption truncate text-text-2">{label}</dt>
            <dd
              className={classes(
                'font-mono font-semibold text-[26px] leading-9 tabular-nums max-md:text-[19px]',
                tone && TONES[tone],
              )}
            >
              {value}
              {suffix && <span className="ml-0.5 text-[14px] text-text-3 leading-none">{suffix}</span>}
            </dd>
            <dd className="text-[11px] text-text-2 leading-4">{trend}</dd>
          </div>
        ))}
      </dl>
    </>
  );
}

/** Takes the place of the header once that is scrolled away. */
export function StickyHeader({ playerName, player, type, isShown }: ProfileHeaderProps & { isShown: boolean }) {
  // A missing rate counts as 0 for both the number and its colour.
  const rate = player.bb_per_100 ?? 0;
  // Only a missing figure becomes a dash; a real 0 is shown as 0.
  const whole = (pct: number | null) => pct?.toFixed(0) ?? '—';
  // Zero height keeps the bar from pushing the page down, as its content overflows the box. It
  // stays mounted while hidden so that it can slide, and inert keeps it out of focus and the
  // accessibility tree meanwhile.
  return (
    <div className="sticky top-0 z-10 h-0" inert={!isShown}>
      <p
        className={classes(
          'type-small flex items-center gap-3 border-line border-b bg-ground px-8 py-2 transition duration-200 max-md:px-5',
          !isShown && '-translate-y-full opacity-0',
        )}
      >
        <PlayerFace name={playerName} className="size-8 rounded-full" />
        <b className="min-w-0 truncate">{playerName}</b>
        {type.archetype && <ArchetypeBadge archetype={type.archetype} />}
        <span className="font-mono">
          {whole(player.vpip_pct)}/{whole(player.pfr_pct)}/
          <span className="text-accent">{whole(player.three_bet_pct)}</span>
        </span>
        <span className={classes('font-mono', isWinning(rate) ? TONES.good : TONES.bad)}>{signedRate(rate)}</span>
        <span className="text-text-2 max-md:hidden">{countOf(player.total_hands, 'hand')}</span>
      </p>
    </div>
  );
}

/** Whether an element is scrolled out of view. */
export function useIsOutOfView() {
  // Held in state, not in a ref object, so that attaching the element triggers a render and the
  // effect below can start observing it.
  const [element, setElement] = useState<HTMLElement | null>(null);
  const [isOut, setIsOut] = useState(false);
  useEffect(() => {
    if (!element) return;
    // Reports once when observing starts and again on each crossing, so the flag is right even
    // before any scrolling. With the default threshold, the element counts as out only when no
    // part of it is visible.
    const observer = new IntersectionObserver(([entry]) => setIsOut(!entry!.isIntersecting));
    observer.observe(element);
    return () => observer.disconnect();
  }, [element]);
  // The state setter serves as the ref callback. Its identity is stable, so React doesn't detach
  // and reattach it on every render.
  return { isOut, watch: setElement };
}
