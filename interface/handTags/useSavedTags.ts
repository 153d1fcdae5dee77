import { useState } from 'react';
import type { HandRow } from '../../bridge/rows';
import { useAction } from '../kit/action';
import { readTagIds } from './handTags';

/** The tags of a hand that was read, with what the player has changed since. */
export function useSavedTags() {
  const [changed, setChanged] = useState<ReadonlyMap<number, string[]>>(new Map());
  const saveTags = useAction(
    'Failed to update tags',
    async (id: number, tags: string[]) => {
      await window.ostelvan.db.updateHand(id, { tags: JSON.stringify(tags) });
      setChanged(known => new Map(known).set(id, tags));
    },
    { message: 'Failed to save the tags' },
  );
  const tagsOf = ({ id, tags }: Pick<HandRow, 'id' | 'tags'>) => changed.get(id) ?? readTagIds(tags);
  return { tagsOf, saveTags };
}
