import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { type ActionKind, actionKindOf, isSizedAggression, playOf } from '../../poker/actionCodes';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import type { StepChain } from '../../readWorker/steps/stepChain';
import { isPaying } from '../../readWorker/truths/handTruths';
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
const isMade = ({ hand }: Play) => hand.cls === 'value' || hand.cls === 'marginal';
const isOnlyDraw = ({ hand }: Play) => hand.draw && !hand.strong;
const isWeak = ({ truths }: Play) => truths.ahead <= 0.3 && truths.equity <= 0.4;
/** He bets a good part of his range at a check although the hand beats it. */
const isBluffedAt = ({ truths: { check, bluffs } }: Play) => bluffs >= 0.12 && check!.bets.ahead >= 0.4;
const foldsToBet = ({ truths }: Play) => truths.foldsToBet;

/** What each name says must be true of the hand. Who finds none for it tells what is played, and no more. */
type Rule = [word: ReadWordId, holds: (it: Play) => boolean];

/** Nobody has bet. The first rule that holds names the play. */
const OPEN_BETS: Rule[] = [
  ['thin_value', it => it.truths.isPaid && isOnlyPaidSmall(it)],
  ['range_bet', it => it.truths.isPaid && isMade(it) && it.isSmallestBet === true && hasRangeEdge(it)],
  ['value_bet', it => it.truths.isPaid],
  ['protection_bet', it => it.truths.isAhead && !isRiver(it)],
  [
    'the_semibluff',
    it => !isRiver(it) && !isMade(it) && (it.truths.bet?.continues.equity ?? 0) >= (it.hand.draw ? 0.12 : 0.2),
  ],
  ['blocker_bluff', it => it.truths.ahead <= 0.1 && it.truths.blocksCalls && it.truths.isNeverPaid],
  ['optional_stab', it => it.purity === 'mix' && isWeak(it)],
  ['pure_bluff', it => it.truths.isNeverPaid && it.truths.equity < 0.5 && !it.truths.foldsOnlyWorse],
  ['merge_pressure', it => isMade(it) && !isRiver(it) && (it.truths.bet?.folds.share ?? 0) >= 0.25],
  ['indifference', it => it.truths.isEven && it.hasCloseSecond],
];
/** Worse hands don't call the next larger size. */
function isOnlyPaidSmall({ chain, truths: { bet } }: Play): boolean {
  const { bets } = chain.figures;
  const larger = bets[bets.findIndex(({ code }) => code === bet?.code) + 1];
  return larger !== undefined && larger.continues.ahead < 0.45 && !isPaying(larger);
}
/** More strong hands, with which the whole range bets. */
const hasRangeEdge = ({ shown: { RANGE_SHAPE: shape }, chain }: Play) =>
  shape?.advantage === 'hero' && shape.top10_diff > 0.04 && sumOf(chain.figures.bets, ({ played }) => played) >= 0.65;

const OPEN_CHECKS: Rule[] = [
  ['slow_play', it => it.truths.isFarAhead && !(isRiver(it) && it.isLastToAct)],
  ['induce', it => isBluffedAt(it) && isMade(it) && it.truths.equity >= 0.45],
  ['pot_control_value', it => it.truths.isAhead && it.truths.isCalledByBetter && it.truths.keepsPotSmall],
  ['thin_value_or_check', it => it.played.register === 'close' && it.truths.isPaid],
  ['indifference', it => it.truths.isEven && it.hasCloseSecond],
  ['check_to_realize', it => isOnlyDraw(it) && !foldsToBet(it)],
  ['check_down', it => isGivingUp(it) && isWeak(it) && it.purity === 'pure' && (isRiver(it) || !it.truths.isEven)],
  ['the_yield', it => (isRiver(it) && it.isLastToAct) || foldsToBet(it)],
  ['check_and_see', it => isToSeeCard(it) || !it.isLastToAct],
  ['keep_in', it => it.truths.isAhead && (it.truths.bet?.folds.ahead ?? 0) >= 0.85],
];
const isToSeeCard = ({ street, truths }: Play) => street !== 'river' && truths.equity <= 0.65;
/** Folds to a bet or, where none can come any more, shows down a hand that beats next to nothing. */
const isGivingUp = (it: Play) =>
  it.isLastToAct ? !isRiver(it) || it.truths.ahead + it.truths.equity <= 0.1 : foldsToBet(it);

