import { replayStore } from '../../../interface/replay';
import { handOfNine, handOfSix, handOfTwo } from './hands';

/** The hands on the page's own table. Scenes that import this show the same one, and follow each other. */
const hands = [handOfTwo, handOfSix, handOfNine];
const loadHand = (place: number) => replayStore.getState().initializeWithHand(hands[place]!, hands);
loadHand(2);

// Elsewhere the screen with the list of hands does this.
replayStore.subscribe((now, before) => {
  if (now.currentHandIndex !== before.currentHandIndex) loadHand(now.currentHandIndex);
});
