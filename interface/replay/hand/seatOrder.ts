import type { ActionScriptEntry, ScriptAction } from '../../../handHistory/handRecord';
import { oncePerHand } from './oncePerHand';
import { isAction, isDecision } from './replayHand';
import { applySeatPositions } from './seatPositions';
import { inferSeatRanks } from './seatRanks';

/** Some records list a street after the flop as if another player had been the first to act. */
export const repairSeatOrder = oncePerHand(hand => {
  const { actionScript, header, source } = hand;
  // Hands that were told in words or played here keep the order in which they were told or played.
  if (!actionScript || header?.room?.toLowerCase() === 'text-input' || source === 'drill-play') return hand;

  const nameOf = ({ playerIndex }: ScriptAction) => hand.playerChips?.[playerIndex]?.name ?? '';
  const script = [...actionScript];
  let ranks: ReturnType<typeof inferSeatRanks> = null;
  let isRepaired = false;

  for (const street of ['flop', 'turn', 'river']) {
    const places = placesOfStreet(actionScript, street);
    const actions = places.map(place => actionScript[place] as ScriptAction);
    const names = [...new Set(actions.filter(isDecision).map(nameOf))];
    if (names.length < 2) continue;

    ranks ??= inferSeatRanks(hand);
    if (!ranks) return hand;
    const { rank } = ranks;
    if (names.some(name => !rank.has(name))) return hand;
    if (names.every((name, i) => i === 0 || rank.get(names[i - 1]!)! < rank.get(name)!)) continue;

    const ordered = inTurns(actions, action => rank.get(nameOf(action)));
    if (!ordered) return hand;
    places.forEach((place, i) => {
      script[place] = ordered[i]!;
    });
    isRepaired = true;
  }
  return ranks && isRepaired ? applySeatPositions({ ...hand, actionScript: script }, ranks) : hand;
});

const placesOfStreet = (script: ActionScriptEntry[], street: string) =>
  script.flatMap((entry, place) => (isAction(entry) && entry.street === street ? place : []));

/** Round by round, everybody's next action in the order of the ranks. Null when somebody has no rank. */
function inTurns(actions: ScriptAction[], rankOf: (action: ScriptAction) => number | undefined): ScriptAction[] | null {
  const turnsOfRank = new Map<number, number>();
  const placed = [];
  for (const action of actions) {
    const rank = rankOf(action);
    if (rank === undefined) return null;
    const turn = turnsOfRank.get(rank) ?? 0;
    turnsOfRank.set(rank, turn + 1);
    placed.push({ action, rank, turn });
  }
  return placed.sort((a, b) => a.turn - b.turn || a.rank - b.rank).map(({ action }) => action);
}
