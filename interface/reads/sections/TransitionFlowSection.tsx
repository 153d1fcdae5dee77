// Only the gallery shows this.
import { Shuffle } from 'lucide-react';
import { useId, useMemo } from 'react';
import type { TransitionVerdict } from '../../../reads/outlook/transition';
import { ReadPanel, SectionEyebrow } from '../ReadPanel';
import { FLOW } from '../readLook';
import type { BindClaim } from '../useEvidenceTooltip';
import { layoutFlows } from './flows.view';

type TransitionFlowSectionProps = { transition: TransitionVerdict; bind: BindClaim };

/** How the last card moved his hands between air, draws, pairs and strong hands. */
export function TransitionFlowSection({ transition, bind }: TransitionFlowSectionProps) {
  // Without ribbons the whole chart is left out, but the story stays. A verdict is set before it
  // in bold and gets its full stop here, so it should come without one.
  const { verdict, story, flows } = transition;
  // SVG looks up `url(#…)` in the whole document, so two of these sections on one page would share
  // gradients without an id of their own.
  const id = useId();
  // Flows of half a percent or less are dropped before the layout: 0.004 goes, 0.006 stays. The
  // layout scales what is left to the full height, but the printed percentages keep their original
  // base and may add up to less than 100. The memo holds as long as `flows` is the same array.
  const { lefts, rights, ribbons } = useMemo(() => layoutFlows(flows.filter(({ share }) => share > 0.005)), [flows]);
  // The names are joined to the id here and again in the ribbon's fill, so both places must change
  // together. Opacity rises from left to right, towards the present street.
  const gradients = [
    { name: 'stay', color: 'white', from: 0.04, to: 0.11 },
    { name: 'move', color: 'var(--color-accent)', from: 0.14, to: 0.62 },
  ];
  // The SVG is stretched sideways to fill its space, so the names stand outside it as HTML. Their
  // tops are pixels while the bars use viewBox units: they line up only while FLOW.height equals
  // the pixel height of the box.
  return (
    <ReadPanel>
      <SectionEyebrow icon={Shuffle} label="What this card did to his range" hint="last street · now" />
      {ribbons.length > 0 && (
        <div {...bind('transition')} className="relative flex h-32 cursor-help text-[13px]">
          <ul className="relative w-14 shrink-0 text-right text-text-2">
            {lefts.map(({ name, top, height }) => (
              <li key={name} className="absolute right-2 -translate-y-1/2" style={{ top: top + height / 2 }}>
                {name}
              </li>
            ))}
          </ul>
          <svg
            viewBox={`0 0 ${FLOW.width} ${FLOW.height}`}
            preserveAspectRatio="none"
            className="h-full min-w-0 flex-1 overflow-visible"
            aria-hidden
          >
            <defs>
              {gradients.map(({ name, color, from, to }) => (
                <linearGradient key={name} id={`${id}${name}`}>
                  <stop stopColor={color} stopOpacity={from} />
                  <stop offset={1} stopColor={color} stopOpacity={to} />
                </linearGradient>
              ))}
            </defs>
            {ribbons.map(({ key, same, shape }) => (
              <path key={key} d={shape} fill={`url(#${id}${same ? 'stay' : 'move'})`} />
            ))}
            <ClassBars nodes={lefts} x={0} className="fill-white/26" />
            <ClassBars nodes={rights} x={FLOW.width - FLOW.nodeWidth} className="fill-white/46" />
          </svg>
          <ul className="relative w-24 shrink-0">
            {rights.map(({ name, mass, top, height }) => (
              <li
                key={name}
                className="absolute left-2 -translate-y-1/2 whitespace-nowrap font-semibold"
                style={{ top: top + height / 2 }}
              >
                {name} <span className="text-text-2">{Math.round(mass * 100)}%</span>
              </li>
            ))}
          </ul>
        </div>
      )}
      <p className="mt-3 text-[14px] text-text-2 leading-[1.7]">
        {verdict && <b className="font-semibold text-text">{verdict}. </b>}
        {story}
      </p>
    </ReadPanel>
  );
}

type ClassBarsProps = { nodes: ReturnType<typeof layoutFlows>['lefts']; x: number; className: string };

/**
 * Drawn after the ribbons, and so on top of their ends.
 */
const ClassBars = ({ nodes, x, className }: ClassBarsProps) =>
  nodes.map(({ name, top, height }) => (
    <rect key={name} x={x} y={top} width={FLOW.nodeWidth} height={height} rx={2} className={className} />
  ));
