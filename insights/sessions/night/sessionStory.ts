/*
 * Tells a night in a few short beats and decides which are worth telling. buildSessionStory works
 * out what kinds of claim the night can bear, runs those entries of BEATS whose needs are met,
 * sorts what they return by notability and cuts the list. The arc beat stands outside that table
 * and goes first where there is one. A beat function answers null when its facts are missing or
 * too weak; otherwise it takes wording from the JSON texts, with the seed handed on for the choice
 * of variant, and fills in the figures. Nothing is kept between calls.
 */
import { groupBy } from '../../../figures/groupBy';
import { sumOf } from '../../../figures/sums';
import { fillText } from '../../../words/fillText';
import { capitalized, pluralS } from '../../../words/forms';
import { type ResultTone, toneOf, wholeBbText } from '../figures';
import type { AllInActivity } from './allInActivity';
import type { AllInEv } from './allInEv';
import type { BluffSuccess } from './bluffSuccess';
import type { CardDeadChapter, CardDeadSignal } from './cardDead';
import texts from './data/storyTexts.json';
import type { SignalHand } from './nightHands';
import type { ShowdownCollision } from './showdownCollision';
import { type ArcShape, dwarfsResult, type TiltAfterLoss } from './signals';
import {
  asHeadline,
  handClassOf,
  pickStoryVariant,
  positionWords,
  potTypeWords,
  rankLettersOf,
  tellClaims,
} from './storyWords';

/** A night in at most four beats. A quiet one had nothing to tell. */
export type SessionNarrative = { beats: StoryBeat[]; quiet: boolean };

export type StoryBeat = {
  id: string;
  /** At most one beat of each is told. */
  category: string;
  icon: string;
  headline: string;
  body: string;
  tone: ResultTone;
  /**
   * Ranks the beats against each other, and from NOTABLE upwards keeps the night from being quiet.
   */
  notability: number;
  /** Whether it happened, or only looks that way. */
  tier: 'fact' | 'inference';
  /** The hand that shows it. */
  handId?: number;
  heroCards?: string[];
};

/**
 * Everything the beats draw on, worked out beforehand. A signal that is null silences its beat,
 * and the hands must be in the order of play for the streak, the tempo and the arc's check to mean
 * anything.
 */
export type StoryFacts = {
  hands: SignalHand[];
  netBb: number;
  arcShape: ArcShape | null;
  cardDead: (CardDeadSignal & { chapter: CardDeadChapter | null }) | null;
  tiltAfterLoss: TiltAfterLoss | null;
  allIn: AllInActivity | null;
  allInEv: AllInEv;
  collision: ShowdownCollision | null;
  bluff: BluffSuccess | null;
  bucket: FormatBucket;
  tableCount: number | null;
  /** Hands that were picked, not played one after the other. */
  collection: boolean;
  /** It is still being played. */
  isRunning?: boolean;
  /** Chooses the wording. */
  seed: number;
};

export type FormatBucket = 'cash' | 'mtt';

/**
 * Starting values, to which most beats add a bonus that grows with the figures up to a cap. The
 * caps keep one huge pot from lifting a weak kind of beat above every stronger one.
 */
const STORY_NOTABILITY = { spine: 1, factHigh: 0.7, factCtx: 0.42, inference: 0.34 };
const MOST_BEATS = 4;
const NOTABLE = 0.6;

export function buildSessionStory(facts: StoryFacts): SessionNarrative {
  if (facts.hands.length === 0) return { beats: [], quiet: true };
  // The keys are those of Need, so that a beat's needs can be looked up here directly.
  const has = { course: !facts.collection, sum: facts.bucket === 'cash', end: !facts.isRunning };
  // The arc needs a course and a sum but no end, because it has a wording of its own for a night
  // still being played.
  const arc = has.course && has.sum ? arcBeat(facts) : null;
  // Needs are checked before a beat is told, so the functions themselves need not ask about the
  // format. Null answers vanish in the flatMap, and since the sort is stable, the order of BEATS
  // settles a tie.
  const others = BEATS.filter(({ needs = [] }) => needs.every(need => has[need]))
    .flatMap(({ tell }) => tell(facts) ?? [])
    .sort((a, b) => b.notability - a.notability);
  // Quiet takes two things: no other beat reaches NOTABLE, and the arc is either absent or flat. A
  // climb or a slide is enough of a story by itself.
  const quiet = !others.some(({ notability }) => notability >= NOTABLE) && (!arc || arc.icon === 'arc-flat');
  // On a quiet night the flat arc stands alone and weaker beats are dropped. Without an arc, as in
  // a tournament, those weaker beats are still returned, with quiet set. Where an arc leads, three
  // places are left for the others.
  const beats = quiet && arc ? [arc] : [...(arc ? [arc] : []), ...others].slice(0, MOST_BEATS);
  // Some begin with what they speak of: "Limped pots ran hot".
  return { beats: beats.map(beat => ({ ...beat, headline: capitalized(beat.headline) })), quiet };
}

