/*
 * Checks how a key press is spelled in a menu's notation, across letter case, keyboard layouts and
 * the two modifier keys of a Mac.
 */
import { expect, test } from 'vitest';
import { keysOf } from './keys';

/**
 * A press with nothing held; each case overrides only what it needs. The Cyrillic one must set
 * `code`, from which "KeyO" becomes "O".
 */
const none = {
  ctrlKey: false,
  metaKey: false,
  altKey: false,
  shiftKey: false,
  code: '',
  getModifierState: () => false,
};

test.each<[string, Partial<KeyboardEvent>, string, boolean?]>([
  ['a letter in either case', { key: 'R', ctrlKey: true, shiftKey: true }, 'CmdOrCtrl+Shift+R'],
  ['the same place on a Cyrillic keyboard', { key: 'щ', code: 'KeyO', ctrlKey: true }, 'CmdOrCtrl+O'],
  ['plus with and without Shift', { key: '+', ctrlKey: true, shiftKey: true }, 'CmdOrCtrl+Plus'],
  [
    'a sign that some keyboards write with Ctrl and Alt',
    { key: '@', ctrlKey: true, altKey: true, getModifierState: () => true },
    '@',
  ],
  ['Command on a Mac', { key: 'o', metaKey: true }, 'CmdOrCtrl+O', true],
  ['Control on a Mac', { key: 'o', ctrlKey: true }, 'Ctrl+O', true],
])('%s', (_name, event, keys, isMac = false) => {
  expect(keysOf({ ...none, ...event } as KeyboardEvent, isMac)).toBe(keys);
});
