import type { Card } from '../poker/cards';
import { uniqueRanks } from '../poker/cards';
import type { DecisionSnapshot } from './decisionSnapshot';
import { holdingWords } from './holdingWords';

type Told = {
  headline?: string | null;
  snapshots?: Pick<
    DecisionSnapshot,
    'heroCards' | 'snapshotInput' | 'solverRef' | 'streetComment' | 'solver' | 'knowsPairs'
  >[];
};

/** Every stored analysis is read through this. Former versions took some words for more, or less, than their solve says. */
export const withTrueWords = <Analysis extends Told>(analysis: Analysis): Analysis => ({
  ...analysis,
  ...(analysis.headline && { headline: ofOneSize(analysis.headline) }),
  ...(analysis.snapshots && { snapshots: analysis.snapshots.map(withKnownPairs) }),
});

/** Earlier headlines judged the size that was played alone, but spoke of any bet. */
const ofOneSize = (headline: string) =>
  headline.replace(/^(The solver seldom plays your (?:bet|raise)) on/, '$1 size on');

/**
 * On a paired board they knew of no overpair and no top pair. What a hand is can be told anew. How many of them a range has, only
 * the solve knows: figures are read from it again, and their sentences left out.
 */
function withKnownPairs<Snapshot extends NonNullable<Told['snapshots']>[number]>(snapshot: Snapshot): Snapshot {
  const { knowsPairs, heroCards = [], snapshotInput, solverRef, streetComment } = snapshot;
  const board = (snapshotInput?.board ?? []) as Card[];
  if (knowsPairs || solverRef?.version !== 'v3' || uniqueRanks(board).length === board.length) return snapshot;
  const opening = heroCards.length === 2 ? `With ${holdingWords(heroCards.join(''), board)} you ` : '$&';
  const told = streetComment
    ?.replace(/^With .+? you /, opening)
    .split('\n\n')
    .filter(part => !/^\*\*.*top pair or better/.test(part))
    .join('\n\n');
  return { ...snapshot, solver: undefined, ...(told !== undefined && { streetComment: told }) };
}
