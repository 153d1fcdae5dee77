import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import {
  type ActionKind,
  actionKindOf,
  actionSizeOf,
  inThirdPerson,
  isSizedAggression,
} from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { handClassOfCombo, handGridNames, liveCombosOfClass } from '../../../poker/startingHands';
import type { StreetNode } from '../../../solver/street';
import { allOf, capitalized, eitherOf } from '../../../words/forms';
import { cardsOf, handArchetypeOf, isValueArchetype } from '../../archetype';
import { inBb } from '../../commentRules';
import { heldWords } from '../../holdingWords';
import { reachOf } from '../../nodePolicy';
import { codeWords, nounWords } from '../../playWords';
import { rangeBefore } from '../../price/priceAnswer';
import { comparedWith } from '../../strengths';
import { onceMadeWords } from '../cards/onceMade';
import { type DecisionSpot, hisHandsWords } from '../decisionSpot';
import { withExamples } from '../examples';
import {
  beside,
  combosWords,
  countKinds,
  kindsOf,
  listKinds,
  madeWords,
  mostPlayedClasses,
  partsWords,
  playedByHand,
  playedBySuits,
  type WeighedHand,
  weigh,
  withoutHands,
} from '../makeUp';
import { codesOf, mixOf, mixOfHolding, mixWords, PRACTICALLY_NEVER, percent, shareOfType } from '../mix';
import { codesMeant, type OpponentPlace, opponentPlaceFor, thirdPerson } from '../otherLines';
import { allInRiskBb, isAllInBeyond } from '../ownAllIn';
import type { CoachQuestion, Condition } from '../question/coachQuestion';
import { asPocketPair, type Holding, holdingsOn, isHolding, isKind } from '../question/holdings';
import { combosOf, mixOfAlike } from '../strangeHand';
import { bluffsIn } from './bluffsIn';
import { savingCardsWords } from './hisOuts';
import { callOfAllInWords, hisEquityWords } from './hisPrice';

type Answer = (spot: DecisionSpot, question: CoachQuestion) => string;

