import { actionKindOf, isSizedAggression } from '../../poker/actionCodes';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import type { StreetNode } from '../../solver/street';
import { allOf, eitherOf } from '../../words/forms';
import { handArchetypeOf, isDrawArchetype } from '../archetype';
import { inBb } from '../commentRules';
import { heldWords } from '../holdingWords';
import { reachOf } from '../nodePolicy';
import { NO_GRADE_REASONS } from '../noGrade';
import { type OpenCall, wantedWords } from '../price/openCall';
import { neededEquity } from '../price/potOdds';
import { answerByPrice, openCallAt, rangeBefore, solvedBettors, strongHandsOf } from '../price/priceAnswer';
import { isRareLine } from '../rareLine';
import { theSeat } from '../seatLabels';
import { comparedWith } from '../strengths';
import { strongestOf } from '../strongest';
import { blockersOfRareBet } from './blockerAnswers';
import { drawPriceWords, outsWords } from './cards/outs';
import type { DecisionSpot } from './decisionSpot';
import { withExamples } from './examples';
import {
  beside,
  combosWords,
  kindsOf,
  listKinds,
  madeWords,
  mostPlayedClasses,
  partsWords,
  type WeighedHand,
  weigh,
  withoutHands,
} from './makeUp';
import { PRACTICALLY_NEVER, percent, resultWords } from './mix';
import { OPPONENT_ANSWERS, possiblyBetter, unpairedWords } from './opponent/opponentAnswers';
import type { CoachQuestion } from './question/coachQuestion';
import { type Holding, isHolding } from './question/holdings';
import { RANGE_ANSWERS } from './rangeAnswers';
import { combosOf } from './strangeHand';

const RARELY_PLAYED = 'The solver practically never plays so, and this is what he can have had before it.';

export const onlyForOwnHand = ({ decision }: DecisionSpot, holdings: readonly Holding[]) =>
  withExamples(`I can't answer that for ${holdings.join(' or ')}, only for your own hand.`, decision);

export const inAnswer = (allIn: ReturnType<typeof answerByPrice>) =>
  allIn && `**${allIn.headline}.** ${allIn.sentence}`;

/** "What beats me?", "Which hands does he jam?", where the solver would never have done so. Null for any other question. */
export function handsOfBettor(spot: DecisionSpot, question: CoachQuestion): string | null {
  const { subject, actions, isAboutOpponent } = question;
  const done = spot.before && actionKindOf(spot.before.code);
  // "What hands does he bet like that?" A raise is a bet, too.
  const isHisPlay =
    actions.length === 0 ||
    (done !== null && (actions.includes(done) || (isSizedAggression(done) && actions.every(isSizedAggression))));
  const isOfBet =
    subject === 'opponentRange' ||
    (subject === 'standing' && isHisPlay) ||
    (isAboutOpponent && isHisPlay && (subject === 'valueBets' || subject === 'replyHands'));
  // "What does he raise all-in there that I beat?"
  const all = subject === 'standing' && actions.length > 0 ? OPPONENT_ANSWERS.standing(spot, question) : null;
  const strong = isOfBet
    ? [strongWords(spot, question), cameWith(spot, question), all].filter(Boolean).join('\n\n')
    : null;
  if (strong || (subject !== 'standing' && subject !== 'bluffs') || actions.length > 0) return strong;
  if (subject === 'bluffs') return possibleBluffs(spot) ?? withExamples(NO_GRADE_REASONS.rare, spot.decision);
  const before = beforeRarePlay(spot);
  return before
    ? `${RARELY_PLAYED} ${OPPONENT_ANSWERS.standing(before, question)}`
    : withExamples(NO_GRADE_REASONS.rare, spot.decision);
}

