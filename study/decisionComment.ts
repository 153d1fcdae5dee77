/*
 * Puts one graded decision into Markdown: an opening on what happened and how the solver judges
 * it, up to four labelled sections, a rule and a quoted takeaway. decisionComment and sectionsOf
 * both reduce their facts to a Spot through spotOf, and firstOf then walks ordered lists of rules
 * over it. The first rule with a sentence wins, so the later ones rely on what the earlier ones
 * have already taken. Blank lines hold the parts together, and inBrief splits a finished comment
 * at them again.
 */
import { roundTo } from '../figures/rounding';
import { actionKindOf, actionSizeOf, inThirdPerson, isBetOrRaise, isSizedAggression } from '../poker/actionCodes';
import { chipsToBb } from '../poker/numberFormats';
import { BIG_BLIND_CHIPS } from '../solver/street';
import { capitalized, eitherOf } from '../words/forms';
import { bestPlayOf, CLEAR_SHARE, shareInAnySize, solversPlay } from './bestPlay';
import { inBb, named, type Rule, SECTION_RULES, type SectionLabel, type Spot } from './commentRules';
import type { Grade, SolvedAction } from './grading';
import { isSameSize } from './handLine';
import type { SnapshotInput } from './heroDecisions';
import { holdingWords } from './holdingWords';
import { codeWords, infinitiveWords, pastWords } from './playWords';
import { slowPlayWords } from './slowPlay';
import type { StudyDecision } from './studyRecords';

/** A graded decision with what the solve says about it. */
type CommentFacts = Pick<Spot, 'input' | 'block' | 'grade' | 'isNearest'> & {
  /**
   * Compared with the words 'call' and 'fold' below, while the actions of the solve carry codes
   * such as 'C' and 'F'.
   */
  row: Pick<StudyDecision, 'played'>;
  /** What the opponent did before, as a code of the solve. */
  faced: string | undefined;
};

/** What matters first. Nobody reads more than a few. */
const FACING_BET: SectionLabel[] = ['Math', 'Blockers', 'Board', 'Ranges', 'Sizing', 'Plan'];
/**
 * Position is looked at only where no bet is faced. Blockers come last here: with four places,
 * they show only if at least three of the six labels before them have nothing to say.
 */
const UNOPENED: SectionLabel[] = ['Math', 'Sizing', 'Ranges', 'Board', 'Position', 'Plan', 'Blockers'];
const MOST_SECTIONS = 4;

/** Markdown. Every sentence follows from the figures of this one decision. */
export function decisionComment(facts: CommentFacts): string {
  const { row, faced, isNearest, input } = facts;
  const spot = spotOf(facts);
  const opening = [
    whatHappened(row.played, spot),
    otherSize(faced, input),
    isNearest &&
      (isBetween(spot)
        ? `The solver doesn't know ${named(spot.own)}, so its price lies between those of the plays beside it.`
        : `The nearest play that the solver knows is ${named(spot.own)}.`),
    firstOf(VERDICTS, spot),
  ];
  const takeaway = `> **Takeaway:** ${firstOf(TAKEAWAYS, spot)}`;
  // Parts of the opening that are false or empty drop out before it is joined. No sentence may
  // hold a blank line itself, or inBrief would take it for two parts.
  return [opening.filter(Boolean).join(' '), ...sectionsOf(facts), '---', takeaway].join('\n\n');
}

/** What happened and what to take from it, for who wants to read on quickly. */
export function inBrief(comment: string): string {
  const parts = comment.split('\n\n');
  // The first part stays however it begins. After it, only sections begin with two asterisks, so
  // the rule and the takeaway, which begins with "> ", survive.
  return parts.filter((part, i) => i === 0 || !part.startsWith('**')).join('\n\n');
}

/** What stands out in this spot, whatever was played. */
export function sectionsOf(facts: Omit<CommentFacts, 'row' | 'faced'>): string[] {
  const spot = spotOf(facts);
  // Labels without a sentence vanish before the cut, so later ones move up. Facing a bet with
  // nothing to say on Math, Blockers, Board, Ranges and Sizing can still fill the four places.
  return (facts.input.potOdds.isFacingBet ? FACING_BET : UNOPENED)
    .flatMap(label => {
      const sentence = firstOf(SECTION_RULES[label], spot);
      return sentence ? [`**${label}:** ${sentence}`] : [];
    })
    .slice(0, MOST_SECTIONS);
}

/**
 * The rules compare `own` and `best` as objects, not by code. At a loss of 0% `best` is therefore
 * the very object that was played, even where bestCode names another action. Otherwise bestCode
 * has to be among the graded actions.
 */
function spotOf({ grade, block, input, isNearest }: Omit<CommentFacts, 'row' | 'faced'>): Spot {
  return {
    input,
    block,
    grade,
    isNearest,
    own: grade.played,
    best: grade.lossPct === 0 ? grade.played : grade.actions.find(({ actionId }) => actionId === grade.bestCode)!,
    opponent: input.positions[input.next_to_act === 'oop' ? 'ip' : 'oop'],
    equity: block.handFeatures?.equityVsRange ?? null,
  };
}

