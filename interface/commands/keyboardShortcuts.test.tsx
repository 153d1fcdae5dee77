/*
 * Pins the wording and order of the shortcut lists by drawing each line's keys and joining them
 * with its label, once for a Mac and once for other platforms.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { COMMANDS } from '../../bridge/commands';
import { givePageBridge } from '../../testing/pageBridge';
import { KeyCaps } from '../pieces';
import { KEYBOARD_SHORTCUT_GROUPS, shortcutsOf } from './keyboardShortcuts';

test.each([
  [true, '⌘'],
  [false, 'Ctrl'],
])('each list has its own words, and keys look as on the keyboard (on a Mac: %s)', (isMac, mod) => {
  // The groups were already built on import, so the platform must be looked up when `KeyCaps`
  // draws, not when the lists are made.
  givePageBridge({ platform: { isMac } });
  const drawn = ({ keys, label }: { keys: string[]; label: string }) => {
    // Takes the text of each `kbd`, so two combinations under one label read 'Shift ← Shift →'.
    const caps = renderToStaticMarkup(<KeyCaps keys={keys} />).matchAll(/<kbd[^>]*>([^<]*)/g);
    return [...Array.from(caps, ([, cap]) => cap), label].join(' ');
  };
  expect(KEYBOARD_SHORTCUT_GROUPS.map(({ title, shortcuts }) => [title, shortcuts.map(drawn)])).toEqual([
    [
      'General',
      [
        `${mod} O Import hand history`,
        `${mod} 1 Dashboard`,
        `${mod} 2 Sessions`,
        `${mod} , Settings`,
        `${mod} [ Back`,
        `${mod} ] Forward`,
        'Esc Go back',
      ],
    ],
    [
      'Hand Review',
      [
        '← → Previous / Next action',
        '↑ ↓ Previous / Next hand',
        '1–5 Jump to street',
        'Space Play / Pause replay',
        'Home Skip to start',
        'End Skip to end',
        'T Show the ranges',
        'Shift ← Shift → Previous / Next example of a pattern',
      ],
    ],
    ['Session Detail', [`${mod} \\ Toggle sidebar`]],
  ]);
  // The same replay commands give other lines here: Home and End have no footer words and drop
  // out, while Restart appears.
  expect(shortcutsOf('footer', Object.values(COMMANDS.replay)).map(drawn)).toEqual([
    '← → Navigate actions',
    '↑ ↓ Navigate hands',
    '1-5 Jump to street',
    'Space Play/Pause',
    'R Restart',
  ]);
});