/**
 * What not every night has. Picked hands have no course. The big blinds of a tournament rise, so that they have no sum: somebody
 * who went broke would have climbed. And what is still being played has no end.
 */
type Need = 'course' | 'sum' | 'end';
type Tell = (facts: StoryFacts) => StoryBeat | null;

/** Each has a category of its own. Of equally notable ones the first here is told first. */
const BEATS: { needs?: Need[]; tell: Tell }[] = [
  { tell: allInBeat, needs: ['sum'] },
  { tell: allInLuckBeat },
  { tell: collisionBeat },
  { tell: bluffBeat },
  { tell: heaterBeat, needs: ['course'] },
  { tell: cardDeadBeat, needs: ['course'] },
  { tell: tiltBeat, needs: ['course'] },
  { tell: positionBeat, needs: ['sum'] },
  { tell: potTypeBeat, needs: ['sum'] },
  { tell: tempoBeat, needs: ['course', 'sum', 'end'] },
  { tell: tablesBeat },
];

/**
 * For beats whose id serves as their category too.
 */
const named = (id: string) => ({ id, category: id });
/**
 * For texts that tell the direction in words, where a sign would say it twice.
 */
const unsigned = (bb: number) => wholeBbText(Math.abs(bb), false);

/**
 * The line of the whole night. The tone follows the icon where that points up or down, and
 * otherwise the final result, with 2 BB to either side counting as neutral.
 */
function arcBeat({ arcShape, hands, isRunning, seed }: StoryFacts): StoryBeat | null {
  if (!arcShape) return null;
  const { shape, peakBb, troughBb, finalBb, giveBackBb, recoveredBb } = arcShape;
  const { icon, headlines, body, soFar } = texts.arc[shape];
  const final = wholeBbText(finalBb);
  // Close to zero the words speak of an even night instead of quoting a tiny figure.
  const isEven = Math.abs(finalBb) < 2;
  const toneByFinal = finalBb > 2 ? 'good' : finalBb < -2 ? 'bad' : 'neutral';
  // All placeholders are supplied whichever text is chosen. The zeros for a missing give-back or
  // recovery only fill the slot.
  const told = fillText(isRunning ? soFar : body, {
    final,
    peak: wholeBbText(peakBb),
    trough: wholeBbText(troughBb),
    n: hands.length,
    giveBack: unsigned(giveBackBb ?? 0),
    recovered: wholeBbText(recoveredBb ?? 0),
    where: isEven ? 'near even' : `at ${final}`,
    result: isEven ? 'essentially even' : final,
  });
  return {
    ...named('session-shape'),
    icon,
    headline: pickStoryVariant(seed, 'shape', headlines),
    body: tellClaims(told, isAsTold(arcShape, hands)),
    tone: icon === 'arc-up' ? 'good' : icon === 'arc-down' ? 'bad' : toneByFinal,
    notability: STORY_NOTABILITY.spine,
    tier: 'fact',
  };
}

/** What a night moves by before it is a drawdown or a swing to speak of. */
const MUCH_BB = 25;

/** Whether the figures bear out what the text says of the way there. */
function isAsTold({ shape, peakBb, troughBb, finalBb }: ArcShape, hands: SignalHand[]): boolean {
  const swing = peakBb - troughBb;
  // A roller-coaster can also come from the later rule, which asks for a large swing alone. With a
  // swing of 80 and a final 30, 80 is not above 4 * 30, so the text's claim does not hold.
  if (shape === 'roller-coaster') return dwarfsResult({ swing, final: finalBb });
  // A flat night is judged by its whole swing, the others by the worst setback against their final
  // direction. A final of exactly 0 gives direction 0, hence a setback of 0.
  return (shape === 'flat' ? swing : furthestBack(hands, Math.sign(finalBb))) < MUCH_BB;
}