/** How the opponent plays, where he decides: before the player's decision, or after it. */
export const OPPONENT_ANSWERS = {
  reply: (spot, question) => {
    const { actions, condition } = question;
    const place = opponentPlaceFor(spot, actions, condition);
    if (!place) return nothingToDecide(spot, actions, condition);
    return [ofAllIn(spot, place, question), replyAt(place, spot, question)].filter(Boolean).join(' ');
  },

  /** "Which hands does he bet?" */
  replyHands: (spot, question): string => {
    const { actions, condition, holdings } = question;
    // Who bets against a bet raises.
    const isBetGivenUp = actions.some(isSizedAggression) && actions.includes('fold') && spot.node.menu.includes('F');
    const wanted: ActionKind[] = isBetGivenUp
      ? ['fold'] // "What does he bet there and then fold?"
      : actions.length > 0 && !actions.includes('bet')
        ? actions
        : ['bet', 'raise'];
    // "Does he play A5 like this?"
    if (holdings.length > 0 && !question.isGuess) {
      const counted = question.isOfCount && countedOf(spot, question, wanted);
      if (counted) return counted;
      const part = partOfPlay(spot, question, wanted);
      // "How many flush draws and straight draws are in his raise?"
      if (part && holdings.length > 1) return [part, ofEachWords(spot, question, wanted)].filter(Boolean).join(' ');
      const played = OPPONENT_ANSWERS.reply(spot, { ...question, actions: wanted });
      const there = opponentPlaceFor(spot, wanted, condition);
      const codes = there ? wanted.flatMap(one => codesOf(there.node.menu, one)) : [];
      // "Which kings would he throw away?"
      const mix = there && mixOf(there.node, combo => holdings.some(one => isHolding(one, combo, there.node.board)));
      const isMixed = mix?.some(({ code, share }) => !codes.includes(code) && share > SOMETIMES);
      const byHand = there && isMixed && holdings.every(isKind) && playedByHand(there.node, codes, holdings);
      // "Which combos of 87 does he raise?"
      const [one, ...others] = holdings;
      const bySuits =
        there && others.length === 0 && !isKind(one!) && playedBySuits(there.node, codes, one!, spot.combo);
      return [part, played, byHand && `Hand by hand: ${byHand}.`, bySuits && `By suits: ${bySuits}.`]
        .filter(Boolean)
        .join(' ');
    }
    const asked = playAsked(spot, wanted, condition);
    if (!asked) return nothingToDecide(spot, actions, condition);
    const { place, type } = asked;
    const { node } = place;
    const beyond = ofAllIn(spot, place, question);
    // "What does he continue with?"
    const goesOn = wanted.includes('call') && wanted.includes('raise');
    const codes = goesOn ? node.menu.filter(code => code !== 'F') : codesDone(spot, place, type);
    const hands = beside(spot.combo, handsThat(node, codes));
    const share = sumOf(mixOf(node)!, play => (codes.includes(play.code) ? play.share : 0));
    const sized = inOneSize(codes);
    const doesSo = sized ? `${sized} with` : doesWith(type);
    const does = goesOn ? 'goes on with' : doesSo;
    if (weigh(hands) === 0 || share < PRACTICALLY_NEVER) {
      const never = `${begin(place, spot)} practically never ${sized ?? inThirdPerson(type)}.`;
      const all = beside(spot.combo, reachOf(node, node.actor));
      return spot.before && !place.cause && weigh(all) > 0
        ? [`${never} What he can hold there all the same:`, '', ...listKinds(all, node.board)].join('\n')
        : never;
    }
    if (question.isOfCount) {
      const range = beside(spot.combo, reachOf(node, node.actor));
      const counted = `**${capitalized(combosWords(hands, range))}.** ${begin(place, spot)} ${does} ${percent(share)} of his range, above all:`;
      return [counted, '', ...countKinds(hands, range, node.board)].join('\n');
    }
    const isOfValue = question.subject === 'valueBets';
    const listed = isOfValue
      ? hands.filter(({ combo }) => isValueArchetype(handArchetypeOf(combo, node.board)))
      : hands;
    // "What does he do this with besides flush draws?"
    const besides = holdingsOn(question.besides, node.board);
    const others = withoutHands(listed, besides, node.board);
    if (others.length < listed.length)
      return others.length === 0
        ? `${begin(place, spot)} ${does} nothing else than ${allOf(besides)}.`
        : [
            `${begin(place, spot)} ${does} ${percent(share)} of his range, **${percent(weigh(others) / weigh(hands))}** of it without ${eitherOf(besides)}. Of these hands, ${partsWords(others, node.board)}:`,
            '',
            ...listKinds(others, node.board),
          ].join('\n');
    const guessed = holdings.length > 0 && (partOfPlay(spot, question, wanted) ?? ofEachWords(spot, question, wanted));
    return [
      ...(beyond ? [beyond, ''] : []),
      ...(guessed ? [guessed, ''] : []),
      `${begin(place, spot)} ${does} ${percent(share)} of his range. Of that, ${partsWords(hands, node.board)}. ${isOfValue ? 'For value' : 'Above all'}:`,
      '',
      ...listKinds(listed, node.board),
    ].join('\n');
  },

  /** "What's my equity when I'm called?" */
  calledEquity: (spot, question): string => OPPONENT_ANSWERS.standing(spot, question),

  /** "What beats me?", "Which worse hands call?" */
  standing: (spot, question) => {
    const { subject, actions, condition, isOfCount, holdings, follows } = question;
    const { node, combo, opponent } = spot;
    const place = actions.length > 0 ? opponentPlaceFor(spot, actions, condition) : null;
    if (actions.length > 0 && !place) return nothingToDecide(spot, actions, condition);
    const [action] = actions;
    const mix = place && mixOf(place.node);
    if (place && !mix) return `${opponent} never gets there.`;
    const goesOn = actions.includes('call') && actions.includes('raise');
    const codes = place?.node.menu.filter(code => (goesOn ? code !== 'F' : codesOf([code], action!).length > 0)) ?? [];
    const share = mix && sumOf(mix, play => (codes.includes(play.code) ? play.share : 0));
    // Nobody knows which hands make a play that the solver never makes.
    const isNeverPlayed = share !== null && share < PRACTICALLY_NEVER;
    const hands = !place
      ? reachOf(node, otherSide(node.actor))
      : isNeverPlayed
        ? reachOf(place.node, place.node.actor)
        : handsThat(place.node, codes);
    const others = beside(combo, hands);
    const total = weigh(others);
    if (total === 0) return `${opponent} has no such hand here.`;
    const differenceOf = comparedWith(combo, node.board);
    // "Which full houses beat me?" "What am I beating?" Of each kind some are named.
    const listed = (isWanted: (difference: number) => boolean, mostNamed: number) => {
      const wanted = others.filter(one => isWanted(differenceOf(one.combo)));
      const kinds = kindsOf(wanted, one => madeWords(one.combo, node.board))
        .slice(0, MOST_KINDS)
        .flatMap(({ name, some, weight }) => {
          const examples = ` like ${allOf(mostPlayedClasses(some).slice(0, mostNamed))}`;
          return weight / total < 0.005 ? [] : `${name} ${percent(weight / total)}${examples}`;
        });
      return `**${percent(weigh(wanted) / total)}**${kinds.length > 0 ? ` (${kinds.join(', ')})` : ''}`;
    };
    // "Which worse hands call?"
    const isOfWorse = place !== null;
    const better = listed(difference => difference > 0, isOfWorse ? 1 : 3);
    const worse = listed(difference => difference < 0, isOfWorse ? 3 : 1);
    const does =
      place &&
      `${begin(place, spot)} ${isNeverPlayed ? `practically never ${inThirdPerson(action!)}` : goesOn ? 'goes on with' : doesWith(action!)}`;
    const all = !place
      ? `Of ${hisHandsWords(spot)}`
      : isNeverPlayed
        ? `${does}. Of all that he can hold there`
        : `${does} ${percent(share!)} of his range. Of that`;
    // On the river it is told by the shares of what is better and worse.
    const isOfEquity = subject === 'calledEquity';
    const equity =
      isOfEquity || (place && node.board.length < 5) ? comboEquityVsRange(combo, others, node.board) : null;
    const against = equity && `${combo} has **${percent(equity.equity)}** equity`;
    const first = against && isOfEquity ? `${against} against the hands that call. ` : '';
    const own = against && !isOfEquity ? ` Against these ${against}.` : '';
    const ties = weigh(others.filter(one => differenceOf(one.combo) === 0)) / total;
    const split = ties >= 0.01 ? ` With ${percent(ties)} the pot is split.` : '';
    const beats = weigh(others.filter(one => differenceOf(one.combo) > 0)) > 0 ? `${better} beats` : 'nothing beats';
    const possible = place || node.board.length < 5 ? null : possiblyBetter(spot, others);
    const byCards = possible ? ` ${possible}` : '';
    const range = place ? beside(combo, reachOf(place.node, place.node.actor)) : others;
    const countOf = (isWanted: (difference: number) => boolean) => {
      const wanted = others.filter(one => isWanted(differenceOf(one.combo)));
      return weigh(wanted) > 0 ? combosWords(wanted, range) : 'none';
    };
    // "How many combos beat me?"
    const counted = isOfCount
      ? `**Better than ${combo}: ${countOf(one => one > 0)}. Worse: ${countOf(one => one < 0)}.** `
      : '';
    const guessed =
      holdings.length === 0
        ? null
        : place
          ? ofEachWords(spot, question, actions)
          : onlyTheseWords(spot, holdings, others);
    const lead = guessed ? `${guessed} ` : '';
    const told = `${lead}${counted}${first}${all}, ${beats} ${combo} as it stands, and ${worse} is worse.${split}${own}${byCards}`;
    // "My flush is tiny, do I fear a bigger one?" Nearly all is ahead of a draw, so it counts how it stands when it gets there.
    const isOfDraw = !place && handArchetypeOf(combo, node.board).madeTier === 'HighCard';
    const onceMade = isOfDraw ? onceMadeWords(spot) : null;
    return (follows?.card ? [onceMade, told] : [told, onceMade]).filter(Boolean).join('\n\n');
  },

  /** What stands behind the bets of whoever is asked about. */
  bluffs: (spot, { condition, isAboutOpponent, isOfCount, actions }) => {
    const place = isAboutOpponent
      ? opponentPlaceFor(spot, ['bet', 'raise'], condition)
      : { node: spot.node, cause: null };
    const all = place?.node.menu.filter(isSizedAggression) ?? [];
    const allIns = all.filter(code => actionKindOf(code) === 'all-in');
    // "Is he bluffing?" It is about the bet that he has made.
    const codes =
      isAboutOpponent && place?.cause === null && all.includes(spot.before!.code)
        ? [spot.before!.code]
        : // "How many bluffs should I have when I shove?"
          !isAboutOpponent && actions.join() === 'all-in' && allIns.length > 0
          ? allIns
          : all;
    if (!place || codes.length === 0) {
      return isAboutOpponent
        ? nothingToDecide(spot, ['bet'], condition)
        : 'Nothing can be bet or raised here, so there is no bluff.';
    }
    const { node } = place;
    const played = handsThat(node, codes);
    const bets = isAboutOpponent ? beside(spot.combo, played) : played;
    const share = sumOf(codes, code => node.aggregate[node.menu.indexOf(code)]!);
    const hasNotBet = isAboutOpponent && !condition && place.cause !== null && spot.before;
    const who = `${hasNotBet ? `${spot.opponent} has not bet. ` : ''}${isAboutOpponent ? begin(place, spot) : 'The solver'}`;
    const isAllIn = codes.every(code => actionKindOf(code) === 'all-in');
    const deed = isAllIn ? 'goes all-in' : node.menu.includes('F') ? 'raises' : 'bets';
    const sized = (isAboutOpponent && !isAllIn && inOneSize(codes)) || deed;
    if (share < PRACTICALLY_NEVER && !isAboutOpponent) return `${who} practically never ${deed}.`;
    if (share < PRACTICALLY_NEVER)
      return [
        `${who} practically never ${sized}, so the solve can't tell how much of it is a bluff.`,
        place.cause === null && unpairedWords(spot),
      ]
        .filter(Boolean)
        .join(' ');
    const told = `${who} ${sized} with ${percent(share)} of ${isAboutOpponent ? 'his' : 'your'} range. Of that, ${partsWords(bets, node.board)}.`;
    const { bluffs, isOfPairs } = bluffsIn(bets, node.board);
    const most = kindsOf(bluffs, ({ combo }) => handClassOfCombo(combo)).slice(0, MOST_BLUFFS);
    const whoBets = isAboutOpponent ? 'he' : 'it';
    const counted = isOfCount ? `**${combosWords(bluffs, beside(spot.combo, reachOf(node, node.actor)))}**, ` : '';
    const named = `${counted}above all **${allOf(most.map(({ name }) => name))}**`;
    const without =
      bluffs.length === 0
        ? `There are no bluffs among them: ${whoBets} never ${deed} with less than top pair.`
        : isOfPairs
          ? `Without a pair ${whoBets} hardly ever ${deed}, so the bluffs are weak pairs: ${named}.`
          : `Without a pair ${whoBets} ${counted ? 'has' : deed} ${named}.`;
    // "Does he bluff enough?"
    const isOfHisBet = isAboutOpponent && place.cause === null;
    if (isOfCount) return `${without} ${told}`;
    return [told, without, isOfHisBet && enoughWords(spot, bets)].filter(Boolean).join(' ');
  },
} satisfies Record<string, Answer>;

