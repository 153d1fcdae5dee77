type Step = {
  title: string;
  description: string;
  /** Where it happens. It is left out while that screen is missing. */
  path?: string;
};

export const HOW_IT_WORKS_STEPS: Step[] = [
  {
    title: 'Point it at your folder',
    description: 'The hand-history folder PokerStars, GG, 888 or ACR already writes to. Once, on this machine.',
  },
  {
    title: 'Sessions import themselves',
    description: 'New files are parsed as they land, while you are still at the table.',
  },
  {
    title: 'Every decision gets priced',
    description: 'Each action measured against solver-optimal play, then explained in plain English.',
    path: '/analyze',
  },
  {
    title: 'You drill what repeats',
    description: 'The mistakes that keep coming back become patterns, and patterns become your plan.',
    path: '/drills',
  },
];

/** The keys to know first. "mod" is Command on a Mac and Control elsewhere. */
export const SHORTCUT_HINTS: { label: string; keys: string[]; path?: string }[] = [
  { label: 'Import hand history', keys: ['mod', 'O'] },
  { label: 'Navigate hands', keys: ['↑', '↓'], path: '/session/:id' },
  { label: 'Replay actions', keys: ['←', '→'], path: '/session/:id' },
  { label: 'Jump to street', keys: ['1–5'], path: '/session/:id' },
  { label: 'Play / Pause', keys: ['Space'], path: '/session/:id' },
  { label: 'Go back', keys: ['Esc'] },
];
