import { GLOSSARY } from '../../glossary/glossary';
import { isForeign } from './plainWords';

/** What needs no hand to be answered: courtesies, and the meaning of a term. */
const COURTESIES: [said: RegExp, reply: string][] = [
  [/^(?:thanks?|thank you|thx|tha?nx|ty|cheers)$/, "You're welcome."],
  [
    /^(?:hi|hello|hey|hiya|yo|good (?:morning|afternoon|evening|day))$/,
    'Hello! What do you want to know of this hand?',
  ],
  [/^(?:(?:good)?bye|good ?night|see you|cya)$/, 'See you at the tables.'],
  [
    /^(?:help|help me|who are you|what can (?:you do|i ask|you (?:tell|help) me)|how does this work)$/,
    'I read the solve of this hand. Ask me what to do with your hand or any other, what a play wins, how your opponent plays and what he can hold, or what a bet needs to pay for itself.',
  ],
  [/^$/, 'Fine. Ask me whatever else you want to know of this hand.'],
];
/** What stands around them, or alone: "ok, thanks a lot coach" */
const AROUND =
  /\b(?:ok|okay|k|alright|all right|great|cool|nice|perfect|awesome|good|got it|i see|makes sense|understood|sure|well|coach|tovo|there|man|mate|again|so much|very much|a lot|for (?:the|your) (?:help|answer|advice)|please|that (?:helps|helped)|very helpful)\b/g;

/** The reply to a message that asks nothing, or that nobody here can read. */
export function courtesyTo(text: string): string | null {
  const words = wordsOf(text);
  if (!words) return null;
  const core = wordsOf(words.replace(AROUND, ' '));
  if (!core && text.includes('?')) return null; // "Good?"
  const courtesy = COURTESIES.find(([said]) => said.test(words) || said.test(core))?.[1];
  return (
    courtesy ?? (isForeign(text) && !meaningAsked(text.replace(/[?!.\s]+$/, '')) ? 'I understand only English.' : null)
  );
}

const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .replace(/[^\p{L}\p{N}']+/gu, ' ')
    .trim();

/** "What is a c-bet?" and "What does SPR mean?" ask for the word. "What is the SPR?" asks for the one of this hand. */
const ASKS_MEANING =
  /^(?:(?:and|so|but|ok|hi|hey|also|wait|coach|please),? )*(?:(?:what(?:'?s| is| are| does| do| do you mean by| is meant by)|define|explain(?: what)?|whats) (?:an? |the (?:term|word) )?)(.+?)(?: is| are| means?| stands? for)?$/;
const ASKS_DIFFERENCE = /\bdifference between (?:an? )?(.+?) and (?:an? )?(.+)$/;

const TERMS = new Map(
  [...GLOSSARY.values()].flatMap(({ name, slug, aliases = [], definition }) =>
    [name, slug, ...aliases].map((phrase): [string, string] => [plainTerm(phrase), `**${name}.** ${definition}`]),
  ),
);

/** What a term of poker means, if a sentence asks for that. */
export function meaningAsked(sentence: string): string | null {
  const asked = sentence.trim().toLowerCase().replaceAll('’', "'");
  const [, ...terms] = ASKS_DIFFERENCE.exec(asked) ?? ASKS_MEANING.exec(asked) ?? [];
  const meanings = terms.map(term => TERMS.get(plainTerm(term)));
  return meanings.length > 0 && meanings.every(Boolean) ? meanings.join('\n\n') : null;
}

/** "C-Bets" and "cbet" are one term. */
function plainTerm(phrase: string) {
  return phrase
    .toLowerCase()
    .replace(/[\s-]+/g, '')
    .replace(/(?<=\w{3})s$/, '');
}
