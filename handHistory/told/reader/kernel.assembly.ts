// The loops of the reader's model, in AssemblyScript: all numbers are 32-bit floats at addresses of one memory.

/** out[r][c] = bias[c] + x[r] · weights[c], four rows and two columns at a time. */
export function multiply(x: usize, weights: usize, bias: usize, out: usize, rows: i32, inner: i32, columns: i32): void {
  const width = (<usize>inner) << 2;
  for (let r = 0; r < rows; r += 4) {
    const x0 = x + <usize>r * width;
    const x1 = r + 1 < rows ? x0 + width : x0;
    const x2 = r + 2 < rows ? x1 + width : x0;
    const x3 = r + 3 < rows ? x2 + width : x0;
    const left = rows - r;
    for (let c = 0; c < columns; c += 2) {
      const w0 = weights + <usize>c * width;
      const w1 = c + 1 < columns ? w0 + width : w0;
      let a0 = f32x4.splat(0);
      let a1 = a0;
      let a2 = a0;
      let a3 = a0;
      let b0 = a0;
      let b1 = a0;
      let b2 = a0;
      let b3 = a0;
      for (let k: usize = 0; k < width; k += 16) {
        const v0 = v128.load(w0 + k);
        const v1 = v128.load(w1 + k);
        let s = v128.load(x0 + k);
        a0 = f32x4.add(a0, f32x4.mul(s, v0));
        b0 = f32x4.add(b0, f32x4.mul(s, v1));
        s = v128.load(x1 + k);
        a1 = f32x4.add(a1, f32x4.mul(s, v0));
        b1 = f32x4.add(b1, f32x4.mul(s, v1));
        s = v128.load(x2 + k);
        a2 = f32x4.add(a2, f32x4.mul(s, v0));
        b2 = f32x4.add(b2, f32x4.mul(s, v1));
        s = v128.load(x3 + k);
        a3 = f32x4.add(a3, f32x4.mul(s, v0));
        b3 = f32x4.add(b3, f32x4.mul(s, v1));
      }
      const line = (<usize>columns) << 2;
      let at = out + <usize>r * line + ((<usize>c) << 2);
      const base0 = bias ? load<f32>(bias + ((<usize>c) << 2)) : 0;
      const hasTwo = c + 1 < columns;
      const base1 = bias && hasTwo ? load<f32>(bias + ((<usize>c) << 2), 4) : 0;
      store<f32>(at, total(a0) + base0);
      if (hasTwo) store<f32>(at, total(b0) + base1, 4);
      if (left < 2) continue;
      at += line;
      store<f32>(at, total(a1) + base0);
      if (hasTwo) store<f32>(at, total(b1) + base1, 4);
      if (left < 3) continue;
      at += line;
      store<f32>(at, total(a2) + base0);
      if (hasTwo) store<f32>(at, total(b2) + base1, 4);
      if (left < 4) continue;
      at += line;
      store<f32>(at, total(a3) + base0);
      if (hasTwo) store<f32>(at, total(b3) + base1, 4);
    }
  }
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
