/*
 * Pins the hashes and one whole face, so that a change to either shows.
 */
import { expect, test } from 'vitest';
import { caseFileFace } from './CaseFileAvatar';
import { caseFileSeedHash } from './caseFileSeed';

test('the same seed always has the same face', () => {
  // The empty text keeps its unsigned hash, which exceeds 2^31.
  expect(['a', 'abc', ''].map(caseFileSeedHash)).toEqual([468965076, 440920331, 2166136261]);
  expect(caseFileFace('abc')).toEqual({
    skin: '#E8AE85',
    hair: '#A84F1A',
    shirt: '#4A220D',
    hat: '#19A84E',
    hasBeard: false,
  });
  expect(caseFileFace('ABC')).not.toEqual(caseFileFace('abc'));
});
