import type { BettingStreet } from '../handRecord';
import { STREETS } from './readSteps';
import type { ToldHand, ToldPlayer, ToldStep } from './toldHand';

type Played = Pick<ToldHand, 'steps' | 'streets' | 'cards' | 'seats'>;

/** Puts what a fix tells in the place of what it mends. */
export function mendSteps(told: Played, fix: ToldHand): Played {
  const { villain } = fix.seats;
  const opponent = told.steps.findLast(({ player }) => player !== 'hero' && player !== 'both' && player !== null);
  const seated = villain && opponent ? renamed(told, opponent.player as ToldPlayer, villain) : told;
  const isNew = (step: ToldStep) =>
    !step.isMentioned || !seated.steps.some(one => isSame(one, step) && isAlike(one, step));
  return STREETS.reduce((played, street) => {
    const steps = fix.steps.filter(step => step.street === street && isNew(step));
    return steps.length > 0 ? mendStreet(played, steps as [ToldStep], fix.namesStreet) : played;
  }, seated);
}

/** Finds the step that the fix's first one corrects. With it, the fix replaces all that came later on that street. */
function mendStreet(played: Played, [first, ...others]: [ToldStep, ...ToldStep[]], namesStreet: boolean): Played {
  const raise = first.level && played.steps.filter(isRaise)[first.level - 1];
  // "It was the SB who 3-bet": from there on he plays what the other one did.
  if (raise && ![actorOf(raise), 'hero', 'villain'].includes(actorOf(first)) && actorOf(raise) !== 'hero') {
    const mended = renamed(played, actorOf(raise) as ToldPlayer, first.player as ToldPlayer);
    return mendStreet(mended, [first, ...others], namesStreet);
  }

  const { steps } = played;
  const isThere = ({ street }: ToldStep) => !(namesStreet || first.level) || street === first.street;
  const own = steps.filter(one => isSame(one, first) && isThere(one));
  // "He bet pot" without a street is the bet that he made.
  const old = raise || (own.findLast(one => isAlike(one, first)) ?? own.at(-1));
  const isOnlySized = old && others.length === 0 && isAlike(old, first);
  if (isOnlySized) return { ...played, steps: steps.with(steps.indexOf(old), { ...old, ...sized(first, old) }) };

  const street = old?.street ?? first.street;
  const before = steps.filter(one => STREETS.indexOf(one.street) < STREETS.indexOf(street));
  const there = steps.filter(one => one.street === street);
  const later = steps.filter(one => STREETS.indexOf(one.street) > STREETS.indexOf(street));
  const isWhole = others.length > 0 && (street === 'preflop' ? first.level === 1 : OPENING.includes(first.action));
  const kept = isWhole ? [] : there.slice(0, old ? there.indexOf(old) : there.length);
  const told = [{ ...first, ...(old && sized(first, old)) }, ...others].map(step => ({ ...step, street }));
  const mended = first.action === 'limp' && !old ? [...told, ...there] : [...kept, ...told];

  const folded = told.find(({ action }) => action === 'fold');
  const staying = later.filter(one => !folded || !isSame(one, folded));
  const goesOn = !folded || new Set(staying.map(actorOf)).size > 1;
  const isDealt = (name: string) => goesOn || STREETS.indexOf(name as BettingStreet) <= STREETS.indexOf(street);
  return {
    ...played,
    steps: [...before, ...mended, ...(goesOn ? staying : [])],
    streets: Object.fromEntries(Object.entries(played.streets).filter(([name]) => isDealt(name))),
  };
}

/** The actions with which a street can begin. */
const OPENING: ToldStep['action'][] = ['check', 'bet', 'jam'];

const isRaise = ({ street, action }: ToldStep) => street === 'preflop' && (action === 'raise' || action === 'jam');
const isAlike = (one: ToldStep, other: ToldStep) => one.action === other.action;
const sized = ({ size, isAllIn }: ToldStep, old: ToldStep) => ({ size: size ?? old.size, isAllIn });

/** Before the flop, who isn't named is the player himself. "He" is whoever plays against him. */
const actorOf = ({ player, street }: ToldStep) => player ?? (street === 'preflop' ? 'hero' : 'villain');
function isSame(one: ToldStep, other: ToldStep): boolean {
  const players = [actorOf(one), actorOf(other)];
  return players[0] === players[1] || (players.includes('villain') && !players.includes('hero'));
}

function renamed({ steps, streets, cards, seats }: Played, from: ToldPlayer, to: ToldPlayer): Played {
  return {
    streets,
    steps: steps.map(step => (step.player === from ? { ...step, player: to } : step)),
    cards: new Map([...cards].map(([player, holding]) => [player === from ? to : player, holding])),
    seats: to === 'hero' || to === 'villain' ? seats : { ...seats, villain: to },
  };
}
