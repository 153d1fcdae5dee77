import { appendFileSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { featuresOf } from '../../reading/features';
import { QUESTION_WORDS } from '../../study/coach/question/questionWords';
import type { SaidBefore } from '../../study/coach/question/signsInTalk';
import { WORD_PIECES } from '../toldReader/wordPieces';
import { exampleOf, readMessages, type Told } from './meanings';
import { type Chance, joined, tellFirst, vary } from './vary';

/**
 * Writes what the model learns from: `writeExamples.ts OUT VARIANTS SEED FILE[*TIMES]...`. With no variants the messages stay as they
 * are.
 */
const [out, variants, seed, ...files] = process.argv.slice(2);
const POINTER = 100;
const JOINED_SHARE = 0.12;
const STORY_SHARE = 0.12;
/** Talks also begin, and anybody may ask for something else than before. */
const ALONE_SHARE = 0.12;
/** The model must also do without what it is told of the talk before the last message. */
const UNTOLD_SHARE = 0.15;
/** The answer before it may have been about another decision than the one that was meant. */
const STRAYED_SHARE = 0.06;
const MOST_DECISIONS = 5;
const CHANGED_SHARE = 0.3;
/** Most messages were written beside no hand, and are understood beside any. */
const ANY_HAND_SHARE = 0.5;

let state = Number(seed) >>> 0 || 1;
const chance: Chance = () => {
  state = (state + 0x6d2b79f5) >>> 0;
  let t = state;
  t = Math.imul(t ^ (t >>> 15), t | 1);
  t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
  return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
};

const messages = files.flatMap(file => {
  const [path, times = '1'] = file.split('*');
  const read = readMessages(path!);
  return Array.from({ length: Number(times) }, () => read).flat();
});
const stories = ['told', 'plain'].flatMap(name =>
  readFileSync(join(import.meta.dirname, `data/told/${name}.txt`), 'utf8')
    .trim()
    .split('\n'),
);
const hands = [...new Set(messages.flatMap(({ hand }) => hand || []))];
const one = <T>(list: readonly T[]) => list[Math.floor(chance() * list.length)]!;

/** What stands before the message: what it takes up, or anything else. */
function asBefore(before: SaidBefore | null): SaidBefore | null {
  const share = chance();
  if (!before) return share < CHANGED_SHARE ? { text: one(messages).line.split(' ~ ')[0]!, decision: null } : null;
  if (share < ALONE_SHARE) return null;
  const heard = chance();
  const strayed = heard < UNTOLD_SHARE + STRAYED_SHARE ? Math.floor(chance() * MOST_DECISIONS) : before.decision;
  return { ...before, decision: heard < UNTOLD_SHARE ? null : strayed };
}

/** The message, now and then behind a story or before another one. Beside a hand these would contradict it. */
function asAsked({ line, hand }: Told): string {
  if (hand) return line;
  const share = chance();
  if (share < JOINED_SHARE) return joined(line, one(messages).line, chance) ?? line;
  return share < JOINED_SHARE + STORY_SHARE ? (tellFirst(one(stories), line, chance) ?? line) : line;
}

const counts: number[] = [];
const featureCounts: number[] = [];
let features: number[] = [];
writeFileSync(`${out}.features`, '');
/** No list can hold the features of all messages. */
const MOST_KEPT = 1e7;
function keepFeatures() {
  appendFileSync(`${out}.features`, new Uint8Array(new Uint16Array(features).buffer));
  features = [];
}
const targets: number[] = [];
function add(line: string, before: SaidBefore | null, hand: string) {
  const { signs, said, isUntaught, decision } = exampleOf(line, before, hand);
  counts.push(signs.length, said.length + (decision === null ? 1 : 2));
  for (let at = 0; at < signs.length; at++) {
    const rows = featuresOf(signs, at, WORD_PIECES);
    featureCounts.push(rows.length);
    for (const row of rows) features.push(row);
  }
  if (features.length > MOST_KEPT) keepFeatures();
  const meaning = said.map(one => (typeof one === 'string' ? QUESTION_WORDS.indexOf(one) : POINTER + one.sign));
  const codes = [...meaning, QUESTION_WORDS.indexOf('end')];
  // What is below zero is heard, and not learned.
  for (const code of codes) targets.push(isUntaught ? -1 - code : code);
  if (decision !== null) targets.push(POINTER + decision);
}
let dropped = 0;
for (let turn = 0; turn < Math.max(1, Number(variants)); turn++) {
  for (const message of messages) {
    const { line, before, hand } = message;
    try {
      const beside = hand || (chance() < ANY_HAND_SHARE ? one(hands) : '');
      if (Number(variants)) add(vary(asAsked(message), chance, !hand), asBefore(before), beside);
      else add(line, before, hand);
    } catch (error) {
      dropped += 1;
      if (!Number(variants)) console.error(String(error));
    }
  }
}
writeFileSync(`${out}.counts`, new Int32Array(counts));
writeFileSync(`${out}.featureCounts`, new Uint8Array(featureCounts));
keepFeatures();
writeFileSync(`${out}.targets`, new Int16Array(targets));
console.log(`${counts.length / 2} examples of ${messages.length} messages, ${dropped} left out`);