/** "Would KJ still call if I jam?" Where the solve has only smaller bets, their answers say too little. Null where it has an all-in. */
function ofAllIn(spot: DecisionSpot, place: OpponentPlace, { condition, holdings }: CoachQuestion): string | null {
  if (condition?.by !== 'player' || condition.action !== 'all-in' || !isAllInBeyond(spot)) return null;
  const told = holdings.flatMap(holding => callOfAllInWords(spot, place, holding) ?? []);
  return told.length > 0
    ? told.join(' ')
    : `The solve has no all-in of ${inBb(allInRiskBb(spot))} here. Against that he folds more than against its largest bet.`;
}

/** The hand with which the solver bluffs most often in the player's place. Null where it doesn't. */
export function mostBluffed({ node, combo }: DecisionSpot): string | null {
  const codes = node.menu.filter(isSizedAggression);
  const { bluffs } = bluffsIn(handsThat(node, codes), node.board);
  const others = bluffs.filter(one => handClassOfCombo(one.combo) !== handClassOfCombo(combo));
  return kindsOf(others, one => handClassOfCombo(one.combo))[0]?.name ?? null;
}

/** What could be a bluff: the hands without a pair that he had before his bet. Null where nothing is known of them. */
export function unpairedWords({ node, combo, opponent }: DecisionSpot): string | null {
  const hands = beside(combo, rangeBefore(node, otherSide(node.actor)));
  const unpaired = hands.filter(one => handArchetypeOf(one.combo, node.board).madeTier === 'HighCard');
  if (hands.length === 0) return null;
  const most = unpaired.length > 0 ? ` (above all ${mostPlayedClasses(unpaired).join(', ')})` : '';
  return `**${percent(weigh(unpaired) / weigh(hands))}** of the hands with which ${opponent} came here have no pair${most}.`;
}

