import { roundTo } from '../../figures/rounding';
import type { BettingStreet, HandRecord, ScriptAction } from '../../handHistory/handRecord';
import type { ActionKind } from '../../poker/actionCodes';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { orderedCombo } from '../../solver/hands';
import { allOf } from '../../words/forms';
import { cardsOf } from '../archetype';
import { raisesBefore } from '../preflop/table';
import { normalizePositionName } from '../seatLabels';
import { isSuch } from './askable';
import { dealtOn } from './boardAlone';
import { isWholeHand } from './decisionsAsked';
import { percent } from './mix';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';
import { type Holding, isHolding, isKind, SHOWN } from './question/holdings';

const AFTER_FLOP: readonly BettingStreet[] = ['flop', 'turn', 'river'];

type Shown = HandRecord['spoilers'][number];

/** What the other one of a decision has shown, or else whoever did. A spot that is practised ends before anybody shows. */
export const shownBy = (opponent: string, { spoilers = [] }: HandRecord): Shown | undefined =>
  spoilers.find(({ pos }) => normalizePositionName(pos) === normalizePositionName(opponent)) ?? spoilers[0];

/**
 * What a question means once the other one has shown his hand: who asks whether he was ahead, unlucky or beaten by a good play asks first
 * of all about that hand. Null for any other.
 */
export function askedOfShown(question: CoachQuestion, hand: HandRecord, his: Shown): CoachQuestion[] | null {
  const { subject, holdings, actions, condition, isPast, isAboutOpponent } = question;
  const { card1, card2 } = hand.preflopSummary.cards!;
  const shown = orderedCombo(his.cards.card1 + his.cards.card2);
  // "Was I ahead?" "Was he bluffing?" "What did he have?"
  const isOfHand = (subject === 'bluffs' && isPast) || (subject === 'opponentRange' && question.streets.length === 0);
  const isOfMatch = (subject === 'equity' && (isPast || actions.length === 0)) || (isOfHand && isAboutOpponent);
  // "How far behind was I when he called?"
  const isCall = condition?.by === 'opponent' && condition.action === 'call' && condition.after === null;
  const isCalled = isCall && hisPlays(hand, normalizePositionName(his.pos), OF_ALL_PLAYS).at(-1)?.type === 'call';
  if (isOfMatch && holdings.length === 0 && (condition === null || isCalled))
    return [{ ...question, ...OF_MATCH, holdings: [shown] }, question];
  // "Did I play it badly, or was it bad luck?"
  if (isWholeHand(question) && (subject === 'mistakes' || subject === 'verdict'))
    return [question, { ...question, ...OF_MATCH, streets: [], holdings: [shown] }];
  // "Was 96 a bad jam there?"
  const [named] = holdings;
  const isHis = named && !isKind(named) && isHolding(named, shown, []) && !isHolding(named, card1 + card2, []);
  if (isHis && actions.length > 0 && (subject === 'mistakes' || subject === 'verdict'))
    return askedOfHisPlays({ ...question, subject: 'hisVerdict', isAboutOpponent: true }, hand, his.pos);
  const answer = asHisAnswer(question, shown, card1 + card2);
  return answer && [answer];
}

/** "Did he play it well?" "Was his call before the flop ok?" "Was that a bad call with A9?" Each of his plays that is meant, with his hand. */
export function askedOfHisPlays(question: CoachQuestion, hand: HandRecord, opponent: string): CoachQuestion[] {
  const his = shownBy(opponent, hand);
  const shown = his && orderedCombo(his.cards.card1 + his.cards.card2);
  const [named] = question.holdings.filter(holding => !isKind(holding) && holding !== SHOWN);
  const holding = shown && (!named || isHolding(named, shown, [])) ? shown : named;
  if (!holding) return [question];
  const seat = normalizePositionName(his && holding === shown ? his.pos : opponent);
  const plays = hisPlays(hand, seat, question);
  // "Would that have been a bad call?" beside his fold
  if (plays.length === 0) return [{ ...question, subject: 'reply', holdings: [holding] }];
  return plays.map(({ street, type, raises }) => ({
    ...question,
    // Before the flop the charts tell what is played.
    subject: street === 'preflop' ? 'reply' : 'hisVerdict',
    streets: [street],
    actions: [type],
    holdings: [holding],
    size: null,
    condition: null,
    preflop: street === 'preflop' ? { ...NO_VERSUS, raises, seat } : null,
  }));
}
export const isOfHiddenHand = ({ subject, holdings }: CoachQuestion): boolean =>
  subject === 'hisVerdict' && holdings.every(holding => holding === SHOWN || isKind(holding));
