/*
 * Puts the drill together from one plan and starts it. The plan comes from `useDrillBuilder`;
 * `drillBuilderView` turns it, with the player's records and the dealt lists, into what the
 * sections show. Each section reports a change, from which a whole next plan is made and given to
 * `change`, and the next render derives everything again. There are three ways to start: the
 * footer begins the current plan, a row launches a single concept, and the resume card takes the
 * last drill.
 */
import { ArrowRight, LoaderCircle } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../pieces';
import { SectionHeading } from '../../pieces/SectionHeading';
import { apiClient } from '../../service';
import { BundlesSection } from './BundlesSection';
import { ConceptPicker } from './ConceptPicker';
import { DrillFiltersSection } from './DrillFiltersSection';
import { useDealtLists, useLoadedFor } from './dealtLists';
import { drillBuilderView, withFilter, withToggled } from './drillBuilder.view';
import { NO_DRILL_FILTERS } from './drillFilters';
import { inMode, readLastDrill } from './drillPlan';
import { FullHandModeBanner } from './FullHandModeBanner';
import { ModePicker } from './ModePicker';
import { ResumeDrillCard } from './ResumeDrillCard';
import { Section } from './Section';
import { useDrillBuilder } from './useDrillBuilder';

/**
 * Stands outside the component, so that each render hands over the same function. Nothing is
 * caught here: a failed request rejects this promise too.
 */
const readRecords = async () => (await apiClient.get('/v1/drill/concepts')).data;

/** Here the player puts his drill together. What he chose last is still there. */
export function DrillBuilder() {
  // The function is passed without calling it, so React reads the last drill once, on the first
  // render. The resume card therefore keeps offering the same drill while the plan below it
  // changes.
  const [lastDrill] = useState(readLastDrill);
  // Without records the view gets an empty list, so the page can be used before they have loaded.
  const records = useLoadedFor(readRecords) ?? [];
  const lists = useDealtLists();
  const { plan, change, begin, launch, resume, isStarting, failure } = useDrillBuilder(lists);
  // Nothing derived here is stored. To change what a section shows, change the plan: a toggle
  // alters one concept, a bundle replaces the whole of `picked`, and a reset has to set `format`
  // as well, because it stands in the plan beside `filters`.
  const { filters, options, categories, picked, summary } = drillBuilderView(plan, records, lists);

  return (
    <div className="flex h-full flex-col">
      <div className="min-h-0 flex-1 overflow-y-auto">
        <div className="mx-auto max-w-[1120px] space-y-8 px-6 py-8 low:space-y-3 low:py-3">
          <div className="space-y-5 low:space-y-3">
            <SectionHeading title="Build your" accent="drill" className="low:sr-only">
              <p className="text-text-2">Pick a mode. Tap a bundle or hand-pick concepts.</p>
            </SectionHeading>
            {lastDrill && <ResumeDrillCard drill={lastDrill} onResume={() => resume(lastDrill)} />}
            <FullHandModeBanner />
            <ModePicker mode={plan.mode} onChange={mode => change(inMode(mode, plan))} />
          </div>
          <DrillFiltersSection
            values={filters}
            options={options}
            onChange={(key, value) => change(withFilter(plan, key, value))}
            onReset={() => change({ ...plan, format: 'all', filters: NO_DRILL_FILTERS })}
          />
          <Section number={2} title="Concepts">
            <ConceptPicker
              categories={categories}
              picked={picked}
              onToggle={slug => change(withToggled(plan, slug))}
              onLaunch={launch}
            />
          </Section>
          <Section number={3} title="Bundles">
            <BundlesSection
              mode={plan.mode}
              picked={picked}
              onPick={concepts => change({ ...plan, picked: concepts })}
            />
          </Section>
        </div>
      </div>
      <footer className="flex items-center justify-between gap-4 border-line border-t bg-raised px-6 py-3 low:py-2">
        <div className="min-w-0">
          <p className="type-caption text-text-2">Session</p>
          <p className="truncate font-medium">{summary}</p>
          <p role="alert" className="type-small text-bad">
            {failure}
          </p>
        </div>
        <Button look="main" disabled={isStarting} onClick={() => begin(plan)} className="h-10! px-5!">
          {isStarting ? 'Starting…' : 'Begin session'}
          {isStarting ? (
            <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />
          ) : (
            <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
          )}
        </Button>
      </footer>
    </div>
  );
}