/** The opponent's bet stands beside the comment in the size of the solve. */
function otherSize(faced: string | undefined, { potOdds }: CommentFacts['input']): string | false {
  if (!potOdds.isFacingBet || !faced || !isBetOrRaise(faced)) return false;
  // Both sizes must be in big blinds to be compared, and the solve's code holds chips. A raise
  // counts with the whole amount it goes to.
  const playedBb = potOdds.isFacingRaise ? potOdds.raiseToBB! : potOdds.betAmountBB;
  const solvedBb = chipsToBb(actionSizeOf(faced));
  return (
    !isSameSize(playedBb, solvedBb) &&
    `The solver doesn't know ${facedBet(potOdds)}, and reads it as ${inBb(solvedBb)}.`
  );
}

/** The solver knows a smaller and a larger size than the one that was played. */
const isBetween = ({ grade, own }: Spot) => !grade.actions.includes(own);

/**
 * False and an empty string both mean that a rule declines. If all of them do, the result is
 * empty, and sectionsOf leaves the section out.
 */
function firstOf(rules: readonly Rule[], spot: Spot): string {
  for (const rule of rules) {
    const sentence = rule(spot);
    if (sentence) return sentence;
  }
  return '';
}

/** "With top pair you called a bet of 16bb." */
function whatHappened(played: string, { input: { potOdds }, block: { comboStrategy, board } }: Spot): string {
  const start = comboStrategy ? `With ${holdingWords(comboStrategy.heroHand, board)} you` : 'You';
  if (!potOdds.isFacingBet) return `${start} ${pastWords(played)}.`;
  const faced = facedBet(potOdds);
  if (played === 'call') return `${start} called ${faced}.`;
  return played === 'fold' ? `${start} folded to ${faced}.` : `${start} ${pastWords(played)} against ${faced}.`;
}

/** "a raise to 9bb" */
const facedBet = (potOdds: SnapshotInput['potOdds'] & { isFacingBet: true }) =>
  potOdds.isFacingRaise ? `a raise to ${inBb(potOdds.raiseToBB!)}` : `a bet of ${inBb(potOdds.betAmountBB)}`;

/** What the solver plays less often, it plays "only" so often. */
const OFTEN_FROM = 0.25;

/**
 * The order carries conditions. The first two rules take smaller sizes and whatever isn't graded
 * correct, the third takes every play that isn't the best, and the fourth a size between two of
 * the solver's. The rest may thus assume that the best play was made. The last has no condition,
 * so there is always a verdict.
 */
const VERDICTS: Rule[] = [
  ({ grade, own, best }) =>
    grade.isSmaller &&
    `The solver ${inThirdPerson(actionKindOf(own.actionId))} here, too, but larger: it would ${verb(best)} ${howOften(best)}.`,
  ({ grade, best }) => grade.label !== 'correct' && `The solver would ${verb(best)} ${howOften(best)}.`,
  ({ own, best }) => {
    // Rounded first, so that a lead of 0.04bb isn't told as "0bb more" but as next to nothing,
    // while 0.26bb becomes "only 0.3bb more".
    const leadBb = roundTo(best.evBb - own.evBb, 1);
    const lead = leadBb > 0 ? `only ${inBb(leadBb)} more` : 'next to nothing more';
    return own !== best && `The solver would rather ${verb(best)}, but that wins ${lead}.`;
  },
  spot => isBetween(spot) && 'That gives nothing up.',
  ({ own, grade }) =>
    shareInAnySize(grade.actions, own.actionId) < 0.05 &&
    'The solver hardly ever does, yet it can tell no difference that would count against you.',
  ({ own, grade }) => {
    const frequency = shareInAnySize(grade.actions, own.actionId);
    if (frequency < OFTEN_FROM) return `The solver does so only ${howOften({ frequency })}, but it gives nothing up.`;
    const play = inThirdPerson(actionKindOf(own.actionId));
    // Example: at 80% in any size the limit is 25%, so a size played 20% of the time is told as
    // the rarer one. At 30% the limit is 15%, and the same 20% goes on to the rules below.
    return (
      own.frequency < Math.min(OFTEN_FROM, frequency / 2) &&
      `The solver ${play} ${howOften({ frequency })} too, mostly in another size, and yours gives nothing up.`
    );
  },
  ({ own }) => own.frequency >= 0.6 && `The solver does the same ${howOften(own)}.`,
  ({ own }) => `The solver mixes its play here and does the same ${howOften(own)}.`,
];

/**
 * Special cases stand before the general one that would swallow them. A wrong fold with 40% equity
 * at a price of 25% is told by its price, but with 20% equity it falls through to the plain cost.
 * From othersAsGood on, the play was the best one, and howClear always answers.
 */
