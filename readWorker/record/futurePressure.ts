/*
 * Looks past the hero's call to the next street and measures, card by card, how often the villain
 * bets there and how the hero answers. `buildFuturePressure` goes through the solved cards once,
 * feeding three weighted means and a row per card; `villainBetsAt` reads the villain's betting and
 * the inner `readAnswer` the hero's reply to his main size. Cards weigh as much as the hero's hand
 * arrives on them, or equally when he practically never calls, in which case his own mixes are not
 * read.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { Card } from '../../poker/cards';
import type { SolveSide } from '../../poker/solverNode';
import {
  holdsAny,
  isAggressive,
  mostPlayed,
  type NodeCombo,
  playedAs,
  type ReadNode,
  rangeAt,
} from '../nodes/readNode';
import { childId, type SolveForest } from '../nodes/solveForest';

/** How hard the villain presses on the next street after a call. */
export type FuturePressure = {
  branch: 'call';
  branch_freq: number;
  to_street: 'turn' | 'river';
  n_cards: number;
  /** Who acts first there. */
  shape: 'hero_first' | 'villain_first';
  /** The hero practically never calls. */
  counterfactual?: true;
  hero_checks_next_freq: number | null;
  villain_bets_again_freq: number | null;
  hero_folds_to_next_barrel: number | null;
  worst_case_cards: PressureCard[];
  note: string;
};

export type PressureCard = {
  card: Card;
  /**
   * Null where the villain acts first, or where the hero's mixes aren't read.
   */
  hero_checks: number | null;
  /**
   * Null where the villain's node after the check is missing, or the hero checks too rarely for it
   * to be read.
   */
  villain_bets_again: number | null;
  /** His answer to the size that is bet most. */
  hero_vs_barrel?: { size: string; fold: number; call: number; raise: number };
};

const NOTES = {
  counterfactual:
    'COUNTERFACTUAL call branch (hero ~never calls): villain pressure only, uniform card weights, collision-filtered vs hero cards; hero zero-reach mixes never read',
  villain_first:
    'call-branch pressure AND hero response to the most-used next-street LEAD (IP-caller shape: villain acts first); villain collision-filtered vs hero cards',
  hero_first:
    'call-branch pressure AND hero response to the most-used next barrel (weighted by arrival × hero-check × barrel frequency); villain collision-filtered vs hero cards',
  unanswered:
    'PRESSURE on the call branch only, weighted by hero arrival reach, villain collision-filtered vs hero cards; hero next-street responses NOT extracted — not evidence of consequence',
};

/** Below this the hero practically never calls, and what he does afterwards means nothing. */
const LEAST_CALLS = 0.03;
const LEAST_CHECKS = 0.02;
const LEAST_REACH = 1e-9;

