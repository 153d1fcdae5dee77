/*
 * Draws a ring of hand families as SVG, with a line leading from each slice out to its label and
 * share. rangeFamilies turns the densities into slices whose `from` and `fraction` are parts of
 * one whole turn; slicePath makes the ring piece from them, and pointAt places its corners and the
 * leader line. When no family has a density above zero, nothing is drawn.
 */
import { rangeFamilies } from './ranges.view';

const CENTRE = { x: 150, y: 100 };
const [OUTER, INNER] = [54, 33];

/** `turn` is a part of the whole turn, from the top on. */
function pointAt(turn: number, radius: number) {
  // Angle zero points right in SVG, so a quarter turn is taken off to begin at the top. Since y
  // grows downward, turns run clockwise: 0 gives (150, 100 - radius) and 0.25 gives (150 + radius,
  // 100).
  const angle = (turn - 0.25) * 2 * Math.PI;
  return { x: CENTRE.x + radius * Math.cos(angle), y: CENTRE.y + radius * Math.sin(angle) };
}

function slicePath(from: number, fraction: number): string {
  const end = from + Math.min(fraction, 0.9999); // a whole turn would end where it begins, and be none
  const [a, b, c, d] = [pointAt(from, OUTER), pointAt(end, OUTER), pointAt(end, INNER), pointAt(from, INNER)];
  // Past half a turn the arc flag must be 1, or SVG would take the shorter way between the same
  // two points.
  const large = fraction > 0.5 ? 1 : 0;
  return `M${a.x} ${a.y} A${OUTER} ${OUTER} 0 ${large} 1 ${b.x} ${b.y} L${c.x} ${c.y} A${INNER} ${INNER} 0 ${large} 0 ${d.x} ${d.y} Z`;
}

/** Which families of hands a range is made of. */
export function RangeFamilyDonut({ densities }: { densities?: Partial<Record<string, number>> }) {
  const families = rangeFamilies(densities);
  if (families.length === 0) return null;
  return (
    <section className="rounded-card border border-line bg-card p-4">
      <h3 className="type-small font-semibold">Range Composition</h3>
      <svg viewBox="0 0 300 200" role="img" aria-label="Range Composition" className="w-full">
        {families.map(({ key, label, color, from, fraction }, place) => {
          const middle = from + fraction / 2;
          const [start, bend] = [pointAt(middle, 60), pointAt(middle, 82)];
          // Labels grow away from the ring. A slice with its middle at 0.25 bends at x 232, ends
          // at 250 and has its text start at 255; one at 0.75 bends at 68 and has its text end at
          // 45.
          const side = bend.x >= CENTRE.x ? 1 : -1;
          const end = bend.x + 18 * side;
          const text = { x: end + 5 * side, textAnchor: side > 0 ? ('start' as const) : ('end' as const) };
          return (
            <g key={key} className="animate-[arrive_0.35s_backwards]" style={{ animationDelay: `${place * 60}ms` }}>
              <path d={slicePath(from, fraction)} fill={color} fillOpacity={0.85} stroke="#111315" strokeWidth={1.5} />
              <path d={`M${start.x} ${start.y} L${bend.x} ${bend.y} H${end}`} fill="none" className="stroke-white/25" />
              <circle cx={start.x} cy={start.y} r={2.5} fill={color} />
              <text {...text} y={bend.y - 4} className="fill-text text-[11px]">
                {label}
              </text>
              <text {...text} y={bend.y + 8} className="fill-text-2 text-[11px]">
                {Math.round(fraction * 100)}%
              </text>
            </g>
          );
        })}
      </svg>
    </section>
  );
}
