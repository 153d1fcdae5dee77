import { type ActionKind, actionKindOf, isSizedAggression, playOf } from '../../../poker/actionCodes';
import { otherSide, type SolveCombo } from '../../../poker/solverNode';
import { handClassOfCombo } from '../../../poker/startingHands';
import { allOf, capitalized, eitherOf } from '../../../words/forms';
import { bestPlayOf } from '../../bestPlay';
import { inBb } from '../../commentRules';
import type { SolvedAction } from '../../grading';
import { heldWords } from '../../holdingWords';
import { findCombo, reachOf } from '../../nodePolicy';
import { codeWords, nounWords, yourWords } from '../../playWords';
import { withoutCards } from '../../strongest';
import { percent } from '../hands/kinds';
import { comboNamed, isAmong } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { equityAgainst, equityWhenCalled, foldsAt, hisHandsAt } from '../spot/ranges';
import type { LikelyAnswer, Spot } from '../spot/spot';
import { aheadAndBehind } from './hisHands';
import { type Answer, linesFor, linesOf } from './lines';
import { playBeforeFlop } from './playBeforeFlop';
import { playByPrice } from './playByPrice';
import { besidePrice } from './priceWords';
import { isRaise, LEAST_LOSS_BB, nameOf, playedAmong, playsWith, sizeBbOf, sizeNamed } from './solvedPlays';

/** What to play, what the other plays cost, and why. */
export const playAnswer: Answer = {
  afterFlop(spot, asked) {
    if (spot.likely) return likelyPlay(spot.likely, asked);
    const combos = combosNamed(spot, asked);
    const plays = combos && playsWith(spot, combos);
    if (!combos || !plays)
      return playByPrice(
        { ...spot, combo: combos?.[0]?.combo ?? comboNamed(asked.hands, spot.combo, spot.node.board) ?? spot.combo },
        asked,
      );
    const { best, equals, slowPlay } = bestPlayOf(plays);
    const rival = rivalOf(plays, best!);
    const { judged, wasPlayed, named } = judgedIn(plays, spot, asked);
    const other = [judged, ...named].find(play => play && play !== best) ?? rival;
    const advice = [best!, ...equals.filter(isOften)].map(({ actionId }) => codeWords(actionId));
    const verdict =
      wasPlayed && spot.play.row.graded
        ? verdictOnPlayed(spot, best!)
        : judged
          ? verdictOn(judged, best!, spot.odds.potBB)
          : choiceOf(advice);
    const who = asked.hands.length > 0 ? `With ${allOf(asked.hands.map(({ words }) => words))}: ` : '';
    const isOfNoAllIn =
      asked.plays.includes('all-in') &&
      spot.node.menu.some(isSizedAggression) &&
      !spot.node.menu.some(code => actionKindOf(code) === 'all-in');
    return linesFor(asked.subject, [
      [[], who + verdict],
      [[], isOfNoAllIn && NO_ALL_IN],
      [['comparison', 'callWorth'], worthWords(best!, other)],
      [['comparison'], reasonFor(spot, combos[0]!.combo, plays, { best: best!, judged, rival })],
      [['frequency'], mixAndCost(plays, best!, [...equals, ...(slowPlay ? [slowPlay] : [])])],
      // Who wants all of the decision hears what stands behind the figures, too.
      [[], asked.subject === 'review' && linesOf(...aheadAndBehind(spot, hisHandsAt(spot)))],
    ]);
  },

  beforeFlop: playBeforeFlop,
};

const NO_ALL_IN =
  'The solve has no all-in here, since it would be far more than the pot. Its largest size comes nearest.';

/** Who has to act hears one play, also where another one is as good. */
function choiceOf([first, ...others]: readonly string[]): string {
  if (others.length === 0) return `**${capitalized(first!)}.**`;
  return `**${capitalized(first!)}.** ${capitalized(eitherOf(others.map(nounWords)))} is as good.`;
}

/** Advice names what is as good only where the solver often plays so. */
const isOften = ({ frequency }: SolvedAction) => frequency >= 0.2;

/** Null where the solver has no such hand there. */
function combosNamed({ node, combo }: Spot, { hands }: Asked): SolveCombo[] | null {
  // "AK here, not 77": his own hand is named beside the one that is meant.
  const meant = hands.filter(named => !isAmong(combo, named, node.board));
  const own = findCombo(node, combo);
  const named =
    meant.length === 0
      ? own
        ? [own]
        : []
      : Object.values(node.combos)
          .flat()
          .filter(one => meant.some(named => isAmong(one.combo, named, node.board)));
  // "And with the king of diamonds?" The other card stays as it is.
  const [ownClass, isOneCard] = [
    handClassOfCombo(combo),
    meant.every(({ ranks }) => ranks && /^.[cdhs]?$/.test(ranks)),
  ];
  const same = isOneCard ? named.filter(one => handClassOfCombo(one.combo) === ownClass) : [];
  return same.length > 0 ? same : named.length > 0 ? named : null;
}

