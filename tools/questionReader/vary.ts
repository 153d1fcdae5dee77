/**
 * Makes new lines out of given ones. A line is a text and its meaning, parted by " ~ ", and a
 * change to one must keep it true to the other. To vary a line, seats change places on both sides
 * first; then the text alone gets other words, typing slips and small talk around it. Two more
 * functions make one line of two, or answer null where they don't go together. All chance comes
 * from the function handed in, so the same numbers give the same lines.
 */
export type Chance = () => number;

/** The same message in another player's manner: what the model must not learn by heart. Beside a hand, its cards and seats stay. */
export function vary(line: string, chance: Chance, isOfAnyHand = true): string {
  const [text, ...meanings] = (isOfAnyHand ? otherSeats(line, chance) : line).split(' ~ ') as [string, string];
  const meaning = meanings.join(' ~ ');
  const quoted = [...meaning.matchAll(/"([^"]*)"/g)].map(([, words]) => words!.toLowerCase());
  // Slips come after the other words, since a misspelt word would no longer be found in the lists,
  // and before the small talk, which stays free of them.
  const varied = surround(slip(otherWords(text, chance, isOfAnyHand), chance), chance);
  // What the meaning points at must still stand there.
  return quoted.every(words => varied.toLowerCase().includes(words)) ? `${varied} ~ ${meaning}` : line;
}

/**
 * Chance has to stay below 1: at 1 the index would lie behind the last entry.
 */
const pick = <T>(list: readonly T[], chance: Chance): T => list[Math.floor(chance() * list.length)]!;

const SEATS: [string, string[]][] = [
  ['UTG', ['utg', 'under the gun']],
  ['HJ', ['hj', 'hijack']],
  ['CO', ['co', 'cutoff', 'cut off', 'cut-off']],
  ['BTN', ['btn', 'button', 'bu', 'dealer']],
  ['SB', ['sb', 'small blind']],
  ['BB', ['bb', 'big blind']],
];

/** Seats change places, in the text and in its meaning. */
function otherSeats(line: string, chance: Chance): string {
  if (chance() < 0.5) return line;
  const [text, meaning] = line.split(' ~ ') as [string, string];
  // A plus or a quote beside the name rules it out, so "UTG+1" is not taken for UTG.
  const named = SEATS.filter(([seat]) => new RegExp(`(?<![\\w+"])${seat}(?![\\w+"])`).test(meaning));
  if (named.length === 0) return line;
  // The shuffled seats are handed out by place, so two seats never end up as one, though a seat
  // may get itself back.
  const free = [...SEATS].sort(() => chance() - 0.5);
  const found = named.map(([seat, names], i) => {
    const said = names.toSorted((a, b) => b.length - a.length).find(name => saidAs(name).test(text));
    return { seat, said, other: free[i]! };
  });
  // A seat that the meaning has and the text doesn't say can't be changed on both sides, so the
  // line stays as it is.
  if (found.some(({ said }) => !said)) return line;
  let [newText, newMeaning] = [text, meaning];
  // Marks like <0> come in between. If CO became BTN and BTN became CO directly, the second step
  // would also change what the first had just written.
  for (const [i, { seat, said }] of found.entries()) {
    newText = newText.replace(new RegExp(saidAs(said!).source, 'gi'), `<${i}>`);
    newMeaning = newMeaning.replace(new RegExp(`(?<![\\w+"])${seat}(?![\\w+"])`, 'g'), `<${i}>`);
  }
  for (const [i, { other }] of found.entries()) {
    newText = newText.replaceAll(`<${i}>`, pick(other[1], chance));
    newMeaning = newMeaning.replaceAll(`<${i}>`, other[0]);
  }
  return `${newText} ~ ${newMeaning}`;
}
/**
 * No digit may stand before the name: "3bb" and "3 bb" are amounts, "in the bb" is a seat.
 */
const saidAs = (name: string) => new RegExp(`(?<![\\w\\d]|\\d )${name}(?!\\w)`, 'i');

/** Words that may stand for each other in any sentence. */
const ALIKE = [
  ['shove', 'jam', 'push', 'ship it', 'go all in', 'go all-in'],
  ['shoves', 'jams', 'ships it', 'goes all in', 'pushes', 'goes all-in'],
  ['shoved', 'jammed', 'went all in', 'shipped it', 'pushed'],
  ['villain', 'opponent', 'opp', 'this guy', 'the other guy', 'my opponent', 'the villain', 'he'],
  ['kings', 'queens', 'jacks', 'tens', 'nines', 'eights', 'sevens'],
  ['KK', 'QQ', 'JJ', 'TT', '99', '88', '77', '55'],
  ['AK', 'AQ', 'AJ', 'KQ', 'KJ', 'QJ'],
  ['AKs', 'AQs', 'KQs', 'A5s', 'QJs', 'T9s', '87s'],
  ['AKo', 'AQo', 'KQo', 'A9o', 'KJo', 'JTo'],
  ['flush draw', 'straight draw', 'gutshot', 'open ender'],
  ['should i', 'shld i', 'do i', 'shall i', 'shoud i'],
  ["what's", 'whats', 'what is'],
  ["don't", 'dont', 'do not'],
  ['you', 'u'],
  ['are', 'r'],
  ['because', 'cuz', 'cause', 'bc'],
  ['please', 'pls', 'plz'],
  ['with', 'w/', 'wit'],
  ['probably', 'prob', 'prolly'],
  ['would', 'wud', 'wld'],
  ['what', 'wat', 'wht'],
];

