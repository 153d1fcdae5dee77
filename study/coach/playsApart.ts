import { roundTo } from '../../figures/rounding';
import { actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { countBySuit } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { capitalized } from '../../words/forms';
import { cardsOf } from '../archetype';
import { ADVISED_FROM } from '../bestPlay';
import { inBb } from '../commentRules';
import { isOwnChoice, leastLossBb } from '../grading';
import { codeWords, nounWords } from '../playWords';
import { isRareLine } from '../rareLine';
import { betFault, betOutcome, betReason, checkReason, outcomeOf, raiseFault } from './betReason';
import { freeCardWords } from './cards/freeCard';
import type { DecisionSpot } from './decisionSpot';
import { leadWords, mixOf, mixOfCombo, mostPlayed, type Play, percent, resultWords, shareOfType } from './mix';
import { isFlushDrawPossible } from './opponent/priceForHim';
import { codeFor, codesMeant, isOtherSize, thirdPerson } from './otherLines';
import type { CoachQuestion, Condition } from './question/coachQuestion';
import type { AskedSize } from './question/sizes';

/** "15 or 25?", "Bet 3 or check?", "Could it be 8?" beside a bet of 4: what a question sets against each other names a size. */
export const isBetweenSizes = (
  { size, otherSize, actions, isOfResult, holdings }: CoachQuestion,
  { decision }: DecisionSpot,
): boolean =>
  holdings.length === 0 &&
  size !== null &&
  ('than' in size
    ? actions.length < 2 && (isOfResult || isSizedAggression(decision.row.playedActionId ?? ''))
    : otherSize !== null || actions.length > 1 || isSizedAggression(decision.row.playedActionId ?? ''));

/** Tells what speaks for a call, or against it. */
type CallReason = (call: Play) => string;

/**
 * "7 or 14, what's the difference?" "Was the raise better than a call?" "What if I had checked?" By how much one play of the player's is
 * better than another, and what tells them apart. Null unless two of them are meant.
 */
export function playsApart(spot: DecisionSpot, question: CoachQuestion, reasonOfCall: CallReason): string | null {
  const mix = mixOfCombo(spot.node, spot.combo) ?? [];
  const { played, plays } = playsMeant(spot, question, mix);
  const [one, other, ...more] = plays;
  if (one?.evBb == null || other?.evBb == null || more.length > 0) return null;
  const [better, worse] = other.evBb > one.evBb ? [other, one] : [one, other];
  // What waits with a strong hand has no price, but the solve can say what it costs at most.
  if ([one, other].some(({ code }) => code === spot.slowPlay())) {
    const isLittle = better.evBb! - worse.evBb! < MOST_FOR_WAITING * chipsToBb(spot.node.pot);
    return worse.code === spot.slowPlay() && question.actions.length > 1 && isLittle
      ? [
          `**${capitalized(noun(better))} wins at most ${leadWords(better, worse)} than ${noun(worse)}.**`,
          betReason(spot, better.code),
          isCallOrRaise(spot, better, worse) && freeCardWords(spot),
        ]
          .filter(Boolean)
          .join(' ')
      : null;
  }
  // Who speaks of one play hears of that first.
  const [first, second] = other === played ? [one, other] : [better, worse];
  const reason = reasonBetween(spot, better, worse, isEven(better, worse, mix), reasonOfCall);
  return [
    nearestWords(spot, question, plays),
    verdictBetween(spot, first, second, mix),
    reason,
    question.actions.length > 1 && raisedWords(spot, plays),
    question.actions.join() === 'check' && !reason?.startsWith('After a check') && afterCheck(spot),
    (question.actions.join() === 'check' || isCallOrRaise(spot, better, worse)) && freeCardWords(spot),
  ]
    .filter(Boolean)
    .join(' ');
}

/** "Would a smaller bet get more calls?" What it would have won beside the one that was made. Null where the solve has one bet for both. */
export function besidePlayed(spot: DecisionSpot, condition: Condition | null): string | null {
  const { node, combo, decision } = spot;
  const { playedActionId: own } = decision.row;
  if (condition?.by !== 'player' || !condition.size || !own || !isSizedAggression(own)) return null;
  const mix = mixOfCombo(node, combo) ?? [];
  const code = codeFor(node, condition.action, condition.size, own);
  const [other, played] = [code, own].map(one => mix.find(play => play.code === one));
  return other?.evBb == null || played?.evBb == null || other === played
    ? null
    : verdictBetween(spot, other, played, mix);
}

/** Who only calls with a strong hand lets the draws see the next card. After an all-in they see it anyway. */
const isCallOrRaise = (spot: DecisionSpot, ...plays: Play[]) =>
  spot.decision.input.stack_bb > 0 &&
  isStrong(spot) &&
  plays.some(({ type }) => type === 'call') &&
  plays.some(({ code }) => isSizedAggression(code));

/** With so much equity against a bet nobody thinks of a fold. */
export const isStrong = ({ block }: DecisionSpot) => (block().handFeatures?.equityVsRange ?? 0) >= STRONG_PCT;
const STRONG_PCT = 65;

/** A part of the pot. Beyond it the solve only shows how little it knows of waiting. */
const MOST_FOR_WAITING = 0.15;

/** The plays that a question names. Who speaks of one that he didn't make measures it by his own, which stands behind it as `played`. */
function playsMeant(
  { node, decision }: DecisionSpot,
  { subject, actions, size, otherSize, isPast, condition }: CoachQuestion,
  mix: readonly Play[],
): { plays: Play[]; played?: Play | undefined } {
  if (condition) return { plays: [] };
  const { playedActionId: own } = decision.row;
  const [first, second] = namesOwnBet(actions) ? sizesMeant({ node, decision }, { size, otherSize }) : [];
  const sizes = [first, second].flatMap(code => code ?? []);
  const types = actions.filter(type => type === 'all-in' || !isSizedAggression(type) || sizes.length === 0);
  const named = types.flatMap(type => {
    const codes = codesMeant(node.menu, type);
    const plays = mix.filter(({ code }) => codes.includes(code));
    return plays.length === 0 ? [] : (codes.find(code => code === own) ?? mostPlayed(plays).code);
  });
  const plays = [...new Set([...sizes, ...named])].flatMap(code => mix.find(play => play.code === code) ?? []);
  const [only, ...more] = plays;
  // "My 1.8 was small, rather big?" The size that is played most beside it tells.
  const isOwnSize = subject === 'sizing' && sizes.length > 0 && only?.code === own && more.length === 0;
  const others = isOwnSize ? mix.filter(({ code }) => isSizedAggression(code) && code !== own) : [];
  if (others.length > 0) return { plays: [mostPlayed(others), only!], played: only };
  // "Why would I raise that?" wants the reason for what is advised, and no comparison.
  const isOther = isPast || (size !== null && 'than' in size) || only !== mostPlayed(mix);
  const isMeasured = plays.length === 1 && isOther;
  const played = isMeasured ? mix.find(({ code }) => code === own) : undefined;
  return played && played !== plays[0] ? { plays: [...plays, played], played } : { plays };
}

/** The sizes of the solve that a question means. What the player has bet is the one that it was taken for, and "or smaller?" is measured by it. */
export function sizesMeant(
  { node, decision }: Pick<DecisionSpot, 'node' | 'decision'>,
  { size, otherSize }: Pick<CoachQuestion, 'size' | 'otherSize'>,
): [string | null, string | null] {
  const { row, action } = decision;
  const { playedActionId: own } = row;
  const codeOf = (one: AskedSize | null, from: string | undefined) => {
    if (!one) return null;
    const isOwn = 'bb' in one && action.amountBB !== null && Math.abs(one.bb - action.amountBB) < 0.05;
    return isOwn && own && isSizedAggression(own) ? own : codeFor(node, 'bet', one, from);
  };
  const first = codeOf(size, own);
  return [first, codeOf(otherSize, first ?? own)];
}

/** "Was calling the 8 better than a shove?" names a size of his. */
const namesOwnBet = (actions: CoachQuestion['actions']) =>
  actions.every(isSizedAggression) || actions.some(type => type === 'bet' || type === 'raise');

function nearestWords(
  { node, decision }: DecisionSpot,
  { size, otherSize, actions }: CoachQuestion,
  plays: readonly Play[],
) {
  const named = namesOwnBet(actions) ? [size, otherSize] : [];
  const nearest = named.flatMap(one => {
    const code = one && codeFor(node, 'bet', one);
    const play = plays.find(play => play.code === code);
    const isOwn = one && 'bb' in one && one.bb === decision.action.amountBB;
    return play && !isOwn && isOtherSize(node, play.code, one) ? noun(play) : [];
  });
  const others = [...new Set(nearest)];
  return (
    others.length > 0 && `The nearest that the solve has ${others.length > 1 ? 'are' : 'is'} ${others.join(' and ')}.`
  );
}

function verdictBetween({ node }: DecisionSpot, first: Play, second: Play, mix: readonly Play[]): string {
  const potBb = chipsToBb(node.pot);
  const leastBb = leastLossBb('inaccuracy', potBb);
  const best = mostPlayed(mix);
  const isOfBest = best === first || best === second;
  const [better, worse] = second.evBb! > first.evBb! ? [second, first] : [first, second];
  const beyondBb = isOfBest || best.evBb === null ? 0 : best.evBb - better.evBb!;
  // Both figures are told, so what is printed alike can't be better.
  const beyond = isOfBest
    ? ''
    : beyondBb < EVEN_BB || resultWords(best) === resultWords(better)
      ? ` ${capitalized(noun(best))} is as good.`
      : ` But ${noun(best)} is ${isSizedAggression(best.code) && beyondBb < leastBb ? 'a little better' : 'better than both'}: it ${resultWords(best)}.`;
  const leadBb = better.evBb! - worse.evBb!;
  const names = `${capitalized(noun(first))} and ${noun(second)}`;
  if (leadBb < EVEN_BB) return `**${names} are worth the same**: each ${resultWords(better)}.${beyond}`;
  if (isEven(better, worse, mix))
    return `**${names} are about as good.** The solve has ${noun(better)} ahead by ${leadWords(better, worse).replace(' more', '')}, but plays it less often.${beyond}`;
  // Who mixes two plays is indifferent, so what they win apart is not exact.
  if (isOfBest && isOwnChoice(worse.share, leadBb, potBb) && leadBb >= leastBb)
    return `**${names} are both fine.** The solver ${thirdPerson(better.code)} ${percent(better.share)} of the time, and ${thirdPerson(worse.code)} ${percent(worse.share)}.`;
  const measure = isOwnChoice(worse.share, leadBb, potBb)
    ? ` Both are fine: the solver ${thirdPerson(worse.code)} ${percent(worse.share)} of the time.`
    : ` The difference is ${percent(leadBb / potBb)} of the pot${leadBb < leastBb ? ', so neither is a mistake' : ''}.`;
  return `**${capitalized(noun(first))} ${besideWords(first, second)}.**${isOfBest ? measure : beyond}`;
}

/** "wins 10.9bb, 0.4bb more than a raise to 18.3bb" */
function besideWords(play: Play, other: Play): string {
  if (other.type === 'fold' && play.evBb! > 0) return `${resultWords(play)} more than a fold`;
  if (other.type === 'fold' || play.type === 'fold' || play.evBb! < 0)
    return `${resultWords(play)}, and ${noun(other)} ${resultWords(other)}`;
  const lead = leadWords(play, other);
  return `${resultWords(play)}, ${play.isRough ? lead.replace('roughly ', '') : lead} than ${noun(other)}`;
}

/** What the solver does more often can't be worse: its values are exact only to that. */
const isEven = (better: Play, worse: Play, mix: readonly Play[]) =>
  better.evBb! - worse.evBb! < EVEN_BB || worse === mostPlayed(mix) || worse.share > better.share + CLEARLY_MORE;
const CLEARLY_MORE = 0.05;
const EVEN_BB = 0.05;

function reasonBetween(
  spot: DecisionSpot,
  better: Play,
  worse: Play,
  areEven: boolean,
  reasonOfCall: CallReason,
): string | null {
  const [bet, larger] = [better, worse].filter(({ code }) => isSizedAggression(code));
  const call = [better, worse].find(({ type }) => type === 'call');
  if (!bet) return call ? reasonOfCall(call).trim() : null;
  if (larger) return sizesWords(spot, bet, larger);
  const outcome = betOutcome(spot, bet.code);
  if (bet === better && !areEven) return (bet.share >= ADVISED_FROM && betReason(spot, bet.code)) || outcome;
  const fault = call === better && !areEven && isStrong(spot) && raiseFault(spot, bet.code);
  if (fault) return fault;
  const equity = call && outcome ? spot.block().handFeatures?.equityVsRange : null;
  if (equity != null) return `${outcome} Against all that bet it has ${equity}%.`;
  if (areEven) return outcome;
  return better.type === 'check'
    ? (checkReason(spot, bet.code) ?? laterWorth(spot, better) ?? outcome)
    : (betFault(spot, bet.code) ?? outcome);
}

/** "I thought two pair is worth a bet. Why not?" Who is paid later needn't bet now. */
function laterWorth({ block, node, combo }: DecisionSpot, check: Play): string | null {
  const equityPct = block().handFeatures?.equityVsRange;
  if (equityPct == null || node.board.length === 5) return null;
  const potBb = chipsToBb(node.pot);
  const laterBb = check.evBb! - (equityPct / 100) * potBb;
  return laterBb >= EVEN_BB
    ? `Waiting costs little: ${combo} has ${equityPct}% equity in a pot of ${inBb(potBb)}, and after a check later bets still bring it ${inBb(roundTo(laterBb, 1))} more than that.`
    : null;
}

/** "Why bet, if I fold to a raise anyway?" It may come rarely. */
function raisedWords({ node, nodeAfter, opponent }: DecisionSpot, plays: readonly Play[]): string | null {
  const bet = plays.find(({ code }) => isSizedAggression(code));
  const his = bet && plays.some(({ type }) => type === 'check') ? nodeAfter(bet.code, node) : null;
  const share = his && !isRareLine(his) ? shareOfType(mixOf(his) ?? [], 'raise') : null;
  return share === null ? null : `${opponent} raises ${noun(bet!)} ${percent(share)} of the time.`;
}

/** "What if I check the flop instead, what happens then?" */
function afterCheck({ node, nodeAfter, opponent }: DecisionSpot): string | null {
  const his = nodeAfter('X', node);
  const share = his && !isRareLine(his) ? shareOfType(mixOf(his) ?? [], 'bet') : null;
  return share === null ? null : `After a check ${opponent} bets ${percent(share)} of his hands.`;
}

/** The larger one makes more hands fold, and meets better ones. */
function sizesWords(spot: DecisionSpot, ...plays: [Play, Play]): string | null {
  const { node, opponent } = spot;
  const sizes = plays.toSorted((a, b) => node.menu.indexOf(a.code) - node.menu.indexOf(b.code));
  const outcomes = sizes.flatMap(({ code }) => outcomeOf(spot, code) ?? []);
  if (outcomes.length < 2) return sizes.flatMap(({ code }) => betOutcome(spot, code) ?? []).join(' ') || null;
  const [small, large] = sizes.map(noun);
  const [folds, foldsMore] = outcomes.map(({ foldedShare }) => percent(foldedShare));
  const [equity, equityThen] = outcomes.map(({ equity }) => percent(equity));
  const needed = sizes.map(({ code }) => {
    const after = spot.nodeAfter(code, node)!;
    return percent((after.pot - node.pot) / after.pot);
  });
  const folded = `${opponent} folds **${folds}** of his hands to ${small}, and **${foldsMore}** to ${large}.`;
  if (outcomes.every(one => one.equity < BLUFF_BELOW))
    return `${folded} As a bluff they must work ${needed.join(' and ')} of the time.`;
  const [called, calledThen] = outcomes.map(one => one.equity);
  // Where better hands answer the larger one, that is the reason.
  if (calledThen! > 0.5 && called! - calledThen! < CLEARLY_WORSE)
    return `${folded} The smaller one is paid more often, and the larger one brings more when it is.${drawsWords(spot, sizes)}`;
  return equity === equityThen
    ? `${folded} Against those that go on yours has ${equity} equity either way.`
    : `${folded} Against those that go on yours has ${equity} equity, and after the larger bet ${equityThen}.`;
}
const CLEARLY_WORSE = 0.05;

/** "Better big with so many hearts?" What a flush draw pays for the next card. */
function drawsWords({ node, combo }: DecisionSpot, sizes: readonly Play[]): string {
  const isOwnDraw = Math.max(...Object.values(countBySuit([...node.board, ...cardsOf(combo)]))) > 3;
  if (node.menu.includes('F') || isOwnDraw || !isFlushDrawPossible(node.board)) return '';
  const needed = sizes.map(({ code }) => actionSizeOf(code) / (node.pot + 2 * actionSizeOf(code)));
  const [small, large] = needed.map(percent);
  return ` A flush draw hits the next card ${percent(9 / (52 - node.board.length - 2))} of the time, and needs ${small} to call the smaller one and ${large} for the larger.`;
}
const BLUFF_BELOW = 0.1;

const noun = ({ code }: Play) => nounWords(codeWords(code));
