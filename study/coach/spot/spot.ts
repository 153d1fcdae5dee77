import {
  type ActionKind,
  actionKindOf,
  actionSizeOf,
  inThirdPerson,
  isSizedAggression,
} from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { findChildNode, otherSide, type SolveSide } from '../../../poker/solverNode';
import { orderedCombo } from '../../../solver/hands';
import { BIG_BLIND_CHIPS, type StreetArtifact, type StreetNode } from '../../../solver/street';
import { reverseSuits } from '../../../solver/suits';
import { allOf, capitalized } from '../../../words/forms';
import { inBb } from '../../commentRules';
import { solveErrorChips } from '../../grading';
import { findCombo } from '../../nodePolicy';
import { comboInSuits, nodeInSuits } from '../../nodeSuits';
import { codeWords, infinitiveWords } from '../../playWords';
import { nodePotOdds, type PotOdds, potOddsOf } from '../../price/potOdds';
import { isRareLine, shareThatComes } from '../../rareLine';
import type { Asked, SupposedPlay } from '../question/asked';
import { kindOf, SIZED } from '../question/deeds';
import type { Matter } from '../question/matters';
import type { AskedSize } from '../question/sizes';
import { chipsOf, moverAt, nearestLines, potBefore, sharedBy, timesApart } from './nodeMeant';
import type { StudiedPlay } from './studiedPlays';

/** The place in the solve that a question is about, in the suits of the hand. */
export type Spot = {
  /** Where the one decides who is asked about. */
  node: StreetNode;
  /** "Turn, when he bets 12bb" */
  words: string;
  play: StudiedPlay;
  /** Whether it is that decision, and no other one to which the question leads. */
  isPlayed: boolean;
  side: SolveSide;
  combo: string;
  odds: PotOdds;
  /** The solve knows no bet of the size that is supposed, so its price tells what to do. */
  isOtherSize: boolean;
  /** What he does there, where only the hands are meant with which he does it: "if he calls". */
  hisDeed: ActionKind | null;
  /** Where the last bet was made. Null where nobody has bet. */
  betAt: StreetNode | null;
  /** What a best answer would still win from the solve. */
  errorChips: number;
  /** Null where a solve knows the pot. */
  likely: LikelyAnswer | null;
  /** What somebody has to decide after an action. Null when that is nothing on this street. */
  after: (code: string) => StreetNode | null;
};

/** What to do where no solve can tell it. */
export type LikelyAnswer = {
  /** What is right there. Several where they are about as good. */
  best: ActionKind[];
  /** "Bet for value" */
  headline: string;
  reason: string;
  /** How much to bet. */
  size?: string;
  /** How often a bet or raise wins when it is called. */
  called: number;
  /** What speaks for a raise or against it. Missing where there is none to make. */
  raise?: string;
};

/** Whose hands these are hangs on what he has answered. */
const OF_HIS_HANDS: readonly Matter[] = ['hisHands', 'strength'];
const REPLIES: readonly SupposedPlay['deed'][] = ['fold', 'call', 'raise', 'all-in'];

