import { roundTo } from '../../../figures/rounding';
import { type ActionKind, actionKindOf, inThirdPerson, isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { swapComboCards } from '../../../poker/startingHands';
import type { StreetArtifact, StreetNode } from '../../../solver/street';
import { allOf, capitalized } from '../../../words/forms';
import { ADVISED_FROM } from '../../bestPlay';
import { inBb } from '../../commentRules';
import { leastLossBb } from '../../grading';
import { OWN_CHOICE_FROM } from '../../knownValues';
import { reachOf } from '../../nodePolicy';
import { codeWords, infinitiveWords, nounWords } from '../../playWords';
import { isDear } from '../../price/priceAnswer';
import { answerFromSolve } from '../answers';
import { overtakenWords } from '../cards/nextCards';
import { type AskedDecision, type DecisionSpot, decisionSpotOf } from '../decisionSpot';
import { mixOf, mixOfCombo, mixWords, mostPlayed, type Play, percent, resultWords, shareOfType } from '../mix';
import { nameOf, spotIf, thirdPerson } from '../otherLines';
import { laterWords, reasonWords } from '../playAnswers';
import type { CoachQuestion, Condition } from '../question/coachQuestion';
import { isRareSpot } from '../rareSpot';
import type { NextStreetAsked } from './nextStreetAsked';
import type { NextStreetPlan, PlannedCard } from './nextStreetPlan';

/** One way in which the next street may go, up to the player's decision: "BTN bets 8bb". Null where he acts first. */
type Way = { when: string | null; spot: DecisionSpot };

/** What to do on the next street, by the solves of its cards. */
export function answerNextStreet(
  solved: readonly { planned: PlannedCard; artifact: StreetArtifact }[],
  { line, lead, caution }: Pick<NextStreetPlan, 'line' | 'lead' | 'caution'>,
  heroCards: readonly string[],
  decision: AskedDecision,
  asked: NextStreetAsked,
): string {
  const [first, ...others] = solved.map(({ planned, artifact }) => ({
    words: planned.words,
    card: planned.card,
    ...onCard(firstSpot(artifact, heroCards, decision, planned.card), asked),
  }));
  const isCheckBefore = asked.faced?.action === 'check' && decision.ref!.heroSeat === 'oop';
  // Where the play hangs on no card, it is told once.
  const same = others.filter(({ plays }) => plays === first!.plays);
  const isOfAll = same.length > 0 && same.length === others.length && !asked.card;
  const alike = isOfAll
    ? ' Play the same on most other cards.'
    : same.length > 0
      ? ` Play the same on ${same.map(({ words }) => words).join(', and ')}.`
      : '';
  const told = [first!, ...others.filter(one => !same.includes(one))].map(
    ({ words, text }, place) => `**On ${words}${text}${place === 0 ? alike : ''}`,
  );
  const notes = [isCheckBefore && 'You act first then.', caution].filter(Boolean).join(' ');
  return [
    others.length > 0 && whichWords([first!, ...others], asked),
    lead,
    `${capitalized(line)}:${told.length === 1 ? ` ${told[0]}` : ''}`,
    told.length > 1 && told.map(text => `- ${text}`).join('\n'),
    notes,
  ]
    .filter(Boolean)
    .join('\n\n');
}

/** "Which turns do I give up on?" Of those that are solved, the ones on which he mostly does so. */
function whichWords(
  solved: readonly (CardAnswer & { card: string })[],
  { question: { subject, actions }, faced }: NextStreetAsked,
): string | null {
  const isFacingBet = faced !== null && isSizedAggression(faced.action);
  const asked = actions[0] ?? (isFacingBet ? 'call' : undefined);
  // Who acts first checks nearly always, and that says nothing of the card.
  if (subject !== 'nextCards' || !asked || asked === 'check' || solved.some(({ type }) => type === null)) return null;
  const isAsked = ({ type }: CardAnswer) =>
    type === asked || (asked !== 'all-in' && isSizedAggression(asked) && isSizedAggression(type!));
  const cards = solved.filter(isAsked).map(({ card }) => card);
  const deed = asked === 'all-in' ? 'go all-in' : asked;
  if (cards.length === 0) return `**On none** of the ${solved.length} cards that I have solved do you mostly ${deed}.`;
  return cards.length === solved.length
    ? `**On nearly all.** You mostly ${deed} on each of the ${solved.length} cards that I have solved, even on one of the worst, the ${solved.at(-1)!.card}.`
    : `Of the ${solved.length} cards that I have solved, you mostly ${deed} **on the ${allOf(cards)}**.`;
}

/** `text` goes on behind the card, which is bold. Where `plays` are alike, so is what to do. `type` is the player's first play. */
type CardAnswer = { plays: string; text: string; type: ActionKind | null };

function onCard(first: DecisionSpot, { question, faced, card }: NextStreetAsked): CardAnswer {
  if (question.subject === 'reply') return hisPlay(first, question);
  if (question.subject === 'bluffs') {
    const { spot } = openWays(first, false).at(-1)!;
    const text = answerFromSolve(spot, { ...question, subject: 'bluffs', condition: null, streets: [] });
    return { plays: text, text: `:** ${text}`, type: null };
  }
  const isBet = faced !== null && isSizedAggression(faced.action);
  const against = isBet ? wayAgainst(first, faced) : null;
  if (isBet && !against) {
    // What the solver never sees is answered by its price, as on any street.
    const text = answerFromSolve(first, { ...question, subject: 'choice', holdings: [], condition: faced });
    return { plays: text, text: `:** ${text}`, type: null };
  }
  const ways = against ? [against] : openWays(first, faced !== null);
  const told = ways.map(({ when, spot }, place) => {
    const mix = mixOfCombo(spot.node, spot.combo)!;
    const best = mostPlayed(mix);
    const play = adviceWords(spot, mix, best, question);
    const isMixed = question.subject === 'frequency' || shareOfType(mix, best.type)! < CLEAR;
    return {
      code: best.code,
      play: place === 0 ? `,${when ? ` if ${when}:` : ''} ${play}.**` : `If ${when}, ${play}.`,
      mixed: isMixed && `${place === 0 ? 'The' : 'Then the'} solver plays ${mixWords(mix)}.`,
    };
  });
  const [{ spot }] = ways as [Way];
  const reason = worthWords(spot, question);
  // "Why smaller there?" Of a certain card it is what he has got there with.
  const isReason =
    question.subject === 'comparison' || (question.subject === 'sizing' && question.size && 'than' in question.size);
  const { node, combo, opponent } = spot;
  const overtaking =
    card && isReason && overtakenWords(combo, opponent, reachOf(node, otherSide(node.actor)), node.board);
  const text = [
    ...told.flatMap(({ play, mixed }) => [play, mixed]),
    overtaking,
    reason || equityWords(spot, against !== null),
  ]
    .filter(Boolean)
    .join(' ');
  return {
    plays: told.map(({ code }) => code).join(' '),
    type: actionKindOf(told[0]!.code),
    text: text.replaceAll(first.combo, swapComboCards(first.combo)),
  };
}

/** "Can't I make it smaller?", "What does it cost me if I call anyway?", "Why?" Null where only the play is asked. */
function worthWords(spot: DecisionSpot, { subject, actions, size }: CoachQuestion): string | null {
  const mix = mixOfCombo(spot.node, spot.combo)!;
  const best = mostPlayed(mix);
  const resultOf = (play: Play) => `${nounWords(codeWords(play.code))} ${resultWords(play)}`;
  const sizes = size || subject === 'sizing' ? mix.filter(({ code }) => isSizedAggression(code)) : [];
  if (sizes.length > 0) return `${capitalized(allOf(sizes.map(resultOf)))}.${reasonWords(spot, mostPlayed(sizes))}`;
  // "How much do I make when the queen comes?"
  if (subject === 'impliedOdds' && best.evBb !== null)
    return `Then you win **${inBb(best.evBb)}** on average, with ${inBb(chipsToBb(spot.node.pot))} in the pot.`;
  if (subject !== 'comparison' && subject !== 'callWorth') return null;
  const other = mix.find(({ type, evBb }) => type !== best.type && actions.includes(type) && evBb !== null);
  return [other && `${capitalized(resultOf(other))}.`, reasonWords(spot, best).trim()].filter(Boolean).join(' ');
}

/** "BTN bets 40% of the time", with all hands that come there. Who acts first is checked to. */
function hisPlay({ before, opponent, nodeAfter }: DecisionSpot, { actions, condition }: CoachQuestion): CardAnswer {
  const mix = mixOf(before?.node ?? nodeAfter('X')!)!;
  // "Does he mostly shove then?" Where the solve has only a smaller bet, that is what he makes.
  const told = actions.map(type => {
    const asked = type === 'all-in' && shareOfType(mix, type) === null ? 'bet' : type;
    return `${inThirdPerson(asked)} ${percent(shareOfType(mix, asked) ?? 0)} of the time`;
  });
  // "Does my check make him bluff more?" where he did bet
  const isInvited =
    condition?.isInstead && actions.join() === 'bet' && (shareOfType(mix, 'check') ?? 0) > 1 - ADVISED_FROM;
  const invited = isInvited ? ' So it is your check that brings out his bets.' : '';
  const text = `, ${opponent} ${allOf([...new Set(told)])}.** All he does then: ${mixWords(mix)}.${invited}`;
  return { plays: text, text, type: null };
}

/** "call", "check or bet 8bb, which is as good", "you bet 30% of the time" */
function adviceWords(
  spot: DecisionSpot,
  mix: readonly Play[],
  best: Play,
  { subject, actions: [asked] }: CoachQuestion,
): string {
  const { node } = spot;
  const share = subject === 'frequency' && asked ? shareOfType(mix, asked) : null;
  if (share !== null) return `${asked === 'all-in' ? 'go all-in' : asked} ${percent(share)} of the time`;
  const potBb = chipsToBb(node.pot);
  const other = mix
    .filter(play => play.type !== best.type && play.evBb !== null && best.evBb !== null && !play.isRough)
    .toSorted((a, b) => b.share - a.share)
    .find(({ share, evBb }) => {
      const leastBb = share >= OWN_CHOICE_FROM ? leastLossBb('inaccuracy', potBb) : NEARLY_EVEN * potBb;
      return Math.abs(evBb! - best.evBb!) < leastBb;
    });
  const play = infinitiveWords(codeWords(best.code));
  if (!other && isEvenByPrice(spot, best))
    return `${play} or ${best.type === 'call' ? 'fold' : 'call'}, which is as good`;
  return other ? `${play} or ${infinitiveWords(codeWords(other.code))}, which is as good` : play;
}

/** Where the price says the other thing by a hair, the solver is no more exact than that. */
function isEvenByPrice({ node, combo, decision }: DecisionSpot, { type }: Play): boolean {
  const { potOdds } = decision.input;
  if (node.board.length < 5 || !potOdds.isFacingBet || (type !== 'call' && type !== 'fold')) return false;
  const spare =
    (comboEquityVsRange(combo, reachOf(node, otherSide(node.actor)), node.board)?.equity ?? 0) - potOdds.requiredEquity;
  return spare > 0 !== (type === 'call') && Math.abs(spare) < EVEN;
}

/** In equity. */
const EVEN = 0.02;
/** The part of the pot that means nothing between a play of the solver and one that it doesn't choose. */
const NEARLY_EVEN = 0.005;

/** What is done less often is told with all that the solver does. */
const CLEAR = 0.8;

/** The player's first decision after the card. The other one has checked where he acts before him. */
function firstSpot(
  artifact: StreetArtifact,
  heroCards: readonly string[],
  decision: AskedDecision,
  card: string,
): DecisionSpot {
  const { viewer } = artifact;
  const { ref, input, row } = decision;
  const isHis = ({ actor, history }: StreetNode) => actor === ref!.heroSeat && history.every(code => code === 'X');
  const { node_index: nodeIndex } = viewer.nodes.find(isHis)!;
  const spot = decisionSpotOf(artifact, heroCards, {
    ...decision,
    street: viewer.street,
    row: { street: viewer.street, heroOrdinal: 0, actionIndex: row.actionIndex, graded: false, played: '' },
    ref: { ...ref!, nodeIndex },
    input: { ...input, street: viewer.street.toUpperCase(), board: [...input.board, card] },
    noGrade: undefined,
    isNearest: false,
  })!;
  return spot.at(spot.node);
}

/** His check and his usual bet, or the player's own first play and what follows his check. */
function openWays(first: DecisionSpot, isCheckTold: boolean): Way[] {
  const { node, before, combo, opponent } = first;
  if (before) {
    const checked = { when: `${opponent} checks`, spot: first };
    return isCheckTold ? [checked] : [checked, ...usualBet(first, before.node)];
  }
  const isChecking = mostPlayed(mixOfCombo(node, combo)!).type === 'check';
  const answered = isChecking && first.nodeAfter('X');
  return [{ when: null, spot: first }, ...(answered ? usualBet(first, answered) : [])];
}

/** The bet for which the street was solved. None where he hardly ever makes it. */
function usualBet(first: DecisionSpot, his: StreetNode): Way[] {
  const bet = mixOf(his)?.find(({ code }) => isSizedAggression(code));
  const faced = bet && bet.share >= ADVISED_FROM && first.nodeAfter(bet.code, his);
  return faced ? [{ when: `${first.opponent} ${thirdPerson(bet.code)}`, spot: first.at(faced) }] : [];
}

/** The bet or raise that the question names. Null where the solve has no answer to rely on. */
function wayAgainst(first: DecisionSpot, faced: Condition): Way | null {
  const other = spotIf(first, faced.action === 'bet' ? { ...faced, size: null } : faced, true);
  if (typeof other === 'string') return null;
  const { spot } = other;
  if (isRareSpot(spot) || spot.decision.noGrade || isDear(spot.decision.input)) return null;
  const { node, code } = spot.before!;
  const own = node.history.at(-1);
  const over = own && isSizedAggression(own) ? ` over your ${nameOf(own)}` : '';
  return { when: `${spot.opponent} ${thirdPerson(code)}${over}`, spot };
}

/** Against all that the other one can have, or against the hands that make a bet. */
function equityWords(spot: DecisionSpot, isAgainstBet: boolean): string {
  const { node, before, combo, decision } = spot;
  const { potOdds } = decision.input;
  const at = isAgainstBet ? node : (before?.node ?? node);
  const all = comboEquityVsRange(combo, reachOf(at, otherSide(node.actor)), at.board);
  if (!all) return '';
  const equity = `${combo} has ${roundTo(all.equity * 100, 1)}% equity`;
  return isAgainstBet && potOdds.isFacingBet
    ? `${equity} against that bet, and a call needs ${potOdds.impliedOddsPercentage}%.${laterWords(spot, mixOfCombo(node, combo)!)}`
    : `${equity} then.`;
}
