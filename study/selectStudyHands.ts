import type { HandFlags } from '../handHistory/handRecord';

type PlayedHand = {
  info?: Pick<HandFlags, 'isVPIP' | 'sawFlop'>;
  totalPot?: { bb: number };
  /** A service may keep the study of a hand locked. */
  analysis?: { studyLocked?: unknown } | null;
};

/** A smaller pot is seldom worth a solve. */
const LEAST_POT_BB = 5;

/** The hands that are worth a study: played by choice, past the flop and for something. If there are none, all that were played. */
export function selectStudyHands<Hand extends PlayedHand>(hands: readonly Hand[]): Hand[] {
  const worthwhile = hands.filter(
    ({ info, totalPot }) => info?.isVPIP && info.sawFlop && (totalPot?.bb ?? 0) >= LEAST_POT_BB,
  );
  const chosen = worthwhile.length > 0 ? worthwhile : hands.filter(({ info }) => info?.isVPIP || info?.sawFlop);
  return chosen.filter(({ analysis }) => !analysis?.studyLocked);
}