/** Whether all that he bets with leaves the player's hand its price. */
function enoughWords({ combo, node, decision: { input } }: DecisionSpot, bets: readonly WeighedHand[]): string | null {
  const { potOdds } = input;
  const own = potOdds.isFacingBet && comboEquityVsRange(combo, bets, node.board);
  if (!own) return null;
  const figures = `Against all of it ${combo} has ${roundTo(own.equity * 100, 1)}% equity, and a call needs ${potOdds.impliedOddsPercentage}%`;
  // Before the river his bluffs can win, too.
  if (node.board.length < 5) return `${figures}.`;
  const overPrice = own.equity - potOdds.requiredEquity;
  const isEven = Math.abs(overPrice) < ABOUT_EVEN;
  const { bluffs } = bluffsIn(bets, node.board);
  if (overPrice <= 0 && !isEven) {
    const better = bluffs.filter(one => comparedWith(combo, node.board)(one.combo) > 0);
    return weigh(bluffs) / weigh(bets) > potOdds.requiredEquity
      ? `${figures}. He bluffs enough for a hand that beats his bluffs, but ${combo} loses to ${percent(weigh(better) / weigh(bluffs))} of them.`
      : `${figures}: he bluffs too little for that.`;
  }
  // "People at my stakes never do."
  const others = bets.filter(one => !bluffs.includes(one));
  const without = comboEquityVsRange(combo, others, node.board)?.equity ?? 1;
  const isCall = without > potOdds.requiredEquity;
  const verdict = isEven
    ? 'he bluffs just so often that a call and a fold are about even'
    : 'he bluffs enough for that';
  return `${figures}: ${verdict}. If he never bluffs, it has ${roundTo(without * 100, 1)}%, so it is ${isCall ? 'still a call' : 'a fold'}.`;
}

/** In equity. The solver bluffs so that the hand in the middle doesn't care, and a tenth more or less says nothing. */
const ABOUT_EVEN = 0.005;

