import type { BettingStreet, HandRecord } from '../../../handHistory/handRecord';
import type { Card } from '../../../poker/cards';
import { otherSide } from '../../../poker/solverNode';
import { orderedCombo } from '../../../solver/hands';
import { type HeroDecision, heroDecisions } from '../../heroDecisions';
import type { NoGrade } from '../../noGrade';
import { asOpen } from '../../openDecision';
import { normalizePositionName } from '../../seatLabels';
import type { HandAnalysis, SolverRef, StudyDecision } from '../../studyRecords';
import { unsolvedDecision } from '../../studyStreet';
import { isCardNamed, type NamedCard } from '../hands/namedCards';
import type { Asked } from '../question/asked';
import { STREETS, streetBefore } from '../question/streets';

/** A decision of the player's, with what the study says of it. */
export type StudiedPlay = HeroDecision & {
  row: StudyDecision;
  /** Null where the hand had left the solve, and before the flop. */
  ref: SolverRef | null;
  noGrade: NoGrade | undefined;
  heroCards: Card[];
  /** What the other one has shown in the end. Null where nobody did. */
  hisCards: string | null;
};

export const studiedPlays = (hand: HandRecord, analysis: HandAnalysis | null): StudiedPlay[] =>
  heroDecisions(hand).map((decision, place) => ({
    ...decision,
    row: analysis?.studyDecisions[place] ?? unplayedRow(decision),
    ref: analysis?.snapshots[place]?.solverRef ?? null,
    noGrade: analysis?.snapshots[place]?.noGrade,
    heroCards: Object.values(hand.preflopSummary.cards!),
    hisCards: shownTo(hand, decision),
  }));

function shownTo({ spoilers = [] }: HandRecord, { input }: HeroDecision): string | null {
  const seat = normalizePositionName(input.positions[otherSide(input.next_to_act)]);
  const shown = spoilers.find(({ pos }) => normalizePositionName(pos) === seat) ?? spoilers[0];
  return shown ? orderedCombo(shown.cards.card1 + shown.cards.card2) : null;
}

export const unplayedRow = (decision: HeroDecision): StudyDecision => asOpen(unsolvedDecision(decision)).row;

/**
 * The decision that a question is about. The reader hears only the words, and beside a screen they are mostly of what lies there, unless
 * they name another street.
 */
export function playMeant(all: readonly StudiedPlay[], asked: Asked, looksAt: number | null): StudiedPlay {
  const there = asked.isOfEach ? all.filter(({ street }) => street === asked.street) : [];
  const plays = there.length > 0 ? there : all;
  const onTable = plays.find(({ snapshotIndex }) => snapshotIndex === (asked.staysAt ?? looksAt));
  const isOnTable = onTable && (asked.street === null || asked.street === onTable.street);
  const chances = plays.map(play => {
    const chance = Math.max(asked.chances[play.snapshotIndex] ?? 0, LEAST_CHANCE);
    return isOnTable && play === onTable ? TIMES_LIKELIER * chance : chance;
  });
  const meant = plays[chances.lastIndexOf(Math.max(...chances))]!;
  // No card comes after the river, so what it could bring was open before. "Was the ten so bad?" speaks of the street with which it came.
  const isTooLate = asked.matter === 'nextCards' && meant.street === 'river';
  const came = asked.matter === 'board' && asked.card ? streetWith(asked.card, meant) : undefined;
  return lastPlayOn(plays, isTooLate ? 'turn' : came) ?? meant;
}

/** What lies on the table is meant so many times as often as another decision that the words fit as well. */
const TIMES_LIKELIER = 20;
/** A long message may leave the reader no ear for the hand. */
const LEAST_CHANCE = 1e-4;

/** Where the talk is on the turn and both a flop and a turn card are called so, the newer one is meant. */
function streetWith(card: NamedCard, { input: { board } }: StudiedPlay): BettingStreet | undefined {
  const place = board.findLastIndex(one => isCardNamed(one, card, []));
  return place < 0 ? undefined : STREETS[Math.max(1, place - 1)];
}

const lastPlayOn = (plays: readonly StudiedPlay[], street: StudiedPlay['street'] | undefined) =>
  plays.findLast(play => play.street === street);

/** The last decision that was taken before the newest card of this one lay there. */
export const playBeforeCard = (plays: readonly StudiedPlay[], { street }: StudiedPlay) =>
  lastPlayOn(plays, streetBefore(street));
