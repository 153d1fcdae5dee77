import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeAll, describe, expect, test } from 'vitest';
import { shareService } from '../sharedService';
import { askCoach, tellHand } from '../tellHands';
import { type Advised, advisedIn, type Verdict, verdictOn } from './judge';

/**
 * Told hands to which every strong player knows the answer, by subject and kind: whoever gets one of them wrong costs players money.
 * `npm run test:long -- advice -t antes` tries those of a kind. What is close has no place here.
 */
type AdviceCase = { hand: string; why?: string } & (
  | { /** He is to play: all that he may be told to do. */ advise: Advised[] }
  | { /** He has played: all that may be said of it. */ grade: Verdict[] }
  | { /** What he asks the coach, with patterns of the reply. */ ask: string; says?: string; never?: string }
);

const { ask } = shareService();
const DATA = join(import.meta.dirname, 'data');

// The flops that come solved serve every hand from then on.
beforeAll(() => ask('GET', '/v1/drill/concepts'));

for (const file of readdirSync(DATA)) {
  const kinds: Record<string, AdviceCase[]> = JSON.parse(readFileSync(join(DATA, file), 'utf8'));
  describe.each(Object.entries(kinds))('%s', (_kind, cases) => {
    test.concurrent.each(cases.map(one => [`${one.hand} ${'ask' in one ? one.ask : ''}`, one] as const))(
      '%s',
      async (_name, one) => {
        const hand = await tellHand(ask, one.hand);
        const { headline, tlDr: comment, snapshots } = hand.analysis!;
        if ('grade' in one) {
          expect(one.grade, `${headline}: ${comment}`).toContain(verdictOn(hand.analysis!));
          return;
        }
        const focusSnapshot = { index: snapshots.at(-1)!.index };
        const message = 'ask' in one ? one.ask : 'What should I do?';
        const coach = await askCoach(ask, { handId: hand._id, message, focusSnapshot });
        if ('ask' in one) {
          if (one.says) expect(coach).toMatch(new RegExp(one.says, 'i'));
          if (one.never) expect(coach).not.toMatch(new RegExp(one.never, 'i'));
          return;
        }
        const texts = { heading: headline, comment, coach };
        const others = advisedIn(texts).filter(play => !one.advise.includes(play));
        expect(others, JSON.stringify(texts, null, 2)).toEqual([]);
      },
    );
  });
}
