import type { LinePlayer } from '../line';
import { COST } from './costs';
import { type HandState, hasEntered, isLive, seatHero } from './handState';
import { placesOf } from './seatPlaces';

export type Candidate = { place: number; cost: number };

/** Who may be meant by that name, likeliest first. */
export function whoMayBe(state: HandState, name: LinePlayer): Candidate[] {
  const { setting, hero, known } = state;
  const { players } = setting.table;
  if (name === 'hero') return hero === null ? heroSeats(state) : [{ place: hero, cost: 0 }];
  if (name === 'somebody') return anybody(state);
  const places = placesOf(name, players);
  if (name !== 'EP' && name !== 'MP') return places.map(place => ({ place, cost: 0 }));
  const own = known.filter(([one]) => one === name).map(([, place]) => place);
  return places.flatMap((place, rank) => {
    if (place === hero) return [];
    if (own.includes(place)) return { place, cost: 0 };
    return { place, cost: rank + seatedCost(state, place) + (own.length > 0 ? COST.secondOfSeat : 0) };
  });
}

/** From now on, he is the one who is called so. */
export function callHim(state: HandState, name: LinePlayer, place: number): HandState {
  if (name === 'hero') return seatHero(state, place);
  const isNew = (name === 'EP' || name === 'MP') && !state.known.some(([one, at]) => one === name && at === place);
  return isNew ? { ...state, known: [...state.known, [name, place]] } : state;
}

function heroSeats(state: HandState): Candidate[] {
  const { hero } = state.setting.table;
  const places = hero ? placesOf(hero, state.setting.table.players) : allPlaces(state);
  return places
    .filter(place => isLive(state, place) && (state.setting.isHeroUnnamed || !hasEntered(state, place)))
    .map((place, rank) => ({ place, cost: seatedCost(state, place) + (hero ? rank : rankOf(state, place)) }))
    .toSorted(byCost);
}

function anybody(state: HandState): Candidate[] {
  const costOf = (place: number) => {
    if (place === state.hero) return COST.somebodyIsHero;
    return hasEntered(state, place) ? 0 : COST.newcomer + rankOf(state, place) + seatedCost(state, place);
  };
  return allPlaces(state)
    .filter(place => isLive(state, place))
    .map(place => ({ place, cost: costOf(place) }))
    .toSorted(byCost);
}

const allPlaces = ({ betting }: HandState) => betting.players.map((_, place) => place);
const byCost = (one: Candidate, other: Candidate) => one.cost - other.cost;

/** The line calls that player by his seat. */
const seatedCost = ({ setting }: HandState, place: number) =>
  setting.neededUntil[place]! >= 0 ? COST.somebodyIsSeated : 0;

/** Where somebody most likely sits whom nobody seats: who opens, late, and who answers, in the big blind. */
function rankOf({ betting, raises }: HandState, place: number): number {
  const button = betting.players.length - 1;
  if (place === 1 || button === 1) return raises > 0 ? 0 : 9;
  if (place === 0) return raises > 0 ? 3 : 8;
  return 1 + button - place;
}