/** Null for a decision that the solve doesn't have. `isAhead`: on a street that nobody has played. */
export function spotMeant(solve: StreetArtifact, play: StudiedPlay, asked: Asked, isAhead = false): Spot | null {
  const { nodes } = solve.viewer;
  const { ref } = play;
  const from = nodes.find(({ node_index }) => node_index === ref?.nodeIndex);
  if (!ref || !from) return null;
  const side = ref.heroSeat;
  const hisAnswer = OF_HIS_HANDS.includes(asked.matter) ? hisAnswerIn(asked, lineOf(from, play), side) : undefined;
  const isHis = asked.matter === 'hisPlay' || (asked.matter === 'price' && asked.isHis) || hisAnswer !== undefined;
  const decider = isHis ? otherSide(side) : side;
  const [first] = asked.supposed;
  const isOwnBet = first?.isOwn === true && !first.isTold && SIZED.includes(kindOf(first.deed));
  // Who isn't bet into can only be raised over a bet of his own.
  const isOverOwn = first?.isOwn === false && kindOf(first.deed) === 'raise' && !from.menu.includes('F');
  const lines = nodes.filter(({ actor }) => actor === decider);
  const meant = {
    supposed: asked.supposed.filter(play => play !== hisAnswer),
    // The reader points at the player's decisions, and no more than near those of the other one.
    plays: asked.matter === 'hisPlay' ? asked.plays : [],
    played: isHis || isOwnBet || isOverOwn ? [...from.history, ownBetAt(from, play, asked.size)] : lineOf(from, play),
    side,
  };
  const node = usualOf(lines, meant, !isHis && hisBetSupposed(asked.supposed) !== undefined);
  if (!node) return null;
  const inSuits = (one: StreetNode) => nodeInSuits(one, ref.suitMap);
  const betAt = whereBet(node, nodes);
  const isPlayed = node === from && !isAhead;
  const supposedOdds = isHis ? null : oddsSupposed(node, side, asked.supposed);
  const odds = supposedOdds ?? (isPlayed ? play.input.potOdds : nodePotOdds(nodes, node));
  const shown = inSuits(node);
  const supposed = !supposedOdds && supposedWords(node, sharedBy(node.history, from.history), side);
  const words = [
    capitalized(STREET_OF[node.board.length]!),
    isAhead && `with the ${shown.board.at(-1)}`,
    supposed || (odds.isFacingBet && !isHis && `against ${inBb(odds.betAmountBB)} more`),
  ];
  return {
    node: shown,
    words: words.filter(Boolean).join(', '),
    play,
    isPlayed,
    side,
    combo: orderedCombo(play.heroCards.join('')),
    odds,
    isOtherSize: supposedOdds !== null,
    hisDeed: hisAnswer ? kindOf(hisAnswer.deed) : null,
    betAt: betAt && inSuits(betAt),
    errorChips: solveErrorChips(solve),
    likely: null,
    after(code) {
      const child = findChildNode(solve.viewer, node, code) as StreetNode | null;
      return child && inSuits(child);
    },
  };
}

/** Of the places to which a question may lead the usual one. */
function usualOf(lines: StreetNode[], meant: Parameters<typeof nearestLines>[1], isBetSupposed: boolean) {
  const named = nearestLines(lines, meant);
  // Of a bet that the solver never makes it knows nothing, but the next size tells.
  const isNeverBet = isBetSupposed && named.every(isRareLine);
  const used = isNeverBet ? lines.filter(isOtherSizeThan(named[0]!)).filter(line => !isRareLine(line)) : [];
  const nearest = used.length > 0 ? nearestLines(used, meant) : named;
  // Who names no size means a usual one. What is hardly ever bet tells nothing.
  const often = nearest.filter(node => comesTo(node) >= HARDLY * Math.max(...nearest.map(comesTo)));
  return often.toSorted((a, b) => fromUsual(a) - fromUsual(b))[0];
}

/** Whether two places differ only in the size of the last bet. */
const isOtherSizeThan =
  ({ history: other }: StreetNode) =>
  ({ history }: StreetNode) =>
    history.length === other.length &&
    sharedBy(history, other) === history.length - 1 &&
    isSizedAggression(history.at(-1) ?? '');

const hisBetSupposed = (supposed: readonly SupposedPlay[]) =>
  supposed.findLast(({ isOwn, isTold }) => !isOwn && !isTold);
const HARDLY = 0.1;
const USUAL_BET = 2 / 3;

/** How far the last bet is from what most players bet. */
function fromUsual({ history, pot }: StreetNode): number {
  const chips = actionSizeOf(history.at(-1) ?? '');
  return chips > 0 ? timesApart(chips / potBefore(history, history.length - 1, pot), USUAL_BET) : 0;
}

const STREET_OF: Record<number, string> = { 3: 'flop', 4: 'turn', 5: 'river' };

const comesTo = ({ range_oop, range_ip }: StreetNode) => shareThatComes(range_oop) * shareThatComes(range_ip);

/** "If he calls": what he has done already is in his hands at the decision. */
function hisAnswerIn({ supposed }: Asked, line: readonly string[], side: SolveSide): SupposedPlay | undefined {
  const answer = supposed.findLast(({ isOwn, deed }) => !isOwn && REPLIES.includes(deed));
  const isBetBy = (isOwn: boolean) =>
    line.some((code, place) => isSizedAggression(code) && (moverAt(place) === side) === isOwn);
  const isDone = answer && (SIZED.includes(kindOf(answer.deed)) ? isBetBy(false) : answer.isTold && !isBetBy(true));
  return isDone ? undefined : answer;
}

