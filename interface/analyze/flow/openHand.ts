import type { ServiceHand } from '../../../bridge/service';
import { apiClient } from '../../service';
import { closeOpenedHand, handFlow, openings, shownHand } from './handFlow';
import { isInProgress, NOTHING_TOLD, type ToldHand } from './toldHand';

/** How often a hand is read that is still analysed. */
export const UNDER_WAY_READ_EVERY_MS = 3000;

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
    const read = async () => (await apiClient.get(`/v1/hands/${encodeURIComponent(id)}?public=true`)).data.data;
    let hand = await read();
    show({ ...asRead(hand), text: hand.nlInput?.originalDescription ?? '' });
    // It may still be analysed, since before the player left this page.
    while (hand.isUnderWay) {
      await new Promise(resolve => setTimeout(resolve, UNDER_WAY_READ_EVERY_MS));
      if (!isWanted()) return;
      hand = await read();
      const { opened } = handFlow.getState();
      if (isWanted() && opened) handFlow.setState({ opened: { ...opened, ...asRead(hand) } });
    }
  } catch (error) {
    console.error('[NLInput] Error loading hand:', error);
    show({ phase: 'error', error: (error as Error).message || 'Failed to load hand' });
  }
}

/** The screen waits with who opens a hand before there is anything to say about it. */
const asRead = (hand: ServiceHand): Pick<ToldHand, 'phase' | 'hand' | 'analysis'> => ({
  phase: hand.isUnderWay && !hand.analysis?.snapshots?.length ? 'solver' : 'success',
  hand,
  analysis: hand.analysis,
});
