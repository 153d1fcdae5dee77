import type { HandRecord } from '../../../handHistory/handRecord';
import { chartBetween, gameOf, type PlayedChart, playedChartAt } from '../../preflop/chartAtTable';
import { CHART_FAMILIES } from '../../preflop/chartReading';
import { seatOf } from '../../preflop/chartSpot';
import { decisionsBefore, raisesBefore } from '../../preflop/table';
import type { AskedDecision } from '../decisionSpot';
import type { CoachQuestion } from '../question/coachQuestion';

/** A raise that the player can make or has made, and the charts for it. */
export type OwnRaise = { decision: AskedDecision; charts: PlayedChart };

/**
 * Which raise is spoken of: the one that is named, or else the one of this decision. Who faces an all-in can't raise any more, so he means
 * the raise that he has made. Null where no chart has it.
 */
export function ownRaiseAsked({ preflop }: CoachQuestion, hand: HandRecord, decision: AskedDecision): OwnRaise | null {
  const { heroSeatIndex } = hand.info;
  const raised = decisionsBefore(hand, decision.actionIndex).flatMap(({ playerIndex, action, index }) =>
    playerIndex === heroSeatIndex && action.type === 'raise' ? index : [],
  );
  const places = [...raised, ...(decision.input.stack_bb > 0 ? [decision.actionIndex] : [])];
  const named = places.find(place => raisesBefore(hand, place).length === preflop?.raises);
  const place = named ?? places.at(-1);
  const charts = place === undefined ? null : chartsNear(hand, place);
  return charts && { decision: { ...decision, actionIndex: place! }, charts };
}

/** Behind callers the charts against the raiser alone are the nearest. */
function chartsNear(hand: HandRecord, actionIndex: number): PlayedChart | null {
  const raises = raisesBefore(hand, actionIndex);
  const last = raises.at(-1);
  const family = CHART_FAMILIES[raises.length];
  const game = gameOf(hand, actionIndex);
  if (!last || !family || game.players === 2 || !game.isUsualGame) return playedChartAt(hand, actionIndex);
  const own = seatOf(hand, hand.info.heroSeatIndex);
  return playedChartAt(hand, actionIndex) ?? chartBetween(family, own, seatOf(hand, last.playerIndex), game);
}
