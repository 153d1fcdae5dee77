/*
 * Follows two of the hero's actions into the solved tree and records the decisions that come next:
 * his most frequent action, and the most frequent suitable one of the opposite kind, aggressive or
 * not. `traceBranch` keeps a frontier of weighted node ids and, for two rounds at most, opens them
 * into stops that `heroPoint` or `villainPoint` merges into one point. The point comes with the
 * next frontier, and an empty one ends the trace. Where the hero's hand never reaches the next
 * street, the cards get equal weights and his own mixes are left unread.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { Card } from '../../poker/cards';
import { type StudyStreet, streetOfBoard } from '../../study/solves';
import { isAggressive, isPlayed, mostPlayed, type NodeCombo, type ReadNode, rangeAt } from '../nodes/readNode';
import { childId, type SolveForest } from '../nodes/solveForest';
import { byKey, massOf } from '../nodes/sums';
import { sampledEquities } from './sampledEquity';
import { type VillainResponse, villainResponseAt } from './villainResponse';

/** The line that the hero takes most, and the most played one of the other kind. */
export type BranchTraces = { chosen?: BranchTrace; alternative?: BranchTrace };

/** Where one action leads: the next decisions, two at most. */
export type BranchTrace = {
  action: string;
  points: TracePoint[];
  /** The hand never gets there, so every card counts the same. */
  counterfactual_zero_reach?: true;
  note: string;
};

export type TracePoint = HeroPoint | VillainPoint;

/**
 * `n_nodes` counts the stops that the line came to, including those left out of the figures
 * because another player acts there than at the first.
 */
type PointPlace = { depth: 1 | 2; street: StudyStreet; n_nodes: number; pot: number };

export type HeroPoint = PointPlace & {
  actor: 'hero';
  hero_action_mix: Record<string, number>;
  per_card: { card: Card; mix: Record<string, number> }[];
};

/** One node has its hand classes; several are merged, and only some cards have theirs. */
export type VillainPoint = PointPlace & { actor: 'villain'; aggregate: Record<string, number> } & (
    | { by_bucket: VillainResponse['by_bucket'] }
    | {
        by_bucket?: undefined;
        representative_cards: ({ card: Card; arrival_w: number } & VillainResponse)[];
        per_card: { card: Card; aggregate: Record<string, number> }[];
        note: string;
      }
  );

const NOTES = {
  depth:
    'depth capped at 2 decision points (3rd hop blocked on known manifest-fetch flake); weights = hero arrival reach',
  zeroReach:
    'zero-reach branch expanded with uniform card weights (villain responses valid; hero future mixes not read)',
  heroUnread: 'hero future mixes on this zero-reach branch not read (unconstrained at zero reach)',
  merged:
    'chance-merged aggregate across all cards; representative_cards carry full per-bucket detail (buckets are board-dependent, never merged across cards)',
};
const MOST_POINTS = 2;
const LEAST_REACH = 1e-9;
const LEAST_PASSIVE = 0.02;
const LEAST_AGGRESSIVE = 0.05;

export function buildTraces(forest: SolveForest, node: ReadNode, hero: NodeCombo): BranchTraces | null {
  const { menu } = node;
  // The sort is stable, so equal frequencies stay in menu order. A hero who bets small 0.7, bets
  // big 0.2 and checks 0.1 gets the small bet as `chosen` and the check as `alternative`: the big
  // bet is of the same kind and is passed over.
  const actions = [...menu.keys()].sort((a, b) => hero.freqs[b]! - hero.freqs[a]!);
  const [most] = actions;
  if (most === undefined) return null;
  const isOther = (place: number) =>
    isAggressive(menu[place]!) !== isAggressive(menu[most]!) && (!isAggressive(menu[place]!) || isPlayed(node, place));
  // Nobody is told what would have come of a fold that is never made.
  const other = actions.find(place => isOther(place) && (hero.freqs[place]! > 0 || menu[place]!.letter !== 'F'));
  const line: Line = { forest, start: node, hero, equityOf: sampledEquities(hero.cards, node.board) };
  const chosen = traceBranch(line, most);
  const alternative = other === undefined ? null : traceBranch(line, other);
  return chosen || alternative ? { ...(chosen && { chosen }), ...(alternative && { alternative }) } : null;
}

type EquityOf = ReturnType<typeof sampledEquities>;
type Line = { forest: SolveForest; start: ReadNode; hero: NodeCombo; equityOf: EquityOf };

/** Where the line can be next. The card is there after the end of a street. */
type Place = { id: string; weight: number };
/**
 * Weights are relative and need not add up to 1; `heroPoint` and `villainPoint` divide by their
 * sum. `card` is null where the node follows directly, without a new card.
 */
type Stop = { node: ReadNode; weight: number; card: Card | null };

