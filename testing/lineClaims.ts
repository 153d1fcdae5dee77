/*
 * Tests sentences about the villain's line against the solver's frequencies and returns a message
 * for each claim that they contradict. Link labels become words in braces, patterns pull out which
 * hands do what on which street, and stepsTo supplies the decisions to measure this on. Claims
 * about a verb weigh hands by their reach at such a decision, claims about the last card by the
 * range at the given node. A sentence that no pattern matches adds nothing.
 */
import { cardCode } from '../poker/cards';
import { classifyCombo } from '../poker/comboClass';
import { rankCodes } from '../poker/ranking';
import { CATEGORY_RANK, type HandCategory, handCategoryOf } from '../poker/solvedHand';
import { otherSide, type SolveViewerNode } from '../poker/solverNode';
import { pluralClassWord } from '../reads/phrases/handNames';
import { classWord, strategicBucketKey } from '../readWorker/nodes/handClassKeys';
import { type SolveGraph, type StudyStreet, streetOfBoard } from '../study/solves';

/** One decision of the villain on the way, and what he did there. */
type Step = { node: SolveViewerNode; took: string; street: StudyStreet };

/** From how much on a word of a sentence is true, and up to how much. */
const GRADES: Record<string, [least: number, most: number]> = {
  'almost always': [0.8, 1],
  usually: [0.58, 1],
  often: [0.38, 0.72],
  'only sometimes': [0, 0.52],
  sometimes: [0.18, 0.52],
  rarely: [0.03, 0.34],
  'almost never': [0, 0.2],
};
/**
 * The first letters of action codes that bear out a verb. A code with A counts as a bet and as a
 * raise too, but a shove is borne out by A alone.
 */
const LETTERS: Record<string, string> = { bet: 'BA', raise: 'RA', check: 'X', call: 'C', fold: 'F', shove: 'A' };
/**
 * Brings a verb to its key in LETTERS: "check-raised" loses "check-" and then its ending, which
 * leaves "raise". The check before it is not tested.
 */
const kindOf = (verb: string) =>
  verb.replace('check-', '').replace(/^(raise|shove|fold|check|call|bet)(d|s|ed|n)?$/, '$1');

const LIST = String.raw`((?:\{[^}]+\}(?:, | and )?)+)`;
const VERB = `((?:check-)?(?:bets?|raises?d?|check(?:s|ed)?|call(?:s|ed)?|fold(?:s|ed)?|shoves?d?))`;
const WHERE = String.raw`(?: to)?(?: [\d.]+bb)?(?: on)?(?: the (flop|turn|river))?`;
/**
 * The verb is missing when the sentence says "do" or "does". The patterns are shared and global,
 * but matchAll works on a copy, so no position carries over from one text to the next.
 */
const DOES = new RegExp(`${LIST} (${Object.keys(GRADES).join('|')}) (?:${VERB}${WHERE}|do(?:es)?\\b)`, 'g');
const WOULD = new RegExp(`${LIST} would (?:(often|usually|sometimes) )?(?:just )?(?:have )?${VERB}${WHERE}`, 'g');
const MOSTLY = new RegExp(`He mostly ${VERB}${WHERE} with ${LIST}`, 'g');
const SIZE = new RegExp(
  `He (mostly uses|uses) this size(?: of his (flop|turn|river) [\\w-]+)?(?: most)? with ${LIST}`,
  'g',
);