/** What follows from the cards, whoever plays how. */
export function answerByCards(spot: DecisionSpot, question: CoachQuestion): string | null {
  const { subject, card, holdings } = question;
  const { combo, node } = spot;
  if (subject === 'nextCards' && !card && node.board.length < 5) return outsWords(combo, node.board, holdings);
  if (subject === 'blockers') return blockersOfRareBet(spot);
  const before = subject === 'opponentRange' && beforeRarePlay(spot);
  return before ? `${RARELY_PLAYED} ${RANGE_ANSWERS.opponentRange(before, question)}` : null;
}

/** What to do by the price of the bet and by what he came with. Null without a bet. */
export function playByPrice(spot: DecisionSpot, question: CoachQuestion, isOfOther: boolean): string | null {
  const { subject, holdings, actions } = question;
  const { combo, node, decision } = spot;
  const { input } = decision;
  // How he bets is known, though he doesn't reckon with this hand.
  if (decision.noGrade === 'hand' && !isOfOther) return callByEquity(spot, question);
  // "Would I still call with A9, or JJ?" One of its combos stands for each.
  const others = isOfOther ? holdings.flatMap(one => combosOf(one, node).slice(0, 1)) : [];
  const ofOthers = others.flatMap(other => inAnswer(answerByPrice(node, other, input)) ?? []);
  if (ofOthers.length > 0) return [...ofOthers, besideOwn(spot, others)].filter(Boolean).join('\n\n');
  const byPrice = inAnswer(answerByPrice(node, combo, input));
  if (!byPrice) {
    if (isOfOther) return others.map(other => callByEquity({ ...spot, combo: other })).join('\n\n') || null;
    // A draw has its price whatever he holds.
    const isOfCall = subject === 'callWorth' || subject === 'choice';
    const ofDraw = isOfCall && drawPriceWords(combo, node.board, input.potOdds, input.stack_bb);
    return ofDraw || callByEquity(spot, question);
  }
  if (isOfOther) return onlyForOwnHand(spot, holdings);
  const amounts = subject === 'callWorth' && callAmounts(spot);
  if (amounts) return amounts;
  if (subject === 'equity') return `You have ${heldWords(combo, node.board)}. ${byPrice}`;
  const isRaiseMissed = actions.some(isSizedAggression) && !/\braise\b/i.test(byPrice);
  const isOfSize = (subject === 'sizing' || question.size !== null) && node.board.length === 5;
  if (isOfSize && isRaiseMissed)
    return `**Don't raise, in any size.** Mostly better hands go on against it. ${byPrice}`;
  const ofRaise = isOfSize && smallerRaise(decision);
  if (ofRaise) return `${ofRaise}\n\n${byPrice}`;
  if (!isRaiseMissed) return byPrice;
  return node.board.length === 5
    ? `A raise is worse than a call: mostly better hands go on against it. ${byPrice}`
    : `${byPrice} What a raise wins, the solve can't tell here.`;
}

/** "Did I raise too much? He folded." Where no solve knows his answer, a sum says how often he must call a smaller one. Null without a raise. */
function smallerRaise({ action, input: { potOdds } }: DecisionSpot['decision']): string | null {
  if (action.type !== 'raise' || !action.amountBB || !potOdds.isFacingBet) return null;
  const facedBb = potOdds.raiseToBB ?? potOdds.betAmountBB;
  const moreBb = action.amountBB - facedBb;
  // Nobody can raise by less than the bet.
  if (moreBb < 2 * facedBb) return null;
  const lesserBb = facedBb + moreBb / 2;
  return `**Your raise to ${inBb(action.amountBB)} was too big only if he calls one to ${inBb(lesserBb)} twice as often.** It asked for ${inBb(moreBb)} more, and the smaller one asks for half of that. How often he calls either no solve can tell here.`;
}

/** "Would AA be a call there, or the same fold?" */
function besideOwn({ node, combo, decision: { input } }: DecisionSpot, others: readonly string[]): string | null {
  const [own, ...theirs] = [combo, ...others].map(one => answerByPrice(node, one, input)?.best);
  if (!own || others.includes(combo)) return null;
  return `With ${combo} it is ${theirs.every(play => play === own) ? 'the same' : `a ${own}`}.`;
}

