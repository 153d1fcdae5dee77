import { groupBy } from '../../../figures/groupBy';
import { roundTo } from '../../../figures/rounding';
import type { BettingStreet, HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../../poker/actionCodes';
import type { Card } from '../../../poker/cards';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { orderedCombo } from '../../../solver/hands';
import { allOf, capitalized } from '../../../words/forms';
import { cardsOf, handArchetypeOf, isDrawArchetype } from '../../archetype';
import { heldWords } from '../../holdingWords';
import { raisesBefore } from '../../preflop/table';
import { normalizePositionName } from '../../seatLabels';
import { comparedWith } from '../../strengths';
import { isSuch } from '../askable';
import { bestFiveWords } from '../cards/bestFive';
import { dealtOn } from '../cards/boardAlone';
import { BEFORE, isWholeHand } from '../decisionsAsked';
import { percent } from '../mix';
import { isCardNamed } from '../question/cardNamed';
import type { AskedSubject, CoachQuestion, Condition } from '../question/coachQuestion';
import { type Holding, isHolding, isKind, SHOWN, startingKindOf } from '../question/holdings';
import { outsBetween, savingCardsWords } from './hisOuts';

const AFTER_FLOP: readonly BettingStreet[] = ['flop', 'turn', 'river'];

type Shown = HandRecord['spoilers'][number];

/** What the other one of a decision has shown, or else whoever did. A spot that is practised ends before anybody shows. */
export const shownBy = (opponent: string, { spoilers = [] }: HandRecord): Shown | undefined =>
  spoilers.find(({ pos }) => normalizePositionName(pos) === normalizePositionName(opponent)) ?? spoilers[0];

/**
 * What a question means once the other one has shown his hand: who asks whether he was ahead, unlucky or beaten by a good play asks first
 * of all about that hand. Null for any other.
 */
export function askedOfShown(
  question: CoachQuestion,
  hand: HandRecord,
  his: Shown,
  viewed: BettingStreet,
): CoachQuestion[] | null {
  const { subject, actions, condition, isPast, isAboutOpponent } = question;
  if (question.isOfWholeRange) return null;
  const { card1, card2 } = hand.preflopSummary.cards!;
  const shown = orderedCombo(his.cards.card1 + his.cards.card2);
  const isOn = (holding: Holding, combo: string) =>
    AFTER_FLOP.some(street => isHolding(holding, combo, dealtOn(street, hand) ?? []));
  // "So I was 50:50 with kings?" names his own hand, which is known.
  const holdings =
    subject === 'equity' && !question.streets.includes('preflop')
      ? question.holdings.filter(one => !isOn(one, orderedCombo(card1 + card2)))
      : question.holdings;
  // "Was I ahead?" "Was he bluffing?" "What did he have?"
  const isOfHand = (subject === 'bluffs' && isPast) || subject === 'opponentRange';
  const isOfMatch =
    (subject === 'equity' && (isPast || isAboutOpponent || actions.length === 0)) || (isOfHand && isAboutOpponent);
  const hisPos = normalizePositionName(his.pos);
  // "How far behind was I when he called?" "How many percent did I have when he shoved?"
  const last = hisPlays(hand, hisPos, OF_ALL_PLAYS).at(-1);
  // "How often do I win that when the money goes in?" It went in when he shoved.
  const isMoneyIn = condition?.by === 'player' && condition.action === 'all-in' && last?.type === 'all-in';
  const done = condition && !condition.after && !condition.isInstead ? streetOf(condition, hand, hisPos) : null;
  const moment = isMoneyIn ? last.street : done;
  const isCalled = condition?.action === 'call' && last?.type === 'call';
  const isHad = (kind: Holding) => isKind(kind) && isOn(kind, shown);
  // "Did he have the straight already?" "Was I the favourite, he had a flush draw and an ace?"
  const isOfKind = (isAboutOpponent || subject === 'equity') && isPast && holdings.every(isHad);
  if (
    isOfMatch &&
    (holdings.length === 0 || isOfKind) &&
    (condition === null || (moment && (condition.isTold || isCalled || isMoneyIn)))
  ) {
    const streets = moment ? [moment] : question.streets;
    // "How many percent do I have against AK?" is about his own hand.
    const isHisShare = isAboutOpponent && question.holdings.length === 0;
    const match = { ...question, ...OF_MATCH, isAboutOpponent: isHisShare, holdings: [shown], streets };
    // "When did he get ahead?" "Was I behind the whole time?" That tells all of it.
    const isAll = subject === 'equity' && (isAboutOpponent || isWholeHand(question) || holdings.length > 0);
    const bet = subject === 'bluffs' && lastBet(question, hand, his);
    if (bet)
      return [
        { ...question, holdings: [shown] },
        { ...question, streets: [bet.street] },
      ];
    return isAll ? [match] : [match, question];
  }
  // "Why did he go all-in with nothing?" He had his reasons for that hand, whatever the player calls it.
  const isOfHis = (one: Holding) => one === 'nothing' || one === SHOWN || isHad(one) || isHolding(one, shown, []);
  if (subject === 'hisReason' && holdings.every(isOfHis)) {
    const isDone = hisPlays(hand, hisPos, question).length > 0;
    // "Why does he raise there?" is about others, who do so.
    if (!isDone && !isPast) return null;
    // "Why didn't he raise?" What he did instead may have been wrong.
    return isDone || condition
      ? hisReasons(question, hand, his, viewed)
      : askedOfHisPlays({ ...question, holdings: [shown], isPast: true }, hand, his.pos, viewed);
  }
  // "How many outs did I have?" "How many rivers were bad for me?" "Which diamonds don't help me?"
  const isOfOuts = subject === 'nextCards' && !isAboutOpponent && holdings.length + actions.length === 0;
  const isOfAllOuts = question.card === null || /^(?:harmful|helping|[cdhs])$/.test(question.card);
  if (isOfOuts && isOfAllOuts && !condition && outsThen(question, hand, his))
    // What a draw was worth, and which cards are bad, hangs on all that he can have, too.
    return [{ ...question, holdings: [shown] }, ...(question.card || hasDrawn(hand) ? [question] : [])];
  // "Should I have bet more to get him out?" How much is right, and what he would have done
  const [bet] = actions;
  if (subject === 'sizing' && holdings[0] === SHOWN && bet) {
    const instead = { by: 'player', action: bet, size: question.size, isInstead: true } as const;
    const other = { raise: null, street: null, seat: null, after: null, isTold: false };
    const answer = { subject: 'reply', isAboutOpponent: true, actions: ['fold'], size: null } as const;
    return [
      { ...question, holdings: [] },
      { ...question, ...answer, actions: ['fold'], holdings: [shown], condition: { ...other, ...instead } },
    ];
  }
  // "Would he have called a bigger bet?" With that hand, and with all that he could hold
  const isSupposed =
    condition?.by === 'player' &&
    condition.isInstead &&
    isSizedAggression(condition.action) &&
    !actions.some(type => type === 'check' || type === 'bet');
  if (subject === 'reply' && isSupposed && holdings.length === 0 && !question.streets.includes('preflop'))
    return [{ ...question, holdings: [shown] }, question];
  // "He had a set on the end, can he ever fold that?" All sets are told, and the one that he showed.
  const [made, ...more] = holdings;
  const isOfMade = made !== undefined && more.length === 0 && isHad(made) && !startingKindOf(made);
  if (subject === 'reply' && isOfMade && !question.streets.includes('preflop'))
    return [question, { ...question, holdings: [shown] }];
  // "Did I play it badly, or was it bad luck?"
  if (isWholeHand(question) && actions.length === 0 && (subject === 'mistakes' || subject === 'verdict'))
    return [question, { ...question, ...OF_MATCH, streets: [], holdings: [shown] }];
  // "Three barrels with AK and he looks me up with T9, a good call?"
  const named = holdings.filter(one => !isKind(one) && !isHolding(one, card1 + card2, []));
  const isHis =
    named.length === 1 && isHolding(named[0]!, shown, []) && holdings.every(one => !isKind(one) || isHad(one));
  // "Only 57% against six high?" What he draws to tells why.
  if (subject === 'standing' && holdings[0] === SHOWN) {
    // "What were my chances?" "And when the king fell?"
    const came = AFTER_FLOP.find(street => isDealtOn(street, question.card, hand));
    if (came) return [{ ...question, ...OF_MATCH, card: null, holdings: [shown], streets: [came] }];
    const streets = drawingStreets(moment ? [moment] : question.streets, hand, his);
    const outs = { ...OF_MATCH, subject: 'nextCards', isAboutOpponent: true, heard: null } as const;
    return [{ ...question, ...outs, actions: [], holdings: [shown], streets }];
  }
  // "He had the ace ten of hearts, what were his odds of getting there?" He drew as long as he was behind.
  const isOfHisDraw = isHis || (isAboutOpponent && (holdings.length === 0 || holdings[0] === SHOWN));
  // "Which draw did Q8 have on the turn?"
  if ((subject === 'nextCards' && isOfHisDraw) || (subject === 'board' && isHis)) {
    // What he could hit on the river, he drew to on the turn.
    const meant = isAboutOpponent && isPast ? question.streets.map(one => BEFORE[one] ?? one) : question.streets;
    const streets = drawingStreets(meant, hand, his);
    const outs = { subject: 'nextCards', isAboutOpponent: true, isPast: false, card: null, heard: null } as const;
    return [{ ...question, ...outs, holdings: [shown], streets }];
  }
  // "Is 85 suited a call in the big blind against my raise?" The charts know his seat.
  const isBefore = question.streets.join() === 'preflop' || question.preflop?.raises != null;
  if (isHis && isBefore && actions.length > 0 && OF_HIS_START.includes(subject))
    return askedOfHisPlays({ ...question, streets: ['preflop'], isAboutOpponent: true }, hand, his.pos, viewed);
  // "Was 96 a bad jam there?", "And his turn call with Q8, just a gutshot or more?"
  const isOfHisPlay = (subject === 'reply' || subject === 'replyHands') && !condition && holdings.some(isKind);
  if (isHis && actions.length > 0 && (subject === 'mistakes' || subject === 'verdict' || isOfHisPlay))
    return askedOfHisPlays({ ...question, subject: 'hisVerdict', isAboutOpponent: true }, hand, his.pos, viewed);
  const answer = asHisAnswer(question, shown, card1 + card2);
  return answer && [answer];
}

function hasDrawn(hand: HandRecord): boolean {
  const { card1, card2 } = hand.preflopSummary.cards!;
  return AFTER_FLOP.some(street => {
    const board = dealtOn(street, hand);
    return street !== 'river' && board !== null && isDrawArchetype(handArchetypeOf(orderedCombo(card1 + card2), board));
  });
}

function isDealtOn(street: BettingStreet, named: CoachQuestion['card'], hand: HandRecord): boolean {
  const board = dealtOn(street, hand) ?? [];
  const before = street === 'flop' ? [] : board.slice(0, -1);
  return named !== null && board.slice(before.length).some(card => isCardNamed(card, named, before));
}

/** Where his next card is asked about: the last street that is meant on which the player was still ahead. */
function drawingStreets(named: readonly BettingStreet[], hand: HandRecord, his: Shown): BettingStreet[] {
  const before = matchOf(hand, his).filter(({ street }) => street !== 'river');
  const meant = before.filter(({ street }) => named.length === 0 || named.includes(street));
  const last = [meant, before].flatMap(some => some.findLast(({ lead }) => lead <= 0) ?? [])[0] ?? before[0];
  return last ? [last.street] : [];
}

const OF_HIS_START: readonly AskedSubject[] = ['choice', 'frequency', 'preflopRange', 'hisReason', 'reply', 'verdict'];

/** "Did he play it well?" "Was his call before the flop ok?" "Was that a bad call with A9?" Each of his plays that is meant, with his hand. */
export function askedOfHisPlays(
  question: CoachQuestion,
  hand: HandRecord,
  opponent: string,
  viewed: BettingStreet,
): CoachQuestion[] {
  const his = shownBy(opponent, hand);
  const shown = his && orderedCombo(his.cards.card1 + his.cards.card2);
  const named = question.holdings.filter(holding => !isKind(holding) && holding !== SHOWN);
  const isShown = shown && (named.length === 0 || named.some(one => isHolding(one, shown, [])));
  const holding = isShown ? shown : named[0];
  // "Should he have raised there?" Without a hand all that he does there is told.
  if (!holding && question.actions.length > 0)
    return [{ ...question, subject: 'reply', holdings: question.holdings.filter(isKind) }];
  if (!holding) return [question];
  const seat = normalizePositionName(his && holding === shown ? his.pos : opponent);
  const asked = playsMeant(hisPlays(hand, seat, question), question, viewed);
  // "Shouldn't he have raised his nines somewhere earlier?" His open is not what is meant.
  const isOfLater = isWholeHand(question) && question.actions.length > 0;
  // "Should he have raised the turn?" What he did there instead was right or wrong.
  const isOnlyBet = question.actions.join() === 'raise' && asked.every(({ type }) => type === 'bet');
  const isOnlyOpen = isOfLater && asked.every(({ street }) => street === 'preflop');
  const isOther = question.isPast && (asked.length === 0 || isOnlyBet || isOnlyOpen);
  const streets = asked[0] && !isOnlyOpen ? [asked[0].street] : question.streets;
  const done = isOther ? hisPlays(hand, seat, { ...OF_ALL_PLAYS, streets }) : asked;
  const later = done.filter(({ street }) => street !== 'preflop');
  // "He never raised with his KT. Did he play it properly?"
  const plays = isOther && later.length > 0 ? later : done;
  // "Would that have been a bad call?" beside his fold
  if (plays.length === 0) return [{ ...question, subject: 'reply', holdings: [holding] }];
  return plays.map(({ street, type, raises }) => ({
    ...question,
    // Before the flop the charts tell what is played.
    subject: street === 'preflop' ? 'reply' : 'hisVerdict',
    streets: [street],
    actions: [type],
    holdings: [holding],
    // Of one play more is told than of all.
    isPast: question.isPast && plays.length === 1,
    size: null,
    condition: null,
    // What he has shown and done is surely meant.
    heard: null,
    preflop: street === 'preflop' ? { ...NO_VERSUS, raises, seat } : null,
  }));
}

/** "Why did he check it twice?" Each of his plays that is meant has its own reason. */
function hisReasons(question: CoachQuestion, hand: HandRecord, his: Shown, viewed: BettingStreet): CoachQuestion[] {
  const { holdings, condition, actions } = question;
  const hisPos = normalizePositionName(his.pos);
  const shown = orderedCombo(his.cards.card1 + his.cards.card2);
  const reason = { ...question, holdings: [shown], heard: null };
  // "What is he doing calling a check-raise?"
  const isPlayed = condition?.by === 'player' && !condition.size && !condition.isInstead;
  const answered = isPlayed ? streetOf(condition, hand, hisPos) : null;
  if (actions.length === 0 || (condition && !answered)) return [reason];
  const meant = { ...question, streets: answered ? [answered] : question.streets };
  const plays = hisPlays(hand, hisPos, meant);
  // "Why did he keep betting with ace high?" That was where he had no more than that.
  const isThere = ({ street }: HisPlay) =>
    holdings.every(one => !isKind(one) || isHolding(one, shown, dealtOn(street, hand) ?? []));
  const there = plays.filter(isThere);
  return playsMeant(there.length > 0 ? there : plays, meant, viewed).map(({ street, type }) => ({
    ...reason,
    streets: [street],
    actions: [type],
  }));
}

/** "Was that a good call?" speaks of one: that on the street in view, or else the last. */
const playsMeant = (plays: HisPlay[], { streets, actions }: CoachQuestion, viewed: BettingStreet): HisPlay[] =>
  streets.length > 0 || actions.length === 0
    ? plays
    : [plays.find(({ street }) => street === viewed) ?? plays.at(-1) ?? []].flat();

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

/** Where somebody did last what a question tells of him: "when he shoved". Null for what nobody did. */
function streetOf({ by, action, street }: Condition, { actionScript, info, playerChips }: HandRecord, hisPos: string) {
  const player =
    by === 'player' ? info.heroSeatIndex : playerChips.findIndex(({ pos }) => normalizePositionName(pos) === hisPos);
  const streetWhere = (isMeant: (entry: ScriptAction) => boolean) =>
    (street ? [street] : ALL_STREETS).findLast(one =>
      actionScript.some(
        entry => !entry.isNewStreet && entry.street === one && entry.playerIndex === player && isMeant(entry),
      ),
    );
  // Whoever speaks of a raise means no bet, where there was one.
  return (
    streetWhere(entry => entry.action.type === action) ?? streetWhere(entry => isSuch(action, entry.action)) ?? null
  );
}
type HisPlay = { street: BettingStreet; type: ActionKind; raises: number; sizeBb: number };

/** What somebody did last on each of the streets that are meant; of that, what fits the play and the size that are named. */
function hisPlays(
  hand: HandRecord,
  seat: string,
  { streets, actions, size, condition, figures }: PlaysMeant,
): HisPlay[] {
  const player = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === seat);
  const isNamed = (entry: ScriptAction) => actions.length === 0 || actions.some(type => isSuch(type, entry.action));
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
  // "Does he normally raise 77 there?" His all-in is meant only where he made no smaller raise.
  const exact = later.filter(({ type }) => actions.includes(type));
  return [ofSize, exact, later, all].find(some => some.length > 0) ?? [];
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
  // "How much would I have to bet to get AJ to fold?"
  const isToFold = subject === 'sizing' && actions.length > 0 && actions.every(isSizedAggression);
  const isOfPlay = subject === 'choice' || subject === 'sizing';
  const isBefore = streets.includes('preflop') || preflop?.raises != null;
  if (!isShown || !(isAnswer || isToFold) || !isOfPlay || isBefore || condition?.after) return null;
  if (subject === 'sizing') return { ...question, isAboutOpponent: false, holdings: [shown] };
  return {
    ...question,
    subject: 'reply',
    isAboutOpponent: true,
    holdings: [shown],
    condition: condition && { ...condition, by: 'player', seat: null },
    preflop: null,
  };
}

