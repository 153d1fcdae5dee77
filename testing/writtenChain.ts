/*
 * Builds random step chains, and the context to read them in, as input for tests. The street, the
 * seat and the action mix are drawn first, and the labels of that mix are handed to the writers of
 * facts and figures, so that both speak of the same actions. A common builder then wraps the facts
 * as steps and fills in the rest; it can also be called alone with facts made by hand. The random
 * source is passed down through the writers, so adding or moving a draw shifts the draws after it.
 */
import { FULL_DECK } from '../poker/cards';
import { isUnmade } from '../reads/phrases/handNames';
import type { ReadContext } from '../reads/readDecision';
import type { LadderRung, LineFilterClass } from '../readWorker/ranges/line/lineFilter';
import { type HandFigures, type RangePart, SIDES } from '../readWorker/record/handFigures';
import type { StepFacts, StepType } from '../readWorker/steps/evidenceStep';
import type { ChainCandidate, StepChain } from '../readWorker/steps/stepChain';
import type { TraceSummary } from '../readWorker/steps/traceSummary';
import { type StudyStreet, streetOfBoard } from '../study/solves';
import type { Random } from './hands/random';

/**
 * Boards are cut from the front of this list. No hand in COMBOS holds one of these cards, and a
 * new entry in either list has to keep it so.
 */
const CARDS = ['Ks', '8s', '3d', '4c', '9h'];
const COMBOS = ['AhKh', '7c7d', 'QsJs', 'AcTd', '8h8c', '6c5c', '9s9c', 'KdQc'];
const FAMILIES = [
  'set',
  'top_pair',
  'second_pair+gutshot',
  'overpair',
  'pocket_pair_between_board_ranks',
  'ace_high',
  'queen_high+nut_flush_draw',
  'jack_high+gutshot',
  'board_pair',
  'two_board_ranks_paired',
];
/**
 * A plus sign marks a family that has a draw besides its made part. STANDING picks from these only
 * before the river, as no draw is left once the board is complete.
 */
const DRAWING = FAMILIES.filter(family => family.includes('+'));
const MADE = FAMILIES.filter(family => !family.includes('+'));
const UNMADE = FAMILIES.filter(isUnmade);
const TIERS = ['strong', 'pair', 'draw', 'air'] as const;

type ChainParts = Partial<Pick<StepChain, 'board' | 'node' | 'combo' | 'decision'>> & {
  /** How often each action is played, the most played first: { X: 0.7, 'B 36': 0.3 }. Or with values. */
  mix: StepChain['policy']['mix'] | Record<string, number>;
  /**
   * Each key given here becomes one fired candidate. A type that is left out gives no candidate at
   * all, not an unfired one.
   */
  facts: Partial<StepFacts>;
  /** What is true of the hand. By default nothing is known. */
  figures?: Partial<HandFigures>;
  reasons?: StepChain['readiness']['reasons'];
  /** Whether the chain shows a step. */
  isShown?: () => boolean;
};

/** A chain of these facts. By default somebody who acts first on a flop. */
export function chainWith({
  mix,
  facts,
  figures,
  reasons = [],
  isShown = () => true,
  ...place
}: ChainParts): StepChain {
  // isShown is called once for each fact, so a random one decides for every step separately. A
  // fact that is not shown still counts as fired and stays in all_candidates.
  const fired = Object.entries(facts).map(([type, fact]) => ({
    type: type as StepType,
    fired: true,
    selected: isShown(),
    salience: 0.5,
    suppression_reason: null,
    bind: { fixture: 'serving', record: '', paths: [] },
    fact,
    prose: `The top_pair is in the top (90.5% percentile) — told by ${type}.`,
  })) as unknown as Extract<ChainCandidate, { fired: true }>[];
  // Nothing is sorted or checked here. A record such as { X: 0.7, 'B 36': 0.3 } becomes two
  // entries in that order, each with an ev of 0, while a list is taken as it stands. The given
  // place comes after the defaults and so replaces them. At most the first five shown facts become
  // steps, in the order of their keys.
  return {
    record: '',
    board: 'Ks8s3d',
    node: 'root',
    combo: '7c7d',
    decision: '',
    ...place,
    policy: {
      mix: Array.isArray(mix) ? mix : Object.entries(mix).map(([label, freq]) => ({ label, freq, ev: 0 })),
      aggregate: {},
      ev_gap_top2: null,
    },
    figures: { pot: 55, place: null, range: null, strong: 0, bets: [], check: null, ...figures },
    readiness: {
      has_action_consequence: true,
      has_alternative_contrast: true,
      trace_quality: { chosen: 'detailed', alternative: 'detailed' },
      reasons,
      verdict: 'explanation_ready',
    },
    steps: fired.filter(({ selected }) => selected).slice(0, 5),
    tags: { strategy_source: 'direct_combo' },
    all_candidates: fired,
  };
}

