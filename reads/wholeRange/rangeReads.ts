/*
 * Tells a whole range as one identity and a short list of reads. tellRange builds the context
 * once, lets identityIn choose the story, and hands the story's family to buildRangeReads so that
 * the list doesn't repeat the paragraph. The read builders apply their own thresholds and give
 * null or an empty list when there is too little to say. What remains is ranked by salience and
 * cut, and the reads of the line filter follow.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { describeSizing, formatActionCode } from '../../poker/actionCodes';
import { formatPctShort as pct } from '../../poker/numberFormats';
import type { NodeRead } from '../../readWorker/ranges/nodeRead';
import { copyText } from '../copy/copy';
import type { FiredRead } from '../fired/firedRead';
import { buildLineFilterReads } from '../line/lineFilterReads';
import { type HandRefs, refsOf } from './handRefs';
import { buildRangeReadContext, type RangeReadContext } from './rangeContext';
import { stabEvidence } from './rangeEvidence';
import { identityIn, mechanismFamily, overlapHands, type RangeIdentity } from './rangeMechanisms';
import { rangeFrequencyPhrase } from './rangePhrases';
import { RANGE_TIER_COLORS, TIER_LABELS } from './tiers';

/** A reason for what a range does, in a few words, with the hands that it is about. `up` is good for whoever acts. */
export type RangeRead = Pick<FiredRead, 'icon' | 'dir' | 'label' | 'gist'> & {
  /**
   * Ranks the reads, larger first. The builders scale their shares to make them comparable: a stab
   * share of 0.5 gives 0.425, folds of 0.5 give 0.4, and an overlap of 0.15 gives 0.45.
   */
  salience: number;
  refs: HandRefs | null;
};

const MOST_READS = 4;
const EQUITY_EDGE = 0.06;
const NUT_EDGE = 0.05;

/** All that is said of a whole range: `seat` acts. */
export type RangeStory = { identity: RangeIdentity; reads: RangeRead[] };

export function tellRange(read: NodeRead, seat: string, villainSeat: string): RangeStory {
  const it = buildRangeReadContext(read, seat, villainSeat);
  const identity = identityIn(it);
  // The family and not the raw mech is passed, so 'split_capped' and 'capped' filter alike.
  // 'sorted_split' doesn't begin with the prefix and stays whole, which is why it is named in full
  // below.
  return { identity, reads: buildRangeReads(it, mechanismFamily(identity.mech)) };
}

/** What the paragraph of `family` has argued already is not said again. */
export function buildRangeReads(it: RangeReadContext, family: string): RangeRead[] {
  const isToldBy = (...families: string[]) => families.includes(family);
  // These names are plain strings that must match the mechanism ids. A name that no longer matches
  // raises no error; its read would just appear beside a paragraph that already says the same.
  const own = [
    isToldBy('press_edge', 'range_bet', 'check_into_strength') ? null : edgeRead(it),
    ...(isToldBy('sorted_split', 'sorted') ? [] : commitReads(it)),
    isToldBy('check_gets_bet_at', 'check_attacked') ? null : stabRead(it),
    isToldBy('fold_pressure', 'bet_moves_him') ? null : foldsRead(it),
    isToldBy('both_lines_collect') ? null : overlapRead(it),
  ].filter(read => read !== null);
  const line = buildLineFilterReads(it.read.lineFilter);
  // Only the range's own reads are ranked and cut to MOST_READS; commitReads alone can add
  // several. The line reads come after the cut, so they neither push others out nor get dropped.
  return [
    ...own.sort((a, b) => b.salience - a.salience).slice(0, MOST_READS),
    ...line.map(({ icon, dir, label, gist }) => ({ icon, dir, label, gist, salience: 1, refs: null })),
  ];
}

/** Who is ahead, by equity first and by the best hands where that says nothing. */
function edgeRead(it: RangeReadContext): RangeRead | null {
  const { read, seat, villainSeat, heroNut, villNut, strongAdv } = it;
  const equity = read.rangeEquity;
  // An equity of 0.56 becomes a gap of 0.12, the distance between 0.56 and 0.44, which puts it on
  // the same footing as the nut gap. Without an equity the difference in strong hands stands in.
  // Rounding keeps floating-point noise from deciding a gap that sits right on its limit.
  const equityGap = roundTo(equity === null ? strongAdv : 2 * equity - 1, 4);
  const nutGap = heroNut === null || villNut === null ? 0 : roundTo(heroNut - villNut, 4);
  const [isByEquity, isByNuts] = [Math.abs(equityGap) >= EQUITY_EDGE, Math.abs(nutGap) >= NUT_EDGE];
  if (!isByEquity && !isByNuts) return null;
  // Equity decides the side when its gap is large enough, otherwise the nuts do. With equity 0.56
  // and nuts of 0.03 against 0.1 the gaps are 0.12 and -0.07: the hero is named, the plain label
  // is used, the nut tail stays away, and the salience is 0.12.
  const isHero = (isByEquity ? equityGap : nutGap) > 0;
  // Without an equity the strong hands speak, and they may speak for the other side.
  if (equity === null && strongAdv > 0 !== isHero) return null;

  const [who, other] = isHero ? [seat, villainSeat] : [villainSeat, seat];
  // Puts the named side's figure first, so the code below can speak of who and other without
  // asking again which side won.
  const sides = <Value>(hero: Value, villain: Value) => (isHero ? [hero, villain] : [villain, hero]) as [Value, Value];
  const [nutWho, nutOther] = sides(heroNut ?? 0, villNut ?? 0);
  const hasNuts = isByNuts && nutGap > 0 === isHero;
  const [whoPct, otherPct] = sides(equity ?? 0, 1 - (equity ?? 0));
  const head =
    equity === null
      ? copyText('range.fires.range_edge.gist_head.strong', { who })
      : copyText('range.fires.range_edge.gist_head.equity', { who, heroPct: pct(whoPct), villPct: pct(otherPct) });
  // The best hands of the other side would speak against the title.
  const tail =
    heroNut !== null && villNut !== null && nutWho >= 0.01 && nutWho >= nutOther
      ? copyText('range.fires.range_edge.gist_tail.nuts', { nutWho: pct(nutWho), who, nutOther: pct(nutOther), other })
      : '';
  return {
    icon: 'range_edge',
    dir: isHero ? 'up' : 'down',
    label: copyText(`range.fires.range_edge.label.${hasNuts ? 'nuts' : 'plain'}`, { who }),
    gist: `${head}${tail}.`,
    salience: Math.max(Math.abs(equityGap), Math.abs(nutGap)),
    refs: null,
  };
}

