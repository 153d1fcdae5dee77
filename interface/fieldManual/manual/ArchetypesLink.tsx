/*
 * A pill-shaped link to the archetypes page with a short stack of overlapping faces in front of
 * its text. The faces disappear in windows up to 1000 pixels wide, and the label for screen
 * readers replaces the inner text.
 */
import { ChevronRight } from 'lucide-react';
import { Link } from 'react-router';
import { listArchetypeCards } from '../../../insights/archetypes/archetypeTables';
import { ArchetypeFace } from '../../poolReads/ArchetypeFace';

/**
 * Both the number of faces and the base of their stacking order: the z-index runs from 5 down to
 * 1, so each face lies over the one to its right. A shorter list of cards works too.
 */
const SHOWN = 5;

/** Leads to the kinds of players. */
export const ArchetypesLink = () => (
  <Link
    to="/archetypes"
    aria-label="Player archetypes"
    className="inline-flex h-10 low:h-8 items-center gap-2.5 rounded-full border border-line-strong bg-card pr-3 pl-2 font-semibold text-[13px] transition hover:bg-card-hover"
  >
    <span className="-space-x-[9px] flex max-[1000px]:hidden">
      {listArchetypeCards()
        .slice(0, SHOWN)
        .map(({ name }, place) => (
          <span key={name} className="relative flex" style={{ zIndex: SHOWN - place }}>
            <ArchetypeFace archetype={name} size={24} />
          </span>
        ))}
    </span>
    Player types
    <ChevronRight size={14} strokeWidth={2} className="text-text-2" aria-hidden />
  </Link>
);
