/*
 * Shows which tool the coach is running and whether it is done. A map from tool names to label,
 * icon and tint decides what can be shown, and the chip adds a check or a spinner according to the
 * status.
 */
import { Brain, Calculator, Check, CircleAlert, Grid3x3, LoaderCircle, Scale } from 'lucide-react';

/** What the coach does before he answers. */
export const TOOL_STATUS_CHIPS: ReadonlyMap<string, { label: string; icon: typeof Brain; tint: string }> = new Map([
  ['range_analyzer', { label: 'Analyzing Ranges', icon: Grid3x3, tint: 'bg-[#7cb4ff]/10 text-[#7cb4ff]' }],
  ['odds_calculator', { label: 'Calculating Odds', icon: Calculator, tint: 'bg-good/10 text-good' }],
  ['equity_analyzer', { label: 'Computing Equity', icon: Scale, tint: 'bg-accent/12 text-accent' }],
  ['strategy_engine', { label: 'Strategic Analysis', icon: Brain, tint: 'bg-white/8 text-text' }],
  ['mistake_detector', { label: 'Analyzing Mistakes', icon: CircleAlert, tint: 'bg-bad/12 text-[#ff8a7d]' }],
]);

export function ToolStatusChip({ tool, status = 'processing' }: { tool: string; status?: string }) {
  const chip = TOOL_STATUS_CHIPS.get(tool);
  // A tool that isn't in the map draws nothing, so its raw name doesn't reach the reader.
  if (!chip) return null;
  // The icon needs a capital, because JSX takes a lowercase tag for an HTML element.
  const { label, icon: Icon, tint } = chip;
  return (
    <span className={`type-small inline-flex items-center gap-2 rounded-full px-3 py-1 ${tint}`}>
      <Icon size={14} strokeWidth={1.75} aria-hidden />
      {label}
      {status === 'completed' ? (
        <Check size={14} strokeWidth={2} className="text-good" aria-label="Done" />
      ) : (
        <LoaderCircle size={14} strokeWidth={2} className="animate-spin text-caution" aria-label="In progress" />
      )}
    </span>
  );
}
