import { useCallback, useMemo } from 'react';
import { useLoaded } from '../../kit/latest';
import { type ListedPlayer, newFaces } from '../playersList';
import { useOpenPlayerDossier } from '../useOpenPlayerDossier';
import { TopPlayersSkeleton } from './skeletons';
import { TopPlayersList } from './TopPlayersList';

const PLAYERS_PER_LIST = 6;
const MOST_ENCOUNTERED = 4;

const inBb = (x100 = 0) => (x100 / 100).toFixed(1);

/** Who costs the hero most, who pays him most, whom he meets most, and who is new. */
export function PlayersIntelligence({ players }: { players: ListedPlayer[] }) {
  const load = useCallback(() => window.ostelvan.vov.getPlayerIntelligence(PLAYERS_PER_LIST), []);
  const { data, loading } = useLoaded(load);
  const onOpen = useOpenPlayerDossier();
  const statsByName = useMemo(() => new Map(players.map(player => [player.stats.player_name, player])), [players]);
  const faces = useMemo(
    () =>
      newFaces(players, Date.now()).map(({ stats }) => ({ actor_name: stats.player_name, hands: stats.total_hands })),
    [players],
  );

  if (loading) return <TopPlayersSkeleton />;
  if (!data || (data.topAdversaries.length === 0 && data.topDonators.length === 0)) return null;
  const shared = { statsByName, onOpen };
  return (
    <div className="mt-5 grid gap-x-12 gap-y-3 @min-[900px]:grid-cols-2 low:grid-cols-2 low:gap-x-4 low:mt-2">
      <TopPlayersList
        {...shared}
        title="Top adversaries · net BB against you"
        avatarSize="xl"
        entries={data.topAdversaries}
        labelOf={({ hero_net_bb_x100 }) => `${inBb(hero_net_bb_x100)} bb`}
        labelClass="text-[#E8503B]"
      />
      <TopPlayersList
        {...shared}
        title="Biggest donators"
        avatarSize="xl"
        entries={data.topDonators}
        labelOf={({ hero_net_bb_x100 }) => `+${inBb(hero_net_bb_x100)} bb`}
        labelClass="text-[#19A84E]"
      />
      <TopPlayersList
        {...shared}
        title="Most encountered"
        avatarSize="lg"
        entries={data.mostEncountered.slice(0, MOST_ENCOUNTERED)}
        labelOf={({ hands }) => `${hands.toLocaleString()} hands`}
      />
      <TopPlayersList
        {...shared}
        title="New threats · last 14 days"
        avatarSize="lg"
        entries={faces}
        labelOf={(_entry, player) => player?.archetype?.toUpperCase() ?? ''}
      />
    </div>
  );
}