/** What is said of his line, and what his frequencies on the way contradict. */
export function lineContradictions(
  texts: readonly string[],
  graph: SolveGraph,
  node: SolveViewerNode,
  combo: string,
): string[] {
  // Splits only where a space follows the full stop, so "2.5bb" stays whole. The lookbehind leaves
  // the full stop with its sentence.
  const told = texts
    .flatMap(text => text.split(/(?<=\.) /))
    .filter(text => /\(filter:|^The \w (turns|rarely|missed)|^Few hands/.test(text));
  if (told.length === 0) return [];
  const villain = otherSide(node.actor);
  const steps = stepsTo(graph, node).filter(({ node: { actor } }) => actor === villain);
  const { board } = node;
  // Uses the final board at earlier steps too: a hand that holds a later card is left out from the
  // start, as he can't have it now.
  const isFree = (hand: string) => !cardsIn(hand).some(card => [...cardsIn(combo), ...board].includes(card));
  const own = strengthOf(combo, board);

  /** How much of the hands that a word names is there at a step, and takes the actions with these letters. */
  function playedBy(word: string, { node: at }: Step, isWanted: (code: string) => boolean) {
    const [, relation, plain] = /^(?:(better|weaker|higher|lower) )?(.*)$/i.exec(word) as unknown as [
      string,
      string?,
      string?,
    ];
    // Frequencies are grouped under other keys than the range, so they are laid out by hand here.
    // Their order is that of the menu.
    const freqs = new Map(
      Object.values(at.combos)
        .flat()
        .map(held => [held.combo, held.frequencies]),
    );
    const sums = { mass: 0, does: 0 };
    for (const { combo: hand, reach } of at[`range_${villain}`]!) {
      if (!isFree(hand) || !isNamed(plain!, hand, at.board, board)) continue;
      // Compares on the final board, even for a step on an earlier street. A tie gives 0 and is
      // neither better nor weaker.
      const lead = Math.sign(strengthOf(hand, board) - own);
      if (relation && lead !== (/better|higher/i.test(relation) ? 1 : -1)) continue;
      // With reach 1 and 0.5, and bets of 60% and 20%, the mass is 1.5 and the betting part 0.7.
      // The share of 0.47 fits "often" as well as "sometimes".
      sums.mass += reach;
      sums.does += at.menu.reduce(
        (sum, code, place) => (isWanted(code) ? sum + reach * freqs.get(hand)![place]! : sum),
        0,
      );
    }
    return sums;
  }
  const wordsIn = (list: string) => [...list.matchAll(/\{([^}]+)\}/g)].map(([, word]) => word!.toLowerCase());
  const byVerb = (verb: string) => (code: string) => LETTERS[kindOf(verb)]!.includes(code[0]!);
  // Without a street in the sentence, the street of the final board is meant. He can act twice on
  // one street, so callers accept a claim that holds at one of these steps; with no step it fails.
  const on = (street: string | undefined) => steps.filter(step => step.street === (street ?? streetOfBoard(board)));
  const isShare = ([least, most]: [number, number], word: string, step: Step, verb: string) => {
    const { mass, does } = playedBy(word, step, byVerb(verb));
    // A word that names none of his hands fails. The margin at the top absorbs rounding, which can
    // lift a full share slightly above 1.
    return mass > 0 && does / mass >= least && does / mass <= most + 0.001;
  };

  const wrong: string[] = [];
  for (const text of told) {
    // "[Sets](filter:x) usually bet" becomes "{Sets} usually bet", the form that LIST expects.
    const plain = text.replace(/\[([^\]]*)\]\(filter:[^)]*\)/g, '{$1}');
    const check = (says: string, isTrue: boolean) =>
      isTrue || wrong.push(`${combo} on ${board.join(' ')} after "${node.history.join()}": "${says}" in "${plain}"`);
    let before: (string | undefined)[] = [];
    // Asks the reverse of a grade: not how often these hands take the action, but whether they
    // make up at least half of all that take it.
    for (const [says, verb, street, list] of plain.matchAll(MOSTLY)) {
      before = [verb, street];
      check(
        says,
        on(street).some(step => partOf(step, wordsIn(list!), byVerb(verb!)) >= 0.5),
      );
    }
    for (const [says, list, grade, ...place] of plain.matchAll(DOES)) {
      // "and overpairs usually do" goes on with the verb before.
      if (place[0]) before = place;
      const [verb, street] = before;
      for (const word of wordsIn(list!))
        check(
          says,
          on(street).some(step => isShare(GRADES[grade!]!, word, step, verb!)),
        );
    }
    // Has only a lower bound: "would often raise" holds at 0.38 and also at 1. Without a street of
    // its own it takes the one remembered from the claims before.
    for (const [says, list, grade = 'usually', verb, street = before[1]] of plain.matchAll(WOULD)) {
      const [least] = GRADES[grade]!;
      for (const word of wordsIn(list!))
        check(
          says,
          on(street).some(step => isShare([least, 1], word, step, verb!)),
        );
    }
    for (const [says, how, street, list] of plain.matchAll(SIZE)) {
      const least = how === 'uses' ? 0.2 : 0.45;
      // Here the exact code that he took must match, since the claim is about one size and not
      // about bets in general.
      check(
        says,
        on(street).some(step => partOf(step, wordsIn(list!), code => code === step.took) >= least),
      );
    }
    // What follows concerns the last card. Other sentences give no card and end here.
    const [, card] = /^(?:The|Few hands that the) (\w) (?:turns|rarely|missed|helps)/.exec(plain) ?? [];
    if (!card) continue;
    if (/into hands that beat you/.test(plain)) check(`The ${card} turns`, shareNow(isTurned) >= 0.01);
    if (/missed him|^Few hands/.test(plain)) check(`The ${card} missed him`, shareNow(isHelped) <= 0.08);
    if (/not enough to beat you/.test(plain)) {
      const beats = (hand: string) => cardsIn(hand).some(held => held[0] === card) && strengthOf(hand, board) > own;
      check(`The ${card} doesn't help enough`, shareNow(beats) <= 0.002 && shareNow(isTurned) <= 0.04);
    }
    if (/rarely helps him/.test(plain)) check(`The ${card} rarely helps him`, shareNow(isHelped) <= 0.15);
  }
  return wrong;

  // The empty word gives the total for all his hands. If none took the action, the division gives
  // NaN, which passes no lower bound, so the claim counts as wrong.
  function partOf(step: Step, words: readonly string[], isWanted: (code: string) => boolean) {
    const all = playedBy('', step, isWanted).does;
    return words.reduce((sum, word) => sum + playedBy(word, step, isWanted).does, 0) / all;
  }
  function shareNow(holds: (hand: string) => boolean) {
    const live = node[`range_${villain}`]!.filter(({ combo: hand }) => isFree(hand));
    const massOf = (hands: typeof live) => hands.reduce((sum, { reach }) => sum + reach, 0);
    return massOf(live.filter(({ combo: hand }) => holds(hand))) / massOf(live);
  }
  /** Behind before the last card, and ahead now. */
  function isTurned(hand: string) {
    const before = board.slice(0, -1);
    // Both comparisons are strict, so a hand that ties before or after the last card has not
    // turned.
    return strengthOf(hand, board) > own && strengthOf(hand, before) < strengthOf(combo, before);
  }
  // A hand is helped when it holds the rank of the last card, or when that card lifts it to a
  // straight or better. A board pair that only turns one pair into two pair doesn't count.
  function isHelped(hand: string) {
    const last = board.at(-1)!;
    if (cardsIn(hand).some(card => card[0] === last[0])) return true;
    const [now, before] = [board, board.slice(0, -1)].map(cards => categoryOf(hand, cards)) as [number, number];
    return now > before && now >= CATEGORY_RANK.straight;
  }
}

