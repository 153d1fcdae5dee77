import { CONCEPT_SPOTS, type ConceptSpot } from './conceptSpots';
import type { Chance } from './drawFromSolve';
import { postflopSeatsOf } from './seats';

const STREETS = ['flop', 'turn', 'river'];

/**
 * Where the player takes over in a whole hand: at the decision of the concept or, when he has picked a street, at his first one
 * there. Up to then his actions are made for him.
 */
export function handStart(concept: string, startStreet: string | null, chance: Chance): ConceptSpot {
  const spot = CONCEPT_SPOTS.get(concept)!;
  if (startStreet === null) return spot;
  const { line, hero, villain, before, played, texture } = spot;
  const lines = [...before, played];
  const street = STREETS.indexOf(startStreet);
  const { heroIsIP } = postflopSeatsOf(hero, villain);
  return {
    concept: spot.concept,
    line,
    hero,
    villain,
    ...(texture && { texture }),
    before: STREETS.slice(0, street).map((_, i) => closedLine(lines[i] ?? '', chance)),
    // Who acts last there sees what the concept wants of the other. Beyond its street the other does as he likes.
    played: heroIsIP ? (lines[street] ?? '').slice(0, 1) : '',
  };
}

/** Leads to the next street in the usual way: a bet is called, and every second time there is none. */
function closedLine(played: string, chance: Chance): string {
  if (/(XX|C)$/.test(played)) return played;
  if (/[BR]$/.test(played)) return `${played}C`;
  return chance() < 0.5 ? 'XX' : 'XBC';
}
