/*
 * Shows the state of hand analytics with a switch, and a progress bar while analyticsView gives a
 * percentage. The switch keeps no state of its own but follows the status from its parent.
 */
import type { VovStatus } from '../../bridge/requests';
import { Card } from '../app/pieces/Card';
import { ProgressBar } from '../app/pieces/ProgressBar';
import { Switch } from '../app/pieces/Switch';
import { useToast } from '../app/toasts/ToastProvider';
import { analyticsView } from './home.view';
import { readImported } from './imported';

export function AnalyticsCard({ status }: { status: VovStatus }) {
  const toast = useToast();
  const { text, pct } = analyticsView(status);

  async function turn(isOn: boolean) {
    const { enableVov, disableVov } = window.ostelvan.vov;
    // The answer comes when all hands are classified, the new state at once.
    const turned = isOn ? enableVov() : disableVov();
    // Runs between the request and its answer; after the await, the switch would show the old
    // state until all hands are classified.
    void readImported();
    const answer = await turned;
    if (answer?.error) toast.error(answer.error);
  }

  return (
    <Card className="space-y-4 px-5!">
      <Switch label="Hand analytics" hint={text} isOn={status.enabled} onChange={turn} />
      {pct !== undefined && <ProgressBar label="Hands classified" pct={pct} />}
    </Card>
  );
}
