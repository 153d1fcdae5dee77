import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { type ActionKind, actionKindOf, isSizedAggression, playOf } from '../../poker/actionCodes';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import type { StepChain } from '../../readWorker/steps/stepChain';
import { STREET_WORDS } from '../../study/solves';
import { copyText } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import { villainLine } from '../line/villainLine';
import { isAggressiveKind } from '../phrases/actions';
import { factsOf, MOSTLY_SPLITS, type ReadDecision, readDecision } from '../readDecision';
import { classifyHeroHand, type HandStrength } from './handStrength';

/** The play in a word or two, such as "Bluff Catcher", and what it is like. */
export type ReadWord = {
  word: ReadWordId;
  name: string;
  tagline: string;
  role: ReadWordRole;
  roleLabel: string;
  color: string;
  icon: ReadWordIcon;
  qualifier: string | null;
  purity: Purity;
  /** "a strong lean" */
  grade: string;
  /** "First to act" */
  stance: string;
  /** "Flop" */
  street: string;
  cls: HandStrength['cls'];
  /** From 0 to 1. */
  mags: Record<ReadWordAxis, number>;
};
export type ReadWordId = CopyKey extends infer Key ? (Key extends `word.${infer Id}.name` ? Id : never) : never;
export type ReadWordRole = CopyKey extends infer Key ? (Key extends `word.role.${infer Role}` ? Role : never) : never;
export type ReadWordIcon = Exclude<ReadWordRole, 'pot_control'>;
export type ReadWordAxis = 'HAND' | 'POLICY' | 'RANGE' | 'VILLAIN' | 'LATER';
type Purity = 'pure' | 'lean' | 'mix';

const ROLE_COLORS: Record<ReadWordRole, string> = {
  clear_value: '#5EC08A',
  value_premium: '#46B57E',
  bluff_catcher: '#E0B341',
  give_up: '#8A9096',
  protection: '#5B8DEF',
  trap: '#B07BE0',
  equity_realization: '#3FB6A0',
  mixed: '#C9A227',
  pot_control: '#B07BE0',
};

/** The role of each play. An icon stands beside it where it is another one. */
const READ_WORDS: Record<ReadWordId, [role: ReadWordRole, icon?: ReadWordIcon]> = {
  value_bet: ['value_premium'],
  thin_value: ['clear_value'],
  merge_pressure: ['protection'],
  range_bet: ['clear_value', 'value_premium'],
  protection_bet: ['protection'],
  the_semibluff: ['equity_realization'],
  optional_stab: ['mixed'],
  blocker_bluff: ['give_up'],
  pure_bluff: ['give_up'],
  induce: ['trap'],
  slow_play: ['trap'],
  pot_control_value: ['pot_control', 'trap'],
  keep_in: ['pot_control', 'trap'],
  check_to_realize: ['equity_realization'],
  the_yield: ['give_up'],
  check_and_see: ['give_up', 'mixed'],
  check_and_decide: ['give_up', 'mixed'],
  check_down: ['give_up'],
  thin_value_or_check: ['mixed'],
  indifference: ['mixed'],
  clear_fold: ['give_up'],
  close_fold: ['give_up'],
  fold_or_fight: ['bluff_catcher', 'trap'],
  threshold_defense: ['bluff_catcher'],
  bluff_catcher: ['bluff_catcher'],
  price_defense: ['bluff_catcher'],
  the_peel: ['equity_realization'],
  value_call: ['clear_value'],
  value_raise: ['value_premium'],
  committed_value: ['value_premium'],
  raise_bluff: ['give_up'],
  split_pot: ['mixed'],
};

/** The play as its name sees it. Of the reasons only those count that the chain shows. */
type Play = ReadDecision & {
  shown: Partial<StepFacts>;
  hand: HandStrength;
  /** What is done most, at its most played size. */
  kind: ActionKind;
  isAggressive: boolean;
  purity: Purity;
  /** Another action is played often, too. */
  hasCloseSecond: boolean;
  /** Null where there is only one size. */
  isSmallestBet: boolean | null;
  foldFreq: number;
  raiseFreq: number;
};

