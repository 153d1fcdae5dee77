import { sumOf } from '../../figures/sums';
import type { ActionKind } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import { allOf, capitalized } from '../../words/forms';
import { leastLossBb } from '../grading';
import { heldWords } from '../holdingWords';
import { reachOf } from '../nodePolicy';
import { neededEquity } from '../price/potOdds';
import { answerByPrice, isDear } from '../price/priceAnswer';
import { comparedWith } from '../strengths';
import { blockedBeside, type Side } from './blockerAnswers';
import { type DecisionSpot, hisHandsWords } from './decisionSpot';
import { mixOf, mixOfCombo, mixWords, mostPlayed, type Play, percent, resultWords, shareOfType } from './mix';
import { equitiesAgainstBet } from './rareAnswers';
import { isRareSpot } from './rareSpot';

/**
 * Which of some hands is better here, and whether they are played alike: first in a word, then each for itself. `ofAlike` is what their cards
 * do all the same where it hardly matters.
 */
export function sideBySide(spot: DecisionSpot, sides: readonly Side[], ofAlike: string | null = null): string {
  const { decision, node } = spot;
  const isByPrice = isRareSpot(spot) || decision.noGrade === 'allIn' || isDear(decision.input);
  const solved = isByPrice ? [] : sides.flatMap(side => ofSolve(spot, side) ?? []);
  // Hands with which the solver never comes here have their equity alone.
  const isSolved = solved.length === sides.length;
  const told = isSolved ? solved : sides.map(side => ofPrice(spot, side));
  const [first, ...others] = sides.map(({ combos }) => combos[0]!);
  // "Is AT any different from A5?" Between two suits of one hand it is no news.
  const isTie =
    node.board.length === 5 &&
    others.some(one => ranksOf(one) !== ranksOf(first!)) &&
    others.every(one => comparedWith(first!, node.board)(one) === 0);
  const least = isSolved ? leastLossBb('inaccuracy', chipsToBb(node.pot)) : SAME_EQUITY;
  const isAlike = isTie || spreadOf(told, 'worth') < least;
  // "Does it matter that I hold the queen of spades?" What wins as much can be played far more often.
  const isOftener = isAlike && spreadOf(told, 'goesOn') >= CLEARLY_OFTENER;
  const ranked = told.toSorted((a, b) => (isAlike ? b.goesOn - a.goesOn : b.worth - a.worth));
  const [best, worst] = [ranked[0]!, ranked.at(-1)!].map(({ words }) => sides.find(side => side.words === words)!);
  const lead = isOftener
    ? `It matters a little: the solver ${node.menu.includes('F') ? 'goes on' : 'bets'} more often ${best!.words}, but the decision is close`
    : leadWords(ranked, isAlike, isSolved);
  // "Does it matter if mine are diamonds?" What such a hand then draws to says why.
  const [asked, ...compared] = sides.flatMap(({ combos }) => (combos.length === 1 ? combos : []));
  const isOfSuits = asked && compared.length === 1 && ranksOf(asked) === ranksOf(compared[0]!);
  const [held, heldBefore] = isOfSuits ? [asked, compared[0]!].map(one => heldWords(one, node.board)) : [];
  return [
    `**${lead}.**${held !== heldBefore ? ` ${asked} has ${held}.` : ''}${isTie ? ' They make the same five cards on this board.' : ''}`,
    '',
    ...told.map(({ words, line }) => `- ${capitalized(words)}: ${line}`),
    '',
    [
      !isSolved && neededEquity(decision.input.potOdds),
      isAlike && !isOftener ? ofAlike : blockedBeside(spot, best!, worst!),
    ]
      .filter(Boolean)
      .join(' '),
  ]
    .join('\n')
    .trimEnd();
}

const spreadOf = (sides: readonly Told[], figure: 'worth' | 'goesOn') =>
  Math.max(...sides.map(side => side[figure])) - Math.min(...sides.map(side => side[figure]));

