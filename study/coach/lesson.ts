import { actionKindOf, actionSizeOf, inThirdPerson, isSizedAggression, playOf } from '../../poker/actionCodes';
import { type Card, rankName, rankOf } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { handClassOfCombo } from '../../poker/startingHands';
import { capitalized } from '../../words/forms';
import { cardsOf, handArchetypeOf } from '../archetype';
import { CLEAR_SHARE } from '../bestPlay';
import { inBb } from '../commentRules';
import { holdingWords } from '../holdingWords';
import { pastWords } from '../playWords';
import { comparedWith } from '../strengths';
import type { DecisionSpot } from './decisionSpot';
import { NO_RANGES, playedByHand } from './makeUp';
import { mixOf, mixOfCombo, mixOfHolding, mixWords, mostPlayed, type Play, percent, shareOfType } from './mix';
import { freeChoice, reasonWords } from './playAnswers';
import type { CoachQuestion } from './question/coachQuestion';
import type { Holding } from './question/holdings';
import { RANGE_ANSWERS } from './rangeAnswers';
import { BY_PLAYER } from './turningPoint';
import { isMisstep } from './verdicts';

/** So often the solver plays a kind of hand in one way that it is a rule for all of them. */
const RULE_FROM = 0.65;
const SOMETIMES = 0.1;

/** "What should I remember from this hand?" What to do with such a hand in such a place, how often the solver does so, and why. */
export function lessonWords(spot: DecisionSpot, { holdings: [named] }: CoachQuestion): string {
  if (named) return lessonOfKind(spot, named);
  const { node, combo, decision } = spot;
  const { row } = decision;
  const own = mixOfCombo(node, combo);
  if (!own) return NO_RANGES;
  const best = mostPlayed(own);
  const isWrong = isMisstep(row);
  const reason = reasonWords(spot, best);
  const deed = isWrong ? ` You ${pastWords(row.played)} and gave up ${inBb(row.evLossBb!)}.` : '';
  const kind = kindOf(combo, node.board);
  const such = suchHands(spot, kind, best);
  if (such)
    return `**${ruleOf(spot, such.name, best)}.** The solver does so with ${such.share > 0.995 ? 'all' : `${percent(such.share)} of`} these hands.${reason}${deed}`;
  // Who folds as well as he calls is indifferent, whatever a solve says to the last digit.
  const isCallOrFold =
    best.share < CLEAR_SHARE && !own.some(({ code, share }) => isSizedAggression(code) && share >= SOMETIMES);
  const free = isWrong ? null : (freeChoice(spot, own) ?? (node.menu.includes('F') && isCallOrFold ? BY_PLAYER : null));
  if (free)
    return `**${capitalized(placeOf(spot, kind))}, it is close.** All the solver does with ${combo}: ${mixWords(own)}. ${free}${reason}`;
  const all = mixOf(node, other => kindOf(other, node.board) === kind) ?? own;
  const usual = mostPlayed(all);
  const usualShare = shareLike(spot, all, usual);
  const instead = `and mostly ${inThirdPerson(best.type)} with ${combo}.${reason}${deed}`;
  // The rule that he has followed into a mistake is none for him.
  if (usualShare >= RULE_FROM && !isWrong)
    return `**${ruleOf(spot, kind, usual)}, but not always.** The solver does so with ${percent(usualShare)} of these hands, ${instead}`;
  return `**${principleOf(spot, kind, best, all)}.** The solver plays these hands in more than one way (${mixWords(all)}), ${instead}`;
}

/** "One rule for draws?" */
function lessonOfKind(spot: DecisionSpot, named: Holding): string {
  const { node } = spot;
  const all = mixOfHolding(node, named);
  if (!all) return `The solver never gets here with ${named}.`;
  const most = mostPlayed(all);
  const told = `All the solver does with ${named}: ${mixWords(all)}.`;
  if (shareLike(spot, all, most) >= RULE_FROM) return `**${ruleOf(spot, named, most)}.** ${told}`;
  const codes = node.menu.filter(code => actionKindOf(code) === most.type);
  return `**${capitalized(placeOf(spot, named))}, it depends on which one you have.** ${told} Above all it ${inThirdPerson(most.type)} with these: ${playedByHand(node, codes, [named])}.`;
}