const isRiver = ({ street }: Play) => street === 'river';
/** A check ends the hand. */
const isShowdown = (it: Play) => isRiver(it) && it.isLastToAct;
const isMade = ({ hand }: Play) => hand.cls === 'value' || hand.cls === 'marginal';
const isValue = ({ hand }: Play) => hand.cls === 'value';
const isMarginal = ({ hand }: Play) => hand.cls === 'marginal';
const isAir = ({ hand }: Play) => hand.cls === 'air';
const isOnlyDraw = ({ hand }: Play) => hand.draw && !hand.strong;
const isCall = ({ kind }: Play) => kind === 'call';
const isFold = ({ kind }: Play) => kind === 'fold';
const pctOf = ({ shown: { STANDING: standing } }: Play, unknown: number) => standing?.pct ?? unknown;
const hasNearPrice = ({ shown: { PRICE: price } }: Play) => price !== undefined && Math.abs(price.surplus) <= 0.03;

/**
 * A name, the plays that it is for, and what its words claim of the hand. Where the solve denies that, the word is left to the next
 * name.
 */
type Rule = [word: ReadWordId, isFor: (it: Play) => boolean, isTrue?: (it: Play) => boolean];

const isPaid = ({ truths }: Play) => truths.isPaid;
const isAhead = ({ truths }: Play) => truths.isAhead;
const isEven = ({ truths }: Play) => truths.isEven;
const keepsPotSmall = ({ truths }: Play) =>
  truths.isAhead && truths.bet !== null && !truths.isPaid && (truths.check?.bets.share ?? 0) < 0.55;

/** Nobody has bet. The first that is for the play, and true of the hand, names it. */
const OPEN_BETS: Rule[] = [
  ['blocker_bluff', it => isAir(it) && removedOf(it) >= 0.15, it => it.truths.ahead <= 0.15],
  ['pure_bluff', it => isAir(it) && it.purity !== 'mix', it => it.truths.isNeverPaid],
  ['optional_stab', it => isAir(it) && it.purity === 'mix', it => it.truths.ahead <= 0.5 && it.truths.equity <= 0.5],
  ['the_semibluff', isOnlyDraw, it => !it.truths.isPaid],
  ['value_bet', isValue, isPaid],
  ['range_bet', it => it.isSmallestBet === true && hasRangeEdge(it)],
  ['thin_value', it => isMarginal(it) && it.isSmallestBet !== false, isPaid],
  ['merge_pressure', isMarginal, it => !isRiver(it)],
  ['indifference', it => it.hasCloseSecond && it.purity === 'mix', isEven],

  // For hands that would have no name.
  ['value_bet', isPaid],
  ['protection_bet', it => !isRiver(it), isAhead],
  ['the_semibluff', it => !isRiver(it) && (it.truths.bet?.continues.equity ?? 0) >= 0.15],
  ['pure_bluff', it => it.truths.isNeverPaid && it.truths.equity < 0.5 && !it.truths.foldsOnlyWorse],
  ['indifference', it => it.hasCloseSecond, isEven],
];

