/*
 * Lays out the blocker figures of a snapshot as a card that is open from the start: advice, two
 * tiles, the effect of each card and the most blocked classes. The numbers come straight from the
 * solver's part of the snapshot, while the advice and the grouping of classes are left to the view
 * helpers. Parts without data are left out one by one.
 */
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { blockerAdvice, keyBlocks } from './blockers.view';
import { tenths, whole } from './figures';

/** How the hero's two cards remove value hands and bluffs from the other range, with a line of advice. */
export function BlockerImpactCard({ snapshot }: { snapshot: DecisionSnapshot }) {
  // A snapshot without a solver result ends here too, so the card disappears instead of showing
  // zeros.
  const blockerImpact = snapshot.solver?.blockerImpact;
  if (!blockerImpact) return null;
  const { valueBlockedPct = 0, bluffsUnblockedPct = 0, cardRemoval = [], topBlocked = [] } = blockerImpact;
  // Null when no rule applies, and also when no blocked classes are listed, so advice never
  // appears without the list of key blocks below it.
  const advice = blockerAdvice(blockerImpact, snapshot);
  return (
    <section className="space-y-3 rounded-xl border border-line bg-card p-4 text-[12px] text-text-2 leading-[18px]">
      <h3 className="type-small font-semibold text-text">Blocker Effects</h3>
      {advice && <p className="type-small text-text">{advice}</p>}
      <dl className="grid grid-cols-2 gap-2">
        <Tile pct={valueBlockedPct}>Value Blocked</Tile>
        <Tile pct={bluffsUnblockedPct}>Bluffs Unblocked</Tile>
      </dl>
      {cardRemoval.length > 0 && (
        <p className="flex flex-wrap gap-x-3">
          Card Removal:
          {cardRemoval.map(({ card, percentage = 0 }) => (
            <span key={card}>
              <b className="font-semibold text-text">{card}</b> blocks {tenths(percentage)}%
            </span>
          ))}
        </p>
      )}
      {topBlocked.length > 0 && (
        <div>
          Key Blocks:
          <ul>
            {keyBlocks(topBlocked).map(({ label, combos, percentage }) => (
              <li key={label} className="flex justify-between gap-4">
                <span className="text-text">{label}</span>
                <span>
                  {combos} combos ({tenths(percentage)}%)
                </span>
              </li>
            ))}
          </ul>
        </div>
      )}
    </section>
  );
}

/**
 * The label comes first in the markup, as a definition list needs, and the reversed column puts
 * the figure above it on screen.
 */
const Tile = ({ pct, children }: { pct: number; children: string }) => (
  <div className="flex flex-col-reverse rounded-lg bg-white/4 px-3 py-2">
    <dt>{children}</dt>
    <dd className="font-semibold text-[20px] text-text leading-7">{whole(pct)}%</dd>
  </div>
);
