/**
 * Makes one object of several, such as a service of parts that each have their own file. Two parts with a name in common don't
 * compile, and the compiler says which name: in a plain spread the later part would win, and nobody would hear of it.
 */
export const joinParts = <Parts extends object[]>(...parts: Distinct<Parts>) =>
  Object.assign({}, ...parts) as Joined<Parts>;

/** The parts themselves. In the place of one that shares a name stands what the compiler then shows. */
type Distinct<Parts> = {
  [Place in keyof Parts]: [keyof Parts[Place] & SharedName<Parts>] extends [never]
    ? Parts[Place]
    : `Another part has ${keyof Parts[Place] & SharedName<Parts> & string} too`;
};
type SharedName<Parts> = Parts extends [infer First, ...infer Rest]
  ? (keyof First & keyof Joined<Rest>) | SharedName<Rest>
  : never;
type Joined<Parts> = Parts extends [infer First, ...infer Rest] ? First & Joined<Rest> : unknown;
