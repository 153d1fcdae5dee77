import { type RefObject, useMemo, useState } from 'react';
import type { PlayerIntelligence } from '../../../bridge/requests';
import { countOf } from '../../../words/forms';
import { formatSignedNumber } from '../../kit/figures';
import { useHeldValue } from '../../kit/heldPlace';
import { useIsLow } from '../../look';
import { Select } from '../../pieces/Select';
import { type ListedPlayer, newFaces } from '../playersList';
import { useOpenPlayerDossier } from '../useOpenPlayerDossier';
import { type TopPlayer, TopPlayersLine, TopPlayersList } from './TopPlayersList';

const MOST_ENCOUNTERED = 4;

/** In one line, however near the next face is. */
const inBb = (x100: number) => `${formatSignedNumber(x100 / 100, 1)}\u00a0bb`;

/** Who costs the hero most, who pays him most, whom he meets most, and who is new. */
function topPlayers(intelligence: PlayerIntelligence, players: ListedPlayer[]) {
  const against = (entries: PlayerIntelligence['topAdversaries']): TopPlayer[] =>
    entries.map(({ actor_name: name, hero_net_bb_x100 }) => ({ name, label: inBb(hero_net_bb_x100) }));
  return [
    {
      title: 'Top adversaries · net BB against you',
      entries: against(intelligence.topAdversaries),
      labelClass: 'text-[#E8503B]',
    },
    { title: 'Biggest donators', entries: against(intelligence.topDonators), labelClass: 'text-[#19A84E]' },
    {
      title: 'Most encountered',
      entries: intelligence.mostEncountered
        .slice(0, MOST_ENCOUNTERED)
        .map(({ actor_name: name, hands }) => ({ name, label: countOf(hands, 'hand') })),
    },
    {
      title: 'New threats · last 14 days',
      entries: newFaces(players, Date.now()).map(({ stats, room, archetype }) => ({
        name: stats.player_name,
        label: archetype?.toUpperCase() ?? '',
        room,
      })),
      // "CALLING STATION" has two lines, and takes no room from the names beside it.
      labelClass: 'w-min text-text-2',
    },
  ].filter(({ entries }) => entries.length > 0);
}

type TopLists = ReturnType<typeof topPlayers>;
const NO_LISTS: TopLists = [];
const placesOf = (lists: TopLists) =>
  lists.map(({ entries }) => entries.map(({ name }) => name).join('\n')).join('\n\n');
const hasMoved = (shown: TopLists, next: TopLists) => shown.length > 0 && placesOf(shown) !== placesOf(next);

type PlayersIntelligenceProps = {
  players: ListedPlayer[];
  intelligence: PlayerIntelligence | null;
  /** While the pointer is there, nobody changes places. */
  around: RefObject<HTMLElement | null>;
};

/** A few lists of players who stand out. A low window has room for one of them, and a menu for the others. */
export function PlayersIntelligence({ players, intelligence, around }: PlayersIntelligenceProps) {
  const latest = useMemo(() => (intelligence ? topPlayers(intelligence, players) : NO_LISTS), [intelligence, players]);
  const lists = useHeldValue(latest, { around, comesByItself: hasMoved }) ?? latest;
  const onOpen = useOpenPlayerDossier();
  const isLow = useIsLow();
  const [chosen, setChosen] = useState('');
  if (!intelligence || intelligence.topAdversaries.length + intelligence.topDonators.length === 0) return null;
  if (isLow) {
    const shown = lists.find(({ title }) => title === chosen) ?? lists[0]!;
    return (
      <div className="mt-2 flex items-center gap-3">
        <Select
          label="Who stands out"
          isLabelHidden
          value={shown.title}
          onChange={setChosen}
          options={lists.map(({ title }) => ({ value: title, label: title.replace(/ · .*/, '') }))}
        />
        <TopPlayersLine {...shown} onOpen={onOpen} />
      </div>
    );
  }
  return (
    <div className="mt-5 grid gap-x-12 gap-y-3 @min-[900px]:grid-cols-2">
      {lists.map(list => (
        <TopPlayersList key={list.title} {...list} onOpen={onOpen} />
      ))}
    </div>
  );
}
