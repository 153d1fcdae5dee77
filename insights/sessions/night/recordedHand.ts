import { cardsOn } from '../../../handHistory/board';
import type { HandAction, HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import { type Card, cardCode } from '../../../poker/cards';
import { categoryOfStrength, rankCodes } from '../../../poker/ranking';
import { cardsOf } from './nightHands';

/** Works with a stored record. One that is damaged, or lacks what the work needs, answers null. */
export function withRecord<Result>(rawData: string, work: (record: HandRecord) => Result | null): Result | null {
  try {
    return work(JSON.parse(rawData));
  } catch {
    return null;
  }
}

/** Throws where the record names nobody as the hero. */
export function heroOf(record: HandRecord) {
  const hero = record.playerChips.find(player => player.hero);
  if (!hero) throw new Error('heroOf: the record has no hero');
  return hero;
}

/** The cards that are known, by name, in the order of the players. */
export function knownHoleCards({ players, spoilers }: HandRecord): Map<string, Card[]> {
  const shown = new Map(spoilers?.map(({ pos, cards }) => [pos, cards]));
  return new Map(
    players.flatMap(({ name, pos, cards }) => {
      const known = cards?.card1 && cards.card2 ? cards : shown.get(pos);
      return name && known ? [[name, cardsOf(known)]] : [];
    }),
  );
}

export const boardOf = ({ board }: HandRecord): Card[] => cardsOn(board);

export type PlacedAction = { name: string | undefined; street: string; action: HandAction };

/** Every action with the street that was marked before it. */
export function actionsOf({ actionScript, players }: HandRecord): PlacedAction[] {
  let street = 'preflop';
  return actionScript.flatMap(entry => {
    if (entry.isNewStreet) street = entry.street;
    if (entry.isNewStreet) return [];
    const { playerIndex, action } = entry as ScriptAction;
    return { name: players[playerIndex]?.name, street, action };
  });
}

/** Some rooms tell everybody's cards, also of those who folded. */
export const foldersOf = (actions: PlacedAction[]) =>
  new Set(actions.filter(({ action }) => action.type === 'fold').map(({ name }) => name));

/** Throws for a card that is none. */
export const strengthOf = (cards: Card[]) => rankCodes(cards.map(cardCode));

/** From 0 for a high card to 8 for a straight flush. */
export const categoryOf = (cards: Card[]) => categoryOfStrength(strengthOf(cards));
