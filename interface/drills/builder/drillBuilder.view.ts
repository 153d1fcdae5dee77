import type { ConceptRecord } from '../../../bridge/service';
import { defaultDrillPool } from '../../../drills/concepts';
import { countOf } from '../../../words/forms';
import type { RequestError } from '../../service';
import { conceptCategories } from './conceptGroups';
import { type DealtLists, type FilterKey, FORMATS, fittingFilters } from './drillFilters';
import type { DrillPlan } from './drillPlan';
import { DRILL_MODES } from './ModePicker';

/** What the builder shows of a plan. */
export function drillBuilderView(plan: DrillPlan, records: readonly ConceptRecord[], lists: DealtLists) {
  const { filters, options } = fittingFor(plan, lists);
  return {
    filters: { ...filters, format: plan.format },
    options,
    categories: conceptCategories(records, plan.mode),
    picked: new Set(plan.picked),
    summary: planSummary(plan),
  };
}

/** The plan without the filters that the service can't deal for it. */
export const dealtPlan = (plan: DrillPlan, lists: DealtLists): DrillPlan => ({
  ...plan,
  filters: fittingFor(plan, lists).filters,
});

const fittingFor = ({ mode, format, picked, filters }: DrillPlan, lists: DealtLists) =>
  fittingFilters(filters, { mode, format, concepts: defaultDrillPool(mode, new Set(picked)) }, lists);

export const withFilter = (plan: DrillPlan, key: FilterKey, value: string): DrillPlan =>
  key === 'format' ? { ...plan, format: value } : { ...plan, filters: { ...plan.filters, [key]: value } };

/** Picks a concept, or takes it back. */
export const withToggled = (plan: DrillPlan, slug: string): DrillPlan => ({
  ...plan,
  picked: plan.picked.includes(slug) ? plan.picked.filter(one => one !== slug) : [...plan.picked, slug],
});

/** "3 concepts · MTT · Spot Trainer" */
function planSummary({ mode, picked, format }: DrillPlan): string {
  const concepts = picked.length === 0 ? 'Random concept' : countOf(picked.length, 'concept');
  const ofFormat = format !== 'all' && FORMATS.find(({ value }) => value === format)?.label;
  return [concepts, ofFormat, DRILL_MODES.find(({ id }) => id === mode)!.title].filter(Boolean).join(' · ');
}

/** Only a refusal of the plan itself says what the player can change. */
export const startFailure = ({ status, message }: RequestError) =>
  (status === 422 && message) || 'Could not start session — try again';