/** The deepest fall on the way up, or the highest climb on the way down. */
function furthestBack(hands: SignalHand[], direction: number): number {
  // Multiplying by the direction turns a losing night upside down, so one loop serves both.
  // Results of 30, -10 and 20 on a winning night put the way at 30, 20 and 40, and the deepest
  // setback is 10.
  let [way, furthest, back] = [0, 0, 0];
  for (const { bb } of hands) {
    way += bb * direction;
    furthest = Math.max(furthest, way);
    back = Math.max(back, furthest - way);
  }
  return back;
}

/**
 * The size of the net result adds to the notability only up to 32 BB, where 32 / 400 meets the cap
 * of 0.08.
 */
function allInBeat({ allIn, seed }: StoryFacts): StoryBeat | null {
  if (!allIn || allIn.pots === 0) return null;
  const { pots, won, lost, netBb } = allIn;
  const words = { pots, won, lost, s: pluralS(pots), net: wholeBbText(netBb) };
  return {
    ...named('allin'),
    icon: 'swords',
    tone: toneOf(netBb),
    tier: 'fact',
    headline: fillText(pickStoryVariant(seed, 'allin-cash-h', texts.allIn.headlines), words),
    body: fillText(pickStoryVariant(seed, 'allin', texts.allIn.bodies), words),
    notability: STORY_NOTABILITY.factCtx + Math.min(pots / 14, 0.1) + Math.min(Math.abs(netBb) / 400, 0.08),
  };
}

function allInLuckBeat({ allInEv }: StoryFacts): StoryBeat | null {
  const { evHands, avgEquity, ranBb } = allInEv;
  // One all-in says little about luck, and a gap under 1 BB is not worth a beat.
  if (evHands < 2 || Math.abs(ranBb) < 1) return null;
  const { headline, body, verdicts } = texts.allInLuck;
  const isAbove = ranBb >= 0;
  // Together with the side this forms the key of the verdict: 12 BB below expectation reads
  // slightlyBelow, 35 BB above reads wellAbove.
  const howFar = Math.abs(ranBb) < 20 ? 'slightly' : 'well';
  return {
    ...named('allin-ev'),
    icon: 'luck',
    tone: toneOf(ranBb),
    tier: 'fact',
    headline: fillText(headline, { amount: unsigned(ranBb), side: isAbove ? 'above' : 'below' }),
    body: fillText(body, {
      hands: evHands,
      s: pluralS(evHands),
      equity: Math.round(avgEquity * 100),
      verdict: verdicts[`${howFar}${isAbove ? 'Above' : 'Below'}`],
    }),
    notability: STORY_NOTABILITY.factHigh + Math.min(Math.abs(ranBb) / 200, 0.12),
  };
}

/**
 * Tells the one collision that was picked. The bonus for size is full at 20 BB, and a win is
 * ranked 0.05 lower than a loss of the same size.
 */
function collisionBeat({ collision }: StoryFacts): StoryBeat | null {
  if (!collision) return null;
  const { handId, heroCards, villainCards, heroHand, villainHand, clashWord, premiumPair, lost, bb } = collision;
  // A premium pair that lost has texts of its own and goes before the rest. Otherwise the key is
  // built from the outcome, such as lostClash for two hands of the same category and won for a win
  // without a clash.
  const { headline, body } =
    texts.collision[premiumPair ?? (`${lost ? 'lost' : 'won'}${clashWord ? 'Clash' : ''}` as const)];
  const words = {
    hero: heroHand,
    Hero: asHeadline(heroHand),
    villain: villainHand,
    amount: unsigned(bb),
    clash: clashWord ?? '',
    Clash: asHeadline(clashWord ?? ''),
    r: rankLettersOf(heroCards),
    s: rankLettersOf(villainCards),
  };
  return {
    id: 'collision',
    category: 'showdown-collision',
    tier: 'fact',
    handId,
    heroCards,
    icon: lost ? 'loss' : 'trophy',
    tone: lost ? 'bad' : 'good',
    headline: fillText(headline, words),
    body: fillText(body, words),
    notability: STORY_NOTABILITY.factHigh + Math.min(Math.abs(bb) / 200, 0.1) - (lost ? 0 : 0.05),
  };
}

