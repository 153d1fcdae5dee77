/*
 * Builds the card that tells which hands the player's two cards take out of a range, or that they
 * leave a region of it whole. Removal goes first, and the unblocking form is built only where
 * there is no removal fact. The masses of all cards together choose the lead, while each card that
 * removes something gets a row of its own. The rows carry their masses along, so the closing
 * consequence is weighed from the same numbers as their relations.
 */
import { sumOf } from '../../figures/sums';
import type { Card } from '../../poker/cards';
import { describeRangeSlice } from '../../poker/handClassWords';
import { formatPct } from '../../poker/numberFormats';
import type { RemovalByResponse, RemovedClass } from '../../readWorker/record/removal';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { exampleClasses } from '../../study/blockerImpact';
import { type CopyPart, copyParts, copyText } from '../copy/copy';
import { pluralClassWord } from '../phrases/handNames';
import { exampleList } from '../phrases/lists';
import type { ReadDecision } from '../readDecision';

/** What the player's two cards take out of his range, or leave in it. */
export type RemovalCard = {
  mode: 'removes' | 'unblocks';
  eyebrow: string;
  lead: CopyPart[];
  rows: RemovalRow[];
  consequence: string | null;
  shareLine: CopyPart[] | null;
};
export type RemovalRow = {
  /** Null where none is gone. */
  card: Card | null;
  /** Whether the hands that are gone mostly beat the player, or would have paid him. */
  relation: Relation | null;
  text: string;
};
type Answer = 'call' | 'fold' | 'raise';
type Relation = 'beats' | 'pays';

type RemovesFact = StepFacts['REMOVES'];
/**
 * The fact comes in two forms: one names its slice by region, the other by tier.
 */
export const removedRegion = (fact: RemovesFact) => ('region' in fact ? fact.region : fact.tier);

export function buildRemovalCard(decision: ReadDecision): RemovalCard | null {
  const { REMOVES: removes, UNBLOCKS: unblocks } = decision.facts;
  if (removes) return removesCard(decision, removes);
  if (!unblocks) return null;
  const examples = exampleList(unblocks.refs);
  return {
    mode: 'unblocks',
    eyebrow: copyText('outlook.removal.eyebrow.unblocks'),
    lead: copyParts(`outlook.supporting_unblocks.${decision.truths.isPaid ? 'value' : 'bluffing'}`, {
      region: describeRangeSlice(unblocks.region),
    }),
    rows: examples ? [{ card: null, relation: null, text: copyText('outlook.removal.row.intact', { examples }) }] : [],
    consequence: null,
    shareLine: null,
  };
}

const ANSWERS: readonly Answer[] = ['call', 'fold', 'raise'];
type RemovingCard = RemovalByResponse['cards'][number];

function removesCard({ truths, played }: ReadDecision, fact: RemovesFact): RemovalCard {
  const slice = removedRegion(fact);
  const region = describeRangeSlice(slice);
  // A fact without a breakdown by card gives no rows.
  const cards = 'per_card' in fact ? fact.per_card : [];
  const removed = (answer: Answer) => sumOf(cards, card => card[`removes_${answer}`]);
  const most = mostOf(removed);
  // With 0.10 of calls and 0.06 of raises gone, neither may be told alone, for 0.06 is more than
  // half of 0.10. Where folds lead, the two are not compared.
  const isMixed = most !== 'fold' && cutsBothWays(removed('call'), removed('raise'));
  const rows = cards.flatMap(card => removalRow(card) ?? []);
  // The share is measured on the slice, so it is told only where the lead speaks of that same
  // slice: nothing stands out by answer, or mostly calls are gone and the slice is itself one of
  // calls.
  const isOfSlice = most === null || (most === 'call' && slice.startsWith('call:'));
  const isShareTold = !isMixed && isOfSlice && fact.removed_share >= 0.1;
  // Whoever is paid wants his callers in, and whoever bluffs wants them out.
  const wish = truths.isPaid ? 'value' : played.play === 'bet' ? 'weak' : 'unknown';
  // Only the lead about calls depends on what the player wishes for; raises and folds have one
  // wording each.
  const how = isMixed ? 'mixed' : most === 'call' ? (`call_${wish}` as const) : (most ?? 'plain');
  return {
    mode: 'removes',
    eyebrow: copyText('outlook.removal.eyebrow.removes'),
    lead: copyParts(`outlook.removal.lead.${how}`, { region }),
    rows: rows.map(({ row }) => row),
    consequence: consequenceOf(rows, wish, truths.blocksCalls),
    shareLine: isShareTold
      ? copyParts('outlook.removal.share_line', { share: formatPct(fact.removed_share), region })
      : null,
  };
}

