/*
 * Takes one small solve along two paths and expects the same figures from both. One path tells the
 * ledger a graph and a build and turns the tag block and node read of its last answer into a
 * solver block; the other builds the block straight from the solve's node.
 */
import { expect, test } from 'vitest';
import { createLedger } from '../../readWorker/ledger';
import type { ReadEnvelope } from '../../readWorker/protocol';
import type { StreetNode } from '../../solver/street';
import { solverBlockOf } from '../../study/solverBlock';
import type { SolveArtifact } from '../../study/solves';
import { smallSolve } from '../../testing/smallSolve';
import { solverBlockForSnapshot } from './solverBlockForSnapshot';

test('what is read on this computer looks like what the service sends', () => {
  const solve = smallSolve();
  // The build below asks for the same place, 1, and the same combo. If they drift apart, two
  // different decisions are compared.
  const node = solve.viewer.nodes[1] as StreetNode;
  const { positions } = solve.viewer;
  const result = solve as unknown as SolveArtifact;
  const root = { board: node.board } as never;
  const flop = { id: 'flop', parent: null, root, job: { state: 'succeeded', updated_at: '', result } as never };
  const answers: ReadEnvelope[] = [];
  const tell = createLedger({ nowMs: () => 0, answer: (_, envelope) => answers.push(envelope) });
  const graph = { rootArtifactId: 'flop', activeArtifactId: 'flop', artifacts: { flop } } as never;
  tell({ type: 'graph', graph });
  tell({ type: 'build', requestId: 1, activeArtifactId: 'flop', nodeIndex: 1, combo: 'AcAd' });
  const { tagBlock, nodeRead } = answers.at(-1)!;

  const own = solverBlockForSnapshot(tagBlock!, nodeRead!);
  const sent = solverBlockOf(node, positions, 'AcAd');
  // Both sides go through this one function. A missing strategy or an empty list of categories
  // throws here, so two absent parts can't pass as equal.
  const told = ({ comboStrategy, optimalStrategy, handFeatures, rangeAdvantage, heroRange, board }: typeof own) => ({
    board,
    mixes: [
      comboStrategy!.topActions!,
      optimalStrategy!.actionFrequencies!,
      heroRange!.categories![0]!.strategyActions!,
    ].map(mix => mix.map(({ action, actionType, frequency, sizing }) => [action, actionType, frequency, sizing?.bb])),
    equity: handFeatures!.equityVsRange,
    nextCards: handFeatures!.nextStreetAnalysis,
    edge: (rangeAdvantage as { delta: number }).delta,
  });
  expect(told(own)).toEqual(told(sent));
});
