/*
 * Checks where actionLead points after an action, using a small flop solve and two streets that
 * both follow its node 2 on a call. One of them counts as played, the other lies in the graph
 * alone, so the rows can tell a played street from one that is merely shown.
 */
import { expect, test } from 'vitest';
import { smallSolve } from '../../testing/smallSolve';
import { actionLead } from './actionLead';
import { graphArtifactOf, graphFromArtifact } from './solveGraph';

/**
 * The same small solve under another id: what makes it a later street is its parent alone, which
 * names the flop node and action it follows.
 */
const streetAfter = (id: string, nodeIndex: number, action: string, runout: string) => ({
  ...graphArtifactOf(smallSolve(), id),
  parent: { artifactId: 'flop', nodeIndex, action, runout, label: '', returnSelection: {} as never },
});
const turn = streetAfter('turn', 2, 'C', 'As');
const otherCard = streetAfter('other', 2, 'C', 'Ks');
const graph = graphFromArtifact(smallSolve(), 'flop');
// Kept out of playedArtifacts, so it must never be the answer itself. It serves as the street on
// show.
graph.artifacts.other = otherCard;
const solves = { graph, playedArtifacts: { flop: graph.artifacts.flop!, turn } };

/**
 * Shrinks a lead to its kind and its target: ['decision', 4] for a decision, ['next card'] without
 * the action it carries, and null stays null.
 */
const leadsTo = (nodeIndex: number, action: string, shownId = 'flop') => {
  const lead = actionLead({ artifactId: 'flop', nodeIndex, action }, solves, shownId);
  return (
    lead && [lead.to, ...(lead.to === 'decision' ? [lead.nodeIndex] : lead.to === 'street' ? [lead.artifactId] : [])]
  );
};

test.each([
  ['a bet, to who has to answer it', leadsTo(0, 'B 18'), ['decision', 4]],
  ['a bet that is written otherwise', leadsTo(0, 'Bet 18'), ['decision', 4]],
  ['a check behind that nobody played, to any card', leadsTo(1, 'X'), ['next card']],
  ['the call that was played, to the street that followed', leadsTo(2, 'C'), ['street', 'turn']],
  ['the same from there, to another card', leadsTo(2, 'C', 'turn'), ['next card']],
  ['the same from another card', leadsTo(2, 'C', 'other'), ['next card']],
  ['a fold', leadsTo(2, 'F'), null],
  ['a called all-in', leadsTo(3, 'C'), null],
  ['a node that the solve lacks', leadsTo(99, 'X'), null],
])('where an action leads: %s', (_, lead, expected) => {
  expect(lead).toEqual(expected);
});
