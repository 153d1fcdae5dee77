import { roundChips } from '../../figures/rounding';
import { boardOf } from '../../handHistory/board';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { isSizedAggression } from '../../poker/actionCodes';
import { type Card, rankOf, remainingDeck, suitOf } from '../../poker/cards';
import { inBb } from '../commentRules';
import { normalizePositionName } from '../seatLabels';
import { dealtOn } from './cards/boardAlone';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { decisionsAsked } from './decisionsAsked';
import { isRank } from './nextStreet/nextStreetAsked';
import { isCardNamed } from './question/cardNamed';
import type { AskedSubject, CoachQuestion, Condition } from './question/coachQuestion';
import type { SupposedHand } from './supposedHand';

/** The hand on another flop, or after a call that was not made, and what the other one does there. */
export type SupposedFlop = SupposedHand & { bet: Condition | null };

/** "On K72, would I call with 33?", "Say I flat and the flop is A72?" Null for a question about the flop that was played. */
export function supposedFlop(
  question: CoachQuestion,
  hand: HandRecord,
  decisions: readonly AskedDecision[],
): SupposedFlop | null {
  const { streets, condition } = question;
  if (streets.some(street => street !== 'flop') || (streets.length === 0 && !question.flop)) return null;
  const call = callInstead(question, decisions);
  const dealt = dealtOn('flop', hand);
  const board = boardAsked(question, hand, dealt);
  if (call) {
    const called = board && afterCall(hand, call, board);
    return (
      called && {
        hand: called,
        words: `If you call before the flop and it comes ${board.join(' ')}`,
        note: null,
        bet: betFaced(question),
      }
    );
  }
  if (!board || board === dealt) return null;
  const played = { ...question, streets: ['flop' as const], card: null, flop: null };
  const [decision] = decisionsAsked(played, decisions, null);
  if (!decision) return null;
  const { potOdds } = decision.input;
  const faced = potOdds.isFacingBet
    ? `, against ${opponentIn(decision.input)}'s ${potOdds.isFacingRaise ? `raise to ${inBb(potOdds.raiseToBB!)}` : `bet of ${inBb(potOdds.betAmountBB)}`}`
    : '';
  return {
    hand: withOpen({ ...hand, board: boardOf(board) }, decision.actionIndex, potOdds.isFacingBet),
    words: `On a flop of ${board.join(' ')}${faced}`,
    note: null,
    bet: condition,
  };
}

/** Any other supposed hand ends with a decision before the flop. */
export const endsOnFlop = ({ actionScript }: HandRecord): boolean => actionScript.at(-1)?.street === 'flop';

/** The raise that he could have called before the flop, where a question has him do so. */
function callInstead(question: CoachQuestion, decisions: readonly AskedDecision[]): AskedDecision | null {
  const { condition, subject, isPast, flop } = question;
  const own = condition?.by === 'player' ? condition : condition?.after;
  const isSaid = own?.action === 'call' && own.street !== 'flop' && !condition!.isTold;
  const onFlop = decisions.filter(({ street }) => street === 'flop');
  // Who had nothing to decide on the flop can only mean that.
  const isMeant = onFlop.length === 0 && !isPast && (flop !== null || OF_PLAY.includes(subject));
  // "If I call the flop" answers the bet that lies there.
  if (!(isSaid || isMeant) || onFlop.some(({ input }) => input.potOdds.isFacingBet)) return null;
  const raised = decisions.findLast(
    ({ street, input }) => street === 'preflop' && input.potOdds.isFacingBet && input.stack_bb > 0,
  );
  return raised && (raised.row.played === '' || raised.action.type !== 'call') ? raised : null;
}

/** "Say I flat and the flop is A72, am I done?" Who calls or folds there answers a bet. */
function betFaced({ condition, actions }: CoachQuestion): Condition | null {
  const open = { after: null, street: null, isTold: false, isInstead: false };
  if (condition?.by === 'opponent' && isSizedAggression(condition.action)) return { ...condition, ...open };
  const isAnswer = actions.some(type => type === 'call' || type === 'fold');
  return isAnswer ? { ...open, by: 'opponent', action: 'bet', raise: null, size: null, seat: null } : null;
}

const OF_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'callWorth', 'sizing'];

