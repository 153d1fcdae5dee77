/*
 * Builds a random read of one decision whose main figures are computed from each other. Two ranges
 * are drawn as weighted classes. The acting side's classes get an action mix, from which the
 * policy, the tiers and the price are summed up, and the other side's classes get answers to each
 * action, from which the fold and stab figures come. A change to a class thus carries through to
 * the totals.
 */
import { groupBy } from '../figures/groupBy';
import { sum, sumOf } from '../figures/sums';
import type { SolveSide } from '../poker/solverNode';
import type { HeroClass, NodeAction, NodeRead } from '../readWorker/ranges/nodeRead';
import { ANSWERS, type Response, type Tier } from '../readWorker/ranges/regionTable';
import type { ResponseRead } from '../readWorker/ranges/responses';
import type { CompositionGroup } from '../study/nodePolicy';
import { streetOfBoard } from '../study/solves';
import type { Random } from './hands/random';

const BOARD = ['Ks', '8s', '3d', '4c', '9h'];
/**
 * No combo holds a card of BOARD, so every class can be dealt with three, four or five cards out.
 * New combos have to keep to this.
 */
const CLASSES: [desc: string, tier: Tier, combos: string[]][] = [
  ['set', 'strong', ['8h8c', '3h3c']],
  ['two_board_ranks_paired', 'strong', ['Kh8h', 'Kd8d']],
  ['top_pair', 'pair', ['AhKh', 'KdQd', 'KcTc']],
  ['second_pair', 'pair', ['Ah8d', '8h7h']],
  ['top_pair+gutshot', 'pair', ['KhTh']],
  ['ace_high+nut_flush_draw', 'draw', ['As5s', 'As2s']],
  ['jack_high+gutshot', 'draw', ['JhTd', 'JcTh']],
  ['queen_high', 'air', ['QhJd', 'QdJc', 'QcTd']],
  ['ace_high', 'air', ['AhQd', 'AdJc']],
];
const TIERS: Tier[] = ['strong', 'pair', 'draw', 'air'];

/** What a range could do at a decision. The figures agree with each other, though no solve needs to have them. */
export function writeNodeRead(random: Random): NodeRead {
  const board = BOARD.slice(0, random.between(3, 5));
  const actor: SolveSide = random.pick(['oop', 'ip']);
  const isFacing = random.chance(0.3);
  const menu = isFacing
    ? ['F', 'C', ...random.pick([[], ['R 108']])]
    : ['X', ...random.pick([['B 18'], ['B 36', 'B 72'], ['A 300']])];
  const leader = random.pick(menu);
  // In half of the reads the whole range favours one action; otherwise each class picks its own
  // favourite.
  const isUnited = random.chance(0.5);
  const hero = writeClasses(random).map((group): HeroClass => {
    const favourite = isUnited ? leader : random.pick(menu);
    const sure = random.pick([0.55, 0.75, 0.93, 1]);
    // The favourite gets sure and the others split the rest evenly: with three actions and 0.75,
    // each of the other two gets 0.125. Each menu has at least two actions, so the divisor is not
    // zero.
    const act = menu.map(code => [code, code === favourite ? sure : (1 - sure) / (menu.length - 1)]);
    return { ...group, act: Object.fromEntries(act), ev: null };
  });
  // Weighs each class by its share and divides by the total, so the mix of a single tier also sums
  // to 1. An empty list would divide by zero, which is why tierPolicy skips tiers without members.
  const mixOf = (members: readonly HeroClass[]) => {
    const total = sumOf(members, ({ share }) => share);
    return menu.map(label => ({ label, freq: sumOf(members, one => one.share * one.act[label]!) / total }));
  };
  const apart = random.pick([0, 1, 3, 9]);
  // The mix stays in menu order, and the ev falls in that order too, not by frequency. The price
  // relies on this: mix[0] is the fold when facing a bet.
  const mix = mixOf(hero).map((action, place): NodeAction => ({ ...action, ev: 20 - place * apart, combos: 9 }));
  const villain = writeClasses(random);
  const responses = isFacing
    ? []
    : menu.flatMap(label => (random.chance(0.9) ? writeResponse(random, label, villain) : []));
  const nuts = () => (random.chance(0.1) ? null : random.pick([0, 0.005, 0.03, 0.1]));
  const strengthOf = (classes: readonly CompositionGroup[]) => ({
    total_reach: 9,
    tiers: Object.fromEntries(
      [...groupBy(classes, ({ tier }) => tier)].map(([tier, some]) => [
        tier,
        { share: sumOf(some, ({ share }) => share), refs: [] },
      ]),
    ),
    pct_profile: { median_pct: 0.5, top10_share: 0.1, nut_share: nuts() },
  });
  const [own, his] = [strengthOf(hero), strengthOf(villain)];
  // Either can be missing, since about one response in ten is left out and there are none when
  // facing a bet. foldStab is then null.
  const [bet, check] = [responses.find(({ label }) => label !== 'X'), responses.find(({ kind }) => kind === 'check')];
  const shareIn = (response: ResponseRead, answer: Response) =>
    sumOf(response.categories, one => one.share * (one.act[answer] ?? 0));
  // The mdf is derived from this by the usual pot odds: 0.25 gives 0.5 / 0.75, about 0.67, as for
  // a bet of half the pot.
  const requiredEq = random.pick([0.2, 0.25, 0.33, 0.4]);
  return {
    street: streetOfBoard(board),
    actor,
    pot: 55,
    board,
    spr: random.chance(0.1) ? null : 4.2,
    price: isFacing
      ? {
          betLabel: 'B 36',
          toCall: 36,
          requiredEq,
          mdf: (1 - 2 * requiredEq) / (1 - requiredEq),
          continueShare: 1 - mix[0]!.freq,
        }
      : null,
    policy: { mix, checkShare: mix.find(({ label }) => label === 'X')?.freq ?? null },
    tierPolicy: TIERS.flatMap(tier => {
      const members = hero.filter(one => one.tier === tier);
      return members.length > 0 ? { tier, share: sumOf(members, ({ share }) => share), mix: mixOf(members) } : [];
    }),
    boardMap: {
      oop: actor === 'oop' ? own : his,
      ip: actor === 'ip' ? own : his,
      strong_advantage: 0,
      nut_advantage: null,
    },
    evAvailable: true,
    heroEvMean: 20,
    rangeEquity: random.chance(0.1) ? null : random.pick([0.38, 0.44, 0.47, 0.5, 0.52, 0.56, 0.63]),
    equityCurves: null,
    comboEquity: null,
    fineComp: { hero, villain },
    responses,
    foldStab:
      bet && check
        ? {
            betLabel: bet.label,
            foldsToBet: shareIn(bet, 'fold'),
            stabsAfterCheck: shareIn(check, 'stab'),
            overlap: shareIn(bet, 'fold') * shareIn(check, 'stab') * random.pick([0.1, 0.5, 1]),
            topRefs: ['AhQd'],
            overlapRefs: random.chance(0.8) ? ['AhQd', 'QhJd'] : [],
          }
        : null,
    lineFilter: null,
    checkRaise: random.chance(0.3)
      ? {
          villainBetLabel: 'B 36',
          share: 0.2,
          categories: [{ desc: 'set', tier: 'strong', combos: ['8h8c'], raiseFreq: 0.8 }],
          byCombo: { '8h8c': 0.8 },
        }
      : null,
  };
}

