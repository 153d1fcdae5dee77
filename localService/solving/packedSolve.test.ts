/*
 * Solves one small river on a single thread, stores it both as zipped JSON and packed, and
 * compares what comes back from each. The zipped form must return the solve exactly. The packed
 * form rounds shares and values, so these are held to tolerances, while the remaining fields of
 * each node must match.
 */
import { gzipSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { liveCombosOfClass } from '../../poker/startingHands';
import { crewOfOne } from '../../solver/crew';
import { planStreet, solvePlan } from '../../solver/solve';
import { writeStreet } from '../../solver/writeStreet';
import { isPacked, openArtifact, packSolve } from './packedSolve';

test('a packed solve has the same tree, the same hands, and nearly the same play', () => {
  const board = ['Ks', '7d', '2c', '5h', '9s'];
  const rangeOf = (classes: string) =>
    classes
      .split(' ')
      .flatMap(handClass => liveCombosOfClass(handClass, board))
      .map((combo): [string, number] => [combo, 0.5]);
  const sizes = { bets: [33, 66], raisePcts: [66] };
  const both = { oop: sizes, ip: sizes };
  const plan = planStreet({
    board,
    positions: { oop: 'BB', ip: 'BTN' },
    profile: 'srp',
    potChips: 100,
    stackChips: 400,
    ranges: { oop: rangeOf('AA KQs 99 87s QJs A5s'), ip: rangeOf('AKo KJs 77 T8s 65s QTs') },
    betSizes: { flop: both, turn: both, river: both },
  });
  const solved = writeStreet(plan, solvePlan(plan, crewOfOne(plan.byteLength)), { solveKey: 'k', elapsedMs: 5 });

  const zipped = gzipSync(JSON.stringify(solved));
  const packed = packSolve(solved);
  expect([isPacked(zipped), isPacked(packed), packed.length < zipped.length / 3]).toEqual([false, true, true]);
  expect(openArtifact(zipped)).toEqual(solved);

  const { metadata, viewer } = openArtifact(packed);
  expect(metadata).toEqual(solved.metadata);
  for (const [place, node] of viewer.nodes.entries()) {
    // The fields taken out here are the ones that rest on rounded numbers or are compared by hand
    // below; `rest` has to match exactly.
    const { combos, classes, aggregate, range_oop, range_ip, ...rest } = solved.viewer.nodes[place]!;
    expect(node).toMatchObject(rest);
    const hands = Object.values(combos).flat();
    for (const [i, hand] of Object.values(node.combos).flat().entries()) {
      const { combo, frequencies, action_ev, input_weight } = hands[i]!;
      expect(hand.combo).toBe(combo);
      expect(hand.frequencies.reduce((sum, share) => sum + share)).toBeCloseTo(1);
      // Stored units of 67 and 133 are 33.5% and 66.5%, which would round to 34 + 67 = 101. The
      // lean makes them 0.334 and 0.666, so 33 + 67 = 100.
      expect(hand.frequencies.reduce((sum, share) => sum + Math.round(share * 100), 0)).toBe(100);
      if (input_weight < 0.01) continue;
      for (const [action, share] of frequencies.entries()) {
        expect(Math.abs(hand.frequencies[action]! - share)).toBeLessThan(0.011);
        // Half chips are off by a quarter at most: 12.3 is stored as 25 and read as 12.5.
        expect(Math.abs(hand.action_ev![action]! - action_ev![action]!)).toBeLessThanOrEqual(0.25);
      }
    }
  }
});
