import { roundTo } from '../../figures/rounding';
import { meanOf, sumOf } from '../../figures/sums';
import { inThirdPerson, isSizedAggression } from '../../poker/actionCodes';
import { type Card, countBySuit, rankOf } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import { handClassOfCombo, liveCombosOfClass } from '../../poker/startingHands';
import { allOf, capitalized, eitherOf } from '../../words/forms';
import { cardsOf, type HandArchetype, handArchetypeOf, isValueArchetype } from '../archetype';
import { inBb } from '../commentRules';
import { heldWords } from '../holdingWords';
import { OWN_CHOICE_FROM } from '../knownValues';
import { type HeroGroup, nodePolicyOf, reachOf } from '../nodePolicy';
import { neededEquity } from '../price/potOdds';
import { rangeBefore } from '../price/priceAnswer';
import type { SolverBlock } from '../solverBlock';
import { comparedWith } from '../strengths';
import { classesOf } from './beforeFlop/preflopClasses';
import { purposeWords, weakestForValue } from './betPurpose';
import { blockerWords } from './blockerAnswers';
import { boardDrawsWords, isImpossible, lastCardWords, possibleWords } from './cards/boardDraws';
import { cardForRanges, cardForRangesWords } from './cards/cardThatCame';
import { missingAfter, nextCardsWords } from './cards/nextCards';
import { boundWords } from './chipsAfter';
import { type DecisionSpot, hisHandsWords } from './decisionSpot';
import {
  beside,
  classesWords,
  combosWords,
  countKinds,
  kindsOf,
  listKinds,
  madeWords,
  NO_RANGES,
  partsWords,
  playedByHand,
  playedBySuits,
  type WeighedHand,
  weigh,
  withoutHands,
  worthBySuits,
} from './makeUp';
import {
  codesOf,
  mixOf,
  mixOfCombo,
  mixOfHolding,
  mixWords,
  PRACTICALLY_NEVER,
  percent,
  resultWords,
  shareOfType,
} from './mix';
import { hisDrawWords, hisOutsWords } from './opponent/hisOuts';
import { handsThat } from './opponent/opponentAnswers';
import { codeFor, placesAfterOwn, thirdPerson } from './otherLines';
import { isOfWholeRange, strongestWords, wholeRangeWords } from './placeInRange';
import { leastDefence, reachedWords } from './priceAnswers';
import { betterApart } from './question/betterHands';
import type { CoachQuestion, Condition } from './question/coachQuestion';
import { type Holding, holdingOn, holdingsOn, isHolding, isKind, startingKindOf } from './question/holdings';
import { shareBeaten } from './shareBeaten';

/** "He bet when I checked. How often has he a queen there?" Empty where the player has not checked to him. */
function amongBets({ node, combo, decision, nodeAfter, isArrival }: DecisionSpot, holding: Holding): string {
  const his = decision.row.playedActionId === 'X' && !isArrival ? nodeAfter('X', node) : null;
  const bets = his ? beside(combo, handsThat(his, his.menu.filter(isSizedAggression))) : [];
  if (weigh(bets) < PRACTICALLY_NEVER) return '';
  const held = bets.filter(one => isHolding(holding, one.combo, node.board));
  return ` Of those with which he bets after your check it is **${percent(weigh(held) / weigh(bets))}**.`;
}

/** "It's always a seven when he bets!" Where he never bets with one, it still matters that he could have it. */
function beforeBet({ node, combo, isArrival }: DecisionSpot, holding: Holding, share: number): string {
  if (share >= PRACTICALLY_NEVER || isArrival || !node.menu.includes('F')) return '';
  const came = beside(combo, rangeBefore(node, otherSide(node.actor)));
  const held = weigh(came.filter(one => isHolding(holding, one.combo, node.board))) / weigh(came);
  return held >= PRACTICALLY_NEVER ? ` Before that bet he had it **${percent(held)}** of the time.` : '';
}

type Answer = (spot: DecisionSpot, question: CoachQuestion) => string;

const CLEARLY_LESS = 0.02;

