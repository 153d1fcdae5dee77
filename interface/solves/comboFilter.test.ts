/*
 * Runs the first node of a small solve through the whole chain: rows from the node, filters over
 * the rows, groups for the lists, and the share of one starting hand that a filter keeps.
 */
import { expect, test } from 'vitest';
import { smallSolve } from '../../testing/smallSolve';
import { applyComboFilter, comboPassesFilters, NO_FILTERS, rangeExplorerRows, rangeGroups } from './comboFilter';

const root = smallSolve().viewer.nodes[0]!;

test('filters take a range apart by what its hands are', () => {
  const rows = rangeExplorerRows(root);
  const row = (combo: string) => rows.find(row => row.combo === combo)!;
  expect(row('KhQh')).toMatchObject({ made: 'king_high', draws: ['Flush draw'], suited: true });
  expect(row('7c7s')).toMatchObject({ made: 'set', draws: ['No draw'], eqBucket: '80-90%', suited: false });

  const passing = (state: object) =>
    rows.filter(row => comboPassesFilters(row, { ...NO_FILTERS, ...state })).map(({ combo }) => combo);
  expect(passing({ draw: new Set(['Flush draw']) })).toEqual(['KhQh', 'Ah9h']);
  // With only an offsuit suit wanted, both suited heart combos drop out, and 7c7s passes because
  // one of its two cards is a spade.
  expect(passing({ off: new Set(['s']) })).toEqual(['7c7s']);
  expect(passing({ suited: new Set(['h']), made: new Set(['ace_high']) })).toEqual(['Ah9h']);

  const groups = rangeGroups(rows, root.menu.length);
  expect(groups.made.map(({ label }) => label)).toEqual(['Set', 'Ace high', 'King high']);
  expect(groups.draw.at(-1)!.label).toBe('No draw');
  // All seven buckets are listed, even those that no row falls into.
  expect(groups.eq).toHaveLength(7);
  // Without KhQh no weight is left in KQs, so the mix has to be zeros and not the NaN of a
  // division by zero.
  const kept = applyComboFilter(root.combos.KQs!, { pass: new Set(['KhQh']), include: false }, 2);
  expect(kept).toEqual({ share: 0, mix: [0, 0] });
});