/**
 * Three grades of evidence, the strongest first: at least two shoved bluffs, at least two bluffs
 * of any kind, or merely river bets. They are ranked in that order as well, at about 0.8, 0.65 and
 * no more than 0.56, so river bets alone leave a night quiet.
 */
function bluffBeat({ bluff, seed }: StoryFacts): StoryBeat | null {
  if (!bluff) return null;
  const { example, shoveBluffs, bluffs, bluffsThrough, riverBets, gotThrough, value, valuePaid } = bluff;
  const beat = { ...named('bluff-success'), icon: 'bluff', tier: 'fact' as const };
  // Without an example there is nothing to spread, and the beat simply carries no hand.
  const shown = example && { handId: example.handId, heroCards: example.heroCards };
  const handClass = handClassOf(example?.heroCards ?? []);

  if (shoveBluffs >= 2) {
    const through = bluff.shoveBluffsThrough;
    const words = { n: through, r: shoveBluffs, rest: shoveBluffs - through, class: handClass };
    // The order matters little here, since at least two shoves rule out that none and all are the
    // same number.
    const part = through === 0 ? 'noneThrough' : through === shoveBluffs ? 'allThrough' : 'someThrough';
    // The sentence about the example is added only where its hand has a class to name.
    const end = example?.gotThrough ? texts.shoveBluffs.exampleThrough : texts.shoveBluffs.exampleCalled;
    return {
      ...beat,
      ...shown,
      tone: through * 2 >= shoveBluffs ? 'good' : 'bad',
      headline: fillText(texts.shoveBluffs.headline, words),
      body: fillText(texts.shoveBluffs[part] + (handClass && end), words),
      notability: 0.72 + Math.min(shoveBluffs / 12, 0.08),
    };
  }
  if (bluffs >= 2) {
    const words = {
      bluffs,
      through: bluffsThrough,
      value,
      valuePaid,
      class: handClass,
      bet: example?.isShove ? 'jam' : 'barrel',
      end: example?.gotThrough ? 'through' : 'called',
    };
    // An example hand is preferred. Failing that, the value bets are mentioned once there were
    // three, and otherwise the body ends without an addition.
    const end = handClass ? texts.bluffs.example : value >= 3 ? texts.bluffs.value : '';
    return {
      ...beat,
      ...shown,
      tone: bluffsThrough * 2 >= bluffs ? 'good' : 'bad',
      headline: fillText(pickStoryVariant(seed, 'bluff', texts.bluffs.headlines), words),
      body: fillText(texts.bluffs.body + end, words),
      notability: 0.55 + Math.min(bluffs / 12, 0.1),
    };
  }
  // Too few bluffs to judge, so the tone stays neutral and only the share of river bets that got
  // through is told.
  const words = { through: gotThrough, bets: riverBets };
  return {
    ...beat,
    tone: 'neutral',
    headline: fillText(pickStoryVariant(seed, 'riverbet', texts.riverBets.headlines), words),
    body: fillText(texts.riverBets.body, words),
    notability: 0.46 + Math.min(riverBets / 60, 0.1),
  };
}

const LONG_STREAK = 4;

/**
 * Looks for the longest run of won pots. Lost runs are counted as well, because they compete for
 * the longest.
 */
function heaterBeat({ hands, seed }: StoryFacts): StoryBeat | null {
  let [longest, run] = [0, 0]; // below zero for lost pots
  // Pots under 1 BB are left out, so a stolen or folded blind neither lengthens a run nor breaks
  // it.
  for (const { bb } of hands.filter(hand => Math.abs(hand.bb) >= 1)) {
    // The product is positive only if the pot goes the way of the run. Results of 5, 3, -2 and 4
    // make the run 1, 2, -1 and 1.
    run = run * bb > 0 ? run + Math.sign(bb) : Math.sign(bb);
    // An equal run does not replace an earlier one. Four losses followed by four wins leave -4
    // here, and no heater is told.
    if (Math.abs(run) > Math.abs(longest)) longest = run;
  }
  if (longest < LONG_STREAK) return null;
  const words = { n: longest.toLocaleString() };
  return {
    ...named('streak'),
    icon: 'flame',
    tone: 'good',
    tier: 'fact',
    headline: fillText(pickStoryVariant(seed, 'heater', texts.heater.headlines), words),
    body: fillText(texts.heater.body, words),
    notability: STORY_NOTABILITY.factCtx + Math.min(longest / 12, 0.25),
  };
}