/**
 * "Was I ahead of him?" "When did he pass me?" The hand that he showed tells it street by street: "KcJd had 59% on the flop and 9% on the
 * turn, and was beaten on the river". Null for any other question, and where nobody saw a flop.
 */
export function againstShown(question: CoachQuestion, hand: HandRecord): string | null {
  const { subject, holdings, actions, condition } = question;
  const isOfMatch = subject === 'equity' || subject === 'standing' || subject === 'bluffs';
  const shown = hand.spoilers?.find(({ cards }) => orderedCombo(cards.card1 + cards.card2) === holdings[0]);
  if (subject === 'nextCards' && shown) return outsThen(question, hand, shown);
  if (!isOfMatch || !shown || holdings.length > 1 || condition) return null;
  // "How many outs did I still have against T9?"
  const saving = subject === 'equity' && question.isOfCount ? outsThen(question, hand, shown) : null;
  if (saving) return saving;
  if (subject === 'bluffs') return bluffWords(question, hand, shown);
  return actions.length > 0 ? null : (matchThen(question, hand, shown) ?? matchWords(hand, shown));
}

/** What he bet last after the flop. */
const lastBet = (question: CoachQuestion, hand: HandRecord, { pos }: Shown): HisPlay | undefined =>
  hisPlays(hand, normalizePositionName(pos), { ...question, actions: ['bet', 'raise', 'all-in'] }).findLast(
    ({ street }) => street !== 'preflop',
  );