/** What both players can hold, and what that means. */
export const RANGE_ANSWERS = {
  rangeAdvantage,
  cardForRanges: cardForRangesWords,

  threeBet: spot => {
    if (spot.decision.input.pot_type !== '3bp') return 'Nobody has 3-bet in this hand.';
    return `It leaves less to bet. ${stackWords(spot)} And both came with fewer, stronger hands. ${rangeAdvantage(spot)}`;
  },

  rangeDuel: ({ block, opponent, decision, node }) => {
    const { rangeAdvantage: edge, heroRange, villainRange } = block();
    if (!edge) return NO_RANGES;
    const shares = (fits: (archetype: HandArchetype) => boolean) =>
      [heroRange, villainRange].map(range => `${whole(shareOf(range, fits))}%`).join(' | ');
    const acts =
      decision.input.next_to_act === 'ip' ? 'You act last on every street.' : `${opponent} acts last on every street.`;
    return [
      `| | You | ${opponent} |`,
      '|---|---|---|',
      `| Equity | ${edge.heroEquity}% | ${edge.villainEquity}% |`,
      `| Top pair or better | ${shares(isValueArchetype)} |`,
      `| Weaker pairs | ${shares(one => one.madeTier === 'Pair' && !isValueArchetype(one))} |`,
      `| No pair | ${shares(one => one.madeTier === 'HighCard')} |`,
      '',
      `${acts} With the whole range the solver plays ${mixWords(mixOf(node)!)}.`,
    ].join('\n');
  },

  opponentRange: (spot, question): string => {
    const { holdings, card, isOfCount } = question;
    const { node, combo, opponent } = spot;
    // "What can he have there, a set?"
    if (question.isGuess && holdings.length > 0)
      return [{ isGuess: false }, { isGuess: false, holdings: [] }]
        .map(part => RANGE_ANSWERS.opponentRange(spot, { ...question, ...part }))
        .join('\n\n');
    const hands = beside(combo, reachOf(node, otherSide(node.actor)));
    if (hands.length === 0) return NO_RANGES;
    if (holdings.length === 0) {
      // "What can he have besides a flush?"
      const others = withoutHands(hands, holdingsOn(question.besides, node.board), node.board);
      const [listed, besides] =
        others.length > 0 && others.length < hands.length
          ? [others, ` besides ${allOf(question.besides)}`]
          : [hands, ''];
      const counted = `${combosWords(listed, hands)}${besides}`;
      return [
        `${spot.isArrival ? `${opponent} came here with ${counted}` : `${opponent} can hold ${counted} here`}: ${partsWords(listed, node.board)}. The most frequent first:`,
        '',
        ...(isOfCount ? countKinds(listed, hands, node.board) : listKinds(listed, node.board)),
      ].join('\n');
    }
    const each = holdings
      .map(holding => {
        const [own, his] = sharesWith(spot, holding);
        const held = hands.filter(one => isHolding(holding, one.combo, node.board));
        // "He must have the straight!" The cards may allow it all the same.
        if (own + his === 0)
          return !card && isImpossible(holding, node.board)
            ? possibleWords(node.board, [holding])!
            : `In the solve nobody gets here with ${holding}.`;
        const counted = (isKind(holding) ? classesWords : combosWords)(held, hands);
        if (isOfCount && his >= PRACTICALLY_NEVER)
          return `${capitalized(holding)}: **${counted}**${allowedWords(holding, [...node.board, ...cardsOf(combo)])}, ${percent(his)} of ${hisHandsWords(spot)}.`;
        // "Who has more straights here?"
        const beside =
          question.isAboutOpponent || betterApart(holding).own ? '' : `, and you with ${percent(own)} of yours`;
        // "Does it matter that he could have a flush draw?"
        const match =
          isKind(holding) && !betterApart(holding).own && his >= PRACTICALLY_NEVER
            ? comboEquityVsRange(combo, held, node.board)
            : null;
        const equity = match
          ? `${higherWords(spot, holding, held, hands)} Against ${held.length === 1 ? 'it' : 'these'} ${combo} has **${percent(match.equity)}** equity.`
          : '';
        return `${opponent} has ${holding} with **${percent(his)}** of ${hisHandsWords(spot, 'he')}${his >= PRACTICALLY_NEVER ? ` (${counted})` : ''}${beside}.${amongBets(spot, holding)}${beforeBet(spot, holding, his)}${equity}`;
      })
      .join(' ');
    // "How many aces and kings has he?"
    const isOfRanks = holdings.length > 1 && holdings.every(one => startingKindOf(one));
    const all = hands.filter(one => holdings.some(holding => isHolding(holding, one.combo, node.board)));
    return isOfRanks
      ? `**${percent(weigh(all) / weigh(hands))}** of ${hisHandsWords(spot)} have ${eitherOf(holdings)}. ${each}`
      : each;
  },

  bettingRange: (spot, question): string => {
    const { node } = spot;
    const { actions, size } = question;
    if (isOfWholeRange(question, spot)) return wholeRangeWords(spot);
    // "What should I be calling with, only queens?"
    const guessed = question.isGuess
      ? question.holdings.flatMap(holding => {
          const share = actions[0] ? shareOfType(mixOfHolding(node, holding) ?? [], actions[0]) : null;
          return share === null ? [] : `**${percent(share)}** of the time with ${holding}`;
        })
      : [];
    if (guessed.length > 0)
      return `The solver ${inThirdPerson(actions[0]!)} ${allOf(guessed)}. ${RANGE_ANSWERS.bettingRange(spot, { ...question, holdings: [] })}`;
    // "Which pairs do continue?" Who has a pocket pair means these.
    const isOfPocket = handClassOfCombo(spot.combo).length === 2;
    const holdings = question.holdings.map(one => (one === 'a pair' && isOfPocket ? 'a pocket pair' : one));
    // "Which kings bet there, and which check back?"
    if (actions.length > 1)
      return actions.map(action => RANGE_ANSWERS.bettingRange(spot, { ...question, actions: [action] })).join('\n\n');
    const isAnswering = node.menu.includes('F');
    // "Only the ones that go 16"
    const sized = size && codeFor(node, actions[0] ?? (isAnswering ? 'raise' : 'bet'), size);
    const asked = sized ? [sized] : actions.flatMap(type => codesOf(node.menu, type));
    const played = isAnswering ? node.menu.filter(code => code !== 'F') : betsIn(node.menu);
    const codes = actions.length > 0 || sized ? asked : played;
    if (codes.length === 0) return `There is no ${actions[0] ?? 'bet'} to choose here.`;
    // "Which kings do I call with?"
    const named = holdings.length > 0 && playedByHand(node, codes, holdings);
    const deed = inThirdPerson(actions[0] ?? 'bet');
    // "Which combos of 87 raise?"
    const [one, ...others] = holdings;
    const bySuits = one && others.length === 0 && !isKind(one) ? playedBySuits(node, codes, one) : null;
    if (bySuits) {
      const share = sumOf(mixOfHolding(node, one!)!, play => (codes.includes(play.code) ? play.share : 0));
      return `With ${one} the solver ${deed} **${percent(share)}** of the time: ${bySuits}.`;
    }
    if (one && others.length === 0 && !isKind(one) && !named)
      return [`**None of them.** The solver never ${deed} with ${one}.`, worthBySuits(node, codes[0]!, one)]
        .filter(Boolean)
        .join(' ');
    if (holdings.length > 0 && !named) return `The solver never ${deed} with any of the hands that you name.`;
    if (named) {
      const least = weakestWith(node, codes, combo => holdings.some(one => isHolding(one, combo, node.board)));
      const all = `Of the hands that you name, the solver ${deed}: ${named}.`;
      if (!least) return all;
      return question.isOfWeakest
        ? `**${least}** is the weakest of them with which the solver mostly ${deed}. ${all}`
        : `${all} The weakest with which it mostly does so is **${least}**.`;
    }
    const isOfBets = codes.every(isSizedAggression);
    const limit = question.isOfWeakest && isOfBets ? weakestForValue(spot, codes) : null;
    if (limit) return limit;
    const groups = listGroups(node, codes);
    const all = `With the whole range the solver plays ${mixWords(mixOf(node)!)}.`;
    // "What would I need to bet 12 there?"
    if (groups.length === 0 && sized)
      return `**None.** The solver practically never ${thirdPerson(sized)} here.\n\n${RANGE_ANSWERS.bettingRange(spot, { ...question, size: null })}`;
    if (groups.length === 0) return `${all} So no hand ${inThirdPerson(actions[0] ?? 'bet')}.`;
    if (isOfBets && sumOf(codes, code => node.aggregate[node.menu.indexOf(code)]!) < PRACTICALLY_NEVER)
      return `${all} It practically never ${sized ? thirdPerson(sized) : deed}. ${strongestWords(spot)}`;
    const weakest = (actions[0] === 'call' || (isAnswering && !actions[0])) && weakestWith(node, codes);
    if (weakest && question.isOfWeakest)
      return `**${weakest}** is the weakest hand with which the solver mostly ${actions[0] ? deed : 'goes on'}. ${all}`;
    return [
      `${all} It ${sized ? thirdPerson(sized) : actions[0] ? inThirdPerson(actions[0]) : isAnswering ? 'goes on' : 'bets'} most often with:`,
      '',
      ...groups,
      ...(weakest ? ['', `The weakest hand with which it mostly does so is **${weakest}**.`] : []),
    ].join('\n');
  },

  valueBets: (spot, question) => {
    const { holdings } = question;
    // "Is that a bluff?", "How thin can I go, is K5 still a bet?"
    if (holdings.length > 0) return holdings.map(one => purposeWords(spot, one, question)).join('\n\n');
    const { node } = spot;
    const bets = betsIn(node.menu);
    const limit = question.isOfWeakest ? weakestForValue(spot, bets) : null;
    if (limit) return limit;
    const strong = groupsBy(node, bets).filter(({ isValue }) => isValue);
    if (bets.length === 0 || strong.length === 0) return 'Your range has no hand here that bets for value.';
    const weight = strong.reduce((sum, { weight }) => sum + weight, 0);
    const share = strong.reduce((sum, group) => sum + group.weight * group.share, 0) / weight;
    return [
      `${percent(weight)} of your range is top pair or better, and the solver bets or raises **${percent(share)}** of that:`,
      '',
      ...strong.slice(0, MOST_LISTED).map(({ name, share }) => `- ${name}: ${percent(share)} of the time`),
    ].join('\n');
  },

  defence: ({ node, decision, opponent, combo }, { holdings }) => {
    const mix = mixOf(node)!;
    const { potOdds } = decision.input;
    if (!potOdds.isFacingBet) {
      return `There is no bet to defend against yet. The solver checks ${percent(shareOfType(mix, 'check')!)} of your range here, so that strong hands stand behind the check when ${opponent} bets.`;
    }
    const goingOn = 1 - shareOfType(mix, 'fold')!;
    // "Isn't that exploitable?" Who could still win by a check gives that up when he bluffs.
    const isLess = node.board.length < 5 && goingOn < potOdds.mdf_if_heads_up - CLEARLY_LESS;
    const less = isLess
      ? ` Less than ${percent(potOdds.mdf_if_heads_up)} is enough here, since his weak hands could win something by a check, too.`
      : '';
    const told = `${leastDefence(potOdds, opponent)} The solver goes on with ${percent(goingOn)} of yours: ${mixWords(mix.filter(({ type }) => type !== 'fold'))}.${less}`;
    // "So I'm overfolding if I fold T9?"
    const own = holdings.length === 0 ? mixOfCombo(node, combo) : null;
    if (own) return `${told} It folds your ${combo} ${percent(shareOfType(own, 'fold')!)} of the time.`;
    const named = holdings.map(holding => {
      const folded = shareOfType(mixOfHolding(node, holding) ?? [], 'fold');
      return folded === null
        ? `The solver never gets here with ${holding}.`
        : `**${holding} ${folded < 0.5 ? 'goes on' : 'is a fold'}**: it folds ${percent(folded)} of the time.`;
    });
    return [...named, told].join(' ');
  },

  board: (spot, { holdings }) => {
    const { node, block, opponent } = spot;
    const mostSuited = Math.max(...Object.values(countBySuit(node.board)));
    const [own, his] = sharesWith(spot, 'a flush');
    const draw = holdingOn('a flush draw', node.board);
    const drawing = mixOfHolding(node, draw);
    return [
      possibleWords(node.board, holdings),
      `The board is ${block().boardAnalysis.textureTags.join(', ')}.`,
      lastCardWords(node.board),
      boardDrawsWords(node.board),
      mostSuited >= 3 && `${percent(own)} of your range has the flush, and ${percent(his)} of ${opponent}'s.`,
      drawWords(spot),
      drawing && `With ${draw} the solver plays ${mixWords(drawing)}.`,
    ]
      .filter(Boolean)
      .join(' ');
  },

  blockers: blockerWords,

  /** "Am I ahead?", "What do I have?" */
  equity: (spot, { isAboutOpponent, actions }) => {
    const { block, combo, node } = spot;
    const { handFeatures } = block();
    const all = hisHandsWords(spot);
    if (handFeatures?.equityVsRange == null) return NO_RANGES;
    if (isAboutOpponent) {
      const his = roundTo(100 - handFeatures.equityVsRange, 1);
      return `${capitalized(all)} ${all.startsWith('all') ? 'has' : 'have'} **${his}%** equity against ${combo}.`;
    }
    const held = `You have ${heldWords(combo, node.board)}.`;
    const equity = `**${handFeatures.equityVsRange}%** equity`;
    // "Do I have the equity to call?"
    const { potOdds } = spot.decision.input;
    const needed = actions.includes('call') ? neededEquity(potOdds) : null;
    const price = needed ? ` ${needed}` : '';
    // "How often do I need to be good?" "And am I?"
    if (node.board.length === 5 && actions.includes('call') && potOdds.isFacingBet)
      return `${reachedWords(handFeatures.equityVsRange, potOdds)} That is what ${combo}, ${heldWords(combo, node.board)}, has against ${all}.`;
    if (node.board.length === 5) return `${held} ${combo} has ${equity} against ${all}.`;
    return `${held} Now it beats **${percent(shareBeaten(spot))}** of ${all}, and with the cards to come ${combo} has ${equity}.${price}`;
  },

  // "Was I scared for nothing on the river?"
  nextCards: (spot, question): string =>
    hisOuts(spot, question) ??
    nextCardsWords(spot, question) ??
    `No card comes after the river. ${RANGE_ANSWERS.equity(spot, question)}`,

  /** With little behind, what counts is whether the hand can go all the way. */
  commitment: (spot, { condition, isOfCount }) => {
    // "How much is still behind after his 35?"
    if (isOfCount && !condition) return stackWords(spot);
    const { node, block, combo, opponent } = spot;
    // "If I bet, am I committed?" A fold would leave nothing to ask.
    const isOwnBet = condition?.by === 'player' && isSizedAggression(condition.action);
    // Where nobody has bet, a raise is a bet.
    const isFirst = condition?.action === 'raise' && !node.menu.includes('F');
    const bet = isOwnBet && isFirst ? { ...condition, action: 'bet' as const } : condition;
    const called: Condition | null = isOwnBet
      ? { ...condition, by: 'opponent', action: 'call', size: null, after: bet }
      : condition;
    const after = called && stacksAfter(spot, called);
    if (after) return after;
    const { potOdds, stack_bb: behindBb } = spot.decision.input;
    // "6bb is a lot with what I have left" on the river
    if (node.board.length === 5 && potOdds.isFacingBet && !condition)
      return [
        '**What you have left changes nothing here.** No more can be bet after a call on the river, so only its price counts.',
        neededEquity(potOdds),
        block().handFeatures && `${combo} has ${block().handFeatures!.equityVsRange}% against ${hisHandsWords(spot)}.`,
      ]
        .filter(Boolean)
        .join(' ');
    const leftBb = behindBb + potOdds.betAmountBB;
    const equity = block().handFeatures?.equityVsRange;
    const neededPct = roundTo((leftBb / (potOdds.potBB + leftBb + behindBb)) * 100, 1);
    const own = mixOfCombo(node, combo);
    const allIn = own?.find(({ type }) => type === 'all-in');
    // What the solver still folds isn't bound to go on, whatever its equity.
    const isFree = (own && (shareOfType(own, 'fold') ?? 0) >= OWN_CHOICE_FROM) || (allIn?.evBb ?? 0) < 0;
    const verdict =
      equity != null && equity < neededPct
        ? 'so you can still fold'
        : isFree
          ? 'but you can still fold'
          : 'so you are committed';
    return [
      `${stackWords(spot)} Getting it all in takes ${neededPct}% equity.`,
      equity != null && `Against all that ${opponent} can hold, ${combo} has ${equity}%, ${verdict}.`,
      allIn?.evBb != null &&
        `Going all-in at once ${resultWords(allIn)} with it, and the solver does so ${percent(allIn.share)} of the time.`,
    ]
      .filter(Boolean)
      .join(' ');
  },

  /** What a hand wins beyond its share of the pot comes from later bets. */
  impliedOdds: spot => {
    const { node, block, combo, decision } = spot;
    if (node.board.length === 5) return 'No bets come after the river, so what you see is all that a call can win.';
    const { potBb } = stacksAt(node);
    const equity = block().handFeatures?.equityVsRange;
    const { potOdds } = decision.input;
    const stacks = stackWords(spot);
    const passive = mixOfCombo(node, combo)?.find(({ type }) => type === 'call' || type === 'check');
    if (equity == null || passive?.evBb == null) return stacks;
    const callBb = potOdds.betAmountBB;
    const byEquityBb = (equity / 100) * (potBb + callBb) - callBb;
    const laterBb = passive.evBb - byEquityBb;
    const byEquity = `By its equity alone ${combo} ${resultWords({ evBb: byEquityBb, isRough: false })} after a ${passive.type}, and in the solve it ${resultWords(passive)}.`;
    const isPaid = callBb > 0 && byEquityBb >= 0 && laterBb >= 0;
    const later = `Later bets ${laterBb >= 0 ? 'bring' : 'cost'} it ${inBb(Math.abs(laterBb))}.`;
    const missing = isPaid ? '' : missingAfter(spot).trim();
    return [
      missing && `**${missing}**`,
      missing ? later : `**${later}**`,
      byEquity,
      isPaid
        ? 'So the call needs nothing from them to pay for itself.'
        : laterBb < 0 && byEquityBb >= 0
          ? 'So it pays better hands more than worse ones pay it.'
          : '',
      stacks,
    ]
      .filter(Boolean)
      .join(' ');
  },
} satisfies Record<string, Answer>;

