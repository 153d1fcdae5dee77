/*
 * Picks the few statements worth showing about one session. Each entry of CARDS has a finder that
 * looks at the session on its own and returns a finding or null. buildSessionInsightCards groups
 * the spot actions once for all finders, caps the relevance of what they found, sorts it and
 * limits the cards per category and overall. The finders mostly share one pattern: drop groups
 * that are too small, take the largest of the rest, and score it by how far it stands out.
 */
import { sumOf } from '../../figures/sums';
import { capitalized } from '../../words/forms';
import { signed } from './figures';
import {
  groupResults,
  groupSpotActions,
  type HandResultRow,
  type ResultGroup,
  type SessionInsightData,
  type SpotGroup,
} from './sessionData';

/** A statement about one session, such as its biggest win. */
export type SessionInsightCard = Finding & { id: string; category: CardCategory; handIds: number[] };

type CardCategory = 'highlight' | 'pattern' | 'result' | 'street_trend';

/**
 * What a finder returns. Id and category come from its entry in CARDS, and a finding without
 * handIds becomes a card with an empty list.
 */
type Finding = {
  text: string;
  /** What comes first is more relevant. */
  relevance: number;
  /** Hands that show it. */
  handIds?: number[];
  metric?: { value: string; label: 'BB' };
  /** So many out of so many. */
  ratio?: { num: number; den: number };
};

const MAX_SESSION_CARDS = 6;
const MAX_CARDS_PER_CATEGORY = 2;

/** What stood out in a session, the most relevant first. */
export function buildSessionInsightCards(data: SessionInsightData): SessionInsightCard[] {
  const session = { ...data, spots: groupSpotActions(data.spotActions) };
  const found = CARDS.flatMap(({ id, category, maxRelevance, find }): SessionInsightCard[] => {
    const finding = find(session);
    if (!finding) return [];
    // The order of the spread matters: the empty handIds come before the finding, so that its own
    // replace them, and the capped relevance comes after it, so that the raw one doesn't win.
    return [{ id, category, handIds: [], ...finding, relevance: Math.min(maxRelevance, finding.relevance) }];
  }).sort((a, b) => b.relevance - a.relevance);

  const cards: SessionInsightCard[] = [];
  for (const card of found) {
    // Counted while going from most to least relevant, so the best two of a category stay. A card
    // that is turned away leaves its place to a less relevant one of another category, which is
    // why the overall limit is applied only afterwards.
    const isFull = cards.filter(({ category }) => category === card.category).length === MAX_CARDS_PER_CATEGORY;
    if (!isFull) cards.push(card);
  }
  return cards.slice(0, MAX_SESSION_CARDS);
}

type Session = SessionInsightData & { spots: SpotGroup[] };

/** Of equally relevant cards the first here comes first. */
const CARDS: {
  id: string;
  category: CardCategory;
  /**
   * Scores grow with the amounts and have no upper end of their own. The cap keeps one kind from
   * outranking the rest: a street that won 30 big blinds scores 55 + 90 = 145 but counts as 80.
   */
  maxRelevance: number;
  /**
   * The table is built when the module loads, before the code below it has run. The finders must
   * therefore stay function declarations, which are hoisted; arrow functions in constants further
   * down would not exist yet.
   */
  find: (session: Session) => Finding | null;
}[] = [
  { id: 'biggest_pot', category: 'highlight', maxRelevance: 95, find: biggestPot },
  { id: 'big_swing', category: 'highlight', maxRelevance: 90, find: bigSwing },
  { id: 'spot_concentration', category: 'pattern', maxRelevance: 85, find: spotConcentration },
  { id: 'fold_pressure', category: 'pattern', maxRelevance: 80, find: foldPressure },
  { id: 'street_pnl', category: 'street_trend', maxRelevance: 80, find: streetPnl },
  { id: 'best_worst_position', category: 'result', maxRelevance: 75, find: bestWorstPosition },
  { id: 'aggression_burst', category: 'pattern', maxRelevance: 75, find: aggressionBurst },
  { id: 'pot_family_skew', category: 'result', maxRelevance: 75, find: potFamilySkew },
  { id: 'showdown_rate', category: 'pattern', maxRelevance: 65, find: showdownRate },
  { id: 'sizing_tendency', category: 'pattern', maxRelevance: 65, find: sizingTendency },
  { id: 'stack_depth_skew', category: 'result', maxRelevance: 70, find: stackDepthSkew },
  { id: 'board_texture_skew', category: 'street_trend', maxRelevance: 70, find: boardTextureSkew },
];

