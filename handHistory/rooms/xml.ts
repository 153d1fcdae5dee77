/** One element of an XML text, with its start tag as written and the line on which that stands. */
export type XmlElement = {
  name: string;
  attributes: ReadonlyMap<string, string>;
  children: XmlElement[];
  text: string;
  tag: string;
  lineno: number;
};

/**
 * Reads an XML text that a poker client wrote, and asks little of it: elements that nobody closed end with their parent,
 * stray closing tags and characters are passed over, the encoding claim is ignored. Answers a nameless element that holds
 * the outermost ones. It knows no document types and no entities but the five of XML, so a text can't make it grow.
 */
export function readXml(xml: string): XmlElement {
  const root: XmlElement = { name: '', attributes: new Map(), children: [], text: '', tag: '', lineno: 0 };
  const open = [root];
  let position = 0;
  let lineno = 0;
  let lineEnd = indexOrEnd(xml, '\n', 0);

  const moveTo = (next: number) => {
    position = Math.min(next, xml.length);
    for (; lineEnd < position; lineEnd = indexOrEnd(xml, '\n', lineEnd + 1)) lineno++;
  };

  while (position < xml.length) {
    const parent = open.at(-1) ?? root;
    const start = indexOrEnd(xml, '<', position);
    parent.text += decodeEntities(xml.slice(position, start));
    moveTo(start);

    const second = xml[start + 1];
    if (second === '?' || second === '!') {
      moveTo(indexOrEnd(xml, xml.startsWith('<!--', start) ? '-->' : '>', start) + 1);
    } else if (second === '/') {
      const end = indexOrEnd(xml, '>', start);
      const closed = open.findLastIndex(element => element.name === xml.slice(start + 2, end).trim());
      if (closed > 0) open.length = closed;
      moveTo(end + 1);
    } else if (second !== undefined && /[a-z_]/i.test(second)) {
      const end = tagEnd(xml, start);
      const tag = xml.slice(start, end);
      const name = /^<([\w:.-]+)/.exec(tag)![1]!;
      const element = { name, attributes: readAttributes(tag, name.length + 1), children: [], text: '', tag, lineno };
      parent.children.push(element);
      if (!tag.endsWith('/>')) open.push(element);
      moveTo(end);
    } else {
      moveTo(start + 1);
    }
  }
  return root;
}

/** The first child of that name, or its own child when more names follow. */
export const childOf = (element: XmlElement | undefined, ...path: string[]) =>
  path.reduce<XmlElement | undefined>((parent, name) => parent?.children.find(child => child.name === name), element);

export const childrenOf = (element: XmlElement | undefined, name: string) =>
  element?.children.filter(child => child.name === name) ?? [];

const indexOrEnd = (text: string, mark: string, from: number) => {
  const index = text.indexOf(mark, from);
  return index === -1 ? text.length : index;
};

/** Behind the ">" that ends the tag. One within quotes belongs to a value, such as a player's name. */
function tagEnd(xml: string, start: number): number {
  let quote = 0;
  for (let at = start; at < xml.length; at++) {
    const code = xml.charCodeAt(at);
    if (quote) quote = code === quote ? 0 : quote;
    else if (code === DOUBLE_QUOTE || code === SINGLE_QUOTE) quote = code;
    else if (code === TAG_END) return at + 1;
  }
  return xml.length;
}

const DOUBLE_QUOTE = 34;
const SINGLE_QUOTE = 39;
const TAG_END = 62;

function readAttributes(tag: string, start: number): Map<string, string> {
  const attributes = new Map<string, string>();
  for (let at = start; ; ) {
    const equals = tag.indexOf('=', at);
    const quote = /["']/.exec(tag.slice(equals + 1, equals + 3))?.[0];
    if (equals === -1 || !quote) return attributes;
    const from = tag.indexOf(quote, equals) + 1;
    const to = indexOrEnd(tag, quote, from);
    attributes.set(tag.slice(at, equals).trim(), decodeEntities(tag.slice(from, to)));
    at = to + 1;
  }
}

const ENTITIES = new Map([
  ['amp', '&'],
  ['lt', '<'],
  ['gt', '>'],
  ['quot', '"'],
  ['apos', "'"],
]);

const decodeEntities = (text: string) =>
  text.includes('&') ? text.replace(/&(\w{1,8}|#\d{1,6}|#x[\da-f]{1,5});/gi, decodeEntity) : text;

function decodeEntity(written: string, name: string): string {
  if (!name.startsWith('#')) return ENTITIES.get(name) ?? written;
  return String.fromCodePoint(name.startsWith('#x') ? Number.parseInt(name.slice(2), 16) : Number(name.slice(1)));
}
