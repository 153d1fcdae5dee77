import { type Card, cardCode, normalizeCard } from '../../poker/cards';
import { type ComboClass, classifyCombo } from '../../poker/comboClass';
import { rankCodes } from '../../poker/ranking';
import { otherSide, type SolveSide, type SolveViewerNode } from '../../poker/solverNode';
import { cardsOf } from '../../study/archetype';

/**
 * A decision of a solve as the worker reads it. Amounts and values are solver chips, frequencies fractions. A combo that
 * holds a card of the board is no part of it.
 */
export type ReadNode = {
  id: string;
  board: Card[];
  pot: number;
  stacks: Record<SolveSide, number>;
  bbSizeChips: number;
  actor: SolveSide;
  villain: SolveSide;
  menu: MenuAction[];
  /** What either player can hold, and what else has a strategy. Every list and every tie follows this order: that of the keys. */
  combos: NodeCombo[];
  byCombo: ReadonlyMap<string, NodeCombo>;
  /** What each of them can hold, as the solve lists it. */
  ranges: Record<SolveSide, NodeCombo[]>;
};

export type MenuAction = {
  /** "B 33" */
  label: string;
  letter: string;
  /** For the whole street. */
  chips: number;
};

export type NodeCombo = {
  combo: string;
  cards: [Card, Card];
  reach: Record<SolveSide, number>;
  /** In the order of the menu. All 0 for who doesn't act. */
  freqs: readonly number[];
  evs: readonly number[];
  hasEvs: boolean;
  /** As the cards lie now: the larger one wins. */
  strength: number;
};

export function readNode(id: string, node: SolveViewerNode, bbSizeChips: number): ReadNode {
  const board = node.board.map(normalizeCard);
  const menu = node.menu.map(menuActionOf);
  const noAction = menu.map(() => 0);
  const byCombo = new Map<string, NodeCombo>();

  function comboAt(combo: string): NodeCombo | null {
    const known = byCombo.get(combo);
    if (known) return known;
    const cards = cardsOf(combo);
    if (holdsAny(cards, board)) return null;
    const reach = { oop: 0, ip: 0 };
    const strength = strengthOn(board, cards);
    const added = { combo, cards, reach, freqs: noAction, evs: noAction, hasEvs: false, strength };
    byCombo.set(combo, added);
    return added;
  }

  for (const { combo, frequencies, action_ev = [] } of Object.values(node.combos).flat()) {
    const played = comboAt(combo);
    if (!played) continue;
    played.freqs = menu.map((_, i) => frequencies[i] ?? 0);
    played.evs = menu.map((_, i) => action_ev[i] ?? 0);
    played.hasEvs = action_ev.length > 0;
  }
  const rangeOf = (side: SolveSide) =>
    (node[`range_${side}`] ?? []).flatMap(({ combo, reach }) => {
      const held = reach > 0 ? comboAt(combo) : null;
      if (held) held.reach[side] = reach;
      return held ?? [];
    });
  const ranges = { oop: rangeOf('oop'), ip: rangeOf('ip') };
  return {
    id,
    board,
    pot: node.pot,
    stacks: { oop: node.stack_oop, ip: node.stack_ip },
    bbSizeChips,
    actor: node.actor,
    villain: otherSide(node.actor),
    menu,
    combos: [...byCombo.values()].sort((a, b) => (a.combo < b.combo ? -1 : 1)),
    byCombo,
    ranges,
  };
}

function menuActionOf(code: string): MenuAction {
  const label = code.trim();
  return { label, letter: label[0]!, chips: Number(/^[A-Z]+\s*(\d+(?:\.\d+)?)/.exec(label)?.[1]) };
}

/** How much of his range whoever acts takes an action with. */
export function playedShare({ ranges, actor }: ReadNode, place: number): number {
  let [played, total] = [0, 0];
  for (const { reach, freqs } of ranges[actor]) {
    total += reach[actor];
    played += reach[actor] * freqs[place]!;
  }
  return total > 0 ? played / total : 0;
}

/** What a range hardly ever does, the solver has found no answer to: nobody has to be right there. */
export const isPlayed = (node: ReadNode, place: number) => playedShare(node, place) >= LEAST_PLAYED;
const LEAST_PLAYED = 0.01;

export const strengthOn = (board: readonly Card[], cards: readonly Card[]) =>
  rankCodes([...cards, ...board].map(cardCode));

export const isAggressive = ({ letter }: Pick<MenuAction, 'letter'>) => 'BRA'.includes(letter);

/** How often a combo takes the actions with these letters: "X", "F", "C", "B", "R" and "A" for all-in. */
export function playedAs({ menu }: ReadNode, { freqs }: NodeCombo, letters: string): number {
  let played = 0;
  for (let i = 0; i < menu.length; i++) if (letters.includes(menu[i]!.letter)) played += freqs[i]!;
  return played;
}

/** Everything that a player can hold, by key. */
export const rangeAt = ({ combos }: ReadNode, side: SolveSide) => combos.filter(({ reach }) => reach[side] > 0);

export const holdsAny = ([first, second]: readonly [Card, Card], cards: readonly Card[]) =>
  cards.includes(first) || cards.includes(second);

export const classAt = ({ board }: ReadNode, { cards }: NodeCombo): ComboClass => classifyCombo(cards, board);

/** The place of the most played among some actions of a menu; if several are equal, the first one. -1 where none counts. */
export function mostPlayed(freqs: readonly number[], counts: (place: number) => boolean): number {
  let best = -1;
  for (let i = 0; i < freqs.length; i++) if (counts(i) && (best < 0 || freqs[i]! > freqs[best]!)) best = i;
  return best;
}