/** "How many flushes has he?" Who has one himself fears only the higher ones. Empty where he has none, or all of them are. */
function higherWords(
  { combo, node: { board } }: DecisionSpot,
  holding: Holding,
  held: readonly WeighedHand[],
  range: readonly WeighedHand[],
): string {
  const differenceOf = comparedWith(combo, board);
  const higher = held.filter(one => differenceOf(one.combo) > 0);
  if (!isHolding(holding, combo, board) || higher.length === held.length) return '';
  return weigh(higher) === 0
    ? ` None of these beats ${combo}.`
    : ` **${percent(weigh(higher) / weigh(held))}** of these beat ${combo} (${classesWords(higher, range)}).`;
}

/** "How many AK combos are there when I hold a king and one lies there?" Empty for a kind of hand. */
function allowedWords(holding: Holding, gone: readonly Card[]): string {
  const live = classesOf(holding).flatMap(name => liveCombosOfClass(name, gone)).length;
  return live > 1 ? ` of the ${live} that the cards allow` : '';
}

/** "How many outs did he have?" Where nobody knows his hand, all that he can hold tells. Null for the player's own. */
function hisOuts(spot: DecisionSpot, question: CoachQuestion): string | null {
  const { isAboutOpponent, holdings, card } = question;
  if (!isAboutOpponent || card) return null;
  const [his] = holdings;
  // "How often does his flush draw get there?"
  if (his && isKind(his)) return hisDrawWords(spot, his);
  if (his) return hisOutsWords(spot, his);
  return `That depends on his hand. ${RANGE_ANSWERS.equity(spot, question)}`;
}

