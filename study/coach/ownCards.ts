import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { type ActionKind, inThirdPerson } from '../../poker/actionCodes';
import { rankOf } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { handClassOfCombo } from '../../poker/startingHands';
import { cardsOf, handArchetypeOf } from '../archetype';
import { SUIT_WORDS } from '../commentRules';
import { type GradeLabel, INACCURACY_FROM_PCT, labelOf } from '../grading';
import { heldWords } from '../holdingWords';
import { codeWords, nounWords } from '../playWords';
import { blockerWords } from './blockerAnswers';
import type { DecisionSpot } from './decisionSpot';
import { madeWords } from './makeUp';
import { mixOf, mixOfCombo, mixWords, mostPlayed, type Play, percent, resultWords, shareOfType } from './mix';
import { isCardNamed } from './question/cardNamed';
import type { CoachQuestion } from './question/coachQuestion';
import { turningWords } from './turningPoint';

/** "Do I want a club in my hand?", "Does my kicker matter?" The same hand with other cards, by what the solver does with each. */
export function ownCardsWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { card } = question;
  if (card)
    return withAndWithout(spot, card) ?? withOtherRank(spot, card) ?? blockerWords(spot, { ...question, card: null });
  const kickers = kickerWords(spot, question.actions);
  // "What would make you fold it, the kicker?"
  const isOfFold = question.actions.includes('fold') && spot.node.menu.includes('F');
  return isOfFold ? `${kickers}\n\n${turningWords(spot, { ...question, actions: [] })}` : kickers;
}

/** Null where his ranks never come with such a card, or always. */
function withAndWithout({ node, combo }: DecisionSpot, card: string): string | null {
  const own = handClassOfCombo(combo);
  const hasIt = (one: string) => cardsOf(one).some(held => isCardNamed(held, card, []));
  const having = mixOf(node, one => handClassOfCombo(one) === own && hasIt(one));
  const lacking = mixOf(node, one => handClassOfCombo(one) === own && !hasIt(one));
  if (!having || !lacking) return null;
  const name = card.length === 1 ? `a ${SUIT_WORDS[card as keyof typeof SUIT_WORDS]}` : `the ${card}`;
  const leadPct = ((worthOf(having) - worthOf(lacking)) / chipsToBb(node.pot)) * 100;
  const lead =
    Math.abs(leadPct) < INACCURACY_FROM_PCT
      ? isPlayedAlike(having, lacking)
        ? 'It hardly matters'
        : 'You would play it differently, but win about as much'
      : leadPct > 0
        ? `Yes, better with ${name}`
        : `No, better without ${name}`;
  const told = (mix: Play[]) => {
    const best = mostPlayed(mix);
    return `${mixWords(mix)}${best.evBb === null || best.type === 'fold' ? '' : `, and ${best.type === 'check' ? 'a check' : `the ${best.type}`} ${resultWords(best)}`}`;
  };
  return [
    `**${lead}.** What the solver does with ${own}:`,
    '',
    `- With ${name}: ${told(having)}`,
    `- Without: ${told(lacking)}`,
  ].join('\n');
}

/** "Would it matter if I had the ace of clubs?" beside kings is about ace king. Null where the solver never comes with it. */
function withOtherRank({ node, combo }: DecisionSpot, card: string): string | null {
  if (card.length < 2 || combo.includes(card)) return null;
  const hands = cardsOf(combo).map(own => (rankOf(own) > rankOf(card) ? card + own : own + card));
  const other = hands.find(one => mixOfCombo(node, one));
  const own = mixOfCombo(node, combo);
  return other && own
    ? `With ${other} the solver plays ${mixWords(mixOfCombo(node, other)!)}, and with ${combo} ${mixWords(own)}.`
    : null;
}

const isPlayedAlike = (some: readonly Play[], others: readonly Play[]) =>
  some.every(({ type }) => Math.abs(shareOfType(some, type)! - (shareOfType(others, type) ?? 0)) < CLEARLY_OTHER);
const CLEARLY_OTHER = 0.25;

/** What a hand wins in the solve, played as it is there. */
const worthOf = (mix: readonly Play[]) => sumOf(mix, ({ share, evBb }) => share * (evBb ?? 0));

/** Beside a pair, a set has no kicker. */
const WITH_KICKER = ['HighCard', 'Pair', 'TwoPair', 'Trips'];

function kickerWords(spot: DecisionSpot, actions: readonly ActionKind[]): string {
  const { node, combo } = spot;
  const { board } = node;
  const ranks = board.map(rankOf);
  const [low, high] = cardsOf(combo).toSorted((a, b) => rankOf(a) - rankOf(b)) as [string, string];
  const paired = [low, high].filter(card => ranks.includes(rankOf(card)));
  const made = madeWords(combo, board);
  const isOfOne = rankOf(low) !== rankOf(high) && paired.length < 2;
  const mix = mixOfCombo(node, combo);
  if (!mix || !isOfOne || !WITH_KICKER.includes(handArchetypeOf(combo, board).madeTier))
    return `**No kicker counts here.** You have ${heldWords(combo, board)}.`;
  const main = paired[0] ?? high;
  const kicker = main === high ? low : high;
  // A fold is worth the same with any of them.
  const plays = mix.filter(({ type }) => type !== 'fold');
  const asked = plays.filter(({ type }) => actions.includes(type));
  const best = mostPlayed(asked.length > 0 ? asked : plays);
  const kickerIn = (one: string) => cardsOf(one).find(card => rankOf(card) !== rankOf(main));
  const others = Object.values(node.combos)
    .flat()
    .filter(one => {
      const other = kickerIn(one.combo);
      const isSuch = other && one.combo.includes(main[0]!) && !ranks.includes(rankOf(other));
      return one.input_weight > 0 && isSuch && madeWords(one.combo, board) === made;
    });
  const kickers = [...groupBy(others, one => kickerIn(one.combo)![0]!)]
    .toSorted(([one], [other]) => rankOf(`${other}s`) - rankOf(`${one}s`))
    .map(([rank, some]) => {
      const played = mixOf(node, one => some.some(({ combo }) => combo === one))!;
      const { evBb } = played.find(({ code }) => code === best.code)!;
      return { name: ranksOf(main, rank), share: shareOfType(played, best.type)!, evBb: evBb ?? 0, isRough: false };
    });
  if (kickers.length < 2) return `The solver comes here with no other kicker than the ${kicker[0]}.`;
  const byWorth = kickers.toSorted((a, b) => a.evBb - b.evBb);
  const [least, most] = [byWorth[0]!, byWorth.at(-1)!];
  const label = labelOf(((most.evBb - least.evBb) / chipsToBb(node.pot)) * 100);
  const shares = kickers.map(({ name, share }) => `${name} ${percent(share)}`).join(', ');
  return `**${MATTERS[label]}.** With ${most.name} ${nounWords(codeWords(best.code))} ${resultWords(most)}, and with ${least.name} it ${resultWords(least)}. How often the solver ${inThirdPerson(best.type)} with ${made}: ${shares}.`;
}

/** "QJ" */
const ranksOf = (main: string, kicker: string) =>
  rankOf(main) > rankOf(`${kicker}s`) ? `${main[0]}${kicker}` : `${kicker}${main[0]}`;

const MATTERS: Record<GradeLabel, string> = {
  correct: 'The kicker hardly matters',
  inaccuracy: 'The kicker matters a little',
  mistake: 'The kicker matters',
};
