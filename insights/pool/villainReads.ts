/*
 * Turns the pool's table of spots into advice on one opponent: whether to attack him there, hold
 * back or bet for value, with the words and examples to show for it. `buildVillainReads` indexes
 * his samples once and passes the matching ones for each row to `buildPoolRead`. There `knownOf`
 * settles his rate, from which the verdict, the texts and the fold by size follow. Without a rate
 * the same function describes the pool, and `buildVillainReads` drops such rows before it ranks
 * and cuts the list. Folds are shares from 0 to 1.
 */
import type { Counterplays } from '../opponents/counterplay';
import type { PatternsContext, ShowdownByLine } from '../patternsContext';
import { exampleHandsFor, exampleSpot, laterCards, syntheticBoard } from './exampleSpots';
import {
  type FoldSample,
  hotspotLineKey,
  indexLinesByKey,
  indexSizesByFacing,
  indexSpotsByFacing,
} from './foldSamples';
import { type Facing, POOL_HOTSPOTS, type PoolHotspot } from './hotspots';
import { heroRoleOf, lineStoryOf, playerLineOf, pressureFamily } from './lineStories';
import {
  type BoardScope,
  domainOf,
  type FlopTexture,
  foldByHighCard,
  foldBySize,
  inThousands,
  type PoolRead,
  pctLabel,
  type ReadBreakdown,
  type ReadConfidence,
  type ReadType,
  SIZE_TOKENS,
  signedWhole,
} from './poolRead';
import { RUNOUT_LABELS } from './readWords';

const MOST_READS = 10;

type AnswersKnown = Pick<PatternsContext, 'spots' | 'sizeSlices' | 'lineData' | 'showdownByLine'>;

/**
 * Where an opponent folds like the pool, or unlike it. What pays most and is known best comes first. Whom one shouldn't bluff is bluffed
 * only where he has folded often enough himself, whatever others fold.
 */
export function buildVillainReads(
  { spots, sizeSlices, lineData, showdownByLine }: AnswersKnown,
  counterplays: Counterplays,
  limit = MOST_READS,
): PoolRead[] {
  const byFacing = indexSpotsByFacing(spots);
  const byLine = indexLinesByKey(lineData.lines);
  const bySize = indexSizesByFacing(sizeSlices);
  // The whole table is read before anything is dropped, so `index` is the row's place in
  // `POOL_HOTSPOTS` and keeps the ids distinct. The bluff filter looks at `ownFold`, his raw
  // share, and not at `rate`, which the pool has already pulled on.
  return POOL_HOTSPOTS.map((row, index) => {
    const kind = `${row.street}|${row.facing}`;
    // A size without a sample stays in the list as undefined. `ownSizes` finds a sample by its
    // place in `SIZE_TOKENS`, so leaving gaps out would give him the figures of another size.
    const samples = {
      facing: byFacing.get(kind),
      line: byLine.get(hotspotLineKey(row)),
      sizes: SIZE_TOKENS.map(size => bySize.get(`${kind}|${size}`)),
    };
    return buildPoolRead(row, index, samples, showdownByLine);
  })
    .filter(read => read.hasVillain)
    .filter(({ type, ownFold, breakeven }) => type === 'value' || counterplays.has('bluff') || ownFold >= breakeven)
    .toSorted((a, b) => scoreOf(b) - scoreOf(a))
    .slice(0, limit);
}

/**
 * The money in the spot, plus how far he strays from the pool in either direction, weighted by the
 * logarithm of his decisions. With 100 decisions, a pool at 0.6, break-even at 0.5 and his rate at
 * 0.5 this is 2 × (0.1 + 0.12) = 0.44; with 1,000 decisions it is 0.66. The floor of 10 keeps the
 * weight at 1 or more, where 0 decisions would give minus infinity.
 */
const scoreOf = ({ villainN, pool, breakeven, rate }: PoolRead) =>
  Math.log10(Math.max(villainN, 10)) * (Math.max(0, pool - breakeven) + 1.2 * Math.abs(rate - pool));

