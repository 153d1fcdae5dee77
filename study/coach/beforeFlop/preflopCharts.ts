import type { HandRecord } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import { chartBetween, gameOf, type PlayedChart } from '../../preflop/chartAtTable';
import { whyUncharted } from '../../preflop/chartLimits';
import { CHART_FAMILIES, type ChartFamily } from '../../preflop/chartReading';
import { type NamedSeat, seatOf, tableSeat } from '../../preflop/chartSpot';
import { decisionsBefore, raisersBefore } from '../../preflop/table';
import { theSeat } from '../../seatLabels';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import type { AskedSubject, CoachQuestion } from '../question/coachQuestion';
import { JUDGED, OPPONENT, PLAYER } from '../question/coachQuestion';

/**
 * The charts of a decision that a question names in place of the hand's own, one for each player whose raise it can answer; or why
 * there are none. Null for the hand's own decision.
 */
export function chartsAsked(
  question: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
): PlayedChart[] | string | null {
  const players = playersNamed(question, hand, decision);
  const { own, hero, versus, raisers, isHandsRaiser } = players;
  // "If he 3-bets, has he aces?" is about the hands with which he answers the open.
  const { condition, isAboutOpponent } = question;
  const his = isAboutOpponent && condition?.by === 'opponent' && condition.raise;
  const named = his ? his - 1 : (question.preflop?.raises ?? raisesMeant(question, players));
  const raises = named === null ? null : raisesFaced(named);
  const isHero = isSameSeat(own, hero);
  // "What if I raise?" is about this decision.
  const isOwnRaise = versus !== null && isSameSeat(versus, hero) && question.condition?.by === 'player';
  if (isHero && isOwnRaise && question.actions.length === 0) return null;
  if (raises === null || (isHero && raises === raisers.length && (isHandsRaiser || raises === 0))) return null;
  // "Squeeze?" and "Open?" behind other raises mean the one that he can make now.
  const isOwnPlay = isHero && !versus && !question.preflop?.seat && !question.condition;
  // "Was not reraising the mistake?" beside a 3-bet. "Was my open?" asks for the raise that he has made.
  const isJudged = JUDGED.includes(question.subject) && raises < raisers.length && !isSameSeat(raisers[raises]!, hero);
  if (isOwnPlay && raises < raisers.length && (OF_OWN_PLAY.includes(question.subject) || isJudged)) return null;
  // "Is AQ good enough to raise again?" Two more raises lie between this decision of his and the next, so he means the one that he can make.
  const isOutOfTurn = isHero && !versus && raisers.length > 0 && raises === raisers.length + 1;
  if (isOutOfTurn && question.subject === 'choice' && !question.condition) return null;

  // Who has opened answers the 3-bet, and somebody else the 4-bet.
  const ownRaise = raisers.findIndex(raiser => isSameSeat(raiser, own));
  if (ownRaise !== -1 && raises > ownRaise && (raises - ownRaise) % 2 === 1) {
    // "Does he 3-bet with aces?" Who has raised last is asked about that raise, whatever it is called.
    return isAboutOpponent && ownRaise === raisers.length - 1 ? null : (ofOther() ?? noChartFrom(own));
  }

  const game = gameOf(hand, decision.actionIndex);
  // "If the BB 3-bets": the player has called somebody else's open, or answers it.
  const hasOtherRaisers = isHero && raises === 2 && raisers.length === 1 && !isSameSeat(raisers[0]!, hero);
  const reason = whyUncharted({ ...game, raises, hasOtherRaisers });
  if (reason) return reason;
  const family = CHART_FAMILIES[raises]!;
  const charts = (family === 'rfi' ? [null] : facedBy(family, players)).flatMap(
    other => chartBetween(family, own, other, game) ?? [],
  );
  // At a full table several seats share a chart.
  const isFirst = ({ spot }: PlayedChart, place: number) =>
    charts.findIndex(chart => chart.spot.seat === spot.seat && chart.spot.versus === spot.versus) === place;
  return charts.length > 0 ? charts.filter(isFirst) : (ofOther() ?? noChartFrom(own));

  /** "Would he not reraise AK?" Who has opened, and was raised by the player, can only mean a 4-bet. */
  function raisesFaced(raises: number): number {
    const isReraised =
      isAboutOpponent && isRaisedSmall(decision) && raisers.length > 0 && isSameSeat(raisers.at(-1)!, own);
    return isReraised && !his && raises === raisers.length ? raises + 1 : raises;
  }

  /** "How wide is the 3-bet?" Who has opened can't mean his own, and a big blind no open. */
  function ofOther() {
    const isOther = question.subject === 'preflopRange' && !question.preflop?.seat && !question.isAboutOpponent;
    return isOther ? chartsAsked({ ...question, isAboutOpponent: true }, hand, decision) : null;
  }
}

