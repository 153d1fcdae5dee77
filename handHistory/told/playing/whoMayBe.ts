/*
 * Translates what a line calls a player into places at the table, each with a cost that says how
 * far-fetched it is. Names of exact seats go straight to their places, while the hero, "somebody"
 * and "anybody" are weighed against who is live, who has entered and which seats the line names
 * elsewhere. Once a reading is chosen, callHim returns a state that remembers it, and later
 * lookups start from there.
 */
import type { LineDeed } from '../line';
import { COST } from './costs';
import { type HandState, hasEntered, isLive, seatHero } from './handState';
import { fixedSeat, isSeat, type PlayerToFind } from './lineToPlay';
import { placesOf } from './seatPlaces';

export type Candidate = { place: number; cost: number };

/** Who may be meant by that name, likeliest first. */
export function whoMayBe(state: HandState, name: PlayerToFind, action?: LineDeed['action']): Candidate[] {
  const { setting, hero, known } = state;
  const { players } = setting.table;
  // Once seated, the hero is found at no cost and nowhere else.
  if (name === 'hero') return hero === null ? heroSeats(state) : [{ place: hero, cost: 0 }];
  if (name === 'somebody') return somebody(state, action);
  if (name === 'anybody') return whoStays(state);
  const places = placesOf(name, players);
  if (isSeat(name)) return places.map(place => ({ place, cost: 0 }));
  // EP and MP may each stand for several players, so this collects every place that already bears
  // the name.
  const own = known.filter(([one]) => one === name).map(([, place]) => place);
  return places.flatMap((place, rank) => {
    if (place === hero) return [];
    if (own.includes(place)) return { place, cost: 0 };
    // A new place for a name already in use costs extra, so the same name tends to mean the same
    // player.
    return { place, cost: rank + seatedCost(state, place) + (own.length > 0 ? COST.secondOfSeat : 0) };
  });
}

/** From now on, he is the one who is called so. */
export function callHim(state: HandState, name: PlayerToFind, place: number): HandState {
  if (name === 'hero') return seatHero(state, place);
  // Exact seats need no memory, as their places follow from the number of players. The state is
  // copied, so other readings that share it stay as they were.
  const isNew = (name === 'EP' || name === 'MP') && !state.known.some(([one, at]) => one === name && at === place);
  return isNew ? { ...state, known: [...state.known, [name, place]] } : state;
}

function heroSeats(state: HandState): Candidate[] {
  const { table, isHeroUnnamed } = state.setting;
  const likely = likelySeat(state);
  const places = table.hero ? placesOf(table.hero, table.players) : allPlaces(state);
  // A hero who turns up late can't sit where somebody has already entered, unless isHeroUnnamed
  // allows it.
  return places
    .filter(place => isLive(state, place) && (isHeroUnnamed || !hasEntered(state, place)))
    .map((place, rank) => ({
      place,
      cost: seatedCost(state, place) + (table.hero ? rank : farFrom(likely, place)),
    }))
    .toSorted(byCost);
}

function somebody(state: HandState, action?: LineDeed['action']): Candidate[] {
  const { hero, betting } = state;
  const raiser = action === 'check' ? null : lastRaiser(state);
  // The raiser is preferred only while he still has to act; otherwise everybody who has entered
  // costs the same.
  const isRaiserNext = raiser !== null && betting.toAct.includes(raiser);
  const likely = likelySeat(state);
  const fixed = fixedSeat(state.setting.line.fixes, 'villainPos');
  const [fixedPlace] = fixed ? placesOf(fixed, state.setting.table.players) : [];
  const hasOthers = betting.toAct.some(place => place !== hero && hasEntered(state, place));
  const costOf = (place: number) => {
    if (place === hero) return COST.somebodyIsHero;
    if (place === fixedPlace) return 0;
    if (hasEntered(state, place)) return isRaiserNext && place !== raiser ? COST.notRaiser : 0;
    // With nobody else in who could act, a newcomer is natural and costs only his seat. Otherwise
    // the extra cost favours those already in the hand.
    return (hasOthers || fixed ? COST.newcomer : 0) + farFrom(likely, place) + seatedCost(state, place);
  };
  return allPlaces(state)
    .filter(place => isLive(state, place))
    .map(place => ({ place, cost: costOf(place) }))
    .toSorted(byCost);
}

function whoStays(state: HandState): Candidate[] {
  const { setting, hero, at } = state;
  // Somebody whom the line still needs at this event must have stayed in, so he comes before
  // players of whom it says nothing.
  const isIn = (place: number) => setting.neededUntil[place]! >= at || (place === hero && setting.heroUntil >= at);
  return allPlaces(state)
    .filter(place => isLive(state, place) && !hasEntered(state, place))
    .map(place => ({
      place,
      cost: isIn(place) ? COST.untoldOpening : COST.newcomer + farFrom(likelySeat(state), place),
    }))
    .toSorted(byCost);
}

const farFrom = (likely: number, place: number) =>
  place === likely ? 0 : COST.unlikelySeat + Math.abs(place - likely);

/** "He" is most often whoever raised against the hero. */
function lastRaiser({ lastStep, hero }: HandState): number | null {
  // Steps are linked from the newest back, so the first match is the latest bet or raise, on
  // whatever street it was made.
  for (let one = lastStep; one; one = one.before) {
    const { type, place } = one.step;
    if ((type === 'bet' || type === 'raise') && place !== hero) return place;
  }
  return null;
}

const allPlaces = ({ betting }: HandState) => betting.players.map((_, place) => place);
const byCost = (one: Candidate, other: Candidate) => one.cost - other.cost;

/** The line calls that player by his seat. */
const seatedCost = ({ setting }: HandState, place: number) =>
  setting.neededUntil[place]! >= 0 ? COST.somebodyIsSeated : 0;

/**
 * Where somebody sits whom nobody seats: as late as can be before the next one who is seated, with room for those in between.
 * The blinds seldom open.
 */
function likelySeat({ setting, at, betting, hero, raises }: HandState): number {
  // With 2, 3, 4, 5, 0, 1 to act and no raise, two unseated deeds to come count as one in between,
  // and the guess is 4. If the next deed belongs to a player seated at 5, only 2, 3 and 4 are
  // free, and the guess is 4 again.
  const { line, events, table } = setting;
  let end = betting.toAct.length;
  let between = 0;
  for (const event of events.slice(at + 1)) {
    if (event.type === 'street') break;
    // The end counts as the hero's turn only if the line asks a question.
    if (event.type === 'end' && !line.question) break;
    const name = event.type === 'end' ? 'hero' : event.deed.player;
    const seated = name === 'hero' ? hero : isSeat(name) ? placesOf(name, table.players)[0] : null;
    // No place is -1, so an unseated player is never found and counts as one in between.
    const turn = betting.toAct.indexOf(seated ?? -1);
    if (turn >= 0) {
      end = turn;
      break;
    }
    between++;
  }
  // The last caller may be the big blind.
  if (raises === 0 && end === betting.toAct.length && between > 0) between--;
  const free = betting.toAct.slice(0, end);
  const opening = raises === 0 || between > 0 ? free.filter(place => place >= 2) : free;
  // If there are fewer free places than players to fit in, the first free one is taken, or 0 when
  // nobody has to act.
  return (opening.length > 0 ? opening : free).at(-1 - between) ?? free[0] ?? 0;
}