/** `behind` is what the rest of it is. */
export const partOf = (share: number, equity: number, ahead = equity, even = 0): RangePart => ({
  share,
  equity,
  ahead,
  even,
  families: {},
});

/** A chain as the worker could write it, with figures that no solve needs to have. Every reason for a text comes up at times. */
export function writeChain(random: Random): { chain: StepChain; context: ReadContext } {
  const board = CARDS.slice(0, random.between(3, 5));
  const street = streetOfBoard(board);
  const isFacing = random.chance(0.5);
  const isFirst = random.chance(0.5);
  const combo = random.pick(COMBOS);
  const mix = writeMix(random, isFacing);
  // The labels are passed on in the sorted order of the mix, so codes[0] in writeFacts is the most
  // played action.
  const facts = writeFacts(random, {
    street,
    isFacing,
    isLast: !isFacing && !isFirst,
    codes: mix.map(({ label }) => label),
  });
  // The decision names that same leading action, but its percentage is a draw of its own and need
  // not match the frequency in the mix.
  const chain = chainWith({
    board: board.join(''),
    node: isFirst ? 'root' : '0',
    combo,
    decision: `${mix[0]!.label} ${random.below(100)}%`,
    mix,
    reasons: random.chance(0.1) ? ['raise_line_not_live_pruned'] : [],
    facts,
    figures: writeFigures(random, { codes: mix.map(({ label }) => label), isFirst }),
    // Drawn anew for each fact, so a chain may show many steps or none.
    isShown: () => random.chance(0.4),
  });
  // About one chain in twenty is marked as an analog. The mark goes into the context, and the
  // chain itself does not show it.
  const isMatched = random.chance(0.05);
  return { chain, context: { ...writeContext(random, board), ...(isMatched && { stateOverride: 'analog' }) } };
}

/** Every figure that decides something has others on both its sides. */
const share = (random: Random) =>
  random.pick([0, 0.01, 0.04, 0.1, 0.18, 0.27, 0.38, 0.47, 0.56, 0.63, 0.74, 0.87, 0.96, 1]);
/**
 * Null stands for a figure that could not be had, so a reader of these fields has to cope without
 * it.
 */
const shareOrNull = (random: Random) => (random.chance(0.1) ? null : share(random));
/**
 * Sorts a copy with a random comparator, which leaves the constant lists in their own order, and
 * then cuts it. A list shorter than count comes back whole, and a count of 0 gives an empty list.
 */
const several = <Item>(random: Random, list: readonly Item[], count: number) =>
  list.toSorted(() => random.next() - 0.5).slice(0, count);

/** Parts of a whole. */
function parts<Name extends string>(random: Random, names: readonly Name[]) {
  // The cube pushes small draws towards zero, so that one part often outweighs the rest, and the
  // 0.001 keeps the total above zero. Draws of 0.5 and 0.9 give weights of 0.126 and 0.730, thus
  // shares of about 0.15 and 0.85. No names give no parts.
  const weights = names.map(() => random.next() ** 3 + 0.001);
  const total = weights.reduce((sum, weight) => sum + weight, 0);
  return names.map((name, place) => [name, weights[place]! / total] as const);
}