const ranksOf = (combo: string) => combo[0]! + combo[2]!;

/** `play` is null where it is close, and undefined where nothing is known of it. */
type Told = {
  words: string;
  worth: number;
  play: ActionKind | null | undefined;
  line: string;
  /** Another play is nearly as frequent. */
  isMixed: boolean;
  /** How often it bets, calls or raises, where the solve tells. */
  goesOn: number;
};
const MIXED_BELOW = 0.7;

const CLEARLY_OFTENER = 0.2;

/** In the share of pots that are won. */
const SAME_EQUITY = 0.02;

function leadWords(sides: readonly Told[], isAlike: boolean, isSolved: boolean): string {
  const [most] = sides as [Told];
  const isOfTwo = sides.length === 2;
  const worth = isAlike ? 'It hardly matters' : `${isOfTwo ? 'Better' : 'Best'} ${most.words}`;
  if (sides.some(({ play }) => play === undefined)) return worth;
  const isSamePlay = sides.every(({ play }) => play === most.play);
  if (isSamePlay && sides.some(({ isMixed }) => isMixed))
    return isAlike && sides.every(({ isMixed }) => isMixed) ? `${worth}, and both plays are fine` : worth;
  if (isSamePlay)
    return `${worth}${isAlike ? ':' : ', but'} ${playWords(most)} ${isOfTwo ? 'either way' : 'with each of them'}`;
  const plays = allOf(sides.map(side => `${playWords(side)} ${side.words.replace(/^without .*/, 'without')}`));
  if (isAlike && sides.some(({ play }) => play === null)) return `It changes little: ${plays}`;
  // By its price a call is close where so little turns it around.
  if (isAlike && !isSolved) return 'It hardly matters: the decision is close either way';
  return isAlike ? 'You would play it differently, but win about as much' : `${worth}: ${plays}`;
}

const playWords = ({ play }: Told) => (play === null ? 'it is close' : play === 'all-in' ? 'go all-in' : play!);

/** Null where the solver never comes with such a hand. */
function ofSolve({ node, combo }: DecisionSpot, { words, combos }: Side): Told | null {
  const mix = combos.join() === combo ? mixOfCombo(node, combo) : mixOf(node, one => combos.includes(one));
  if (!mix) return null;
  const best = mostPlayed(mix);
  // What is called though a fold is worth no less, is worth about the same.
  const isEven = best.type === 'call' && best.evBb !== null && best.evBb < 0;
  const result = isEven
    ? ', worth about the same'
    : best.evBb === null || best.type === 'fold'
      ? ''
      : `, and ${best.type === 'check' ? 'a check' : `the ${best.type}`} ${resultWords(best)}`;
  const isMixed = shareOfType(mix, best.type)! < MIXED_BELOW;
  const goesOn = sumOf(mix, ({ type, share }) => (type === 'fold' || type === 'check' ? 0 : share));
  return { words, worth: worthOf(mix), play: isEven ? null : best.type, line: mixWords(mix) + result, isMixed, goesOn };
}

/** What a hand wins in the solve, played as it is there. */
const worthOf = (mix: readonly Play[]) => sumOf(mix, ({ share, evBb }) => share * (evBb ?? 0));

/** What follows from the cards and the price. One combo stands for the others. */
function ofPrice(spot: DecisionSpot, { words, combos }: Side): Told {
  const { node, decision } = spot;
  const combo = combos[0]!;
  const range = reachOf(node, otherSide(node.actor));
  const against = equitiesAgainstBet({ ...spot, combo }) ?? [
    { words: hisHandsWords(spot), equity: comboEquityVsRange(combo, range, node.board)?.equity ?? 0 },
  ];
  return {
    words,
    worth: sumOf(against, ({ equity }) => equity) / against.length,
    play: answerByPrice(node, combo, decision.input)?.best,
    isMixed: false,
    goesOn: 0,
    line: allOf(against.map(one => `${percent(one.equity)} equity against ${one.words}`)),
  };
}
