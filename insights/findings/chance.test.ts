/*
 * Checks that the limit from errorsOf widens as more figures are compared.
 */
import { expect, test } from 'vitest';
import { errorsOf } from './chance';

test('the more figures are looked at, the farther the farthest may lie', () => {
  expect([1, 10, 300].map(figures => errorsOf(figures).toFixed(2))).toEqual(['1.96', '2.81', '3.76']);
});
