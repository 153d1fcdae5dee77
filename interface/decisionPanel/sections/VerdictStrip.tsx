/*
 * Draws the solver's top action as one wide button: the verb with its icon, the size if there is
 * one, the share, and whether the player matched it. verdictOf does all the judging; here its
 * result gets a colour and a layout. A click asks the parent for the "numbers" tab.
 */
import type { DecisionMistake, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { ActionIcon } from '../play/ActionIcon';
import { verdictOf } from './verdict.view';

/**
 * Keyed by the verb as parsed, before its first letter is raised for display. A verb without an
 * entry takes the same tone as a check.
 */
const VERB_COLORS: Partial<Record<string, string>> = {
  raise: 'text-accent',
  bet: 'text-accent',
  call: 'text-good',
  check: 'text-white/70',
  fold: 'text-white/55',
  'all-in': 'text-white',
};

type VerdictStripProps = {
  snapshot: DecisionSnapshot;
  mistake: DecisionMistake | null;
  onSwitchTab?: (tab: 'numbers') => void;
};

/** The best play in one line, which leads to its figures. */
export function VerdictStrip({ snapshot, mistake, onSwitchTab }: VerdictStripProps) {
  const verdict = verdictOf(snapshot, mistake);
  // No strip without a top action, when the equity fallback was used, or when at most one
  // candidate meets low confidence.
  if (!verdict) return null;
  // The percent is already out of 100: verdictOf turns a frequency of 0.62 into 62 and leaves 62
  // as it is.
  const { verb, sizing, percent, isMatched } = verdict;
  const color = VERB_COLORS[verb] ?? 'text-white/70';
  return (
    <button
      type="button"
      onClick={() => onSwitchTab?.('numbers')}
      className="flex w-full animate-[arrive-from-below_0.3s_0.1s_backwards] flex-wrap items-baseline gap-x-2 rounded-xl border border-line bg-card px-3 py-3 text-left transition hover:bg-card-hover"
    >
      <span
        className={classes('flex items-center gap-2 font-extrabold text-[28px] leading-8 tracking-[-0.02em]', color)}
      >
        <ActionIcon verb={verb} size={22} className="" />
        {verb.charAt(0).toUpperCase() + verb.slice(1)}
      </span>
      {sizing && (
        <span className="font-semibold text-[17px]">
          {sizing}
          <small className="ml-0.5 text-[12px] text-text-2">bb</small>
        </span>
      )}
      <span className="ml-auto flex items-baseline gap-2 font-semibold text-[17px]">
        {percent}%
        <span className={isMatched ? 'type-caption text-good' : 'font-normal text-[12px] text-text-2'}>
          {isMatched ? 'Matched' : 'Full →'}
        </span>
      </span>
    </button>
  );
}
