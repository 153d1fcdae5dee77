/** A piece of SQL and the values of its question marks. */
export type Condition = [sql: string, ...values: unknown[]];
type Maybe<Value> = Value | null | undefined | false | '' | 0;

/** Joins conditions with "and". One that is not set is written as false, null, an empty text or 0. */
export const allOf = (conditions: Maybe<Condition>[]) => join(conditions, ' AND ', '1');

function join(conditions: Maybe<Condition>[], word: string, otherwise: string) {
  const set = conditions.filter(condition => !!condition);
  return {
    sql: set.map(([sql]) => `(${sql})`).join(word) || otherwise,
    values: set.flatMap(([, ...values]) => values),
  };
}
