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
import { isWantedPlayer, type ListedPlayer, wholePct } from '../playersList';

type PlayerCaseCardProps = {
  player: ListedPlayer;
  /** Its place in the list, which also gives the file its number. */
  caseIndex: number;
  isTabStop: boolean;
  onOpen: (name: string) => void;
  onReached: (key: string) => void;
};

const FIRST_CASE = 2800;

/** An opponent's file as it lies among the others. */
export const PlayerCaseCard = memo(({ player, caseIndex, isTabStop, onOpen, onReached }: PlayerCaseCardProps) => {
  const { stats, archetype, bbPer100 } = player;
  const name = stats.player_name;
  return (
    // biome-ignore lint/a11y/useSemanticElements: the rows of cards lie where they are drawn
    <div role="listitem">
      <button
        type="button"
        tabIndex={isTabStop ? 0 : -1}
        onFocus={() => onReached(player.key)}
        onClick={() => onOpen(name)}
        className="block w-full rounded-lg bg-paper text-left text-ink shadow-[0_8px_24px_rgb(0_0_0/35%)] transition hover:scale-[1.015] active:scale-[0.985]"
      >
        <span
          className="flex items-center justify-between rounded-t-lg px-2.5 py-1 font-mono text-[10px] text-paper tracking-[0.06em]"
          style={{ background: FRAME_BLACK }}
        >
          № PS-{FIRST_CASE + caseIndex}
          <span className="rounded-sm px-1.5 font-bold uppercase" style={archetypeChipColors(archetype)}>
            {archetype ?? 'Unknown'}
          </span>
        </span>
        <span className="relative block aspect-[11/8] overflow-hidden [clip-path:polygon(0_0,calc(100%-18px)_0,100%_18px,100%_100%,0_100%)]">
          <PlayerFace name={name} className="size-full" />
          <HeightRules />
          <HeightChartStrip />
          {isWantedPlayer(player) && <CaseStamp text="WANTED" color={CASE_INK.red} angle={-9} right={10} bottom={14} />}
        </span>
        <span className="block px-3 pt-2 pb-3">
          <span className="block truncate font-bold text-[14px]" title={name}>
            {name}
          </span>
          <span className="flex items-baseline justify-between">
            <CaseRate bbPer100={bbPer100} className="text-[16px]" />
            <span className="text-[11px] text-ink-2 tabular-nums">{stats.total_hands.toLocaleString()}h</span>
          </span>
          <span className="mt-2 grid grid-cols-3 border-ink/20 border-t border-dashed pt-2 text-center">
            <Share label="VPIP" pct={stats.vpip_pct} />
            <Share label="PFR" pct={stats.pfr_pct} />
            <Share label="WTSD" pct={stats.wtsd_pct} />
          </span>
        </span>
      </button>
    </div>
  );
});

const Share = ({ label, pct }: { label: string; pct: number | null }) => (
  <span>
    <span className="block font-mono text-[9px] text-ink-2 tracking-[0.08em]">{label}</span>
    <span className="block font-bold text-[13px] tabular-nums">{wholePct(pct)}</span>
  </span>
);