/** What he does where he decides, and how often. */
export function replyAt(
  place: OpponentPlace,
  spot: DecisionSpot,
  { actions, holdings, condition }: CoachQuestion,
): string {
  const { node } = place;
  const mixes =
    holdings.length > 0
      ? holdings.map(holding => ({ holding, withHand: ` with ${holding}`, mix: mixOfHolding(node, holding) }))
      : [{ holding: null, withHand: '', mix: mixOf(node) }];
  return mixes
    .map(({ holding, withHand, mix }) => {
      // He may have shown it all the same.
      if (!mix) {
        const told = holding
          ? [withHandsLike(holding, place, spot, actions), hisEquityWords(place, spot, holding)]
          : [];
        return told.filter(Boolean).join(' ') || `The solver never gets there${withHand}.`;
      }
      const asked = actions.flatMap(type => {
        const share = shareOfType(mix, type);
        return share === null
          ? []
          : `${begin(place, spot)} ${inThirdPerson(type)} ${besideOwn(place, spot, type, share, holdings)}${withHand}.`;
      });
      const all =
        asked.length > 0 ? 'All he does there' : `${begin(place, spot)} plays${withHand || ' his range'} like this`;
      // "Doesn't he just call with any king?" Who raises them doesn't fold them either.
      const isRaised = actions.join() === 'call' && holdings.length > 0 && (shareOfType(mix, 'call') ?? 1) < 0.9;
      const kept = isRaised && (shareOfType(mix, 'fold') ?? 1) < SOMETIMES ? 'He hardly ever folds it.' : null;
      const hands = holdings.length === 0 && asked.length === 1 ? aboveAll(spot, place, actions) : null;
      const needed = actions.includes('fold') && holdings.length === 0 ? neededWords(spot, place, condition) : null;
      return [
        ...asked,
        kept,
        needed,
        hands,
        `${all}: ${mixWords(mix)}.`,
        holding && pocketPairReply(node, holding),
        inOtherSizes(place, spot, actions, holdings, condition),
      ]
        .filter(Boolean)
        .join(' ');
    })
    .join('\n\n');
}

/** "Would a pair of sevens play it like this?" Where one lies there, he may have two of them as well. */
function pocketPairReply(node: StreetNode, holding: Holding): string | null {
  const pair = asPocketPair(holding);
  const mix = pair === holding ? null : mixOfHolding(node, pair);
  return mix && `With ${pair} it is ${mixWords(mix)}.`;
}

/** "Would his jack ten have paid me?" Where only others of its kind get there, these tell. Null where none does. */
function withHandsLike(
  holding: Holding,
  place: OpponentPlace,
  spot: DecisionSpot,
  actions: readonly ActionKind[],
): string | null {
  const alike = mixOfAlike(place.node, holding);
  const [type] = actions.filter(one => alike && shareOfType(alike.mix, one) !== null);
  return alike && type
    ? `${begin(place, spot)} ${inThirdPerson(type)} **${percent(shareOfType(alike.mix, type)!)}** of the time with ${alike.name}.`
    : null;
}

/** "**60%** of the hands that your own cards leave him, and 30% of all": whoever holds his good cards is called less. */
function besideOwn(
  { node, cause }: OpponentPlace,
  { combo }: DecisionSpot,
  type: ActionKind,
  share: number,
  holdings: readonly Holding[],
): string {
  const isOfRange = cause !== null && holdings.length === 0;
  const mix = isOfRange ? mixOf(node, other => beside(combo, [{ combo: other }]).length > 0) : null;
  const left = mix && shareOfType(mix, type);
  return left !== null && Math.abs(left - share) >= CLEARLY_OTHER
    ? `**${percent(left)}** of the time with the hands that your own cards leave him, and ${percent(share)} with all`
    : `**${percent(share)}** of the time`;
}
const CLEARLY_OTHER = 0.03;

/** "Am I ahead of KTs?" */
export const standingAgainst = (
  { node, combo, opponent }: DecisionSpot,
  holdings: readonly Holding[],
  isOfOuts = false,
): string =>
  holdings
    .map(holding => {
      const differenceOf = comparedWith(combo, node.board);
      const others = beside(combo, reachOf(node, otherSide(node.actor)));
      const held = others.filter(one => isHolding(holding, one.combo, node.board));
      // Whatever the solver would have done before, he may have it.
      const unexpected = combosOf(holding, node).map(one => ({ combo: one, weight: 1 }));
      const his = held.length > 0 ? held : beside(combo, unexpected);
      if (his.length === 0) return `${opponent} never has ${holding} here.`;
      const shareOf = (fits: (difference: number) => boolean) =>
        weigh(his.filter(one => fits(differenceOf(one.combo)))) / weigh(his);
      const better = shareOf(difference => difference > 0);
      // "How often do I win against aces?" Before the river the cards to come count, too.
      const equity = node.board.length < 5 ? comboEquityVsRange(combo, his, node.board) : null;
      // "Should I be scared of AA or 99?"
      const share =
        isKind(holding) || holdings.length > 1
          ? ` ${opponent} has ${holding} **${percent(weigh(held) / weigh(others))}** of the time here.`
          : '';
      const won = equity ? ` ${combo} has **${percent(equity.equity)}** equity against ${holding}.` : '';
      const own = won && holdings.length === 1 ? won : `${share}${won}`;
      const saved =
        equity && (holdings.length === 1 || isOfOuts) ? ` ${savingCardsWords(combo, holding, his, node.board)}` : '';
      // "How many outs do I count against a pair of tens?"
      if (isOfOuts && saved && better > 0.5) return `${saved.trim()}${won}`;
      const pair = pocketPairWords(holding, combo, others, node.board);
      // What beats any pair needn't fear a single one.
      const isBeyondPairs = handArchetypeOf(combo, node.board).madeTier !== 'Pair';
      if (pair && better === 0 && holdings.length > 1 && isBeyondPairs) return pair.trim();
      if (pair && (better === 0 || better === 1))
        return `${pair}A single one gives him a pair, which ${better === 1 ? 'beats' : "doesn't beat"} ${combo}.${own}`;
      if (better === 1) return `${pair}${capitalized(holding)} beats ${combo} as it stands.${own}${saved}`;
      if (shareOf(difference => difference === 0) === 1)
        return `${pair}${combo} and ${holding} split the pot as it stands.${own}`;
      if (better === 0)
        return `${pair}${combo} ${shareOf(difference => difference < 0) === 1 ? 'beats' : 'is not behind'} ${holding} as it stands.${own}`;
      return `${pair}Where ${opponent} has ${holding}, it beats ${combo} **${percent(better)}** of the time as it stands.${own}`;
    })
    .join(' ');

