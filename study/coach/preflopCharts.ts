import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { chartBetween, gameOf, type NamedSeat, type PlayedChart, seatOf } from '../preflop/chartAtTable';
import { whyUncharted } from '../preflop/chartLimits';
import { playName } from '../preflop/chartPlays';
import { CHART_FAMILIES, type ChartFamily } from '../preflop/chartReading';
import { tableSeat } from '../preflop/chartSpot';
import { raisersBefore } from '../preflop/table';
import { theSeat } from '../seatLabels';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { OPPONENT, PLAYER } from './preflopWords';
import type { CoachQuestion } from './readQuestions';

/**
 * The charts of a decision that a question names in place of the hand's own, one for each player whose raise it can answer; or why
 * there are none. Null for the hand's own decision.
 */
export function chartsAsked(
  { preflop, isAboutOpponent, holdings, subject }: CoachQuestion,
  hand: HandRecord,
  { actionIndex, input }: AskedDecision,
): PlayedChart[] | string | null {
  const { seat = null, versus: facing = null, isRaised = false, about = null } = preflop ?? {};
  const table = hand.playerChips.map((_, player) => seatOf(hand, player));
  const hero = table[hand.info.heroSeatIndex]!;
  const opponent = table.find(({ name }) => name === opponentIn(input))!;
  const raisers = raisersBefore(hand, actionIndex).map(player => table[player]!);
  const named = (label: string | null): NamedSeat | null => {
    if (label === PLAYER) return hero;
    if (label === OPPONENT) return opponent;
    const found = label && tableSeat(label, table.length);
    return found ? { ...found, name: seatName(found.pos) } : null;
  };
  const own = named(seat) ?? (isAboutOpponent ? opponent : hero);
  const isHero = isSameSeat(own, hero);
  const versus = named(facing);
  const isHandsRaiser = raisers.length > 0 && (!versus || isSameSeat(versus, raisers.at(-1)!));
  const raises = preflop?.raises ?? raisesMeant();
  if (raises === null || (isHero && raises === raisers.length && (isHandsRaiser || raises === 0))) return null;
  // Behind a raise the player's next decision but this one comes after two more.
  const isOutOfTurn = isHero && raises > raisers.length && raisers.length > 0 && (raises - raisers.length) % 2 === 1;
  if (isOutOfTurn && about === 'hand' && !seat && !versus) {
    return `The next raise here is a ${playName(CHART_FAMILIES[raisers.length]!, 'raise')}.`;
  }

  const game = gameOf(hand, actionIndex);
  const reason = whyUncharted({ ...game, raises });
  if (reason) return reason;
  const family = CHART_FAMILIES[raises]!;
  const charts = (raises === 0 ? [null] : facedBy(family)).flatMap(
    other => chartBetween(family, own, other, game) ?? [],
  );
  // At a full table several seats share a chart.
  const isFirst = ({ spot }: PlayedChart, place: number) =>
    charts.findIndex(chart => chart.spot.seat === spot.seat && chart.spot.versus === spot.versus) === place;
  return charts.length > 0 ? charts.filter(isFirst) : `No chart has that decision from ${theSeat(own.name)}.`;

  /** "A raise" is the one of the hand, one before him, or else one that answers his own. */
  function raisesMeant(): number | null {
    // "How does he play AA?" asks for the raise that he has made, or for his answer to the player's. "And AA from the CO?" puts the
    // player there.
    const place = raisers.findLastIndex(raiser => isSameSeat(raiser, own));
    if (!isHero && subject === 'choice') return place === -1 ? raisers.length : place;
    if (!isHero && subject === 'reply' && holdings.length > 0) return place === -1 ? raisers.length + 1 : place;
    if (versus && !isHandsRaiser && isEarlier(versus, own)) return 1;
    if (!isRaised) return null;
    return isHandsRaiser ? raisers.length : raisers.length + 2;
  }

  function facedBy(family: ChartFamily): NamedSeat[] {
    // The opener faces a 3-bet from behind, everybody else a raise from before him.
    const canFace = (other: NamedSeat) => (family === '3bet' ? isEarlier(own, other) : isEarlier(other, own));
    const inHand = [family === '3bet' ? raisers[1] : raisers[0], hero].filter(seat => seat && canFace(seat));
    return (versus ? [versus] : inHand.length > 0 ? inHand.slice(0, 1) : table).flatMap(seat =>
      seat && canFace(seat) ? [seat] : [],
    );
  }
}

const isBlind = ({ pos }: NamedSeat) => pos === 'SB' || pos === 'BB';
const isSameSeat = (a: NamedSeat, b: NamedSeat) =>
  isBlind(a) || isBlind(b) ? a.pos === b.pos : a.fromButton === b.fromButton;

/** Before the flop the blinds act last. */
const turnOf = (seat: NamedSeat) => (seat.pos === 'BB' ? 2 : seat.pos === 'SB' ? 1 : -seat.fromButton);
const isEarlier = (a: NamedSeat, b: NamedSeat) => turnOf(a) < turnOf(b);
