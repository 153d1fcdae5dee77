import { groupBy, sumOf } from '../../insights/findings/groupBy';
import { copyText } from '../copy/copy';
import type { ReadDecision } from '../decision/readDecision';
import { familyInText, shortFamilyName } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import type { RangeRole } from './rangeRoles';

/** Who is so far behind folds, as long as nothing is known. */
const FOLDS_FROM_EQUITY = 0.8;
const MOST_NAMES = 2;

/**
 * "expect his A-high to fold and the top pair to call". What the solve says of a family counts for all of its name, and equity
 * is a guess for the others. Who is ahead is never guessed about. Null where nothing can be said.
 */
export function bucketResponseLine(
  { role, families }: Pick<RangeRole, 'role' | 'families'>,
  folds: ReadDecision['folds'],
) {
  const told = role === 'beats' ? families.filter(({ family }) => folds.has(family)) : families;
  const named = [...groupBy(told, ({ family }) => familyInText(shortFamilyName(family)))].map(([name, some]) => {
    const known = some.filter(({ family }) => folds.has(family));
    const deciding = known.length > 0 ? known : some;
    const foldOf = ({ family, eq }: (typeof some)[number]) => folds.get(family) ?? Number(eq >= FOLDS_FROM_EQUITY);
    const folding = sumOf(deciding, one => one.share * foldOf(one)) / sumOf(deciding, ({ share }) => share);
    return { name, share: sumOf(some, ({ share }) => share), isFolding: folding >= 0.5 };
  });
  const namesThat = (isFolding: boolean) =>
    joinList(
      named
        .filter(one => one.isFolding === isFolding)
        .sort((a, b) => b.share - a.share)
        .slice(0, MOST_NAMES)
        .map(({ name }) => name),
    );
  const [weak, strong] = [namesThat(true), namesThat(false)];
  if (weak && strong) return copyText('outlook.vs_line.split', { weak, strong });
  if (strong) return copyText('outlook.vs_line.no_folds', { strong });
  return weak ? copyText('outlook.vs_line.mostly_folds', { weak }) : null;
}