function writeClasses(random: Random): CompositionGroup[] {
  // If every class is dropped, the full list is used, so a range is never empty.
  const kept = CLASSES.filter(() => random.chance(0.7));
  const classes = kept.length > 0 ? kept : CLASSES;
  const weights = classes.map(() => random.next() ** 2 + 0.001);
  const total = sum(weights);
  // The map makes a new array, so sorting by share leaves CLASSES in its order.
  return classes
    .map(([desc, tier, combos], place) => ({ desc, tier, combos, share: weights[place]! / total }))
    .sort((a, b) => b.share - a.share);
}

function writeResponse(random: Random, label: string, villain: readonly CompositionGroup[]): ResponseRead {
  const isCheck = label === 'X';
  const answers = Object.keys(isCheck ? ANSWERS.toCheck : ANSWERS.toBet) as Response[];
  // About half of the classes follow this common answer, and the rest pick freely, so one answer
  // tends to lead.
  const mood = random.pick(answers);
  const categories = villain.map(group => {
    const favourite = random.chance(0.5) ? mood : random.pick(answers);
    const sure = random.pick([0.5, 0.8, 1]);
    const act = answers.map(answer => [answer, answer === favourite ? sure : (1 - sure) / (answers.length - 1)]);
    return { ...group, act: Object.fromEntries(act) as ResponseRead['categories'][number]['act'] };
  });
  // There is a region for each pair of answer and class, so two classes of one tier share a tag,
  // and their shares have to be added up. A class with share 0.2 that gives an answer half the
  // time adds 0.1. In sets, a class split evenly between two answers appears under both.
  return {
    label,
    kind: isCheck ? 'check' : 'bet',
    heroFreq: 0.5,
    villainReachLive: 9,
    regions: answers.flatMap(answer =>
      categories.map(({ tier, share, act, combos }) => ({
        tag: `${answer}:${tier}` as const,
        share: share * act[answer]!,
        removed_share: 0,
        refs: combos.slice(0, 3),
      })),
    ),
    tierFold: [],
    categories,
    sets: Object.fromEntries(
      answers.map(answer => [answer, categories.flatMap(({ act, combos }) => (act[answer]! >= 0.5 ? combos : []))]),
    ),
  };
}
