/*
 * Shows one of three practice views inside the sign-in gate. The `tab` parameter of the address
 * alone decides which one is open: a press on a tab rewrites the parameter, and the next render
 * reads the view back from it. So a reload or a copied address opens the same tab.
 */
import { useSearchParams } from 'react-router';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { DrillHistory } from '../drillHistory';
import { importHands } from '../imports/importHands';
import { Tabs } from '../pieces/Tabs';
import { DrillBuilder } from './builder/DrillBuilder';
import { CoachRead } from './coachRead/CoachRead';
import { SignInGate } from './SignInGate';

const TABS = [
  { value: 'drill', label: 'Drill' },
  { value: 'history', label: 'History' },
  { value: 'coach-read', label: 'Coach Read' },
] as const;

/** Practice: what to drill, and what became of it. */
export function DrillsPage() {
  useGlobalShortcuts({ onImport: importHands });
  const [query, setQuery] = useSearchParams();
  // A missing or unknown `tab`, such as `?tab=foo`, falls back to 'drill'.
  const tab = TABS.find(({ value }) => value === query.get('tab'))?.value ?? 'drill';
  const openTab = (next: typeof tab) =>
    setQuery(
      known => {
        // Changed on a copy, so that other parameters in the address survive.
        const changed = new URLSearchParams(known);
        // The default tab is written as no parameter at all.
        if (next === 'drill') changed.delete('tab');
        else changed.set('tab', next);
        return changed;
      },
      { replace: true },
    );

  return (
    <SignInGate>
      <div className="flex h-full flex-col">
        <Tabs label="Practice" value={tab} onChange={openTab} tabs={TABS} className="px-6 [&>div]:justify-end" />
        <div className="min-h-0 flex-1">
          {tab === 'drill' && <DrillBuilder />}
          {tab === 'history' && <DrillHistory />}
          {tab === 'coach-read' && <CoachRead />}
        </div>
      </div>
    </SignInGate>
  );
}
