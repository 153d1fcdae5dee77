import { classifyHand } from '../../classification/classifyHand';
import { VOV_ACTION, VOV_STREET } from '../../classification/dimensions';
import type { SpotFact } from '../../classification/facts';
import { labelOfSpot } from '../../classification/spotIds';
import { sumOf } from '../../figures/sums';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import type { Counterplay } from '../../insights/opponents/counterplay';
import type { Hint } from '../../insights/opponents/hints';
import { isSizedAggression } from '../../poker/actionCodes';
import { otherSide } from '../../poker/solverNode';
import { handClassOfCombo } from '../../poker/startingHands';
import { CLEAR_SHARE } from '../bestPlay';
import type { FlopSpot } from '../flopSpot';
import type { SolvedAction } from '../grading';
import type { HeroDecision } from '../heroDecisions';
import { playedChartAt } from '../preflop/chartAtTable';
import { isClear, playedMix } from '../preflop/chartPlays';

/** What the solver does with the hero's hand, where it knows the decision. */
export type SolversActions = readonly Pick<SolvedAction, 'actionId' | 'frequency'>[];

const MOST_HINTS = 3;

/**
 * The sentences that help in this decision, the best first. What one of them asks for must be possible there, and nothing that the solver
 * or the charts clearly leave: where another play earns more against such an opponent, that is told in figures.
 */
export function hintsAt(
  hand: HandRecord,
  spot: FlopSpot,
  decision: HeroDecision,
  hints: readonly Hint[],
  actions?: SolversActions,
): string[] {
  if (hints.length === 0) return [];
  const places = placesAt(hand, spot, decision);
  const asked = askedPlays(hand, spot, decision, actions);
  return hints
    .filter(({ at }) => at.some(place => places.some(words => place.split('/').every(word => words.includes(word)))))
    .filter(({ advises }) => advises.length === 0 || advises.some(play => asked.includes(ASKS_FOR[play])))
    .slice(0, MOST_HINTS)
    .map(({ text }) => (/[.!?]$/.test(text) ? text : `${text}.`));
}

type Asked = 'bet' | 'call' | 'fold';
/** A raise is a bet, too. Nobody is asked to fold: a hint says what to do against somebody. */
const ASKS_FOR: Record<Counterplay, Asked> = {
  steal: 'bet',
  reraise: 'bet',
  bluff: 'bet',
  cbet: 'bet',
  thinValue: 'bet',
  raise: 'bet',
  float: 'call',
  callDown: 'call',
  respect: 'fold',
};

/** What the hero may be asked for. */
function askedPlays(hand: HandRecord, { heroCards }: FlopSpot, decision: HeroDecision, actions?: SolversActions) {
  const { isFacingBet } = decision.input.potOdds;
  const asked: Asked[] = [...(canBet(decision) ? ['bet' as const] : []), ...(isFacingBet ? ['call' as const] : [])];
  if (decision.street === 'preflop') {
    const charts = playedChartAt(hand, decision.actionIndex);
    if (!charts) return asked;
    const mix = playedMix(charts, handClassOfCombo(heroCards.join(''))!);
    const played = (isClear(mix) ? mix.slice(0, 1) : mix).filter(({ play }) => play !== 'fold');
    return asked.filter(one => played.some(({ play }) => (play === 'call' ? 'call' : 'bet') === one));
  }
  if (!actions?.length) return asked;
  const shareOf = (play: Asked) =>
    sumOf(
      actions.filter(({ actionId }) => (play === 'call' ? actionId === 'C' : isSizedAggression(actionId))),
      ({ frequency }) => frequency,
    );
  return asked.filter(play => shareOf(play) > 1 - CLEAR_SHARE);
}

/** With less behind than he is asked to call, a raise says nothing. */
const canBet = ({ input: { stack_bb, potOdds } }: HeroDecision) => stack_bb > potOdds.betAmountBB;

/** The words for what the opponent has done last, and for how he would answer a bet: see `Hint`. */
function placesAt(hand: HandRecord, spot: FlopSpot, decision: HeroDecision): string[][] {
  const { actionIndex, street } = decision;
  const { potOdds } = decision.input;
  const { isFacingBet } = potOdds;
  const isRaised = isFacingBet && potOdds.isFacingRaise && street !== 'preflop';
  const [hero, opponent] = [spot.heroSide, otherSide(spot.heroSide)].map(side => spot.players[side]) as [Seat, Seat];
  const own = decisionsOf(opponent.index, hand, actionIndex);
  const answer = own.pop()!;
  const here = own.filter(({ street_id }) => street_id === VOV_STREET[street]);
  const last = own.at(-1);

  const line = [answer.line_prefix, ...(isFacingBet ? here.map(stepOf) : [])].filter(Boolean).join('>');
  const shared = [
    ...(line ? [line] : []),
    ...(street === 'preflop' ? [] : [spot.profile]),
    spot.heroSide.toUpperCase(),
  ];
  const name = street.toUpperCase();
  const places: string[][] = [];
  // A check is still news on the next street. A bet that was called is not.
  if (last && (last === here.at(-1) || last.taken_action_id === VOV_ACTION.CHECK)) {
    const words = [labelOfSpot(last.spot_type_id)!, deedOf(last), opponent.seat];
    places.push([...shared, ...words, ...(here.length > 0 ? [name] : [])]);
  }
  // How he answers a raise of his own raise is nowhere counted.
  if (canBet(decision) && !isRaised) {
    const words = [labelOfSpot(answer.spot_type_id)!, 'answers', hero.seat];
    places.push([...shared, ...words, ...(isFacingBet ? [] : [name])]);
  }
  return places;
}

type Seat = FlopSpot['players']['ip'];

/** What a player has decided until then. The last one is supposed: what he says to a bet or raise of the hero. */
function decisionsOf(player: number, hand: HandRecord, actionIndex: number): SpotFact[] {
  const open = hand.actionScript[actionIndex] as ScriptAction;
  const actionScript = [
    ...hand.actionScript.slice(0, actionIndex),
    { ...open, action: { ...open.action, type: 'raise' as const } },
    { ...open, action: { ...open.action, type: 'call' as const }, playerIndex: player },
  ];
  const { spotFacts } = classifyHand({ parsed: { ...hand, actionScript }, handDbId: 0, sessionId: 0 }, 0);
  return spotFacts.filter(({ actor_player_idx }) => actor_player_idx === player);
}

const stepOf = ({ spot_type_id, taken_action_id }: SpotFact) => `${spot_type_id}:${taken_action_id}`;

function deedOf({ taken_action_id }: SpotFact): string {
  if (taken_action_id >= VOV_ACTION.BET) return 'bets';
  return taken_action_id === VOV_ACTION.CALL ? 'calls' : 'checks';
}