/**
 * A card-dead stretch is told only where it has a chapter, that is, an outcome to speak of besides
 * the dead cards.
 */
function cardDeadBeat({ cardDead, seed }: StoryFacts): StoryBeat | null {
  if (!cardDead?.chapter) return null;
  const { run, windowHands, netBb, doubleUps, kind, pivot } = cardDead.chapter;
  const { key, headlines, withPivot, plain, ...more } = texts.cardDead[kind];
  // Not every kind has a text for several doublings, hence the test for the key. One doubling is
  // told by the usual text with the pivot.
  const withDoubles = 'withDoubles' in more && doubleUps >= 2 ? more.withDoubles : withPivot;
  // Class and hit stay blank without a pivot hand, and the plain text is then used.
  const words = { run, window: windowHands, net: unsigned(netBb), class: '', hit: '' };
  if (pivot) Object.assign(words, { class: handClassOf(pivot.heroCards), hit: unsigned(pivot.bb) });
  return {
    ...named('card-dead'),
    icon: 'moon',
    tone: kind === 'collapsed' ? 'bad' : 'good',
    tier: 'fact',
    ...(pivot && { handId: pivot.handId, heroCards: pivot.heroCards }),
    headline: pickStoryVariant(seed, key, headlines),
    // After the hit he may have won some of it back.
    body: tellClaims(fillText(pivot ? withDoubles : plain, words), Math.abs(netBb) > Math.abs(pivot?.bb ?? 0)),
    notability: 0.6 + Math.min(Math.abs(netBb) / 400, 0.12),
  };
}

/**
 * The drop is seen in the scores but its cause is guessed, which makes this an inference. At 0.65
 * it still suffices to keep a night from being quiet.
 */
function tiltBeat({ tiltAfterLoss, seed }: StoryFacts): StoryBeat | null {
  if (!tiltAfterLoss?.fired) return null;
  const { scoreDrop, triggerCount } = tiltAfterLoss;
  return {
    ...named('tilt-after-loss'),
    icon: 'spark',
    tone: 'bad',
    tier: 'inference',
    headline: pickStoryVariant(seed, 'tilt', texts.tilt.headlines),
    body: fillText(texts.tilt.body, {
      drop: Math.round(scoreDrop),
      count: triggerCount,
      s: pluralS(triggerCount),
    }),
    notability: STORY_NOTABILITY.factHigh - 0.05,
  };
}

/**
 * Names the seat that made most of the difference. Its notability stays at or below 0.56, so it
 * can accompany a story but does not make one.
 */
function positionBeat({ hands, netBb, collection, seed }: StoryFacts): StoryBeat | null {
  // Small groups go before the top two are taken, so a seat with few hands can neither win nor
  // stand as the rival.
  const [top, second] = resultsBy(hands, ({ position }) => position).filter(group => group.hands >= 150);
  // The first must clearly outdo the second, whichever sign either has. A top of 120 passes
  // against 85, as 1.35 * 85 is 114.75, but fails against 90, which asks for 121.5.
  if (!top || !second || Math.abs(top.netBb) < 80 || Math.abs(top.netBb) < 1.35 * Math.abs(second.netBb)) return null;
  const { headlines, swingHeadline, body, scope, collectionScope } = texts.position;
  // A seat can only have carried the night if both it and the night won, and if the hands were
  // played as one night.
  const hasCarried = !collection && top.netBb > 0 && netBb > 0;
  const words = {
    pos: positionWords(top.key),
    net: wholeBbText(top.netBb),
    n: top.hands,
    scope: collection ? collectionScope : scope,
  };
  return {
    ...named('position'),
    icon: 'seat',
    tone: toneOf(top.netBb),
    tier: 'inference',
    headline: fillText(hasCarried ? pickStoryVariant(seed, 'pos', headlines) : swingHeadline, words),
    body: fillText(body, words),
    notability: Math.min(0.6, STORY_NOTABILITY.inference + Math.min(Math.abs(top.netBb) / 500, 0.22)),
  };
}

