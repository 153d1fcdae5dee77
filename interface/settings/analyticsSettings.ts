/*
 * Provides the two deeds of the advanced analysis: switching it and rebuilding its statistics.
 * Both ask first, raise a busy flag in the store, call the bridge on window.ostelvan and lower the
 * flag again. Their results reach the panel through the store alone.
 */
import { confirmDialog } from '../questions/confirmDialog';
import { tellFailure } from '../toasts';
import type { SettingsStore } from './settingsState';

const SWITCH_ON = {
  title: 'Enable Advanced Analysis',
  message: 'This will analyze all your imported hands. Continue?',
  confirmLabel: 'Enable',
};
const SWITCH_OFF = {
  title: 'Disable Advanced Analysis',
  message: "This will not delete your analysis data, but new hands won't be analyzed.",
  confirmLabel: 'Disable',
};
const REBUILD = {
  title: 'Rebuild Profile Analytics',
  message:
    'This will rebuild player profiles and exploit aggregates from your current imported hands. It may take a minute on large databases.',
  confirmLabel: 'Rebuild',
};

/** The analysis of all hands on this computer: on or off, and built anew. */
export function createAnalyticsSettings({ setState: set }: SettingsStore, loadSettings: () => Promise<void>) {
  return {
    async onToggleVov(enable: boolean) {
      // A refusal ends here, before the store is touched.
      if (!(await confirmDialog(enable ? SWITCH_ON : SWITCH_OFF))) return;
      const { vov } = window.ostelvan;
      set({ vovToggling: true });
      try {
        // Only enabling can answer with an error text. The answer to disabling is dropped, so a
        // failure there shows only as a rejection, which goes to the catch.
        const failure = enable ? (await vov.enableVov()).error : await vov.disableVov().then(() => undefined);
        if (failure) tellFailure(failure);
        // What was asked for may not have happened.
        const { enabled, classified } = await vov.getGateStatus();
        // Taken from the status just read, not from the argument.
        set({ vovEnabled: enabled, vovHandsAnalyzed: classified });
      } catch (error) {
        console.error(`Failed to ${enable ? 'enable' : 'disable'} VOV:`, error);
      }
      // Stands after the catch, so the flag falls on success and on failure alike.
      set({ vovToggling: false });
    },

    async onRepairVovStats() {
      if (!(await confirmDialog(REBUILD))) return;
      // The message of an earlier run is removed, so it can't be taken for this one's.
      set({ vovRepairing: true, vovRepairMessage: null });
      try {
        const answer = await window.ostelvan.vov.rebuildMaterializedStats();
        set({ vovRepairMessage: rebuildText(answer) });
        // Only a rebuild that succeeded changes what the settings show.
        if (answer.success) await loadSettings();
      } catch (error) {
        console.error('Failed to rebuild VOV analytics:', error);
        set({ vovRepairMessage: 'Analytics rebuild failed. Try restarting the app and running it again.' });
      }
      set({ vovRepairing: false });
    },
  };
}

type Rebuild = Awaited<ReturnType<typeof window.ostelvan.vov.rebuildMaterializedStats>>;

/**
 * Missing counts are taken as 0. With 120 player rows, 300 matchup rows, and 4 spot and 6 hand
 * facts deleted, it tells of 120, 300 and 10 orphan facts.
 */
function rebuildText(answer: Rebuild): string {
  if (!answer.success) return answer.error || 'Analytics rebuild failed.';
  const { playerStatsRows = 0, heroVillainRows = 0, spotFactsDeleted = 0, handFactsDeleted = 0 } = answer;
  const orphans = spotFactsDeleted + handFactsDeleted;
  return `Rebuilt ${playerStatsRows} player rows and ${heroVillainRows} matchup rows. Removed ${orphans} orphan facts.`;
}