/** "when you bet 6bb and he raises to 20bb". Empty for what was played. */
function supposedWords({ history }: StreetNode, known: number, side: SolveSide): string {
  const plays = history.slice(known).map((code, place) => {
    const words = infinitiveWords(codeWords(code));
    return moverAt(known + place) === side ? `you ${words}` : `he ${inThirdPerson(words).replace(/^go /, 'goes ')}`;
  });
  return plays.length > 0 ? `when ${allOf(plays)}` : '';
}

/** What was done on the street until then, with the decision itself. */
export function lineOf(from: StreetNode, play: StudiedPlay): string[] {
  const played = playedAt(from, play);
  return played ? [...from.history, played] : from.history;
}

/** What the player did there, as the solve has it. Null where he is still to decide. */
function playedAt({ menu }: StreetNode, { row, action }: StudiedPlay): string | null {
  if (row.played === '') return null;
  const passive = menu.find(code => !isSizedAggression(code) && actionKindOf(code) === action.type);
  return passive ?? nearestSize(menu, (action.amountBB ?? 0) * BIG_BLIND_CHIPS) ?? null;
}

const nearestSize = (menu: readonly string[], chips: number) =>
  menu
    .filter(isSizedAggression)
    .toSorted((a, b) => timesApart(actionSizeOf(a), chips) - timesApart(actionSizeOf(b), chips))[0];

/** Who asks what follows on his bet speaks of a size, of the bet that was made, or else of the one that the solver makes most with this hand. */
function ownBetAt(from: StreetNode, play: StudiedPlay, size: AskedSize | null): string {
  const { menu, aggregate, pot, history } = from;
  const played = playedAt(from, play);
  const chips = size && chipsOf(size, { potChips: pot, otherChips: actionSizeOf(history.at(-1) ?? '') });
  const named = chips && nearestSize(menu, chips);
  if (named) return named;
  if (played && (isSizedAggression(played) || menu.includes('F'))) return played;
  const own = findCombo(from, comboInSuits(play.heroCards.join(''), reverseSuits(play.ref!.suitMap)));
  const shares = own?.frequencies ?? aggregate;
  const [most] = menu.filter(isSizedAggression).toSorted((a, b) => shares[menu.indexOf(b)]! - shares[menu.indexOf(a)]!);
  return most ?? played ?? 'X';
}

/** The price of a bet that he is supposed to make, where the solve has none near that size. */
function oddsSupposed(node: StreetNode, side: SolveSide, supposed: readonly SupposedPlay[]): PotOdds | null {
  const his = hisBetSupposed(supposed);
  const solved = node.history.at(-1) ?? '';
  const solvedChips = actionSizeOf(solved);
  if (!his || !isSizedAggression(solved) || !Number.isFinite(solvedChips)) return null;
  const [ownStack, hisStack] = [node[`stack_${side}`], node[`stack_${otherSide(side)}`]];
  const solvedCall = ownStack - hisStack;
  const beside = { potChips: node.pot - solvedChips, otherChips: solvedChips };
  const chips = his.deed === 'all-in' ? solvedChips + hisStack : his.size && chipsOf(his.size, beside);
  const call = Math.min(ownStack, solvedCall + (chips ?? solvedChips) - solvedChips);
  if (call <= 0 || timesApart(call, solvedCall) < OTHER_SIZE) return null;
  return potOddsOf(chipsToBb(node.pot + call - solvedCall), {
    toCallBb: chipsToBb(call),
    addedBb: chipsToBb(solvedChips + call - solvedCall),
    raiseToBb: null,
  });
}
const OTHER_SIZE = 0.3;

function whereBet({ history }: StreetNode, nodes: readonly StreetNode[]): StreetNode | null {
  if (!isSizedAggression(history.at(-1) ?? '')) return null;
  const isBefore = (one: StreetNode) =>
    one.history.length === history.length - 1 && sharedBy(one.history, history) === one.history.length;
  return nodes.find(isBefore) ?? null;
}
