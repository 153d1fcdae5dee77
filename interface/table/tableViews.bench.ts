/*
 * Times the views of a nine-player table over a series of replay positions and sets them beside a
 * deep copy of the action script, made once for each position, as a yardstick.
 */
import { processHands } from '../../handHistory/processHands';
import { fastestMs, reportBench } from '../../testing/benchmark';
import { generateSession } from '../../testing/hands/sessions';
import { seatBetAt } from './chips/seatBet';
import { seatView } from './seats/seat.view';
import { tableView } from './table.view';

const STEPS = 1000;
const look = { displayAsBB: true, showPlayerNames: true };

/**
 * The fixed seed asks for the same session in each run. Hands with fewer players are dropped
 * because the loop below reads seats 0 to 8.
 */
const hands = processHands(generateSession({ seed: 1, hands: 100, seats: 9, isTournament: true }).text).filter(
  ({ playerChips }) => playerChips.length === 9,
);
const steps = hands
  .flatMap(hand =>
    hand.actionScript.map((_entry, currentActionIndex) => ({ hand, currentActionIndex, showBlindsPhase: false })),
  )
  .slice(0, STEPS);

/** All that a table of nine shows after each step. */
const viewMs = fastestMs(() => {
  for (const replay of steps) {
    tableView(replay, true);
    for (let seat = 0; seat < 9; seat++) {
      seatView(replay, seat, look);
      seatBetAt(replay, seat, true);
    }
  }
});
const copyMs = fastestMs(() => {
  for (const { hand } of steps) structuredClone(hand.actionScript);
});

// Milliseconds for a whole pass become microseconds for one step: 5 ms over 1000 steps is 5 µs.
reportBench(`Stepping through ${steps.length} actions of nine players`, {
  value: (viewMs / steps.length) * 1000,
  floor: (copyMs / steps.length) * 1000,
  unit: 'µs a step',
  floorName: 'copying the script',
});
