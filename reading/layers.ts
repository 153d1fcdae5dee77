import { startKernel } from './kernel';
import { FLOAT, type Weights } from './weights';

/** The memory in which a model works, its weights in it, and what every part of the model does with them. Places count in floats. */
export type Layers = ReturnType<typeof layLayers>;

/** Between these the curve bends; below it is 0, above it the value itself. */
const BENDS_TO = 6;
const CURVE_STEPS = 16384;

/** `room` is how many floats it needs beside the weights; `mostRows` and `widest` how much a layer takes in. */
export function layLayers({ tables }: Weights, room: number, mostRows: number, widest: number) {
  const lengthOf = (values: Float32Array | Int8Array) => Math.ceil(values.byteLength / FLOAT) + 4;
  const whole = [...tables.values()].reduce((sum, values) => sum + lengthOf(values), 0);
  const rounding = mostRows * (widest / 2 + 1) + 8;
  const memory = new WebAssembly.Memory({ initial: Math.ceil(((whole + rounding + room) * FLOAT) / 65536) + 1 });
  const kernel = startKernel(memory);
  const floats = new Float32Array(memory.buffer);
  const bytes = new Int8Array(memory.buffer);
  let top = 4;
  const take = (length: number) => {
    const at = top;
    top += (length + 3) & ~3;
    if (top > floats.length) throw new Error(`The text is too long to read: ${top} numbers`);
    return at;
  };
  const places = new Map<string, number>();
  for (const [name, values] of tables) {
    const at = take(Math.ceil(values.byteLength / FLOAT));
    if (values instanceof Int8Array) bytes.set(values, at * FLOAT);
    else floats.set(values, at);
    places.set(name, at);
  }
  const at = (name: string) => places.get(name)!;
  const rounded = take((mostRows * widest) / 2);
  const steps = take(mostRows);

  return {
    floats,
    bytes,
    kernel,
    at,
    /** Room for so many floats. It stays taken until `free` gives back all from one place on. */
    take,
    top: () => top,
    free: (from: number) => {
      top = from;
    },

    linear(name: string, x: number, rows: number, from: number, to: number, out: number) {
      kernel.round(x * FLOAT, rounded * FLOAT, steps * FLOAT, rows, from);
      const [weights, weightSteps, bias] = [at(`${name}.weight`), at(`${name}.weight.steps`), at(`${name}.bias`)];
      const given = [rounded, steps, weights, weightSteps, bias, out].map(place => place * FLOAT);
      kernel.weigh(...given, rows, from, to);
    },

    normalize(name: string, x: number, rows: number, width: number, out: number) {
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
          floats[out + row * width + i] =
            (floats[start + i]! - mean) * factor * floats[scale + i]! + floats[shift + i]!;
        }
      }
    },

    add(x: number, y: number, length: number) {
      for (let i = 0; i < length; i++) floats[x + i]! += floats[y + i]!;
    },

    /** Each value times the chance that a normal one lies below it. */
    bend(x: number, length: number) {
      for (let i = x; i < x + length; i++) {
        const value = floats[i]!;
        if (value <= -BENDS_TO) floats[i] = 0;
        else if (value < BENDS_TO) floats[i] = value * CURVE[((value + BENDS_TO) * (CURVE_STEPS / 2 / BENDS_TO)) | 0]!;
      }
    },
  };
}

/** The chance that a normal value lies below one, in steps from -6 to 6. */
const CURVE = Float32Array.from({ length: CURVE_STEPS }, (_, step) => {
  const value = ((step + 0.5) / CURVE_STEPS) * 2 * BENDS_TO - BENDS_TO;
  // The error function after Abramowitz and Stegun, 7.1.26
  const far = Math.abs(value) / Math.SQRT2;
  const t = 1 / (1 + 0.3275911 * far);
  const series = [1.061405429, -1.453152027, 1.421413741, -0.284496736, 0.254829592].reduce(
    (sum, one) => sum * t + one,
    0,
  );
  const outside = series * t * Math.exp(-far * far);
  return value < 0 ? outside / 2 : 1 - outside / 2;
});