const OPEN_CHECKS: Rule[] = [
  ['induce', it => isMade(it) && airStabs(it) >= 0.12, it => it.truths.bluffs >= 0.08],
  ['pot_control_value', it => isValue(it) || (isMarginal(it) && pctOf(it, 0) >= 0.55), keepsPotSmall],
  ['check_to_realize', isOnlyDraw, it => !isMade(it) || !it.truths.isAhead],
  [
    'the_yield',
    it => isMarginal(it) && (foldsLater(it) >= 0.5 || pctOf(it, 1) <= 0.35),
    it => it.isLastToAct || it.truths.foldsToBet,
  ],
  ['check_and_see', it => isMarginal(it) && !isRiver(it) && pctOf(it, 0) < 0.55, it => !it.truths.isFarAhead],
  ['check_down', it => isAir(it) && it.purity !== 'mix', it => !it.hasCloseSecond && isGivingUp(it)],
  ['thin_value_or_check', it => it.hasCloseSecond && isMade(it), isEven],
  ['indifference', it => it.hasCloseSecond && it.purity === 'mix', isEven],
  ['pot_control_value', it => isMarginal(it) && isRiver(it), keepsPotSmall],

  // For hands that would have no name.
  ['slow_play', it => it.truths.isFarAhead && !isShowdown(it)],
  ['induce', it => isMade(it) && it.truths.equity >= 0.45 && it.truths.bluffs >= 0.12],
  ['keep_in', it => (it.truths.bet?.folds.ahead ?? 0) >= 0.85 && !isShowdown(it), isAhead],
  ['indifference', it => it.hasCloseSecond, isEven],
  ['the_yield', isShowdown],
  ['check_and_see', it => !isRiver(it) && it.truths.equity <= 0.65],
  ['check_and_decide', () => true],
];
/** Folds to a bet or, where none can come now, is behind. At the showdown it beats next to nothing. */
function isGivingUp(it: Play): boolean {
  if (!it.isLastToAct) return it.truths.foldsToBet;
  return isRiver(it) ? it.truths.equity <= 0.1 : !it.truths.isAhead;
}

const FACED: Rule[] = [
  ['clear_fold', it => isFold(it) && it.foldFreq >= 0.85, it => !it.truths.isCloseCall],
  ['fold_or_fight', it => isFold(it) && it.raiseFreq >= 0.1],
  [
    'threshold_defense',
    it => (it.foldFreq >= 0.2 && it.foldFreq <= 0.8) || (isCall(it) && hasNearPrice(it)),
    ({ truths }) => Math.abs(truths.callGains!) <= 2 * truths.evenGap,
  ],
  ['committed_value', it => it.kind === 'all-in' && isMade(it), isPaid],
  ['value_raise', it => it.kind === 'raise' && isMade(it), isPaid],
  ['raise_bluff', it => it.isAggressive, it => it.truths.equity <= 0.515 && !it.truths.foldsOnlyWorse],
  ['the_peel', it => isCall(it) && isOnlyDraw(it) && !isRiver(it), it => !it.truths.isAhead],
  ['value_call', it => isCall(it) && (isValue(it) || isEasyCall(it)), isAhead],
  ['bluff_catcher', it => isCall(it) && isMarginal(it) && isNearCall(it), catchesBluffs],
  ['value_call', it => isCall(it) && isMarginal(it), isAhead],
  ['price_defense', it => isCall(it) && isAir(it), it => it.truths.isCallPaid && it.truths.ahead <= 0.5],

  // For hands that would have no name.
  ['close_fold', isFold, it => it.truths.isCloseCall],
  ['value_raise', it => it.isAggressive, isPaid],
  ['split_pot', it => it.splits >= 0.5 && !isFold(it)],
  ['bluff_catcher', isCall, catchesBluffs],
];
const isEasyCall = ({ shown: { SHOWDOWN_PRICE: showdown }, foldFreq, raiseFreq }: Play) =>
  (showdown?.margin ?? 0) > 0.1 || (foldFreq <= 0.02 && raiseFreq >= 0.1);
const isNearCall = (it: Play) =>
  it.foldFreq >= 0.05 || Math.abs(it.shown.SHOWDOWN_PRICE?.margin ?? 1) <= 0.06 || hasNearPrice(it);
function catchesBluffs({ truths }: Play): boolean {
  return truths.isCallPaid && truths.ahead >= 0.15 && truths.behind >= 0.1;
}

