/*
 * Lays out one insight as a paper panel: a coloured kind with its metric, the text, chips of
 * context, example boards and the number of opportunities. Parts with nothing to show are left out
 * together with their spacing and rules.
 */
import type { VillainInsight } from '../../../insights/opponents/villainInsights';
import { countOf } from '../../../words/forms';
import { PlayingCard } from '../../table';
import { insightBoardExamples } from './boardExamples';
import { DossierPanel } from './paper';

/**
 * Keyed by plain string, so a kind that is not listed is allowed and falls back to the tendency
 * badge.
 */
const INSIGHT_KIND_BADGES: Record<string, { label: string; color: string }> = {
  exploit: { label: 'EXPLOIT', color: '#B83428' },
  tendency: { label: 'TENDENCY', color: '#5C4430' },
  strength: { label: 'STRENGTH', color: '#256D3F' },
};

/** One thing worth knowing about him, with the figures and boards behind it. */
export function DossierInsightCard({ insight }: { insight: VillainInsight }) {
  const { kind, family, headline, narrative, metricDisplay, contextChips = [], evidence, opps } = insight;
  // The colour follows the kind even where the label does not: an exploit of the correlation
  // family reads CROSS-SPOT but keeps the red of an exploit.
  const { label, color } = INSIGHT_KIND_BADGES[kind] ?? INSIGHT_KIND_BADGES.tendency!;
  // The example boards are drawn from the wording as well as the evidence, so a change to the
  // headline or narrative can change which boards appear.
  const boards = insightBoardExamples(`${headline} ${narrative}`, evidence);
  // A headline that merely equals the narrative is dropped, so the same sentence is not printed
  // twice. Chips and boards use their labels as React keys, which must therefore differ within one
  // insight.
  return (
    <DossierPanel>
      <p className="flex justify-between gap-4 font-mono text-[11px] tracking-[0.08em]" style={{ color }}>
        <b>{family === 'correlation' ? 'CROSS-SPOT' : label}</b>
        {metricDisplay && <span className="text-right">{metricDisplay}</span>}
      </p>
      {headline && headline !== narrative && <p className="mt-1 font-bold text-[14px] leading-5">{headline}</p>}
      <p className="mt-0.5 text-[13px] leading-5">{narrative}</p>
      {contextChips.length > 0 && (
        <p className="mt-1.5 flex flex-wrap gap-x-4 gap-y-1 text-[12px] text-ink-2">
          {contextChips.map(chip => (
            <span key={chip.label}>
              {chip.label} <b className="text-ink">{chip.value}</b>
            </span>
          ))}
        </p>
      )}
      {boards.length > 0 && (
        <div className="mt-2.5 flex flex-wrap gap-x-8 gap-y-3 border-ink/20 border-t border-dashed pt-2.5">
          {boards.map(board => (
            <div key={board.label} className="flex items-center gap-2.5">
              <span className="flex gap-0.5">
                {board.cards.map(card => (
                  <PlayingCard key={card} card={card} size="xs" />
                ))}
              </span>
              <span className="text-[12px] leading-4">
                {board.label}
                {board.behavior && <b className={board.isWeak ? 'block text-green-ink' : 'block'}>{board.behavior}</b>}
              </span>
            </div>
          ))}
        </div>
      )}
      {opps > 0 && (
        <p className="mt-2 text-[11px] text-ink-2">{countOf(opps, 'opportunity', 'opportunities')} observed</p>
      )}
    </DossierPanel>
  );
}