/** His answers to bets of this kind in any line, those at the end of exactly this one, and those to each size. */
type Samples = { facing?: FoldSample; line?: FoldSample; sizes?: (FoldSample | undefined)[] };

/** What a row says about one opponent. Without enough of his own decisions it says what the pool does. */
export function buildPoolRead(row: PoolHotspot, index: number, samples: Samples, showdowns: ShowdownByLine): PoolRead {
  const { pot_type: potType, street, facing, break_even: breakeven, fold: pool, scopes, n } = row;
  const known = knownOf(row, samples);
  const role = heroRoleOf(row);
  const pos = role === 'aggressor' ? 'ip' : 'oop';
  // Without a rate of his own the row's `card_type` decides, and 'restraint' can't come up.
  const type = known ? readVerdict(row, known.rate) : row.card_type === 'get_paid' ? 'value' : 'attack';
  const { title, story } = lineStoryOf(row);
  const board = salientBoardOf(row);
  const flop = syntheticBoard(board.high, board.texture, n);
  // The fallback to the pool is for the figures. `verdictTexts` gets `known?.rate` instead, since
  // it must tell an unknown rate from one that equals the pool's.
  const rate = known?.rate ?? pool;
  // A line sample of 20 to 29 decisions makes `hasVillain` true and still has the confidence
  // 'pool', because the two thresholds differ.
  const confidence = known ? confidenceOfSample(known.n) : 'pool';
  return {
    id: [potType, row.line_key, street, facing, index].join('|'),
    type,
    potType,
    street,
    facing,
    role,
    pos,
    playerLine: playerLineOf(row),
    sizeToken: row.size,
    family: row.pressure_family,
    short: pressureFamily(row.pressure_family).label,
    pattern: title,
    situation: story,
    pool,
    breakeven,
    rate,
    ownFold: known?.fold ?? pool,
    domain: domainOf(rate, pool, breakeven),
    hasVillain: known !== null,
    villainN: known?.n ?? 0,
    grainLabel: known?.grainLabel ?? '',
    confidence,
    tier: CONFIDENCE_TIERS[confidence],
    ...verdictTexts(row, type, known?.rate),
    evidence: known
      ? `${inThousands(n)} pool spots · ${known.n.toLocaleString()} on this player.`
      : `${inThousands(n)} pool spots across the population.`,
    n,
    poolN: inThousands(n),
    size: foldBySize(row.sizes),
    ownSize: known ? foldBySize(ownSizes(row, known.rate, samples.sizes)) : undefined,
    texture: foldByHighCard(scopes.board?.map(({ val, fold }) => ({ value: val, fold }))),
    breakdown: breakdownOf(row),
    board,
    exampleSpot: exampleSpot({ potType, street, role, pos }, laterCards(flop, street, board.runout)),
    examples: exampleHandsFor(showdowns, street, type),
  };
}

/**
 * The prior counts as much as 60 decisions of his own: at 60 the two weigh the same, and beyond
 * that his own play prevails.
 */
const POOL_PRIOR_WEIGHT = 60;
const LINE_GRAIN_MIN = 20;
const FACING_GRAIN_MIN = 30;
const CONFIRMED_MIN = 150;

const FACING_FOLD_LABELS: Record<Facing, string> = {
  vs_cbet: 'folds to c-bets',
  vs_barrel_turn: 'folds to turn barrels',
  vs_barrel_river: 'folds to river bets',
  vs_donk: 'folds to leads',
  vs_checkraise: 'folds to check-raises',
};

