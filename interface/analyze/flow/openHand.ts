import { apiClient } from '../../service';
import { closeOpenedHand, handFlow, openings, shownHand } from './handFlow';
import { isInProgress, NOTHING_TOLD, type ToldHand } from './toldHand';

/** Shows a listed hand. The analysis of a told one goes on behind it, and its own row leads back. */
export async function openHand(id: string) {
  const { told } = handFlow.getState();
  if (told.hand?._id === id && (isInProgress(told) || told.phase === 'success')) return closeOpenedHand();
  const isWanted = openings.begin();
  const { phase, hand } = shownHand(handFlow.getState());
  const show = (opened: Partial<ToldHand>) => {
    if (isWanted()) handFlow.setState({ opened: { ...NOTHING_TOLD, ...opened }, isHandLoading: false });
  };
  handFlow.setState({ openedId: id, isHandLoading: true });
  if (phase !== 'success' || !hand) show({ phase: 'parsing' });

  try {
    const { data: hand } = (await apiClient.get(`/v1/hands/${encodeURIComponent(id)}?public=true`)).data;
    show({ phase: 'success', hand, analysis: hand.analysis, text: hand.nlInput?.originalDescription ?? '' });
  } catch (error) {
    console.error('[NLInput] Error loading hand:', error);
    show({ phase: 'error', error: (error as Error).message || 'Failed to load hand' });
  }
}