const cardsIn = (hand: string) => [hand.slice(0, 2), hand.slice(2)];
const strengthOf = (hand: string, board: readonly string[]) => rankCodes([...cardsIn(hand), ...board].map(cardCode));
const categoryOf = (hand: string, board: readonly string[]) =>
  CATEGORY_RANK[handCategoryOf(strengthOf(hand, board)) as HandCategory];

/** "Kx" can be a hand that the last card has paired. All other words say what a hand was at the time. */
function isNamed(word: string, hand: string, then: readonly string[], now: readonly string[]): boolean {
  // Lets partOf ask for the whole range.
  if (word === '') return true;
  const wordOn = (board: readonly string[]) => {
    const cards = cardsIn(hand);
    const key = strategicBucketKey(classifyCombo(cards, board));
    return pluralClassWord(classWord(key, [{ cards: cards as [string, string] }], board)).toLowerCase();
  };
  // The board of the step comes first, so a hand that was a draw then is not counted under what it
  // became later.
  return wordOn(then) === word || (/^.x$/.test(word) && wordOn(now) === word);
}

/** Everything that both did from the flop on. */
function stepsTo({ artifacts, activeArtifactId }: SolveGraph, last: SolveViewerNode): Step[] {
  // Walks back from the active artifact through its parents and puts each one's steps in front, so
  // the result runs from the earliest decision to the latest.
  const steps: Step[] = [];
  let [artifact, codes] = [artifacts[activeArtifactId!]!, last.history];
  while (true) {
    const { nodes } = artifact.job.result!.viewer;
    const onStreet = codes.map((took, place) => {
      // The node of a decision is the one whose history holds the codes before it: for the third
      // code of X, B, C that is "X,B".
      const node = nodes.find(({ history }) => history.join() === codes.slice(0, place).join())!;
      return { node, took, street: streetOfBoard(node.board) };
    });
    steps.unshift(...onStreet);
    const { parent } = artifact;
    if (!parent) return steps;
    artifact = artifacts[parent.artifactId]!;
    const from = artifact.job.result!.viewer.nodes.find(({ node_index }) => node_index === parent.nodeIndex)!;
    // The parent's node has the history before its last action, so that action is added to
    // complete the codes.
    codes = [...from.history, parent.action];
  }
}