/** "Was he bluffing?" Where he has never bet, who was ahead tells. */
function bluffWords(question: CoachQuestion, hand: HandRecord, shown: Shown): string | null {
  const bet = lastBet(question, hand, shown);
  const board = bet && dealtOn(bet.street, hand);
  if (!board) return matchWords(hand, shown);
  const combo = orderedCombo(shown.cards.card1 + shown.cards.card2);
  const archetype = handArchetypeOf(combo, board);
  const verdict = archetype.madeTier !== 'HighCard' ? 'No' : isDrawArchetype(archetype) ? 'Half a bluff' : 'Yes';
  return `**${verdict}: he had ${heldWords(combo, board)} on the ${bet.street}.** ${figuresOf(matchOf(hand, shown), hand, shown)}`;
}

/** What the player's hand had against his on each street that was dealt. `lead`: above 0 where his was the better one as it stood. */
function matchOf(hand: HandRecord, { cards }: Shown): StreetMatch[] {
  const own = orderedCombo(hand.preflopSummary.cards!.card1 + hand.preflopSummary.cards!.card2);
  const combo = orderedCombo(cards.card1 + cards.card2);
  return AFTER_FLOP.flatMap(street => {
    const board = dealtOn(street, hand);
    const match = board && comboEquityVsRange(own, [{ combo, weight: 1 }], board);
    const lead = board ? Math.sign(comparedWith(own, board)(combo)) : 0;
    return match ? { street, equity: match.equity, lead, held: heldWords(combo, board) } : [];
  });
}
type StreetMatch = { street: BettingStreet; equity: number; lead: number; held: string };