/** "What if he has kings?" Where a king lies there, two of them in his hand are a set. Empty for any other hand. */
function pocketPairWords(
  holding: Holding,
  combo: string,
  others: readonly WeighedHand[],
  board: StreetNode['board'],
): string {
  const pair = asPocketPair(holding);
  const [his] = pair === holding ? [] : combosOf(pair, { board });
  if (!his) return '';
  const beats = comparedWith(combo, board)(his) > 0 ? 'beats' : "doesn't beat";
  const share = weigh(others.filter(one => isHolding(pair, one.combo, board))) / weigh(others);
  const often = share > 0 ? `He has it **${percent(share)}** of the time here.` : 'The solver never has it here.';
  return `${pair} is ${heldWords(his, board)} there and ${beats} ${combo}. ${often} `;
}

/** The first of these plays that he can make, and where. Null where he can make none. */
function playAsked(spot: DecisionSpot, wanted: readonly ActionKind[], condition: Condition | null) {
  const place = opponentPlaceFor(spot, wanted, condition);
  const type = wanted.find(one => place && codesOf(place.node.menu, one).length > 0);
  return place && type ? { place, type } : null;
}

type AskedPlay = [spot: DecisionSpot, question: CoachQuestion, wanted: readonly ActionKind[]];

/** All with which he does what is asked, in the size that he has chosen, and which of it are the hands that are named. */
function heldWhen(...[spot, { holdings, condition }, wanted]: AskedPlay) {
  const asked = playAsked(spot, wanted, condition);
  if (!asked) return null;
  const { node } = asked.place;
  const codes = codesDone(spot, asked.place, asked.type);
  const hands = beside(spot.combo, handsThat(node, codes));
  const named = holdings.map(holding => ({
    holding,
    held: hands.filter(one => isHolding(holding, one.combo, node.board)),
  }));
  return { ...asked, codes, hands, named };
}

/** "How many combos of AQ call?" Null where he can't do so. */
function countedOf(...asked: AskedPlay): string | null {
  const [spot] = asked;
  const play = heldWhen(...asked);
  if (!play) return null;
  const { place, type, named } = play;
  const range = beside(spot.combo, reachOf(place.node, place.node.actor));
  const counts = named.map(
    ({ holding, held }) => `**${weigh(held) > 0 ? combosWords(held, range) : 'no combo'}** of ${holding}`,
  );
  return `${begin(place, spot)} ${doesWith(type)} ${allOf(counts)}.`;
}

/** "What does he raise with?" "How many of those are draws?" Null for a hand that is no kind. */
function partOfPlay(...asked: AskedPlay): string | null {
  const [, { holdings }] = asked;
  const play = holdings.every(isKind) ? heldWhen(...asked) : null;
  if (!play || weigh(play.hands) < PRACTICALLY_NEVER) return null;
  const all = weigh(play.hands);
  const shares = play.named.map(
    ({ holding, held }) => `**${percent(weigh(held) / all)}** is ${holding}${handsWords(held, all)}`,
  );
  const sized = inOneSize(play.codes);
  return `Of all ${sized ? `with which he ${sized}` : `that he ${doesWith(play.type)}`}, ${allOf(shares)}.`;
}

/** "Does he call with two pair or a set?" Null where he can't do so. */
function ofEachWords(
  spot: DecisionSpot,
  { holdings, condition }: CoachQuestion,
  wanted: readonly ActionKind[],
): string | null {
  const asked = playAsked(spot, wanted, condition);
  if (!asked) return null;
  const { place, type } = asked;
  const told = holdings.map((holding, at) => {
    const share = shareOfType(mixOfHolding(place.node, holding) ?? [], type);
    return share === null
      ? `never has ${holding}`
      : `${at === 0 ? `${inThirdPerson(type)} ` : ''}**${percent(share)}** of the time with ${holding}`;
  });
  return `He ${allOf(told)}.`;
}

