/*
 * Shows the texture tags of a session as a row of pills that wraps. The icon is chosen here by the
 * tag's id, while label and colour come with the tag.
 */
import { Activity, Flame, Layers, type LucideIcon, OctagonX, Repeat, Swords, Tag } from 'lucide-react';
import type { TextureTag } from '../../../insights/sessions/night/textureTags';

const TEXTURE_TAG_ICONS: ReadonlyMap<string, LucideIcon> = new Map([
  ['tilt-prone', Flame],
  ['reg-battle', Swords],
  ['multi-table', Layers],
  ['high-variance', Activity],
  ['three-bet-heavy', Repeat],
  ['no-stop-loss', OctagonX],
]);

/** What kind of night it was, in a few words. */
export function SessionTextureTags({ tags }: { tags: TextureTag[] }) {
  // No tags, no heading either.
  if (tags.length === 0) return null;
  return (
    <section>
      <h3 className="type-caption mb-3 text-text-2">Session texture</h3>
      <ul className="flex flex-wrap gap-2">
        {tags.map(({ id, label, dotColor }) => {
          // A tag whose id isn't in the map still appears, with the general Tag icon. The id is
          // the React key as well, so it must be unique within the list.
          const Icon = TEXTURE_TAG_ICONS.get(id) ?? Tag;
          return (
            <li
              key={id}
              className="type-small inline-flex h-8 items-center gap-2 rounded-full border border-line-strong bg-card px-3"
            >
              <Icon size={14} strokeWidth={1.75} color={dotColor} aria-hidden />
              {label}
            </li>
          );
        })}
      </ul>
    </section>
  );
}
