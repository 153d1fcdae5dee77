/** "<range hero>": the place of an analysis in a text. "SPR < 3 and equity > 50%" is none. */
export const TOOL_TAG = /<([a-z]\w*(?: \w+)*)>/i;