function writeMix(random: Random, isFacing: boolean): StepChain['policy']['mix'] {
  const raises = random.pick([[], ['R 108'], ['R 108', 'A 300'], ['A 300']]);
  const menu = isFacing ? ['F', 'C', ...raises] : ['X', 'B 36', ...random.pick([[], ['B 72'], ['A 300']])];
  // The shuffle decides which action leads in the pure case below, where the first code gets
  // nearly everything.
  const codes = several(random, menu, menu.length);
  const apart = random.pick([0, 0.2, 2, 9]);
  // Both menus have at least two codes, so the divisor is never zero. With three codes the other
  // two get 0.002 each, and the sum stays 1.
  const pure = codes.map((code, place) => [code, place === 0 ? 0.996 : 0.004 / (codes.length - 1)] as const);
  const shares = random.chance(0.4) ? pure : parts(random, codes);
  // Evs are given out after sorting, so they never rise as the frequency falls. With apart at 2
  // they run 20, 18, 16; with apart at 0 all actions are worth the same, however often they are
  // played.
  return shares
    .toSorted(([, a], [, b]) => b - a)
    .map(([label, freq], place) => ({ label, freq, ev: 20 - place * apart }));
}

function writeFigures(random: Random, { codes, isFirst }: { codes: string[]; isFirst: boolean }): HandFigures {
  // Ahead, even and what is left for behind sum to 1. Even takes half or all of what ahead leaves:
  // ahead 0.38 and half of the rest give 0.31 even, 0.31 behind and an equity of 0.38 + 0.155 =
  // 0.535. In one case of five the equity is drawn separately and need not follow from the other
  // two.
  const part = (whole = 1): RangePart => {
    const ahead = share(random);
    const even = random.chance(0.3) ? random.pick([0.5, 1]) * (1 - ahead) : 0;
    const equity = random.chance(0.8) ? ahead + even / 2 : share(random);
    return { ...partOf(whole, equity, ahead, even), families: writeFamilies(random, { ahead, even }) };
  };
  // Only codes that begin with B, R or A have an answer. About one in ten of those is dropped, so
  // a bet in the mix may have no entry in bets.
  const answers = codes.flatMap(code => {
    if (!/^[BRA]/.test(code) || random.chance(0.1)) return [];
    const [folds, calls, raises] = parts(random, ['fold', 'call', 'raise']).map(([, one]) => one) as [
      number,
      number,
      number,
    ];
    // Calls and raises are drawn as one continuing part. The calls then borrow its strength and
    // families under their own smaller share, so the two never contradict each other.
    const continues = part(calls + raises);
    return {
      code,
      played: share(random),
      folds: part(folds),
      calls: { ...continues, share: calls },
      continues,
      blocked: random.pick([0, 0.2]),
      blockedFolds: 0.05,
    };
  });
  // One draw splits the range after a check into the part that bets and the part that checks,
  // which makes the two shares sum to 1.
  const bets = share(random);
  return {
    pot: random.pick([55, 400]),
    place: random.chance(0.1) ? null : share(random),
    range: random.chance(0.3) ? partOf(1, random.pick([0.09, 0.22, 0.3, 0.4])) : part(),
    strong: share(random),
    bets: answers,
    check:
      codes.includes('X') && isFirst
        ? { bets: part(bets), checks: part(1 - bets), heroFolds: random.pick([0, shareOrNull(random)]) }
        : null,
  };
}

/** Each class stands on one side. */
function writeFamilies(random: Random, { ahead, even }: Pick<RangePart, 'ahead' | 'even'>): RangePart['families'] {
  // Two families go to each side in turn, and together they make up exactly that side. If ahead is
  // 0.6 and its two parts are 0.25 and 0.75, the families stand at 0.15 and 0.45 ahead, and at
  // zero on the other sides.
  const sides = { ahead, even, behind: 1 - ahead - even };
  const nothing = { ahead: 0, even: 0, behind: 0 };
  // If the chosen list has fewer than six families, the last sides in the order of SIDES get one
  // or none. Their share then appears in the part but in no family.
  const families = several(random, random.chance(0.3) ? UNMADE : FAMILIES, 6);
  return Object.fromEntries(
    SIDES.flatMap((side, place) =>
      parts(random, families.slice(2 * place, 2 * place + 2)).map(([family, part]) => [
        family,
        { ...nothing, [side]: part * sides[side] },
      ]),
    ),
  );
}