/** His own rate, from the narrowest sample that is large enough. Null when none is. */
function knownOf({ fold: pool, facing }: PoolHotspot, samples: Samples) {
  // What he folds on this line is drawn towards what he folds to such bets, and that towards the pool.
  const ofFacing = samples.facing ? shrinkTowardPool(samples.facing, pool) : pool;
  // The exact line goes first, and needs fewer decisions than the wider kind of bet. Even a facing
  // sample too small to stand alone has already moved `ofFacing`, and so has a say here.
  if (samples.line && samples.line.n >= LINE_GRAIN_MIN) {
    // With a pool at 0.5 and 0.7 over 60 decisions against such bets, `ofFacing` is (42 + 30) /
    // 120 = 0.6. A line sample of 0.9 over 20 then gives (18 + 36) / 80 = 0.675.
    const rate = shrinkTowardPool(samples.line, ofFacing);
    // The spread keeps the raw `fold` and `n` beside the drawn-in `rate`; `ownFold` and the
    // confidence rest on those two.
    return { ...samples.line, rate, grainLabel: `this exact line · ${samples.line.n}` };
  }
  if (!samples.facing || samples.facing.n < FACING_GRAIN_MIN) return null;
  return { ...samples.facing, rate: ofFacing, grainLabel: `${FACING_FOLD_LABELS[facing]} · ${samples.facing.n}` };
}

/** What he folds to other sizes is drawn towards what he folds on this line. */
const ownSizes = (row: PoolHotspot, rate: number, sizes: Samples['sizes'] = []) =>
  SIZE_TOKENS.flatMap((size, place) => {
    const sample = sizes[place];
    // The row's own size takes the line's rate whatever its sample says, so that the chart agrees
    // with the text about this bet.
    if (size === row.size) return { size, fold: rate };
    // The empty list makes `flatMap` leave the size out, so a thin sample shows no bar instead of
    // a guess.
    return sample && sample.n >= FACING_GRAIN_MIN ? { size, fold: shrinkTowardPool(sample, rate) } : [];
  });

/**
 * A mean weighted by decisions. The constant in the divisor keeps it above zero, and the result
 * lies between his own share and the prior.
 */
const shrinkTowardPool = ({ fold, n }: FoldSample, prior: number) =>
  (fold * n + prior * POOL_PRIOR_WEIGHT) / (n + POOL_PRIOR_WEIGHT);

const NEAR = 0.05;
/** So that 0.55 is near 0.6 although their difference is a little more than 0.05 in binary. */
const ROUNDING = 1e-9;

/** Where the pool folds too little for a bluff, only who folds more than it needs is attacked. */
function readVerdict({ fold: pool, break_even, card_type }: PoolHotspot, rate: number): ReadType {
  // In a get-paid spot he must fold strictly more than break-even to be attacked; at exactly
  // break-even it stays 'value'.
  if (card_type === 'get_paid') return rate > break_even ? 'attack' : 'value';
  if (rate - pool >= -NEAR - ROUNDING) return 'attack';
  // With a pool at 0.7 and break-even at 0.5, a rate of 0.65 or more has already left as 'attack'.
  // Here 0.6 becomes 'restraint' and 0.55 'value', as up to five points over break-even count as
  // too little to bluff for.
  return rate <= break_even + NEAR ? 'value' : 'restraint';
}

const confidenceOfSample = (n: number): ReadConfidence =>
  n >= CONFIRMED_MIN ? 'confirmed' : n >= FACING_GRAIN_MIN ? 'light' : 'pool';

const CONFIDENCE_TIERS = { confirmed: 'trust', light: 'badge', pool: 'hide' } as const;