const FACED: Rule[] = [
  ['clear_fold', it => it.kind === 'fold' && it.foldFreq >= 0.85 && !it.truths.isCloseCall],
  ['indifference', it => isCallOrFold(it) && it.hasCloseSecond && it.truths.isCloseCall],
  ['close_fold', it => it.kind === 'fold' && it.truths.isCloseCall],
  ['fold_or_fight', it => it.kind === 'fold' && it.foldFreq >= 0.55 && it.raiseFreq >= 0.1],
  ['threshold_defense', it => it.kind === 'call' && (it.truths.callGains ?? 0) > 0 && it.truths.isThinCall],
  ['committed_value', it => it.kind === 'all-in' && it.truths.isPaid],
  ['value_raise', it => it.isAggressive && it.truths.isPaid],
  [
    'raise_bluff',
    it =>
      it.isAggressive &&
      !it.truths.isAhead &&
      it.truths.equity <= 0.5 &&
      !it.truths.foldsOnlyWorse &&
      (it.truths.bet?.folds.share ?? 0) >= 0.2,
  ],
  [
    'the_peel',
    it => it.kind === 'call' && isOnlyDraw(it) && !isRiver(it) && it.truths.equity <= 0.5 && it.truths.isBehind,
  ],
  ['value_call', it => it.kind === 'call' && it.truths.isAhead],
  ['bluff_catcher', it => isPricedCall(it) && isMade(it) && it.truths.ahead >= 0.15 && it.truths.behind >= 0.2],
  ['price_defense', it => isPricedCall(it) && it.truths.equity <= 0.5 && it.truths.ahead <= 0.45],
  ['split_pot', it => it.kind === 'call' && it.splits >= 0.5],
];
/** The hand has the equity that the call needs, and the call earns it. */
const isPricedCall = ({ kind, truths, facts: { PRICE: price } }: Play) =>
  kind === 'call' && truths.isCallPaid && truths.equity >= (price?.required_equity ?? 0);
const isCallOrFold = ({ kind }: Play) => kind === 'call' || kind === 'fold';

/** Null for a play between the rules, such as a fold of 82%, and where he can't hold anything. */
export function classifyReadWord(chain: StepChain): ReadWord | null {
  if (!chain.figures.range) return null;
  const it = readPlay(chain);
  const rules = it.isFacing ? FACED : it.isAggressive ? OPEN_BETS : OPEN_CHECKS;
  const word =
    it.splits >= MOSTLY_SPLITS && it.kind !== 'fold' ? 'split_pot' : rules.find(([, holds]) => holds(it))?.[0];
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
  if (word === 'merge_pressure' && truths.bet!.folds.ahead < 0.5) {
    return tell('word.merge_pressure.name', 'word.merge_pressure.tagline_behind');
  }
  if (word === 'slow_play' && street === 'river') return tell('word.slow_play.name', 'word.slow_play.tagline_river');
  if (word === 'check_and_see' && !isToSeeCard(it)) {
    return tell('word.check_and_see.name_decide', 'word.check_and_see.tagline_decide');
  }
  const isLost = word === 'the_yield' && !isFirst && truths.equity <= 0.05;
  if (isLost) return tell('word.the_yield.name', 'word.the_yield.tagline_lost');
  if (word === 'the_yield') {
    return isFirst
      ? tell('word.check_down.name_first_in', 'word.the_yield.tagline_first_in')
      : tell('word.the_yield.name', 'word.the_yield.tagline_river');
  }
  if (word === 'check_down' && isFirst)
    return tell('word.check_down.name_first_in', 'word.check_down.tagline_first_in');
  if (word === 'check_down' && street === 'river') return tell('word.check_down.name', 'word.check_down.tagline_river');
  return tell(`word.${word}.name`, `word.${word}.tagline`);
}

const SAYS_CLOSE: readonly ReadWordId[] = ['indifference', 'thin_value_or_check'];

/** A bluff wants fewer callers, and who checks for want of them has lost his customers. */
const isHelpedByBlocking = ({ isAggressive, kind, truths }: Play) =>
  isAggressive ? !truths.isPaid && !truths.isAhead : kind === 'check' && truths.isPaid;

/** The first that holds. */
function qualifierOf(it: Play, word: ReadWordId): string | null {
  const { played, answer, truths } = it;
  if (!it.isFacing && truths.isEven && it.hasCloseSecond && !SAYS_CLOSE.includes(word)) {
    return copyText('word.qualifier.against_the_grain', { line: played.play === 'bet' ? 'check' : 'bet' });
  }
  if (it.isAggressive && answer) {
    // Who bets for value wants calls.
    if (answer.fold >= 0.5 && !truths.isAhead) return copyText('word.qualifier.into_overfolds');
    if (answer.raise >= 0.2) return copyText('word.qualifier.raises_live');
    if (answer.raise <= 0.05 && it.kind !== 'all-in') return copyText('word.qualifier.no_raise_coming');
  }
  if (it.kind === 'check' && it.truths.bluffs >= 0.12 && word !== 'induce')
    return copyText('word.qualifier.still_bluffs');
  if (truths.blocksCalls && isHelpedByBlocking(it)) return copyText('word.qualifier.blockers_working');
  const surplus = it.facts.PRICE ? truths.equity - it.facts.PRICE.required_equity : 0;
  if (it.kind === 'call' && surplus > 0.03 && !truths.isThinCall && word !== 'price_defense')
    return copyText('word.qualifier.priced_in');
  return word === 'clear_fold' && surplus < -0.02 ? copyText('word.qualifier.paying_ahead') : null;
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