/** The flop that is meant: the one that was dealt, or one that shows the same. Null where none is told. */
function boardAsked(
  { flop, card, subject }: CoachQuestion,
  { preflopSummary }: HandRecord,
  dealt: Card[] | null,
): Card[] | null {
  const { card1, card2 } = preflopSummary.cards!;
  const known = [card1, card2];
  if (flop) {
    const inOrder = (ranks: readonly string[]) => ranks.toSorted().join('');
    if (dealt && inOrder(dealt.map(one => one[0]!)) === inOrder([...flop])) return dealt;
    const board: Card[] = [];
    for (const rank of flop) {
      const left = remainingDeck([...known, ...board]).filter(one => one[0] === rank);
      // Three suits, where he doesn't say otherwise.
      const next = left.find(one => board.every(other => suitOf(other) !== suitOf(one))) ?? left[0];
      if (!next) return null;
      board.push(next);
    }
    return board;
  }
  if (!card) return dealt;
  // "And if the flop has no king?" speaks of the card that lies there, and "If it has a queen?" of one that doesn't.
  const isWithout = card === 'blank' || card.startsWith('-');
  if (!OF_PLAY.includes(subject) || !(isWithout || isRank(card))) return null;
  const flopBefore = (dealt ?? USUAL_FLOP).toSorted((a, b) => rankOf(b) - rankOf(a));
  const lies = flopBefore.find(one => isCardNamed(one, card, []) !== isWithout);
  const gone = isWithout ? lies : flopBefore[0];
  if (!gone || (dealt && lies && !isWithout)) return dealt;
  const rest = flopBefore.filter(one => one !== gone);
  const such = remainingDeck([...known, ...flopBefore]).filter(one => isCardNamed(one, card, rest));
  const other = such.find(one => suitOf(one) === suitOf(gone)) ?? such[0];
  return other ? [other, ...rest] : null;
}
const USUAL_FLOP: Card[] = ['9h', '6c', '2d'];

/** The hand up to one of his decisions, which waits. */
function withOpen(hand: HandRecord, actionIndex: number, isFacingBet: boolean): HandRecord {
  const { action, ...entry } = hand.actionScript[actionIndex] as ScriptAction;
  const { chips, pot } = action;
  const open = { type: isFacingBet ? 'fold' : 'check', chips, chipsAfter: chips, pot, potAfter: pot };
  return { ...hand, actionScript: [...hand.actionScript.slice(0, actionIndex), { ...entry, action: open }] };
}

/** The hand with his call before the flop, up to his first decision after it. Null where others are in the pot. */
function afterCall(hand: HandRecord, { input, actionIndex }: AskedDecision, board: readonly Card[]): HandRecord | null {
  const { playerChips, posts, header } = hand;
  const before = hand.actionScript.slice(0, actionIndex);
  const { action, ...own } = hand.actionScript[actionIndex] as ScriptAction;
  const raiser = normalizePositionName(opponentIn(input));
  const deedsOf = (player: number) =>
    before.filter(one => !one.isNewStreet && one.playerIndex === player) as ScriptAction[];
  const chipsOf = (player: number) =>
    deedsOf(player).at(-1)?.action.chipsAfter ??
    posts.reduce((left, post) => left - (post.playerIndex === player ? post.amount : 0), playerChips[player]!.chips);
  const others = playerChips.flatMap(({ pos }, player) => {
    const isOut = deedsOf(player).some(one => one.action.type === 'fold');
    return isOut || player === own.playerIndex || normalizePositionName(pos) === raiser ? [] : player;
  });
  if (others.some(player => deedsOf(player).length > 0)) return null;
  const his = playerChips.findIndex(({ pos }) => normalizePositionName(pos) === raiser);
  const amount = roundChips(input.potOdds.betAmountBB * header.bb);
  const [potBefore, pot] = [action.pot ?? 0, roundChips((action.pot ?? 0) + amount)];
  const still = (player: number, type: string, street: 'preflop' | 'flop', inPot: number): ScriptAction => {
    const chips = player === own.playerIndex ? roundChips(action.chips - amount) : chipsOf(player);
    return { action: { type, chips, chipsAfter: chips, pot: inPot, potAfter: inPot }, playerIndex: player, street };
  };
  const call = { type: 'call', amount, chips: action.chips, chipsAfter: roundChips(action.chips - amount) };
  return {
    ...hand,
    header: { ...header, pots: { ...header.pots, flop: pot } },
    board: boardOf(board),
    actionScript: [
      ...before,
      { ...own, action: { ...call, pot: potBefore, potAfter: pot } },
      ...others.map(player => still(player, 'fold', 'preflop', pot)),
      { isNewStreet: true, street: 'flop' },
      ...(input.next_to_act === 'ip' ? [still(his, 'check', 'flop', pot)] : []),
      still(own.playerIndex, 'check', 'flop', pot),
    ],
  };
}
