// Only the gallery shows this.
import { useMemo } from 'react';
import { handStanding, type StandingRow } from '../../../reads/handStanding';
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';
import type { StepChain } from '../../../readWorker/steps/stepChain';
import { EmphasisText } from '../EmphasisText';
import { ReadPanel } from '../ReadPanel';
import { useEvidenceTooltip } from '../useEvidenceTooltip';

/** How a hand sits against his range. Nothing where there is nothing to say for what it does. */
export function HandStandingPanel({ chain, nodeRead }: { chain: StepChain; nodeRead: NodeRead }) {
  // Rows and lookups are built in one memo, so the tooltip hook gets the same `hands` object until
  // the chain or the node read changes.
  const { rows, hands } = useMemo(() => {
    const rows = handStanding(chain, nodeRead);
    // A claim is matched against the row keys. A claim without a row and a row without refs both
    // come out as null, and `hasHands` is then false.
    const handsOf = (claim: string) => rows.find(({ key }) => key === claim)?.refs ?? null;
    return { rows, hands: { handsOf, hasHands: (claim: string) => handsOf(claim) !== null } };
  }, [chain, nodeRead]);
  // Must stay above the early return below, because React needs the same hooks in the same order
  // on each render.
  const { bind } = useEvidenceTooltip(null, hands);
  if (rows.length === 0) return null;
  return (
    <ReadPanel>
      <h3 className="type-caption text-text-2">How this combo sits</h3>
      <ul className="mt-3 grid grid-cols-[repeat(auto-fit,minmax(220px,1fr))] gap-3">
        {rows.map(row => (
          <li key={row.key} {...bind(row.key)} className="-m-1 flex gap-3 rounded-lg p-1 transition hover:bg-white/4">
            <Glyph kind={row.key} value={row.value} />
            <div className="min-w-0">
              <h4 className="font-semibold text-[14px] leading-5">{row.label}</h4>
              <p className="text-[13.5px] text-text-2 leading-[1.5]">
                <EmphasisText text={row.gist} bind={bind} />
              </p>
            </div>
          </li>
        ))}
      </ul>
    </ReadPanel>
  );
}

/**
 * Holds no stroke colour, so an outline takes the one of the svg around it unless it sets its own,
 * as the dashed tip does.
 */
const LINE = { fill: 'none', strokeWidth: 1.5, strokeLinejoin: 'round' } as const;

/** A range that ends below its top, or the hands that pay below the line and the others above it. */
const Glyph = ({ kind, value }: { kind: StandingRow['key']; value: number }) => (
  <svg viewBox="0 0 24 24" width={26} height={26} className="shrink-0 stroke-white/38" aria-hidden>
    {kind === 'ceiling' ? <Ceiling value={value} /> : <Customers value={value} />}
  </svg>
);

/**
 * Draws a triangle cut off at the top: the solid part is what remains, the dashed tip what is
 * missing. A larger value moves the cut down and makes the tip larger.
 */
function Ceiling({ value }: { value: number }) {
  // Keeps both parts visible at the extremes: 0 is drawn as 0.08 and 1 as 0.92.
  const height = Math.min(Math.max(value, 0.08), 0.92);
  // The cut at 0.5 lies at y 11.75 with half a width of 4, which is just on the sides that run
  // from the apex at (12, 4.5) to the base at y 19.
  const [top, half] = [4.5 + height * 14.5, height * 8];
  return (
    <>
      <path d={`M4 19H20L${12 + half} ${top}H${12 - half}Z`} {...LINE} />
      <path d={`M${12 - half} ${top}L12 4.5L${12 + half} ${top}`} {...LINE} stroke="#E0B341" strokeDasharray="2 2" />
    </>
  );
}

const DOTS = [6, 10, 14, 18];

/**
 * The share is rounded to whole dots, filled from the left below the line, and the rest stay
 * hollow above it. 0.6 gives 2.4 and so two of the four, while 0.1 gives none.
 */
const Customers = ({ value }: { value: number }) => (
  <>
    <line x1={4} x2={20} y1={12} y2={12} />
    {DOTS.map((x, place) =>
      place < Math.round(value * DOTS.length) ? (
        <circle key={x} cx={x} cy={16.6} r={1.6} stroke="none" fill="#E0B341" />
      ) : (
        <circle key={x} cx={x} cy={7.4} r={1.6} {...LINE} />
      ),
    )}
  </>
);