function traceBranch({ forest, start, hero, equityOf }: Line, action: number): BranchTrace | null {
  const points: TracePoint[] = [];
  const notes: string[] = [];
  // Once set it stays set for the rest of the branch, since a hand that didn't get to one street
  // can't be read on a later one either.
  let isZeroReach = false as boolean;

  /** A street that ends here goes on with every card that has been solved. */
  function stopsAt({ id, weight }: Place): Stop[] {
    // An id with a node of its own is a decision on the same street. Without one, the street may
    // have ended, and the solved cards after it are tried.
    const node = forest.nodeAt(id);
    if (node) return [{ node, weight, card: null }];
    const streets = forest.cardNodesAfter(id).flatMap(next => forest.nodeAt(next) ?? []);
    if (streets.length === 0) notes.push(`branch '${id}' not materialized in library`);
    const reachAt = (street: ReadNode) => street.byCombo.get(hero.combo)?.reach[start.actor] ?? 0;
    const cardOf = (street: ReadNode) => street.board.at(-1)!;
    // If the hero's hand arrives on some cards, the others are dropped altogether; equal weights
    // are the fallback for when it arrives on none.
    const reached = streets.filter(street => reachAt(street) > LEAST_REACH);
    if (reached.length > 0) {
      return reached.map(street => ({ node: street, weight: weight * reachAt(street), card: cardOf(street) }));
    }
    // Cards in the hero's own hand can't come, so they are taken out before the weight is split. A
    // weight of 1 over 40 possible cards gives each 0.025.
    const possible = streets.filter(street => !hero.cards.includes(cardOf(street)));
    isZeroReach ||= streets.length > 0;
    return possible.map(street => ({ node: street, weight: weight / possible.length, card: cardOf(street) }));
  }

  let frontier: Place[] = [{ id: childId(start.id, action), weight: 1 }];
  while (frontier.length > 0 && points.length < MOST_POINTS) {
    const stops = frontier.flatMap(stopsAt);
    const [first] = stops;
    if (!first) break;
    const isHero = first.node.actor === start.actor;
    // `stopsAt` may have set the flag just above, so this has to come after the frontier is
    // opened. A hero point is then refused and the trace stops, while a villain point is still
    // built from the equal weights.
    if (isHero && isZeroReach) notes.push(NOTES.heroUnread);
    const place = {
      depth: (points.length + 1) as TracePoint['depth'],
      street: streetOfBoard(first.node.board),
      n_nodes: stops.length,
      pot: first.node.pot,
    };
    // One point describes one player, so the first stop decides whose it is and stops with the
    // other player to act are left out.
    const sameActor = stops.filter(({ node }) => node.actor === first.node.actor);
    const next = isHero
      ? isZeroReach
        ? null
        : heroPoint(place, sameActor, hero)
      : villainPoint(place, sameActor, hero, equityOf);
    if (!next) break;
    points.push(next.point);
    frontier = next.frontier;
  }
  // With no point at all the branch is null, and `buildTraces` leaves its key out instead of
  // giving an empty trace.
  if (points.length === 0) return null;
  return {
    action: start.menu[action]!.label,
    points,
    ...(isZeroReach && { counterfactual_zero_reach: true }),
    note: [NOTES.depth, ...(isZeroReach ? [NOTES.zeroReach] : []), ...notes].join('; '),
  };
}

type NextPoint = { point: TracePoint; frontier: Place[] } | null;
type PointStart = Pick<TracePoint, 'depth' | 'street' | 'n_nodes' | 'pot'>;

function heroPoint(place: PointStart, stops: readonly Stop[], hero: NodeCombo): NextPoint {
  const plays = stops.flatMap(stop => {
    const held = stop.node.byCombo.get(hero.combo);
    return held ? { ...stop, held } : [];
  });
  const total = massOf(plays);
  // The hand is missing from these nodes or has no weight there, and dividing by `total` would
  // give no number.
  if (total === 0) return null;

  const mix = new Map<string, number>();
  for (const { node, held, weight } of plays) {
    for (const [i, { label }] of node.menu.entries()) {
      // Equal labels from different nodes run together. Weights 0.3 and 0.1 with a check of 0.5
      // and 0.9 give (0.15 + 0.09) / 0.4 = 0.6.
      if (held.freqs[i]! > 0) mix.set(label, (mix.get(label) ?? 0) + (weight * held.freqs[i]!) / total);
    }
  }
  const perCard = plays.flatMap(({ node, held, card }) => {
    const own = node.menu.map(({ label }, i) => [label, roundTo(held.freqs[i]!, 3)] as const);
    // Frequencies are rounded before this filter, so 0.0196 becomes 0.02 and stays. Small ones are
    // dropped without rescaling, so a mix can add up to less than 1.
    return card ? { card, mix: Object.fromEntries(own.filter(([, freq]) => freq >= 0.02)) } : [];
  });
  return {
    point: {
      ...place,
      actor: 'hero',
      hero_action_mix: Object.fromEntries(
        [...mix]
          .sort(byKey)
          .filter(([, freq]) => freq >= 0.005)
          .map(([label, freq]) => [label, roundTo(freq, 3)]),
      ),
      per_card: perCard.sort((a, b) => byKey([a.card], [b.card])).slice(0, 6),
    },
    frontier: plays.flatMap(({ node, held, weight }) => {
      // The line goes on through the hero's check or call, never through a bet of his. Where he
      // has neither, `passive` finds no frequency, counts as 0 and the node leads nowhere.
      const passive = mostPlayed(held.freqs, i => 'XC'.includes(node.menu[i]!.letter));
      const freq = held.freqs[passive] ?? 0;
      return freq > LEAST_PASSIVE ? { id: childId(node.id, passive), weight: weight * freq } : [];
    }),
  };
}

