/*
 * Turns the solver tags of one decision into annotations, weightiest first. Each tag gets its slot
 * and priority from a table and its label from a phrase, and is dropped if it lacks either,
 * belongs to the other subject or contradicts the finer classes. Then a teller, chosen by the
 * tag's beginning or its slot, writes the text from figures in the tag, the node's read or the tag
 * block. The hands that a teller points at are finally counted and put in words for a tooltip.
 */
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { actionKindOf, formatActionCode, inThirdPerson } from '../../poker/actionCodes';
import { chipsToBb, formatPct, formatPctShort } from '../../poker/numberFormats';
import { otherSide } from '../../poker/solverNode';
import { aggressionOf, isValueClass } from '../../readWorker/ranges/classifyNodeRead';
import type { HeroClass, NodeRead } from '../../readWorker/ranges/nodeRead';
import type { SolverTag } from '../../readWorker/tags/solverTag';
import type { TagBlock } from '../../readWorker/tags/tagBlock';
import type { CompositionGroup } from '../../study/nodePolicy';
import { capitalized } from '../../words/forms';
import { type HandRefs, refsOf } from '../wholeRange/handRefs';
import { summarizeComboClasses } from '../wholeRange/rangeClasses';
import { TAG_TIER_COLORS } from '../wholeRange/tiers';
import { type AnnotationSlot, annotationPlaceOf, compositionSentence, rangeCompositionShares } from './annotationPlace';
import { classWords, solverTagPhrase, tagParts } from './tagPhrase';

/** A fact of a decision that the solver has a tag for, in a few words, with what stands behind it. */
export type NodeAnnotation = {
  tag: SolverTag;
  slot: AnnotationSlot;
  label: string;
  title: string;
  text: string;
  /**
   * Comes from the table of tag beginnings. Annotations with equal priority keep the order of
   * their tags.
   */
  priority: number;
  /**
   * Null where the text points at no hands, and `lit` is empty then.
   */
  refs: HandRefs | null;
  /**
   * One entry for the side that the claim is about, and a second one if the claim also lights the
   * other side.
   */
  lit: LitHands[];
};
/** Hands that a claim lights up, in words. */
export type LitHands = { who: string; count: number; what: string; detail: string | null };

type AnnotatedNode = {
  tags: readonly SolverTag[];
  /**
   * May be missing. The tellers then leave out its figures or fall back on those of the read.
   */
  block: TagBlock | null;
  nodeRead: NodeRead;
  /** Who acts, and the other one. */
  seat: string;
  villainSeat: string;
  /** Without one the whole range is told about. */
  combo: string | null;
};
/**
 * A node together with the one tag that is being told.
 */
type Facts = AnnotatedNode & { tag: SolverTag };
/**
 * What a teller gives back. Refs left out count as null.
 */
type Told = { title: string; text: string; refs?: HandRefs | null };

/** What matters most comes first. */
export const buildNodeAnnotations = (node: AnnotatedNode): NodeAnnotation[] =>
  node.tags.flatMap(tag => annotationOf({ ...node, tag }) ?? []).sort((a, b) => b.priority - a.priority);

/**
 * Gives null for a tag that is not to be told, which the caller's flatMap then drops. All checks
 * run before a teller does, so tellers need not ask again whether their tag applies.
 */
function annotationOf(it: Facts): NodeAnnotation | null {
  const { tag, seat, villainSeat } = it;
  const place = annotationPlaceOf(tag);
  const label = place && solverTagPhrase(tag, seat, villainSeat);
  if (!place || !label || isOfTheOther(it) || !isShapeTrue(it)) return null;
  // The beginning is asked before the slot: "[EXACT:MDF:" has the slot "price", yet its text comes
  // from tellExact and not from the price teller.
  const { refs = null, title, text } = tag.startsWith('[EXACT:') ? tellExact(it) : TELL[place.slot](it);
  const told = { label: withStreetsLeft(label, it), title, text: withStreetsLeft(text, it) };
  // `place` adds slot and priority. The refs are put in words here, once for all tellers.
  return { tag, ...place, ...told, refs, lit: refs ? litHands(refs, it) : [] };
}