/** What to ask oneself where the kind of hand alone doesn't tell. */
function principleOf(spot: DecisionSpot, kind: string, best: Play, all: readonly Play[]): string {
  const { node, combo } = spot;
  if (node.menu.includes('F')) {
    const isFolded = shareOfType(all, 'fold')! >= SOMETIMES;
    const principle = isSizedAggression(best.code)
      ? 'think of a raise'
      : isFolded
        ? 'let the price decide'
        : 'a call is enough';
    return `${capitalized(placeOf(spot, kind))}, ${principle}`;
  }
  const isBluff = handArchetypeOf(combo, node.board).madeTier === 'HighCard';
  return `Before you bet ${kind} on the ${spot.decision.street}, ask which ${isBluff ? 'better hands fold' : 'worse hands call'}`;
}

/**
 * The hands that are mostly played like the player's own one: all of its kind, or else those that are as good, where more is put in, and
 * those that are no better, where less is. Null where there is no such rule.
 */
function suchHands(spot: DecisionSpot, kind: string, best: Play): { name: string; share: number } | null {
  const { node, combo } = spot;
  const differenceOf = comparedWith(combo, node.board);
  const isPassive = best.type === 'check' || best.type === 'fold';
  const handClass = handClassOfCombo(combo).slice(0, 2);
  // A draw is no better for its high card.
  const isRanked = kind.endsWith(' high') || handArchetypeOf(combo, node.board).madeTier !== 'HighCard';
  const groups = [
    { name: kind, isIn: () => true },
    isPassive
      ? { name: `${kind} no better than ${handClass}`, isIn: (other: string) => differenceOf(other) <= 0 }
      : { name: `${kind} as good as ${handClass}`, isIn: (other: string) => differenceOf(other) >= 0 },
  ];
  for (const { name, isIn } of isRanked ? groups : groups.slice(0, 1)) {
    const mix = mixOf(node, other => kindOf(other, node.board) === kind && isIn(other));
    const share = mix ? shareLike(spot, mix, best) : 0;
    if (share >= RULE_FROM) return { name, share };
  }
  return null;
}

/** "With top pair against an all-in on the river: call." Where the solve has no rule, what the price says is one. */
export function lessonOfPrice(spot: DecisionSpot, advice: string): string {
  const place = capitalized(placeOf(spot, kindOf(spot.combo, spot.node.board)));
  const [, lead, reason] = /^\*\*(.+?)\*\* ?(.*)$/s.exec(advice) ?? [];
  return lead ? `**${place}: ${lead.charAt(0).toLowerCase()}${lead.slice(1)}** ${reason}` : `${place}: ${advice}`;
}

/** "One thing for ace-high boards in 3-bet pots?" What the whole range does on this flop. */
export function boardLessonWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { node, decision } = spot;
  const mix = mixOf(node);
  if (!mix) return NO_RANGES;
  const best = mostPlayed(mix);
  const share = shareLike(spot, mix, best);
  const high = rankName(Math.max(...node.board.map(rankOf)))!;
  const isOther = question.holdings.some(one => one.endsWith(' high') && one !== `${high} high`);
  const known = isOther ? `I know only the flop of this hand, and it is ${high}-high. ` : '';
  const flop = `${/^[ae]/.test(high) ? 'an' : 'a'} ${high}-high flop such as ${node.board.join(' ')}${POTS[decision.input.pot_type] ?? ''}`;
  const faced = node.menu.includes('F') ? ` against ${betSize(spot)}` : '';
  const amount = share >= RULE_FROM ? 'most hands' : 'many hands';
  const deed = { ...DEEDS, fold: 'fold', call: 'call with' }[playOf(best.code, node.menu.includes('F'))];
  // "Ace high" is the board that he asks about, and no hand.
  const advantage = RANGE_ANSWERS.rangeAdvantage(spot, { ...question, holdings: [], actions: [] });
  return `${known}**On ${flop}, ${deed} ${amount}${faced}.** With your whole range the solver plays ${mixWords(mix)}. ${advantage}`;
}
const POTS: Partial<Record<string, string>> = { '3bp': ' in a 3-bet pot', '4bp': ' in a 4-bet pot' };
const DEEDS = { check: 'check', bet: 'bet', raise: 'raise' };