/** How much of the player's range is such a hand, and how much of the other one's. */
function sharesWith({ node, combo }: DecisionSpot, holding: Holding): [own: number, his: number] {
  const shareIn = (hands: readonly WeighedHand[]) =>
    weigh(hands.filter(one => isHolding(holding, one.combo, node.board))) / weigh(hands);
  return [shareIn(reachOf(node, node.actor)), shareIn(beside(combo, reachOf(node, otherSide(node.actor))))];
}

/** Who draws to a flush, or has missed it by the river. */
function drawWords(spot: DecisionSpot): string | null {
  const { node, opponent } = spot;
  const [own, his] = sharesWith(spot, holdingOn('a flush draw', node.board));
  const deed = node.board.length === 5 ? 'missed a flush draw' : 'draw to a flush';
  return own + his > 0 ? `${percent(own)} of your range and ${percent(his)} of ${opponent}'s ${deed}.` : null;
}

/** "Who has more sevens here?" */
function moreOfWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { holdings } = question;
  const shares = holdings.map(holding => sharesWith(spot, holding));
  const [own, his] = [sumOf(shares, ([one]) => one), sumOf(shares, ([, other]) => other)];
  const told = RANGE_ANSWERS.opponentRange(spot, question);
  if (!(own + his > 0)) return told;
  const isEven = Math.abs(own - his) < Math.max(own, his) * ABOUT_AS_OFTEN;
  const who = own > his ? 'You have' : `${spot.opponent} has`;
  const them = holdings.length > 1 ? 'them' : 'it';
  return `**${isEven ? `Both have ${them} about as often` : `${who} ${them} more often`}.** ${told}`;
}
const ABOUT_AS_OFTEN = 0.1;