/** What the hand that he showed had against the player's. Null where the street wasn't dealt. */
export function hisEquityOn(street: BettingStreet, hand: HandRecord, shown: Shown): number | null {
  const own = matchOf(hand, shown).find(one => one.street === street);
  return own ? 1 - own.equity : null;
}

/** Who had the better hand in the end: 1 for the player, 0.5 for both. Null where the river wasn't dealt. */
export const outcomeAgainst = (hand: HandRecord, shown: Shown): number | null =>
  matchOf(hand, shown).find(({ street }) => street === 'river')?.equity ?? null;

/** "He had the better hand until the river." A draw can have more equity all the same. */
function leadWords(match: readonly StreetMatch[]): string {
  const turns = match.filter(({ lead }, place) => lead !== match[place - 1]?.lead);
  const [first, second, ...others] = turns;
  const wordsOf = ({ lead }: StreetMatch) => LEADS[`${lead}`]!;
  if (!second) return `${capitalized(wordsOf(first!))} from the flop on`;
  return others.length === 0 && first!.lead !== 0
    ? `${capitalized(wordsOf(first!))} until the ${second.street}`
    : capitalized(allOf(turns.map(one => `${wordsOf(one)} on the ${one.street}`)));
}
const LEADS: Record<string, string> = {
  '1': 'he had the better hand',
  '0': 'both hands were worth the same',
  '-1': 'you had the better hand',
};

