/*
 * Checks what a replay shows against a second count of the same hands. Generated sessions give
 * both the text, which `processHands` turns into records with a script, and the true hands behind
 * it. `recount` walks script and true actions side by side and yields the expected table after an
 * entry, and `shownAt` asks the replay's own functions for the same index. Another test passes
 * those records through the repairs and expects no change.
 */
import { expect, test, vi } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import type { PlayedHand } from '../../testing/hands/playedHand';
import { generateSession } from '../../testing/hands/sessions';
import { seatBetAt } from '../table/chips/seatBet';
import { seatView } from '../table/seats/seat.view';
import { scriptWithSizes } from './hand/chipsInFront';
import { normalizeReplayHand } from './hand/normalizeReplayHand';
import { isAction, type ReplayHand } from './hand/replayHand';
import { repairStreetPots } from './hand/streetPots';
import { boardAt, potAt, streetAt } from './replayPosition';

vi.spyOn(console, 'info').mockImplementation(() => {}); // losers may hide their cards

/**
 * 32 sessions of 40 hands, from 2 to 9 seats: seed 7 gives 2 + 7 = 9.
 */
const SESSIONS = Array.from({ length: 32 }, (_, seed) =>
  generateSession({
    seed,
    hands: 40,
    seats: 2 + (seed % 8),
    isTournament: seed % 3 === 0,
    isNasty: seed % 4 !== 0,
  }),
);

test('every position shows the street, the pot, the board, the stacks and the bets as they were', () => {
  let positions = 0;
  for (const { text, hands } of SESSIONS) {
    processHands(text).forEach((hand, i) => {
      for (const { index, ...truth } of recount(hands[i]!, hand)) {
        expect({ hand: hands[i]!.id, index, ...shownAt(hand, index) }).toEqual({ hand: hands[i]!.id, index, ...truth });
        positions++;
      }
    });
  }
  // Guards against passing with nothing compared, as when `recount` yields nothing.
  expect(positions).toBeGreaterThan(10_000);
});

test('a sound hand passes all repairs untouched', () => {
  for (const hand of SESSIONS.flatMap(({ text }) => processHands(text))) {
    expect(normalizeReplayHand(hand)).toBe(hand);
    expect(repairStreetPots(hand)).toBe(hand);
    expect(scriptWithSizes(hand).script).toEqual(hand.actionScript);
  }
});

function shownAt(hand: ReplayHand, currentActionIndex: number) {
  const replay = { hand, currentActionIndex, showBlindsPhase: false };
  const look = { displayAsBB: false, showPlayerNames: false };
  return {
    street: streetAt(replay),
    pot: potAt(replay),
    board: boardAt(replay).join(' '),
    stacks: hand.playerChips!.map((_player, seat) => seatView(replay, seat, look).currentStack),
    bets: hand.playerChips!.map((_player, seat) => seatBetAt(replay, seat, false)),
  };
}

const CARDS: Record<string, number> = { flop: 3, turn: 4, river: 5, showdown: 5 };

/** Plays the true hand once more beside its script, from the preflop marker to the last action before the pot is paid. */
function* recount(played: PlayedHand, hand: ReplayHand) {
  const unit = played.table.tournament ? 1 : 100;
  // Seats in the order of `playerChips`, matched by name, so the stacks and bets line up with
  // those of `shownAt`.
  const seats = hand.playerChips!.map(({ name }) => played.players.find(player => player.name === name)!.seat);
  const stacks = new Map(played.players.map(({ seat, chips }) => [seat, chips]));
  const inFront = new Map<number, number>();
  const move = (seat: number, amount: number) => {
    stacks.set(seat, stacks.get(seat)! - amount);
    inFront.set(seat, (inFront.get(seat) ?? 0) + amount);
  };
  let pot = 0;
  for (const { seat, type, amount } of played.posts) {
    move(seat, amount);
    pot += amount;
    // Antes and dead posts leave the stack and join the pot but are no bet in front: an ante of 10
    // takes 10, adds 10 to the pot and leaves 0.
    if (type === 'ante' || type === 'dead') inFront.set(seat, inFront.get(seat)! - amount);
  }
  // A short blind and a straddle are shown otherwise than they lie.
  const hasPlainBlinds = !played.posts.some(({ type, isAllIn }) => type === 'straddle' || isAllIn);

  // A copy, since `shift` below empties it step by step.
  const actions = [...played.actions];
  let street = 'posts';
  for (const [index, entry] of hand.actionScript!.entries()) {
    if (!isAction(entry)) {
      street = entry.street;
      if (street === 'posts') continue;
      // Bets lie in front until the next street; at the preflop marker the blinds must stay.
      if (street !== 'preflop') inFront.clear();
    } else if (street === 'showdown') {
      return;
    } else {
      const { seat, type, amount } = actions.shift()!;
      // A returned bet of 300 gives the stack 300 back and takes 300 from the pot.
      const moved = type === 'bet-returned' ? -amount : amount;
      move(seat, moved);
      pot += moved;
    }
    yield {
      index,
      street,
      pot: pot / unit,
      board: played.boards[0]!.slice(0, CARDS[street] ?? 0).join(' '),
      stacks: seats.map(seat => stacks.get(seat)! / unit),
      bets: hasPlainBlinds ? seats.map(seat => (inFront.get(seat) ?? 0) / unit) : expect.anything(),
    };
  }
}