/** "How wide can I call?" Kind by kind, as it is told of the player's own hand. Null where the price alone doesn't tell. */
export function rangeByPrice(
  { node, decision: { input } }: DecisionSpot,
  holdings: readonly Holding[] = [],
): string | null {
  // "What's the weakest king that I can call with?"
  const isAsked = ({ combo }: WeighedHand) =>
    holdings.length === 0 || holdings.some(one => isHolding(one, combo, node.board));
  const nameOf = ({ combo }: WeighedHand) => {
    const archetype = handArchetypeOf(combo, node.board);
    return isDrawArchetype(archetype)
      ? 'draws'
      : archetype.madeTier === 'HighCard'
        ? 'hands with nothing'
        : madeWords(combo, node.board);
  };
  const told = kindsOf(reachOf(node, node.actor).filter(isAsked), nameOf).flatMap(({ name, some }) => {
    const answers = SAMPLES.map(place => bestByPrice(node, some[Math.floor(place * some.length)]!.combo, input));
    if (answers.includes(undefined)) return [];
    const plays = new Set(answers.map(answer => answer!.replace('?', '')));
    const isSure = answers.every(answer => answer === answers[0]);
    return { name, answer: isSure ? answers[0]! : plays.size === 1 ? `${[...plays][0]}?` : 'open' };
  });
  if (told.length === 0) return null;
  const lines = Object.entries(BY_PRICE).flatMap(([answer, words]) => {
    const names = told.filter(one => one.answer === answer).map(({ name }) => name);
    return names.length > 0 ? `- ${words}: ${names.join(', ')}` : [];
  });
  return `What people make such a bet with no solve can tell. ${neededEquity(input.potOdds)}\n\n${lines.join('\n')}`;
}

/** As it is told of one hand. Undefined where the price alone doesn't tell. */
function bestByPrice(...asked: Parameters<typeof answerByPrice>): keyof typeof BY_PRICE | undefined {
  const answer = answerByPrice(...asked);
  if (!answer) return undefined;
  const { open, best } = answer;
  if (open) return open.lean ? `${open.lean}?` : 'open';
  return best === null ? 'open' : best === 'fold' ? 'fold' : 'call';
}

/** Where in a kind of hands some are looked at. */
const SAMPLES = [0, 0.4, 0.8];
const BY_PRICE = {
  call: 'Call',
  'call?': 'Rather call',
  open: 'It depends on how much he bluffs',
  'fold?': 'Rather fold',
  fold: 'Fold',
};

/** Where a call depends on how much he bluffs. Null for any other. */
function openCall({ node, combo, decision: { input } }: DecisionSpot): OpenCall | null {
  if (!input.potOdds.isFacingBet) return null;
  const priced = answerByPrice(node, combo, input);
  return priced ? priced.open : openCallAt(node, combo, input.potOdds);
}

export function bluffsWanted(spot: DecisionSpot): string | null {
  const open = openCall(spot);
  return open && wantedWords(open);
}

/** "What does the call cost me on average?" Where it depends on how much he bluffs, that is two amounts. */
export function callAmounts(spot: DecisionSpot): string | null {
  const found = openCall(spot);
  return found && `**${COSTS[found.lean ?? 'close']}.** ${callResults(spot)} ${wantedWords(found)} ${found.reason}`;
}

/** "If he never bluffs, the call loses 14bb on average." Null where the price decides. */
export function callResults(spot: DecisionSpot): string | null {
  const found = openCall(spot);
  if (!found) return null;
  const { potBB, betAmountBB } = spot.decision.input.potOdds;
  const { strong, beaten, share } = found;
  const bluffs = share < 0.4 ? 0.5 : 1;
  const resultAt = (part: number) =>
    resultWords({
      evBb: (strong * (1 - part) + beaten * part) * (potBB + betAmountBB) - betAmountBB,
      isRough: false,
    });
  const later = spot.node.board.length < 5 && spot.decision.input.stack_bb > 0 ? ', before any later bets' : '';
  return `If he never bluffs, the call **${resultAt(0)}** on average. If ${bluffs === 1 ? 'all' : 'half'} of his bets are bluffs, it **${resultAt(bluffs)}**${later}.`;
}
const COSTS = {
  call: 'It hangs on how often he bluffs, and is rather a call',
  fold: 'It hangs on how often he bluffs, and is rather a fold',
  close: 'It hangs on how often he bluffs, and is close',
};