export const NOT_SHOWN =
  'He showed no hand, so nobody can tell how well he played it. Ask me with which hands he bets or calls there.';

/** "How far ahead was I of his J9?" He has shown which one. */
export const isOfShown = (holding: Holding, subject: AskedSubject, shown: string): boolean =>
  OF_BOTH.includes(subject) && !isKind(holding) && isHolding(holding, shown, []);
/** About his hand, or about both. */
const OF_BOTH: readonly AskedSubject[] = ['equity', 'standing', 'reply', 'replyHands', 'hisReason'];

type PlaysMeant = Pick<CoachQuestion, 'streets' | 'actions' | 'size' | 'condition' | 'figures'>;
const OF_ALL_PLAYS: PlaysMeant = { streets: [], actions: [], size: null, condition: null, figures: [] };
type HisPlay = { street: BettingStreet; type: ActionKind; raises: number; sizeBb: number };

/** What somebody did last on each of the streets that are meant; of that, what fits the play and the size that are named. */
function hisPlays(
  hand: HandRecord,
  seat: string,
  { streets, actions, size, condition, figures }: PlaysMeant,
): HisPlay[] {
  const player = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === seat);
  const isNamed = (entry: ScriptAction) => actions.length === 0 || actions.some(type => isSuch(type, entry));
  const all = (streets.length > 0 ? streets : ALL_STREETS).flatMap((street): HisPlay[] => {
    const own = hand.actionScript.flatMap((entry, place) =>
      !entry.isNewStreet && entry.street === street && entry.playerIndex === player ? { entry, place } : [],
    );
    const last = own.findLast(({ entry }) => isNamed(entry));
    if (!last) return [];
    const { allin, type, amount = 0 } = last.entry.action;
    const play = allin && type !== 'call' ? 'all-in' : type;
    const sizeBb = roundTo(amount / hand.header.bb, 2);
    return isPlay(play) ? [{ street, type: play, raises: raisesBefore(hand, last.place).length, sizeBb }] : [];
  });
  const sizesBb = [size, condition?.size]
    .flatMap(one => (one && 'bb' in one ? one.bb : []))
    .concat(figures.map(Number));
  const ofSize = all.filter(({ sizeBb }) => sizesBb.includes(sizeBb));
  // "Was that a bad call?" is hardly about the one before the flop, where others followed.
  const later = actions.length > 0 ? all.filter(({ street }) => street !== 'preflop') : [];
  return [ofSize, later, all].find(some => some.length > 0) ?? [];
}
const ALL_STREETS: readonly BettingStreet[] = ['preflop', ...AFTER_FLOP];
const NO_VERSUS = { versus: null, isRaised: false, isCalled: false, isStreetNamed: true };
const isPlay = (type: string): type is ActionKind => ['fold', 'check', 'call', 'bet', 'raise', 'all-in'].includes(type);

const OF_MATCH: Pick<CoachQuestion, 'subject' | 'isAboutOpponent' | 'actions' | 'condition'> = {
  subject: 'equity',
  isAboutOpponent: false,
  actions: [],
  condition: null,
};

/** "Would QJ call a shove?" "Up to which bet does it call?" It is the hand that he showed, so he answers a bet of the player's. */
function asHisAnswer(question: CoachQuestion, shown: string, own: string): CoachQuestion | null {
  const { subject, holdings, actions, condition, preflop, streets } = question;
  const [holding, ...others] = holdings;
  const isNamed = holding && others.length === 0 && !isKind(holding);
  const isShown = isNamed && isHolding(holding, shown, []) && !isHolding(holding, own, []);
  const isAnswer = actions.length > 0 && actions.every(type => type === 'call' || type === 'fold');
  const isOfPlay = subject === 'choice' || subject === 'sizing';
  const isBefore = streets.includes('preflop') || preflop?.raises != null;
  if (!isShown || !isAnswer || !isOfPlay || isBefore || condition?.after) return null;
  return {
    ...question,
    subject: 'reply',
    isAboutOpponent: true,
    holdings: [shown],
    condition: condition && { ...condition, by: 'player', seat: null },
    preflop: null,
  };
}

