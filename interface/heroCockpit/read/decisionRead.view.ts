import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { capitalized } from '../../../words/forms';
import { parseActionLabel } from '../../decisionPanel';
import type { FacingSituation } from '../../replay/analysis/facingSituation';
import { splitCoachBreakdown } from '../../widgets';
import { streetOfDecision } from '../cockpitDecision';
import { toPlainText } from './plainText';

/**
 * What the coach says to a decision, cut into its parts. One without labels is an opening as a whole. A label that comes twice is
 * one section, with the last words.
 */
export function breakdownOf({ streetComment }: DecisionSnapshot) {
  const { opening, sections, closing } = splitCoachBreakdown(streetComment) ?? {
    opening: streetComment ?? '',
    sections: [],
    closing: '',
  };
  return { opening, sections: [...new Map(sections.map(section => [section.type, section])).values()], closing };
}

export type DecisionVerdict = {
  /** "raise". Empty when the solver recommends nothing. */
  verb: string;
  /** "62%", or "—" when it isn't known how often. */
  frequency: string;
};

/** Null where there is neither a strategy nor a play to recommend. */
export function verdictOf({ solver }: DecisionSnapshot): DecisionVerdict | null {
  const top = topActionOf(solver);
  const { verb } = parseActionLabel(top?.action);
  if (!solver?.comboStrategy && !verb) return null;
  const frequency = top?.frequency;
  // Some analyses write shares, others percent.
  const pct = typeof frequency === 'number' ? Math.round(frequency <= 1 ? frequency * 100 : frequency) : null;
  return { verb, frequency: pct === null ? '—' : `${pct}%` };
}

const topActionOf = (solver: DecisionSnapshot['solver']) => solver?.comboStrategy?.topActions?.[0];

/** The read in a sentence and two paragraphs. */
export function simpleRead(decision: DecisionSnapshot) {
  const { mistake, heroAction, streetComment, solver } = decision;
  const { verb } = parseActionLabel(topActionOf(solver)?.action);
  const played = mistake && heroAction ? parseActionLabel(heroAction).verb : '';
  const { opening, closing } = breakdownOf(decision);
  return {
    verdict:
      played && played !== verb ? `Reconsider — ${capitalized(verb || played)}` : verb ? `Standard ${verb}` : 'Play on',
    first: toPlainText(mistake?.text || opening || streetComment),
    second: toPlainText(closing),
  };
}

/** What the decision is about, for a window that has room above the read. */
export function decisionHeading(decision: DecisionSnapshot, situation: FacingSituation | null) {
  const { verb } = parseActionLabel(topActionOf(decision.solver)?.action);
  return {
    eyebrow: capitalized(streetOfDecision(decision)),
    headline: situation?.label || capitalized(verb) || 'Decision',
    stats: situation?.metrics.length ? situation.metrics.slice(0, 3) : statsOf(decision),
  };
}

/** Other analyses tell the price themselves, as numbers or as texts. */
type ToldPrice = { toCallBB?: unknown; potOdds?: unknown; spr?: unknown };

function statsOf({ snapshotInput, solver }: DecisionSnapshot): { key: string; value: string }[] {
  const { toCallBB, potOdds, spr } = (snapshotInput ?? {}) as ToldPrice;
  const solverSpr = (solver as ToldPrice | null | undefined)?.spr;
  const [call, odds, ratio] = [toCallBB, potOdds, spr ?? solverSpr].map(finiteNumber);
  return [
    ...(call === null ? [] : [{ key: 'Call', value: `${call!.toFixed(1)} BB` }]),
    ...(odds === null ? [] : [{ key: 'Odds', value: `${Math.round(odds!)}%` }]),
    ...(ratio === null ? [] : [{ key: 'SPR', value: `~${ratio!.toFixed(1)}` }]),
  ];
}

function finiteNumber(value: unknown): number | null {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

/** "−2.4bb". Null for a loss that isn't a number. */
export const lossText = (evLoss: unknown) =>
  typeof evLoss === 'number' && Number.isFinite(evLoss) ? `−${Math.abs(evLoss).toFixed(1)}bb` : null;