/**
 * What the facts have to agree on. The codes run from the most to the least played, and isLast
 * holds for a hand that neither faces a bet nor acts first.
 */
type Place = { street: StudyStreet; isFacing: boolean; isLast: boolean; codes: string[] };

/**
 * Draws the values that several facts share, builds the facts for both kinds of spot from them,
 * and only at the end picks the group that fits isFacing and thins it out. A value used in two
 * facts should be drawn once up here, or the facts would disagree.
 */
function writeFacts(random: Random, { street, isFacing, isLast, codes }: Place): Partial<StepFacts> {
  const families = several(random, FAMILIES, random.between(1, 6));
  const next = street === 'flop' ? 'turn' : 'river';
  const isRiver = street === 'river';
  const tier = () => random.pick(TIERS);
  const refs = several(random, COMBOS, 3);
  const [ahead, tie, behind] = parts(random, ['ahead', 'tie', 'behind']).map(([, part]) => part) as [
    number,
    number,
    number,
  ];
  const isEven = random.chance(0.3);
  // Three kinds of standing: a tie with the whole range, a hand that ties or wins, and the general
  // case. The first two set behind to a plain 0, because cannot_lose compares it with exactly 0.
  const standing = isEven
    ? { ahead: 0, tie: 1, behind: 0 }
    : random.chance(0.3)
      ? { ahead, tie: 1 - ahead, behind: 0 }
      : { ahead, tie, behind };
  // A tie counts as half a win: 0.6 ahead and 0.4 tied give 0.8.
  const equity = standing.ahead + standing.tie / 2;
  const required = random.pick([0.1, 0.25, 0.33, 0.45]);
  // Undefined when the hand can only fold or call. Then RAISE_RESPONSE is left out and there is no
  // trace of a bet.
  const bet = codes.find(code => /^[BRA]/.test(code));
  const traces = writeTraces(random, { families, street, isFacing, isLast, bet });
  const [fold, call, raise] = parts(random, ['fold', 'call', 'raise']).map(([, part]) => part) as [
    number,
    number,
    number,
  ];
  // The families share out 0.95 of the range; the missing 0.05 is the other_share of RANGE in the
  // result.
  const shown = Object.fromEntries(
    parts(random, families).map(([family, part]) => [
      family,
      { share: part * 0.95, eq: isEven ? 0.5 : share(random), refs },
    ]),
  );
  const isDrawing = !isRiver && random.chance(0.5);
  const all: Partial<StepFacts> = {
    STANDING: {
      pct: share(random),
      band: random.pick(['top_10pct', 'top_30pct', 'mid', 'bottom']),
      desc: random.pick(isDrawing ? DRAWING : MADE),
      vs_actual_range: isFacing ? standing : null,
    },
    MATCHUP: {
      donors: several(random, families, 3).map(family => [family, isEven ? 0.5 : share(random), share(random)]),
      dead: several(random, families, random.below(2)).map(family => [family, share(random)]),
      donor_share_of_equity: 1,
    },
    RANGE_SHAPE: {
      hero: { median_pct: null, top10_share: share(random), nut_share: share(random) },
      villain: { median_pct: null, top10_share: share(random), nut_share: share(random) },
      top10_diff: random.pick([-0.2, -0.07, 0, 0.05, 0.09, 0.2]),
      nut_diff: random.pick([-0.05, 0, 0.05]),
      advantage: random.pick(['hero', 'villain', 'split']),
    },
    CONTRAST: {
      partner: 'AsKs',
      hero_top: [codes[0]!, share(random)],
      partner_top: [random.pick(codes), share(random)],
      ...random.pick([
        { visible_difference: 'top_pair vs top_pair+nut_flush_draw', difference_kind: 'desc' as const },
        { visible_difference: 'draw routes: gutshot vs no draw route', difference_kind: 'draw_routes' as const },
        { visible_difference: 'suits/removal only', difference_kind: 'other' as const },
      ]),
      same_rank_variant: random.chance(0.5),
      controlled_match: true,
      same_class: true,
      hero_desc: 'top_pair',
      partner_desc: 'top_pair',
    },
    LINE_FILTER: writeLine(random, street),
    ...(traces && { BRANCH_TRACE: traces }),
  };
  // Facts for a hand that faces a bet. On the river the equity is that of the standing, so PRICE
  // and SHOWDOWN_PRICE name the same figure. Earlier it is a multiple of the required equity: 0.25
  // times 0.95 gives 0.2375, just short of the price. SHOWDOWN_PRICE exists on the river alone,
  // and FUTURE_PRESSURE only before it.
  const faced: Partial<StepFacts> = {
    PRICE: {
      pot_bb: 9.1,
      to_call_bb: 3.6,
      required_equity: required,
      equity_vs_live_range: isRiver ? equity : required * random.pick([0.5, 0.85, 0.95, 1.1, 2]),
      surplus: random.pick([-0.1, -0.025, 0, 0.02, 0.2]),
      realization_flag: false,
      underpriced_flag: false,
      mdf: 0.6,
      actual_defense_frequency: shareOrNull(random),
    },
    ...(isRiver && {
      SHOWDOWN_PRICE: {
        ahead_vs_bet_range: standing.ahead,
        tie_vs_bet_range: standing.tie,
        behind_vs_bet_range: standing.behind,
        effective_equity: equity,
        required_equity: required,
        margin: equity - required,
        cannot_lose: standing.behind === 0,
        tiers: parts(random, families).map(([t, part]) => {
          // Beat, tie and lose are parts of this one tier and sum to 1, whatever share the tier
          // has.
          const [beat, even, lose] = parts(random, ['a', 'b', 'c']).map(([, one]) => one) as [number, number, number];
          return { t, share: part, beat, tie: even, lose };
        }),
        beats: [],
        dead_to: [],
      },
    }),
    ...(!isRiver && {
      FUTURE_PRESSURE: {
        branch: 'call',
        branch_freq: share(random),
        to_street: next,
        n_cards: 4,
        villain_bets_again_freq: share(random),
        ...(random.chance(0.3)
          ? {
              counterfactual: true as const,
              improve_share: share(random),
              ...(random.chance(0.8) && { equity_improve_share: share(random) }),
            }
          : { hero_checks_next_freq: 1, hero_folds_to_next_barrel: shareOrNull(random) }),
      },
    }),
    ...(bet && {
      RAISE_RESPONSE: {
        label: bet,
        hero_freq: share(random),
        fold,
        call,
        reraise: raise,
        top_reraise: [tier(), raise],
      },
    }),
    TRANSITION: {
      top: parts(
        random,
        several(random, ['strong->strong', 'air->draw', 'pair->strong', 'air->air', 'draw->pair'], 3),
      ).map(([key, part]) => [key, part]),
      remained_strong: share(random),
      newly_strong: share(random),
    },
    REMOVES: { tier: tier(), removed_share: share(random), share: share(random) },
  };
  // Facts for a hand that faces no bet. REMOVES has another form here than above: a region such as
  // call:pair with figures for each card, in place of a bare tier. In BRANCH_CONTRAST the last
  // spread has to come last, since it turns support for the bet into support for the check and
  // raises the overlap figure from 0.2 to at least 0.52.
  const open: Partial<StepFacts> = {
    RESPONSE: {
      size: 'B 36',
      fold,
      call,
      raise,
      top_fold: [random.pick([...TIERS, '-'] as const), fold],
      top_call: [random.pick([...TIERS, '-'] as const), call],
      by_resp: { fold: { air: fold }, call: {}, raise: { [tier()]: raise } },
    },
    REMOVES: {
      region: `call:${tier()}`,
      removed_share: share(random),
      share: share(random),
      surviving_refs: refs,
      per_card: ['Ah', 'Kh'].map(card => ({
        card,
        removes_call: share(random),
        removes_fold: share(random),
        removes_raise: share(random),
        call_refs: random.chance(0.8) ? refs : [],
        raise_refs: refs,
        call_classes: removedClasses(random, refs),
        raise_classes: removedClasses(random, refs),
      })),
    },
    UNBLOCKS: { region: `call:${tier()}`, removed_share: share(random), share: share(random), refs },
    RETAINS: { stab_air_share: share(random), removed_share: 0 },
    BRANCH_CONTRAST: {
      bet_label: 'B 36',
      folds_to_bet: share(random),
      stabs_after_check: share(random),
      fold_and_stab_overlap: share(random),
      hero_ahead_of_overlap: 0.2,
      supports: 'bet',
      continues_vs_bet: share(random),
      hero_equity_vs_continuers: shareOrNull(random),
      top_tier: random.chance(0.9) ? [tier(), share(random)] : null,
      refs,
      ...(random.chance(0.6) && {
        supports: 'check' as const,
        hero_ahead_of_overlap: random.pick([0.52, 0.6, 0.8, 1]),
      }),
    },
  };
  // A type in ALWAYS passes without a draw, and the others stay with a chance of 0.6. RANGE is
  // added outside the filter, so every result has it.
  const optional = Object.entries({ ...all, ...(isFacing ? faced : open) }).filter(
    ([type]) => ALWAYS.includes(type) || random.chance(0.6),
  );
  return { RANGE: { shown, represented_share: 0.95, other_share: 0.05 }, ...Object.fromEntries(optional) };
}

