/*
 * Puts the settings page together: tabs at the side, the panel of the chosen tab beside them. One
 * settings visit is made per mount, and its store feeds the page. The reading state decides
 * between the failure screen, the loading shape and the panel, so no panel is mounted before the
 * first reading is over.
 */
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { FailedScreen } from '../pieces/FailedScreen';
import { LoadingShape } from '../pieces/LoadingShape';
import { AboutSection } from './AboutSection';
import { AppearancePanel } from './AppearancePanel';
import { DataManagementPanel } from './DataManagementPanel';
import { PokerRoomsSection } from './PokerRoomsSection';
import { ProfilePanel } from './ProfilePanel';
import { type SettingsTab, SettingsTabs } from './SettingsTabs';
import { createSettingsVisit, type SettingsVisit } from './settingsVisit';

/** Where everything can be changed that the player once chose. */
export function Settings() {
  // The function itself is passed, not its result, so React calls it once for this mount and later
  // renders keep the same store.
  const [settings] = useState(createSettingsVisit);
  const [tab, setTab] = useState<SettingsTab>('rooms');
  // Only this field is selected, so other changes in the store don't render the page frame again.
  const reading = useStore(settings.store, state => state.reading);
  // What start returns is handed to React as the cleanup for unmounting.
  useEffect(() => settings.start(), [settings]);
  useGlobalShortcuts();

  // Takes the place of the tabs too. The chosen tab survives, since the state belongs to this
  // component, which stays mounted.
  if (reading === 'failed') {
    return <FailedScreen title="Your settings can't be read right now" onRetry={settings.loadSettings} />;
  }
  return (
    <div className="@container">
      <div className="mx-auto grid max-w-[1080px] gap-6 px-6 py-8 low:py-5 @min-[820px]:grid-cols-[204px_minmax(0,1fr)] @min-[820px]:gap-10">
        <SettingsTabs value={tab} onChange={setTab} />
        <div role="tabpanel" aria-label={tab} className="min-w-0 space-y-4">
          {reading === 'first' ? <Loading /> : <Panel tab={tab} settings={settings} />}
        </div>
      </div>
    </div>
  );
}

function Panel({ tab, settings }: { tab: SettingsTab; settings: SettingsVisit }) {
  // Reads the whole store, so any change in it renders the open panel again.
  const state = useStore(settings.store);
  if (tab === 'rooms') return <PokerRoomsSection {...state} {...settings} />;
  if (tab === 'appearance')
    return <AppearancePanel language={state.analysisLanguage} onChooseLanguage={settings.setAnalysisLanguage} />;
  if (tab === 'profile') return <ProfilePanel {...state} {...settings} />;
  if (tab === 'data') return <DataManagementPanel {...state} {...settings} />;
  // Only the about tab is left here. A new tab needs its own line above, or it would show this
  // section.
  return <AboutSection />;
}

const Loading = () => (
  <div role="status" aria-label="Loading" className="space-y-2">
    <LoadingShape className="mb-6 h-16 w-72" />
    {[1, 2, 3, 4, 5, 6].map(card => (
      <LoadingShape key={card} className="h-[74px] rounded-card!" />
    ))}
  </div>
);