/** "What beats me on that board?" Where the solver's opponent has hardly anything better, the cards tell what somebody else may have. */
export function possiblyBetter(
  { combo, node: { board } }: DecisionSpot,
  others: readonly WeighedHand[],
  besides: readonly Holding[] = [],
): string | null {
  const differenceOf = comparedWith(combo, board);
  const better = withoutHands(others, besides, board).filter(one => differenceOf(one.combo) > 0);
  if (weigh(better) / weigh(others) > HARDLY_ANY) return null;
  const held = new Set(better.map(one => handClassOfCombo(one.combo)));
  const all = handGridNames
    .filter(name => !held.has(name))
    .flatMap(name => liveCombosOfClass(name, [...cardsOf(combo), ...board]))
    .filter(one => differenceOf(one) > 0)
    .map(one => ({ combo: one, weight: 1 }));
  const kinds = kindsOf(withoutHands(all, besides, board), one => madeWords(one.combo, board)).slice(0, MOST_KINDS);
  const told = kinds.map(({ name, some }) => `${name} like ${allOf(mostPlayedClasses(some))}`);
  return told.length > 0
    ? `By the cards alone ${allOf(told)} would beat it, too, but the solver plays these otherwise.`
    : null;
}
const HARDLY_ANY = 0.05;

/** "Which hands beat me, only KK and 88?" Null where these beat nothing. */
function onlyTheseWords(
  { combo, node, opponent }: DecisionSpot,
  holdings: readonly Holding[],
  others: readonly WeighedHand[],
): string | null {
  const differenceOf = comparedWith(combo, node.board);
  const better = others.filter(one => one.weight > 0 && differenceOf(one.combo) > 0);
  const isHeld = (some: readonly WeighedHand[]) => (holding: Holding) =>
    some.some(one => isHolding(holding, one.combo, node.board));
  const isBetter = (holding: Holding) =>
    beside(
      combo,
      combosOf(holding, node).map(one => ({ combo: one })),
    ).some(one => differenceOf(one.combo) > 0);
  // "Only the jacks?" Two of them may beat what a single one doesn't.
  const named = holdings.map(one => (!isHeld(better)(one) && isBetter(asPocketPair(one)) ? asPocketPair(one) : one));
  const beating = named.filter(isHeld(better));
  const possible = named.filter(holding => !isHeld(others)(holding) && isBetter(holding));
  const missing = named.filter(holding => !isHeld(others)(holding) && !isBetter(holding));
  const rest = better.filter(one => !beating.some(holding => isHolding(holding, one.combo, node.board)));
  const isAll = weigh(rest) / weigh(others) < PRACTICALLY_NEVER;
  const told = [
    beating.length > 0 && `**${isAll ? 'Only' : 'Not only'} ${allOf(beating)}.**`,
    possible.length > 0 &&
      `**${allOf(possible)} would beat it${beating.length > 0 ? ', too' : ''}**, but the solver never has that here.`,
    missing.length > 0 && `${opponent} never has ${missing.join(' or ')} here.`,
  ].filter(Boolean);
  return told.join(' ') || null;
}

/** " (K9o 14%, 77 8%)": the most frequent hands of a kind, each with its share of all. */
function handsWords(held: readonly WeighedHand[], total: number): string {
  const classes = kindsOf(held, ({ combo }) => handClassOfCombo(combo)).filter(
    ({ weight }) => weight / total >= PRACTICALLY_NEVER,
  );
  const told = classes.slice(0, MOST_HANDS).map(({ name, weight }) => `${name} ${percent(weight / total)}`);
  return told.length > 0 ? ` (${told.join(', ')})` : '';
}
const MOST_HANDS = 5;
const SOMETIMES = 0.03;

/** "Is that enough?" Null where he doesn't answer the player's own bet. */
function neededWords(
  { node, decision }: DecisionSpot,
  place: OpponentPlace,
  condition: Condition | null,
): string | null {
  const addedBb = chipsToBb(place.node.pot - node.pot);
  if (!place.cause || addedBb <= 0) return null;
  const size = condition?.by === 'player' ? condition.size : null;
  const { potOdds } = decision.input;
  const potBb = potOdds.potBB;
  // Of a raise only what it adds is risked.
  const ownBb = potOdds.isFacingBet ? (potOdds.raiseToBB ?? potOdds.betAmountBB) - potOdds.betAmountBB : 0;
  // What the solve has only nearly has a price of its own.
  const askedBb = !size || 'than' in size ? addedBb : 'bb' in size ? size.bb - ownBb : size.potShare * potBb;
  const ofDraw = node.board.length < 5 ? ', and a draw less often' : '';
  return `A bluff of ${inBb(askedBb)} must work ${percent(askedBb / (askedBb + potBb))} of the time${ofDraw}.`;
}