/**
 * These stay whenever they were written, which is not in every spot: the prices need a bet to
 * face, and the trace needs writeTraces to return one.
 */
const ALWAYS = ['PRICE', 'SHOWDOWN_PRICE', 'BRANCH_TRACE'];

const removedClasses = (random: Random, refs: string[]) =>
  several(random, ['Kx', 'sets', 'ace high'], random.below(3)).map(word => ({
    key: word,
    word,
    mass: share(random),
    beats_hero: share(random),
    refs,
  }));

type TracePlace = Omit<Place, 'codes'> & { families: string[]; bet: string | undefined };

function writeTraces(
  random: Random,
  { families, street, isFacing, isLast, bet }: TracePlace,
): StepFacts['BRANCH_TRACE'] | null {
  // Describes how the opponent answers one action. A trace on the next street stands for four
  // nodes and has no families. Otherwise up to four families are listed with their shares of the
  // full set, so those shares may sum to less than 1.
  const traceOf = (action: string, answers: string[], isNextStreet = false): TraceSummary => {
    const of = (codes: string[]) => Object.fromEntries(parts(random, codes));
    return {
      action,
      depth: 1,
      actor: 'villain',
      street: isNextStreet ? (street === 'flop' ? 'turn' : 'river') : street,
      n_nodes: isNextStreet ? 4 : 1,
      pot: 91,
      aggregate: of(answers),
      hero_action_mix: null,
      ...(!isNextStreet && {
        by_family: parts(random, families)
          .slice(0, 4)
          .map(([family, part]) => ({
            family,
            share: part,
            hero_eq: share(random),
            actions: random.chance(0.3) ? { [random.pick(answers)]: 1 } : of(answers),
          })),
      }),
    };
  };
  const isEnd = street === 'river';
  const betTrace = bet && random.chance(0.8) ? traceOf(bet, ['F', 'C', 'A']) : null;
  const other = isFacing ? 'C' : 'X';
  // A call, or a check by the player who acts last, ends the street, so its trace looks at the
  // next one. On the river there is no next street, and the passive trace is null. A check by the
  // first to act is still answered on the same street.
  const leadsOn = isFacing || isLast;
  const passive = leadsOn && isEnd ? null : traceOf(other, ['X', 'B', 'A'], leadsOn);
  // Either action may be the chosen one. A missing alternative is allowed, but a missing chosen
  // trace drops the whole fact, even if the other trace exists.
  const [chosen, alternative] = random.chance(0.5) ? [passive, betTrace] : [betTrace, passive];
  return chosen ? { chosen, alternative } : null;
}

