import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { copyText } from '../copy/copy';
import { familyInText, shortFamilyName } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import { foldCallRaise, type ReadDecision } from '../readDecision';
import type { RangeRole } from './rangeRoles';

const MOST_NAMES = 2;
/** From here on hands of a kind mostly do something. */
const MOSTLY = 0.6;

/**
 * "expect his A-high to fold and the top pair to call". What the solve says of a family counts for all of its name. Null where it
 * says nothing.
 */
export function bucketResponseLine(
  { families }: Pick<RangeRole, 'families'>,
  answers: ReadDecision['families']['bet'],
) {
  const answerOf = new Map(answers.map(({ family, actions }) => [family, foldCallRaise(actions)]));
  const told = families.flatMap(({ family, share }) => {
    const answer = answerOf.get(family);
    return answer ? { name: familyInText(shortFamilyName(family)), share, ...answer } : [];
  });
  const named = [...groupBy(told, ({ name }) => name)].map(([name, some]) => {
    const share = sumOf(some, one => one.share);
    const meanOf = (answer: 'fold' | 'call') => sumOf(some, one => one.share * one[answer]) / share;
    return { name, share, folds: meanOf('fold') >= MOSTLY, calls: meanOf('call') >= MOSTLY };
  });
  const namesThat = (does: 'folds' | 'calls') =>
    joinList(
      named
        .filter(one => one[does])
        .sort((a, b) => b.share - a.share)
        .slice(0, MOST_NAMES)
        .map(({ name }) => name),
    );
  const [weak, strong] = [namesThat('folds'), namesThat('calls')];
  if (weak && strong) return copyText('outlook.vs_line.split', { weak, strong });
  if (strong) return copyText('outlook.vs_line.no_folds', { strong });
  return weak ? copyText('outlook.vs_line.mostly_folds', { weak }) : null;
}
