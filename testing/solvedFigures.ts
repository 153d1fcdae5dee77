import { cardCode } from '../poker/cards';
import { classifyCombo } from '../poker/comboClass';
import { equityTable } from '../poker/rangeEquity';
import { rankCodes } from '../poker/ranking';
import { otherSide, type SolveViewerNode } from '../poker/solverNode';

/** A part of his range: how large it is, what the hand wins from it, and how the two stand as the cards lie. */
export type SolvedPart = {
  share: number;
  equity: number;
  ahead: number;
  even: number;
  behind: number;
  /** How often a hand is in it, and what is left of it where others are in it only so often. */
  does: (hand: string) => number;
  those: (does: (hand: string) => number | boolean) => SolvedPart;
};
export type SolvedFigures = ReturnType<typeof solvedFigures>;

/**
 * What a solve says of one hand at one decision, summed over the tree hand by hand. It shares no step with the worker that reads
 * for the page, so each can be held against the other.
 */
export function solvedFigures(nodes: readonly SolveViewerNode[], node: SolveViewerNode, combo: string) {
  const { menu, board, aggregate, actor, pot } = node;
  const villain = otherSide(actor);
  const cardsIn = (hand: string) => [hand.slice(0, 2), hand.slice(2)];
  const isFree = (hand: string) => !cardsIn(hand).some(card => cardsIn(combo).includes(card));
  const range = node[`range_${villain}`]!.filter(held => held.reach > 0 && isFree(held.combo));
  const total = range.reduce((sum, { reach }) => sum + reach, 0);
  const { equities } = equityTable(
    combo,
    range.map(held => held.combo),
    board,
  );
  const strengthOf = (hand: string) => rankCodes([...cardsIn(hand), ...board].map(cardCode));
  const own = strengthOf(combo);
  const leads = range.map(held => Math.sign(own - strengthOf(held.combo)));

  function partThat(does: (hand: string) => number): SolvedPart {
    const sums = { share: 0, equity: 0, ahead: 0, even: 0, behind: 0 };
    for (const [place, held] of range.entries()) {
      const weight = held.reach * does(held.combo);
      sums.share += weight;
      sums.equity += weight * equities[place]!;
      sums[leads[place]! > 0 ? 'ahead' : leads[place] === 0 ? 'even' : 'behind'] += weight;
    }
    const shareOf = (weight: number) => (sums.share > 0 ? weight / sums.share : 0);
    const { share, equity, ahead, even, behind } = sums;
    return {
      share: share / total,
      equity: shareOf(equity),
      ahead: shareOf(ahead),
      even: shareOf(even),
      behind: shareOf(behind),
      does,
      those: also => partThat(hand => does(hand) * Number(also(hand))),
    };
  }

  const solvedAt = (at: SolveViewerNode, hand: string) =>
    Object.values(at.combos)
      .flat()
      .find(solved => solved.combo === hand)!;
  const nextOf = (at: SolveViewerNode, place: number) => {
    const edge = at.edges[place]!;
    return edge.kind === 'decision' ? nodes.find(({ node_index }) => node_index === edge.child_node_index)! : null;
  };
  const playedIn = (at: SolveViewerNode, frequencies: readonly number[], letters: string) =>
    at.menu.reduce((sum, code, place) => sum + (letters.includes(code[0]!) ? frequencies[place]! : 0), 0);

  const held = solvedAt(node, combo);
  const actions = menu.map((code, place) => {
    const next = nextOf(node, place);
    const answers = new Map(
      Object.values(next?.combos ?? {})
        .flat()
        .map(solved => [solved.combo, solved.frequencies]),
    );
    const that = (letters: string) => partThat(hand => (next ? playedIn(next, answers.get(hand) ?? [], letters) : 0));
    return {
      code,
      freq: held.frequencies[place]!,
      ev: held.action_ev![place]!,
      /** How much of the range does it. */
      played: aggregate[place]!,
      isAnswered: next !== null,
      folds: that('F'),
      calls: that('C'),
      raises: that('BRA'),
      goesOn: that('CBRA'),
    };
  });

  /** What the hand does when he bets at its check. */
  function foldsAfterCheck(): number | null {
    const checked = menu[0] === 'X' ? nextOf(node, 0) : null;
    if (!checked) return null;
    let [folds, bets] = [0, 0];
    for (const [place, code] of checked.menu.entries()) {
      const facing = code === 'X' ? null : nextOf(checked, place);
      if (!facing) continue;
      bets += checked.aggregate[place]!;
      folds += checked.aggregate[place]! * playedIn(facing, solvedAt(facing, combo).frequencies, 'F');
    }
    return bets > 0 ? folds / bets : null;
  }

  const toCall = menu.includes('F') ? Math.abs(node.stack_oop - node.stack_ip) : 0;
  const ownRange = node[`range_${actor}`]!.filter(other => other.combo !== combo);
  /** How much of each range is among the best of all hands. */
  function strongest(leastPct: number) {
    const partOf = (side: typeof actor) => {
      const hands = node[`range_${side}`]!;
      const shareOf = (some: typeof hands) => some.reduce((sum, { reach }) => sum + reach, 0);
      return shareOf(hands.filter(held => classifyCombo(cardsIn(held.combo), board).pct >= leastPct)) / shareOf(hands);
    };
    return { own: partOf(actor), his: partOf(villain) };
  }
  const ownTotal = ownRange.reduce((sum, { reach }) => sum + reach, 0);
  const beaten = ownRange.reduce((sum, other) => sum + (strengthOf(other.combo) < own ? other.reach : 0), 0);
  return {
    place: `${combo} on ${board.join(' ')} after "${node.history.join()}"`,
    combo,
    board,
    pot,
    isRiver: board.length === 5,
    isFacing: toCall > 0,
    isLast: toCall === 0 && node.history.length > 0,
    required: toCall / (pot + toCall),
    /** How much of all others in its own range the hand beats. */
    standing: ownTotal > 0 ? beaten / ownTotal : 0,
    bestTenth: strongest(0.9),
    nuts: strongest(0.97),
    range: partThat(() => 1),
    actions,
    foldsAfterCheck: foldsAfterCheck(),
  };
}
