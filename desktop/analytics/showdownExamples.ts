import { classifyHandStrength } from '../../classification/handStrength';
import type { HandRecord } from '../../handHistory/handRecord';
import type { Card } from '../../handHistory/parsedHand';
import type { ShowdownExample } from '../../insights/patternsContext';
import { type Decisions, selectDecisions } from './decisions';
import type { Dictionaries } from './queries/dictionaries';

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
  const shownHands = new Map(
    readHands(latest.map(row => handId[row]!)).map(({ id, raw_data }) => [id, readShownHand(raw_data, name)]),
  );
  return latest.flatMap(row => {
    const shown = shownHands.get(handId[row]!);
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

/** What the last hands that anybody showed had become. A hand counts once. */
export function findShownHands({ handId, ...decisions }: Decisions, readHands: ReadHands): ShowdownExample[] {
  const shown = selectDecisions({ handId, ...decisions }, { wentToShowdown: 1 });
  const latest = new Set(Array.from(shown, row => handId[row]!).sort((a, b) => b - a));
  return readHands([...latest].slice(0, MOST_EXAMPLES)).flatMap(({ id, raw_data }) => {
    const hand = readShownHand(raw_data);
    return hand?.madeHand ? { handId: id, linePrefix: '', handLabel: '', resultBb: 0, ...hand } : [];
  });
}

/** Of one player, or of the first opponent who showed his cards. A damaged record shows nothing. */
function readShownHand(rawData: string, name?: string) {
  try {
    const record: HandRecord = JSON.parse(rawData);
    const isShown = (seat: string) => record.spoilers.some(({ pos }) => pos === seat);
    const shown = name ?? record.playerChips.find(({ hero, pos }) => !hero && isShown(pos))?.name;
    return shown === undefined ? null : findShownCards(record, shown);
  } catch {
    return null;
  }
}

/** What a player showed, and what he had made of it. */
export function findShownCards({ board, playerChips, spoilers }: HandRecord, name: string) {
  const boardCards = [board.card1, board.card2, board.card3, board.card4, board.card5].filter(isCard);
  const seat = playerChips.find(player => player.name === name);
  const cards = seat && spoilers.find(({ pos }) => pos === seat.pos)?.cards;
  const villainCards = cards ? [cards.card1, cards.card2].filter(isCard) : null;
  const isComplete = villainCards?.length === 2 && boardCards.length >= 3;
  return {
    villainCards,
    boardCards,
    madeHand: isComplete ? classifyHandStrength(villainCards.join(''), boardCards) : null,
  };
}

const isCard = (card: Card | undefined): card is Card => Boolean(card);
