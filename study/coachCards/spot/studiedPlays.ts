import type { HandRecord } from '../../../handHistory/handRecord';
import type { Card } from '../../../poker/cards';
import { otherSide } from '../../../poker/solverNode';
import { orderedCombo } from '../../../solver/hands';
import { isCardNamed } from '../../coach/question/cardNamed';
import { type HeroDecision, heroDecisions } from '../../heroDecisions';
import type { NoGrade } from '../../noGrade';
import { asOpen } from '../../openDecision';
import { normalizePositionName } from '../../seatLabels';
import type { HandAnalysis, SolverRef, StudyDecision } from '../../studyRecords';
import { unsolvedDecision } from '../../studyStreet';
import type { Asked } from '../question/asked';
import type { Matter } from '../question/matters';
import { kindOf } from './nodeMeant';
import { isLater, streetBefore } from './streets';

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

/** What the reader hardly sees, and so many times likelier it makes a decision. */
const SIGNS: readonly { times: number; holds: (asked: Asked, play: StudiedPlay) => boolean }[] = [
  // "And the 7.5, do I have to pay that every time?"
  { times: 40, holds: isBetNamed },
  // "The second jack, did that help him?"
  { times: 20, holds: isCardNamedOf },
  // "Was my bet right?" beside the raise that came over it
  { times: 3, holds: ({ isPast, plays }, { action }) => isPast && plays.some(deed => kindOf(deed) === action.type) },
  // Nobody asks whether to call where nobody has bet.
  { times: 1 / 10, holds: isImpossible },
];
/** The same for the decision that the player has just turned to. No other one is quite out of the question. */
const LOOKED_AT = 20;
const LEAST_CHANCE = 0.03;

/** The decision that a question is about. */
export function playMeant(plays: readonly StudiedPlay[], asked: Asked, looksAt: number | null): StudiedPlay {
  const { chances, matter, street, card, supposed } = asked;
  const weights = plays.map((play, place) =>
    SIGNS.reduce(
      (weight, { times, holds }) => (holds(asked, play) ? weight * times : weight),
      Math.max(LEAST_CHANCE, chances[place] ?? 0) * (place === looksAt ? LOOKED_AT : 1),
    ),
  );
  const meant = plays[weights.lastIndexOf(Math.max(...weights))]!;
  // No card comes after the river, so what it could bring was open before.
  const isTooLate = matter === 'nextCards' && meant.street === 'river';
  if (isTooLate) return lastPlayOn(plays, 'turn') ?? meant;
  // "Turn yes, river no?" is about the later one, where it was played and nothing else is supposed.
  const isOfLater = street !== null && isLater(street, meant.street) && card === null && supposed.length === 0;
  return (isOfLater && lastPlayOn(plays, street)) || meant;
}

/** These tell figures that are shares and hands, and no bets. */
const OF_CARDS: readonly Matter[] = ['strength', 'hisHands', 'nextCards', 'board', 'ownCards', 'habits', 'figures'];

function isBetNamed({ matter, figures, size, supposed }: Asked, { action, input: { potOdds } }: StudiedPlay): boolean {
  const betsBb = [
    action.type === 'call' ? null : action.amountBB,
    potOdds.isFacingBet ? (potOdds.raiseToBB ?? potOdds.betAmountBB) : null,
  ];
  const sizes = [size, ...supposed.map(play => play.size)].flatMap(one => (one && 'bb' in one ? one.bb : []));
  return [...sizes, ...(OF_CARDS.includes(matter) ? [] : figures)].some(bb => betsBb.includes(bb));
}

function isCardNamedOf({ card }: Asked, { input: { board } }: StudiedPlay): boolean {
  const isRank = card !== null && /^[2-9TJQKA]/.test(card);
  return isRank && board.length > 3 && isCardNamed(board.at(-1)!, card, board.slice(0, -1));
}

function isImpossible({ matter, plays, supposed }: Asked, { input: { potOdds } }: StudiedPlay): boolean {
  const isAnswer = plays.some(deed => deed === 'call' || deed === 'fold');
  return isAnswer && !potOdds.isFacingBet && supposed.length === 0 && (matter === 'play' || matter === 'price');
}

const lastPlayOn = (plays: readonly StudiedPlay[], street: StudiedPlay['street'] | undefined) =>
  plays.findLast(play => play.street === street);

/** The last decision that was taken before the newest card of this one lay there. */
export const playBeforeCard = (plays: readonly StudiedPlay[], { street }: StudiedPlay) =>
  lastPlayOn(plays, streetBefore(street));