const LAST: Record<number, string> = { 0: 'was beaten', 0.5: 'split the pot', 1: 'won' };

/**
 * "Was I ahead of him?" "When did he pass me?" The hand that he showed tells it street by street: "KcJd had 59% on the flop and 9% on the
 * turn, and was beaten on the river". Null for any other question, and where nobody saw a flop.
 */
export function againstShown(
  { subject, holdings, actions, condition }: CoachQuestion,
  hand: HandRecord,
): string | null {
  const isOfMatch = subject === 'equity' || subject === 'standing';
  const shown = hand.spoilers?.find(({ cards }) => orderedCombo(cards.card1 + cards.card2) === holdings[0]);
  if (!isOfMatch || !shown || holdings.length > 1 || actions.length > 0 || condition) return null;
  return matchWords(hand, shown);
}

/** What the player's hand had against his on each street that was dealt. */
function matchOf(hand: HandRecord, { cards }: Shown): { street: BettingStreet; equity: number }[] {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const his = [{ combo: orderedCombo(cards.card1 + cards.card2), weight: 1 }];
  return AFTER_FLOP.flatMap(street => {
    const board = dealtOn(street, hand);
    const match = board && comboEquityVsRange(card1 + card2, his, board);
    return match ? { street, equity: match.equity } : [];
  });
}

/** Who had the better hand in the end: 1 for the player, 0.5 for both. Null where the river wasn't dealt. */
export const outcomeAgainst = (hand: HandRecord, shown: Shown): number | null =>
  matchOf(hand, shown).find(({ street }) => street === 'river')?.equity ?? null;

/** Null where nobody saw a flop. */
export function matchWords(hand: HandRecord, shown: Shown): string | null {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const told = matchOf(hand, shown);
  const last = told.find(({ street }) => street === 'river');
  const before = told
    .filter(one => one !== last)
    .map(({ street, equity }) => `**${percent(equity)}** on the ${street}`);
  if (before.length === 0) return null;
  const end = last ? `, and ${LAST[last.equity]} on the river` : '';
  return `${normalizePositionName(shown.pos)} showed ${highFirst(shown.cards.card1 + shown.cards.card2)}. Against it ${highFirst(card1 + card2)} had ${allOf(before)}${end}.`;
}

/** How the hand ended for the player. `outdrawn`: he was ahead before the last cards. Null where nobody saw who had the better hand. */
export type Outcome = 'won' | 'outdrawn' | 'beaten' | null;

export function outcomeOf(hand: HandRecord, shown: Shown | undefined): Outcome {
  if (hand.info.heroWinningBB > 0) return 'won';
  const match = shown ? matchOf(hand, shown) : [];
  if (match.at(-1)?.equity !== 0) return null;
  return match.some(({ equity }) => equity > 0.5) ? 'outdrawn' : 'beaten';
}

/** "So he just got lucky on the last card?" Where he passed the player tells. */
export function luckWords(hand: HandRecord, shown: Shown | undefined): string {
  const match = shown && matchWords(hand, shown);
  if (!match) return NOBODY_SHOWN;
  const told = matchOf(hand, shown);
  if (told.at(-1)!.equity >= 0.5) return `**No.** He didn't pass you. ${match}`;
  const passed = told[told.findLastIndex(({ equity }) => equity > 0.5) + 1]!;
  if (passed === told[0]) return `**No.** He was ahead from the flop on. ${match}`;
  return `**${passed.street === 'river' ? 'Yes, you' : 'You'} were ahead until the ${passed.street}.** ${match}`;
}
const NOBODY_SHOWN = 'He showed no hand, so nobody can tell who was ahead.';

/** "AcKd" */
const highFirst = (combo: string) => cardsOf(orderedCombo(combo)).toReversed().join('');
