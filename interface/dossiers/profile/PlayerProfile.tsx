/*
 * Lays out an opponent's whole profile: header, stat bars, aggression, seats, scouting report,
 * tendencies and advice. The archetype and the threshold report are worked out once from the
 * player's stats and shared by the sections that need them, while the lists arrive ready-made and
 * decide whether their sections appear. Two hooks hold the state: one watches the header to reveal
 * the sticky bar, the other fetches the hands for a pressed seat and feeds the dialog at the end.
 */
import { type LucideIcon, Map as MapIcon, Radar, ScanEye, Swords, Target } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import type { VillainRangeRow } from '../../../bridge/requests';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { classifyArchetype } from '../../../insights/opponents/archetype';
import { buildStatThresholdInsights } from '../../../insights/opponents/statThresholds';
import type { PositionRow } from '../../../insights/patternsContext';
import type { VillainProfileData } from '../villainProfile';
import { AggressionScale } from './AggressionScale';
import { exploitTips } from './exploitTips';
import { ObservedRangeModal } from './ObservedRangeModal';
import type { RangeAction } from './observedRange';
import { PositionSeatMap } from './PositionSeatMap';
import { ProfileHeader, StickyHeader, useIsOutOfView } from './ProfileHeader';
import { ProfileStatsSection } from './ProfileStatsSection';
import { profileFigures } from './profileFigures';
import { ScoutingReport } from './ScoutingReport';
import { TendencyReportView } from './TendencyReportView';

/**
 * Takes the loaded profile data without its loading and error states, and requires a player, so
 * the caller must have dealt with those cases before rendering this.
 */
type PlayerProfileProps = Omit<VillainProfileData, 'player' | 'loading' | 'error'> & {
  playerName: string;
  player: PlayerStatsRow;
};

/**
 * Below this the notice appears and both Tendencies and Exploit Strategy are left out; exactly 50
 * hands is enough. The notice spells the number out in its text, so the two must change together.
 */
const FEW_HANDS = 50;

/** An opponent in figures: the other layout of his file. */
export function PlayerProfile({
  playerName,
  player,
  rooms,
  headToHead,
  insights,
  hasPatterns,
  ...lists
}: PlayerProfileProps) {
  const hasFewHands = player.total_hands < FEW_HANDS;
  // Keyed on the player object itself: a new object means a new classification, while scrolling or
  // opening the dialog reuses the old one.
  const type = useMemo(() => classifyArchetype(player), [player]);
  const report = useMemo(() => buildStatThresholdInsights(player), [player]);
  const header = useIsOutOfView();
  const range = useObservedRange(playerName);
  // One filled list among these three is enough for the scouting section. The insights themselves
  // aren't checked, because the report has its own message for an empty list. Its few-hands flag
  // comes from the threshold report's minimum, not from the 50 used here.
  const isScouted = [lists.spotBreakdown, lists.boardBreakdown, lists.showdownProfile].some(list => list.length > 0);

  return (
    <article>
      <StickyHeader playerName={playerName} player={player} type={type} isShown={header.isOut} />
      <div className="flex flex-col gap-9 px-8 pt-10 pb-20 max-md:px-5">
        <div>
          <ProfileHeader
            ref={header.watch}
            playerName={playerName}
            player={player}
            type={type}
            rooms={rooms}
            figures={profileFigures(player, headToHead)}
          />
        </div>
        {hasFewHands && (
          <div className="rounded-card border border-line bg-card p-5">
            <p className="font-semibold">Need more data</p>
            <p className="type-small text-text-2">
              50+ hands needed for archetype classification and tendency analysis.
            </p>
          </div>
        )}
        <ProfileStatsSection player={player} />
        {!hasPatterns && <div className="h-64 animate-loading rounded-card bg-white/4" aria-hidden />}
        {lists.streetAggression.length > 0 && (
          <Section icon={Swords} title="Aggression by Street">
            <AggressionScale streets={lists.streetAggression} />
          </Section>
        )}
        {lists.positionProfile.length > 0 && (
          <Section icon={MapIcon} title="Position Profile">
            <PositionSeatMap positions={lists.positionProfile} onPositionClick={range.open} />
          </Section>
        )}
        {isScouted && (
          <Section icon={Radar} title="Scouting Report">
            <ScoutingReport insights={insights} hasFewHands={!report.minimumHandsMet} />
          </Section>
        )}
        {!hasFewHands && (
          <Section icon={ScanEye} title="Tendencies">
            <TendencyReportView report={report} />
          </Section>
        )}
        {!hasFewHands && type.archetype && (
          <Section icon={Target} title="Exploit Strategy">
            <div className="rounded-card border border-line bg-card p-5">
              <p className="mb-2 font-semibold">How to Exploit: {type.archetype}</p>
              <ol className="type-small flex list-inside list-decimal flex-col gap-1 text-text-2">
                {exploitTips(type.archetype, report).map(tip => (
                  <li key={tip}>{tip}</li>
                ))}
              </ol>
            </div>
          </Section>
        )}
      </div>
      <ObservedRangeModal {...range.dialog} playerName={playerName} />
    </article>
  );
}

const Section = ({ icon: Icon, title, children }: { icon: LucideIcon; title: string; children: ReactNode }) => (
  <section>
    <h3 className="type-title mb-3 flex items-center gap-2.5">
      <Icon size={18} strokeWidth={1.75} className="text-text-2" aria-hidden />
      {title}
    </h3>
    {children}
  </section>
);

/** The hands shown from a seat, asked for when the seat is pressed. What was chosen among them holds for the next seat. */
function useObservedRange(playerName: string) {
  const [isOpen, setIsOpen] = useState(false);
  // Title, label and rows sit in one object so that they change together and the dialog can't show
  // one seat's hands under another's name.
  const [shown, setShown] = useState({ title: '', posLabel: '', rows: [] as VillainRangeRow[] });
  // Null until an action is first picked, which leaves the choice to the dialog.
  const [chosen, setChosen] = useState<RangeAction | null>(null);

  async function open({ posId, posLabel }: PositionRow) {
    try {
      // The dialog opens only after the rows have arrived. If the request fails, the error is
      // logged and the state stays as it was, so nothing opens.
      const rows = await window.ostelvan.vov.getVillainPositionRange(playerName, posId);
      setShown({ title: `${playerName} — ${posLabel} Observed Range`, posLabel, rows });
      setIsOpen(true);
    } catch (error) {
      console.error('Failed to load position range:', error);
    }
  }
  // Closing only lowers the flag. The rows and the chosen action stay, which is how the choice
  // carries over to the next seat.
  return { open, dialog: { ...shown, isOpen, chosen, onChoose: setChosen, onClose: () => setIsOpen(false) } };
}
