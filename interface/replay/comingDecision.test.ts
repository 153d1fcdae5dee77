/*
 * Walks through short hands entry by entry and checks that the coming decision, its snapshot, the
 * board and the price agree at each place. `replayOf` loads a hand together with an analysis built
 * from the hero's decisions, and `tellAll` turns each place into a line of text. A second hand,
 * cut off after a bet, covers the question that has no action in the script.
 */
import { expect, test, vi } from 'vitest';
import type { HandRecord } from '../../handHistory/handRecord';
import { heroDecisions } from '../../study/heroDecisions';
import { withOpenDecision } from '../../study/openDecision';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { comingDecision } from './comingDecision';
import { createReplay } from './createReplay';
import type { ReplayHand } from './hand/replayHand';

vi.spyOn(console, 'debug').mockImplementation(() => {});

const HAND: ShortHand = {
  hero: 'BB',
  cards: 'KhJd',
  board: 'Js7d2c5h9s',
  preflop: 'UTG f, MP f, CO f, BTN r2.5, SB f, BB c',
  flop: 'BB x, BTN b3.3, BB c',
  turn: 'BB x, BTN x',
  river: 'BB b6, BTN f',
};

/** A hand with its analysis. `analyzed` has the hero's decisions, as the analysis counts them. */
function replayOf(hand: HandRecord, analyzed = hand) {
  // `analyzed` may hold one decision more than the hand that is played, which is how a closing
  // question gets into the analysis but not into the script.
  const replay = createReplay();
  const decisions = heroDecisions(analyzed);
  replay.getState().initializeWithHand(hand as ReplayHand, [], {
    snapshots: decisions.map(({ street, input }) => ({ street, snapshotInput: input })),
    decisionPointIndices: decisions,
  });
  return { replay, decisions };
}

/** What is told at each place of a hand. */
function tellAll(hand: HandRecord, analyzed?: HandRecord) {
  const { replay, decisions } = replayOf(hand, analyzed);
  const told = hand.actionScript.map((_, currentActionIndex) => {
    replay.setState({ currentActionIndex });
    const { decision, snapshotIndex } = comingDecision(replay.getState());
    const input = replay.getState().getCurrentSnapshot()?.snapshotInput;
    // The snapshot's board must be the one on the table, or the advice would speak of other cards.
    // The showdown is left out of this check.
    if (input && !replay.getState().getIsShowDown()) expect(input.board).toEqual(replay.getState().getCurrentBoard());
    const price = input?.potOdds?.isFacingBet ? ` for ${input.potOdds.betAmountBB}bb` : '';
    return `${decision ? `${decision.seat} ${decision.kind}` : 'question'}${price}, ${decisions[snapshotIndex]!.street}`;
  });
  // Neighbouring places that tell the same are folded into one. A line may still return later,
  // since it is compared just with the one before it.
  return told.filter((text, i) => text !== told[i - 1]);
}

test('everything beside the table speaks of the decision that comes next, with a price once somebody has bet', () => {
  // The hero is the big blind, so his price before the flop is 2.5 - 1 = 1.5bb.
  expect(tellAll(readShortHand(HAND))).toEqual([
    'BTN raise, preflop',
    'BB call for 1.5bb, preflop',
    'BB check, flop',
    'BTN bet, flop',
    'BB call for 3.3bb, flop',
    'BB check, turn',
    'BTN check, turn',
    'BB bet, river',
    'BTN fold, river',
  ]);
});

test('a hand that ends with a question comes to it after the last bet', () => {
  const hand = readShortHand(HAND);
  const bet = hand.actionScript.findIndex(entry => !entry.isNewStreet && entry.action.type === 'bet');
  // The script ends with the button's bet of 3.3bb, and the hero's answer is cut away.
  const asked = { ...hand, actionScript: hand.actionScript.slice(0, bet + 1) };
  expect(tellAll(asked, withOpenDecision(asked, 'flop')).slice(-2)).toEqual([
    'BTN bet, flop',
    'question for 3.3bb, flop',
  ]);
  // Steps from decision to decision reach it, and lead back to the bet.
  const { replay } = replayOf(asked, withOpenDecision(asked, 'flop'));
  // Five places are told of this hand, from the raise to the question, so six steps also try to go
  // past the end. The step back must then lead straight to the bet.
  for (let step = 0; step < 6; step++) replay.getState().stepDecision(1);
  expect(comingDecision(replay.getState())).toMatchObject({ decision: null, isAnalyzed: true });
  replay.getState().stepDecision(-1);
  expect(comingDecision(replay.getState()).decision).toMatchObject({ seat: 'BTN', kind: 'bet' });
});