/** "Where does that 20% come from?" */
export function bluffsSum(spot: DecisionSpot): string | null {
  const found = openCall(spot);
  if (!found) return null;
  const { strong, beaten, share } = found;
  const against = spot.node.board.length < 5 ? percent(beaten) : 'always';
  return `Against strong hands a call still wins ${percent(strong)} of the time, and against such a bluff ${against}. With ${percent(share)} of bluffs among his bets the two make the ${percent(spot.decision.input.potOdds.requiredEquity)} that it needs.`;
}

type AgainstBet = { words: string; range: WeighedHand[]; equity: number };

/**
 * What the player's hand has against a bet before the river. What he bets with is known where the solver does so at times: otherwise it
 * lies between all that he came with and strong hands alone. Null without a bet.
 */
export function equitiesAgainstBet({ combo, node, opponent, decision }: DecisionSpot): AgainstBet[] | null {
  const { potOdds } = decision.input;
  if (!potOdds.isFacingBet) return null;
  const his = otherSide(node.actor);
  const seat = theSeat(opponent);
  const bettors = decision.noGrade === 'hand' ? reachOf(node, his) : solvedBettors(node);
  const bets = potOdds.isFacingRaise ? 'raises' : 'bets';
  const against =
    bettors.length > 0
      ? [{ range: bettors, words: `the hands with which ${seat} ${bets} here` }]
      : [
          { range: rangeBefore(node, his), words: `all hands with which ${seat} came here` },
          { range: strongHandsOf(node, combo, potOdds), words: 'strong hands alone' },
        ];
  const told = against.flatMap(({ words, range }) => {
    const equity = comboEquityVsRange(combo, range, node.board)?.equity;
    return equity === undefined ? [] : { words, range, equity };
  });
  return told.length === against.length ? told : null;
}

/** What one wants beyond the price while more can be bet. */
const FOR_LATER = 0.1;

const LEANS = { call: '**Rather call.**', fold: '**Rather fold.**', close: "**It's close.**" };

/** Null without a bet. `question` is one about the player's own hand: whether his play was right, or a raise would be better. */
function callByEquity(spot: DecisionSpot, question?: CoachQuestion): string | null {
  const { combo, node, decision } = spot;
  const { potOdds, stack_bb: leftBb } = decision.input;
  const against = equitiesAgainstBet(spot);
  if (!potOdds.isFacingBet || !against) return null;
  const isLast = node.board.length === 5 || leftBb === 0;
  const needed = potOdds.requiredEquity;
  const open = against.length > 1 ? openCall(spot) : null;
  const sure = against.every(({ equity }) => equity >= needed + (isLast ? 0 : FOR_LATER))
    ? 'call'
    : against.every(({ equity }) => equity < needed)
      ? 'fold'
      : null;
  const advice = sure
    ? SURE[sure === 'fold' && !isLast ? 'foldForNow' : sure]
    : against.length > 1
      ? LEANS[open?.lean ?? 'close']
      : "**It's close**, since more can be bet later.";
  const raise = question?.actions.some(isSizedAggression) && leftBb > 0 ? raiseByEquity(combo, node, against) : null;
  const lead =
    (question?.isPast && ownPlayWords(decision.row.played, sure, advice)) ||
    (raise && sure === 'call' ? raise.lead : advice);
  const reason =
    decision.noGrade === 'hand'
      ? `The solver hardly ever gets here with ${combo}, and its opponent doesn't reckon with it`
      : against.length === 1
        ? 'The solver has learned too little of what follows here'
        : 'The solver practically never sees this bet';
  const told = against.map(({ words, equity }) => `**${percent(equity)}** against ${words}`);
  return [
    `${lead} ${reason}, so the price has to tell. ${neededEquity(potOdds)} ${combo} has ${allOf(told)}.`,
    open && !sure && `${wantedWords(open)} ${open.reason}`,
    raise?.reason,
  ]
    .filter(Boolean)
    .join(' ');
}
const SURE = { call: '**Call.**', fold: '**Fold.**', foldForNow: '**Fold**, unless later bets can pay for it.' };

