/*
 * Calls its child function once for each of three snapshots: the solved one, an empty one, and an
 * overfull one that tooMuch derives from the solved one. Each result stands in a section labelled
 * with its state.
 */
import type { ReactNode } from 'react';
import type { DecisionSnapshot } from '../../../bridge/service';
import { useSolvedDecision } from './solvedDecision';

/** What explains a decision: over a solved one, without data, and with too much. */
export function DecisionStates({ children: explain }: { children: (snapshot: DecisionSnapshot) => ReactNode }) {
  // The titles are keys of the object, so they must differ, and they appear in the order written.
  const solved = useSolvedDecision();
  const states = { 'A solved decision': solved, 'Without data': {}, 'Too much': tooMuch(solved) };
  return (
    <div className="flex flex-wrap gap-8">
      {Object.entries(states).map(([title, snapshot]) => (
        <section key={title} aria-label={title} className="space-y-2">
          <h2 className="type-small text-text-2">{title}</h2>
          <div className="flex flex-wrap items-start gap-4">{explain(snapshot)}</div>
        </section>
      ))}
    </div>
  );
}

const NAME = 'Ace-high with an overcard and a backdoor flush draw to the nuts';

/** More kinds of hands than a card can list, with names that don't fit. */
function tooMuch(snapshot: DecisionSnapshot): DecisionSnapshot {
  // These three are rebuilt below; the other solver fields are kept.
  const { heroRange, villainRange, blockerImpact, ...solver } = snapshot.solver ?? {};
  // Five categories come from each one, with its share divided by 5: 10 percent becomes five times
  // 2, and the sum holds. An undefined range falls back to the hero's.
  const many = (range = heroRange) => ({
    categories: range?.categories?.flatMap(category =>
      ['OESD', 'GUTSHOT', 'FLUSH_DRAW', 'BACKDOOR_FD', 'COMBO_DRAW'].map(flag => ({
        ...category,
        archetype: { ...category.archetype, displayName: NAME, drawFlags: [flag] },
        percentOfRange: (category.percentOfRange ?? 0) / 5,
      })),
    ),
  });
  // Without blocked hands this stays undefined.
  const topBlocked = blockerImpact?.topBlocked?.map(blocked => ({
    ...blocked,
    name: NAME,
    examples: ['AhKd', 'AhKs', 'AhKc', 'AdKd', 'AsKd', 'AcKd'],
  }));
  // Always has a solver and a mistake, even when the snapshot had neither.
  return {
    ...snapshot,
    solver: {
      ...solver,
      heroRange: many(),
      villainRange: many(villainRange),
      blockerImpact: { ...blockerImpact, topBlocked },
    },
    mistake: {
      severity: 'Mistake',
      street: 'RIVER',
      played: 'Raise to 12,345.5 BB, all-in',
      best: NAME,
      evLoss: 12_345.678,
    },
  };
}