/** "What were his odds on the flop?" That street before the others. Null where no street before the river is named. */
function matchThen({ streets, isAboutOpponent }: CoachQuestion, hand: HandRecord, shown: Shown): string | null {
  const match = matchOf(hand, shown);
  const then = match.find(({ street }) => street !== 'river' && streets.join() === street);
  if (!then) return null;
  const [who, equity] = isAboutOpponent ? ['He', 1 - then.equity] : ['You', then.equity];
  return `**${who} had ${percent(equity)} equity on the ${then.street}.** ${leadWords(match)}${favouriteWords(match)}. ${figuresOf(match, hand, shown)}`;
}

/** Who was ahead when, by how much, and what he had made by then. Null where nobody saw a flop. */
export function matchWords(hand: HandRecord, shown: Shown): string | null {
  const match = matchOf(hand, shown);
  return match.length > 0 ? `**${leadWords(match)}${favouriteWords(match)}.** ${figuresOf(match, hand, shown)}` : null;
}

/** "So I was the favourite against his AK?" A draw can be one against a better hand. */
function favouriteWords(match: readonly StreetMatch[]): string {
  const drawn = match.filter(({ street, lead, equity }) => street !== 'river' && lead * (equity - 0.5) > 0);
  const [first] = drawn;
  if (!first) return '';
  const streets = allOf(drawn.filter(({ lead }) => lead === first.lead).map(({ street }) => street));
  return `, but ${first.lead > 0 ? 'you were' : 'he was'} the favourite on the ${streets}`;
}