/** "What folds is mostly king high and third pair." */
function aboveAll({ combo }: DecisionSpot, { node }: OpponentPlace, actions: readonly ActionKind[]): string | null {
  const [type] = actions.filter(one => codesOf(node.menu, one).length > 0);
  const hands = type ? beside(combo, handsThat(node, codesOf(node.menu, type))) : [];
  if (weigh(hands) < PRACTICALLY_NEVER) return null;
  const kinds = kindsOf(hands, one => madeWords(one.combo, node.board)).slice(0, MOST_NAMED);
  return `What ${inThirdPerson(type!)} is mostly ${allOf(kinds.map(({ name }) => name))}.`;
}

/** "Will he fold if I bet?" can hang on how much. */
function inOtherSizes(
  place: OpponentPlace,
  { node, nodeAfter, decision: { row } }: DecisionSpot,
  [action]: readonly ActionKind[],
  holdings: readonly Holding[],
  condition: Condition | null,
): string | null {
  // "If I bet only 20, how many more call?" is measured by the bet that he made.
  const own = condition?.by === 'player' && condition.size ? row.playedActionId : undefined;
  const answered = node.menu.filter(isSizedAggression).map(code => ({ code, next: nodeAfter(code, node) }));
  const isAnySize = answered.some(({ next }) => next?.node_index === place.node.node_index);
  const [holding, ...more] = holdings;
  const isOfAnswer = (action === 'fold' || action === 'call') && condition?.action !== 'all-in' && answered.length > 1;
  if (isOfAnswer && isAnySize && holding && more.length === 0 && !isKind(holding) && !condition?.size) {
    // "How big must I bet for KT to fold?", "How much would T9 have called?"
    const folding = answered
      .toSorted((a, b) => actionSizeOf(a.code) - actionSizeOf(b.code))
      .map(({ code, next }) => ({
        code,
        share: (next && shareOfType(mixOfHolding(next, holding) ?? [], 'fold')) ?? 0,
      }));
    const first = folding.find(({ share }) => share > 0.5);
    if (!first) return 'No size that the solve has here makes him fold it most of the time.';
    const isLargest = first === folding.at(-1);
    return `He mostly folds it to **${nounWords(codeWords(first.code))}**${isLargest ? '' : ' or more'}.`;
  }
  const isOfHand = holding && (action !== 'fold' || condition?.action === 'all-in');
  if (!action || more.length > 0 || !isAnySize || (!own && (isOfHand || condition?.size))) return null;
  const mixAt = (at: StreetNode) => (holding ? mixOfHolding(at, holding) : mixOf(at)) ?? [];
  const others = answered.flatMap(({ code, next }) => {
    if (own && code !== own) return [];
    const share = next && next.node_index !== place.node.node_index ? shareOfType(mixAt(next), action) : null;
    return share === null ? [] : { name: nounWords(codeWords(code)), share: `**${percent(share)}**` };
  });
  if (own) return others.map(({ name, share }) => `After ${name}, as you played it, that is ${share}.`).join('');
  return others.length > 0
    ? `He ${inThirdPerson(action)} ${others.map(({ name, share }) => `after ${name} ${share}`).join(', and ')}.`
    : null;
}

/** He "calls" some of his range, and "goes all-in with" it. */
const doesWith = (action: ActionKind) => `${inThirdPerson(action)}${action === 'all-in' ? ' with' : ''}`;

export const handsThat = (node: StreetNode, codes: readonly string[]) =>
  Object.values(node.combos)
    .flat()
    .map(({ combo, input_weight, frequencies }) => ({
      combo,
      weight: input_weight * sumOf(codes, code => frequencies[node.menu.indexOf(code)]!),
    }));

/** "Which hands does he make this bet with?" Where he has done so, it has a size. */
function codesDone({ before }: DecisionSpot, { node, cause }: OpponentPlace, type: ActionKind): readonly string[] {
  const codes = codesOf(node.menu, type);
  return cause === null && before && codes.includes(before.code) ? [before.code] : codes;
}

/** "bets 4.1bb": what he has bet is one size of several, and said so. Null for any other play. */
const inOneSize = ([code, ...others]: readonly string[]): string | null =>
  code && others.length === 0 && isSizedAggression(code) ? thirdPerson(code) : null;

const MOST_KINDS = 4;
const MOST_NAMED = 3;

const MOST_BLUFFS = 5;

const begin = ({ cause }: OpponentPlace, { opponent }: DecisionSpot) =>
  cause ? `${cause}, ${opponent}` : `Here ${opponent}`;

export function nothingToDecide(
  { opponent, decision, node }: DecisionSpot,
  [action]: readonly ActionKind[],
  condition: Condition | null,
): string {
  const own = condition?.by === 'player' && codesMeant(node.menu, condition.action).length === 0 && condition.action;
  const reason = own
    ? `The solve has no ${own} of yours here, so it can't tell what ${opponent} does then.`
    : `${opponent} has no ${action ?? 'decision'} to choose around this decision on this street, so the solve can't tell.`;
  return withExamples(reason, decision);
}
