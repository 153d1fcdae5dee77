/*
 * Turns a decision snapshot into the words and numbers that the analysis cards show. Each exported
 * view takes the whole snapshot, picks out its own part and returns null when that part is
 * missing, so a card can tell "nothing to say" from a real zero. Wordings come from ordered tables
 * or chains of thresholds in which the first match wins, so the order of entries matters. The
 * views keep no state and don't call each other; they share small helpers for the street, the
 * board's wetness and the lead between the ranges.
 */
import { decisionStreetKey, isFacingBet, snapshotEquityPercent } from '../../../study/decisionFacts';
import type { DecisionRange, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { cardFace } from '../../table';
import { isWet } from '../decision/blockers.view';
import { rangeAdvantageOf, rangeEdgeOf } from '../decision/equity.view';
import { tenths, whole } from '../decision/figures';
import { madeHandLabel } from '../decision/handFeatureLabel';
import { betsOften } from '../decision/situation.view';
import { heroHandClassLabel, requiredEquityPercent } from './snapshotFacts';

/** What each card says about a decision. Null where the decision doesn't know. */
type Snapshot = DecisionSnapshot | null | undefined;

/**
 * Compares hero's range with villain's. Either the advantage or hero's range is enough to get a
 * view; villain's range alone is not.
 */
export function rangeFitView(snapshot: Snapshot) {
  const { rangeAdvantage, heroRange, villainRange } = snapshot?.solver ?? {};
  if (!rangeAdvantage && !heroRange) return null;
  const { heroEquity, villainEquity } = rangeAdvantageOf(rangeAdvantage) ?? {};
  const hasEquities = heroEquity !== undefined && villainEquity !== undefined;
  // The lead is in percentage points. With both equities known it is their difference, such as 55
  // - 45 = 10; otherwise the lead given by the solver is used, and 0 if there is none.
  const edge = hasEquities ? heroEquity - villainEquity : (rangeEdgeOf(rangeAdvantage) ?? 0);
  const rows = comparedRanges(heroRange, villainRange);
  // The rows are sorted by combined share, so the first one a side leads is the weightiest, not
  // the one with the widest gap.
  const heroHasMore = rows.find(({ hero, villain }) => hero > villain);
  const villainHasMore = rows.find(({ hero, villain }) => villain > hero);
  // `largest` is the greatest share in any row, a measure for scaling the others. It is at least
  // 1, so it is never zero even when there are no rows.
  return {
    headline:
      edge > 5
        ? `Your range connects better here${betsOften(snapshot?.solver, snapshot) ? ' — leverage with wider aggression' : ''}`
        : edge < -5
          ? "Villain's range fits this board better — selectivity is key"
          : 'Neither range has a clear structural edge',
    handClass: heroHandClassLabel(snapshot),
    equities: hasEquities ? { hero: heroEquity, villain: villainEquity } : null,
    rows,
    largest: Math.max(1, ...rows.flatMap(({ hero, villain }) => [hero, villain])),
    footnote: [
      heroHasMore && `Hero has more ${heroHasMore.label.toLowerCase()}`,
      villainHasMore && `Villain has more ${villainHasMore.label.toLowerCase()}`,
    ]
      .filter(Boolean)
      .join(' · '),
  };
}

/** The five made hands that both ranges hold most, with each one's share. */
function comparedRanges(heroRange?: DecisionRange | null, villainRange?: DecisionRange | null) {
  // A label held by only one side still gets a row, with 0 for the other. The set keeps a label
  // that both hold from appearing twice.
  const [hero, villain] = [sharesOf(heroRange), sharesOf(villainRange)];
  return [...new Set([...hero.keys(), ...villain.keys()])]
    .map(label => ({ label, hero: hero.get(label) ?? 0, villain: villain.get(label) ?? 0 }))
    .sort((a, b) => b.hero + b.villain - a.hero - a.villain)
    .slice(0, 5);
}

/**
 * Several categories can share one label, so their shares are added up: two entries of 10 and 5
 * make 15. A missing range gives an empty map, and a category without a share counts as 0.
 */
function sharesOf(range: DecisionRange | null | undefined): Map<string, number> {
  const shares = new Map<string, number>();
  for (const { archetype, percentOfRange = 0 } of range?.categories ?? []) {
    if (!archetype) continue;
    const label = madeHandLabel(archetype);
    shares.set(label, (shares.get(label) ?? 0) + percentOfRange);
  }
  return shares;
}

/**
 * Ordered from high to low, since the first entry that the equity reaches is taken. 55 is still a
 * slight edge, 54.9 a coin flip. The last entry has no lower limit, so the search finds a band for
 * even the lowest equity.
 */
const BANDS = [
  { from: 70, band: 'dominant position' },
  { from: 55, band: 'slight edge' },
  { from: 45, band: 'coin flip' },
  { from: 35, band: 'underdog' },
  { from: Number.NEGATIVE_INFINITY, band: 'significant disadvantage' },
];

export function equityHeadline(snapshot: Snapshot): string | null {
  const equity = snapshotEquityPercent(snapshot);
  // Compared with null because an equity of 0 is a real answer and must still get a headline.
  if (equity === null) return null;
  const { band } = BANDS.find(({ from }) => equity >= from)!;
  const hand = heroHandClassLabel(snapshot);
  return `You're in a ${band} with ${whole(equity)}% equity${hand ? ` holding ${hand}` : ''}`;
}

/**
 * Upper limits in percent of the pot, inclusive and ascending: 35 is small, 36 half pot. The open
 * end catches every larger bet.
 */
const SIZES = [
  { upTo: 35, word: 'Small' },
  { upTo: 55, word: 'Half pot' },
  { upTo: 80, word: 'Two-thirds' },
  { upTo: 110, word: 'Pot-sized' },
  { upTo: Number.POSITIVE_INFINITY, word: 'Overbet' },
];

/**
 * Sets hero's equity against the price of a call. The parts stand on their own: without an equity
 * or a price the comparison is null, yet the bet, ratio and defence can still be shown.
 */
export function potOddsCardView(snapshot: Snapshot) {
  const potOdds = snapshot?.snapshotInput?.potOdds;
  if (!potOdds) return null;
  const equity = snapshotEquityPercent(snapshot);
  // A required equity of 0 is treated as unknown, so it never leads to a comparison with a price
  // of nothing.
  const required = requiredEquityPercent(potOdds) || null;
  const ratio = potOdds.potOddsRatio || potOdds.pot_odds_ratio || null;
  const bet = potOdds.betAmountBB ?? potOdds.bet_amount_bb;
  const pot = potOdds.potBB ?? potOdds.pot_bb;
  const { isFacingRaise, raiseToBB: raiseTo, mdf_if_heads_up: defence } = potOdds;
  const isCompared = equity !== null && required !== null;
  const hasBet = bet !== undefined && pot !== undefined;
  // The pot here already holds the bet, so the bet is taken off to get the pot it was made into: 9
  // - 3 = 6.
  const before = potOdds.potBeforeBetBB ?? (hasBet ? pot - bet : 0);
  // 3 into 6 is 50%, which reads as half pot. A given percentage goes first, and a pot of 0 or
  // less before the bet leaves the size without a word instead of dividing by it.
  const betPct = potOdds.betPctOfPot ?? (hasBet && before > 0 ? (bet / before) * 100 : null);
  const call = isFacingRaise && raiseTo ? `raise to ${tenths(raiseTo)}bb, call ` : '';
  return {
    headline: isCompared
      ? priceHeadline(equity - required)
      : ratio
        ? `Pot odds at ${ratio}`
        : 'Pot odds for this decision',
    comparison: isCompared ? { equity, required, surplus: equity - required } : null,
    bet: hasBet
      ? [
          betPct !== null && SIZES.find(({ upTo }) => betPct <= upTo)!.word,
          `${call}${tenths(bet)}bb to win ${tenths(pot)}bb`,
        ]
          .filter(Boolean)
          .join(' · ')
      : null,
    ratio,
    defence: defence === undefined ? null : `${whole(defence * 100)}%`,
  };
}

/**
 * The surplus is equity minus price in percentage points. The limits are strict, so 15 is still
 * "profitable", and an exact break-even of 0 already counts as slightly short.
 */
function priceHeadline(surplus: number): string {
  if (surplus > 15) return `Clear call — you have ${whole(surplus)}% more equity than needed`;
  if (surplus > 5) return 'Profitable call — equity comfortably exceeds the price';
  if (surplus > 0) return 'Marginal call — equity barely covers the price. Implied odds matter here';
  if (surplus > -5) return 'Slightly short on equity — but draws or implied odds could compensate';
  return 'Equity falls well short — need a strong reason beyond raw math to continue';
}

/**
 * Where the wetness scale points for each texture. Any other wording, or none, lands in the middle
 * at 50.
 */
const WETNESS_PCT: ReadonlyMap<string, number> = new Map([
  ['Dry', 15],
  ['Semi-Wet', 40],
  ['Wet', 70],
  ['Very Wet', 95],
]);

export function boardView(snapshot: Snapshot) {
  const board = snapshot?.solver?.boardAnalysis;
  if (!snapshot || !board) return null;
  // No cards are to come on the river, so draws drop out of the tags, a possible flush is worded
  // as made, and the advice takes another path.
  const isRiver = decisionStreetKey(snapshot) === 'RIVER';
  const flush = isRiver
    ? 'Flush possible'
    : board.flushSuit
      ? `${suitSign(board.flushSuit)} flush draws`
      : 'Flush draws';
  // Wetness decides the character before the wording "Dry" is looked at; whatever is neither
  // becomes transitional. The tags are strings or failed conditions, and the filter keeps the
  // strings in this order.
  return {
    character: isWet(board) ? 'Dynamic' : board.wetness === 'Dry' ? 'Static' : 'Transitional',
    isWet: isWet(board),
    wetnessPct: WETNESS_PCT.get(board.wetness ?? '') ?? 50,
    tags: [
      board.isPaired && (board.isTrips ? 'Trips board' : 'Paired'),
      board.flushPossible && flush,
      !isRiver && board.straightPossible && 'Straight draws',
      !isRiver && board.broadwayPotential && 'Broadway',
      !isRiver && board.wheelPotential && 'Wheel',
    ].filter(tag => typeof tag === 'string'),
    advice: boardAdvice(snapshot, isRiver),
    connectedness: board.connectedness || null,
  };
}

/** The service names a suit by its letter. */
const suitSign = (suit: string) => (/^[cdhs]$/.test(suit) ? cardFace(`A${suit}`).symbol : suit);

/**
 * The checks go from the strongest fact to the weakest: river first, then a wet board, then any
 * texture that isn't dry. The range edge therefore matters only on dry boards before the river,
 * and only beyond 5 points either way.
 */
function boardAdvice(snapshot: DecisionSnapshot, isRiver: boolean): string {
  const board = snapshot.solver?.boardAnalysis;
  const edge = rangeEdgeOf(snapshot.solver?.rangeAdvantage) ?? 0;
  const isFacing = isFacingBet(snapshot);
  if (isRiver) {
    return board?.isPaired
      ? `Paired board — full houses are live. ${isFacing ? 'Beware of large bets' : 'Size up for value or check marginal hands'}`
      : 'All draws resolved — focus on value vs bluff ratios';
  }
  if (isWet(board)) {
    return isFacing
      ? 'Wet board favors the aggressor — they can barrel draws. Consider your equity realization'
      : 'Many draws alive — bet for protection with strong hands, check-call with draws';
  }
  if (board?.wetness !== 'Dry') return 'Moderate texture — balance between protection and pot control';
  if (edge > 5)
    return `Static + range advantage — ${isFacing ? 'you can defend wide' : 'ideal for c-betting at high frequency'}`;
  if (edge < -5) return `Static board but villain has the range edge — ${isFacing ? 'fold' : 'check'} more often`;
  return 'Few draws — ranges are stable. Play straightforward with value hands';
}

type SprFacts = { callsOrFolds: boolean; isWet: boolean; isFlop: boolean };

/**
 * Ascending by stack-to-pot ratio, with the limit itself belonging to the next band: 1.5 is
 * shallow, 8 is deep. The first entry above the ratio is taken, so a new band must be put in its
 * place by size.
 */
const SPR_BANDS: { below: number; band: string; color: string; strategy: (facts: SprFacts) => string }[] = [
  {
    below: 1.5,
    band: 'Committed',
    color: '#E74C3C',
    strategy: () => 'You are pot-committed. Get all-in with any reasonable holding — folding is a significant mistake',
  },
  {
    below: 3,
    band: 'Shallow',
    color: '#EE7B30',
    strategy: ({ callsOrFolds }) =>
      callsOrFolds
        ? 'A single raise commits stacks. Call only with hands strong enough to go all-in'
        : 'One bet puts opponent to a decision for their stack. Shove strong hands, check-fold weak ones',
  },
  {
    below: 5,
    band: 'Short',
    color: '#F39C12',
    strategy: facts =>
      facts.isWet
        ? 'Short stacks on a wet board — bet bigger for protection, deny cheap draws'
        : 'Moderate depth — 2 bets to commit. Plan your streets carefully',
  },
  {
    below: 8,
    band: 'Medium',
    color: '#A7A9AC',
    strategy: ({ isFlop }) =>
      isFlop
        ? 'Room for 3 streets of betting. Build the pot with strong hands across multiple streets'
        : 'Still room to maneuver — thin value and bluffs both viable',
  },
  {
    below: Number.POSITIVE_INFINITY,
    band: 'Deep',
    color: '#4bde80',
    strategy: () =>
      'Deep stacks amplify positional advantage and implied odds. Play more speculative hands in position, tighten OOP',
  },
];
/**
 * Counts the current street too. A street not listed here, such as the river, counts as one.
 */
const STREETS_LEFT: Partial<Record<string, number>> = { FLOP: 3, TURN: 2 };
/** Where the scale of the card ends. */
const SPR_SCALE = 12;

export function sprView(snapshot: Snapshot) {
  const { decisionContext, stack_bb, pot_bb } = snapshot?.snapshotInput ?? {};
  // The decision's own context goes before the general figures of the snapshot, for the stack and
  // the pot alike.
  const stack = decisionContext?.hero_stack_bb ?? stack_bb;
  const pot = decisionContext?.pot_bb ?? pot_bb;
  // A stack or pot of 0 ends here as well, so the divisions below have a pot to divide by.
  if (!snapshot || !stack || !pot) return null;
  // A ratio recorded at the start of the street picks the band and the pointer, while the amounts
  // shown and the plan use the stack and pot read above.
  const spr = decisionContext?.spr_at_street_start ?? stack / pot;
  const street = decisionStreetKey(snapshot);
  const { band, color, strategy } = SPR_BANDS.find(({ below }) => spr < below)!;
  const streetsLeft = STREETS_LEFT[street] ?? 1;
  // An even split of the stack: 15bb on the flop is 15 / 3 = 5bb a street, or 50% of a 10bb pot.
  const average = stack / streetsLeft;
  // The pointer stops at the end of the scale: a ratio of 6 stands at 50%, and 12 or more at 100%.
  // A plan needs a further street and a stack that isn't committed yet.
  return {
    spr: tenths(spr),
    band,
    color,
    stacks: `${whole(stack)}bb / ${whole(pot)}bb`,
    pointerPct: Math.min(spr / SPR_SCALE, 1) * 100,
    strategy: strategy({
      callsOrFolds: isFacingBet(snapshot),
      isWet: isWet(snapshot.solver?.boardAnalysis),
      isFlop: street === 'FLOP',
    }),
    plan:
      streetsLeft > 1 && spr >= 1.5
        ? { streetsLeft, average: `${tenths(average)}bb (${whole((average / pot) * 100)}% pot)` }
        : null,
  };
}