/**
 * "Did I have any outs?" "How did he get there?" Whoever was behind has some, against the hand that was shown. What came on the river was
 * drawn to on the turn. Null where no card was to come.
 */
function outsThen({ streets, card, isAboutOpponent }: CoachQuestion, hand: HandRecord, shown: Shown): string | null {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const [own, his] = [card1 + card2, shown.cards.card1 + shown.cards.card2].map(highFirst) as [string, string];
  const meant = streets.map(street => ((street === 'river' || card) && BEFORE[street]) || street);
  const there = matchOf(hand, shown).filter(
    ({ street }) => street !== 'river' && (meant.length === 0 || meant.includes(street)),
  );
  // The last cards that he paid for count, or all that came after an all-in.
  const hasPlayed = (street: BettingStreet) =>
    hand.actionScript.some(entry => !entry.isNewStreet && entry.street === street);
  const allBehind = there.filter(({ lead }) => lead > 0);
  const behind = allBehind.findLast(({ street }) => hasPlayed(street)) ?? allBehind[0];
  const isOfHis = isAboutOpponent || card === 'harmful' || !behind;
  const then = isOfHis ? (there.findLast(({ lead }) => lead <= 0) ?? there.at(-1)) : behind;
  const board = then && dealtOn(then.street, hand);
  if (!board) return null;
  const seat = normalizePositionName(shown.pos);
  if (!isOfHis)
    return `${savingCardsWords(own, his, [{ combo: his, weight: 1 }], board)} So it stood against the ${his} that ${seat} showed: ${own} had **${percent(then.equity)}** equity on the ${then.street}.`;
  const isAsked = isAboutOpponent || card === 'harmful';
  const lead = then.lead < 0 ? `You were ahead of ${seat}` : 'Both hands were worth the same';
  const ahead = isAsked ? '' : `**${lead} on the ${then.street}.** `;
  return `${ahead}${outsBetween(his, own, board)}${cameWords(his, own, board, dealtOn('river', hand) ?? [])}`;
}

