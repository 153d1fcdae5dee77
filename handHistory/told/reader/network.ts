/*
 * Runs the trained model on numbers that lie in one WebAssembly memory. `loadNetwork` unpacks the
 * weights and reserves the memory once; `read` encodes a text behind the weights; `next` lengthens
 * several sayings by one step each and scores what may follow. Nothing is freed piece by piece:
 * `top` grows until `read` sets it back to `afterWeights`, so a reading and its sayings are void
 * once another text is read. Positions count floats here, and are multiplied by FLOAT for the
 * kernel, which counts bytes.
 */
import { FEATURE_ROWS } from './features';
import { startKernel } from './kernel';

/**
 * The trained model: an encoder over the signs of a text, and a decoder that says a line word by word, or points at a sign. How it
 * came about stands in tools/toldReader.
 */
export type Network = {
  /** Reads a text, given by the features of its signs. What it answers serves until the next text is read. */
  read(features: number[][]): NetworkReading;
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
/**
 * `pages` and `scores` have room for no more steps than this, so a saying must end by then.
 */
const LONGEST_SAID = 160;
/** So many sayings go on side by side. */
const MOST_SAYINGS = 32;
const MOST_SIGNS = 500;
const FLOAT = 4;

export function loadNetwork(bytes: Uint8Array): Network {
  const tables = readTables(bytes);
  const weightCount = [...tables.values()].reduce((sum, { length }) => sum + length + 8, 0);
  // The sizes are taken from the lengths of the biases. `width` divided by HEADS must be a
  // multiple of 4, since `attend` takes four floats at a time.
  const inner = tables.get('encoder.0.up.bias')!.length;
  const words = tables.get('word_bias')!.length;
  const width = tables.get('sign_norm.bias')!.length;
  const headWidth = width / HEADS;
  /** Waves say how far into the text a sign lies. */
  const waveLengths = Array.from({ length: width / 2 }, (_, i) => 4 ** ((i / (width / 2 - 1)) * 5));
  const encoders = countOf(tables, 'encoder');
  const decoders = countOf(tables, 'decoder');

  // Counted ahead for the longest text, and for a page for each of MOST_SAYINGS at each of
  // LONGEST_SAID steps. Whoever takes more room below must add it here, or a long text may throw.
  const room =
    weightCount +
    MOST_SIGNS * (width * (10 + 2 * decoders) + inner + HEADS * 4) +
    MOST_SAYINGS * (width * 7 + inner + MOST_SIGNS + words) +
    LONGEST_SAID * (MOST_SAYINGS * decoders + 2) * 2 * width;
  const memory = new WebAssembly.Memory({ initial: Math.ceil((room * FLOAT) / 65536) + 1 });
  const { multiply, round, weigh, attend } = startKernel(memory);
  const floats = new Float32Array(memory.buffer);
  // Place 0 stays empty, because `attend` takes a bias at address 0 to mean that there is none.
  let top = 4;
  const take = (length: number) => {
    const at = top;
    // Rounded up to four floats, one vector of the kernel: 5 floats take 8.
    top += (length + 3) & ~3;
    if (top > floats.length) throw new Error(`The text is too long to read: ${top} numbers`);
    return at;
  };
  const places = new Map<string, number>();
  for (const [name, values] of tables) {
    // Weights stay as small as they are stored: most of the time goes by waiting for them.
    const at = take(values instanceof Int8Array ? values.length / FLOAT : values.length);
    new (values instanceof Int8Array ? Int8Array : Float32Array)(memory.buffer, at * FLOAT).set(values);
    places.set(name, at);
  }
  const at = (name: string) => places.get(name)!;

  /** How much attention each distance gets, from as far back as a text is long, and for each head in turn. */
  const attention = new Map(
    ['encoder', 'decoder'].map(part => {
      const steps = at(`${part}_distance.bias`);
      const table = take(HEADS * 2 * MOST_SIGNS);
      for (let i = 0; i < HEADS * 2 * MOST_SIGNS; i++) {
        const head = Math.floor(i / (2 * MOST_SIGNS));
        const distance = (i % (2 * MOST_SIGNS)) - MOST_SIGNS;
        floats[table + i] = floats[steps + head * (2 * REACH + 1) + stepOf(distance)]!;
      }
      return [part, table];
    }),
  );
  // The place of distance 0 for a head. With the row's own number taken off, column c falls on
  // distance c - row: in row 3, column 1 reads the bias for -2.
  const distancesOf = (part: 'encoder' | 'decoder', head: number) => attention.get(part)! + (2 * head + 1) * MOST_SIGNS;

  // Two bytes a number, hence half as many floats. Each call of `linear` overwrites this and
  // `steps`.
  const rounded = take((Math.max(MOST_SIGNS, MOST_SAYINGS) * Math.max(width, inner)) / 2);
  const steps = take(MOST_SIGNS);
  const afterWeights = top;

  function linear(name: string, x: number, rows: number, from: number, to: number, out: number) {
    round(x * FLOAT, rounded * FLOAT, steps * FLOAT, rows, from);
    const [weights, weightSteps, bias] = [at(`${name}.weight`), at(`${name}.weight.steps`), at(`${name}.bias`)];
    weigh(
      ...([rounded, steps, weights, weightSteps, bias, out].map(place => place * FLOAT) as number[]),
      rows,
      from,
      to,
    );
  }

  // Brings each row to mean 0 and spread 1 before the learned scale and shift: [1, 3] has mean 2
  // and spread 1, and becomes nearly [-1, 1]. The 1e-5 keeps a row of equal numbers from a
  // division by zero.
  function normalize(name: string, x: number, rows: number, out: number) {
    const [scale, shift] = [at(`${name}.weight`), at(`${name}.bias`)];
    for (let row = 0; row < rows; row++) {
      const start = x + row * width;
      let mean = 0;
      for (let i = 0; i < width; i++) mean += floats[start + i]!;
      mean /= width;
      let spread = 0;
      for (let i = 0; i < width; i++) spread += (floats[start + i]! - mean) ** 2;
      const factor = 1 / Math.sqrt(spread / width + 1e-5);
      for (let i = 0; i < width; i++) {
        floats[out + row * width + i] = (floats[start + i]! - mean) * factor * floats[scale + i]! + floats[shift + i]!;
      }
    }
  }

  const add = (x: number, y: number, length: number) => {
    for (let i = 0; i < length; i++) floats[x + i]! += floats[y + i]!;
  };

  function think(name: string, x: number, rows: number, scratch: number) {
    const hidden = scratch + rows * width;
    normalize(`${name}.inner_norm`, x, rows, scratch);
    linear(`${name}.up`, scratch, rows, width, inner, hidden);
    for (let i = hidden; i < hidden + rows * inner; i++) if (floats[i]! < 0) floats[i] = 0;
    linear(`${name}.down`, hidden, rows, inner, width, scratch);
    add(x, scratch, rows * width);
  }

  function encode(features: number[][]): { memory: number; rows: number } {
    const rows = features.length;
    const x = take(rows * width);
    const signs = at('signs.weight');
    // Attention needs five parts of rows · width: the normalized rows, the queries, keys with
    // values (two parts) and the result. `think` then uses the same room for its `inner` numbers.
    const scratch = take(rows * (width + Math.max(inner, 4 * width)) + 8);
    // The features of a sign are added up here, where an earlier text may have left its numbers.
    floats.fill(0, scratch, scratch + rows * width);
    for (const [row, list] of features.entries()) {
      for (const feature of list) add(scratch + row * width, signs + (feature % FEATURE_ROWS) * width, width);
    }
    normalize('sign_norm', scratch, rows, x);
    // The wavelengths run from 1 to 4 ** 5 = 1024 signs. Sines go to the first half of a row,
    // cosines to the second.
    for (let row = 0; row < rows; row++) {
      for (let i = 0; i < width / 2; i++) {
        const wave = row / waveLengths[i]!;
        floats[x + row * width + i]! += Math.sin(wave) / 2;
        floats[x + row * width + width / 2 + i]! += Math.cos(wave) / 2;
      }
    }
    const scores = take(rows);
    for (let block = 0; block < encoders; block++) {
      const name = `encoder.${block}`;
      const [queries, both, out] = [scratch + rows * width, scratch + 2 * rows * width, scratch + 4 * rows * width];
      normalize(`${name}.own_norm`, x, rows, scratch);
      linear(`${name}.own.query`, scratch, rows, width, width, queries);
      linear(`${name}.own.key_value`, scratch, rows, width, 2 * width, both);
      for (let row = 0; row < rows; row++) {
        for (let head = 0; head < HEADS; head++) {
          // A row of `both` holds `width` numbers of keys and then as many of values, and each
          // head has its slice of either. So the next key lies 2 · width further on.
          const own = both + head * headWidth;
          attend(
            (queries + row * width + head * headWidth) * FLOAT,
            own * FLOAT,
            (own + width) * FLOAT,
            (distancesOf('encoder', head) - row) * FLOAT,
            scores * FLOAT,
            (out + row * width + head * headWidth) * FLOAT,
            rows,
            headWidth,
            2 * width * FLOAT,
          );
        }
      }
      linear(`${name}.own.out`, out, rows, width, width, scratch);
      add(x, scratch, rows * width);
      think(name, x, rows, scratch);
    }
    const memory = take(rows * width);
    normalize('memory_norm', x, rows, memory);
    return { memory, rows };
  }

  function read(features: number[][]): NetworkReading {
    top = afterWeights;
    const { memory: text, rows } = encode(features.slice(0, MOST_SIGNS));
    // `pointed` is what the decoder takes in after it has pointed at a sign; `pointKeys` is what
    // its query is compared with when it chooses one.
    const pointed = take(rows * width);
    linear('pointed', text, rows, width, width, pointed);
    const pointKeys = take(rows * width);
    linear('point_key', text, rows, width, width, pointKeys);
    const textKeys = Array.from({ length: decoders }, (_, block) => {
      const both = take(rows * 2 * width);
      linear(`decoder.${block}.memory.key_value`, text, rows, width, 2 * width, both);
      return both;
    });
    const scores = take(Math.max(rows, LONGEST_SAID));
    const x = take(MOST_SAYINGS * width);
    const scratch = take(MOST_SAYINGS * (width * 6 + inner + rows + words));
    // Each thing said has a page: keys and values of each block.
    const pageSize = decoders * 2 * width;

    // `after`, `spoken` and `known` have one entry for each saying, in the same order. There may
    // be MOST_SAYINGS at most, as `x` and `scratch` have no room for more.
    function next(after: Said[], spoken: number[], known: readonly (readonly number[])[]) {
      const count = after.length;
      const wordTable = at('words.weight');
      for (const [i, word] of spoken.entries()) {
        // Codes from `words` on are signs: if there were 50 words, 52 would be sign 2.
        const from = word >= words ? pointed + (word - words) * width : wordTable + word * width;
        floats.copyWithin(scratch + i * width, from, from + width);
      }
      normalize('said_norm', scratch, count, x);
      for (const [i, rows] of known.entries())
        for (const row of rows) add(x + i * width, at('known.weight') + row * width, width);
      // The old saying is left as it was and its pages are shared, so several can go on from the
      // same one. Only the new page is written to.
      const said = after.map(one => ({ length: one.length + 1, keys: [...one.keys, take(pageSize)] }));
      const [queries, both, out] = [scratch + count * width, scratch + 2 * count * width, scratch + 4 * count * width];
      for (let block = 0; block < decoders; block++) {
        const name = `decoder.${block}`;
        normalize(`${name}.own_norm`, x, count, scratch);
        linear(`${name}.own.query`, scratch, count, width, width, queries);
        linear(`${name}.own.key_value`, scratch, count, width, 2 * width, both);
        for (const [i, { keys }] of said.entries()) {
          // The keys and values of this step must be on its page before the pages are gathered,
          // because a step attends to itself too.
          floats.copyWithin(keys.at(-1)! + block * 2 * width, both + i * 2 * width, both + (i + 1) * 2 * width);
          // The pages of one saying lie apart, so they are gathered first.
          const length = keys.length;
          const gathered = pages;
          for (const [k, page] of keys.entries()) {
            const from = page + block * 2 * width;
            floats.copyWithin(gathered + k * 2 * width, from, from + 2 * width);
          }
          // Only what has been said so far is seen: the last page is at distance 0, the one before
          // it at -1.
          for (let head = 0; head < HEADS; head++) {
            const own = gathered + head * headWidth;
            attend(
              (queries + i * width + head * headWidth) * FLOAT,
              own * FLOAT,
              (own + width) * FLOAT,
              (distancesOf('decoder', head) - length + 1) * FLOAT,
              scores * FLOAT,
              (out + i * width + head * headWidth) * FLOAT,
              length,
              headWidth,
              2 * width * FLOAT,
            );
          }
        }
        linear(`${name}.own.out`, out, count, width, width, scratch);
        add(x, scratch, count * width);
        normalize(`${name}.memory_norm`, x, count, scratch);
        linear(`${name}.memory.query`, scratch, count, width, width, queries);
        for (let i = 0; i < count; i++) {
          for (let head = 0; head < HEADS; head++) {
            const own = textKeys[block]! + head * headWidth;
            attend(
              (queries + i * width + head * headWidth) * FLOAT,
              own * FLOAT,
              (own + width) * FLOAT,
              0,
              scores * FLOAT,
              (out + i * width + head * headWidth) * FLOAT,
              rows,
              headWidth,
              2 * width * FLOAT,
            );
          }
        }
        linear(`${name}.memory.out`, out, count, width, width, scratch);
        add(x, scratch, count * width);
        think(name, x, count, scratch);
      }
      normalize('out_norm', x, count, scratch);
      // The word scores have count · width floats before `asked` begins. So there may be no more
      // words than `width`, or the `linear` for `asked` would write over them.
      const [wordsOut, asked, signsOut] = [
        scratch + count * width,
        scratch + 2 * count * width,
        scratch + 3 * count * width,
      ];
      multiply(scratch * FLOAT, wordTable * FLOAT, wordsOut * FLOAT, count, width, words);
      linear('point_query', scratch, count, width, width, asked);
      multiply(asked * FLOAT, pointKeys * FLOAT, signsOut * FLOAT, count, width, rows);
      const scale = 1 / Math.sqrt(width);
      const wordBias = at('word_bias');
      return said.map((one, i) => {
        const logChances = new Float32Array(words + rows);
        for (let word = 0; word < words; word++) {
          logChances[word] = floats[wordsOut + i * words + word]! * scale * 4 + floats[wordBias + word]!;
        }
        for (let sign = 0; sign < rows; sign++) logChances[words + sign] = floats[signsOut + i * rows + sign]! * scale;
        const highest = logChances.reduce((a, b) => Math.max(a, b));
        // With the highest taken off first, exp can't overflow. Two scores of 1000 give 1000 +
        // log(1 + 1), so each ends at -0.69. Words and signs share this one sum, and so compete
        // with each other.
        const whole = highest + Math.log(logChances.reduce((sum, one) => sum + Math.exp(one - highest), 0));
        return { logChances: logChances.map(one => one - whole), said: one };
      });
    }
    const pages = take(LONGEST_SAID * 2 * width);
    return { start: () => ({ length: 0, keys: [] }), next };
  }

  return { read };
}

/** Near places count one by one, far ones by how many times as far they are. */
function stepOf(distance: number): number {
  // 8 stays 8, 16 gives 8 + 6 = 14, and 128 gives 32, where it is capped. Shifted by REACH,
  // distance -16 lands on 18 and 0 on 32, so the result lies between 0 and 64.
  const far = Math.abs(distance);
  const step = far <= 8 ? far : 8 + Math.round(Math.log2(far / 8) * 6);
  return Math.min(REACH, step) * Math.sign(distance) + REACH;
}

/**
 * `encoder.0.up.bias` counts towards block 0, while `encoder_distance.bias` lacks the dot and is
 * left out. Blocks must be numbered from 0 without gaps, since the loops build their names from
 * the count.
 */
const countOf = (tables: ReadonlyMap<string, unknown>, part: string) =>
  new Set([...tables.keys()].filter(name => name.startsWith(`${part}.`)).map(name => name.split('.')[1])).size;

type Table = { name: string; shape: number[]; isLarge: boolean };

/** The weights by name. Those of a linear layer stay whole numbers, and `NAME.steps` tells for each row how much 1 is. */
function readTables(bytes: Uint8Array): Map<string, Float32Array | Int8Array> {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  // The bytes begin with the length of a JSON list, then come the list and the tables in its
  // order. `at` walks through them, so each table must be read in full before the next.
  const head = view.getUint32(0, true);
  const tables: Table[] = JSON.parse(new TextDecoder().decode(bytes.subarray(4, 4 + head)));
  let at = 4 + head;
  const floatsAt = (count: number) => {
    const out = new Float32Array(count);
    // Read one by one, as a Float32Array can't be laid over bytes that don't start at a multiple
    // of 4.
    for (let i = 0; i < count; i++) out[i] = view.getFloat32(at + i * FLOAT, true);
    at += count * FLOAT;
    return out;
  };
  const out = new Map<string, Float32Array | Int8Array>();
  const isLinear = (name: string) => tables.some(table => table.name === name.replace(/weight$/, 'bias'));
  for (const { name, shape, isLarge } of tables) {
    const count = shape.reduce((product, side) => product * side, 1);
    if (!isLarge) {
      out.set(name, floatsAt(count));
      continue;
    }
    const steps = floatsAt(shape[0]!);
    const values = new Int8Array(bytes.buffer, bytes.byteOffset + at, count);
    // Filled up to four bytes: 10 numbers take 12.
    at += (count + 3) & ~3;
    if (isLinear(name)) {
      out.set(name, values).set(`${name}.steps`, steps);
      continue;
    }
    const floats = new Float32Array(count);
    // A large table without a bias of its own name turns into floats, each number times the step
    // of its row: with 4 columns, number 6 lies in row 1.
    for (let i = 0; i < count; i++) floats[i] = values[i]! * steps[Math.floor(i / shape[1]!)]!;
    out.set(name, floats);
  }
  return out;
}
