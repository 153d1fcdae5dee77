import type { Command } from '../../bridge/commands';
import { type Keys, useKeys } from '../kit';

type Deed = Keys[string];

/** Lets the keys of these commands do something while the component is there. Null leaves the keys to others. */
export function useCommands<Name extends string>(
  commands: Record<Name, Command>,
  deeds: Record<NoInfer<Name>, Deed | null>,
) {
  useKeys(keysOf(commands, name => deeds[name]));
}

export function keysOf<Name extends string>(
  commands: Record<Name, Command>,
  deedOf: (name: Name) => Deed | null,
): Keys {
  const keys: Keys = {};
  for (const name of Object.keys(commands) as Name[]) {
    const deed = deedOf(name);
    if (deed) for (const key of commands[name].keys) keys[key] = deed;
  }
  return keys;
}
