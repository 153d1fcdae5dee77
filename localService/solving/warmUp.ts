import { liveCombosOfClass } from '../../poker/startingHands';
import { crewOfOne } from '../../solver/crew';
import { planStreet, solvePlan } from '../../solver/solve';

/** Solves a small turn. Until its loops have been compiled, a thread takes twice as long. */
export function warmUp() {
  const board = ['Kd', '9h', '5c', '2d'];
  const classes = ['AA', 'KQo', 'T9s', '88', 'QJo', 'A5s', '76s'];
  const range = classes
    .flatMap(handClass => liveCombosOfClass(handClass, board))
    .map((combo): [string, number] => [combo, 1]);
  const sizes = { bets: [66], raisePcts: [66] };
  const bets = { oop: sizes, ip: sizes };
  const plan = planStreet({
    board,
    positions: { oop: 'BB', ip: 'BTN' },
    profile: 'srp',
    potChips: 100,
    stackChips: 300,
    ranges: { oop: range, ip: range },
    betSizes: { flop: bets, turn: bets, river: bets },
  });
  solvePlan(plan, crewOfOne(plan.byteLength));
}
