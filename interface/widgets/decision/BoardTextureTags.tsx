/*
 * Turns the texture names of a board into a row of tags. The wording and the kind of icon come
 * from the view helper; only the icon's shape and colour are chosen here.
 */
import { ChartNoAxesColumnIncreasing, Copy, Crown, Droplet, Sun } from 'lucide-react';
import { type TextureHint, textureHints } from './situation.view';

/**
 * Typed over the icon names a hint can have, so a new name without an entry fails to compile.
 */
const ICONS: Record<NonNullable<TextureHint['icon']>, [typeof Sun, color: string]> = {
  flush: [Droplet, 'text-[#7cb4ff]'],
  straight: [ChartNoAxesColumnIncreasing, 'text-good'],
  paired: [Copy, 'text-bad'],
  dry: [Sun, 'text-accent'],
  wet: [Droplet, 'text-[#7cb4ff]'],
  high: [Crown, 'text-caution'],
};

/** What the texture of a board makes possible. */
export function BoardTextureTags({ textures = [] }: { textures?: string[] }) {
  // Avoids an empty list element, which screen readers could still announce.
  if (textures.length === 0) return null;
  return (
    <ul className="flex flex-wrap gap-2">
      {textureHints(textures).map(({ text, icon }, place) => {
        // A hint without an icon still gets its tag, with the text alone.
        const [Icon, color] = icon ? ICONS[icon] : [null, ''];
        return (
          <li
            // biome-ignore lint/suspicious/noArrayIndexKey: two tags can mean the same
            key={place}
            className="type-small flex items-center gap-2 rounded-full bg-white/5 px-3 py-1 text-text-2"
          >
            {Icon && <Icon size={14} strokeWidth={1.75} className={color} aria-hidden />}
            {text}
          </li>
        );
      })}
    </ul>
  );
}