/** "How did he even get the straight?" Empty where the next card was no help to him. */
function cameWords(his: string, own: string, board: readonly Card[], dealt: readonly Card[]): string {
  const then = dealt.slice(0, board.length + 1);
  const isAhead = (cards: readonly Card[]) => comparedWith(own, cards)(his) > 0;
  return then.length > board.length && !isAhead(board) && isAhead(then)
    ? ` The ${then.at(-1)} was one of them: he then had ${bestFiveWords(his, then)}, and you ${bestFiveWords(own, then)}.`
    : '';
}

function figuresOf(match: readonly StreetMatch[], hand: HandRecord, shown: Shown): string {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const last = match.find(({ street }) => street === 'river');
  const before = match
    .filter(one => one !== last)
    .map(({ street, equity }) => `**${percent(equity)}** on the ${street}`);
  const end = last ? `, and ${LAST[last.equity]} on the river` : '';
  const held = [...groupBy(match, one => one.held)].map(
    ([words, there]) => `${words} on the ${allOf(there.map(({ street }) => street))}`,
  );
  return `${normalizePositionName(shown.pos)} showed ${highFirst(shown.cards.card1 + shown.cards.card2)}. Against it ${highFirst(card1 + card2)} had ${allOf(before)}${end}. He had ${allOf(held)}.`;
}
const LAST: Record<number, string> = { 0: 'was beaten', 0.5: 'split the pot', 1: 'won' };

/**
 * "So 10 cards. Was the price good enough for that?" Whoever has heard of his outs against the hand that was shown measures the call by
 * them. Null for any other question.
 */
export function equityByOuts(
  { subject, follows, holdings, condition }: CoachQuestion,
  hand: HandRecord,
  street: BettingStreet,
): { pct: number; against: string } | null {
  const [his] = hand.spoilers ?? [];
  const isOfOuts = subject === 'callWorth' && follows?.subject === 'nextCards' && !follows.isAboutOpponent;
  if (!his || !isOfOuts || condition || holdings.length > 0 || !outsThen(follows, hand, his)) return null;
  const own = matchOf(hand, his).find(one => one.street === street);
  const against = `the ${highFirst(orderedCombo(his.cards.card1 + his.cards.card2))} that he showed`;
  return own && own.lead > 0 ? { pct: roundTo(own.equity * 100, 1), against } : null;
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
  const match = shown ? matchOf(hand, shown) : [];
  if (!shown || match.length === 0) return NOBODY_SHOWN;
  const told = figuresOf(match, hand, shown);
  if (match.at(-1)!.lead <= 0) return `**No.** He didn't pass you. ${told}`;
  const passed = match[match.findLastIndex(({ lead }) => lead <= 0) + 1]!;
  if (passed === match[0]) return `**No.** He had the better hand from the flop on. ${told}`;
  return `**${passed.street === 'river' ? 'Yes, you' : 'You'} had the better hand until the ${passed.street}.** ${told}`;
}
const NOBODY_SHOWN = 'He showed no hand, so nobody can tell who was ahead.';

/** "AcKd" */
const highFirst = (combo: string) => cardsOf(orderedCombo(combo)).toReversed().join('');
