/*
 * Turns the feature rows of a text into one vector for each sign, by a transformer with twelve
 * heads that runs in the memory of `layers`. The room it needs is reckoned from the weight tables
 * alone, so it can be known before that memory is made. A run sums the embeddings, passes them
 * through the blocks and shortens the result into `out`. Its working room stays taken, so the
 * caller takes `out` first and frees the rest afterwards.
 */
import type { Layers } from './layers';
import { blocksOf, FLOAT, type Weights } from './weights';

const HEADS = 12;
export const MOST_SIGNS = 500;

export function encoderRoom({ tables }: Weights) {
  const [width, inner] = [tables.get('sign_norm.bias')!.length, tables.get('encoder.0.up.bias')!.length];
  // Counts `x`, the scratch rows and one score a row, with the two marks as extra rows. The last
  // float of each row is spare, for `take` rounds lengths up to multiples of four.
  return { width, inner, floats: (MOST_SIGNS + 2) * (2 * width + Math.max(inner, 4 * width) + 2) };
}

/** Reads the signs of a text, each in the light of all others. What it answers lies where `out` says, in rows of `outWidth`. */
export function makeEncoder(weights: Weights, layers: Layers) {
  const { floats, bytes, at, take, linear, normalize, add, bend, kernel } = layers;
  const { width, inner } = encoderRoom(weights);
  const headWidth = width / HEADS;
  const blocks = blocksOf(weights, 'encoder');
  const pieceCount = weights.pieces.size;
  /** They stand before and behind every text. */
  const marks = ['[CLS]', '[SEP]'].map(mark => [weights.pieces.get(mark)!]);

  /** The pieces of a word share its weight; whatever else is known of a sign comes on top. */
  function lookUp(features: readonly number[], place: number, out: number) {
    floats.copyWithin(out, at('places.weight') + place * width, at('places.weight') + (place + 1) * width);
    const [table, steps] = [at('signs.weight') * FLOAT, at('signs.weight.steps')];
    // A word cut into two pieces gets half of each, while rows from `pieceCount` on count in full.
    const pieces = features.filter(row => row < pieceCount).length;
    for (const row of features) {
      const step = floats[steps + row]! / (row < pieceCount ? pieces : 1);
      for (let i = 0; i < width; i++) floats[out + i]! += bytes[table + row * width + i]! * step;
    }
  }

  return (features: readonly (readonly number[])[], out: number) => {
    const rows = features.length + 2;
    const x = take(rows * width);
    const scratch = take(rows * (width + Math.max(inner, 4 * width)));
    const scores = take(rows);
    for (const [row, list] of [...features, ...marks].entries()) {
      // The marks lie behind the signs in memory but keep their places in the text: with three
      // signs, these get 1 to 3, [CLS] 0 and [SEP] 4. Thus the signs' rows begin at `x`.
      const place = row < features.length ? row + 1 : row === features.length ? 0 : row;
      lookUp(list, place, scratch + row * width);
    }
    normalize('sign_norm', scratch, rows, width, x);
    const [queries, both, heard] = [scratch, scratch + rows * width, scratch + 3 * rows * width];
    // This overlaps `both` and `heard`, which are used up by the time `hidden` is written.
    const hidden = scratch + rows * width;
    for (let block = 0; block < blocks; block++) {
      const name = `encoder.${block}`;
      linear(`${name}.own.query`, x, rows, width, width, queries);
      linear(`${name}.own.key_value`, x, rows, width, 2 * width, both);
      for (let row = 0; row < rows; row++) {
        for (let head = 0; head < HEADS; head++) {
          const [own, from] = [both + head * headWidth, row * width + head * headWidth];
          // The 0 tells `attend` to add no bias.
          const given = [queries + from, own, own + width, 0, scores, heard + from].map(place => place * FLOAT);
          kernel.attend(...given, rows, headWidth, 2 * width * FLOAT);
        }
      }
      linear(`${name}.own.out`, heard, rows, width, width, scratch);
      add(x, scratch, rows * width);
      normalize(`${name}.own_norm`, x, rows, width, x);
      linear(`${name}.up`, x, rows, width, inner, hidden);
      bend(hidden, rows * inner);
      linear(`${name}.down`, hidden, rows, inner, width, scratch);
      add(x, scratch, rows * width);
      normalize(`${name}.inner_norm`, x, rows, width, x);
    }
    const outWidth = weights.tables.get('shortened.bias')!.length;
    // Taking only `features.length` rows leaves out the marks.
    linear('shortened', x, features.length, width, outWidth, scratch);
    normalize('memory_norm', scratch, features.length, outWidth, out);
  };
}