function rangeAdvantage(spot: DecisionSpot, question: Partial<CoachQuestion> = {}): string {
  const { card, streets = [], holdings = [], actions = [] } = question;
  if (holdings.length > 0) return moreOfWords(spot, question as CoachQuestion);
  const { block, opponent, node, combo } = spot;
  const { rangeAdvantage: edge } = block();
  if (!edge) return NO_RANGES;
  const verdict = VERDICTS.find(({ from }) => edge.equityDelta >= from)!.words(opponent);
  // "The diamonds never came. Is that good for me?"
  const missed = card && node.board.length === 5 ? drawWords(spot) : null;
  const own = block().handFeatures?.equityVsRange;
  // "Why do I check so much there with all the overpairs?" For that his strong hands count.
  const isOfCheck = actions.join() === 'check';
  return [
    isOfCheck && `With the whole range the solver plays ${mixWords(mixOf(node)!)}.`,
    (card || streets.length === 1) && cardForRanges(spot),
    `**${verdict}** Your range has ${edge.heroEquity}% equity${node.menu.includes('F') ? ' against the hands that he bets' : ''}, and ${opponent}'s ${edge.villainEquity}%.`,
    `Top pair or better makes up ${whole(edge.heroValuePct)}% of yours and ${whole(edge.villainValuePct)}% of his.`,
    moreOftenWords(spot, isOfCheck || edge.equityDelta < 0),
    missed,
    own != null && `Your own hand, ${combo}, has ${own}%.`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** "Why is it better for him?" The strong hands that whoever is ahead has more often than the other one. Null where they have them alike. */
function moreOftenWords({ node, combo, opponent }: DecisionSpot, isHis: boolean): string | null {
  const ranges = [reachOf(node, node.actor), beside(combo, reachOf(node, otherSide(node.actor)))];
  const [more, less] = (isHis ? ranges.toReversed() : ranges).map(hands => {
    const strong = hands.filter(one => isValueArchetype(handArchetypeOf(one.combo, node.board)));
    const kinds = kindsOf(strong, one => madeWords(one.combo, node.board));
    return new Map(kinds.map(({ name, weight }) => [name, weight / weigh(hands)]));
  }) as [Map<string, number>, Map<string, number>];
  const told = [...more]
    .map(([name, share]) => ({ name, share, other: less.get(name) ?? 0 }))
    .filter(({ share, other }) => share - other >= CLEARLY_MORE)
    .toSorted((a, b) => b.share - b.other - (a.share - a.other))
    .slice(0, 2)
    .map(({ name, share, other }) => `${name} (${percent(share)} against ${percent(other)})`);
  return told.length > 0 ? `Above all ${isHis ? `${opponent} has` : 'you have'} more often ${allOf(told)}.` : null;
}
const CLEARLY_MORE = 0.03;

/** "What's the worst hand that I can call with?" */
export function weakestWith(
  { combos, menu, board }: DecisionSpot['node'],
  codes: readonly string[],
  isAsked: (combo: string) => boolean = () => true,
): string | null {
  const shareOf = (hands: (typeof combos)[string]) =>
    sumOf(hands, one => one.input_weight * sumOf(codes, code => one.frequencies[menu.indexOf(code)]!)) /
    sumOf(hands, one => one.input_weight);
  // Of 65s only the flush may have come as far as this.
  const held = Object.values(combos).map(hands => hands.filter(one => one.input_weight > 0 && isAsked(one.combo)));
  const played = held
    .filter(hands => hands.length > 0 && shareOf(hands) > 0.5)
    // Of T9s only the flush may call.
    .map(hands => (board.length === 5 ? hands.filter(one => shareOf([one]) > 0.5) : hands));
  const [first] = played.flat();
  if (!first) return null;
  const strengthOf = comparedWith(first.combo, board);
  // A flush among them says nothing of the others.
  const middle = (hands: (typeof combos)[string]) => hands[Math.floor(hands.length / 2)]!.combo;
  // Before the river a draw says more than a pair, and what it wins says all.
  const worthOf = (hands: (typeof combos)[string]) =>
    meanOf(hands, one => one.action_ev?.[menu.indexOf(codes[0]!)] ?? 0);
  const strengthIn = (hands: (typeof combos)[string]) =>
    board.length === 5 ? strengthOf(middle(hands)) : worthOf(hands);
  // Beside two pair on the board all aces are alike, and the lowest of them is asked for.
  const cardsIn = (hands: (typeof combos)[string]) => sumOf(cardsOf(middle(hands)), rankOf);
  const [weakest] = played.toSorted((a, b) => strengthIn(a) - strengthIn(b) || cardsIn(a) - cardsIn(b));
  return `${handClassOfCombo(middle(weakest!))} (${madeWords(middle(weakest!), board)})`;
}

const MOST_LISTED = 6;

// By how much more equity the player's range has, in percentage points.
const VERDICTS = [
  { from: 4, words: () => 'You have the range advantage.' },
  { from: -4, words: () => 'Neither range is ahead.' },
  { from: Number.NEGATIVE_INFINITY, words: (opponent: string) => `${opponent} has the range advantage.` },
];

const whole = (value: number) => Math.round(value);

/** In percent of the range. */
const shareOf = ({ categories }: SolverBlock['heroRange'], fits: (archetype: HandArchetype) => boolean) =>
  categories.filter(({ archetype }) => fits(archetype)).reduce((sum, { frequency }) => sum + frequency * 100, 0);

const betsIn = (menu: readonly string[]) => menu.filter(isSizedAggression);

const listGroups = (node: DecisionSpot['node'], codes: readonly string[]) =>
  groupsBy(node, codes)
    .filter(({ share, weight }) => share >= PRACTICALLY_NEVER && weight >= PRACTICALLY_NEVER)
    .slice(0, MOST_LISTED)
    .map(({ name, share }) => `- ${name}: ${percent(share)} of the time`);

/** The kinds of hands in the range of who acts, and how often each takes one of these actions. Those that do it most come first. */
function groupsBy(node: DecisionSpot['node'], codes: readonly string[]) {
  const playedBy = ({ act }: HeroGroup) => codes.reduce((sum, code) => sum + act[code]!, 0);
  return nodePolicyOf(node)
    .fineComp.hero.map(group => {
      const archetype = handArchetypeOf(group.combos[0]!, node.board);
      return {
        name: capitalized(archetype.displayName),
        archetype,
        isValue: isValueArchetype(archetype),
        weight: group.share,
        share: playedBy(group),
      };
    })
    .sort((a, b) => b.share - a.share);
}

/** "How much is left if I raise and he calls?" Null where somebody still has to answer. */
function stacksAfter(spot: DecisionSpot, { by, action, after }: Condition): string | null {
  const { potOdds, stack_bb: stackBb } = spot.decision.input;
  const told = (potBb: number, leftBb: number, cause = 'Then') => {
    const stacks = `${cause} the pot is **${inBb(potBb)}**, and the smaller stack has **${inBb(Math.max(0, leftBb))}** left.`;
    // After a call on the river nothing more is bet.
    if (leftBb <= 0 || spot.node.board.length === 5) return stacks;
    const neededPct = roundTo((leftBb / (potBb + 2 * leftBb)) * 100, 0);
    return `${stacks} To get it in takes ${neededPct}% equity${boundWords(neededPct)}.`;
  };
  if (action !== 'call') return null;
  if (by === 'player') return told(potOdds.potBB + potOdds.betAmountBB, stackBb);
  const [place] = after ? placesAfterOwn(spot, after) : [];
  if (!place) return null;
  const { pot, stack_oop: oop, stack_ip: ip } = place.node;
  return told(chipsToBb(pot + Math.abs(oop - ip)), chipsToBb(Math.min(oop, ip)), `${place.cause} and a call`);
}

/** As the hand has them, and not the solve with its own sizes. Against an all-in nothing is left to bet, and no SPR says anything. */
function stackWords({ decision: { input } }: DecisionSpot): string {
  const { stack_bb: stackBb, potOdds } = input;
  const pot = `the pot is ${inBb(potOdds.potBB)}`;
  return stackBb > 0
    ? `The smaller stack has ${inBb(stackBb)} left and ${pot}, an SPR of ${roundTo(stackBb / potOdds.potBB, 1)}.`
    : `Nothing is left to bet behind this, and ${pot}.`;
}

/** The player's own stack and what the other one has left to answer it, without the bet that lies there. */
function stacksAt({ actor, pot, ...node }: DecisionSpot['node']) {
  const [own, other] = [node[`stack_${actor}`], node[`stack_${otherSide(actor)}`]];
  return { left: chipsToBb(own), answerBb: chipsToBb(other), potBb: chipsToBb(pot) };
}