function writeLine(random: Random, street: StudyStreet): StepFacts['LINE_FILTER'] {
  // The streets up to and including this one: for the turn the index is 1, so two are kept.
  const streets = (['flop', 'turn', 'river'] as const).slice(0, ['flop', 'turn', 'river'].indexOf(street) + 1);
  // Now and then he always checks, and some of his hands would have bet; or he does what few hands do.
  const isPassive = random.chance(0.2);
  // Where both flags are true, isPassive wins, because it is asked first below.
  const isTelling = random.chance(0.2);
  // One entry for each action, so a street can have two: X and R 108 on the second street get the
  // ids 10 and 11. The figures kept and kind are drawn here, once per action, because the ladders
  // of all classes must quote the same range.
  const played = streets.flatMap((on, place) =>
    random
      .pick(isPassive ? [['X']] : [['X'], ['B 36'], ['C'], ['X', 'R 108'], ['A 300'], ['X', 'F']])
      .map((took, step) => ({
        on,
        took,
        id: `${place}${step}`,
        kept: isPassive ? 0.9 : isTelling ? 0.24 : share(random),
        kind: share(random),
      })),
  );
  const classes = several(random, ['Kx', 'better sets', 'two pair', 'ace high', 'flush draw', 'third pair'], 5).map(
    (word, place) => {
      const role = random.pick(['threat', 'customer', 'made_worse'] as const);
      const ladder = played.map(({ on, took, id, kept, kind }): Partial<LadderRung> => {
        const own = isPassive ? random.pick([0.1, 0.8]) : isTelling ? random.pick([0.2, 0.5, 0.7]) : share(random);
        // The figures for a kind of action never fall below those for the exact action: own 0.47
        // with a draw of 0.27 gives a kind_kept of 0.47.
        return {
          node_id: id,
          street: on,
          actor_is_villain: true,
          took,
          was: random.pick(TIERS),
          was_class: random.pick(['top_pair', 'ace_high', null]),
          was_class_share: share(random),
          same: random.pick([0.5, 0.9, 1]),
          class_top_kind: isPassive ? 'B' : random.pick(['X', 'B', 'C', 'R', 'F']),
          class_top_kind_share: isPassive ? 0.5 : share(random),
          mass_before: random.pick([0.01, 0.1, 0.5]),
          kept: own,
          kind_kept: Math.max(own, share(random)),
          range_mass_before: 1,
          range_kept: kept,
          range_kind_kept: Math.max(kept, kind),
        };
      });
      // The field beats_hero follows from the role, so a threat has 1 and the other roles have 0.
      const one: Partial<LineFilterClass> = {
        key: `class_${place}`,
        word,
        role,
        base_key: random.pick(['top_pair', 'three_of_a_kind']),
        newly_strong: random.chance(0.5),
        scare_card: random.chance(0.3) ? 'Kc' : null,
        beats_hero: role === 'threat' ? 1 : 0,
        arrives: share(random),
        response: random.chance(0.7)
          ? {
              action: random.pick(['B 36', 'A 300']),
              fold: share(random),
              call: share(random),
              raise: 0,
              worse_share_of_calls: 1,
            }
          : null,
        ladder: ladder as LadderRung[],
      };
      return one;
    },
  );
  const [threat_share, customer_share, unassigned_share] = parts(random, ['a', 'b', 'c']).map(([, part]) => part);
  return {
    basis: 'showdown_vs_hero',
    spot: { villain_pfr: random.pick([true, false, null]), villain_ip: random.chance(0.5), pot_type: null },
    classes,
    totals: { threat_share, customer_share, unassigned_share },
    last_card: {
      helped: random.pick([0.01, 0.1, 0.5]),
      overtakes: random.pick([0, 0.1]),
      beatsWithIt: random.pick([0, 0.1]),
    },
  } as unknown as StepFacts['LINE_FILTER'];
}

/**
 * The board is taken out of the deck before the cut: a flop leaves 49 cards, of which 46 get an
 * impact.
 */
function writeContext(random: Random, board: string[]): ReadContext {
  const cards = several(
    random,
    FULL_DECK.filter(card => !board.includes(card)),
    46,
  );
  // One scale for all cards, so 0 makes every impact zero. The offset is drawn for each card: at a
  // swing of 20, an offset of 0.5 allows about -10 to 10, and one of 0.2 about -4 to 16.
  const swing = random.pick([0, 2, 6, 20]);
  return {
    positions: { hero: 'BB', villain: 'BTN' },
    potBB: random.chance(0.9) ? 9.1 : null,
    nextStreet: {
      startingEquity: 50,
      cardImpacts: cards.map(card => ({ card, equityDelta: (random.next() - random.pick([0.2, 0.5, 0.8])) * swing })),
    },
  };
}
