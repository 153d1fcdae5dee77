/*
 * Heads the paper file with the face, the case number, the archetype, when and where the opponent
 * was seen, and his win rate. Below the rate stands what the user won or lost in the pots they
 * shared. The two results are seen from opposite sides: the large rate is the opponent's, the
 * small line is the user's.
 */
import type { HeadToHeadResults } from '../../../bridge/requests';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { shownSign } from '../../../figures/rounding';
import type { classifyArchetype } from '../../../insights/opponents/archetype';
import { countOf } from '../../../words/forms';
import { PlayerFace } from '../../avatars/PlayerFace';
import { archetypeChipColors, HeightRules, isWinning, signedRate } from '../../caseFiles';
import { formatNumber } from '../../kit/figures';
import { caseDate } from '../../opponents/seenDates';
import { type RoomShare, roomsText } from '../roomShares';
import { caseNumberOf } from './caseNumber';

type DossierHeaderProps = {
  playerName: string;
  player: PlayerStatsRow;
  rooms: RoomShare[];
  headToHead: HeadToHeadResults | null;
  /**
   * Its archetype may be missing, in which case the chip reads Unknown.
   */
  type: ReturnType<typeof classifyArchetype>;
};

/**
 * Green for ahead and stamp red for behind, from the view of whoever the figure belongs to.
 */
const toneOf = (isAhead: boolean) => (isAhead ? 'text-green-ink' : 'text-stamp');

export function DossierHeader({ playerName, player, rooms, headToHead, type }: DossierHeaderProps) {
  // A missing rate is shown as zero rather than left out.
  const rate = player.bb_per_100 ?? 0;
  // The bridge gives hundredths of a big blind: 1250 becomes 12.5. Without head-to-head results
  // this is 0, but the line that uses it is then not drawn.
  const yourBb = (headToHead?.hero_result_bb_x100 ?? 0) / 100;
  // Takes the sign at 0 decimals, the same precision as the figure printed below, so that word and
  // number agree. A result shown as zero counts as won.
  const isAhead = shownSign(yourBb, 0) >= 0;
  // The amount is printed without its sign because the word before it already says won or lost.
  // The whole line needs at least one shared hand.
  return (
    <header className="flex items-end gap-6 max-md:gap-4">
      <div className="relative size-[140px] shrink-0 overflow-hidden rounded border border-ink/25 max-md:size-24">
        <PlayerFace name={playerName} className="size-full" />
        <HeightRules />
      </div>
      <div className="min-w-0 flex-1">
        <p className="font-mono text-[12px] text-ink-2">
          Case No. <b className="text-ink">{caseNumberOf(playerName)}</b>
        </p>
        <h2
          className="truncate font-extrabold text-[34px] leading-10 tracking-[-0.02em] max-md:text-[24px]"
          title={playerName}
        >
          {playerName}
        </h2>
        <p className="mt-1 flex flex-wrap items-center gap-x-3 gap-y-1 text-[12px] text-ink-2">
          <span
            className="rounded-sm px-2 py-0.5 font-bold text-[11px] uppercase"
            style={archetypeChipColors(type.archetype)}
          >
            {type.archetype ?? 'Unknown'}
          </span>
          <span>{countOf(player.total_hands, 'hand')}</span>
          {player.first_seen && <span>{seenText(player.first_seen, player.last_seen)}</span>}
          {type.description && <b className="text-stamp">{type.description}</b>}
        </p>
        <p className="mt-1 text-[12px] text-ink-2 leading-4">{roomsText(rooms)}</p>
      </div>
      <div className="shrink-0 text-right">
        <p
          className={`font-extrabold text-[40px] leading-10 tabular-nums max-md:text-[26px] ${toneOf(isWinning(rate))}`}
        >
          {signedRate(rate)}
        </p>
        <p className="font-mono text-[11px] text-ink-2 uppercase tracking-[0.08em]">bb / 100</p>
        {headToHead && headToHead.hands_played > 0 && (
          <p className="mt-1 text-[12px] text-ink-2">
            you {isAhead ? 'won' : 'lost'} <b className={toneOf(isAhead)}>{formatNumber(Math.abs(yourBb), 0)}bb</b> in{' '}
            {countOf(headToHead.hands_played, 'pot')}
          </p>
        )}
      </div>
    </header>
  );
}

function seenText(first: string, last: string | null): string {
  // The formatted dates are compared, not the raw values, so two times that read as the same date
  // give one date instead of a range. Without a last date only the first is shown.
  const [from, to] = [caseDate(first), last && caseDate(last)];
  return to && to !== from ? `${from} – ${to}` : from;
}