/** The texts about deep stacks are written for the flop, which has three streets to bet on. */
const withStreetsLeft = (text: string, { nodeRead: { board } }: Facts) =>
  board.length === 3 ? text : text.replace('three streets', 'two streets').replace('Three streets', 'Two streets');

/** Of a hand nobody wants to hear what its range does, and the other way round. */
function isOfTheOther({ tag, combo }: Facts): boolean {
  // A whole range earns with each action what other hands earn, so nothing follows from comparing that.
  return combo ? OF_RANGE.test(tag) : tag.startsWith('[MIX:REASON:') || OF_HAND.test(tag);
}
/** What an action is for, unless a whole range can mean it, too. */
const OF_HAND = /^\[ACTION:(?!.*:(PROTECT_RANGE|POT_CONTROL)\]$)/;
/**
 * CHECK_RAISE has to stand right behind "EXACT:", so "[EXACT:COMBO_CHECK_RAISE:" does not match
 * and is still told for a hand.
 */
const OF_RANGE =
  /^\[(MIX:|STRAT:GOAL|REASONING:RANGE:STRATEGY|EXACT:(CHECK_RAISE|TRAP_CHECK|TRAPS_TOP|BET_BY|DRAWS_LEAD|AIR_))/;

/** Whether a tag's "polarized" or "condensed" also holds by the texts' classes, which are finer than those of the tags. */
function isShapeTrue({ tag, nodeRead }: Facts): boolean {
  // The pattern covers the whole tag. Any other tag leaves `side` undefined and passes as true in
  // the next line.
  const [, side, shape] = /^\[RANGE:(HERO|VILLAIN):(POLARIZED|CONDENSED)\]$/.exec(tag) ?? [];
  if (!side) return true;
  const classes = side === 'HERO' ? nodeRead.fineComp.hero : nodeRead.fineComp.villain;
  // Adds up the shares by tier, from 0 to 1. Draws are not among the three, so these sums may stay
  // below 1.
  const [strong, pair, air] = (['strong', 'pair', 'air'] as const).map(wanted =>
    sumOf(classes, ({ tier, share }) => (tier === wanted ? share : 0)),
  ) as [number, number, number];
  // With strong hands at 0.05 and pairs at 0.95, "condensed" holds and "polarized" does not. A
  // range between the limits is neither, and both tags are dropped.
  return shape === 'POLARIZED' ? strong >= 0.12 && air >= 0.25 && pair <= 0.3 : pair >= 0.45 && strong <= 0.15;
}

/** The hands that a claim lights, told for its tooltip. */
export function litHands(
  { actor, combos, label, also }: HandRefs,
  { nodeRead, seat, villainSeat }: Pick<AnnotatedNode, 'nodeRead' | 'seat' | 'villainSeat'>,
): LitHands[] {
  // The refs may point at either side, so names and classes are chosen by whether their actor is
  // the one who acts at this node.
  const isHero = actor === nodeRead.actor;
  const classesOf = (isHero: boolean): CompositionGroup[] =>
    isHero ? nodeRead.fineComp.hero : nodeRead.fineComp.villain;
  const [who, other] = isHero ? [seat, villainSeat] : [villainSeat, seat];
  const one = { who, count: combos.length, what: label, detail: summarizeComboClasses(combos, classesOf(isHero)) };
  if (!also) return [one];
  // The second group belongs to the other side, so its combos have to be looked up among that
  // side's classes.
  const detail = summarizeComboClasses(also.combos, classesOf(!isHero));
  // The words are fixed because tellAdvantage, which sets `also` in this module, puts nothing but
  // value hands there.
  return [one, { who: other, count: also.combos.length, what: `${other}'s value hands`, detail }];
}

/**
 * Joins the combos of the chosen classes into one reference. A choice without any combos comes
 * back as null, so callers need not check for it.
 */
const refsTo = (
  actor: HandRefs['actor'],
  classes: readonly CompositionGroup[],
  label: string,
  color: string,
): HandRefs | null => refsOf({ actor, combos: classes.flatMap(({ combos }) => combos), label, color });

/**
 * Tags carry shares as text from 0 to 1: "0.70" is told as 70%.
 */
const whole = (text: string | undefined) => formatPct(Number(text));
/**
 * A class keeps its frequencies as a record by action, but aggressionOf wants a list with labels.
 */
const aggressionIn = ({ act }: HeroClass) =>
  aggressionOf(Object.entries(act).map(([label, freq]) => ({ label, freq })));

/** Tags that carry their figures. */
function tellExact({ tag, nodeRead, seat, villainSeat }: Facts): Told {
  // The first part is the "EXACT" itself. "[EXACT:TRAPS_TOP:0.00:0.70]" gives the kind TRAPS_TOP,
  // a = "0.00" and b = "0.70"; what the letters mean differs from kind to kind.
  const [, kind, a = '', b = '', c = '', d = ''] = tagParts(tag);
  const { hero } = nodeRead.fineComp;
  // Looks among the classes of the one who acts, never among the other side's.
  const light = (wanted: (one: HeroClass) => boolean, label: string, color: string) =>
    refsTo(nodeRead.actor, hero.filter(wanted), label, color);
  const { strong, pair, draw, air } = TAG_TIER_COLORS;
  // A hand that faces a bet can raise, but not bet.
  const [bet, wait, rest] = nodeRead.price ? ['raise', 'call', 'folds'] : ['bet', 'check', 'checks'];
  // Strong classes that bet or raise less than half the time. One at exactly 0.5 is not lit.
  const trapping = (label: string) =>
    light(one => one.tier === 'strong' && aggressionIn(one) < 0.5, `${seat}'s strong hands that ${label}`, strong);

  switch (kind) {
    // Here `a` is no figure but one of the keys of DEFENCE.
    case 'MDF':
      return tellDefence(nodeRead, seat, villainSeat, a);
    case 'TRAP_CHECK':
      return {
        title: 'Policy by strength',
        text: `${whole(a)} of the strong made hands check on purpose, so the checking range keeps its top. Anyone attacking these checks runs into the strongest hands ${seat} holds.`,
        refs: trapping('check'),
      };
    // `wait` has to be a verb that takes a plain "ing", as "check" and "call" do.
    case 'TRAPS_TOP':
      return {
        title: 'Policy by strength',
        text: `The strong made hands ${bet} ${whole(a)} of the time while the weaker pairs ${bet} ${whole(b)}. The top of the range is ${wait}ing more than the middle: it can afford to let him catch up or bluff.`,
        refs: trapping(`mostly ${wait}`),
      };
    case 'DRAWS_LEAD':
      return {
        title: 'Policy by strength',
        text: `The draws ${bet} ${whole(a)} of the time against ${whole(b)} for the weaker pairs. The ${bet === 'bet' ? 'betting' : 'raising'} range is built on hands that need to improve, and the pairs wait.`,
        refs: light(one => one.tier === 'draw' && aggressionIn(one) >= 0.5, `${seat}'s draws that ${bet}`, draw),
      };
    // The limit is lower than for draws: a class of air that bluffs 40% of the time is lit
    // although it mostly waits.
    case 'AIR_BLUFFS':
      return {
        title: 'The air',
        text: `${whole(a)} of ${seat}'s unpaired, drawless hands ${bet} here. The bluffs come from the bottom of the range, so the ${bet} is not only value.`,
        refs: light(one => one.tier === 'air' && aggressionIn(one) >= 0.35, `${seat}'s air that ${bet}s`, air),
      };
    // All air is lit, however often a class bets, since the claim is about the air as a whole.
    case 'AIR_GIVES_UP':
      return {
        title: 'The air',
        text: `Only ${whole(a)} of ${seat}'s unpaired, drawless hands ${bet} here. The bluffs are not coming from the air; when this range ${bet}s, it has something.`,
        refs: light(({ tier }) => tier === 'air', `${seat}'s air, which mostly ${rest}`, air),
      };
    case 'BET_BY': {
      // "set,top_pair+gutshot" names two classes. Each key must equal the `desc` of a class to
      // light it, so the plus sign stays part of the key.
      const keys = a.split(',');
      return {
        title: 'Who does the betting',
        text: `${capitalized(keys.map(classWords).join(' and '))} make up ${whole(b)} of everything ${seat} ${bet}s here. Hearing a ${bet}, that is the range to picture.`,
        refs: light(
          ({ desc }) => keys.includes(desc),
          `${seat}'s ${bet === 'bet' ? 'betting' : 'raising'} range`,
          strong,
        ),
      };
    }
    case 'CHECK_RAISE':
      return tellCheckRaise(nodeRead, seat, a);
    // Tells of the one hand that was asked about, so it returns no refs.
    case 'COMBO_CHECK_RAISE':
      return {
        title: 'After the check',
        text: `Checked and then bet at, this hand raises ${whole(a)} of the time. The check is the first half of a raise.`,
      };
    // `a` is the class, `b` what this combination does, `c` what its class mostly does and `d` how
    // often. Mixing up `b` and `c` would turn the statement round.
    case 'EXCEPTION':
      return {
        title: 'Against its class',
        text: `Most ${classWords(a)} here ${verbOf(c)} (${whole(d)} of the time); this combination ${verbOf(b)} instead. Same category, different job.`,
        refs: light(({ desc }) => desc === a, `the other ${classWords(a)} combos`, pair),
      };
    // The tag brings the class in `a` and the spread of EV within it in `b`, as a fraction of the
    // pot.
    default:
      return {
        title: 'Inside its class',
        text: `The ${kind === 'BEST_OF_KIND' ? 'highest' : 'lowest'} EV of all ${classWords(a)} combinations at this node; the spread across the class is ${whole(b)} of the pot.`,
        refs: light(({ desc }) => desc === a, `every ${classWords(a)} combo`, pair),
      };
  }
}

/** Here an all-in is a bet. */
function verbOf(code: string): string {
  const kind = actionKindOf(code);
  return inThirdPerson(kind === 'all-in' ? 'bet' : kind);
}

/**
 * Pieces of one sentence: `side` goes before "that line" and `reason` behind it, so neither starts
 * with a capital or ends with a full stop.
 */
const DEFENCE = {
  OVER: { side: 'above', reason: 'because the hands that continue can realise their equity against his betting range' },
  UNDER: {
    side: 'under',
    reason:
      'because the bottom of the range cannot realise the equity the price asks for, and folding it costs less than paying to find out',
  },
  AT: { side: 'right at', reason: 'so his bluffs neither profit nor lose' },
};

/**
 * Needs a node that faces a bet, as `price` is taken to be there, and a `side` that is a key of
 * DEFENCE.
 */
function tellDefence(
  { price, rangeEquity, fineComp, policy, actor }: NodeRead,
  seat: string,
  villain: string,
  side: string,
): Told {
  const { betLabel, requiredEq, mdf, continueShare } = price!;
  const told = DEFENCE[side as keyof typeof DEFENCE];
  // Only a range that defends more than the minimum can get this reason. If the call needs 0.25,
  // an equity of 0.45 is enough, since the limit is 0.40; at 0.35 the usual reason stands.
  const isCheap = side === 'OVER' && rangeEquity !== null && rangeEquity >= requiredEq + 0.15;
  const reason = isCheap
    ? `because most of the range has well over the ${formatPct(requiredEq)} equity the call needs`
    : told.reason;
  const fold = policy.mix.find(({ label }) => actionKindOf(label) === 'fold');
  // A class defends if it folds less than half the time. Where the mix has no fold, every class
  // does.
  const defending = fineComp.hero.filter(({ act }) => !fold || act[fold.label]! < 0.5);
  return {
    title: 'Minimum defence',
    text: `${formatActionCode(betLabel)} asks ${seat} to defend ${formatPct(mdf)} of the range at minimum: fold more than ${formatPct(1 - mdf)} and any two cards profit for ${villain}. The range continues ${formatPct(continueShare)}, ${told.side} that line, ${reason}.`,
    refs: refsTo(actor, defending, `the hands ${seat} defends`, '#4bde80'),
  };
}

/**
 * Used for whole classes when naming them and for single combos when lighting them.
 */
const RAISES_OFTEN = 0.35;

function tellCheckRaise({ checkRaise, actor }: NodeRead, seat: string, share: string): Told {
  const raising = (checkRaise?.categories ?? []).filter(({ raiseFreq }) => raiseFreq >= RAISES_OFTEN);
  // Classes that differ only in the rank of a nut draw are merged before weighing, so together
  // they can make the top two. The weight is combos times frequency: 12 combos that raise 40%
  // weigh 4.8 and come before 6 that raise 50% and weigh 3.
  const names = [...groupBy(raising, ({ desc }) => classWords(withoutRank(desc)))]
    .map(([name, some]) => ({ name, weight: sumOf(some, ({ combos, raiseFreq }) => combos.length * raiseFreq) }))
    .sort((a, b) => b.weight - a.weight)
    .slice(0, 2)
    .map(({ name }) => name);
  const mostly = names.length > 0 ? `, mostly ${names.join(' and ')}` : '';
  // Goes through all categories, not just those named above, because a single combo can raise
  // often in a class that seldom does. A combo without an entry counts as 0.
  const combos = (checkRaise?.categories ?? [])
    .flatMap(({ combos }) => combos)
    .filter(combo => (checkRaise!.byCombo[combo] ?? 0) >= RAISES_OFTEN);
  return {
    title: 'After the check',
    text: `When the check gets bet at, ${seat} raises with ${whole(share)} of the range${mostly}. The check is not a surrender.`,
    refs: refsOf({ actor, combos, label: `${seat}'s check-raising hands`, color: TAG_TIER_COLORS.strong }),
  };
}
/** All flush draws are one kind here, whether to the nuts or not. */
const withoutRank = (desc: string) => desc.replace(/(second|third|fourth|fifth)_nut_/g, '').replace(/\bnut_/g, '');

/** All other tags, by where they are told. */
const TELL: Record<AnnotationSlot, (it: Facts) => Told> = {
  policy({ tag, nodeRead, block, seat, combo }) {
    // For a hand its own actions are told. If there is no hand, or the block has no strategy for
    // it, the mix of the whole range takes their place.
    const own = combo === null ? null : block?.comboStrategy?.topActions;
    const mix = own?.map(({ action, freq }) => ({ label: action, freq })) ?? nodeRead.policy.mix;
    // The two most frequent actions are told. toSorted leaves the mix of the read as it is.
    const [first, second] = mix.toSorted((a, b) => b.freq - a.freq);
    // With a single action `second` is undefined, and flatMap drops it.
    const told = [first, second].flatMap(action =>
      action ? `${formatActionCode(action.label)} ${formatPctShort(action.freq)}` : [],
    );
    // Later actions continue the sentence in small letters: "Check 70%, bet 3.6bb 30%".
    const played = told
      .map((text, place) => (place > 0 ? text.charAt(0).toLowerCase() + text.slice(1) : text))
      .join(', ');
    // Other tags say nothing about what the range is made of, so they get the actions alone.
    const isOfComposition = /COMPOSITION|LEVERAGE|SMALL_BET|OVERBET|BALANCE/.test(tag);
    const composition = isOfComposition ? ` ${compositionSentence(seat, sharesOf(block?.heroRange))}` : '';
    return { title: 'Solver policy', text: `${played}.${composition}` };
  },

  price({ nodeRead: { price } }) {
    // Without a bet to face there are no figures, so the label has to stand by itself.
    if (!price) return { title: 'The price', text: '' };
    const [needed, defended, mdf] = [price.requiredEq, price.continueShare, price.mdf].map(formatPctShort);
    return {
      title: 'The price',
      text: `${bbOf(price.toCall)} to call needs ${needed} equity. The range continues ${defended} against a minimum defence of ${mdf}.`,
    };
  },

  range(it) {
    const { tag } = it;
    const title = 'Range against range';
    if (/^\[RANGE:(ADVANTAGE|REASON):/.test(tag)) return { title, ...tellAdvantage(it) };
    // Whatever else has this slot is about the range of the one who acts: the tags of
    // "[RANGE:HERO:" and of the composition.
    return { title, ...(tag.startsWith('[RANGE:VILLAIN:') ? tellVillainRange(it) : tellOwnRange(it)) };
  },

  stack({ tag, nodeRead: { spr, pot } }) {
    // Has to come before the plans, which all speak of bets still to be made.
    if (spr === 0) return { title: 'Stack against pot', text: 'All the chips of the shorter stack are in.' };
    // The ratio times the pot gives the chips behind: 3.4 with a pot of 50 makes 170. Null means
    // that the ratio is not known, which is not the same as 0.
    const depth =
      spr === null
        ? 'Stack depth at this node.'
        : `The shorter stack is ${spr.toFixed(1)} pots, ${bbOf(spr * pot)} behind a ${bbOf(pot)} pot.`;
    // "[SPR:MEDIUM:3.4]" contains none of the parts, so its text ends with the depth.
    const [, follows = ''] = STACK_PLANS.find(([part]) => tag.includes(part)) ?? [];
    return { title: 'Stack against pot', text: depth + follows };
  },

  board({ tag, nodeRead: { board }, block }) {
    const next = block?.handFeatures?.nextStreetAnalysis?.summary;
    // Without a summary of the next street, such a tag gets the general text about the board
    // below.
    if (tag.startsWith('[BOARD:NEXT_STREET:') && next) {
      const { bestCard, worstCard, gains, losses } = next;
      return {
        title: 'The board',
        text: `Best next card ${bestCard}, worst ${worstCard}; ${gains} cards help you and ${losses} hurt.`,
      };
    }
    const { textureTags = [], flushPossible, straightPossible } = block?.boardAnalysis ?? {};
    // "unpaired" contains "paired" and "disconnected" contains "connected", so the pattern lets
    // both through and they have to be taken out by name.
    const texture = textureTags.filter(
      one => /monotone|two-tone|rainbow|paired|connected/.test(one) && one !== 'unpaired' && one !== 'disconnected',
    );
    const draws = `${flushPossible ? 'flush draws are live' : 'no flush draw'}, ${straightPossible ? 'straight draws are live' : 'no straight draw yet'}`;
    // An empty texture is filtered out, or the text would start with a semicolon. Without a block
    // nothing is known about draws, so nothing is said about them.
    const facts = block ? `${[texture.join(', '), draws].filter(Boolean).join('; ')}.` : '';
    return { title: 'The board', text: `${board.join(' ')}: ${facts}` };
  },

  // The label says it all for a tag of a hand that carries no figures of its own.
  combo: () => ({ title: 'This hand', text: '' }),
};

const bbOf = (chips: number) => `${chipsToBb(chips).toFixed(1)}bb`;

/**
 * The first part found anywhere in the tag decides. Each text begins with a space because it is
 * appended to the depth, and "Three streets" is changed to two off the flop by withStreetsLeft.
 */
const STACK_PLANS = [
  ['COMMITTED', ' Any bet now commits the rest.'],
  ['PROTECTION', ' One bet takes a big share of what is left, so a pair has to protect itself now.'],
  ['BUILD_POT', ' Three streets fit, so strong hands can start building.'],
  ['MULTI_STREET', ' Deep enough that every street stays live.'],
] as const;

/**
 * A missing block or range counts as one without categories.
 */
const sharesOf = (range: Pick<TagBlock['heroRange'], 'categories'> | undefined) =>
  rangeCompositionShares(range?.categories ?? []);

function tellAdvantage({ nodeRead, block, seat, villainSeat }: Facts): Omit<Told, 'title'> {
  const { fineComp, actor } = nodeRead;
  const advantage = block?.rangeAdvantage;
  const percent = (figure: number) => `${Math.round(figure)}%`;
  // Rounded before it is taken from 100, so the two sides add up: 54.6 is told as 55% against 45%.
  const heroEquity = Math.round(advantage?.heroEquity ?? 0);
  // The loose comparison catches null and undefined alike, while a share of 0 is still told.
  const pot =
    advantage?.heroEvShare == null ? '' : `, and the solve gives ${seat} ${percent(advantage.heroEvShare)} of the pot`;
  const equity = advantage ? `${seat} range equity ${heroEquity}% against ${100 - heroEquity}%${pot}. ` : '';
  // The block's own figures come first; only where one is missing is the value share added up from
  // the categories of that range.
  const [hero, villain] = [
    advantage?.heroValuePct ?? sharesOf(block?.heroRange).value,
    advantage?.villainValuePct ?? sharesOf(block?.villainRange).value,
  ];
  const { strong } = TAG_TIER_COLORS;
  const own = refsTo(actor, fineComp.hero.filter(isValueClass), `${seat}'s value hands`, strong);
  const his = refsTo(otherSide(actor), fineComp.villain.filter(isValueClass), `${villainSeat}'s value hands`, strong);
  // Own hands lead and the other side's go along in `also`. If one side has no value hands, the
  // other stands alone, and if neither has any, the refs are null.
  return {
    text: `${equity}Value hands: ${percent(hero)} of ${seat}'s range against ${percent(villain)} of ${villainSeat}'s.`,
    refs: own && his ? { ...own, also: { actor: his.actor, combos: his.combos } } : (own ?? his),
  };
}

function tellVillainRange({ tag, nodeRead, block, villainSeat }: Facts): Omit<Told, 'title'> {
  const isPolar = tag.includes('POLARIZED');
  // A polarized range is lit at both ends, and any other shape in its middle.
  const tiers = isPolar ? ['strong', 'air'] : ['pair'];
  return {
    text: compositionSentence(villainSeat, sharesOf(block?.villainRange)),
    refs: refsTo(
      otherSide(nodeRead.actor),
      nodeRead.fineComp.villain.filter(({ tier }) => tiers.includes(tier)),
      `${villainSeat}'s ${isPolar ? 'strong hands and air' : 'medium hands'}`,
      TAG_TIER_COLORS.pair,
    ),
  };
}

/**
 * The first part that the tag contains decides. A class of the pair tier that counts as value is
 * lit under VALUE and kept out of MARGINAL, so the two never share a hand.
 */
const COMPOSITIONS: [part: string, counts: (one: CompositionGroup) => boolean, words: string, color: string][] = [
  ['VALUE', isValueClass, 'value hands', TAG_TIER_COLORS.strong],
  ['DRAW', ({ tier }) => tier === 'draw', 'draws', TAG_TIER_COLORS.draw],
  ['AIR', ({ tier }) => tier === 'air', 'air', TAG_TIER_COLORS.air],
  ['MARGINAL', one => one.tier === 'pair' && !isValueClass(one), 'weaker pairs', TAG_TIER_COLORS.pair],
];

function tellOwnRange({ tag, nodeRead, block, seat }: Facts): Omit<Told, 'title'> {
  const text = compositionSentence(seat, sharesOf(block?.heroRange));
  const found = COMPOSITIONS.find(([part]) => tag.includes(part));
  // "[RANGE:HERO:POLARIZED]" names no kind of hand, so it gets the sentence and lights nothing.
  if (!found) return { text };
  const [, counts, words, color] = found;
  return { text, refs: refsTo(nodeRead.actor, nodeRead.fineComp.hero.filter(counts), `${seat}'s ${words}`, color) };
}
