import { COMMANDS, type Command, type ShortcutList } from '../../bridge/commands';

type Shortcut = { label: string; keys: string[]; path?: string };

/** The list of all keys that a player should know. */
export const KEYBOARD_SHORTCUT_GROUPS = [
  { title: 'General', commands: { ...COMMANDS.menu, ...COMMANDS.general } },
  { title: 'Hand Review', commands: { ...COMMANDS.replay, ...COMMANDS.ranges, ...COMMANDS.patternReview } },
  { title: 'Session Detail', commands: COMMANDS.session },
].map(({ title, commands }) => ({ title, shortcuts: shortcutsOf('help', Object.values(commands)) }));

/** The lines of a list of keys. A command for which the list has no words is left out. */
export function shortcutsOf(list: ShortcutList, commands: Command[]): Shortcut[] {
  const lines = new Map<string, Shortcut>();
  for (const { [list]: label, keys, shownKeys, path } of commands) {
    if (!label) continue;
    const line = lines.get(label) ?? { label, keys: [], path };
    line.keys.push(shownKeys?.[list] ?? keys[0]);
    lines.set(label, line);
  }
  return [...lines.values()];
}