function potTypeBeat({ hands, seed }: StoryFacts): StoryBeat | null {
  // The groups come largest first, so this finds the largest that also has enough hands. A bigger
  // sum from fewer than 40 hands is passed over.
  const top = resultsBy(hands, ({ potType }) => potType).find(
    group => group.hands >= 40 && Math.abs(group.netBb) >= 60,
  );
  if (!top) return null;
  const kind = potTypeWords(top.key);
  const words = { words: kind, Words: capitalized(kind), net: wholeBbText(top.netBb), n: top.hands };
  const headlines = top.netBb >= 0 ? texts.potType.won : texts.potType.lost;
  return {
    ...named('pot-type'),
    icon: 'coins',
    tone: toneOf(top.netBb),
    tier: 'inference',
    headline: fillText(pickStoryVariant(seed, 'pottype', headlines), words),
    body: fillText(texts.potType.body, words),
    notability: Math.min(0.56, STORY_NOTABILITY.inference + Math.min(Math.abs(top.netBb) / 400, 0.18)),
  };
}

/** What the hands with the same key brought, the largest sum first. */
const resultsBy = (hands: SignalHand[], keyOf: (hand: SignalHand) => string | null) =>
  [...groupBy(hands, keyOf)]
    .flatMap(([key, group]) => (key ? { key, hands: group.length, netBb: sumOf(group, ({ bb }) => bb) } : []))
    .sort((a, b) => Math.abs(b.netBb) - Math.abs(a.netBb));

/** A night that moves by no more than this share of its beginning has flattened out. */
const FLAT_SHARE = 0.25;

/**
 * Asks whether the first or the last third made the result. The least result of 20 BB also keeps
 * the shares below from being divided by almost nothing.
 */
function tempoBeat({ hands, netBb, seed }: StoryFacts): StoryBeat | null {
  if (hands.length < 150 || Math.abs(netBb) < 20) return null;
  // At least 50, given the 150 hands asked for above. A third of 0 would make slice(-third) take
  // the whole night.
  const third = Math.floor(hands.length / 3);
  const front = sumOf(hands.slice(0, third), ({ bb }) => bb);
  const back = sumOf(hands.slice(-third), ({ bb }) => bb);
  // A part of the opposite sign gives a negative share and fails. With a net of 50, a part of 35
  // passes: its share is 0.7 and it has at least 30 BB.
  const isMostOfIt = (part: number) => part / netBb >= 0.55 && Math.abs(part) >= 30;
  const beatOf = (part: number, key: string, headlines: string[], body: string, lessBy: number): StoryBeat => ({
    ...named('tempo'),
    icon: 'tempo',
    tone: toneOf(part),
    tier: 'inference',
    headline: pickStoryVariant(seed, key, headlines),
    body: fillText(body, { part: wholeBbText(part), net: wholeBbText(netBb) }),
    notability: STORY_NOTABILITY.inference - lessBy,
  });
  const { lateWon, lateLost, lateBody, lateTurnBody, early, earlyBody, earlyTurnBody } = texts.tempo;
  // Where both ends qualify, the late one is told and the early one is not looked at.
  if (isMostOfIt(back)) {
    // A part of the night that brought more than all of it accounts for none of it.
    const body = Math.abs(back) > Math.abs(netBb) ? lateTurnBody : lateBody;
    return beatOf(back, 'tempoback', back >= 0 ? lateWon : lateLost, body, 0.04);
  }
  if (!isMostOfIt(front)) return null;
  // With a front of 50 and a net of 60 the rest moved by 10, within the 12.5 allowed, so the night
  // counts as flat afterwards.
  const isFlatAfter = Math.abs(netBb - front) <= Math.abs(front) * FLAT_SHARE;
  return beatOf(front, 'tempofront', early, isFlatAfter ? earlyBody : earlyTurnBody, 0.05);
}

/**
 * The only count that is told without any result. At 0.36 it merely fills a free place.
 */
function tablesBeat({ tableCount }: StoryFacts): StoryBeat | null {
  if (tableCount === null || tableCount < 4) return null;
  return {
    ...named('multi-table'),
    icon: 'layers',
    tone: 'neutral',
    tier: 'fact',
    headline: fillText(texts.tables.headline, { n: tableCount }),
    body: texts.tables.body,
    notability: STORY_NOTABILITY.factCtx - 0.06,
  };
}
