/** A piece of SQL and the values of its question marks. */
export type Condition = [sql: string, ...values: unknown[]];

/** What each field of a filter asks of a row. Null asks nothing. */
export type Conditions<Filter> = {
  [Field in keyof Filter]?: (value: NonNullable<Filter[Field]>, filter: Filter) => Condition | null;
};

/** All that the filter asks for, joined with "and". A field that is absent, 0, or an empty text or list asks nothing. */
export function conditionsOf<Filter extends object>(filter: Filter, conditions: Conditions<Filter>) {
  const asked = (Object.keys(conditions) as (keyof Filter)[]).flatMap(field => {
    const value = filter[field];
    const condition = isSet(value) ? conditions[field]!(value, filter) : null;
    return condition ? [condition] : [];
  });
  return {
    sql: asked.map(([sql]) => `(${sql})`).join(' AND ') || '1',
    values: asked.flatMap(([, ...values]) => values),
  };
}

/** The list travels as one value, so a statement takes any number of entries. */
export const isIn = (expression: string, list: readonly unknown[]): Condition => [
  `${expression} IN (SELECT value FROM json_each(?))`,
  JSON.stringify(list),
];

/** What the chosen labels stand for, joined with "or". A label that the table does not have is left out. */
export function anyLabel(table: ReadonlyMap<string, string>, labels: readonly string[]): Condition | null {
  const alternatives = labels.flatMap(label => table.get(label) ?? []);
  return alternatives.length > 0 ? [alternatives.join(' OR ')] : null;
}

function isSet<Value>(value: Value): value is NonNullable<Value> {
  return value === false || (Array.isArray(value) ? value.length > 0 : Boolean(value));
}