/** The play that is asked about: the one that was played, or another one that is named. Of several, what is best tells enough. */
function judgedIn(plays: readonly SolvedAction[], spot: Spot, asked: Asked) {
  const {
    isPlayed,
    play: { row },
  } = spot;
  const named = asked.plays.flatMap(deed => playNamed(plays, deed, spot, asked) ?? []);
  // "Was the bet too big?" An all-in is one, too.
  const isSame = ({ actionId }: SolvedAction) =>
    actionKindOf(actionId) === actionKindOf(row.playedActionId ?? '') ||
    (isSizedAggression(actionId) && isSizedAggression(row.playedActionId ?? ''));
  const isOfPlayed = isPlayed && asked.isPast && asked.hands.length === 0 && row.played !== '';
  const wasPlayed = isOfPlayed && named.every(isSame);
  return {
    named,
    wasPlayed,
    judged: wasPlayed ? playedAmong(plays, spot.play) : named.length === 1 ? named[0] : undefined,
  };
}

/** Of several sizes the one that is named, or else the solver's. Where the solve has no all-in, its largest size comes nearest. */
function playNamed(plays: readonly SolvedAction[], deed: string, spot: Spot, asked: Asked): SolvedAction | undefined {
  const same = plays.filter(({ actionId }) =>
    isRaise(deed) ? isSizedAggression(actionId) : actionKindOf(actionId) === (deed as ActionKind),
  );
  const distanceOf = (play: SolvedAction) =>
    deed === 'all-in' ? -sizeBbOf(play) : -play.frequency || play.lossBb / 1000;
  const [usual] = same.toSorted((a, b) => distanceOf(a) - distanceOf(b) || 0);
  return (isRaise(deed) && deed !== 'all-in' && usual && sizeNamed(same, spot, asked, usual)) || usual;
}

const isSameKind = ({ actionId }: SolvedAction, played: string | undefined) =>
  played !== undefined && actionKindOf(actionId) === actionKindOf(played);

/** Of the pot. */
const LITTLE = 0.02;

function verdictOn(play: SolvedAction, best: SolvedAction, potBb: number): string {
  const name = capitalized(nameOf(play));
  const isClear = play.lossBb >= LEAST_LOSS_BB;
  if (play === best || (!isClear && isSameKind(play, best.actionId))) return `**${name} is right.**`;
  if (!isClear) return `**${name} is as good** as ${nameOf(best)}.`;
  return play.lossBb < LITTLE * potBb
    ? `**${capitalized(nameOf(best))} is better**, but ${nameOf(play)} gives up only ${inBb(play.lossBb)}.`
    : `**${name} gives up ${inBb(play.lossBb)}** against ${nameOf(best)}.`;
}

/** What the player has read of it elsewhere holds here, too. */
export function verdictOnPlayed({ play: { row } }: Spot, best: SolvedAction): string {
  if (row.verdict) return row.verdict;
  const name = yourWords(row.played);
  const lossBb = row.evLossBb ?? 0;
  if (lossBb >= LEAST_LOSS_BB && row.label !== 'correct')
    return `**${name} cost ${inBb(lossBb)}.** ${capitalized(nounWords(row.best ?? codeWords(best.actionId)))} was right.`;
  return isSameKind(best, row.playedActionId)
    ? `**${name} was right.**`
    : `**${name} was fine**, though the solver mostly plays ${nameOf(best)}.`;
}

/** "The solver: call 84%, fold 16%. A raise to 30bb gives up 5bb." */
function mixAndCost(plays: readonly SolvedAction[], best: SolvedAction, equals: readonly SolvedAction[]): string {
  const mix = plays
    .filter(({ frequency }) => frequency >= 0.02)
    .toSorted((a, b) => b.frequency - a.frequency)
    .map(({ actionId, frequency }) => `${codeWords(actionId)} ${percent(frequency)}`);
  const cost = plays
    .filter(play => play !== best && !equals.includes(play) && play.lossBb >= LEAST_LOSS_BB)
    .toSorted((a, b) => a.lossBb - b.lossBb)
    .slice(0, 3)
    .map((play, place) => `${nameOf(play)} ${place === 0 ? 'gives up ' : ''}${inBb(play.lossBb)}`);
  return `The solver: ${mix.join(', ')}.${cost.length > 0 ? ` ${capitalized(cost.join(', '))}.` : ''}`;
}