/** The charts of everybody who can open the pot. */
export function opensFromEverySeat(hand: HandRecord, decision: AskedDecision): PlayedChart[] {
  const game = gameOf(hand, decision.actionIndex);
  return hand.playerChips
    .map((_, player) => seatOf(hand, player))
    .sort((a, b) => turnOf(a) - turnOf(b))
    .flatMap(seat => chartBetween('rfi', seat, null, game) ?? []);
}

/** What everybody who still comes to act does when the player opens. Empty where a chart is missing. */
export function answersBehind(hand: HandRecord, decision: AskedDecision): PlayedChart[] {
  const game = gameOf(hand, decision.actionIndex);
  const hero = seatOf(hand, hand.info.heroSeatIndex);
  const behind = hand.playerChips.map((_, player) => seatOf(hand, player)).filter(seat => isEarlier(hero, seat));
  const answers = behind.flatMap(seat => chartBetween('open', seat, hero, game) ?? []);
  return answers.length === behind.length ? answers : [];
}

/** Whom "he" means: who has called or raised the player's own raise, or else the other one of the decision. */
export function whoAnswers(
  { actionScript, playerChips, info }: HandRecord,
  { actionIndex, input }: AskedDecision,
): string {
  const behind = actionScript.slice(actionIndex + 1).filter(entry => !entry.isNewStreet && entry.street === 'preflop');
  const next = behind.findIndex(entry => !entry.isNewStreet && entry.playerIndex === info.heroSeatIndex);
  const answer = behind
    .slice(0, next === -1 ? undefined : next)
    .findLast(entry => !entry.isNewStreet && entry.action.type !== 'fold');
  return answer && !answer.isNewStreet ? seatName(playerChips[answer.playerIndex]!.pos) : opponentIn(input);
}

const noChartFrom = ({ name }: NamedSeat) => `No chart has that decision from ${theSeat(name)}.`;

type Players = ReturnType<typeof playersNamed>;

/** `own` is who decides, and `versus` whose raise he answers, where the question says so. */
function playersNamed(question: CoachQuestion, hand: HandRecord, decision: AskedDecision) {
  const { preflop, isAboutOpponent } = question;
  const table = hand.playerChips.map((_, player) => seatOf(hand, player));
  const hero = table[hand.info.heroSeatIndex]!;
  const opponent = table.find(({ name }) => name === whoAnswers(hand, decision))!;
  const raisers = raisersBefore(hand, decision.actionIndex).map(player => table[player]!);
  const named = (label: string | null = null): NamedSeat | null => {
    if (label === PLAYER) return hero;
    if (label === OPPONENT) return opponent;
    const seat = label === null ? null : tableSeat(label, table.length);
    return seat && { ...seat, name: seatName(seat.pos) };
  };
  const answerer = isOfAnswer(question, decision, raisers.length) ? (raisers.at(-1) ?? opponent) : null;
  const own = named(preflop?.seat) ?? answerer ?? (isAboutOpponent ? opponent : hero);
  // "Do I raise every ace against the small blind?" Who has only limped has made no raise to answer.
  const hasLimped = (seat: NamedSeat) =>
    raisers.length === 0 &&
    !preflop?.isRaised &&
    decisionsBefore(hand, decision.actionIndex).some(
      ({ playerIndex, action }) => action.type === 'call' && isSameSeat(table[playerIndex]!, seat),
    );
  const other = named(preflop?.versus);
  const raiser = other && hasLimped(other) ? null : other;
  // "What has the BB when he 3-bets?"
  const versus = raiser && isSameSeat(raiser, own) ? null : raiser;
  return {
    table,
    hero,
    own,
    versus: versus ?? (answerer && own === answerer ? hero : null),
    raisers,
    isHandsRaiser: raisers.length > 0 && (!versus || isSameSeat(versus, raisers.at(-1)!)),
  };
}