/** Null where he can't call, or no next card has been solved. */
export function buildFuturePressure(forest: SolveForest, node: ReadNode, hero: NodeCombo): FuturePressure | null {
  const { actor, villain, menu } = node;
  const call = menu.findIndex(({ letter }) => letter === 'C');
  // Without a call in the menu `call` is -1, the frequency falls back to 0 and `streets` is empty,
  // so the result is null in the end.
  const callFreq = hero.freqs[call] ?? 0;
  const isCounterfactual = callFreq < LEAST_CALLS;
  const streets = call < 0 ? [] : forest.cardNodesAfter(childId(node.id, call)).flatMap(id => forest.nodeAt(id) ?? []);

  const checks = makeMean();
  const barrels = makeMean();
  const folds = makeMean();
  const cards: PressureCard[] = [];
  let shape: FuturePressure['shape'] | null = null;

  /** What the hero does against the bet that the villain makes most there. */
  function readAnswer(betting: ReadNode, bet: VillainBets, weight: number): PressureCard['hero_vs_barrel'] {
    const facing = bet.main < 0 ? null : forest.nodeAt(childId(betting.id, bet.main));
    const own = facing?.actor === actor && facing.byCombo.get(hero.combo);
    // Adds nothing to `folds` where the bet isn't solved further or the hero's hand isn't there.
    // If that is so on every card, the mean stays null and the note changes to `unanswered`.
    if (!facing || !own) return undefined;
    const [fold, called, raise] = ['F', 'C', 'RA'].map(letters => playedAs(facing, own, letters)) as [
      number,
      number,
      number,
    ];
    // Weighted by the share of this one size, not of all bets, since the fold is an answer to it
    // alone. A weight of 0.2 and a main share of 0.3 count as 0.06.
    folds.add(fold, weight * bet.mainShare);
    const { label } = betting.menu[bet.main]!;
    return { size: label, fold: roundTo(fold, 3), call: roundTo(called, 3), raise: roundTo(raise, 3) };
  }
  const rowOf = (
    card: Card,
    check: number | null,
    bets: VillainBets | null,
    answer: PressureCard['hero_vs_barrel'],
  ) => {
    cards.push({
      card,
      hero_checks: check === null ? null : roundTo(check, 3),
      villain_bets_again: bets && roundTo(bets.share, 3),
      ...(answer && { hero_vs_barrel: answer }),
    });
  };

  for (const street of streets) {
    const card = street.board.at(-1)!;
    const own = street.byCombo.get(hero.combo);
    // In the counterfactual case each card weighs 1, or 0 if the hero holds it, and the next line
    // skips the zeros. Otherwise the weight is the reach of his hand, 0 where it's absent.
    const arrival = isCounterfactual ? Number(!hero.cards.includes(card)) : (own?.reach[actor] ?? 0);
    if (arrival <= LEAST_REACH) continue;
    const isHeroFirst = street.actor === actor;
    shape ??= isHeroFirst ? 'hero_first' : 'villain_first';

    const check = isHeroFirst && own && !isCounterfactual ? playedAs(street, own, 'X') : null;
    // Place 0 is taken as the hero's check, so the villain's betting is read one node further on
    // when the hero acts first.
    const betting = isHeroFirst ? forest.nodeAt(childId(street.id, 0)) : street;
    // A `check` of null doesn't block the read: it means that the villain leads, or that the
    // hero's mix is left unread on purpose.
    const isRead = betting?.actor === villain && (check === null || check > LEAST_CHECKS);
    const bets = isRead ? villainBetsAt(betting, villain, hero) : null;
    if (check === null && !bets) continue;

    if (check !== null) checks.add(check, arrival);
    // The villain can bet after a check just as often as there is one: an arrival of 0.4 and a
    // check of 0.5 leave 0.2. Where no check was read, the arrival counts in full.
    const weight = arrival * (check ?? 1);
    if (bets) barrels.add(bets.share, weight);
    rowOf(card, check, bets, bets && !isCounterfactual ? readAnswer(betting!, bets, weight) : undefined);
  }
  if (cards.length === 0) return null;
  const foldsToBarrel = folds.mean();
  // The worst cards are those where the villain bets most. An unread card sorts as 0, so it comes
  // after any on which he is known to bet.
  return {
    branch: 'call',
    branch_freq: callFreq,
    to_street: node.board.length === 3 ? 'turn' : 'river',
    n_cards: cards.length,
    shape: shape!,
    ...(isCounterfactual && { counterfactual: true }),
    hero_checks_next_freq: checks.mean(),
    villain_bets_again_freq: barrels.mean(),
    hero_folds_to_next_barrel: foldsToBarrel,
    worst_case_cards: cards.toSorted((a, b) => (b.villain_bets_again ?? 0) - (a.villain_bets_again ?? 0)).slice(0, 3),
    note: NOTES[isCounterfactual ? 'counterfactual' : foldsToBarrel === null ? 'unanswered' : shape!],
  };
}

/** `main` is the place of the bet that he makes most, -1 where he never bets. */
type VillainBets = { share: number; main: number; mainShare: number };

function villainBetsAt(node: ReadNode, villain: SolveSide, hero: NodeCombo): VillainBets | null {
  // Combos that share a card with the hero are taken out before `total` is summed, so the shares
  // are of what the villain can really hold.
  const range = rangeAt(node, villain).filter(({ cards }) => !holdsAny(cards, hero.cards));
  const total = sumOf(range, ({ reach }) => reach[villain]);
  if (total === 0) return null;
  const shares = node.menu.map((_, i) => sumOf(range, ({ reach, freqs }) => reach[villain] * freqs[i]!) / total);
  const isBet = (place: number) => isAggressive(node.menu[place]!);
  const main = mostPlayed(shares, place => isBet(place) && shares[place]! > 0);
  // `share` adds up all sizes, `mainShare` is the largest alone. A check of 0.5 with bets of 0.3
  // and 0.2 gives a share of 0.5 and a main share of 0.3; with no bet `main` is -1 and its share
  // 0.
  return {
    share: sumOf(
      shares.filter((_, place) => isBet(place)),
      share => share,
    ),
    main,
    mainShare: shares[main] ?? 0,
  };
}

/** A weighted mean to three decimals. Null while nothing has a weight. */
function makeMean() {
  // Each call has its own running sums. Values 0.2 and 0.6 with weights 3 and 1 give 1.2 / 4 =
  // 0.3. A mean of 0 is a real result, so callers must test for null and not for falsiness.
  let [sum, total] = [0, 0];
  return {
    add(value: number, weight: number) {
      sum += value * weight;
      total += weight;
    },
    mean: () => (total > 0 ? roundTo(sum / total, 3) : null),
  };
}
