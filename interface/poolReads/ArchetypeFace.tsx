import { ARCHETYPE_PERSONAS } from '../../insights/archetypes/archetypeTables';
import type { PlayerArchetype } from '../../insights/opponents/archetype';
import { classes } from '../look/classes';
import { MANUAL_PALETTE } from './palette';

export const characterPicture = (slug: string) => `/assets/archetypes/characters/${slug}.svg`;
/** The head alone, so that it can be told at 24 px. */
const FACE = '#svgView(viewBox(18,10,204,204))';

type ArchetypeFaceProps = { archetype: PlayerArchetype; size: number; className?: string; tip?: string };

/** The character of a kind of player in a ring of its colour. */
export function ArchetypeFace({ archetype, size, className, tip }: ArchetypeFaceProps) {
  const { slug, accent } = ARCHETYPE_PERSONAS.get(archetype)!;
  return (
    <img
      src={characterPicture(slug) + FACE}
      alt={tip ?? archetype}
      data-tip={tip}
      draggable={false}
      className={classes('shrink-0 rounded-full bg-ground object-cover', className)}
      style={{ width: size, height: size, boxShadow: `0 0 0 ${size > 26 ? 2 : 1.5}px ${MANUAL_PALETTE[accent]}` }}
    />
  );
}
