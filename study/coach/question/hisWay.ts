/** How the other one plays, as a message tells it: "he's a nit", "nobody folds a king here". What it leaves open is null. */
export type HisWay = {
  /** So many times as often as the solver, or how it is told in general. */
  bets: number | 'hardly ever as a bluff' | 'often as a bluff' | null;
  /** A share of his hands, all but those that are named, or whether it is less or more than he should. */
  folds: number | 'the rest' | 'less' | 'more' | null;
};

const NEVER = `(?:never|nobody|no ?one|won['’]?t|can['’]?t|doesn['’]?t|don['’]?t|does not|do not|hasn['’]?t|haven['’]?t|hardly(?: ever)?|rarely|not)`;
const PARTS: Record<string, number> = { 'a third': 1 / 3, half: 0.5, 'two thirds': 2 / 3, most: 0.75 };
const PART = `(\\d{1,3}) ?(?:%|percent|pct)|(${Object.keys(PARTS).join('|')})`;

const bluffing = (bets: HisWay['bets'], folds: HisWay['folds'] = null) => ({ bets, folds });
const folding = (folds: HisWay['folds']) => ({ bets: null, folds });
const shareOf = ([, figure, words]: RegExpExecArray) => (figure ? Number(figure) / 100 : PARTS[words!.toLowerCase()]!);

/** The first that fits counts. */
const WAYS: [said: RegExp, way: HisWay | ((match: RegExpExecArray) => HisWay)][] = [
  [/\bfolds? everything (?:but|except)\b/i, folding('the rest')],
  [/\bbluffs? (?:only )?half as (?:much|often)\b/i, bluffing(0.5)],
  [/\bbluffs? twice as (?:much|often)\b/i, bluffing(2)],
  [new RegExp(`\\bfold(?:s|ed|ing)?(?: \\w+){0,2}? (?:${PART})`, 'i'), match => folding(shareOf(match))],
  [new RegExp(`\\bcall(?:s|ed|ing)?(?: \\w+){0,2}? (?:${PART})`, 'i'), match => folding(1 - shareOf(match))],
  [
    /\bfolds? (?:too |way too )?(?:much|a lot|often|everything)\b(?<!\b(?:never|n['’]?t) folds? \w+)|\bover-?folds?\b/i,
    folding('more'),
  ],
  [new RegExp(`\\b${NEVER}(?: \\w+)? folds? (?:that|so|too|this|very|enough|much|often)\\b`, 'i'), folding('less')],
  [
    new RegExp(
      `\\b${NEVER}(?: ever| really)? folds?\\b|\\balways (?:calls?|pays?)\\b|\\bcalls? (?:me )?(?:with )?(?:every|any)thing\\b`,
      'i',
    ),
    folding(0),
  ],
  [/\b(?:only|just) (?:ever )?(?:calls?|pays?|continues?|goes on) (?:me )?with\b/i, folding('the rest')],
  [/\b(?:calls?|pays?) (?:me )?(?:off )?with (?:any|every|all)\b/i, folding(0)],
  [
    /\bstations?\b|\bsticky\b|\b(?:calls?|pays?) (?:me )?(?:too much|a lot|(?:too |very )?(?:wide|light))\b/i,
    folding('less'),
  ],
  [
    /(?<!\bnot an? )\b(?:nit|rock)(?:s|ty)?\b|\b(?:had|has)n['’]?t (?:played|raised)\b|\bhardly (?:ever )?(?:plays|raises)\b|\b(?:super |very |so |too )?tight\b/i,
    bluffing('hardly ever as a bluff', 'more'),
  ],
  [
    new RegExp(
      `\\b${NEVER}(?: ever| really)? bluff(?:s|ed)?\\b|\\b(?:always|usually) has it\\b|\\bpassive\\b|\\bonly (?:ever )?(?:bets?|raises?|jams?|shoves?|has|have) (?:it |with )?(?:the )?(?:strong|good|big|great|nuts|monsters?|value)\\b|\\b${NEVER} (?:bets?|raises?|jams?|shoves?) without\\b`,
      'i',
    ),
    bluffing('hardly ever as a bluff'),
  ],
  [
    /\bmaniacs?\b|\b(?:hyper-?)?aggro\b|\baggressive\b|\b(?:on |full |mega )?tilt(?:ing|ed)?\b|\bdrunk\b|\bwild\b|\bbluffs? (?:a lot|too much|like crazy|all the time|everything|constantly)\b|\balways bluff(?:s|ing)\b|\b(?:bets?|barrels?|raises?|shoves?|jams?) (?:every(?:thing)?|any(?:thing)?|all(?![- ]?in))\b/i,
    bluffing('often as a bluff'),
  ],
];

const OF_HIM =
  /\b(?:hes?|shes?|they|his|him|her|villain|guys?|man|someone|somebody|population|pool|people|players?|opp(?:onent)?s?|nobody|everybody|everyone|btn|button|cutoff|dude|old man|next time)\b/i;
export const OF_PRIZES =
  /\b(?:bubble|icm|pay ?jumps?|prizes?|ladder|final table|bust(?:ed|ing)?|(?:in|near|off|before|close to|from) the money)\b/i;

/** "He only bets there with two pair", "I put him on AK": the hands that are named are all that he has. */
export const HOLDS_ONLY =
  /\b(?:he|she|they|guy|villain) only (?:ever )?(?:bets?|raises?|shoves?|jams?|does)\b|\bput(?:ting)? (?:him|her|them) on\b/i;

/** Null where the text doesn't speak of him, or of prizes, too: how he plays isn't all that counts then. */
export function hisWayIn(text: string): HisWay | null {
  if (OF_PRIZES.test(text)) return null;
  for (const [said, way] of WAYS) {
    const match = said.exec(text);
    if (match) return typeof way === 'function' ? way(match) : way;
  }
  return OF_HIM.test(text) ? { bets: null, folds: null } : null;
}