/** "Please tell me that my fold was right." Null where another play was better. */
function ownPlayWords(played: string, sure: 'call' | 'fold' | null, advice: string): string | null {
  if (played !== 'call' && played !== 'fold') return null;
  if (sure) return sure === played ? `**Your ${played} was right.**` : null;
  const isOther = advice === LEANS[played === 'call' ? 'fold' : 'call'];
  return isOther ? null : `**Your ${played} was fine.** ${advice.replaceAll('**', '')}`;
}

/** "Can I reraise, to protect it?" Who raises is called by the better half of the hands that have bet. */
function raiseByEquity(combo: string, node: StreetNode, against: readonly AgainstBet[]) {
  const bettors = beside(combo, against.at(-1)!.range);
  const callers = strongestOf(bettors, rangeBefore(node, node.actor), node.board, 0.5);
  const equity = comboEquityVsRange(combo, callers, node.board)?.equity;
  if (equity === undefined) return null;
  const figure = `against the better half of these hands, which would pay a raise, ${combo} has ${percent(equity)}`;
  return equity >= 0.5
    ? { lead: '**Call or raise.**', reason: `A raise is as good: even ${figure}.` }
    : { lead: "**Call, and don't raise.**", reason: `A raise is worse: ${figure}.` };
}

/** The same decision against all hands with which the opponent came to a play that the solver never makes. */
function beforeRarePlay(spot: DecisionSpot): DecisionSpot | null {
  const { before, node } = spot;
  if (!before || before.node.actor === node.actor || isRareLine(before.node)) return null;
  const side = `range_${before.node.actor}` as const;
  return { ...spot, node: { ...node, [side]: before.node[side] } };
}

