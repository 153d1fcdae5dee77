import { TOOL_TAG } from './toolTags';

/** What would break, or show its markup, with a link in it: code, other links, addresses, tool tags, names of sections. */
const CLOSED = [
  /```.*?(?:```|$)/,
  /`[^`]+`/,
  /\[[^\]]*\]\([^)]*\)/,
  /\b(?:https?:\/\/|www\.)\S+/,
  TOOL_TAG,
  /\*\*\w+:\*\*/,
]
  .map(({ source }) => source)
  .join('|');

/**
 * Links the first mention of a phrase, whatever its capitals. Only whole words count, and none that directly follows one of
 * the characters in `notAfter`. Null when there is none.
 */
export function linkFirstMention(text: string, phrase: string, address: string, notAfter = '[') {
  const literal = phrase.replace(/[^\w\s]/g, '\\$&');
  const mentions = new RegExp(`${CLOSED}|(?<![${notAfter}])\\b(?<mention>${literal})\\b(?!\\]\\()`, 'gis');
  for (const { index, groups } of text.matchAll(mentions)) {
    const mention = groups?.mention;
    if (!mention) continue;
    const after = text.slice(index + mention.length);
    return { text: `${text.slice(0, index)}[${mention}](${address})${after}`, mention };
  }
  return null;
}
