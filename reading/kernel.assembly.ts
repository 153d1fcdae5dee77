// The loops of the reader's model, in AssemblyScript: all numbers lie at addresses of one memory, 32-bit floats if nothing else is said.

/** out[r][c] = x[r] · y[c]. */
export function multiply(x: usize, y: usize, out: usize, rows: i32, inner: i32, columns: i32): void {
  const width = (<usize>inner) << 2;
  for (let r = 0; r < rows; r++) {
    for (let c = 0; c < columns; c++) {
      const other = y + <usize>c * width;
      let sum = f32x4.splat(0);
      for (let k: usize = 0; k < width; k += 16) sum = f32x4.add(sum, f32x4.mul(v128.load(x + k), v128.load(other + k)));
      store<f32>(out, total(sum));
      out += 4;
    }
    x += width;
  }
}

/** Whole numbers of 16 bits in place of each row: its greatest value becomes 8191, and `steps` tells how much 1 is. */
export function round(x: usize, rounded: usize, steps: usize, rows: i32, inner: i32): void {
  const width = (<usize>inner) << 2;
  for (let r = 0; r < rows; r++) {
    let most = f32x4.splat(1e-20);
    for (let k: usize = 0; k < width; k += 16) most = f32x4.max(most, f32x4.abs(v128.load(x + k)));
    const greatest = max(
      max(f32x4.extract_lane(most, 0), f32x4.extract_lane(most, 1)),
      max(f32x4.extract_lane(most, 2), f32x4.extract_lane(most, 3)),
    );
    store<f32>(steps, greatest / 8191);
    steps += 4;
    const factor = f32x4.splat(8191 / greatest);
    for (let k: usize = 0; k < width; k += 32) {
      const low = i32x4.trunc_sat_f32x4_s(f32x4.nearest(f32x4.mul(v128.load(x + k), factor)));
      const high = i32x4.trunc_sat_f32x4_s(f32x4.nearest(f32x4.mul(v128.load(x + k, 16), factor)));
      v128.store(rounded, i16x8.narrow_i32x4_s(low, high));
      rounded += 16;
    }
    x += width;
  }
}

/**
 * out[r][c] = bias[c] + x[r] · weights[c], four rows and two columns at a time. x is rounded, the weights are whole numbers of 8 bits,
 * and `steps` tells for both how much 1 is.
 */
export function weigh(x: usize, steps: usize, weights: usize, weightSteps: usize, bias: usize, out: usize, rows: i32, inner: i32, columns: i32): void {
  const width = (<usize>inner) << 1;
  const line = (<usize>columns) << 2;
  for (let c = 0; c < columns; c += 2) {
    const w0 = weights + <usize>(c * inner);
    const w1 = w0 + <usize>inner;
    const column = (<usize>c) << 2;
    for (let r = 0; r < rows; r += 4) {
      const x0 = x + <usize>r * width;
      const x1 = r + 1 < rows ? x0 + width : x0;
      const x2 = r + 2 < rows ? x1 + width : x0;
      const x3 = r + 3 < rows ? x2 + width : x0;
      let a0 = i32x4.splat(0);
      let a1 = a0;
      let a2 = a0;
      let a3 = a0;
      let b0 = a0;
      let b1 = a0;
      let b2 = a0;
      let b3 = a0;
      for (let k: usize = 0; k < width; k += 16) {
        const v0 = v128.load_ext<i8>(w0 + (k >> 1));
        const v1 = v128.load_ext<i8>(w1 + (k >> 1));
        let s = v128.load(x0 + k);
        a0 = i32x4.add(a0, i32x4.dot_i16x8_s(s, v0));
        b0 = i32x4.add(b0, i32x4.dot_i16x8_s(s, v1));
        s = v128.load(x1 + k);
        a1 = i32x4.add(a1, i32x4.dot_i16x8_s(s, v0));
        b1 = i32x4.add(b1, i32x4.dot_i16x8_s(s, v1));
        s = v128.load(x2 + k);
        a2 = i32x4.add(a2, i32x4.dot_i16x8_s(s, v0));
        b2 = i32x4.add(b2, i32x4.dot_i16x8_s(s, v1));
        s = v128.load(x3 + k);
        a3 = i32x4.add(a3, i32x4.dot_i16x8_s(s, v0));
        b3 = i32x4.add(b3, i32x4.dot_i16x8_s(s, v1));
      }
      const step0 = load<f32>(weightSteps + column);
      const step1 = load<f32>(weightSteps + column, 4);
      const base0 = load<f32>(bias + column);
      const base1 = load<f32>(bias + column, 4);
      let at = out + <usize>r * line + column;
      let step = steps + ((<usize>r) << 2);
      keep(at, a0, b0, load<f32>(step), step0, step1, base0, base1);
      if (r + 1 < rows) keep(at + line, a1, b1, load<f32>(step, 4), step0, step1, base0, base1);
      if (r + 2 < rows) keep(at + 2 * line, a2, b2, load<f32>(step, 8), step0, step1, base0, base1);
      if (r + 3 < rows) keep(at + 3 * line, a3, b3, load<f32>(step, 12), step0, step1, base0, base1);
    }
  }
}

