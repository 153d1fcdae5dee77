type Shortcut = {
  keys: string[];
  label: string;
  /** Where it leads. It is left out while that screen is missing. */
  path?: string;
};

/** Every key that a screen gives a meaning. "mod" is Command on a Mac and Control elsewhere. */
export const KEYBOARD_SHORTCUT_GROUPS: { title: string; path?: string; shortcuts: Shortcut[] }[] = [
  {
    title: 'General',
    shortcuts: [
      { keys: ['mod', 'O'], label: 'Import hand history' },
      { keys: ['mod', '1'], label: 'Dashboard', path: '/' },
      { keys: ['mod', '2'], label: 'Sessions', path: '/sessions' },
      { keys: ['mod', ','], label: 'Settings', path: '/settings' },
      { keys: ['mod', '['], label: 'Back' },
      { keys: ['mod', ']'], label: 'Forward' },
      { keys: ['Esc'], label: 'Go back' },
    ],
  },
  {
    title: 'Hand Review',
    path: '/session/:id',
    shortcuts: [
      { keys: ['←', '→'], label: 'Previous / Next action' },
      { keys: ['↑', '↓'], label: 'Previous / Next hand' },
      { keys: ['1–5'], label: 'Jump to street' },
      { keys: ['Space'], label: 'Play / Pause replay' },
      { keys: ['Home'], label: 'Skip to start' },
      { keys: ['End'], label: 'Skip to end' },
    ],
  },
  {
    title: 'Session Detail',
    path: '/session/:id',
    shortcuts: [{ keys: ['mod', '\\'], label: 'Toggle sidebar' }],
  },
];