/** How much of what would call or raise the player's cards take away. */
function removedOf({ shown: { REMOVES: removes } }: Play): number {
  return removes && 'region' in removes ? removes.removed_share : 0;
}
function airStabs({ shown: { RETAINS: retains } }: Play): number {
  return retains && 'stab_air_share' in retains ? retains.stab_air_share : 0;
}
function foldsLater({ shown: { FUTURE_PRESSURE: pressure } }: Play): number {
  return pressure && !pressure.counterfactual ? (pressure.hero_folds_to_next_barrel ?? 0) : 0;
}
/** More strong hands. */
const hasRangeEdge = ({ shown: { RANGE_SHAPE: shape } }: Play) =>
  shape?.advantage === 'hero' && shape.top10_diff > 0.04;

/** Null for a play between the rules, such as a fold of 82%, and where he can't hold anything. */
export function classifyReadWord(chain: StepChain): ReadWord | null {
  if (!chain.figures.range) return null;
  const it = readPlay(chain);
  const rules = it.isFacing ? FACED : it.isAggressive ? OPEN_BETS : OPEN_CHECKS;
  const isSplit = it.splits >= MOSTLY_SPLITS && !isFold(it);
  const word = isSplit ? 'split_pot' : rules.find(([, isFor, isTrue]) => isFor(it) && (!isTrue || isTrue(it)))?.[0];
  if (!word) return null;
  const [role, icon] = READ_WORDS[word];
  return {
    word,
    ...nameOf(it, word),
    role,
    roleLabel: copyText(`word.role.${role}`),
    color: ROLE_COLORS[role],
    icon: icon ?? (role as ReadWordIcon),
    qualifier: qualifierOf(it, word),
    purity: it.purity,
    grade: copyText(`grade.${it.purity}`),
    stance: it.isFacing ? facingStanceText(it) : it.isLastToAct ? 'Checked to you' : 'First to act',
    street: STREET_WORDS[it.street],
    cls: it.hand.cls,
    mags: magnitudesOf(it),
  };
}

function readPlay(chain: StepChain): Play {
  const decision = readDecision(chain);
  const { played, isFacing, hero, board } = decision;
  const { mix } = chain.policy;
  const shown = factsOf(chain.steps);
  const shares = [...groupBy(mix, ({ label }) => playOf(label, isFacing))].map(([play, some]) => ({
    play,
    share: sumOf(some, ({ freq }) => freq),
  }));
  const shareOf = (wanted: string) => shares.find(({ play }) => play === wanted)?.share ?? 0;
  const bets = mix.filter(({ label }) => actionKindOf(label) === 'bet').map(({ label }) => Number(label.slice(1)));
  return {
    ...decision,
    shown,
    hand: classifyHeroHand(hero, board),
    kind: actionKindOf(played.code),
    isAggressive: isSizedAggression(played.code),
    purity: played.share >= 0.85 ? 'pure' : played.share >= 0.6 ? 'lean' : 'mix',
    hasCloseSecond: shares.some(({ play, share }) => play !== played.play && share >= 0.2),
    isSmallestBet: bets.length > 1 ? Number(played.code.slice(1)) === Math.min(...bets) : null,
    foldFreq: shareOf('fold'),
    raiseFreq: shareOf('raise'),
  };
}

function nameOf(it: Play, word: ReadWordId): Pick<ReadWord, 'name' | 'tagline'> {
  const { isFacing, isLastToAct, canBet, street, truths } = it;
  const isFirst = !isFacing && !isLastToAct;
  const tell = (name: CopyKey, tagline: CopyKey) => ({ name: copyText(name), tagline: copyText(tagline) });
  if (word === 'value_raise' && street === 'river')
    return tell('word.value_raise.name', 'word.value_raise.tagline_river');
  if (word === 'the_peel' && !canBet) return tell('word.the_peel.name_all_in', 'word.the_peel.tagline_all_in');
  if (word === 'value_call' && (!canBet || !truths.isCalledByBetter)) {
    return tell('word.value_call.name', 'word.value_call.tagline_no_raise');
  }
  if (word === 'merge_pressure' && !truths.isPaid) {
    return tell(
      'word.merge_pressure.name',
      `word.merge_pressure.tagline_${(truths.bet?.folds.ahead ?? 1) < 0.5 ? 'behind' : 'folds'}`,
    );
  }
  if (word === 'threshold_defense' && (isFold(it) || truths.callGains! <= 0)) {
    return tell('word.threshold_defense.name', 'word.threshold_defense.tagline_even');
  }
  if (word === 'slow_play' && street === 'river') return tell('word.slow_play.name', 'word.slow_play.tagline_river');
  if (word === 'check_down' || word === 'the_yield') {
    const name = word === 'check_down' && isFirst ? 'word.check_down.name_first_in' : (`word.${word}.name` as const);
    return tell(name, `word.${word}.tagline${isFirst ? '_first_in' : street === 'river' ? '_river' : ''}`);
  }
  return tell(`word.${word}.name`, `word.${word}.tagline`);
}