/** "Does he have enough bluffs there?" How many he could have. Null without a bet. */
function possibleBluffs(spot: DecisionSpot): string | null {
  const unpaired = spot.decision.input.potOdds.isFacingBet && unpairedWords(spot);
  if (!unpaired) return null;
  const open = openCall(spot);
  return [
    `The solver practically never bets so, and can't tell how many of these bets are bluffs. ${unpaired}`,
    open && `${wantedWords(open)} ${open.reason}`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** "What does he get to the river with?" */
function cameWith(spot: DecisionSpot, { subject, holdings }: CoachQuestion): string | null {
  const { before, opponent, combo, node } = spot;
  if (subject !== 'opponentRange' || holdings.length > 0 || !before) return null;
  const hands = beside(combo, rangeBefore(node, otherSide(node.actor)));
  if (hands.length === 0) return null;
  return `Of all hands with which ${opponent} came here, ${partsWords(hands, node.board)}.`;
}

/** "Which of his hands do I beat?" Where that is none of the strong ones, it takes a bluff. Empty where he came with nothing worse. */
function beatenWords({ node, combo, opponent }: DecisionSpot, came: readonly WeighedHand[]): string {
  const differenceOf = comparedWith(combo, node.board);
  const worse = came.filter(one => differenceOf(one.combo) < 0);
  if (worse.length === 0) return '';
  const kinds = kindsOf(worse, one => madeWords(one.combo, node.board)).slice(0, MOST_BEATEN);
  const told = kinds.map(({ name, some }) => `${name} like ${mostPlayedClasses(some)[0]}`);
  return `You beat him only where he bets something weaker. **${percent(weigh(worse) / weigh(came))}** of the hands with which ${opponent} came here are worse than ${combo}, above all ${allOf(told)}.`;
}
const MOST_BEATEN = 4;

/** What somebody has who makes such a bet after the flop, though the solver never would. Null where he has not bet. */
function strongWords(spot: DecisionSpot, { subject, holdings, besides, actions }: CoachQuestion): string | null {
  const { decision, node, combo, opponent } = spot;
  const { potOdds } = decision.input;
  if (!potOdds.isFacingBet) return null;
  const hands = strongHandsOf(node, combo, potOdds);
  const shareOf = (fits: (hand: WeighedHand) => boolean) => percent(weigh(hands.filter(fits)) / weigh(hands));
  const differenceOf = comparedWith(combo, node.board);
  const better = shareOf(one => differenceOf(one.combo) > 0);
  const all = `The solver practically never plays so. Without a bluff ${opponent} does it with strong hands alone, of which`;
  const came = beside(combo, rangeBefore(node, otherSide(node.actor)));
  if (holdings.length > 0) {
    const isHeld = (one: Holding) => (hand: WeighedHand) => isHolding(one, hand.combo, node.board);
    const strong = holdings.filter(one => hands.some(isHeld(one)));
    // "How many nines has he there, and how many bluffs?" What he does with the weak ones nobody knows, but how many he can have.
    const counts = holdings.flatMap(one => {
      const held = came.filter(isHeld(one));
      return held.length === 0 || (holdings.length === 1 && strong.length === 1)
        ? []
        : `with ${one} in **${combosWords(held, came)}** (${mostPlayedClasses(held).join(', ')})`;
    });
    const weak = holdings.filter(one => !strong.includes(one));
    const shares = [
      ...strong.map(one => `**${shareOf(isHeld(one))}** is ${one}`),
      ...(weak.length > 0
        ? [`none is ${eitherOf(weak.map(one => (one === 'nothing' ? 'a hand with nothing' : one)))}`]
        : []),
    ];
    const told = counts.length > 0 ? `${opponent} came here ${allOf(counts)}.` : '';
    // "What missed draws can he have?" How many of them he bets nobody can tell, but how many bluffs a call needs.
    const open = strong.length === 0 && told ? openCall(spot) : null;
    if (open)
      return `${told} The solver practically never plays so, and can't tell how often he bluffs with these. ${wantedWords(open).replace(/^It/, 'A call')}`;
    return [`${all} ${allOf(shares)}.`, told].filter(Boolean).join(' ');
  }
  // "What does he go all-in with besides a nine?"
  const others = withoutHands(hands, besides, node.board);
  if (others.length < hands.length) {
    const share = weigh(others) / weigh(hands);
    return share < PRACTICALLY_NEVER
      ? [`${all} none is without ${eitherOf(besides)}.`, possiblyBetter(spot, hands, besides)].filter(Boolean).join(' ')
      : [`${all} **${percent(share)}** is without ${eitherOf(besides)}:`, '', ...listKinds(others, node.board)].join(
          '\n',
        );
  }
  // "What beats me?"
  const listed = subject === 'standing' ? hands.filter(one => differenceOf(one.combo) > 0) : hands;
  const worse = subject === 'standing' ? hands.filter(one => differenceOf(one.combo) < 0) : [];
  const beaten =
    worse.length > 0
      ? `**${shareOf(one => differenceOf(one.combo) < 0)}** is worse, like ${allOf(mostPlayedClasses(worse))}.`
      : subject === 'standing' && actions.length === 0
        ? beatenWords(spot, came)
        : '';
  return listed.length === 0
    ? [`${all} none beats ${combo}.`, beaten].filter(Boolean).join(' ')
    : [
        `${all} **${better}** beats ${combo}:`,
        '',
        ...listKinds(listed, node.board),
        ...(beaten ? ['', beaten] : []),
      ].join('\n');
}