const TAKEAWAYS: Rule[] = [
  ({ grade, own, input: { potOdds }, equity }) =>
    grade.label !== 'correct' &&
    own.actionId === 'F' &&
    potOdds.isFacingBet &&
    equity !== null &&
    equity > potOdds.impliedOddsPercentage &&
    `The price asked for ${potOdds.impliedOddsPercentage}% and you had ${equity}%. The fold gave up ${cost(grade)}.`,
  ({ grade, own, best }) =>
    grade.label !== 'correct' &&
    own.actionId === 'C' &&
    best.actionId === 'F' &&
    `Let this one go: the call lost ${cost(grade)}.`,
  ({ grade, own }) =>
    grade.isSmaller &&
    `It was right to ${actionKindOf(own.actionId)}, and larger is better: your size gave up ${cost(grade)}.`,
  ({ grade, own, best }) =>
    grade.label !== 'correct' && `${capitalized(verb(best))}: ${named(own)} gave up ${cost(grade)}.`,
  ({ grade, own, best }) =>
    own !== best && `${capitalized(named(best))} is a little better, but ${grade.lossPct}% of the pot is no mistake.`,
  othersAsGood,
  ({ grade }) => {
    const { slowPlay } = bestPlayOf(grade.actions);
    return slowPlay && slowPlayWords(codeWords(slowPlay.actionId));
  },
  howClear,
];

/** Two sizes around his own are no other play. */
const isOwnPlay = (spot: Spot, { actionId }: SolvedAction) =>
  actionId === spot.own.actionId || (isBetween(spot) && isSizedAggression(actionId));

/** "the solver almost always checks", where it does */
function habitOf({ grade, own }: Spot): string | false {
  const isHabit = shareInAnySize(grade.actions, own.actionId) >= CLEAR_SHARE;
  return isHabit && `the solver almost always ${inThirdPerson(actionKindOf(own.actionId))}`;
}

function othersAsGood(spot: Spot): string | false {
  const { best, equals } = bestPlayOf(spot.grade.actions);
  // A play between two sizes isn't among the actions, so isOwnPlay takes out every sized bet or
  // raise for it. Otherwise the sizes beside it would be offered as alternatives.
  const others = [best!, ...equals].filter(action => !isOwnPlay(spot, action));
  if (others.length === 0) return false;
  const asGood = `${eitherOf(others.map(named))} is worth as much`;
  const kindOf = ({ actionId }: SolvedAction) => actionKindOf(actionId);
  // The habit names only a kind of play. It sets the hero's play apart only if all the others are
  // of another kind: beside an equally good second bet size, "almost always bets" would decide
  // nothing.
  const habit = others.every(other => kindOf(other) !== kindOf(spot.own)) && habitOf(spot);
  return habit ? `${capitalized(asGood)}, but ${habit}.` : `More than one play is fine: ${asGood}.`;
}

function howClear(spot: Spot): string {
  const { grade, own } = spot;
  // What it hardly ever plays is no advice, but may be worth as much.
  const habit = grade.actions.some(action => !isOwnPlay(spot, action) && action.lossBb === 0) && habitOf(spot);
  if (habit) return `A clear one: ${habit}.`;
  const { next } = bestPlayOf(grade.actions);
  if (!next) return 'There was nothing else to do.';
  const { clearness } = solversPlayIn(spot);
  // "Clear" is no word for a tenth of a blind.
  const isEven = roundTo(next.lossBb, 1) <= 0.1;
  // Rounding comes before the limit: 0.14bb counts as even, 0.16bb doesn't. An even pair can still
  // be 'clear' by the solver's play, and then little hangs on it. Pairs further apart get here
  // only as 'close'.
  if (isEven || clearness === 'close') {
    const apart = isEven
      ? `${named(next)} is worth nearly as much as ${named(own)}`
      : `${named(own)} and ${named(next)} are ${inBb(next.lossBb)} apart`;
    return `${clearness === 'clear' ? 'Little hangs on it' : 'A close one'}: ${apart}.`;
  }
  const lead = `${named(own)} wins ${inBb(next.lossBb)} more than ${named(next)}, the next best`;
  return `${clearness === 'clear' ? 'A clear one' : 'The solver leans to it'}: ${lead}.`;
}

/** As the read above the comment sees it, so that both call it equally clear. */
const solversPlayIn = ({ grade, input }: Spot) =>
  solversPlay(
    grade.actions
      .map(({ actionId, frequency, evBb }) => ({ label: actionId, freq: frequency, ev: evBb * BIG_BLIND_CHIPS }))
      .sort((a, b) => b.freq - a.freq),
    input.potOdds.isFacingBet,
  );

const verb = ({ actionId }: SolvedAction) => infinitiveWords(codeWords(actionId));

function howOften({ frequency }: Pick<SolvedAction, 'frequency'>): string {
  // The rounded figure decides: 0.976 becomes 98 and reads "every time", 0.974 reads "97% of the
  // time".
  const percent = Math.round(frequency * 100);
  return percent >= 98 ? 'every time' : `${percent}% of the time`;
}

/** "2.9bb, 9.9% of the pot" */
const cost = ({ evLossBb, lossPct }: Grade) =>
  `${inBb(evLossBb)}, ${lossPct === 100 ? 'as much as the whole pot or more' : `${lossPct}% of the pot`}`;
