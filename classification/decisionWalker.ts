/*
 * Turns the action script of a hand into one fact for each decision, with the table as the player
 * saw it. `walkActionScript` keeps the seats and the current street, and for each action first
 * lets `evaluateDecision` read them and then `applyAction` change them. That order is essential:
 * the other way round, a raise would already be missing from the stack and a player who folds
 * would no longer be counted. Whether a player reached the showdown is known only at the end, so
 * it is filled in afterwards.
 */
import { toWhole } from '../figures/rounding';
import type { HandAction, HandRecord } from '../handHistory/handRecord';
import { flopClassId } from './boardClass';
import { CLASSIFIER_VERSION, positionId, sizeBucket, stackBucket, VOV_ACTION, VOV_STREET } from './dimensions';
import type { HandFact, SpotFact } from './facts';
import { postflopSpotType, preflopSpotType } from './spotTypes';
import { applyAction, isBet, openPreflop, openStreet, type Seat, type Street, takeSeats } from './tableState';

/**
 * Replays a hand and describes every decision as it looked before it was made, in the order of play. With `heroOnly` the
 * others act all the same, but leave no facts.
 */
export function walkActionScript(hand: HandRecord, handFact: HandFact, heroOnly: boolean): SpotFact[] {
  const table = { hand, handFact, seats: takeSeats(hand), flopClassId: flopClassId(hand) };
  const preflop = openPreflop(hand);
  // Kept apart from `preflop`, which `openStreet` is given anew for each later street along with
  // the street just played.
  let street = preflop;
  const facts: SpotFact[] = [];

  for (const entry of hand.actionScript) {
    if (entry.isNewStreet) {
      // Other markers, such as "showdown", open no betting round, so the last street stays the
      // current one.
      if (entry.street !== 'flop' && entry.street !== 'turn' && entry.street !== 'river') continue;
      street = openStreet(entry.street, hand, table.seats, street, preflop);
      continue;
    }
    const seat = table.seats[entry.playerIndex];
    // Skipped actions do not reach `applyAction` either, so they change neither stacks nor bets.
    if (!seat || seat.hasFolded || !ACTION_IDS.has(entry.action.type)) continue;
    // A last player left in has nobody to decide against, so his actions make no fact.
    if ((seat.isHero || !heroOnly) && stillIn(table).length > 1) {
      const fact = evaluateDecision(table, street, seat, entry.action);
      // Added after the fact is built, so a decision never appears in its own prefix. Spot 9
      // answered with a call becomes "9:3".
      seat.line.push(`${fact.spot_type_id}:${fact.taken_action_id}`);
      facts.push(fact);
    }
    applyAction(street, seat, entry.action);
  }

  // Who collects a pot that nobody else wanted does so under "showdown" as well, but there was none.
  const hasShowdown = stillIn(table).length > 1 && hand.actionScript.some(entry => entry.street === 'showdown');
  if (hasShowdown) {
    // Set on the facts of every street at once, as the seat's final state decides for all of them.
    for (const fact of facts) fact.went_to_showdown = Number(!table.seats[fact.actor_player_idx]!.hasFolded);
  }
  return facts;
}

type Table = { hand: HandRecord; handFact: HandFact; seats: Seat[]; flopClassId: number | null };

/**
 * Doubles as the list of what counts as a decision: the walker ignores types that are not in here.
 */
const ACTION_IDS = new Map<string, number>([
  ['fold', VOV_ACTION.FOLD],
  ['check', VOV_ACTION.CHECK],
  ['call', VOV_ACTION.CALL],
  ['bet', VOV_ACTION.BET],
  ['raise', VOV_ACTION.RAISE],
]);

