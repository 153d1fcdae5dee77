/** What a key or an entry of the menu does. The words differ from place to place; commands with the same words share a line. */
export type Command = {
  /** In the form of `useKeys`. Each of them does it. */
  keys: [string, ...string[]];
  /** Its entry in the menu bar. */
  menu?: string;
  /** What its button is called. */
  tooltip?: string;
  /** Its line in the list of all keys. */
  help?: string;
  /** Its line among the keys to know first. */
  dashboard?: string;
  /** Its line below a replayed hand. */
  footer?: string;
  /** The same while the ranges stand in place of the table. */
  ranges?: string;
  /** Its keys, where a list writes them in a way of its own. */
  shownKeys?: Partial<Record<ShortcutList, string>>;
  /** The screen that it opens. It is left out while that screen is missing. */
  path?: string;
};

export type ShortcutList = 'help' | 'dashboard' | 'footer' | 'ranges';

const ACTIONS = {
  help: 'Previous / Next action',
  dashboard: 'Replay actions',
  footer: 'Navigate actions',
  ranges: 'Step decisions',
};
const HANDS = {
  help: 'Previous / Next hand',
  dashboard: 'Navigate hands',
  footer: 'Navigate hands',
  ranges: 'Navigate hands',
};
const EXAMPLES = { help: 'Previous / Next example of a pattern' };

/**
 * Every command has its entry here, in the order of the list of all keys. What it does is said by who has the commands of its
 * group: the page with `useCommands`, a replay with `replayMoves`. An entry without its deed does not compile.
 */
export const COMMANDS = {
  /** Menu commands reach the page as the event `action`. Their keys belong to the menu bar. */
  menu: {
    import: {
      keys: ['Mod+o'],
      menu: 'Import Hands...',
      help: 'Import hand history',
      dashboard: 'Import hand history',
    },
  },
  general: {
    openDashboard: { keys: ['Mod+1'], help: 'Dashboard', path: '/' },
    openSessions: { keys: ['Mod+2'], help: 'Sessions', path: '/sessions' },
    openSettings: { keys: ['Mod+,'], menu: 'Settings', help: 'Settings', path: '/settings' },
    back: { keys: ['Mod+['], help: 'Back' },
    forward: { keys: ['Mod+]'], help: 'Forward' },
    leave: { keys: ['Escape'], help: 'Go back', dashboard: 'Go back' },
    search: { keys: ['Mod+f'] },
  },
  replay: {
    previousAction: { keys: ['ArrowLeft'], tooltip: 'Previous Action', ...ACTIONS },
    nextAction: { keys: ['ArrowRight'], tooltip: 'Next Action', ...ACTIONS },
    previousHand: { keys: ['ArrowUp'], tooltip: 'Previous Hand', ...HANDS },
    nextHand: { keys: ['ArrowDown'], tooltip: 'Next Hand', ...HANDS },
    jumpToStreet: {
      keys: ['1', '2', '3', '4', '5'],
      help: 'Jump to street',
      dashboard: 'Jump to street',
      footer: 'Jump to street',
      ranges: 'Jump to street',
      shownKeys: { help: '1–5', dashboard: '1–5', footer: '1-5', ranges: '1-5' },
    },
    playPause: { keys: [' '], help: 'Play / Pause replay', dashboard: 'Play / Pause', footer: 'Play/Pause' },
    skipToStart: { keys: ['Home'], help: 'Skip to start' },
    skipToEnd: { keys: ['End'], help: 'Skip to end' },
    restart: { keys: ['r'], tooltip: 'Restart', footer: 'Restart', ranges: 'Restart' },
    toggleTimeline: { keys: ['v'] },
  },
  ranges: {
    toggle: { keys: ['t'], help: 'Show the ranges' },
    /** Caps Lock opens nothing, but nobody is to be stuck there. */
    leave: { keys: ['T'] },
  },
  session: {
    toggleHandList: { keys: ['Mod+\\'], help: 'Toggle sidebar' },
  },
  sessionHand: {
    leaveHand: { keys: ['Escape'], footer: 'Exit to overview', shownKeys: { footer: 'ESC' } },
    leaveTableOnly: { keys: ['Escape'], footer: 'Back to the full view', shownKeys: { footer: 'ESC' } },
    toggleTableOnly: { keys: ['c', 'C'] },
  },
  toldHand: {
    toggleUpright: { keys: ['c', 'C'] },
  },
  /** What lies over the table, or takes its place. */
  tableCover: {
    close: { keys: ['Escape'] },
  },
  /** Through the hands in which a mistake was made. */
  patternReview: {
    previousExample: { keys: ['Shift+ArrowLeft'], ...EXAMPLES },
    nextExample: { keys: ['Shift+ArrowRight'], ...EXAMPLES },
  },
  archive: {
    endSelection: { keys: ['Escape'] },
  },
  library: {
    openPrevious: { keys: ['ArrowUp'] },
    openNext: { keys: ['ArrowDown'] },
  },
  drillAnswer: {
    answerWithSize: { keys: ['Enter'] },
  },
  spotTrainer: {
    next: { keys: [' '], tooltip: 'Next Drill' },
    replay: { keys: ['r', 'R'], tooltip: 'Replay' },
    leave: { keys: ['Escape'] },
  },
  fullHand: {
    next: { keys: [' '], tooltip: 'Next hand' },
  },
  /** Beside the keys of its replay. */
  drilledHand: {
    restart: { keys: ['R'] },
  },
  /** The hands of a drill that has ended, one after the other. */
  drillRecap: {
    previousHand: { keys: ['ArrowUp', 'k'], tooltip: 'Previous hand' },
    nextHand: { keys: ['ArrowDown', 'j'], tooltip: 'Next hand' },
    leaveHand: { keys: ['Escape'] },
  },
  /** The same while the drill goes on. */
  drillHandReview: {
    previousHand: { keys: ['Shift+ArrowLeft'], tooltip: 'Previous hand' },
    nextHand: { keys: ['Shift+ArrowRight'], tooltip: 'Next hand' },
    close: { keys: ['Escape'] },
  },
  librarySelection: {
    endSelection: { keys: ['Escape'] },
    deleteSelected: { keys: ['Delete', 'Backspace'] },
  },
} satisfies Record<string, Record<string, Command>>;

export type MenuCommand = keyof typeof COMMANDS.menu;
