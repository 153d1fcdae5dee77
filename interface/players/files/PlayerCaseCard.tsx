/*
 * Draws one opponent as a card that is a single button: header, face, name, winrate and three
 * shares. The list around it decides which card Tab stops at, and the card reports back when it
 * gets focus or is pressed. It is memoized, so scrolling redraws only cards whose props changed;
 * that works as long as the callbacks and the player object keep their identity.
 */
import { memo } from 'react';
import { PlayerFace } from '../../avatars/PlayerFace';
import {
  archetypeChipColors,
  CASE_INK,
  CaseRate,
  CaseStamp,
  FRAME_BLACK,
  HeightChartStrip,
  HeightRules,
} from '../../caseFiles';
import { isWantedPlayer, type ListedPlayer, WANTED_NOTE, wholePct } from '../playersList';

type PlayerCaseCardProps = {
  player: ListedPlayer;
  /** Its place in the shown list, from 0. */
  place: number;
  /**
   * The list sets this for one card alone. The others get a tab index of -1: Tab passes them by,
   * but a press or a script can still focus them.
   */
  isTabStop: boolean;
  /**
   * Gets the player's name, unlike `onReached`, which gets the list key. The two aren't
   * interchangeable.
   */
  onOpen: (name: string) => void;
  /**
   * Called whenever the button gets focus, however that came about, so that the list's stop for
   * Tab moves along.
   */
  onReached: (key: string) => void;
};

/**
 * The printed number is this plus the card's place: the first card reads PS-2800, the 48th
 * PS-2847. It belongs to the place and not to the player, so it changes with the order and the
 * filters.
 */
const FIRST_NUMBER = 2800;

/** An opponent's file as it lies among the others. */
export const PlayerCaseCard = memo(({ player, place, isTabStop, onOpen, onReached }: PlayerCaseCardProps) => {
  // The archetype may be missing; the chip then reads "Unknown". In a low window the card is 120
  // pixels high, 24 for the header and 96 for the face beside the text. The rows around it are
  // placed by a computed height and not a measured one, so a change to the card's height has to be
  // matched in `cardGrid`.
  const { stats, room, archetype, bbPer100 } = player;
  const name = stats.player_name;
  return (
    // biome-ignore lint/a11y/useSemanticElements: the rows of cards lie where they are drawn
    <div role="listitem">
      <button
        type="button"
        tabIndex={isTabStop ? 0 : -1}
        onFocus={() => onReached(player.key)}
        onClick={() => onOpen(name)}
        className="block w-full rounded-lg bg-paper text-left text-ink shadow-[0_8px_24px_rgb(0_0_0/35%)] transition hover:scale-[1.015] active:scale-[0.985] low:grid low:h-[120px] low:grid-cols-[88px_minmax(0,1fr)] low:grid-rows-[24px_1fr]"
      >
        <span
          className="flex h-6 items-center justify-between gap-1 whitespace-nowrap rounded-t-lg px-2 font-mono text-[11px] text-paper low:col-span-2"
          style={{ background: FRAME_BLACK }}
        >
          <span className="truncate">№ PS-{FIRST_NUMBER + place}</span>
          <span className="rounded-sm px-1.5 font-bold uppercase leading-4" style={archetypeChipColors(archetype)}>
            {archetype ?? 'Unknown'}
          </span>
        </span>
        <span className="relative block aspect-[11/8] overflow-hidden [clip-path:polygon(0_0,calc(100%-18px)_0,100%_18px,100%_100%,0_100%)] low:aspect-auto low:rounded-bl-lg low:[clip-path:none]">
          <PlayerFace name={name} className="size-full" />
          <HeightRules />
          <span className="low:hidden">
            <HeightChartStrip />
          </span>
          {isWantedPlayer(player) && (
            <span className="absolute inset-0 low:origin-bottom-right low:scale-75" title={WANTED_NOTE}>
              <CaseStamp text="WANTED" color={CASE_INK.red} angle={-9} right={10} bottom={14} />
            </span>
          )}
        </span>
        <span className="block px-3 pt-2 pb-3 low:py-1.5">
          <span className="block truncate font-bold text-[14px] leading-5 low:leading-[18px]" title={name}>
            {name}
          </span>
          <span className="flex justify-between gap-2 text-[11px] text-ink-2 leading-4">
            <span className="truncate">{room}</span>
            <span className="shrink-0 tabular-nums">{stats.total_hands.toLocaleString()}h</span>
          </span>
          <CaseRate bbPer100={bbPer100} className="block text-[16px] leading-6 low:text-[14px] low:leading-5" />
          <span className="mt-1.5 grid grid-cols-3 border-ink/20 border-t border-dashed pt-1.5 text-center low:mt-0 low:border-0 low:pt-0 low:text-left">
            <Share label="VPIP" pct={stats.vpip_pct} />
            <Share label="PFR" pct={stats.pfr_pct} />
            <Share label="WTSD" pct={stats.wtsd_pct} />
          </span>
        </span>
      </button>
    </div>
  );
});

/**
 * A share may be null, and its wording is then left to `wholePct`.
 */
const Share = ({ label, pct }: { label: string; pct: number | null }) => (
  <span>
    <span className="block font-mono text-[11px] text-ink-2 leading-4 low:leading-[14px]">{label}</span>
    <span className="block font-bold text-[13px] leading-5 tabular-nums low:leading-4">{wholePct(pct)}</span>
  </span>
);
