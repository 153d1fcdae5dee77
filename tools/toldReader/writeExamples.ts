/*
 * Matches each text of the input files with its facts, keeps the usable ones in memory, and writes
 * them out as five flat arrays. Only the counts tell where an example starts and ends, so the
 * arrays must grow together, in the order in which add() goes through signs and labels.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { TOLD_GRAMMAR } from '../../handHistory/told/reader/grammar';
import { LINE_WORDS } from '../../handHistory/told/reader/lineWords';
import { featuresOf } from '../../reading/features';
import { align, type Fact, type Said } from './align';
import { type Told, vary } from './vary';
import { WORD_PIECES } from './wordPieces';

/**
 * Writes what the model learns from: `writeExamples.ts OUT VARIANTS SEED file[*weight] ...`, where a weight of 0.3
 * takes three texts in ten. With no variants the texts stay as they are.
 */
const [out, variants, seed, ...files] = process.argv.slice(2);
/**
 * All targets share one range of numbers: the index of a word, 90 for an either, and from 100 up
 * the signs, so that sign 7 becomes 107. LINE_WORDS may therefore hold at most 90 words.
 */
const POINTER = 100;
const EITHER = 90;

/**
 * The same seed gives the same examples again. A seed that is missing, zero or no number becomes
 * 1.
 */
let state = Number(seed) >>> 0 || 1;
const chance = () => {
  state = (state + 0x6d2b79f5) >>> 0;
  let t = state;
  t = Math.imul(t ^ (t >>> 15), t | 1);
  t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
  return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
};

/**
 * A word that LINE_WORDS lacks gives -1, for which the loop below drops the text.
 */
const codeOf = (said: Said) =>
  typeof said === 'string' ? LINE_WORDS.indexOf(said) : 'sign' in said ? POINTER + said.sign : EITHER;

const told: { told: Told; weight: number }[] = [];
let dropped = 0;
for (const file of files) {
  const [path, weight = '1'] = file.split('*');
  for (const fact of JSON.parse(readFileSync(path!, 'utf8')) as Fact[]) {
    if (fact.asks?.includes('blinds')) continue; // no facts tell its sizes
    const example = align(fact);
    // What the labels lack, a text would teach to leave out.
    if (Number(variants) > 0 && example.lost.length > 0) dropped += 1;
    else if (example.said.some(one => codeOf(one) < 0)) dropped += 1;
    else if (example.signs.length < 400) told.push({ told: example, weight: Number(weight) });
  }
}
const counts: number[] = [];
const featureCounts: number[] = [];
const features: number[] = [];
const targets: number[] = [];
const known: number[] = [];
const add = ({ signs, said }: Told) => {
  counts.push(signs.length, said.length);
  for (let at = 0; at < signs.length; at++) {
    const rows = featuresOf(signs, at, WORD_PIECES);
    featureCounts.push(rows.length);
    for (const row of rows) features.push(row);
  }
  // What the grammar knows is noted before the place moves on, because it belongs to the place
  // where the label is still to be chosen.
  let place = TOLD_GRAMMAR.start;
  for (const one of said) {
    targets.push(codeOf(one));
    known.push(...TOLD_GRAMMAR.known!(place));
    if (one !== 'end')
      place = TOLD_GRAMMAR.placeAfter(place, typeof one !== 'string' && 'either' in one ? 'somebody' : one);
  }
};
const turns = Math.max(1, Number(variants));
for (let turn = 0; turn < turns; turn++) {
  // A weight of 2.3 is compared as 2.3, 1.3 and 0.3 with a chance below 1: two copies are certain,
  // and a third comes three times in ten.
  for (const { told: one, weight } of told)
    for (let copies = weight; copies > chance(); copies--) add(Number(variants) ? vary(one, chance) : one);
}
writeFileSync(`${out}.counts`, new Int32Array(counts));
writeFileSync(`${out}.featureCounts`, new Uint8Array(featureCounts));
writeFileSync(`${out}.features`, new Uint16Array(features));
writeFileSync(`${out}.targets`, new Int16Array(targets));
writeFileSync(`${out}.known`, new Uint8Array(known));
console.log(
  `${counts.length / 2} examples, ${dropped} texts left out, ${(featureCounts.length / counts.length) * 2} signs each`,
);
