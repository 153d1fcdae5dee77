import { encoderRoom, MOST_SIGNS, makeEncoder } from './encoder';
import { layLayers } from './layers';
import { blocksOf, FLOAT, readWeights } from './weights';

/**
 * The trained model: an encoder over the signs of a text, and a decoder that says a line word by word, or points at a sign. How it
 * came about stands in tools/toldReader.
 */
export type Network = {
  /** The words and pieces of words that it knows, by their rows. */
  pieces: ReadonlyMap<string, number>;
  /** Reads a text, given by the features of its signs. What it answers serves until the next text is read. */
  read(features: readonly (readonly number[])[]): NetworkReading;
};

export type NetworkReading = {
  start(): Said;
  /**
   * What may come after each: the logarithms of the chances, first of the words, then of the signs. `known` are rows that tell what is
   * known of the place, however the text reads.
   */
  next(
    after: Said[],
    spoken: number[],
    known: readonly (readonly number[])[],
  ): { logChances: Float32Array; said: Said }[];
};

/** What the decoder remembers of what it has said: keys and values of each block. */
export type Said = { length: number; keys: number[] };

const HEADS = 4;
const REACH = 32;
const LONGEST_SAID = 160;
/** So many sayings go on side by side. */
const MOST_SAYINGS = 32;

