/*
 * Turns hands that went to showdown into examples of what a player held. The decision columns
 * choose the newest hands first, and just for those the stored texts are fetched and parsed, which
 * keeps the costly part small. One search serves a single opponent and keeps the line and result
 * of the decision, the other serves several players at once and keeps made hands alone. Both find
 * the cards by the player's name in the parsed record.
 */
import { classifyHandStrength } from '../../classification/handStrength';
import { cardsOn } from '../../handHistory/board';
import type { HandRecord } from '../../handHistory/handRecord';
import type { Card } from '../../handHistory/parsedHand';
import type { ShowdownExample } from '../../insights/patternsContext';
import { type Decisions, selectDecisions } from './decisions';
import type { Dictionaries } from './queries/dictionaries';

/**
 * For one opponent this caps decisions, so a hand with two matching rows takes two places. For
 * several players it caps the distinct hands of all of them together.
 */
const MOST_EXAMPLES = 50;

/** Reads the stored texts of some hands. */
type ReadHands = (handIds: number[]) => { id: number; raw_data: string }[];

/** The last hands that an opponent showed, with the line that led there. One whose text can't be read is left out. */
export function findShowdownExamples(
  decisions: Decisions,
  { handClasses }: Dictionaries,
  { name, readHands }: { name: string; readHands: ReadHands },
): (ShowdownExample & { villainCards: Card[] | null })[] {
  const { line, lines, handId, handClass, resultBbX100 } = decisions;
  const latest = [...selectDecisions(decisions, { wentToShowdown: 1 })]
    .filter(row => line[row] !== 0 && handClasses.has(handClass[row]!))
    .sort((a, b) => handId[b]! - handId[a]!)
    .slice(0, MOST_EXAMPLES);
  // Keyed by id, so the order in which the texts come back doesn't matter and a hand with several
  // rows is parsed once.
  const shownHands = new Map(
    readHands(latest.map(row => handId[row]!)).map(({ id, raw_data }) => [id, readShownHand(raw_data, name)]),
  );
  return latest.flatMap(row => {
    const shown = shownHands.get(handId[row]!);
    // Drops hands without a readable text, so fewer examples than the cap may remain. A readable
    // hand in which the player showed nothing stays, with null for his cards.
    if (!shown) return [];
    return {
      handId: handId[row]!,
      linePrefix: lines[line[row]!]!,
      handLabel: handClasses.get(handClass[row]!)!.label,
      ...shown,
      resultBb: resultBbX100[row]! / 100,
    };
  });
}

/** What the last hands that some players showed had become, for each of them. */
export function findShownHands(players: { name: string; decisions: Decisions }[], readHands: ReadHands) {
  // The sets stand in the order of the players, and the lookup by index below depends on it.
  const handsOf = players.map(({ decisions }) => {
    const shown = selectDecisions(decisions, { wentToShowdown: 1 });
    return new Set(Array.from(shown, row => decisions.handId[row]!));
  });
  // The cap is shared: two players with 40 different hands each leave the 50 newest of 80, however
  // they divide between the two.
  const latest = [...new Set(handsOf.flatMap(hands => [...hands]))].sort((a, b) => b - a).slice(0, MOST_EXAMPLES);
  const texts = readHands(latest);
  return players.map(({ name }, player): ShowdownExample[] =>
    texts
      .filter(({ id }) => handsOf[player]!.has(id))
      .flatMap(({ id, raw_data }) => {
        const hand = readShownHand(raw_data, name);
        return hand?.madeHand ? { handId: id, linePrefix: '', handLabel: '', resultBb: 0, ...hand } : [];
      }),
  );
}

/** A damaged record shows nothing. */
function readShownHand(rawData: string, name: string) {
  // The search for the cards is inside the try as well, so valid JSON that lacks the expected
  // fields also ends as null instead of stopping the other hands.
  try {
    return findShownCards(JSON.parse(rawData), name);
  } catch {
    return null;
  }
}

/** What a player showed, and what he had made of it. */
export function findShownCards({ board, playerChips, spoilers }: HandRecord, name: string) {
  // The name leads to a seat, and the seat's position to the shown cards. If either step finds
  // nothing, the cards are null.
  const boardCards = cardsOn(board);
  const seat = playerChips.find(player => player.name === name);
  const cards = seat && spoilers.find(({ pos }) => pos === seat.pos)?.cards;
  const villainCards = cards ? [cards.card1, cards.card2].filter(isCard) : null;
  // A hand is classified from two known cards and at least a flop. With one card shown, that card
  // is still returned but the made hand is null.
  const isComplete = villainCards?.length === 2 && boardCards.length >= 3;
  return {
    villainCards,
    boardCards,
    madeHand: isComplete ? classifyHandStrength(villainCards.join(''), boardCards) : null,
  };
}

const isCard = (card: Card | undefined): card is Card => Boolean(card);
