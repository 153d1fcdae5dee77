/*
 * Lays out the Data tab: the switch for the advanced analysis, the rebuild of its statistics, the
 * setup wizard and the clearing of sessions. State and callbacks for the first two come in as
 * props, and the panel itself keeps none. The wizard and the clearing bring their own handlers
 * from hooks. Whatever asks for confirmation does so behind these callbacks, so a click here is a
 * request and not yet the deed.
 */
import { LoaderCircle, RefreshCw, Sparkles, Trash2, WandSparkles } from 'lucide-react';
import { countOf } from '../../words/forms';
import { Button } from '../pieces/Button';
import { Card } from '../pieces/Card';
import { Switch } from '../pieces/Switch';
import { Deed, Group, PanelHeader } from './parts';
import type { SettingsState } from './settingsState';
import type { SettingsVisit } from './settingsVisit';
import { useClearData } from './useClearData';
import { useSetupWizard } from './useSetupWizard';

/**
 * Picked from the shared state and visit types, so that a renamed or retyped field shows up here
 * as a type error. The parent may spread more than this into the panel; only these are declared as
 * needed.
 */
type DataManagementPanelProps = Pick<
  SettingsState,
  'vovEnabled' | 'vovHandsAnalyzed' | 'vovToggling' | 'vovRepairing' | 'vovRepairMessage'
> &
  Pick<SettingsVisit, 'onToggleVov' | 'onRepairVovStats'>;

/**
 * The two flags that are read several times are taken out by name, and the rest stays in props.
 * The switch shows vovEnabled alone: it moves when that value changes, not when it is clicked, so
 * a declined question leaves it where it was. The hand count is shown only while the analysis is
 * on; otherwise the note reads "Not enabled", whatever the count. While vovRepairing holds, the
 * rebuild button is disabled, which keeps a second click from starting another run.
 */
export function DataManagementPanel({ vovEnabled, vovRepairing, ...props }: DataManagementPanelProps) {
  const onRunSetupWizard = useSetupWizard();
  const onClearData = useClearData();
  return (
    <>
      <PanelHeader title="Data" accent="Management">
        Manage your local database and settings
      </PanelHeader>
      <Card className="space-y-5">
        <Deed
          icon={Sparkles}
          title="Advanced Analysis"
          hint="Analyze your hands for leaks, tendencies, and opponent reads"
          note={vovEnabled ? `${countOf(props.vovHandsAnalyzed, 'hand')} analyzed` : 'Not enabled'}
        >
          {props.vovToggling && (
            <span role="status" className="type-small flex items-center gap-2 text-text-2">
              <LoaderCircle size={14} strokeWidth={1.75} className="animate-spin" aria-hidden />
              Processing...
            </span>
          )}
          <Switch label="Advanced Analysis" isLabelHidden isOn={vovEnabled} onChange={props.onToggleVov} />
        </Deed>
        <Deed
          icon={RefreshCw}
          title="Rebuild profile analytics"
          hint="Recompute player profiles and exploit aggregates from imported hands"
          note={props.vovRepairMessage}
        >
          <Button onClick={props.onRepairVovStats} disabled={vovRepairing}>
            <RefreshCw size={16} strokeWidth={1.75} className={vovRepairing ? 'animate-spin' : ''} aria-hidden />
            {vovRepairing ? 'Rebuilding' : 'Rebuild'}
          </Button>
        </Deed>
      </Card>
      <Card>
        <Deed icon={WandSparkles} title="Run Setup Wizard" hint="Configure poker rooms and import settings">
          <Button onClick={onRunSetupWizard}>Launch</Button>
        </Deed>
      </Card>
      <Group title="Destructive Actions">
        <Deed icon={Trash2} title="Clear Session Data" hint="Delete all sessions and hands (keeps settings)">
          <Button look="danger" onClick={onClearData}>
            Clear
          </Button>
        </Deed>
      </Group>
    </>
  );
}