/** How often some hands are played like that, in any size. */
function shareLike({ node }: DecisionSpot, mix: readonly Play[], { code }: Play): number {
  const isFacingBet = node.menu.includes('F');
  const play = playOf(code, isFacingBet);
  return mix.reduce((sum, one) => sum + (playOf(one.code, isFacingBet) === play ? one.share : 0), 0);
}

/** "Top pair", "ace high" and "a flush draw" are kinds of hands. */
function kindOf(combo: string, board: readonly Card[]): string {
  const words = holdingWords(combo, board);
  return words === 'no pair' ? `${rankName(Math.max(...cardsOf(combo).map(rankOf)))} high` : words;
}

/** "Call a bet of half the pot on the river with top pair", "When he checks the turn to you, bet a set" */
function ruleOf(spot: DecisionSpot, kind: string, { code, type }: Play): string {
  const { node, decision } = spot;
  const { row, street, input } = decision;
  if (type === 'fold') return `Fold ${kind} to ${betWords(spot)}`;
  if (node.menu.includes('F'))
    return `${type === 'all-in' ? 'Go all-in over' : capitalized(type)} ${betWords(spot)} with ${kind}`;
  // His size is told only where it was wrong.
  const isOfSize = type === 'bet' && isMisstep(row) && isSizedAggression(row.playedActionId ?? '');
  const size = isOfSize ? `, some ${shareOfPot(chipsToBb(actionSizeOf(code)) / input.potOdds.potBB)}` : '';
  const deed = type === 'all-in' ? `go all-in with ${kind}` : `${type} ${kind}${size}`;
  return isCheckedTo(spot)
    ? `When he checks the ${street} to you, ${type === 'check' ? `check behind with ${kind}` : deed}`
    : `On the ${street}, ${deed}`;
}

const isCheckedTo = ({ node }: DecisionSpot) => node.history.at(-1) === 'X';

/** "with top pair against a bet of half the pot on the river" */
const placeOf = (spot: DecisionSpot, kind: string) =>
  spot.node.menu.includes('F')
    ? `with ${kind} against ${betWords(spot)}`
    : `with ${kind} ${isCheckedTo(spot) ? 'after his check ' : ''}on the ${spot.decision.street}`;

/** "a bet of half the pot on the river" */
const betWords = (spot: DecisionSpot) => `${betSize(spot)} on the ${spot.decision.street}`;

function betSize({ decision }: DecisionSpot): string {
  const { potOdds, stack_bb: leftBb } = decision.input;
  if (!potOdds.isFacingBet || potOdds.isFacingRaise) return leftBb === 0 ? 'an all-in' : 'a raise';
  return leftBb === 0
    ? 'an all-in'
    : `a bet of ${shareOfPot(potOdds.betAmountBB / (potOdds.potBB - potOdds.betAmountBB))}`;
}

const shareOfPot = (share: number) => POT_SHARES.find(({ below }) => share < below)!.words;
const POT_SHARES = [
  { below: 0.29, words: 'a quarter of the pot' },
  { below: 0.42, words: 'a third of the pot' },
  { below: 0.58, words: 'half the pot' },
  { below: 0.71, words: 'two thirds of the pot' },
  { below: 0.88, words: 'three quarters of the pot' },
  { below: 1.2, words: 'the whole pot' },
  { below: Number.POSITIVE_INFINITY, words: 'more than the pot' },
];
