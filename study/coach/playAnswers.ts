import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { type ActionKind, actionSizeOf, inThirdPerson, isBetOrRaise, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { capitalized } from '../../words/forms';
import { ADVISED_FROM } from '../bestPlay';
import { inBb } from '../commentRules';
import { type GradeLabel, isOwnChoice, labelOf, leastLossBb, lossPctOf } from '../grading';
import { OWN_CHOICE_FROM } from '../knownValues';
import { codeWords, infinitiveWords, nounWords, pastWords, yourWords } from '../playWords';
import { neededEquity } from '../price/potOdds';
import { betFault, betOutcome, betReason, checkReason, raiseFault } from './betReason';
import { freeCardWords } from './cards/freeCard';
import { type DecisionSpot, hisHandsWords } from './decisionSpot';
import { withExamples } from './examples';
import { betterOfKind, betterOfTwo, handsApart } from './handsApart';
import { playedByHand, playedBySuits } from './makeUp';
import {
  comparisonWords,
  leadWords,
  mixOfCombo,
  mixOfHolding,
  mixWords,
  mostPlayed,
  type Play,
  PRACTICALLY_NEVER,
  percent,
  resultWords,
  shareOfType,
} from './mix';
import { missingSize, oneSizeFor, onlySizeFor, sizeLine } from './onlySize';
import { codeFor, codesMeant, isOtherSize, NO_ALL_IN, thirdPerson } from './otherLines';
import { allInBeyondWords, isAllInBeyond } from './ownAllIn';
import { isBetweenSizes, isStrong, playsApart } from './playsApart';
import type { CoachQuestion, Condition } from './question/coachQuestion';
import { type Holding, isHolding, isKind } from './question/holdings';
import type { AskedSize } from './question/sizes';
import { weakestWith } from './rangeAnswers';
import { answerTo, foldsTo, solvedPricePct } from './source/playSums';
import { strangeHandWords } from './strangeHand';

type Answer = (spot: DecisionSpot, question: CoachQuestion) => string;

/** "So a mix. When do I raise, then?" What is worth the same is chosen by the player. Null for a clear play. */
export function freeChoice({ block, node, nodeAfter }: DecisionSpot, mix: readonly Play[]): string | null {
  const most = mostPlayed(mix);
  const next = mostPlayed(mix.filter(({ type }) => type !== most.type));
  if (!next || shareOfType(mix, next.type)! < SOMETIMES) return null;
  if (Math.abs((most.evBb ?? 0) - (next.evBb ?? 0)) >= 0.1) return null;
  const isFolding = [most, next].some(({ type }) => type === 'fold');
  const isAhead = (block().handFeatures?.equityVsRange ?? 0) > 50;
  const canBet = node.menu.includes('X') && (node.board.length < 5 || nodeAfter('X', node) !== null);
  const when = isFolding
    ? 'go on against who bluffs a lot, and fold against who only bets strong hands'
    : isAhead && canBet
      ? 'bet against who calls too much, and check to who often bets himself'
      : `put more in against who ${isAhead ? 'calls too much' : 'folds too much'}, and less against everybody else`;
  return `They are worth the same, so choose by the player: ${when}.`;
}

const SOMETIMES = 0.1;

/** What the solver does with a hand, and what that wins. */
export const PLAY_ANSWERS = {
  frequency: (spot, { holdings, actions }) =>
    forEachHand(spot, holdings, (name, mix) => {
      const asked = actions.map(type => {
        const share = shareOfType(mix, type);
        if (share === null) return type === 'all-in' ? NO_ALL_IN : `There is no ${type} to choose here.`;
        return `With ${name} the solver ${inThirdPerson(type)} **${percent(share)}** of the time.`;
      });
      const isAllSaid = asked.length > 0 && mostPlayed(mix).share > 0.995;
      const codes = actions.flatMap(type => codesMeant(spot.node.menu, type));
      const bySuits =
        isKind(name) && !isAllSaid && name.includes('flush draw') && playedBySuits(spot.node, codes, name);
      const byHand = isKind(name) && !isAllSaid && playedByHand(spot.node, codes, [name]);
      return [
        ...asked,
        ...(isAllSaid ? [] : [`All it does with ${name}: ${mixWords(mix)}.`]),
        // "Missed clubs or missed hearts, which do I bluff?"
        ...(bySuits ? [`By suits: ${bySuits}.`] : []),
        ...(byHand ? [`Hand by hand: ${byHand}.`] : []),
        ...(holdings.length === 0 ? [freeChoice(spot, mix) ?? ''].filter(Boolean) : []),
      ].join(' ');
    }),

  choice: (spot, question) => {
    const { holdings, actions, size, isPast, condition } = question;
    const { menu } = spot.node;
    const ofAllIn = ownAllInWords(spot, question);
    if (ofAllIn) return ofAllIn;
    // "Bet 3 or check, what's the difference?"
    const apart = isBetweenSizes(question, spot) && playsApart(spot, question, call => reasonWords(spot, call));
    if (apart) return apart;
    const well = isPast && !condition && holdings.length === 0 && playedWell(spot, actions);
    if (well) return well;
    // "Should I call?" where nobody has bet. Who would raise there means a bet.
    const isMissing = (type: ActionKind) => type !== 'raise' && codesMeant(menu, type).length === 0;
    const missing = actions.every(isMissing) ? actions[0] : undefined;
    const answer = forEachHand(spot, holdings, (name, mix) => {
      const best = mostPlayed(mix);
      // "Should I give up?" wants to hear of a check.
      const asked = mix.filter(({ code }) => actions.some(type => codesMeant(menu, type).includes(code)));
      // What he has done is the measure, if it was another play.
      const done = holdings.length === 0 && mix.find(({ code }) => code === spot.decision.row.playedActionId);
      const isOpen = asked.length === 0 || asked.includes(best);
      const next = isOpen ? (done && done !== best ? done : rivalOf(best, mix)) : mostPlayed(asked);
      const verdict = verdictOn(best, name, next);
      // "Should I bet half pot?" wants to know of the other sizes, too.
      const isListed = ({ code, type }: Play) =>
        isSizedAggression(code) || (type === 'check' && actions.includes(type));
      const sizes = size ? ['', '', ...mix.filter(isListed).map(sizeLine)].join('\n') : '';
      const beside = name === holdings.at(-1) ? besideOwn(spot, holdings) : '';
      if (best.evBb === null || next?.evBb == null || isSlowPlay(spot, holdings, next)) return verdict + beside + sizes;
      return `${verdict} ${besideBest(spot, best, next)}${beside}${sizes}`;
    });
    return missing ? `${MISSING[missing]} ${answer}` : answer;
  },

  /** "Why bet here?", "What about checking?" */
  comparison: (spot, question): string => {
    const { holdings, actions, condition, size: named, otherSize, follows } = question;
    const ofAllIn = ownAllInWords(spot, question);
    if (ofAllIn) return ofAllIn;
    // "Which missed draws are better to shove than AKo?"
    const ofKind = betterOfKind(spot, holdings, actions);
    if (ofKind) return ofKind;
    const better = betterOfTwo(spot, holdings, actions);
    if (better) return better;
    const apart = holdings.length > 0 ? handsApart(spot, holdings) : null;
    // "Would QQ be a better call than KK?" "Why is QQ better?"
    const isTold =
      follows?.subject === 'comparison' &&
      holdings.every(one => follows.holdings.includes(one)) &&
      (actions.length === 0 || actions.join() === follows.actions.join());
    if (apart && isTold) return apart;
    const ofPlays = holdings.length === 0 && playsApart(spot, question, call => reasonWords(spot, call));
    if (ofPlays) return ofPlays;
    // "4 or 5, what's the difference?" The solve has one size for both.
    if (otherSize && holdings.length === 0) return PLAY_ANSWERS.sizing(spot, question);
    const compared = forEachHand(spot, holdings, (name, mix) => {
      const own = condition?.by === 'player' ? condition : null;
      const size = own?.size ?? named;
      const type = own?.action ?? actions[0] ?? (size ? 'bet' : mostPlayed(mix).type);
      const { playedActionId } = spot.decision.row;
      const advised = isSuchSize(mostPlayed(mix).code, size, playedActionId) ? mostPlayed(mix).code : null;
      const nearest = size ? (advised ?? codeFor(spot.node, type, size, playedActionId)) : undefined;
      const sized = own ? nearest : (nearest ?? undefined); // "Why so small?" names none
      // "Why is raising better than calling?"
      const types = actions.length > 1 && !own ? actions : [type];
      const codes = sized ? [sized] : types.flatMap(one => codesMeant(spot.node.menu, one));
      const asked = mix.filter(({ code }) => codes.includes(code));
      if (asked.length === 0 || sized === null) {
        return `${MISSING[type]} The solver's choice is ${noun(mostPlayed(mix))}.`;
      }
      const only = holdings.length === 0 && isSizedAggression(asked[0]!.code) && onlySizeFor(spot, mix, size);
      if (only) return only;
      const played = asked.find(({ code }) => code === spot.decision.row.playedActionId);
      const play = (!named && !own && played) || mostPlayed(asked);
      // "A check is better, but by how much?" beside the bet that was made
      const others = asked.filter(({ code }) => isSizedAggression(code) !== isSizedAggression(play.code));
      // "Why bet here?" asks for no other size.
      const isOfAnySize = !size && isSizedAggression(play.code);
      const rivals = isOfAnySize ? mix.filter(one => one === play || !isSizedAggression(one.code)) : mix;
      const done = holdings.length === 0 && mix.find(({ code }) => code === playedActionId);
      const other = bestOf(others) ?? (done && done !== play ? done : rivalOf(play, rivals));
      const instead = isOtherSize(spot.node, play.code, size) ? nearestWords(play) : '';
      const isBehind = other?.evBb != null && play.evBb! < other.evBb && play.share < OWN_CHOICE_FROM;
      const isBetBehind = isBehind && isSizedAggression(play.code);
      const best = mostPlayed(mix);
      const isBest = play === best;
      const inAnySize = isOfAnySize ? { ...play, share: shareOfType(mix, type) ?? play.share } : play;
      const isFine = isAsGood(spot, inAnySize, best);
      // "Why does a bluff work there? He can have an ace, too."
      const fault = isBetBehind
        ? (isFine && betReason(spot, play.code)) || (betFault(spot, play.code) ?? betOutcome(spot, play.code))
        : null;
      // The price and the equity speak against a fold as well as for it, and "Why is a check wrong?" asks what a bet is good for.
      const isReasoned = !isBehind || play.type === 'fold' || (play.type === 'call' && isTooDear(spot));
      const missed =
        isBehind && play.type === 'check' && other && isSizedAggression(other.code) && betReason(spot, other.code);
      const against = missed || fault;
      // "But if I check, his draws see a card for free."
      const free = holdings.length === 0 && actions.join() === 'check' && freeCardWords(spot);
      const ofPlay = isReasoned ? reasonWords(spot, inAnySize) : against ? ` ${against}` : '';
      // "And the reason for the slowplay being that he keeps bluffing?" Who could raise doesn't ask for the price of a call.
      const isOfRaise = isBest && play.type === 'call' && other && isSizedAggression(other.code) && isStrong(spot);
      const ofRaise = isOfRaise && raiseFault(spot, other.code);
      const ofCall = ofRaise && [ofRaise, freeCardWords(spot)].filter(Boolean).join(' ');
      const reason = holdings.length > 0 ? '' : `${ofCall ? ` ${ofCall}` : ofPlay}${free ? ` ${free}` : ''}`;
      const isCompared = play.evBb !== null && other?.evBb != null && !isSlowPlay(spot, holdings, play, other);
      const besideOther =
        isCompared && isUncertainCost(spot, play, other)
          ? 'That is no mistake.'
          : isCompared
            ? comparisonWords(play, other)
            : '';
      const told = isBest && isCompared ? besideBest(spot, play, other, true) : besideOther;
      const compared = told && ` ${told}`;
      // "Why is a call better than an all-in?"
      const missedBet = others.length > 0 && other && isSizedAggression(other.code) && betOutcome(spot, other.code);
      if (isBest)
        return `${instead}**${leadOf(play, other)}.**${reason} The solver ${thirdPerson(play.code)} with ${name} ${howOften(play)}.${compared}${missedBet && holdings.length === 0 ? ` ${missedBet}` : ''}`;
      // What waits is no mistake, as is told behind it.
      if (play.share < PRACTICALLY_NEVER && isSlowPlay(spot, holdings, play))
        return `${instead}The solver would rather ${infinitive(mostPlayed(mix))}.${holdings.length > 0 ? '' : reasonWords(spot, mostPlayed(mix))}`;
      if (play.share < PRACTICALLY_NEVER)
        return `${instead}The solver would never ${infinitive(play)} with ${name}.${compared}${reason}`;
      const isNoMistake = play.evBb !== null && !isCostly(spot, play, best);
      const verdict = isFine
        ? `**${capitalized(noun(play))} is fine, too.**`
        : `**Rather ${infinitive(best)}**${isNoMistake ? `, though ${noun(play)} is no mistake` : ''}.`;
      return `${instead}${verdict}${reason} The solver ${thirdPerson(play.code)} with ${name} ${howOften(play)}.${compared}`;
    });
    return [compared, apart].filter(Boolean).join('\n\n');
  },

  /** "Was the king a good card to keep betting?" What speaks for the play that he made, or against it, beside its verdict. */
  playReason: spot => {
    const mix = mixOfCombo(spot.node, spot.combo) ?? [];
    const play = mix.find(({ code }) => code === spot.decision.row.playedActionId);
    if (!play) return `The solver never gets here with ${spot.combo}.`;
    const best = mostPlayed(mix);
    const inAnySize = { ...play, share: shareOfType(mix, play.type) ?? play.share };
    const isGood = isAsGood(spot, inAnySize, best);
    const ofBet = isSizedAggression(play.code) && !isGood && (betFault(spot, play.code) ?? betOutcome(spot, play.code));
    const ofMissedBet = play.type === 'check' && !isGood && betReason(spot, best.code);
    return ofBet || ofMissedBet || reasonWords(spot, inAnySize).trim() || `All the solver does: ${mixWords(mix)}.`;
  },

  /** "So a call is fine, too?", "Is it close?" It is measured as a grade would be. */
  asGood: (spot, { holdings, actions, ...question }) =>
    ownAllInWords(spot, { ...question, holdings, actions }) ??
    forEachHand(spot, holdings, (name, mix) => {
      const best = mostPlayed(mix);
      if (actions.length === 0) {
        const rival = rivalOf(best, mix);
        return howClose(spot, best, rival && isSlowPlay(spot, holdings, best, rival) ? undefined : rival, name);
      }
      const codes = actions.flatMap(type => codesMeant(spot.node.menu, type));
      const asked = mix.filter(({ code }) => codes.includes(code));
      if (asked.length === 0) return `${MISSING[actions[0]!]} The solver's choice is ${noun(best)}.`;
      // Of several sizes the best one speaks for a bet.
      const play = asked.includes(best) ? best : bestOf(asked)!;
      const does = `The solver ${thirdPerson(play.code)} with ${name} ${howOften(play)}.`;
      if (play === best) return `**Yes.** ${does}`;
      if (play.evBb === null || best.evBb === null) return does;
      if (isSlowPlay(spot, holdings, play))
        return `**Nearly.** In the solve ${noun(play)} wins ${leadWords(play, best)} than ${noun(best)}.`;
      const lossBb = roundTo(best.evBb - play.evBb, 1);
      const potBb = chipsToBb(spot.node.pot);
      if (lossBb <= 0) return `**Yes.** ${capitalized(noun(play))} is worth as much as ${noun(best)}. ${does}`;
      if (isUncertainCost(spot, play, best)) return `**Yes.** ${does}`;
      const [verdict, counted] = HELD[labelOf(best.evBb - play.evBb, potBb)];
      return `**${verdict}.** ${capitalized(noun(play))} wins ${leadWords(play, best)} than ${noun(best)}, ${lossPctOf(best.evBb - play.evBb, potBb)}% of the pot, ${counted}.`;
    }),

  options: (spot, { holdings }) =>
    forEachHand(spot, holdings, (name, mix) => {
      const rows = mix
        .toSorted((a, b) => (b.evBb ?? 0) - (a.evBb ?? 0))
        .map(play => `| ${capitalized(codeWords(play.code))} | ${percent(play.share)} | ${resultWords(play)} |`);
      return [`| With ${name} | How often | Result |`, '|---|---|---|', ...rows].join('\n');
    }),

  callWorth: (spot, { holdings }) => {
    const { potOdds } = spot.decision.input;
    if (!potOdds.isFacingBet) return 'Nobody has bet, so there is nothing to call.';
    return forEachHand(spot, holdings, (name, mix) => {
      const call = mix.find(({ type }) => type === 'call');
      if (call?.evBb == null) return `The solver has no call with ${name} here.`;
      // The solver is as exact as that: what it plays most can't be bad, nor a call good where it folds.
      const isOdd = mostPlayed(mix).type === (call.evBb > 0 ? 'fold' : 'call');
      const leadBb = Math.abs(call.evBb);
      const lesser = (call.evBb > 0 ? shareOfType(mix, 'fold') : call.share) ?? 0;
      const isClose =
        isOdd || leadBb < leastLossBb('inaccuracy', potOdds.potBB) || isOwnChoice(lesser, leadBb, potOdds.potBB);
      const verdict = isClose ? 'A close call' : call.evBb > 0 ? 'A good call' : 'A bad call';
      return `**${verdict}.** Against a fold, calling ${inBb(potOdds.betAmountBB)} with ${name} **${resultWords(call)}**. The price asks for ${potOdds.impliedOddsPercentage}% equity.${equityWords(spot, holdings)}${holdings.length === 0 ? (atOwnPrice(spot, call.evBb) ?? laterWords(spot, mix)) : ''}${isOdd ? ODD_CALL : ''}`;
    });
  },

  sizing: (spot, question): string => {
    const { holdings, size, isAboutOpponent, isPast } = question;
    if (isAboutOpponent) return largestCall(spot) ?? largestCallToCome(spot) ?? MISSING.call;
    // "How much on the flop?" "Or check?"
    if (question.actions.join() === 'check') return PLAY_ANSWERS.comparison(spot, question);
    const ofOneSize = holdings.length === 0 && oneSizeFor(spot, question);
    if (ofOneSize) return ofOneSize;
    // "15 or 25?" "20 into 30, or rather more?" With several sizes all of them are shown.
    const apart = isBetweenSizes(question, spot) && playsApart(spot, question, call => reasonWords(spot, call));
    const all = (mixOfCombo(spot.node, spot.combo) ?? []).filter(({ code }) => isSizedAggression(code));
    if (apart) return all.length > 2 ? [apart, '', ...all.map(sizeLine)].join('\n') : apart;
    return forEachHand(spot, holdings, (name, mix) => {
      const sizes = mix.filter(({ code }) => isSizedAggression(code));
      if (sizes.length === 0) return 'Nothing can be bet or raised here.';
      const choice = mostPlayed(mix);
      const isPlayed = sizes.some(({ share }) => share >= PRACTICALLY_NEVER);
      const best = isPlayed ? mostPlayed(sizes) : bestOf(sizes)!;
      // "Why not bigger?" measures by the size that he chose, or by the best one.
      const { playedActionId: played } = spot.decision.row;
      const from = isPast && sizes.some(({ code }) => code === played) ? played : best.code;
      const isRelative = size !== null && 'than' in size;
      const code = size && codeFor(spot.node, 'bet', size, from);
      const isMissing = sizes.length === 1 || (!code && from !== choice.code);
      if (isRelative && isMissing && holdings.length === 0)
        return missingSize(spot, sizes.find(play => play.code === from)!, choice, size.than);
      const asked = sizes.find(play => play.code === code);
      const other = sizes.includes(choice) ? (asked === choice ? undefined : asked) : best;
      const isCompared = choice.evBb !== null && other?.evBb != null;
      const isNone =
        isRelative &&
        !code &&
        from === choice.code &&
        `The solve has no ${size.than === 'larger' ? 'larger' : 'smaller'} one.`;
      // "Why so big?"
      const isWhy = size !== null && holdings.length === 0 && isSizedAggression(choice.code);
      if (size === null && !sizes.includes(choice) && best.evBb !== null)
        return [sizeAnyway(spot, best, choice, name), '', ...sizes.map(sizeLine)].join('\n');
      const reason = [isNone || (isCompared && comparisonWords(choice, other)), isWhy && betReason(spot, choice.code)]
        .filter(Boolean)
        .join(' ');
      const isNamed = isPast && !isRelative && asked !== undefined;
      const isNearest = isNamed && isOtherSize(spot.node, asked.code, size);
      const lead = isNamed && !isNearest ? sizeAsked(spot, asked, choice) : capitalized(infinitive(choice));
      return [
        `${isNearest ? nearestWords(asked) : ''}**${lead}** with ${name}.${reason ? ` ${reason}` : ''}`,
        '',
        ...sizes.map(play => sizeLine(play) + (isWhy ? foldsWords(spot, play) : '')),
      ].join('\n');
    });
  },
} satisfies Record<string, Answer>;

/** Whether a play was right that gives up so much. */
const HELD: Record<GradeLabel, [verdict: string, counted: string]> = {
  correct: ['Yes', 'which is no mistake'],
  inaccuracy: ['Not quite', 'which is an inaccuracy'],
  mistake: ['No', 'which is a mistake'],
};

/** "Is it close or clear?" Without another play that has a price, only how often the solver does so. */
function howClose(spot: DecisionSpot, best: Play, other: Play | undefined, name: string): string {
  const does = `The solver ${thirdPerson(best.code)} with ${name} ${howOften(best)}.`;
  if (!other || best.evBb === null || other.evBb === null) return does;
  const isClose = !isCostly(spot, other, best) || isMixedIn(spot, other, best);
  return `**It's ${isClose ? 'close' : 'clear'}.** ${does} ${besideBest(spot, best, other)}`;
}

/** "Why not just shove?", "Shove or call?" where that is more than the solve has. Null for any other question. */
function ownAllInWords(spot: DecisionSpot, { actions, condition, holdings }: CoachQuestion): string | null {
  const isAsked = condition ? isOwnAllIn(condition) : actions.includes('all-in');
  if (!isAsked || holdings.length > 0 || !isAllInBeyond(spot)) return null;
  const others = actions.filter(type => !isSizedAggression(type));
  const mix = mixOfCombo(spot.node, spot.combo) ?? [];
  const asked = mix.filter(({ code }) => others.some(type => codesMeant(spot.node.menu, type).includes(code)));
  return allInBeyondWords(spot, asked.length > 0 ? mostPlayed(asked) : undefined);
}
const isOwnAllIn = ({ by, action }: Condition) => by === 'player' && action === 'all-in';

/**
 * What another play is worth beside the best. Several sizes together can be the solver's choice, though each is worth a little less than
 * another play, and what it mixes in is no mistake. What it would cost there all the same is told to who asks for it.
 */
function besideBest(spot: DecisionSpot, best: Play, other: Play, isCostAsked = false): string {
  const leadBb = best.evBb! - other.evBb!;
  if (leadBb < 0) return `${capitalized(noun(other))} is as good.`;
  if (leadBb < 0.05 || !isMixedIn(spot, other, best)) return comparisonWords(best, other);
  const cost =
    isCostAsked && !isUncertainCost(spot, other, best)
      ? `, though it wins ${leadWords(other, best)}, ${lossPctOf(leadBb, chipsToBb(spot.node.pot))}% of the pot`
      : '';
  return `${capitalized(noun(other))} is no mistake either: the solver does so ${howOften(other)}${cost}.`;
}

const behind = (play: Play, best: Play) => (best.evBb ?? 0) - (play.evBb ?? 0);
const isCostly = ({ node }: DecisionSpot, play: Play, best: Play) =>
  behind(play, best) >= leastLossBb('inaccuracy', chipsToBb(node.pot));
const isMixedIn = ({ node }: DecisionSpot, play: Play, best: Play) =>
  isOwnChoice(play.share, behind(play, best), chipsToBb(node.pot));

/** What the solver mixes in, or what gives up nothing beside its choice. */
function isAsGood(spot: DecisionSpot, play: Play, best: Play): boolean {
  if (play.evBb === null || best.evBb === null) return play.share >= OWN_CHOICE_FROM;
  const isOften = play.share >= ADVISED_FROM && !isCostly(spot, play, best);
  return isOften || isMixedIn(spot, play, best) || best.evBb - play.evBb < 0.05;
}

/** Who mixes two plays is indifferent. Where one wins clearly more in the solve all the same, its values aren't exact. */
const isUncertainCost = (spot: DecisionSpot, play: Play, best: Play) =>
  isCostly(spot, play, best) && isMixedIn(spot, play, best);

const nearestWords = (play: Play) => `The nearest that the solve has is ${noun(play)}. `;

/** "So I should have bet 34?" */
function sizeAsked({ decision: { row } }: DecisionSpot, asked: Play, choice: Play): string {
  const best = infinitive(choice);
  const isGood =
    asked === choice || asked.share >= OWN_CHOICE_FROM || Math.abs((asked.evBb ?? 0) - (choice.evBb ?? 0)) < 0.05;
  if (!isGood) return `No, ${best}`;
  const isOwnAsGood = row.label === 'correct' && roundTo(row.evLossBb ?? 0, 1) === 0;
  if (isOwnAsGood && asked.code !== row.playedActionId) return `No need, though you can ${best}`;
  return asked === choice ? `Yes, ${best}` : `Yes, or ${best}`;
}

/** "How much?" beside a hand that rather checks: the size all the same, and what speaks against it. */
function sizeAnyway(spot: DecisionSpot, bet: Play, choice: Play, name: string): string {
  const leadBb = (choice.evBb ?? 0) - bet.evBb!;
  const isClear = isCostly(spot, bet, choice);
  const lead = `**${capitalized(infinitive(bet))}${isClear ? ', if at all' : ''}** with ${name}.`;
  if (leadBb < 0.05) return `${lead} ${capitalized(noun(choice))} is as good.`;
  if (choice.type === 'fold') return `${lead} But a fold is better: ${noun(bet)} ${resultWords(bet)}.`;
  return isClear
    ? `${lead} But ${noun(choice)} is better: it wins ${leadWords(choice, bet)}.`
    : `${lead} ${capitalized(noun(choice))} wins ${leadWords(choice, bet)}, which is little.`;
}

/** ", folds 40%": what another size is good for. */
function foldsWords(spot: DecisionSpot, play: Play): string {
  const his = answerTo(spot, play);
  return his ? `, and ${spot.opponent} folds ${percent(foldsTo(his, spot.combo)[1])}` : '';
}

/** "How big a bet would have made me fold?" By the price of a bet, and the equity against those who bet now. Null without a bet. */
function largestCall(spot: DecisionSpot): string | null {
  const { block, combo, decision, node } = spot;
  const { potOdds, stack_bb: leftBb } = decision.input;
  const equityPct = block().handFeatures?.equityVsRange;
  if (!potOdds.isFacingBet || equityPct == null) return null;
  const equity = equityPct / 100;
  const { potBeforeBetBB: potBb, betAmountBB: callBb, raiseToBB: raisedToBb } = potOdds;
  // Over the player's own bet a raise has to be called only in part.
  const ownBb = raisedToBb === undefined ? 0 : raisedToBb - callBb;
  const mostBb = equity < 0.5 ? (equity * (potBb + ownBb)) / (1 - 2 * equity) + ownBb : Number.POSITIVE_INFINITY;
  const [deed, toWords] = raisedToBb === undefined ? ['bet', 'of'] : ['raise', 'to'];
  const isLast = node.board.length === 5 || leftBb === 0;
  const call = mixOfCombo(node, combo)?.find(({ type }) => type === 'call');
  const later = isLast
    ? ''
    : ` Later bets ${(call?.evBb ?? 0) > equity * (potOdds.potBB + callBb) - callBb ? 'bring it more, so it can go on against larger ones, too' : 'cost it some of that, so the limit lies lower'}.`;
  const mix = mixOfCombo(node, combo);
  const folds = mix && shareOfType(mix, 'fold');
  const facedBb = ownBb + callBb;
  const weakest = weakestWith(node, ['C']);
  const byHand = weakest ? ` Against these ${inBb(facedBb)} the weakest hand that mostly calls is **${weakest}**.` : '';
  // "So 6 is a call and 16 is a fold. Where is the line?" Below what is folded already.
  const isFolded = folds != null && folds > 0.5;
  if (isFolded && !isLast && mostBb >= facedBb)
    return `**Below this ${deed} ${toWords} ${inBb(facedBb)}.** The solver folds ${combo} to it ${percent(folds)} of the time. By the price alone ${equityPct}% equity would be enough, but later bets cost more than that.${byHand}`;
  const isAny = mostBb > Math.min(ownBb + callBb + leftBb, 2 * potBb);
  const most = isAny
    ? `Even a ${deed} of twice the pot`
    : `Up to a ${deed} ${toWords} ${inBb(isFolded ? mostBb : Math.max(mostBb, facedBb))}`;
  return `**${most}**, by the price alone: ${combo} has ${equityPct}% equity against the hands that ${deed} here. ${isFolded ? 'Who bets less is weaker, so it may be a little more.' : 'But the more he puts in, the stronger he is.'}${later}${byHand}`;
}

/** "Up to which bet do I call if I check?" For each that the solve has, what the player does. Null where he may make none. */
function largestCallToCome({ node, nodeAfter, combo, before, opponent }: DecisionSpot): string | null {
  if (node.menu.includes('F')) return null;
  const his = before?.code === 'X' ? before.node : nodeAfter('X');
  const bets = (his?.menu ?? []).filter(isSizedAggression).flatMap(code => {
    const faced = nodeAfter(code, his!);
    const folds = faced && shareOfType(mixOfCombo(faced, combo) ?? [], 'fold');
    return folds == null ? [] : { words: codeWords(code), folds };
  });
  const most = bets.findLast(({ folds }) => folds <= 0.5);
  if (bets.length === 0) return null;
  const lead = !most ? 'Fold to any bet' : most === bets.at(-1) ? 'Call any size' : `Up to ${nounWords(most.words)}`;
  const each = bets.map(({ words, folds }) => `- ${capitalized(words)}: you fold ${percent(folds)} of the time`);
  return [`**${lead}.** With ${combo} the solver answers ${opponent} so:`, '', ...each].join('\n');
}

/** "Should I have bet?" Not where the check was as good. Null where it wasn't, or where he did so. */
function playedWell(spot: DecisionSpot, asked: readonly ActionKind[]): string | null {
  const { decision, node, combo } = spot;
  const { row } = decision;
  const isAsked =
    asked.length === 0 || asked.some(type => codesMeant(node.menu, type).includes(row.playedActionId ?? ''));
  const mix = mixOfCombo(node, combo);
  if (isAsked || row.label !== 'correct' || !mix) return null;
  const own = mix.find(({ code }) => code === row.playedActionId);
  const other = mostPlayed(mix.filter(({ code }) => asked.some(type => codesMeant(node.menu, type).includes(code))));
  // "Could I have taken the free card?" What waits is no mistake, as is told behind it.
  if (own && other && isSlowPlay(spot, [], other))
    return `**You could have.** You ${pastWords(row.played)}, which is fine, too.`;
  // "Should I have folded?", "Shouldn't I have folded?"
  if (own?.evBb != null && other?.evBb != null && own.evBb - other.evBb >= 0.05 && own.share > other.share)
    return `**${yourWords(row.played)} was better.** ${comparisonWords(own, other)}`;
  const lossBb = roundTo(row.evLossBb ?? 0, 1);
  const best = infinitive(mostPlayed(mix));
  const share = own?.share ?? 0;
  const askedShare = sumOf(mix, ({ code, share }) =>
    asked.some(type => codesMeant(node.menu, type).includes(code)) ? share : 0,
  );
  const verdict =
    lossBb === 0 && askedShare > 0.5
      ? `**You could have.** You ${pastWords(row.played)}, which gave nothing up either.`
      : lossBb > 0 || share < OWN_CHOICE_FROM
        ? `**It hardly matters.** You ${pastWords(row.played)}, and the solver would rather ${best}, but that wins ${lossBb > 0 ? `only ${inBb(lossBb)}` : 'no'} more.`
        : `**No need.** You ${pastWords(row.played)}, which ${(other?.evBb ?? 0) - (own?.evBb ?? 0) < 0.05 ? 'gave nothing up' : 'is no mistake'}.`;
  return `${verdict} All the solver does with ${combo}: ${mixWords(mix)}.`;
}

const MISSING: Record<ActionKind, string> = {
  call: 'Nobody has bet, so there is nothing to call.',
  fold: 'Nobody has bet, so there is no reason to fold.',
  raise: 'Nobody has bet, so there is nothing to raise.',
  check: "There is a bet to answer, so you can't check.",
  bet: 'There is no size to choose here.',
  'all-in': NO_ALL_IN,
};

/** The hands that the question names, or else the player's own. */
function forEachHand(
  { node, combo, opponent, decision }: DecisionSpot,
  holdings: readonly Holding[],
  write: (name: string, mix: Play[]) => string,
): string {
  if (holdings.length === 0) {
    const own = mixOfCombo(node, combo);
    return own ? write(combo, own) : `The solver never gets here with ${combo}.`;
  }
  const mixes = holdings.map(holding => ({ holding, mix: mixOfHolding(node, holding) }));
  const told = mixes.map(({ holding, mix }) =>
    mix ? write(holding, mix) : `The solver never gets here with ${holding}.`,
  );
  const others = holdings.map(holding => strangeHandWords({ node, opponent, decision }, holding));
  return mixes.some(({ mix }, place) => mix || others[place])
    ? told.map((text, place) => [!mixes[place]!.mix && others[place], text].filter(Boolean).join(' ')).join('\n\n')
    : withExamples(told.join(' '), decision);
}

/** "Would KK play any differently?", "AT too?" What the solver does with the player's own hand. Nothing beside a kind of hands. */
function besideOwn({ node, combo }: DecisionSpot, holdings: readonly Holding[]): string {
  const isOther = holdings.every(holding => !isKind(holding) && !isHolding(holding, combo, node.board));
  const own = isOther ? mixOfCombo(node, combo) : null;
  const most = own && mostPlayed(own).type;
  return most ? ` With ${combo} it ${inThirdPerson(most)} ${howOften({ share: shareOfType(own, most)! })}.` : '';
}

/** Whether one of them waits with the player's own strong hand. The solve has no price for that, so none is told. */
const isSlowPlay = ({ slowPlay }: DecisionSpot, holdings: readonly Holding[], ...plays: Play[]) =>
  holdings.length === 0 && plays.some(({ code }) => code === slowPlay());

/** Only the player's own hand has its equity worked out. */
function equityWords(spot: DecisionSpot, holdings: readonly Holding[]): string {
  const equity = holdings.length === 0 ? spot.block().handFeatures?.equityVsRange : null;
  return equity == null ? '' : ` ${spot.combo} has ${equity}% equity against ${hisHandsWords(spot)}.`;
}

const isTooDear = ({ block, decision }: DecisionSpot) =>
  (block().handFeatures?.equityVsRange ?? 100) < decision.input.potOdds.requiredEquity * 100;

const ODD_CALL = ' The solver mostly does the other thing, so take both as equal.';

/** In points of equity. */
const CLEARLY_PAID = 3;

/** "Calling loses 12.4bb" with 15.6% equity: where nothing more can be bet, another size in the solve is the whole difference. */
function atOwnPrice({ block, before, decision: { input }, node }: DecisionSpot, callBb: number): string | null {
  const { potOdds } = input;
  const { potBB, betAmountBB } = potOdds;
  const equityPct = block().handFeatures?.equityVsRange;
  const isLast = node.board.length === 5 || input.stack_bb === 0;
  if (!before || !isLast || equityPct == null) return null;
  const isHis = isOtherBet({ decision: { input } }, before.code);
  const isOverOwn = potOdds.isFacingBet && potOdds.isFacingRaise;
  const isOwn = isOverOwn && Math.abs(solvedPricePct(node) - potOdds.requiredEquity * 100) >= 0.5;
  if (!isHis && !isOwn) return null;
  const evBb = (equityPct / 100) * (potBB + betAmountBB) - betAmountBB;
  return Math.abs(evBb - callBb) < CLEARLY_OTHER_BB
    ? null
    : ` The solve reckons with ${isHis ? `${nounWords(codeWords(before.code))} instead` : 'another size of your own bet before it'}: at the price that you really get, the same equity ${resultWords({ evBb, isRough: false })}.`;
}
const CLEARLY_OTHER_BB = 0.3;

/** Whether the solve has another bet in place of the one that he made. */
function isOtherBet(
  { decision: { input } }: { decision: Pick<DecisionSpot['decision'], 'input'> },
  code: string,
): boolean {
  const { potOdds } = input;
  const facedBb = potOdds.isFacingBet ? (potOdds.raiseToBB ?? potOdds.betAmountBB) : 0;
  return Math.abs(chipsToBb(actionSizeOf(code)) - facedBb) >= 0.05;
}

/** Why a call with the equity for its price loses, or one without it wins. */
export function laterWords(spot: DecisionSpot, mix: readonly Play[]): string {
  const { node, block, decision, before } = spot;
  const equity = block().handFeatures?.equityVsRange;
  const call = mix.find(({ type }) => type === 'call');
  const callBb = call?.evBb;
  if (equity == null || callBb == null) return '';
  if (isSlowPlay(spot, [], call!)) return '';
  const sparePct = equity - decision.input.potOdds.requiredEquity * 100;
  // What the solver mostly folds wins nothing by a call, or it would call.
  const isCall = callBb > 0 && mostPlayed(mix).type !== 'fold';
  const isSure = Math.abs(callBb) >= 0.05 || sparePct > CLEARLY_PAID;
  if (!isSure || sparePct > 0 === isCall) return '';
  const solvedPct = solvedPricePct(node);
  // Nothing is bet after the river, nor after an all-in.
  if (node.board.length === 5 || decision.input.stack_bb === 0)
    return before && isOtherBet(spot, before.code) && equity > solvedPct !== sparePct > 0
      ? ` But the solve reckons with ${nounWords(codeWords(before.code))} instead, and that asks for ${solvedPct}%.`
      : '';
  if (isCall) return ' Later bets bring the rest.';
  return ` But the bets still to come cost it ${Math.abs(callBb) < 0.05 ? 'about' : 'more than'} that.`;
}

/** What speaks for a play: who folds to a bet or pays it, and for a call its price and the equity. */
export function reasonWords(spot: DecisionSpot, { code, type, share }: Play): string {
  const isPlayedBet = share >= ADVISED_FROM && isSizedAggression(code);
  const reason = isPlayedBet && betReason(spot, code);
  if (reason) return ` ${reason}`;
  const price = type === 'call' || type === 'fold' ? neededEquity(spot.decision.input.potOdds) : null;
  const mix = price ? (mixOfCombo(spot.node, spot.combo) ?? []) : [];
  const callBb = mix.find(one => one.type === 'call')?.evBb;
  const later = (callBb != null && atOwnPrice(spot, callBb)) || laterWords(spot, mix);
  const bet = type === 'check' ? betInstead(spot) : null;
  const against = bet && checkReason(spot, bet);
  return [price && ` ${price}`, equityWords(spot, []), later, against && ` ${against}`].filter(Boolean).join('');
}

/** "Why is the big bet better than mine?" means the one that is advised. */
const isSuchSize = (code: string, size: AskedSize | null, played = '') =>
  size !== null &&
  'than' in size &&
  isSizedAggression(code) &&
  isSizedAggression(played) &&
  Math.sign(actionSizeOf(code) - actionSizeOf(played)) === (size.than === 'larger' ? 1 : -1);

/** The bet that a check is measured by: the one that was made, or else the one that wins most. */
function betInstead({ node, combo, decision }: DecisionSpot): string | undefined {
  const { playedActionId = '' } = decision.row;
  const bets = (mixOfCombo(node, combo) ?? []).filter(({ code }) => isSizedAggression(code));
  return isSizedAggression(playedActionId) ? playedActionId : bestOf(bets)?.code;
}

const bestOf = (mix: readonly Play[]): Play | undefined => mix.toSorted((a, b) => (b.evBb ?? 0) - (a.evBb ?? 0))[0];

/**
 * What a play is measured by: the best of what the solver often does, or else whatever is worth less. Another size says little, unless
 * it is a choice of its own.
 */
function rivalOf(measured: Play, mix: readonly Play[]): Play | undefined {
  const isSize = ({ code }: Play) => isBetOrRaise(code) && isBetOrRaise(measured.code);
  const isWorse = ({ evBb }: Play) => (evBb ?? 0) <= (measured.evBb ?? 0);
  const others = mix.filter(play => play !== measured);
  return (
    bestOf(others.filter(play => play.share >= (isSize(play) ? OWN_CHOICE_FROM : ADVISED_FROM))) ??
    bestOf(others.filter(play => isWorse(play) && !isSize(play)))
  );
}

/** What is folded more often than called, though the call wins, is for the player to choose. */
const isOpenFold = (best: Play, other: Play | undefined): boolean =>
  best.type === 'fold' && other?.type === 'call' && other.share >= OWN_CHOICE_FROM && (other.evBb ?? 0) >= PLAINLY_WON;
const leadOf = (best: Play, other: Play | undefined) =>
  isOpenFold(best, other) ? 'Call or fold' : capitalized(infinitive(best));
const verdictOn = (best: Play, name: string, other?: Play) =>
  `**${leadOf(best, other)}.** The solver ${isOpenFold(best, other) ? 'folds' : 'does so'} with ${name} ${howOften(best)}.`;
/** In big blinds. */
const PLAINLY_WON = 0.5;
const noun = ({ code }: Play) => nounWords(codeWords(code));
const infinitive = ({ code }: Play) => infinitiveWords(codeWords(code));
const howOften = ({ share }: Pick<Play, 'share'>) => (share >= 0.995 ? 'every time' : `${percent(share)} of the time`);
