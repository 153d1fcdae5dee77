/** 'What is a "range", you keep using that word' */
const ASKS_MEANING =
  /^(?:\w+,? )?wh?at(?:['’]?s| is| are| does)? (?:an? )?["“]?([^,"”?]+?)["”]?(?: mean\w*)?(?: (?:please|pls|plz|exactly|again|btw))?(?:,.*)?\W*$/i;

/** "What is a c-bet?" "What are equity and outs?" The words whose meaning may be asked for. */
export const wordsAsked = (text: string): string[] => ASKS_MEANING.exec(text)?.[1]?.split(/,? and /) ?? [];
