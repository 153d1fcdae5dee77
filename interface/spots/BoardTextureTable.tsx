/*
 * Draws a bar of flop tiers, each as wide as its share of all `opps`, with a line of figures for
 * the tier under the pointer and a table that opens on demand. Bar and table measure against the
 * same total, worked out from the rows on each render. Its state holds only the pointed tier and
 * whether the table is open.
 */
import { useState } from 'react';
import type { HeroBoardRow } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';
import { OpenMark } from '../pieces/OpenMark';
import { SpotPanel } from './SpotPanel';
import { formatSpotBb, toneOfResult } from './spotFigures';

/**
 * The segments stand in this order, and `shade` is the opacity of their colour in percent.
 */
const TIERS = [
  { tier: 'A', label: 'Ace-high', shade: 55 },
  { tier: 'K', label: 'King-high', shade: 42 },
  { tier: 'QJT', label: 'Broadway', shade: 30 },
  { tier: 'low', label: 'Low-card', shade: 18 },
] as const;
/**
 * Cuts only the table, which takes the first rows in the order they come in. The bar counts all of
 * them.
 */
const MOST_ROWS = 8;
/**
 * A narrower segment stays blank, and its figures appear below the bar when it is pointed at. The
 * unrounded share counts, so 11.9 gets no label.
 */
const LEAST_LABELLED_PCT = 12;

const sumOpps = (rows: HeroBoardRow[]) => sumOf(rows, ({ opps }) => opps);

/** On which flops he came into the spot, and how he did there. */
export function BoardTextureTable({ rows }: { rows: HeroBoardRow[] }) {
  const [isExpanded, setIsExpanded] = useState(false);
  const [pointed, setPointed] = useState<string | null>(null);
  // Has to stay below the `useState` calls, as React needs the same hooks on each render, with
  // rows or without.
  if (rows.length === 0) return null;
  const all = sumOpps(rows);
  // With 12 `opps` for A, 6 for K and 6 for low the total is 24 and the shares are 50, 25 and 25.
  // QJT has none and drops out before the shares are worked out.
  const tiers = TIERS.map(tier => ({ ...tier, opps: sumOpps(rows.filter(row => row.tier === tier.tier)) }))
    .filter(({ opps }) => opps > 0)
    .map(tier => ({ ...tier, pct: (tier.opps / all) * 100 }));
  // Looked up anew on each render, so the text follows new rows while the pointer rests.
  const shown = tiers.find(({ tier }) => tier === pointed);

  return (
    <SpotPanel
      title="Board Texture"
      note={
        <button
          type="button"
          aria-expanded={isExpanded}
          onClick={() => setIsExpanded(!isExpanded)}
          className="flex items-center gap-1 rounded px-1 normal-case tracking-normal transition hover:text-text"
        >
          {isExpanded ? 'collapse' : 'details'}
          <OpenMark isOpen={isExpanded} size={14} />
        </button>
      }
    >
      <div className="flex h-10 gap-px overflow-hidden rounded-lg">
        {tiers.map(({ tier, label, shade, pct }) => (
          <span
            key={tier}
            onPointerEnter={() => setPointed(tier)}
            onPointerLeave={() => setPointed(null)}
            className={`grid min-w-0 content-center px-0.5 text-center text-[11px] leading-4 transition ${pointed && pointed !== tier ? 'opacity-40' : ''}`}
            style={{ width: `${pct}%`, background: `rgb(238 123 48 / ${shade}%)` }}
          >
            {pct >= LEAST_LABELLED_PCT && (
              <>
                <span className="truncate">{label}</span> <span>{pct.toFixed(0)}%</span>
              </>
            )}
          </span>
        ))}
      </div>
      <p className="mt-1.5 min-h-4 text-[12px] text-text-2">
        {shown && `${shown.label} ${shown.pct.toFixed(1)}% · ${shown.opps} boards`}
      </p>
      {isExpanded && (
        <table className="mt-1 w-full text-[12px]">
          <tbody>
            {rows.slice(0, MOST_ROWS).map(row => (
              <tr key={row.archetypeLabel} className="border-line border-t [&>td]:py-1.5">
                <td className="pr-3 leading-4">{row.archetypeLabel}</td>
                <td className="w-1/4 pr-3">
                  <span
                    className="block h-1.5 rounded-full bg-accent/60"
                    style={{ width: `${(row.opps / all) * 100}%` }}
                  />
                </td>
                <td className="pr-3 text-right font-mono">{row.opps}</td>
                <td className="whitespace-nowrap pr-3 text-right font-mono text-text-2">
                  {((row.aggressCount / row.opps) * 100).toFixed(0)}% agg
                </td>
                <td className={`text-right font-mono ${toneOfResult(row.avgResultBb)}`}>
                  {formatSpotBb(row.avgResultBb)}
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      )}
    </SpotPanel>
  );
}
