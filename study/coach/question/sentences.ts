/** The point in "2.5bb" ends no sentence. */
export const SENTENCE_END = /(?<=[?!\n])|(?<=\.)(?=\s|$)/;
