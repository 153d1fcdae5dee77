import { setTimeout as wait } from 'node:timers/promises';
import { SPOT_IN_WORK } from '../../drills/drillSpot';
import { boardKeyOf } from '../../drills/grading';
import type { Dealer, DealtSpot } from './dealing';
import type { Drill, startSolvingAhead } from './solvingAhead';
import type { Wish } from './wishes';

/** Who waits longer hears that he is not forgotten. */
const HEARS_AFTER_MS = 2000;

/** Deals the next spot of a drill while its player still thinks about the last one. */
export const createNextSpots =
  ({ deal, ahead }: { deal: Dealer; ahead: ReturnType<typeof startSolvingAhead> }) =>
  /** Null when none is left. A spot that is still in work goes to whoever asks again. */
  async (userId: string, wish: Wish): Promise<DealtSpot | typeof SPOT_IN_WORK | null> => {
    const drill = ahead.follow(userId, wish);
    const prepared = drill.next;
    drill.next = null;
    const dealing = Promise.resolve(prepared).then(spot => spot ?? deal(wish, drill));
    const dealt = await Promise.race([
      dealing,
      wait<typeof SPOT_IN_WORK>(HEARS_AFTER_MS, SPOT_IN_WORK, { ref: false }),
    ]);
    if (dealt === SPOT_IN_WORK) {
      drill.next = kept(dealing);
    } else if (dealt) {
      drill.next = kept(deal({ ...wish, excluded: [...wish.excluded, boardKeyOf(dealt.spot)] }, drill));
      // Solving takes all cores, and that spot is needed first.
      drill.next.then(() => ahead.goOn(drill));
    }
    return dealt;
  };

/** A spot that can't be dealt ahead counts as none: the next request deals another, and hears what is wrong. */
const kept = (dealing: Promise<DealtSpot | null>): NonNullable<Drill['next']> =>
  dealing.catch(error => {
    console.error('[LocalService] A spot could not be dealt ahead (non-fatal):', error);
    return null;
  });