const ALWAYS = 0.9;
const shareOf = (tiers: NodeRead['tierPolicy']) => sumOf(tiers, ({ share }) => share);

/** Each large part of the range that always does the same. */
const commitReads = ({ read }: RangeReadContext): RangeRead[] =>
  read.tierPolicy.flatMap(({ tier, share, mix }) => {
    // Needs at least one action in the mix, as reduce without a start value throws on an empty
    // list. On a tie the earlier action stays.
    const top = mix.reduce((most, action) => (action.freq > most.freq ? action : most));
    if (share < 0.2 || top.freq < ALWAYS) return [];
    const tierWord = TIER_LABELS[tier];
    // Those that always do the same, too, have nothing to mix.
    const others = read.tierPolicy.filter(one => one.tier !== tier);
    // The contrast with the other tiers is added only when those that mix make up at least half of
    // their share. With others of 0.3 and 0.25 where only the first mixes, 0.3 passes the limit of
    // 0.275 and the clause is told.
    const mixing = others.filter(one => one.mix.every(({ freq }) => freq < ALWAYS));
    const areMixing = shareOf(mixing) >= 0.5 * shareOf(others);
    return {
      icon: 'one_class',
      dir: null,
      label: copyText('range.fires.one_class.label', { tierWord }),
      gist: copyText('range.fires.one_class.gist', {
        tierWord,
        actionName: formatActionCode(top.label),
        freq: pct(top.freq),
        others: areMixing ? copyText('range.fires.one_class.others') : '',
      }),
      salience: share * top.freq * 0.9,
      refs: {
        actor: read.actor,
        combos: read.fineComp.hero.flatMap(one => (one.tier === tier ? one.combos : [])),
        color: RANGE_TIER_COLORS[tier],
        label: tierWord,
      },
    };
  });

function stabRead(it: RangeReadContext): RangeRead | null {
  const { toCheck, villainSeat } = it;
  // Past this test toCheck is present, which is what lets the refs below assert that stabEvidence
  // isn't null. Sharing its refs keeps this read and the evidence on the same hands.
  if (!toCheck || toCheck.share < 0.4) return null;
  return {
    icon: 'still_bluffs',
    dir: 'down',
    label: copyText('range.fires.still_bluffs.label'),
    gist: copyText('range.fires.still_bluffs.gist', { villainSeat, stabPhrase: rangeFrequencyPhrase(toCheck.share) }),
    salience: toCheck.share * 0.85,
    refs: stabEvidence(it)!.refs,
  };
}

function foldsRead({ read, villainSeat }: RangeReadContext): RangeRead | null {
  const { foldStab } = read;
  // Works from foldStab and not from toBet, so the bet named in the gist is the one whose folds
  // were counted. Below a quarter of folds nothing is said.
  if (!foldStab || foldStab.foldsToBet < 0.25) return null;
  const { foldsToBet } = foldStab;
  return {
    icon: 'takes_it_down',
    dir: 'up',
    label: copyText('range.fires.takes_it_down.label'),
    gist: copyText('range.fires.takes_it_down.gist', {
      betWord: describeSizing(foldStab.betLabel, read.pot),
      villainSeat,
      foldsToBet: pct(foldsToBet),
    }),
    salience: foldsToBet * 0.8,
    refs: null,
  };
}

function overlapRead({ read: { foldStab, pot }, villainSeat, villActor }: RangeReadContext): RangeRead | null {
  // An overlap of 0.02 or less is passed over. Overlaps are small by nature next to the shares
  // they are drawn from, so the factor 3 below lets 0.1 rank at 0.3, above folds of 0.35 at 0.28.
  if (!foldStab || foldStab.overlap <= 0.02) return null;
  const { overlap, overlapRefs, betLabel } = foldStab;
  return {
    icon: 'other_line',
    dir: null,
    label: copyText('range.fires.other_line.label'),
    gist: copyText('range.fires.other_line.gist', { overlap: pct(overlap), betWord: describeSizing(betLabel, pot) }),
    salience: overlap * 3,
    refs: refsOf({ ...overlapHands(villainSeat), actor: villActor, combos: overlapRefs, responseAction: betLabel }),
  };
}
