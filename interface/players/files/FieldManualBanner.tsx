import { ArrowRight } from 'lucide-react';
import { Link } from 'react-router';
import { useHasScreen } from '../../kit';
import { characterPicture } from '../../poolReads/ArchetypeFace';
import { faded, MANUAL_PALETTE } from '../../poolReads/palette';

type Portrait = {
  slug: string;
  accent: string;
  size: number;
  rotate: number;
  left: number;
  top: number;
  order: number;
};

const { red, gold, purple, green } = MANUAL_PALETTE;
const CASE_FILE_ARCHETYPE_ART: Portrait[] = [
  { slug: 'maniac', accent: red, size: 112, rotate: -9, left: 4, top: 72, order: 2 },
  { slug: 'tag', accent: gold, size: 106, rotate: 10, left: 214, top: 46, order: 2 },
  { slug: 'calling-station', accent: purple, size: 92, rotate: -6, left: 250, top: 124, order: 1 },
  { slug: 'shark', accent: green, size: 152, rotate: -2, left: 94, top: 0, order: 4 },
];

/** Leads to how the whole pool plays. */
export function FieldManualBanner() {
  if (!useHasScreen()('/field-manual')) return null;
  return (
    <Link
      to="/field-manual?lens=pressure"
      className="group relative mt-5 flex items-center gap-10 overflow-hidden rounded-card border border-line-strong bg-[radial-gradient(70%_140%_at_18%_40%,rgb(238_123_48/16%),transparent)] px-8 py-5 transition hover:-translate-y-[3px] hover:border-accent/40 motion-reduce:transform-none low:gap-6 low:px-5 low:py-2.5"
    >
      <span className="relative h-[216px] w-[344px] shrink-0 max-lg:hidden low:hidden" aria-hidden>
        {CASE_FILE_ARCHETYPE_ART.map(portrait => (
          <ArchetypePortrait key={portrait.slug} {...portrait} />
        ))}
      </span>
      <span className="min-w-0 flex-1">
        <span className="type-caption flex items-center gap-2.5 text-accent low:hidden">
          Population Field Manual
          <span className="type-badge rounded bg-accent px-1.5 text-[11px] text-on-accent leading-4">NEW</span>
        </span>
        <span className="mt-1.5 block text-balance font-bold text-[30px] leading-9 tracking-[-0.02em] low:mt-0 low:text-[18px] low:leading-6">
          Find where the pool breaks.
        </span>
        <span className="mt-1.5 block max-w-[58ch] text-text-2 low:hidden">
          Every line the field over-folds so you can attack, and what they turn up with when you face a bet.
        </span>
        <span className="mt-4 flex flex-wrap items-center gap-x-4 gap-y-1 text-[13px] text-text-2 low:hidden">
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
