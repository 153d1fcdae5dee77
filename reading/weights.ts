/** How many bytes a number takes. */
export const FLOAT = 4;

/** The weights of a trained model, by name. */
export type Weights = {
  /**
   * Those of a linear layer and of the table of signs are whole numbers, and `NAME.steps` tells for each row how much 1 is: most of the
   * time goes by waiting for them.
   */
  tables: ReadonlyMap<string, Float32Array | Int8Array>;
  /** The words and pieces of words that the model knows, by their rows in the table of signs. */
  pieces: ReadonlyMap<string, number>;
};

type Head = { tables: { name: string; shape: number[]; isLarge: boolean }[]; pieces: string[] };

export function readWeights(bytes: Uint8Array): Weights {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const length = view.getUint32(0, true);
  const head: Head = JSON.parse(new TextDecoder().decode(bytes.subarray(4, 4 + length)));
  let at = 4 + length;
  const floatsAt = (count: number) => {
    const out = new Float32Array(count);
    for (let i = 0; i < count; i++) out[i] = view.getFloat32(at + i * FLOAT, true);
    at += count * FLOAT;
    return out;
  };
  const tables = new Map<string, Float32Array | Int8Array>();
  const names = new Set(head.tables.map(({ name }) => name));
  const staysWhole = (name: string) => name === 'signs.weight' || names.has(name.replace(/weight$/, 'bias'));
  for (const { name, shape, isLarge } of head.tables) {
    const count = shape.reduce((product, side) => product * side, 1);
    if (!isLarge) {
      tables.set(name, floatsAt(count));
      continue;
    }
    const steps = floatsAt(shape[0]!);
    const values = new Int8Array(bytes.buffer, bytes.byteOffset + at, count);
    at += (count + 3) & ~3;
    if (staysWhole(name)) tables.set(name, values).set(`${name}.steps`, steps);
    else
      tables.set(
        name,
        Float32Array.from(values, (value, i) => value * steps[Math.floor(i / shape[1]!)]!),
      );
  }
  return { tables, pieces: new Map(head.pieces.map((piece, row) => [piece, row])) };
}

/** How many blocks the encoder or the decoder has. */
export const blocksOf = ({ tables }: Weights, part: 'encoder' | 'decoder') =>
  new Set([...tables.keys()].filter(name => name.startsWith(`${part}.`)).map(name => name.split('.')[1])).size;