const LARGE_POT_BB = 5;

function biggestPot({ handResults }: Session): Finding | null {
  const hand = largest(handResults, ({ heroResultBbX100 }) => heroResultBbX100);
  // Results are stored in hundredths of a big blind. Without hands this is 0, which is below the
  // limit.
  const wonBb = (hand?.heroResultBbX100 ?? 0) / 100;
  if (!hand || wonBb < LARGE_POT_BB) return null;
  return { text: `Biggest win ${placeOf(hand)}`, relevance: 75 + wonBb / 2, handIds: [hand.handId], metric: bb(wonBb) };
}

function bigSwing({ handResults }: Session): Finding | null {
  // Negated, so that the lowest result is the largest. In a session of wins alone this finds the
  // smallest win, whose loss is negative and fails the limit.
  const hand = largest(handResults, ({ heroResultBbX100 }) => -heroResultBbX100);
  const lostBb = -(hand?.heroResultBbX100 ?? 0) / 100;
  if (!hand || lostBb < LARGE_POT_BB) return null;
  return {
    text: `Biggest loss ${placeOf(hand)}`,
    relevance: 70 + lostBb * 2,
    handIds: [hand.handId],
    metric: bb(-lostBb),
  };
}

const placeOf = ({ posLabel, potFamilyLabel }: HandResultRow) => `from ${posLabel} in a ${potFamilyLabel} pot`;

const MIN_SPOT_DECISIONS = 3;
const isPreflop = ({ street }: SpotGroup) => street === 'PREFLOP';
/**
 * Goes by the wording of the display name: a spot renamed without "Facing" would drop out of
 * foldPressure.
 */
const isFacing = ({ displayName }: SpotGroup) => displayName.includes('Facing');

/**
 * FOLD needs no word here, since spotConcentration leaves folds out.
 */
const DONE: Record<string, string> = { BET: 'bet', CALL: 'called', CHECK: 'checked', RAISE: 'raised', JAM: 'jam' };

function spotConcentration({ spots }: Session): Finding | null {
  // Takes single actions that make up at least 75% of the decisions in their spot. Equal shares
  // are decided by the number of decisions: 4 of 4 comes before 3 of 3, and scores 60 + 100 / 5 +
  // 4 = 84.
  const habits = spots
    .filter(spot => spot.totalOpps >= MIN_SPOT_DECISIONS && !(isPreflop(spot) && isFacing(spot)))
    .flatMap(spot => spot.actions.map(action => ({ spot, ...action })))
    .filter(({ label, pct }) => label !== 'FOLD' && pct >= 75)
    .sort((a, b) => b.pct - a.pct || b.spot.totalOpps - a.spot.totalOpps);
  if (!habits[0]) return null;
  const { spot, label, count, pct } = habits[0];
  return {
    text: `${spot.displayName} — you ${DONE[label]} most of the time`,
    relevance: 60 + pct / 5 + spot.totalOpps,
    handIds: spot.handIds,
    ratio: { num: count, den: spot.totalOpps },
  };
}