/** The best play of another kind. Beside a fold that is the call. */
function rivalOf(plays: readonly SolvedAction[], best: SolvedAction): SolvedAction | undefined {
  const others = plays.filter(({ actionId }) => playOf(actionId, false) !== playOf(best.actionId, false));
  const isCall = ({ actionId }: SolvedAction) => actionKindOf(actionId) === 'call';
  const [closest] = others.toSorted((a, b) => a.lossBb - b.lossBb || b.frequency - a.frequency);
  return actionKindOf(best.actionId) === 'fold' ? others.find(isCall) : closest;
}

/** What decides: "A check wins 3.2bb from here on, and a bet of 6bb 2.9bb." */
function worthWords(best: SolvedAction, other: SolvedAction | undefined): string {
  const [own, its] = [best.evBb, best.evBb - (other?.lossBb ?? 0)].map(earned);
  const first = capitalized(nameOf(best));
  if (!other) return `${first} ${own} from here on.`;
  if (other.lossBb < LEAST_LOSS_BB) return `${first} and ${nameOf(other)} are worth as much.`;
  return own === its ? '' : `${first} ${own} from here on, and ${nameOf(other)} ${its}.`;
}

const earned = (bb: number) =>
  Math.abs(bb) < LEAST_LOSS_BB ? 'wins nothing' : `${bb > 0 ? 'wins' : 'loses'} ${inBb(Math.abs(bb))}`;

/** How often the hand wins, and what a call needs or a bet gets. */
function reasonFor(
  spot: Spot,
  combo: string,
  plays: readonly SolvedAction[],
  { best, judged, rival }: { best: SolvedAction } & Partial<Record<'judged' | 'rival', SolvedAction>>,
): string {
  const { node, odds } = spot;
  const equity = equityAgainst({ combo, node }, withoutCards(reachOf(node, otherSide(node.actor)), combo));
  if (equity === undefined) return '';
  const wins = `${capitalized(heldWords(combo, node.board))} wins ${percent(equity)}`;
  const against = odds.isFacingBet
    ? `the hands he bets with, and a call of ${inBb(odds.betAmountBB)} needs ${percent(odds.requiredEquity)}${besidePrice(equity - odds.requiredEquity, plays)}`
    : 'all that he can hold';
  const bet = [judged, best, odds.isFacingBet ? undefined : rival].find(
    play => play && isSizedAggression(play.actionId),
  );
  const after = actionKindOf(best.actionId) === 'check' ? spot.after(best.actionId) : null;
  const bets = after && `After a check he bets ${percent(1 - after.aggregate[after.menu.indexOf('X')]!)} of the time.`;
  return [`${wins} against ${against}.`, bet && answerTo(spot, combo, bet, best), bets].filter(Boolean).join(' ');
}

/** Who wins less against those who call lives on the folds. */
const THIN = 0.4;

/** "Against a bet of 6bb he folds 45%, and you win 31% against the rest, so it is a bluff." What speaks against the advice is no reason. */
function answerTo({ after }: Spot, combo: string, bet: SolvedAction, best: SolvedAction): string {
  const answer = after(bet.actionId);
  if (!answer) return '';
  const equity = equityWhenCalled(answer, combo);
  const first = `Against ${nameOf(bet)} he folds ${percent(foldsAt(answer, combo))}`;
  if (equity === undefined) return `${first}.`;
  const [isMuch, isLittle] = [equity >= 0.5, equity < THIN];
  if (isMuch && !isSizedAggression(best.actionId)) return '';
  const purpose = bet !== best ? '' : isMuch ? ', so worse hands pay it' : isLittle ? ', so it is a bluff' : '';
  return `${first}, and you win ${percent(equity)} against the rest${purpose}.`;
}

/** What to do in a pot that no solve knows. Nobody is judged by that. */
function likelyPlay({ headline, reason, size, raise, best }: LikelyAnswer, { plays, matter }: Asked): string {
  const isOfRaise = plays.some(deed => isRaise(deed) && deed !== 'bet') && !best.some(isSizedAggression);
  const isOfSize = matter === 'sizes' && size;
  return linesOf(
    isOfSize && `**${size}**`,
    isOfRaise && raise,
    `**${headline}.** ${isOfSize ? reason.replace(size, '').trim() : reason}`,
    LIKELY,
  );
}
const LIKELY = 'No solve knows this pot, so this goes by what most players hold who play so.';