export function loadNetwork(bytes: Uint8Array): Network {
  const weights = readWeights(bytes);
  const lengthOf = (name: string) => weights.tables.get(name)!.length;
  const [inner, words, width] = [lengthOf('decoder.0.up.bias'), lengthOf('word_bias'), lengthOf('out_norm.bias')];
  const headWidth = width / HEADS;
  const blocks = blocksOf(weights, 'decoder');
  const text = encoderRoom(weights);

  const room =
    text.floats +
    MOST_SIGNS * width * (3 + 2 * blocks) +
    MOST_SAYINGS * (width * 7 + inner + MOST_SIGNS + words) +
    LONGEST_SAID * ((MOST_SAYINGS * blocks + 2) * 2 * width + HEADS);
  const layers = layLayers(weights, room, MOST_SIGNS + 2, Math.max(text.inner, inner));
  const { floats, kernel, at, take, linear, normalize, add } = layers;
  const encode = makeEncoder(weights, layers);

  /** How much attention a head gives to what was said before, from the farthest on. */
  const distances = take(HEADS * LONGEST_SAID);
  for (let i = 0; i < HEADS * LONGEST_SAID; i++) {
    const [head, distance] = [Math.floor(i / LONGEST_SAID), (i % LONGEST_SAID) - LONGEST_SAID + 1];
    floats[distances + i] = floats[at('decoder_distance.bias') + head * (2 * REACH + 1) + stepOf(distance)]!;
  }
  const afterWeights = layers.top();

  /** What each row takes over from `columns` others, whose keys and values lie side by side. */
  function listen(query: number, others: number, columns: number, scores: number, out: number, isOwn: boolean) {
    for (let head = 0; head < HEADS; head++) {
      const [from, own] = [head * headWidth, others + head * headWidth];
      const bias = isOwn ? distances + (head + 1) * LONGEST_SAID - columns : 0;
      const given = [query + from, own, own + width, bias, scores, out + from].map(place => place * FLOAT);
      kernel.attend(...given, columns, headWidth, 2 * width * FLOAT);
    }
  }

  function read(features: readonly (readonly number[])[]): NetworkReading {
    layers.free(afterWeights);
    const rows = Math.min(features.length, MOST_SIGNS);
    const memory = take(rows * width);
    const afterMemory = layers.top();
    encode(features.slice(0, rows), memory);
    layers.free(afterMemory);
    const pointed = take(rows * width);
    linear('pointed', memory, rows, width, width, pointed);
    const pointKeys = take(rows * width);
    linear('point_key', memory, rows, width, width, pointKeys);
    const textKeys = Array.from({ length: blocks }, (_, block) => {
      const both = take(rows * 2 * width);
      linear(`decoder.${block}.memory.key_value`, memory, rows, width, 2 * width, both);
      return both;
    });
    const scores = take(Math.max(rows, LONGEST_SAID));
    const x = take(MOST_SAYINGS * width);
    const scratch = take(MOST_SAYINGS * (width * 6 + inner + rows + words));
    const pages = take(LONGEST_SAID * 2 * width);
    // Each thing said has a page: keys and values of each block.
    const pageSize = blocks * 2 * width;

    function next(after: Said[], spoken: number[], known: readonly (readonly number[])[]) {
      const count = after.length;
      const wordTable = at('words.weight');
      for (const [i, word] of spoken.entries()) {
        const from = word >= words ? pointed + (word - words) * width : wordTable + word * width;
        floats.copyWithin(scratch + i * width, from, from + width);
      }
      normalize('said_norm', scratch, count, width, x);
      for (const [i, rows] of known.entries())
        for (const row of rows) add(x + i * width, at('known.weight') + row * width, width);
      const said = after.map(one => ({ length: one.length + 1, keys: [...one.keys, take(pageSize)] }));
      const [queries, both, heard] = [
        scratch + count * width,
        scratch + 2 * count * width,
        scratch + 4 * count * width,
      ];
      for (let block = 0; block < blocks; block++) {
        const name = `decoder.${block}`;
        normalize(`${name}.own_norm`, x, count, width, scratch);
        linear(`${name}.own.query`, scratch, count, width, width, queries);
        linear(`${name}.own.key_value`, scratch, count, width, 2 * width, both);
        for (const [i, { keys }] of said.entries()) {
          const page = block * 2 * width;
          floats.copyWithin(keys.at(-1)! + page, both + i * 2 * width, both + (i + 1) * 2 * width);
          // The pages of one saying lie apart, so they are gathered first.
          for (const [k, key] of keys.entries())
            floats.copyWithin(pages + k * 2 * width, key + page, key + page + 2 * width);
          listen(queries + i * width, pages, keys.length, scores, heard + i * width, true);
        }
        linear(`${name}.own.out`, heard, count, width, width, scratch);
        add(x, scratch, count * width);
        normalize(`${name}.memory_norm`, x, count, width, scratch);
        linear(`${name}.memory.query`, scratch, count, width, width, queries);
        for (let i = 0; i < count; i++)
          listen(queries + i * width, textKeys[block]!, rows, scores, heard + i * width, false);
        linear(`${name}.memory.out`, heard, count, width, width, scratch);
        add(x, scratch, count * width);
        const hidden = scratch + count * width;
        normalize(`${name}.inner_norm`, x, count, width, scratch);
        linear(`${name}.up`, scratch, count, width, inner, hidden);
        for (let i = hidden; i < hidden + count * inner; i++) if (floats[i]! < 0) floats[i] = 0;
        linear(`${name}.down`, hidden, count, inner, width, scratch);
        add(x, scratch, count * width);
      }
      normalize('out_norm', x, count, width, scratch);
      const [wordsOut, asked, signsOut] = [1, 2, 3].map(part => scratch + part * count * width) as [
        number,
        number,
        number,
      ];
      kernel.multiply(scratch * FLOAT, wordTable * FLOAT, wordsOut * FLOAT, count, width, words);
      linear('point_query', scratch, count, width, width, asked);
      kernel.multiply(asked * FLOAT, pointKeys * FLOAT, signsOut * FLOAT, count, width, rows);
      const scale = 1 / Math.sqrt(width);
      const wordBias = at('word_bias');
      return said.map((one, i) => {
        const logChances = new Float32Array(words + rows);
        for (let word = 0; word < words; word++) {
          logChances[word] = floats[wordsOut + i * words + word]! * scale * 4 + floats[wordBias + word]!;
        }
        for (let sign = 0; sign < rows; sign++) logChances[words + sign] = floats[signsOut + i * rows + sign]! * scale;
        const highest = logChances.reduce((a, b) => Math.max(a, b));
        const whole = highest + Math.log(logChances.reduce((sum, one) => sum + Math.exp(one - highest), 0));
        return { logChances: logChances.map(one => one - whole), said: one };
      });
    }
    return { start: () => ({ length: 0, keys: [] }), next };
  }

  return { pieces: weights.pieces, read };
}

/** Near places count one by one, far ones by how many times as far they are. */
function stepOf(distance: number): number {
  const far = Math.abs(distance);
  const step = far <= 8 ? far : 8 + Math.round(Math.log2(far / 8) * 6);
  return Math.min(REACH, step) * Math.sign(distance) + REACH;
}