function foldPressure({ spots }: Session): Finding | null {
  const answers = spots
    .filter(spot => spot.totalOpps >= MIN_SPOT_DECISIONS && isFacing(spot) && !isPreflop(spot))
    .map(spot => {
      // A spot where he never folded has no such action. It must count as 0%, since that is the
      // strongest case of defending.
      const { count, pct } = spot.actions.find(({ label }) => label === 'FOLD') ?? { count: 0, pct: 0 };
      return { ...spot, folds: count, foldPct: pct };
    })
    .filter(({ foldPct }) => foldPct >= 70 || foldPct <= 20);
  // Measures both extremes on one scale: folding 10% counts as 90 and so beats folding 80%.
  const strongest = largest(answers, ({ foldPct }) => Math.max(foldPct, 100 - foldPct));
  if (!strongest) return null;
  const { displayName, totalOpps, folds, foldPct, handIds } = strongest;
  const hasFolded = foldPct >= 70;
  return {
    text: `${hasFolded ? 'Folded to' : 'Defended'} most ${displayName} spots`,
    relevance: 65 + Math.abs(foldPct - 50) / 3,
    handIds,
    ratio: { num: hasFolded ? folds : totalOpps - folds, den: totalOpps },
  };
}

function streetPnl({ streetPnl }: Session): Finding | null {
  // The minimum of 1.5 also rules out a result of 0, so the choice between "earned" and "lost" is
  // clear.
  const streets = streetPnl.filter(({ decisions, netResultBb }) => decisions >= 3 && Math.abs(netResultBb) >= 1.5);
  const street = largest(streets, ({ netResultBb }) => Math.abs(netResultBb));
  if (!street) return null;
  const metric = bb(street.netResultBb);
  const effect = street.netResultBb > 0 ? 'earned' : 'lost';
  return {
    text: `${capitalized(street.street.toLowerCase())} play ${effect} you ${metric.value} BB this session`,
    relevance: 55 + Math.abs(street.netResultBb) * 3,
    metric,
  };
}

function bestWorstPosition({ handResults }: Session): Finding | null {
  const position = mostTelling(
    groupResults(handResults, hand => hand.posLabel),
    3,
    2,
  );
  if (!position) return null;
  return {
    text: `${position.label} was your ${position.netBb >= 0 ? 'best' : 'worst'} position this session`,
    relevance: 50 + Math.abs(position.netBb) * 3,
    ...shownBy(position),
  };
}

function aggressionBurst({ spots }: Session): Finding | null {
  const actions = spots.filter(spot => !isPreflop(spot)).flatMap(spot => spot.actions);
  // Folds, calls and jams are in neither sum. With 7 bets, 3 checks and 9 jams the share is 7 of
  // 10, just enough for "Aggressive".
  const countOf = (...labels: string[]) => sumOf(actions, ({ label, count }) => (labels.includes(label) ? count : 0));
  const checks = countOf('CHECK');
  const bets = countOf('BET', 'RAISE');
  const den = checks + bets;
  if (den < 5) return null;
  const betPct = (bets / den) * 100;
  if (betPct >= 70) {
    const text = 'Aggressive postflop — bet or raised most opportunities';
    return { text, relevance: 55 + betPct / 5, ratio: { num: bets, den } };
  }
  if (betPct > 20) return null;
  const text = 'Passive postflop — checked most betting opportunities';
  return { text, relevance: 55 + (100 - betPct) / 5, ratio: { num: checks, den } };
}

function potFamilySkew({ handResults }: Session): Finding | null {
  const families = groupResults(handResults, hand => hand.potFamilyLabel);
  // The minimum result is 0 because the spread between the families decides below whether the card
  // is worth showing.
  const family = families.length < 2 ? null : mostTelling(families, 2, 0);
  if (!family) return null;
  // Families with a single hand are left out here as in mostTelling. If only one family remains,
  // the spread is 0 and there is no card. With +2 and -4 it is 6, which scores 50 + 18 = 68.
  const results = families.filter(({ hands }) => hands >= 2).map(({ netBb }) => netBb);
  const spreadBb = Math.max(...results) - Math.min(...results);
  if (spreadBb < 3) return null;
  return {
    text: `${family.label} pots were your biggest ${family.netBb >= 0 ? 'winner' : 'loser'} this session`,
    relevance: 50 + spreadBb * 3,
    ...shownBy(family),
  };
}