// @ts-expect-error: a decorator of AssemblyScript
@inline
function keep(at: usize, a: v128, b: v128, step: f32, step0: f32, step1: f32, base0: f32, base1: f32): void {
  store<f32>(at, <f32>whole(a) * step * step0 + base0);
  store<f32>(at, <f32>whole(b) * step * step1 + base1, 4);
}

// @ts-expect-error: a decorator of AssemblyScript
@inline
function whole(v: v128): i32 {
  return i32x4.extract_lane(v, 0) + i32x4.extract_lane(v, 1) + i32x4.extract_lane(v, 2) + i32x4.extract_lane(v, 3);
}

// @ts-expect-error: a decorator of AssemblyScript
@inline
function total(v: v128): f32 {
  return f32x4.extract_lane(v, 0) + f32x4.extract_lane(v, 1) + f32x4.extract_lane(v, 2) + f32x4.extract_lane(v, 3);
}

/** e to the power of x, for x up to 0. The one of AssemblyScript keeps a table in the memory that is all ours. */
function exp(x: f32): f32 {
  const power: f32 = max<f32>(x, -87) * 1.44269504;
  const whole: f32 = nearest<f32>(power);
  const part: f32 = (power - whole) * 0.69314718;
  let raised: f32 = 0.041666668 + part * 0.008333334;
  raised = 0.16666667 + part * raised;
  raised = 0.5 + part * raised;
  raised = <f32>1 + part * (<f32>1 + part * raised);
  return raised * reinterpret<f32>((<i32>whole + 127) << 23);
}

/**
 * What one row takes over from others, for one head: weights by its likeness to their keys and by `bias`, and then their values.
 * Keys and values lie in rows of `step` bytes; `scores` is room for one figure a column.
 */
export function attend(query: usize, keys: usize, values: usize, bias: usize, scores: usize, out: usize, columns: i32, size: i32, step: i32): void {
  const width = (<usize>size) << 2;
  const scale: f32 = 1 / Mathf.sqrt(<f32>size);
  let top: f32 = -1e9;
  for (let c = 0; c < columns; c++) {
    const key = keys + <usize>c * <usize>step;
    let likeness = f32x4.splat(0);
    for (let k: usize = 0; k < width; k += 16) {
      likeness = f32x4.add(likeness, f32x4.mul(v128.load(query + k), v128.load(key + k)));
    }
    const score = total(likeness) * scale + (bias ? load<f32>(bias + ((<usize>c) << 2)) : 0);
    store<f32>(scores + ((<usize>c) << 2), score);
    if (score > top) top = score;
  }
  let sum: f32 = 0;
  for (let c = 0; c < columns; c++) {
    const at = scores + ((<usize>c) << 2);
    const weight = exp(load<f32>(at) - top);
    store<f32>(at, weight);
    sum += weight;
  }
  for (let k: usize = 0; k < width; k += 16) v128.store(out + k, f32x4.splat(0));
  for (let c = 0; c < columns; c++) {
    const weight = f32x4.splat(load<f32>(scores + ((<usize>c) << 2)) / sum);
    const value = values + <usize>c * <usize>step;
    for (let k: usize = 0; k < width; k += 16) {
      v128.store(out + k, f32x4.add(v128.load(out + k), f32x4.mul(weight, v128.load(value + k))));
    }
  }
}
