import { fnv1a } from '../../words/fnv1a';

/** The signed hash without its sign, from 0 to 2^31. Only that of an empty text is larger: it has no sign yet. */
export const caseFileSeedHash = (text: string) => (text === '' ? fnv1a(text) : Math.abs(fnv1a(text) | 0));

export const saltedHash = (seed: string, salt: string) => caseFileSeedHash(`${seed}:${salt}`);

/** Always the same of the values for the same seed. */
export const seededPick = <Value>(seed: string, salt: string, values: readonly Value[]): Value =>
  values[saltedHash(seed, salt) % values.length]!;
