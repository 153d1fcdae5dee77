/*
 * Lists the opponents of a hand by going through its actions up to the flop, then dropping the
 * hero and nameless seats.
 */
import type { HandRecord } from './handRecord';

export type Villain = { name: string; position?: string };

const ENTERS = new Set(['call', 'raise', 'bet']);

/** The opponents who had a part in the hand: who only folded before the flop is none. */
export function extractVillainInfo({ players, playerChips, info, actionScript }: HandRecord): Villain[] {
  const heroName = playerChips?.find(({ hero }) => hero)?.name;
  const entered = new Set<number>();
  const folded = new Set<number>();
  for (const entry of actionScript ?? []) {
    if (entry.isNewStreet) {
      if (entry.street === 'posts' || entry.street === 'preflop') continue;
      // Later folds must not count, so reading ends with the first street after preflop.
      break;
    }
    if (ENTERS.has(entry.action.type)) entered.add(entry.playerIndex);
    if (entry.action.type === 'fold') folded.add(entry.playerIndex);
  }
  return (players ?? []).flatMap(({ name, pos }, index) => {
    const isHero = index === info?.heroSeatIndex || name === heroName;
    // Somebody who raised and then folded stays, as does a big blind who only checked.
    return !name || isHero || (folded.has(index) && !entered.has(index)) ? [] : { name, position: pos };
  });
}
