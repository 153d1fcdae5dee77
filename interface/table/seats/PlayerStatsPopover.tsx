/*
 * Wraps its children in a button and shows the player's figures in a floating panel anchored to
 * that button. playerStatsView turns the raw row into finished strings, so the markup here merely
 * lays them out. Where a dossier is hosted, the card also offers the way there and closes itself
 * on leaving.
 */
import type { ReactNode } from 'react';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { playerDossier } from '../../opponents/playerDossier';
import { Button } from '../../pieces/Button';
import { OpenPanel, useOpenPanel } from '../../pieces/OpenPanel';
import { playerStatsView } from './hudStats';

/**
 * Keyed by the colour names that archetypeColor in hudStats.ts returns, so a new name there needs
 * an entry here. Its fallback 'white/50' has none, which does not matter: without an archetype the
 * caption is not drawn.
 */
const ARCHETYPE_COLORS: Record<string, string> = {
  blue: '#7cb4ff',
  amber: '#f5b84c',
  red: '#ff8a7d',
  orange: '#ee7b30',
  emerald: '#34d399',
  grey: '#a7a9ac',
};

/** All that is known of an opponent's play, in a card that a press on `children` opens. */
export function PlayerStatsPopover({ stats, children }: { stats: PlayerStatsRow; children: ReactNode }) {
  // The button below must stop its click from bubbling. SeatFrame lies around it and would
  // otherwise switch the amounts between big blinds and money whenever the card is opened.
  const panel = useOpenPanel({ gapPx: 8 });
  return (
    <>
      <button
        type="button"
        aria-label={`Statistics of ${stats.player_name}`}
        ref={panel.refs.setReference}
        {...panel.getReferenceProps({ onClick: event => event.stopPropagation() })}
      >
        {children}
      </button>
      <OpenPanel panel={panel} label={stats.player_name}>
        <div className="max-h-(--room) w-64 overflow-y-auto rounded-xl border border-line-strong bg-raised-2 p-4 shadow-raised">
          <Statistics stats={stats} onLeave={panel.close} />
        </div>
      </OpenPanel>
    </>
  );
}

function Statistics({ stats, onLeave }: { stats: PlayerStatsRow; onLeave: () => void }) {
  const { archetype, archetypeColor, hands, figures } = playerStatsView(stats);
  // The card is told to close before the dossier is asked for. Just the name is handed on, not the
  // row.
  const viewProfile = () => {
    onLeave();
    playerDossier.ask({ playerName: stats.player_name });
  };
  return (
    <>
      <header className="mb-3 flex items-start justify-between gap-3">
        <h3 className="type-small min-w-0 truncate font-semibold" title={stats.player_name}>
          {stats.player_name}
        </h3>
        <p className="shrink-0 text-right text-[12px] text-text-2 leading-5">
          {archetype && (
            <span className="type-caption block" style={{ color: ARCHETYPE_COLORS[archetypeColor] }}>
              {archetype}
            </span>
          )}
          {hands}
        </p>
      </header>
      <dl className="grid grid-cols-2 gap-x-4 gap-y-1 whitespace-nowrap text-[12px] leading-5">
        {figures.map(({ label, value }) => (
          <div key={label} className="flex justify-between gap-2">
            <dt className="text-text-2">{label}</dt>
            <dd className="font-semibold">{value}</dd>
          </div>
        ))}
      </dl>
      {playerDossier.isHosted() && (
        <Button className="mt-3 w-full" onClick={viewProfile}>
          View Profile →
        </Button>
      )}
    </>
  );
}
