/*
 * Draws a link to the field manual, with a small collage of framed portraits at its side. Each
 * portrait is laid out from one entry of the list below: position, size, tilt and layer are plain
 * numbers that become inline styles. The address is exported because the one-line layout for low
 * windows links to the same place.
 */
import { ArrowRight } from 'lucide-react';
import { Link } from 'react-router';
import { useHasScreen } from '../../kit';
import { characterPicture } from '../../poolReads/ArchetypeFace';
import { faded, MANUAL_PALETTE } from '../../poolReads/palette';

type Portrait = {
  slug: string;
  accent: string;
  /**
   * Side of the square frame in pixels; the rest of the frame scales with it. At 152 the padding
   * is 7.6, the outer corner radius 30 and the picture's own radius 23, which keeps the inner
   * corners rounder than square but tighter than the frame's.
   */
  size: number;
  rotate: number;
  left: number;
  top: number;
  /**
   * Layer of the portrait where frames overlap, higher in front. The value 4 is also what picks
   * the one that rises on hover, so only the front portrait may have it.
   */
  order: number;
};

const { red, gold, purple, green } = MANUAL_PALETTE;
/**
 * Positions are pixels within a box of 344 by 216. Before tilting, the shark spans 94 to 246
 * across and so covers the first 32 pixels of the tag portrait, which starts at 214. The calling
 * station ends at 342 across and 216 down, right at the box's edge: a larger size or offset would
 * run out of it.
 */
const CASE_FILE_ARCHETYPE_ART: Portrait[] = [
  { slug: 'maniac', accent: red, size: 112, rotate: -9, left: 4, top: 72, order: 2 },
  { slug: 'tag', accent: gold, size: 106, rotate: 10, left: 214, top: 46, order: 2 },
  { slug: 'calling-station', accent: purple, size: 92, rotate: -6, left: 250, top: 124, order: 1 },
  { slug: 'shark', accent: green, size: 152, rotate: -2, left: 94, top: 0, order: 4 },
];

export const FIELD_MANUAL = '/field-manual?lens=pressure';

/** Leads to how the whole pool plays. */
export function FieldManualBanner() {
  // The check takes the bare path, without the query that the link carries. Where that screen
  // doesn't exist the banner leaves no trace, so nothing links to a missing page.
  if (!useHasScreen()('/field-manual')) return null;
  return (
    <Link
      to={FIELD_MANUAL}
      className="group relative flex items-center gap-10 overflow-hidden rounded-card border border-line-strong bg-[radial-gradient(70%_140%_at_18%_40%,rgb(238_123_48/16%),transparent)] px-8 py-3 transition hover:-translate-y-[3px] hover:border-accent/40 motion-reduce:transform-none"
    >
      <span
        className="relative h-[216px] w-[344px] shrink-0 [zoom:0.75] max-lg:hidden [@media(max-height:980px)]:hidden"
        aria-hidden
      >
        {CASE_FILE_ARCHETYPE_ART.map(portrait => (
          <ArchetypePortrait key={portrait.slug} {...portrait} />
        ))}
      </span>
      <span className="min-w-0 flex-1">
        <span className="type-caption flex items-center gap-2.5 text-accent">
          Population Field Manual
          <span className="type-badge rounded bg-accent px-1.5 text-[11px] text-on-accent leading-4">NEW</span>
        </span>
        <span className="mt-1 block text-balance font-bold text-[26px] leading-8 tracking-[-0.02em]">
          Find where the pool breaks.
        </span>
        <span className="mt-1 block max-w-[58ch] text-text-2">
          Every line the field over-folds so you can attack, and what they turn up with when you face a bet.
        </span>
        <span className="mt-2 flex flex-wrap items-center gap-x-4 gap-y-1 text-[13px] text-text-2">
          A field guide to exploiting micro & low-stakes cash
          <span className="rounded-full border border-line-strong px-2 text-[11px] leading-5">MTT · coming soon</span>
        </span>
      </span>
      <span className="inline-flex shrink-0 items-center gap-2 font-semibold text-[14px] text-accent max-md:hidden">
        Open the Field Manual
        <ArrowRight size={16} strokeWidth={2} className="transition group-hover:translate-x-1" aria-hidden />
      </span>
    </Link>
  );
}

/** A framed picture, laid down a little askew. The largest one rises when the banner is pointed at. */
const ArchetypePortrait = ({ slug, accent, size, rotate, left, top, order }: Portrait) => (
  <span
    className={`absolute bg-[linear-gradient(145deg,#3a4045,#15181a)] transition duration-300 ${order === 4 ? 'motion-safe:group-hover:-translate-y-[7px]' : ''}`}
    style={{
      left,
      top,
      width: size,
      height: size,
      rotate: `${rotate}deg`,
      zIndex: order,
      padding: size * 0.05,
      borderRadius: Math.round(size * 0.2),
      boxShadow: `0 10px 34px ${faded(accent, 34)}, inset 0 0 0 1px rgb(255 255 255 / 14%)`,
    }}
  >
    <img
      src={characterPicture(slug)}
      alt=""
      draggable={false}
      className="size-full object-cover"
      style={{ borderRadius: Math.round(size * 0.15) }}
    />
  </span>
);
