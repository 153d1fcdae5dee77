import { ArrowRight, LoaderCircle } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { defaultDrillPool } from '../../../drills/concepts';
import { countOf } from '../../../words/forms';
import { drillSessionStore, getStoredDrillSessionId } from '../../drillPlay';
import { Button } from '../../pieces';
import { SectionHeading } from '../../pieces/SectionHeading';
import { apiClient, type RequestError } from '../../service';
import { BundlesSection } from './BundlesSection';
import { ConceptPicker } from './ConceptPicker';
import { conceptCategories } from './conceptGroups';
import { DrillFiltersSection } from './DrillFiltersSection';
import { useDealtLists, useLoadedFor } from './dealtLists';
import { type FilterKey, FORMATS, fittingFilters, NO_DRILL_FILTERS } from './drillFilters';
import {
  type DrillPlan,
  drillAddress,
  inMode,
  readDrillPlan,
  readLastDrill,
  sessionWishes,
  writeDrillPlan,
  writeLastDrill,
} from './drillPlan';
import { FullHandModeBanner } from './FullHandModeBanner';
import { DRILL_MODES, ModePicker } from './ModePicker';
import { ResumeDrillCard } from './ResumeDrillCard';
import { Section } from './Section';

const readRecords = async () => (await apiClient.get('/v1/drill/concepts')).data;

/** Here the player puts his drill together. What he chose last is still there. */
export function DrillBuilder() {
  const [plan, setPlan] = useState(readDrillPlan);
  const [lastDrill] = useState(readLastDrill);
  const records = useLoadedFor(readRecords) ?? [];
  const lists = useDealtLists();
  const [{ isStarting, failure }, setStart] = useState({ isStarting: false, failure: null as string | null });
  const navigate = useNavigate();

  const picked = new Set(plan.picked);
  const fittingFor = ({ mode, format, picked, filters }: DrillPlan) =>
    fittingFilters(filters, { mode, format, concepts: defaultDrillPool(mode, new Set(picked)) }, lists);
  const { filters, options } = fittingFor(plan);

  function change(changes: Partial<DrillPlan>) {
    const changed = { ...plan, ...changes };
    writeDrillPlan(changed);
    setPlan(changed);
  }
  const changeFilter = (key: FilterKey, value: string) =>
    change(key === 'format' ? { format: value } : { filters: { ...plan.filters, [key]: value } });

  async function begin(drill: DrillPlan) {
    if (isStarting) return;
    const { mode, picked, format } = drill;
    const fitting = { ...drill, filters: fittingFor(drill).filters };
    writeLastDrill({ mode, conceptIds: picked, format, at: Date.now() });
    if (mode === 'spot-trainer') return navigate(drillAddress(fitting));
    setStart({ isStarting: true, failure: null });
    try {
      const sessionId = await drillSessionStore.getState().startSession(sessionWishes(fitting));
      setStart({ isStarting: false, failure: null });
      if (sessionId) navigate(`/drill-play?sid=${encodeURIComponent(sessionId)}`);
    } catch (error) {
      console.error('[InlineDrillFooter] Begin failed:', error);
      const { status, message } = error as RequestError;
      const refusal = status === 422 ? message : '';
      setStart({ isStarting: false, failure: refusal || 'Could not start session — try again' });
    }
  }
  function resume({ mode, conceptIds, format }: NonNullable<typeof lastDrill>) {
    // The last hand may be waiting for him, while the report of an older session was opened last.
    const runningId = mode === 'full-hand' && getStoredDrillSessionId();
    if (runningId) return navigate(`/drill-play?sid=${encodeURIComponent(runningId)}`);
    const drill = { ...plan, mode, picked: conceptIds, format };
    change(drill);
    begin(drill);
  }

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
            values={{ ...filters, format: plan.format }}
            options={options}
            onChange={changeFilter}
            onReset={() => change({ format: 'all', filters: NO_DRILL_FILTERS })}
          />
          <Section number={2} title="Concepts">
            <ConceptPicker
              categories={conceptCategories(records, plan.mode)}
              picked={picked}
              onToggle={slug =>
                change({ picked: picked.has(slug) ? plan.picked.filter(one => one !== slug) : [...plan.picked, slug] })
              }
              onLaunch={slug =>
                plan.mode === 'full-hand'
                  ? change({ picked: [slug] })
                  : begin({ ...plan, picked: [slug], filters: NO_DRILL_FILTERS })
              }
            />
          </Section>
          <Section number={3} title="Bundles">
            <BundlesSection mode={plan.mode} picked={picked} onPick={concepts => change({ picked: concepts })} />
          </Section>
        </div>
      </div>
      <footer className="flex items-center justify-between gap-4 border-line border-t bg-raised px-6 py-3 low:py-2">
        <div className="min-w-0">
          <p className="type-caption text-text-2">Session</p>
          <p className="truncate font-medium">{planSummary(plan)}</p>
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

/** "3 concepts · MTT · Spot Trainer" */
function planSummary({ mode, picked, format }: DrillPlan): string {
  const concepts = picked.length === 0 ? 'Random concept' : countOf(picked.length, 'concept');
  const ofFormat = format !== 'all' && FORMATS.find(({ value }) => value === format)?.label;
  return [concepts, ofFormat, DRILL_MODES.find(({ id }) => id === mode)!.title].filter(Boolean).join(' · ');
}