/**
 * "A9 suited just calls there?" beside the player's open, and "QJs against a 3-bet?" beside his 3-bet: it is the other one who has to
 * answer such a raise.
 */
function isOfAnswer(
  { preflop, holdings, actions, condition, subject, isAboutOpponent }: CoachQuestion,
  decision: AskedDecision,
  raises: number,
) {
  const isOfPlay = OF_OWN_PLAY.includes(subject) || subject === 'preflopRange';
  const isOfHand = holdings.length > 0 && !isAboutOpponent && isOfPlay;
  if (!isRaisedSmall(decision) || !isOfHand || preflop?.seat || preflop?.versus || condition?.seat || condition?.size)
    return false;
  if (raises > 0) return preflop?.raises === raises + 1 && actions.length === 0;
  return !condition && (actions.join() === 'call' || (subject === 'comparison' && preflop?.raises === 1));
}

/** Who has called a small raise has called no all-in, and can have raised over it. */
export const isRaisedSmall = ({ action, row }: AskedDecision) =>
  row.played !== '' && action.type === 'raise' && !action.allin;

/** These are about what the player himself does. */
export const OF_OWN_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'options', 'frequency', 'sizing'];

/** How many have raised before, where the question gives no number. Null for the hand's own decision. */
function raisesMeant(
  { preflop, subject, holdings, condition, actions }: CoachQuestion,
  players: Players,
): number | null {
  const { own, hero, versus, raisers, isHandsRaiser } = players;
  if (!isSameSeat(own, hero)) {
    // "Does he fold if I raise?"
    if (condition?.by === 'player' && condition.action === 'raise') return raisers.length + 1;
    // "What does the BB call with?" Who sits behind the first to come in answers his raise.
    const isAnswer = actions.includes('call') || (subject === 'preflopRange' && actions.join() === 'fold');
    if (raisers.length === 0 && isEarlier(hero, own) && isAnswer) return 1;
    const ownRaise = raisers.findLastIndex(raiser => isSameSeat(raiser, own));
    // "And AA from the CO?" puts the player there, before or behind who has opened.
    const isFirstIn = raisers.length === 0 || isEarlier(own, raisers[0]!);
    const isSeatNamed = preflop?.seat && preflop.seat !== OPPONENT && !versus && !preflop.isRaised;
    if (OF_OWN_PLAY.includes(subject) || (isSeatNamed && subject !== 'reply'))
      return ownRaise !== -1 ? ownRaise : isFirstIn ? 0 : raisers.length;
    // "How does he play AA?" asks for the raise that he has made, or else for his answer to the player's.
    if (subject === 'reply' && holdings.length > 0) return ownRaise === -1 ? raisers.length + 1 : ownRaise;
  }
  if (versus && !isHandsRaiser && isEarlier(versus, own)) return 1;
  // "What if the 3-bet came from the big blind?" beside the one that he faces
  if (versus && !isHandsRaiser && raisers.length === 2 && isSameSeat(raisers[0]!, own)) return 2;
  // "A raise" is the one of the hand, or else one that answers his own.
  if (!preflop?.isRaised) return null;
  return isHandsRaiser ? raisers.length : raisers.length + 2;
}

/** Whose raise it can be: the one who is named, who has raised in the hand, the player himself, or else everybody. */
function facedBy(family: ChartFamily, { table, hero, own, versus, raisers }: Players): NamedSeat[] {
  // The opener faces a 3-bet from behind, everybody else a raise from before him.
  const canFace = (other: NamedSeat) => (family === '3bet' ? isEarlier(own, other) : isEarlier(other, own));
  if (versus) return [versus].filter(canFace);
  const inHand = [family === '3bet' ? raisers[1] : raisers[0], hero].find(seat => seat && canFace(seat));
  return inHand ? [inHand] : table.filter(canFace);
}

const isBlind = ({ pos }: NamedSeat) => pos === 'SB' || pos === 'BB';
const isSameSeat = (a: NamedSeat, b: NamedSeat) =>
  isBlind(a) || isBlind(b) ? a.pos === b.pos : a.fromButton === b.fromButton;

/** Before the flop the blinds act last. */
const turnOf = (seat: NamedSeat) => (seat.pos === 'BB' ? 2 : seat.pos === 'SB' ? 1 : -seat.fromButton);
export const isEarlier = (a: NamedSeat, b: NamedSeat) => turnOf(a) < turnOf(b);