function showdownRate({ handResults }: Session): Finding | null {
  const den = handResults.length;
  if (den < 8) return null;
  const handIds = handResults.filter(({ sawShowdown }) => sawShowdown).map(({ handId }) => handId);
  const pct = (handIds.length / den) * 100;
  // Both ends of the usual range are included, so exactly 20% or 45% gives no card.
  if (pct >= 20 && pct <= 45) return null;
  return {
    text: pct > 45 ? 'Went to showdown often this session' : 'Rarely went to showdown this session',
    relevance: 45 + Math.abs(pct - 33) / 2,
    handIds,
    ratio: { num: handIds.length, den },
  };
}

function sizingTendency({ spots }: Session): Finding | null {
  const actions = spots.flatMap(spot => spot.actions);
  const bets = sumOf(actions, ({ label, count }) => (label === 'BET' || label === 'RAISE' ? count : 0));
  const overbets = sumOf(spots, spot => spot.overbets);
  if (bets < 4 || overbets < 2) return null;
  // Several spots can belong to the same street, so each street is named once, in the order of the
  // spots.
  const streets = [...new Set(spots.filter(spot => spot.overbets > 0).map(spot => spot.street.toLowerCase()))];
  // With all four streets the list would say nothing, so it is dropped.
  const where = streets.length > 3 ? '' : ` — ${streets.map(street => `on the ${street}`).join(' and ')}`;
  return { text: `You overbetted ${overbets} times this session${where}`, relevance: 45 + overbets * 8 };
}

function stackDepthSkew({ handResults }: Session): Finding | null {
  const depth = mostTelling(groupResults(handResults, depthOf), 3, 3);
  if (!depth) return null;
  return {
    text: `${depth.hands} ${depth.label} hands ${outcomeOf(depth)}`,
    relevance: 50 + Math.abs(depth.netBb) * 2,
    ...shownBy(depth),
  };
}

function depthOf({ effStackBbX10 }: HandResultRow): string {
  // Stacks are in tenths of a big blind: 1200 is 120 big blinds, and 799 is just short of the
  // standard 80.
  if (effStackBbX10 >= 1200) return 'deep-stacked';
  return effStackBbX10 >= 800 ? 'standard-stacked' : 'short-stacked';
}

function boardTextureSkew({ handResults }: Session): Finding | null {
  // Hands without a known texture don't count towards the five flops needed.
  const flops = handResults.filter(({ sawFlop, boardTexture }) => sawFlop && boardTexture);
  const texture =
    flops.length < 5
      ? null
      : mostTelling(
          groupResults(flops, hand => hand.boardTexture!),
          3,
          2,
        );
  if (!texture) return null;
  return {
    text: `${capitalized(texture.label.toLowerCase())} boards ${outcomeOf(texture)} (${texture.hands} hands)`,
    relevance: 48 + Math.abs(texture.netBb) * 3,
    ...shownBy(texture),
  };
}

/** The group that won or lost most, with enough hands and enough at stake to be worth a word. */
function mostTelling(groups: ResultGroup[], minHands: number, minNetBb: number): ResultGroup | null {
  // The check against 0 matters where minNetBb is 0, as for pot families: a group that broke even
  // is neither winner nor loser.
  const telling = groups.filter(({ hands, netBb }) => hands >= minHands && netBb !== 0 && Math.abs(netBb) >= minNetBb);
  return largest(telling, ({ netBb }) => Math.abs(netBb));
}

const outcomeOf = ({ netBb }: ResultGroup) => (netBb >= 0 ? 'were profitable' : 'went poorly');
const shownBy = ({ handIds, netBb }: ResultGroup) => ({ handIds, metric: bb(netBb) });
/**
 * The sign is part of the text, as in "+5.0" or "-12.5", and streetPnl puts the same text into its
 * sentence.
 */
const bb = (value: number) => ({ value: signed(value), label: 'BB' as const });

/** If two items are equally large, the first one. */
function largest<Item>(items: Item[], sizeOf: (item: Item) => number): Item | null {
  // Stays null for an empty list, which the callers take as no finding. The comparison below is
  // strict, so a later item of equal size doesn't replace the first. Items must be objects, since
  // a falsy item would pass for none.
  let best: Item | null = null;
  for (const item of items) if (!best || sizeOf(item) > sizeOf(best)) best = item;
  return best;
}
