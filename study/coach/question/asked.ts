import type { BettingStreet } from '../../../handHistory/handRecord';
import type { NamedCard } from '../hands/namedCards';
import type { NamedHands } from '../hands/namedHands';
import type { Matter } from './matters';
import type { SaidDeed, SaidSeat, SaidSubject } from './questionWords';
import type { SaidPlay } from './saidQuestions';
import type { AskedSize } from './sizes';

/** One thing that a player wants to know of his hand. What he doesn't name is empty. */
export type Asked = {
  matter: Matter;
  /** What of this matter is asked most. That stands first in its answer. */
  subject: SaidSubject;
  /** How likely each of the player's decisions is meant, from 0 to 1. */
  chances: number[];
  /** "And with AK?" stays at the decision of the question before. */
  staysAt: number | null;
  plays: SaidDeed[];
  size: AskedSize | null;
  hands: NamedHands[];
  card: NamedCard | null;
  isPast: boolean;
  isHis: boolean;
  /** The last street that it names. */
  street: BettingStreet | null;
  /** "On the flop and the turn?" Each street that is named has a question of its own. */
  isOfEach: boolean;
  /** All that is supposed or told to have been done, in its order. */
  supposed: SupposedPlay[];
  seats: { from: SaidSeat | null; versus: SaidSeat | null };
  depthBb: number | null;
  isOfPrizes: boolean;
};

export type SupposedPlay = Pick<SaidPlay, 'deed' | 'isTold' | 'isInstead'> & {
  isOwn: boolean;
  size: AskedSize | null;
  street: BettingStreet | null;
};
