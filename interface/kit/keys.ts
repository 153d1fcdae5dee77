import { createContext, useContext, useEffect, useRef } from 'react';

/**
 * What each key does. A key is named by what it types or is called: "t", "Escape", "ArrowLeft". "Mod+1" needs Command on a Mac
 * and Control elsewhere. "Shift+ArrowLeft" needs Shift; who names no Shift hears the key with it, too. The keys of the menu bar
 * are not for us: its commands arrive as events of the bridge.
 */
export type Keys = Record<string, (event: KeyboardEvent) => void>;
type Layer = { current: Keys }[];

// The screen, and above it what lies over it: dialogs, drawers, menus. Only the uppermost hears keys.
const screen: Layer = [];
const layers: Layer[] = [screen];
const OwnLayer = createContext(screen);

/**
 * Gives the keys a meaning while the component is there and its layer is the uppermost. The newest meaning counts. The keys of
 * a screen are commands: see `useCommands`.
 */
export function useKeys(keys: Keys) {
  const layer = useContext(OwnLayer);
  const latest = useLatest(keys);
  useEffect(() => addTo(layer, latest), [layer, latest]);
}

/** Lays a layer over the others while `isOpen`. Wrap its content in `KeyLayer`, so that keys used there belong to it. */
export function useKeyLayer(isOpen: boolean, keys: Keys): Layer {
  const latest = useLatest(keys);
  const layer = useRef<Layer>([latest]).current;
  useEffect(() => (isOpen ? addTo(layers, layer) : undefined), [isOpen, layer]);
  return layer;
}

export const KeyLayer = OwnLayer.Provider;

function useLatest(keys: Keys) {
  const latest = useRef(keys);
  useEffect(() => {
    latest.current = keys;
  });
  return latest;
}

function addTo<Item>(list: Item[], item: Item) {
  addEventListener('keydown', onKeyDown); // the same function is never added twice
  list.push(item);
  return () => void list.splice(list.lastIndexOf(item), 1);
}

/**
 * For whatever uses a key itself: neither what lies around it nor the screen hears the key then. `preventDefault` alone doesn't
 * say so, since it is also called for every key that the browser would act on.
 */
export function takeKey(event: Pick<KeyboardEvent, 'preventDefault' | 'stopPropagation'>) {
  event.preventDefault();
  event.stopPropagation();
}

/** For a press with the mouse after which the screen has the keys, whatever had them before. */
export function giveKeysToScreen(event: Pick<MouseEvent, 'preventDefault'>) {
  event.preventDefault(); // what is pressed takes no focus either
  (document.activeElement as HTMLElement | null)?.blur();
}

/** What a focused control does with keys itself. */
const OWN_KEYS: { control: string; keys: RegExp }[] = [
  {
    control: 'input:not([type=checkbox], [type=radio], [type=range]), textarea, [contenteditable]',
    keys: /^(?!Escape$|Tab$)/,
  },
  { control: 'option', keys: /^/ }, // the list of a select is open
  {
    control: 'select, [type=range], [type=radio], [role=slider], [role=option]',
    keys: /^(Arrow\w+|Home|End|Page\w+)$/,
  },
  { control: 'button, a, input, select, summary, [role=button], [role=option]', keys: /^(Enter| )$/ },
];

function onKeyDown(event: KeyboardEvent) {
  if (event.key === 'Escape' && event.repeat) return; // one press closes one thing, however long it lasts
  const layer = layers.at(-1)!;
  const focused = event.target instanceof Element ? event.target : document.body;
  if (event.isComposing || OWN_KEYS.some(own => focused.matches(own.control) && own.keys.test(event.key))) return;

  // Whoever types leaves the field first.
  if (event.key === 'Escape' && layer === screen && focused.matches(OWN_KEYS[0]!.control)) {
    event.preventDefault();
    return (focused as HTMLElement).blur();
  }
  const name = nameOf(event);
  const actOf = (key: string) => layer.findLast(({ current }) => current[key])?.current[key];
  const act = (event.shiftKey && actOf(`Shift+${name}`)) || actOf(name);
  if (!act) return;
  event.preventDefault();
  act(event);
}

function nameOf(event: KeyboardEvent) {
  // Some keyboards write "[" with keys that count as Control and Alt.
  if (event.getModifierState('AltGraph')) return event.key;
  const { isMac } = window.ostelvan.platform;
  const held = [
    (isMac ? event.metaKey : event.ctrlKey) && 'Mod+',
    (isMac ? event.ctrlKey : event.metaKey) && 'Other+',
    event.altKey && 'Alt+',
  ];
  return held.filter(Boolean).join('') + event.key;
}