function villainPoint(place: PointStart, stops: readonly Stop[], hero: NodeCombo, equityOf: EquityOf): NextPoint {
  // Equities are worked out just for the villain's first answer at a single node; in later or
  // merged points the read gets null instead.
  const isNextAnswer = place.depth === 1 && place.n_nodes === 1;
  // The sampler made in `buildTraces` belongs to the starting board. A stop with a new card needs
  // one for its own board.
  const equityOn = ({ node, card }: Stop) => (card === null ? equityOf : sampledEquities(hero.cards, node.board));
  const reads = stops.flatMap(stop => {
    const read = villainResponseAt(stop.node, stop.node.actor, hero, isNextAnswer ? equityOn(stop) : null);
    return read ? { ...stop, read } : [];
  });
  const total = massOf(reads);
  if (total === 0) return null;
  if (place.n_nodes === 1) {
    // One stop and a total above 0 mean that `reads` holds exactly one entry, which the cast
    // relies on.
    const [{ node, read }] = reads as [(typeof reads)[number]];
    return { point: { ...place, actor: 'villain', ...read }, frontier: nextBet(node, read) };
  }

  const aggregate: Record<string, number> = {};
  for (const { read, weight } of reads) {
    for (const [letter, share] of Object.entries(read.aggregate)) {
      // Weighted mean over the cards: weights 0.6 and 0.2 with fold shares of 0.5 and 0.1 give
      // (0.3 + 0.02) / 0.8 = 0.4.
      aggregate[letter] = (aggregate[letter] ?? 0) + (weight * share) / total;
    }
  }
  const cards = reads.map(({ card, weight, read }) => ({ card: card!, weight, ...read }));
  const byWeight = cards.toSorted((a, b) => b.weight - a.weight || byKey([a.card], [b.card]));
  const byPressure = cards.toSorted(
    (a, b) => aggressionOf(b.aggregate) - aggressionOf(a.aggregate) || byKey([a.card], [b.card]),
  );
  // The three heaviest cards are joined by the one with the most betting and raising. Both sorted
  // lists hold the same objects, so the Set removes that card if it is among the three already.
  // The frontier is empty because a merged point is not followed further.
  return {
    point: {
      ...place,
      actor: 'villain',
      aggregate: Object.fromEntries(Object.entries(aggregate).map(([letter, share]) => [letter, roundTo(share, 4)])),
      representative_cards: [...new Set([...byWeight.slice(0, 3), byPressure[0]!])].map(
        ({ weight, card, ...read }) => ({
          card,
          arrival_w: roundTo(weight, 4),
          aggregate: read.aggregate,
          by_bucket: read.by_bucket,
        }),
      ),
      per_card: byPressure.slice(0, 4).map(({ card, aggregate: own }) => ({ card, aggregate: own })),
      note: NOTES.merged,
    },
    frontier: [],
  };
}

/** What a villain who bets or raises now and then does most. */
function nextBet(node: ReadNode, { aggregate }: VillainResponse): Place[] {
  const range = rangeAt(node, node.actor);
  // The reach-weighted amount of each menu place over the acting player's range; `mostPlayed` then
  // picks the largest among the bets and raises.
  const played = node.menu.map((_, i) => sumOf(range, ({ reach, freqs }) => reach[node.actor] * freqs[i]!));
  const bet = mostPlayed(played, i => isAggressive(node.menu[i]!) && played[i]! > 0);
  // Starting again from weight 1 loses nothing, as this is the sole place in the frontier and
  // weights are relative.
  return bet >= 0 && aggressionOf(aggregate) > LEAST_AGGRESSIVE ? [{ id: childId(node.id, bet), weight: 1 }] : [];
}

/**
 * Letters that the aggregate doesn't have count as 0, so a node without a bet or raise gives 0 and
 * not NaN.
 */
const aggressionOf = ({ B = 0, R = 0, A = 0 }: Record<string, number>) => B + R + A;
