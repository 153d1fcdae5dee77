import { useState } from 'react';
import { useKeys } from '../../../interface/kit/keys';

/** What the screen hears of the keys, when nothing else takes them. */
export function Scene() {
  const [heard, setHeard] = useState<string[]>([]);
  const hear = (key: string) => () => setHeard(keys => [...keys, key]);
  useKeys({
    Escape: hear('Escape'),
    ' ': hear('Space'),
    t: hear('t'),
    ArrowLeft: hear('ArrowLeft'),
    'Mod+1': hear('Mod+1'),
  });
  return <output aria-label="Heard keys">{heard.join(' ')}</output>;
}
