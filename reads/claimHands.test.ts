/*
 * Runs claimHands against one small range on one board, so that only the player's cards, the claim
 * and its words decide which combos light up, or whether the answer is null.
 */
import { expect, test } from 'vitest';
import type { NodeRead } from '../readWorker/ranges/nodeRead';
import type { StepChainRecord } from '../readWorker/record/stepChainRecord';
import type { StepChain } from '../readWorker/steps/stepChain';
import { claimHands } from './claimHands';

const villain = [
  { desc: 'set', combos: ['8h8c'] },
  { desc: 'top_pair', combos: ['KcQc', 'AdKh'] },
  { desc: 'second_pair', combos: ['8d7d'] },
  { desc: 'pocket_pair_between_board_ranks', combos: ['5h5c'] },
];
const nodeRead = { actor: 'ip', board: ['Ks', '8s', '3d'], fineComp: { villain } } as unknown as NodeRead;
const handsOf = (combo: string, claim: string, phrase = '', record: object | null = null) =>
  claimHands(claim, phrase, {
    nodeRead,
    chain: { combo, all_candidates: [] } as unknown as StepChain,
    record: record as StepChainRecord | null,
  });

// AdKh ties with AhKd and stays out, since only a strictly lower strength counts as beaten. 7h7c
// loses to the eights of 8d7d but beats the fives, and 4h2c beats nothing, which gives null.
test('words about what the player beats light what his own cards beat and leave to the other one', () => {
  expect(handsOf('AhKd', 'lead', 'Worse hands')).toMatchObject({ actor: 'oop', combos: ['KcQc', '8d7d', '5h5c'] });
  expect(handsOf('7h7c', 'lead', 'worse hands')?.combos).toEqual(['5h5c']);
  expect(handsOf('4h2c', 'lead', 'worse hands')).toBeNull();
  expect(handsOf('AhKd', 'lead', 'usually')).toBeNull();
});

// AdQd holds the ace of AdKh, so KcQc is the one top pair left. A filter claim takes its combos
// from the record instead of the range.
test('the name of a class lights it, with the hands that his line has filtered away', () => {
  expect(handsOf('AdQd', 'fam-top_pair')).toMatchObject({ combos: ['KcQc'], label: 'Top pair' });
  const classes = [{ key: 'set', combos_arriving: [], combos_filtered: ['8h8c'], word: 'sets' }];
  expect(handsOf('AhKd', 'filter:set', 'Sets', { line_filter: { classes } })).toMatchObject({
    combos: [],
    ghostCombos: ['8h8c'],
    label: 'his sets',
  });
});
