import { isDeepStrictEqual } from 'node:util';
import type { HandAnalysis } from '../../bridge/service';
import type { HandStorage } from './handStorage';
import type { HandStudy } from './handStudy';

/**
 * Studies a hand once more by today's rules, from the solves that it names. Answers what stores that, or null where one of them is
 * gone: then the old grades stay.
 */
export const createHandJudge =
  ({ hands, study }: { hands: HandStorage; study: Pick<HandStudy, 'again'> }) =>
  async (id: string) => {
    const before = hands.hand(id);
    const again = before?.analysis ? await study.again(before, null) : null;
    if (!again) return null;
    return () => {
      const now = hands.hand(id)?.analysis;
      // Its player may have had it studied meanwhile, or deleted.
      if (!now || now.narration?.queuedAt !== before!.analysis!.narration?.queuedAt) return [];
      hands.storeWholeStudy(id, again);
      const isNews = !isDeepStrictEqual(saidIn(hands.hand(id)!.analysis!), saidIn(now));
      // The application may know the hand by any of its ids.
      return isNews ? hands.copiesOf(id) : [];
    };
  };

/** Without what changes though nothing else is said. */
const saidIn = ({ narration: _, evLossVersion: _version, ...said }: HandAnalysis) => said;
