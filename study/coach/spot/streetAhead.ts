import { type Card, remainingDeck } from '../../../poker/cards';
import { chipsToBb } from '../../../poker/numberFormats';
import type { StreetArtifact, StreetProblem } from '../../../solver/street';
import { renameSuits, reverseSuits } from '../../../solver/suits';
import { BET_SIZES } from '../../flopProblem';
import { nextStreet } from '../../nextStreet';
import { isCardNamed } from '../hands/namedCards';
import { isCardMeant } from '../hands/outs';
import type { Asked } from '../question/asked';
import type { Matter } from '../question/matters';
import { isLater, streetAfter } from '../question/streets';
import { nearestLines } from './nodeMeant';
import { lineOf } from './spot';
import { playBeforeCard, type StudiedPlay, unplayedRow } from './studiedPlays';

/** A street that a question supposes, to be solved first, and what is asked there. The same answers then tell of it. */
export type StreetAhead = { problem: StreetProblem; play: StudiedPlay; asked: Asked };

/** What these ask is decided on a street. Anything else can be told of the one before it. */
const OF_PLAY: readonly Matter[] = ['play', 'sizes', 'hisPlay', 'myRange'];

/** The decision behind which the supposed street begins. Null where a question supposes none. */
export function playBeforeAhead(plays: readonly StudiedPlay[], play: StudiedPlay, asked: Asked): StudiedPlay | null {
  const { card, street, matter, supposed } = asked;
  if (!OF_PLAY.includes(matter) || play.street === 'preflop') return null;
  const { board } = play.input;
  const isOfOtherCard = card !== null && !isCardNamed(board.at(-1)!, card, board.slice(0, -1));
  const isCalled = supposed.some(({ deed, isTold }) => deed === 'call' && !isTold);
  const isNext = (street !== null && isLater(street, play.street)) || isCalled;
  if (play.street !== 'river' && (isNext || (isOfOtherCard && street !== play.street))) return play;
  // Another card than came there
  return isOfOtherCard ? (playBeforeCard(plays, play) ?? null) : null;
}

/** Null where no betting is left, or the solve doesn't have the decision. */
export function streetAhead(solve: StreetArtifact, play: StudiedPlay, asked: Asked): StreetAhead | null {
  const ref = play.ref!;
  const { nodes } = solve.viewer;
  const from = nodes.find(({ node_index }) => node_index === ref.nodeIndex);
  if (!from) return null;
  const [until, then] = partedAt(asked, play);
  const closings = nodes.flatMap(({ edges, menu, history, pot }, nodeIndex) =>
    edges.flatMap(({ kind }, actionIndex) =>
      kind === 'street_end' ? { nodeIndex, actionIndex, history: [...history, menu[actionIndex]!], menu: [], pot } : [],
    ),
  );
  const [closing] = nearestLines(closings, {
    supposed: until,
    plays: [],
    played: lineOf(from, play),
    side: ref.heroSeat,
  });
  const card = renameSuits(cardAhead(asked, play), reverseSuits(ref.suitMap));
  const problem = closing && nextStreet(solve, { ...closing, card, isPlayed: true });
  if (!problem) return null;
  return {
    problem: { ...problem, betSizes: BET_SIZES },
    play: {
      ...play,
      street: streetAfter(play.street)!,
      noGrade: undefined,
      row: unplayedRow(play),
      ref: { ...ref, nodeIndex: 0, actual: { ...ref.actual, potBb: chipsToBb(problem.potChips) } },
    },
    asked: { ...asked, supposed: then, card: null, street: null, isPast: false },
  };
}

/** What is supposed before the next card comes, and what behind it: "If I call and he bets again?" */
function partedAt({ supposed }: Asked, { street }: StudiedPlay): [Asked['supposed'], Asked['supposed']] {
  const next = supposed.findIndex(play => play.street !== null && isLater(play.street, street));
  const end = next >= 0 ? next : supposed.findIndex(({ deed }) => deed === 'call') + 1;
  return [supposed.slice(0, end), supposed.slice(end)];
}

/** The card that is named, or else one that changes little. */
function cardAhead({ card }: Asked, { heroCards, input: { board } }: StudiedPlay): Card {
  const left = remainingDeck([...heroCards, ...board]);
  const ways = [card ?? 'blank', 'blank'].map(named => isCardMeant(named, heroCards.join(''), board));
  return ways.flatMap(isMeant => left.find(isMeant) ?? [])[0] ?? left[0]!;
}