/** `rate` is the opponent's own, if it is known. */
function verdictTexts(row: PoolHotspot, type: ReadType, rate?: number): Pick<PoolRead, 'read' | 'adjustment'> {
  const { fold, break_even, size_label: size, card_type, pressure_family } = row;
  const [pool, needed, his] = [fold, break_even, rate ?? fold].map(pctLabel);
  const edge = signedWhole((fold - break_even) * 100);
  const advice = pressureFamily(pressure_family).advice;
  // The same bound as in `readVerdict`, rounding included. The two must change together, or a text
  // could contradict its verdict.
  const isNearPool = rate === undefined || rate - fold >= -NEAR - ROUNDING;

  // Outside get-paid rows, 'value' requires a rate clearly below the pool's, so those rows don't
  // enter here.
  if (type === 'value' && isNearPool) {
    return {
      read: `The pool only folds ${pool} to ${size} here — ${Math.round((break_even - fold) * 100)} pts UNDER the ${needed} you need. They do not fold enough, so bluffing loses. This is a get-paid spot.`,
      adjustment: 'Value-bet big and stop bluffing here — they call far too light for a bluff to profit.',
    };
  }
  if (type === 'value') {
    // An unknown rate counts as near the pool and has returned above, which is what allows the
    // `!`. The first wording is for a rate within five points over break-even.
    const why =
      rate! > break_even
        ? `hardly more than the ${needed} you need`
        : 'calling wider than he should. Bluffing just pays him off';
    return {
      read: `The pool folds ${pool} to ${size} here, but this player does not — about ${his}, ${why}.`,
      adjustment: 'Stop bluffing this line against him. Value-bet thinner instead — he calls down light.',
    };
  }
  if (type === 'restraint') {
    return {
      read: `The pool folds ${pool} here, but this player folds less (about ${his}). The edge is real but thinner against him.`,
      adjustment: 'Keep pressuring, but bluff more selectively — lean on hands with real equity, not pure air.',
    };
  }
  // An attack in a get-paid row implies a known rate above break-even. In other rows this text
  // needs him to fold over five points more than the pool; what is left for the last text lies
  // within five points on either side.
  if (card_type === 'get_paid' || (rate !== undefined && rate - fold > NEAR + ROUNDING)) {
    return {
      read: `The pool only folds ${pool} to ${size} here, but this player folds about ${his}, past the ${needed} you need. Fire it.`,
      adjustment: 'Apply pressure here; he over-folds this line.',
    };
  }
  if (rate === undefined) {
    return {
      read: `The pool folds ${pool} to ${size}, past the ${needed} break-even (${edge} pts of edge). This is the population tendency for this line.`,
      adjustment: advice ?? 'Apply pressure here; the pool over-folds this line.',
    };
  }
  return {
    read: `The pool folds ${pool} to ${size} (${edge} over break-even), and this player is right in line (about ${his}). Fire it.`,
    adjustment: advice ?? 'Apply pressure here; he over-folds this line.',
  };
}

const SUITS_KNOWN = new Set<string>(['two_tone', 'rainbow', 'monotone']);

/** Where the pool folds most. Each list has that first. */
function salientBoardOf({
  scopes,
}: PoolHotspot): BoardScope & { high: string; texture: FlopTexture; runout: string | null } {
  const [paired, suit] = [scopes.paired?.[0], scopes.suit?.[0]];
  // A paired board has to beat the leading suit pattern outright; on a tie the suit pattern is
  // taken. A missing suit list counts as 0. Suit values that aren't in `SUITS_KNOWN` become
  // 'two_tone', so the cast lets no foreign string through.
  const isPaired = paired?.val === 'paired' && paired.fold > (suit?.fold ?? 0);
  return {
    high: scopes.board?.[0]?.val ?? 'A_or_K_high',
    texture: isPaired ? 'paired' : suit && SUITS_KNOWN.has(suit.val) ? (suit.val as FlopTexture) : 'two_tone',
    runout: scopes.runout?.[0]?.val ?? null,
  };
}

const MOST_SLICES = 3;

/**
 * A list that is missing or empty gives no section at all. The first slice is marked as the peak
 * without comparing, which relies on the order of the lists.
 */
const breakdownOf = ({ scopes }: PoolHotspot): ReadBreakdown[] =>
  [
    { kind: 'Runout', slices: scopes.runout, labelOf: (runout: string) => RUNOUT_LABELS.get(runout) ?? runout },
    { kind: 'Role', slices: scopes.matchup, labelOf: (seats: string) => seats.replace('v', ' v ') },
  ].flatMap(({ kind, slices, labelOf }) => {
    const vals = slices?.slice(0, MOST_SLICES).map(({ val, fold }, place) => ({
      label: labelOf(val),
      fold,
      raw: val,
      peak: place === 0,
    }));
    return vals?.length ? [{ kind, vals }] : [];
  });
