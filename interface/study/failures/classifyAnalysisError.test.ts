/*
 * Checks the type and the text chosen for a failure.
 */
import { expect, test } from 'vitest';
import { classifyAnalysisError } from './classifyAnalysisError';

// The first row's code alone would mean "parse", so it proves that the message is looked at first.
test.each([
  ['not_a_hand', 'It timed out.', 'timeout', /^This took longer/],
  ['not_a_hand', null, 'parse', /^Include positions/],
  ['error', 'No room left', 'generic', /^No room left$/],
])('%s with "%s" is of type %s', (code, message, type, text) => {
  expect(classifyAnalysisError(code, message)).toMatchObject({ type, message: expect.stringMatching(text) });
});