/**
 * The smaller must be at least half of the larger: 0.04 beside 0.07 cuts both ways, 0.03 beside
 * 0.07 does not. Two zeros never do.
 */
const cutsBothWays = (a: number, b: number) => Math.min(a, b) > 0 && Math.min(a, b) >= Math.max(a, b) / 2;

/** The answer of which most is gone; if several are equal, the first one. */
function mostOf(massOf: (answer: Answer) => number): Answer | null {
  // The strict comparison keeps the earlier answer on a tie, so the order of ANSWERS decides it.
  const most = ANSWERS.reduce((best, answer) => (massOf(answer) > massOf(best) ? answer : best));
  return massOf(most) > 0 ? most : null;
}

type WeighedRow = { row: RemovalRow; beats: number; pays: number };

function removalRow(card: RemovingCard): WeighedRow | null {
  const kind = mostOf(answer => card[`removes_${answer}`]);
  if (!kind) return null;
  // Folds bring no classes and no examples, so both masses below stay zero, the relation is null
  // and the text is the plain one for folds.
  const removedClasses = kind === 'fold' ? [] : card[`${kind}_classes`];
  const combos = kind === 'fold' ? [] : card[`${kind}_refs`];
  // A class may beat the player only in part, so its mass is split: 0.04 with beats_hero 0.75 adds
  // 0.03 here and 0.01 to pays.
  const beats = sumOf(removedClasses, ({ mass, beats_hero }) => mass * beats_hero);
  const pays = sumOf(removedClasses, ({ mass, beats_hero }) => mass * (1 - beats_hero));
  const named = classesPhrase(removedClasses);
  const examples = combos.length > 0 ? exampleList(combos) : '';
  const examplesClause = examples && copyText('outlook.removal.row.examples_clause', { examples });
  return {
    row: {
      card: card.card,
      relation: beats + pays === 0 ? null : beats >= pays ? 'beats' : 'pays',
      text: named
        ? copyText('outlook.removal.row.classes', { card: card.card, classes: named })
        : copyText(`outlook.removal.row.${kind}`, { card: card.card, examplesClause }),
    },
    beats,
    pays,
  };
}

/** "sets (77, 22) and Kx" */
function classesPhrase(removed: readonly RemovedClass[]): string | null {
  // The first two classes with any mass are told in the order they come; nothing is sorted here.
  const [first, second] = removed
    .filter(({ mass }) => mass > 0)
    .map(({ word, refs }) => {
      const [one, other] = exampleClasses(refs, 2);
      // A word such as "Kx" already says which hands it means, so it gets no examples.
      if (/^.x$/.test(word) || !one) return pluralClassWord(word);
      const examples = other ? copyText('list.join.two', { first: one, second: other }) : one;
      return copyText('outlook.removal.class_with_examples', { word: pluralClassWord(word), examples });
    });
  return second ? copyText('outlook.removal.class_join', { first, second }) : (first ?? null);
}

/** What that does for the hand. */
function consequenceOf(rows: readonly WeighedRow[], wish: 'value' | 'weak' | 'unknown', blocksCalls: boolean) {
  const [beats, pays] = [sumOf(rows, row => row.beats), sumOf(rows, row => row.pays)];
  // Rows without any weighed mass are those of folds, or of classes that weigh nothing.
  if (beats + pays === 0) return rows.length > 0 ? copyText('outlook.removal.consequence.fewer_folds') : null;
  if (cutsBothWays(beats, pays)) return copyText('outlook.removal.consequence.cut_both');
  // Equal masses above zero have already left as cutting both ways, so here one side clearly
  // leads.
  if (beats >= pays) return copyText('outlook.removal.consequence.beats_open');
  if (wish === 'value') return copyText('outlook.removal.consequence.fewer_customers');
  return copyText(`outlook.removal.consequence.${wish === 'weak' && blocksCalls ? 'helps_the_bluff' : 'pays_open'}`);
}
