/*
 * Turns the step chain of one decision into the label shown for it: a word with its tagline, role,
 * colour, icon, qualifier and five magnitudes. classifyReadWord condenses the chain into a Play,
 * wordOf picks an id from that, and the remaining fields are derived from the same Play and id, so
 * they can't disagree about the hand. The thresholds that sort a play into pure, lean or mix are
 * set here, while the rules in playNames read the result. Without a range for the villain, or
 * without a rule that fits, the whole label is null.
 */
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { actionKindOf, isSizedAggression, playOf } from '../../poker/actionCodes';
import type { StepChain } from '../../readWorker/steps/stepChain';
import { STREET_WORDS } from '../../study/solves';
import { copyText } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import { villainLine } from '../line/villainLine';
import { isAggressiveKind } from '../phrases/actions';
import { factsOf, readDecision } from '../readDecision';
import { classifyHeroHand, type HandStrength } from './handStrength';
import { airStabs, isFold, type Play, type Purity, type ReadWordId, removedOf, wordOf } from './playNames';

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
type ReadWordRole = CopyKey extends infer Key ? (Key extends `word.role.${infer Role}` ? Role : never) : never;
/**
 * Since pot_control is no icon, a word with that role has to bring its own in READ_WORDS.
 */
export type ReadWordIcon = Exclude<ReadWordRole, 'pot_control'>;
export type ReadWordAxis = 'HAND' | 'POLICY' | 'RANGE' | 'VILLAIN' | 'LATER';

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

/** Null for a play without a name, and where he can't hold anything. */
export function classifyReadWord(chain: StepChain): ReadWord | null {
  if (!chain.figures.range) return null;
  const it = readPlay(chain);
  const word = wordOf(it);
  if (!word) return null;
  // The cast of role to an icon below hides a missing one from the compiler. It holds because both
  // pot_control entries name 'trap'; a new word with that role must name an icon, too.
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
  // Labels that playOf gives the same play are added up, so two sizes of one play at 0.3 and 0.25
  // count as 0.55. Hence another size of the played action is no close second, but a different
  // play from 0.2 up is.
  const shares = [...groupBy(mix, ({ label }) => playOf(label, isFacing))].map(([play, some]) => ({
    play,
    share: sumOf(some, ({ freq }) => freq),
  }));
  // A play that isn't in the mix counts as 0, so foldFreq and raiseFreq are numbers even where
  // neither can be done.
  const shareOf = (wanted: string) => shares.find(({ play }) => play === wanted)?.share ?? 0;
  // The size follows the letter, as in "B 36", and Number ignores the blank. With fewer than two
  // bet sizes there is nothing to compare, and isSmallestBet is null.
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

/**
 * The special cases come first and return at once; a word that meets none takes its plain name and
 * tagline. As the keys are typed as CopyKey, a variant that the decks lack doesn't compile.
 */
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
  // The rule for this word asks only for a marginal hand before the river, so the bet may well be
  // unpaid. Then the tagline goes by how many of the folding hands are behind: 0.4 gives "behind",
  // 0.5 gives "folds", and so does a play without figures for a bet.
  if (word === 'merge_pressure' && !truths.isPaid) {
    return tell(
      'word.merge_pressure.name',
      `word.merge_pressure.tagline_${(truths.bet?.folds.ahead ?? 1) < 0.5 ? 'behind' : 'folds'}`,
    );
  }
  // Only a continue that gains keeps the plain tagline. callGains can be asserted because the rule
  // that gives this word has already read it.
  if (word === 'threshold_defense' && (isFold(it) || truths.callGains! <= 0)) {
    return tell('word.threshold_defense.name', 'word.threshold_defense.tagline_even');
  }
  // The rule leaves out showdowns, so on the river this is a check with the villain still to act.
  if (word === 'slow_play' && street === 'river') return tell('word.slow_play.name', 'word.slow_play.tagline_river');
  // Both words come from OPEN_CHECKS, so nobody has bet. Being first to act outranks the street:
  // such a check on the river takes the "_first_in" tagline, not "_river". Only check_down changes
  // its name as well.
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
  // The supported line counts only if it is really played. With a check as the play and bets of
  // 0.25 and 0.2 on the supported side, the backing is 0.45 and passes the 0.35 below, provided
  // that the play is even.
  const backing = sumOf(
    it.chain.policy.mix.filter(({ label }) => playOf(label, false) === line),
    ({ freq }) => freq,
  );
  if (line && backing >= 0.35 && line !== it.played.play && truths.isEven) {
    return copyText('word.qualifier.against_the_grain', { line });
  }
  // Nobody folds to a check, or raises it.
  if (response && answer && isAggressive) {
    // Folds outrank raises. Where he raises between 0.05 and 0.2 nothing is said here, and the
    // later checks get their turn.
    if (answer.fold >= 0.5) return copyText('word.qualifier.into_overfolds');
    if (answer.raise >= 0.2) return copyText('word.qualifier.raises_live');
    if (answer.raise <= 0.05) return copyText('word.qualifier.no_raise_coming');
  }
  // The word induce is left out because its rules already ask for his bluffs.
  if (kind === 'check' && airStabs(it) >= 0.12 && word !== 'induce' && truths.bluffs >= 0.08) {
    return copyText('word.qualifier.still_bluffs');
  }
  if (removedOf(it) >= 0.15 && !truths.blocksNoCalls) return copyText('word.qualifier.blockers_working');
  if (!price) return null;
  // A surplus from -0.02 to 0.03 says nothing. 0.05 makes a call priced in unless it is thin, and
  // -0.03 says that a fold would be paying ahead.
  if (price.surplus > 0.03 && kind === 'call' && !truths.isThinCall) return copyText('word.qualifier.priced_in');
  return price.surplus < -0.02 && isFold(it) ? copyText('word.qualifier.paying_ahead') : null;
}

/**
 * Stands in for HAND where the chain shows no standing.
 */
const CLASS_MAGNITUDES: Record<HandStrength['cls'], number> = { value: 0.85, marginal: 0.55, draw: 0.45, air: 0.2 };

function magnitudesOf({ shown, hand, played }: Play): ReadWord['mags'] {
  const { STANDING: standing, RANGE_SHAPE: shape, RESPONSE: response, FUTURE_PRESSURE: pressure } = shown;
  // top10_diff is taken as a size, and the side gives the sign. For the hero 0.08 makes RANGE 0.5
  // + 2.5 * 0.08 = 0.7, for anyone else 0.3. From 0.2 up it stays at 1, and at -0.14 or less at
  // 0.15.
  const edge = shape && (shape.advantage === 'hero' ? shape.top10_diff : -shape.top10_diff);
  // Used twice: for LATER, and for VILLAIN where there is no response to a bet.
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
  // His latest action is named only if it is aggressive, on this street, and more than a plain
  // bet. An empty line, or none, takes the general text as well.
  const last = line && villainLine(line).at(-1);
  if (!last || last.street !== street || !isAggressiveKind(last.noun) || last.name === 'bet') {
    return copyText('word.stance.facing');
  }
  return last.name === 'raise'
    ? copyText('word.stance.facing_raise')
    : copyText('word.stance.facing_line', { name: last.name });
}