/** The first that holds. */
function qualifierOf(it: Play, word: ReadWordId): string | null {
  const { truths, isAggressive, kind, answer } = it;
  const { BRANCH_CONTRAST: contrast, RESPONSE: response, PRICE: price } = it.shown;
  const line = contrast?.supports;
  const backing = sumOf(
    it.chain.policy.mix.filter(({ label }) => playOf(label, false) === line),
    ({ freq }) => freq,
  );
  if (line && backing >= 0.35 && line !== it.played.play && truths.isEven) {
    return copyText('word.qualifier.against_the_grain', { line });
  }
  // Nobody folds to a check, or raises it.
  if (response && answer && isAggressive) {
    if (answer.fold >= 0.5) return copyText('word.qualifier.into_overfolds');
    if (answer.raise >= 0.2) return copyText('word.qualifier.raises_live');
    if (answer.raise <= 0.05) return copyText('word.qualifier.no_raise_coming');
  }
  if (kind === 'check' && airStabs(it) >= 0.12 && word !== 'induce' && truths.bluffs >= 0.08) {
    return copyText('word.qualifier.still_bluffs');
  }
  if (removedOf(it) >= 0.15 && !truths.blocksNoCalls) return copyText('word.qualifier.blockers_working');
  if (!price) return null;
  if (price.surplus > 0.03 && kind === 'call' && !truths.isThinCall) return copyText('word.qualifier.priced_in');
  return price.surplus < -0.02 && isFold(it) ? copyText('word.qualifier.paying_ahead') : null;
}

const CLASS_MAGNITUDES: Record<HandStrength['cls'], number> = { value: 0.85, marginal: 0.55, draw: 0.45, air: 0.2 };

function magnitudesOf({ shown, hand, played }: Play): ReadWord['mags'] {
  const { STANDING: standing, RANGE_SHAPE: shape, RESPONSE: response, FUTURE_PRESSURE: pressure } = shown;
  const edge = shape && (shape.advantage === 'hero' ? shape.top10_diff : -shape.top10_diff);
  const bets = pressure?.villain_bets_again_freq;
  return {
    HAND: standing ? Math.max(0.12, standing.pct) : CLASS_MAGNITUDES[hand.cls],
    POLICY: Math.max(0.15, played.share),
    RANGE: edge === undefined ? 0.4 : Math.min(1, Math.max(0.15, 0.5 + 2.5 * edge)),
    VILLAIN: Math.max(0.15, response?.fold ?? bets ?? 0.35),
    LATER: bets === undefined ? (hand.draw ? 0.7 : 0.3) : Math.max(0.15, bets),
  };
}

/** "Facing his double barrel" */
function facingStanceText({ shown: { LINE_FILTER: line }, street }: Play): string {
  const last = line && villainLine(line).at(-1);
  if (!last || last.street !== street || !isAggressiveKind(last.noun) || last.name === 'bet') {
    return copyText('word.stance.facing');
  }
  return last.name === 'raise'
    ? copyText('word.stance.facing_raise')
    : copyText('word.stance.facing_line', { name: last.name });
}