function evaluateDecision(table: Table, street: Street, seat: Seat, action: HandAction): SpotFact {
  const { hand, handFact } = table;
  const { lastBet } = street;
  const active = stillIn(table);
  const isHeadsUp = active.length === 2;
  // Between two players it is the other one, even if he has not bet. With more it is whoever bet
  // last, and null if nobody has.
  const opponent = isHeadsUp ? active.find(other => other !== seat) : lastBet?.seat;

  // A big blind of 0 would make the figures infinite; with 1 they are simply counted in chips.
  const bb = hand.header.bb || 1;
  const pot = action.pot ?? 0;
  // The shortest stack of all who are still in, the player's own included, also when more than two
  // are left.
  const effStack = Math.min(...active.map(({ stack }) => stack));
  const effStackBbX10 = toWhole((effStack / bb) * 10);

  // A faced bet is measured against the pot at the start of the street, the player's own against
  // the pot right before it. With 6.5 at the start and a bet of 3, a raise to 9 is 9 / 9.5 = 95 %
  // (bucket 3) for the raiser, but 9 / 6.5 = 138 % (bucket 4) for the one who faces it.
  return {
    hand_id: handFact.hand_id,
    session_id: handFact.session_id,
    ts: handFact.ts,
    actor_player_idx: seat.index,
    actor_name: seat.name,
    actor_is_hero: Number(seat.isHero),
    actor_pos_id: seat.positionId,
    vs_pos_id: opponent?.positionId ?? null,
    street_id: VOV_STREET[street.name],
    spot_type_id: spotTypeOf(street, seat, isHeadsUp),
    topology: isHeadsUp ? 0 : 1,
    players_active: active.length,
    players_behind: active.filter(other => other !== seat && !other.deeds.hasActed && !other.isAllIn).length,
    checks_before_actor: street.checks,
    has_initiative: Number(street.leader === seat),
    is_blind_vs_blind: Number(isHeadsUp && active.every(isBlind)),
    facing_allin: Number(street.hasAllInBet),
    facing_action_id: lastBet ? ACTION_IDS.get(lastBet.action.type)! : VOV_ACTION.NONE,
    facing_size_bucket_id: lastBet && sizeBucketOf(lastBet.action, street.potAtStart),
    board_class_id: street.name === 'preflop' ? null : table.flopClassId,
    eff_stack_bb_x10: effStackBbX10,
    stack_bucket_id: stackBucket(effStackBbX10),
    pot_bb_x10: toWhole((pot / bb) * 10),
    spr_x10: pot > 0 ? toWhole((effStack / pot) * 10) : null,
    taken_action_id: action.allin ? VOV_ACTION.JAM : ACTION_IDS.get(action.type)!,
    taken_size_bucket_id: isBet(action) ? sizeBucketOf(action, pot) : null,
    taken_size_pct_x100: isBet(action) && !action.allin && pot > 0 ? toWhole((action.amount! / pot) * 10_000) : null,
    known_cards: Number(seat.areCardsKnown),
    hand_class_id: seat.handClassId,
    went_to_showdown: 0,
    result_bb_x100: seat.resultBbX100,
    classifier_version: CLASSIFIER_VERSION,
    line_prefix: seat.linePrefix,
  };
}

const stillIn = ({ seats }: Table) => seats.filter(seat => !seat.hasFolded);

const BLINDS = [positionId('SB'), positionId('BB')];
const isBlind = (seat: Seat) => BLINDS.includes(seat.positionId);

/**
 * Without a pot there is no share to speak of, so the bucket is null even for an all-in.
 */
const sizeBucketOf = ({ amount = 0, allin = false }: HandAction, pot: number) =>
  pot > 0 ? sizeBucket((amount / pot) * 100, allin) : null;

/**
 * Reads the seat and street before the action is applied, so `hasRaised`, `hasChecked` and
 * `hasBet` speak of earlier actions, not of the one being judged.
 */
function spotTypeOf(street: Street, seat: Seat, isHeadsUp: boolean): number {
  const { deeds, deedsBefore } = seat;
  if (street.name === 'preflop') {
    const { raises, limps, openCallers } = street;
    return preflopSpotType({ raises, limps, openCallers, hasRaised: deeds.hasRaised, isBlind: isBlind(seat) });
  }
  return postflopSpotType({
    street: street.name,
    isHeadsUp,
    bets: street.bets,
    hasChecked: deeds.hasChecked,
    hasBet: deeds.hasBet,
    isBettorChecker: street.lastBet?.seat.deeds.hasChecked === true,
    hasInitiative: street.leader === seat,
    hasBetBefore: deedsBefore.hasBet,
    hasCalledBefore: deedsBefore.hasCalled,
    wasCheckedThrough: street.wasCheckedThrough,
  });
}
