/*
 * Turns a node's strategy into a function that describes one cell of the grid at a time. What all
 * cells share, such as the highlighted hands, the filtered action and the largest reach, is worked
 * out once beforehand. A cell's bar then takes its height from reach and its colours from the
 * action shares, after the combo filter and the action filter have been applied in that order.
 */
import { sumOf } from '../../../figures/sums';
import { actionKey } from '../../../poker/actionCodes';
import { actionColor } from '../../../poker/actionColors';
import { formatPctShort } from '../../../poker/numberFormats';
import type { SolveViewerNode } from '../../../poker/solverNode';
import { applyComboFilter, type ComboFilter } from '../../solves/comboFilter';
import { type EvidenceHighlight, highlightClassesFor, isSameBoard } from '../../solves/evidence';
import { mixBackground } from '../actionMix';
import { reachFill } from './cellFill';
import type { StudyCell } from './StudyGrid';

type StrategyChoice = {
  node: SolveViewerNode;
  handClass: string;
  /** The player's own hand, where he is the one to act. */
  ownClass: string | null;
  highlight: EvidenceHighlight | null;
  /** An action code. */
  actionFilter: string | null;
  comboFilter: ComboFilter | null;
  fillsByReach: boolean;
};

/** Below this a share counts as nothing. */
const LEAST_SHARE = 0.001;

/** How each starting hand looks in the strategy of the player to act. */
export function strategyCells(choice: StrategyChoice): (handClass: string) => StudyCell {
  const { node, highlight, actionFilter, comboFilter, fillsByReach } = choice;
  const { menu, classes, combos } = node;
  // A highlight counts only for this very node and board. Otherwise no hand is to be lit, and so
  // none is dimmed.
  const isMeant = highlight?.nodeIndex === node.node_index && isSameBoard(highlight.board, node.board);
  const lit = highlightClassesFor(isMeant ? highlight : null, node.actor);
  // An action that isn't in this menu also gives -1, and the cells are then drawn as if no action
  // filter were set.
  const filtered = actionFilter ? menu.findIndex(code => actionKey(code) === actionKey(actionFilter)) : -1;

  // The mean input weight of the listed combos. A hand without combos gives 0 / 1 = 0 instead of
  // NaN.
  const reachOf = (hand: string) => {
    const entries = combos[hand] ?? [];
    return sumOf(entries, ({ input_weight }) => input_weight) / (entries.length || 1);
  };
  // The 0 at the end keeps this from being -Infinity when the node has no combos.
  const largest = Math.max(...Object.keys(combos).map(reachOf), 0);

  return hand => {
    const mix = classes[hand];
    const isChosen = hand === choice.handClass;
    const marks = {
      isChosen,
      isLit: lit.has(hand),
      isDimmed: lit.size > 0 && !lit.has(hand),
      isOwn: hand === choice.ownClass,
    };
    if (!mix) return { ...marks, label: `${hand}: absent`, isEmpty: true, isInert: true, isFaded: filtered >= 0 };

    const kept = comboFilter ? applyComboFilter(combos[hand] ?? [], comboFilter, menu.length) : { share: 1, mix };
    // Scaled to the whole hand: if the filter keeps half of it with a mix of 0.6 and 0.4, the
    // shares are 0.3 and 0.2.
    const shares = kept.mix.map(share => share * kept.share);
    const filteredShare = filtered < 0 ? 1 : (shares[filtered] ?? 0);
    const color = filtered < 0 ? null : actionColor(menu[filtered]!, menu);
    // The bar is coloured from the left as far as the action's share: 0.25 becomes 25.00, and the
    // other three quarters stay transparent.
    const widthPct = (filteredShare * 100).toFixed(2);
    // The label reads the unfiltered mix, so filters change the bar and the fading but not the
    // frequencies it tells.
    return {
      ...marks,
      label: `${hand}: ${mix.map(formatPctShort).join(' / ')}`,
      isFaded: filteredShare <= LEAST_SHARE || kept.share <= LEAST_SHARE,
      bar: {
        height: reachFill(reachOf(hand), largest, fillsByReach),
        background: color
          ? `linear-gradient(90deg, ${color} ${widthPct}%, transparent ${widthPct}%)`
          : mixBackground(menu, shares),
      },
    };
  };
}