const SAID_ALIKE = ALIKE.map(words => ({
  words,
  isOfCards: /kings|KK|^A[KJ]|flush/.test(words.join()),
  said: new RegExp(`(?<![\\w'])(?:${words.toSorted((a, b) => b.length - a.length).join('|')})(?![\\w'])`),
}));

/**
 * Each list sees what the lists before it have made. It changes its first match alone, and may
 * pick the word that was there.
 */
const otherWords = (text: string, chance: Chance, isOfAnyHand: boolean): string =>
  SAID_ALIKE.reduce(
    (varied, { words, said, isOfCards }) =>
      chance() < 0.6 || (isOfCards && !isOfAnyHand) ? varied : varied.replace(said, pick(words, chance)),
    text,
  );

function slip(text: string, chance: Chance): string {
  const rate = chance() < 0.25 ? 0.08 : 0.006;
  return text.replace(/[a-z]{4,}/gi, word => {
    if (chance() > rate) return word;
    // Between 1 and length - 2, so the first letter stays and there is a letter behind to change
    // with: "fold" at 2 becomes "fod" or "fodl".
    const at = 1 + Math.floor(chance() * (word.length - 2));
    return chance() < 0.5
      ? word.slice(0, at) + word.slice(at + 1)
      : word.slice(0, at) + word[at + 1] + word[at] + word.slice(at + 2);
  });
}

const BEFORE = [
  'lol. ',
  'ugh. ',
  'omg. ',
  'ok last one. ',
  'im new here. ',
  'sorry for asking again. ',
  'first hand of the night. ',
  'stupid question maybe: ',
  'good evening, ',
  'one more thing, ',
  'hey coach, ',
  'ok ',
  'so ',
  'hmm ',
  'hi, ',
  'coach ',
  'bro ',
  'ok so ',
  'and ',
  'sorry, ',
  'wait, ',
  'tovo, ',
  'quick one: ',
  'yo ',
];
const BEHIND = [' pls', ' thanks', ' lol', ' coach', ' man', ' bro', ' here', ' tbh', ' thx', ' please'];

function surround(text: string, chance: Chance): string {
  let varied = text;
  if (chance() < 0.08) varied = pick(BEFORE, chance) + varied;
  // Goes before the closing marks: "call?" becomes "call pls?".
  if (chance() < 0.06) varied = varied.replace(/([?!.]*)$/, `${pick(BEHIND, chance)}$1`);
  if (chance() < 0.15) varied = varied.replace(/[?!.]+$/, '');
  else if (chance() < 0.08) varied = varied.replace(/[?!.]*$/, pick(['?', '??', '?!', '...', '.'], chance));
  return varied;
}

const NEEDS_NO_STORY =
  /^(?:nothing|unknown|foreign|again|preflopRange|threeBet|pot|review|options)\b|\b(?:if|told|folded|from|vs)\b/;

/** Somebody who tells what has happened before he asks. What he tells may mean nothing. */
export function tellFirst(story: string, line: string, chance: Chance): string | null {
  const [[told, deed = ''], [text, meaning]] = [story, line].map(one => one.split(' ~ ')) as [
    string[],
    [string, string],
  ];
  const isSingle = !meaning.includes(' + ');
  // The deed is added to the meaning, so a story that has one is refused before the meanings
  // listed above. A story without a deed suits any single question.
  if (!isSingle || (deed && NEEDS_NO_STORY.test(meaning))) return null;
  const end = pick(['. ', '. ', ', ', '... ', ' and ', '! ', '.. ', ', so '], chance);
  return `${told}${end}${text} ~ ${meaning}${deed && ` ${deed}`}`;
}

/** Two messages as one: the model has to see where one question ends. */
export function joined(first: string, second: string, chance: Chance): string | null {
  const [[text, meaning], [other, more]] = [first, second].map(line => line.split(' ~ ')) as [string, string][] as [
    [string, string],
    [string, string],
  ];
  const isLoose = /^(?:nothing|unknown|foreign|again)|told|^comparison$/;
  if (isLoose.test(meaning) || isLoose.test(more) || text.length + other.length > 160) return null;
  const between = /[?!.]$/.test(text) ? ' ' : pick([' and ', ', and ', '? ', '?? ', '. ', ' also '], chance);
  return `${text}${between}${other} ~ ${meaning} + ${more}`;
}
