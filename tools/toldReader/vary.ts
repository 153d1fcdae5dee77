/*
 * Turns one told hand into another by random steps, each of which takes the signs of the text with
 * the facts in `said` and returns both still in agreement. Facts refer to signs by index, so a
 * step that removes or adds signs in the middle must renumber them, while one that appends need
 * not. Seats and cards are changed by a single mapping for the whole text, which keeps repeated
 * mentions consistent. The order matters: corrections come in before the seats and amounts vary,
 * and spelling slips come last, because the earlier steps look for exact words.
 */
import type { LineWord } from '../../handHistory/told/reader/lineWords';
import { cardsOf, suitOf } from '../../reading/cardsOf';
import { readSigns, type Sign } from '../../reading/signs';
import type { Said } from './align';
import { mend } from './mend';

/**
 * A `sign` entry in `said` is an index into `signs`, so neither list may be changed without regard
 * to the other.
 */
export type Told = { signs: Sign[]; said: Said[] };
/**
 * Gives a number from 0 up to but not including 1, as Math.random does. It is multiplied by list
 * lengths to get an index, so a 1 would reach past the end.
 */
export type Chance = () => number;

/** The same hand with other cards, amounts, seats and slips of the pen: what the model must not learn by heart. */
export function vary(told: Told, chance: Chance): Told {
  let out = chance() < 0.06 ? withoutBlinds(told) : told;
  out = varySeats(chance() < 0.1 ? mend(out, chance) : out, chance);
  out = varyWords(chance() < 0.12 ? cutShort(out, chance) : out, chance);
  out = varyCards(out, chance);
  if (chance() < 0.7) out = varyMoney(out, chance);
  // Answers are added after `varyMoney`, so their figures aren't scaled along with those of the
  // hand.
  return slip(chance() < 0.05 ? withAnswers(out, chance) : out, chance);
}

/** Words that say the same of a hand. */
const ALIKE = [
  'call flat peel',
  'calls flats peels',
  'called flatted peeled',
  'fold muck pass ditch',
  'folds mucks passes',
  'folded mucked passed',
  'check x tap',
  'checks x taps knocks',
  'checked tapped knocked',
  'bet fire lead stab barrel',
  'bets fires leads stabs barrels',
  'raised bumped popped',
  'shove jam push rip ship',
  'shoves jams pushes rips ships',
  'shoved jammed pushed ripped shipped',
  'villain opponent opp v dude guy fella',
  'tournament tourney mtt',
  'everyone everybody',
  'man guy kid lady woman player reg fish fellow gentleman',
  'dollars bucks',
  'suited sooted soooted',
].map(line => line.split(' '));

function varyWords({ signs, said }: Told, chance: Chance): Told {
  // Squaring makes low rates common: a draw of 0.5 gives 0.15, and the rate stays below 0.6.
  const rate = chance() ** 2 * 0.6;
  const pointed = new Set(said.map(one => (typeof one !== 'string' && 'sign' in one ? one.sign : -1)));
  return {
    said,
    signs: signs.map((sign, at): Sign => {
      // Signs that a fact points at keep their text. For the rest, a word found in two rows of
      // `ALIKE`, such as "guy", draws from both, and it may also draw itself.
      if (sign.kind !== 'word' || pointed.has(at) || chance() > rate) return sign;
      const others = ALIKE.filter(words => words.includes(sign.text)).flat();
      return others.length > 0 ? { ...sign, text: others[Math.floor(chance() * others.length)]! } : sign;
    }),
  };
}

/** Some offer answers to choose from. Their figures are no deeds. */
function withAnswers({ signs, said }: Told, chance: Chance): Told {
  if (!said.includes('asks') || signs.length > 250) return { signs, said };
  const pick = <T>(list: readonly T[]) => list[Math.floor(chance() * list.length)]!;
  const hasMoney = said.includes('money');
  // A draw of 0.4 gives 5, and times 250 that is 1250, which may be shown as "$1250", "1250" or
  // "1,250".
  const amount = Math.ceil(chance() * 12) * pick([1, 5, 10, 50, 250, 1000]);
  const sizes = hasMoney
    ? [amount, amount * pick([2, 3])].map(one => pick([`$${one}`, `${one}`, one.toLocaleString('en')]))
    : pick([
        ['33%', '75%'],
        ['1/3 pot', '2/3 pot'],
        ['small', 'big'],
        ['25%', 'pot'],
        ['a third', '150%'],
        [`${Math.ceil(chance() * 4)}bb`, `${5 + Math.ceil(chance() * 15)}bb`],
      ]);
  const isFacing = chance() < 0.5;
  const answers = isFacing
    ? ['Fold', 'Call', `Raise ${pick(['to ', ''])}${hasMoney ? sizes[1] : pick(['3x', 'small', '12bb'])}`, 'All-in']
    : ['Check', `Bet ${sizes[0]}`, `Bet ${sizes[1]}`, pick(['All-in', 'Shove'])];
  // Answers are dropped from the end only, so the all-in is offered just when all four are.
  const offered = answers.slice(0, pick([2, 3, 3, 4]));
  const last = offered.at(-1)!.toLowerCase();
  const row = offered.slice(0, -1).join(', ').toLowerCase();
  // These are functions so that only the chosen layout is built and draws from `chance`.
  const text = pick([
    () => `\n${offered.join(' / ')}`,
    () => `\n${offered.join(pick([' | ', '\n', ', ', ' or ']))}`,
    () => `\n${offered.map((answer, i) => `${'ABCD'[i]}${pick([')', '.', ':'])} ${answer}`).join('\n')}`,
    () => ` ${offered.map((answer, i) => `${i + 1}${pick([')', '.'])} ${answer}`).join(' ')}`,
    () => `\n${offered.map(answer => `${pick(['-', '•', '*'])} ${answer}`).join('\n')}`,
    () => `. ${pick(['do you', 'would you', 'should i', 'your options:', 'options:', 'poll:'])} ${row} or ${last}?`,
  ])();
  return { signs: [...signs, ...readSigns(text)], said };
}

/** The same text without the stakes, which the program then asks for: no other figure may take their place. */
function withoutBlinds({ signs, said }: Told): Told {
  const isUnit = (one: Said) => typeof one !== 'string' || ['money', 'cents', 'thousands'].includes(one);
  const from = said.findIndex(one => one === 'blinds' || one === 'bigBlind' || one === 'stake');
  // The stakes run from their first word over the pointers and money units behind it, up to the
  // next entry of another kind.
  const to = said.findIndex((one, at) => at > from && !isUnit(one));
  const told = said.slice(from, to).flatMap(one => (typeof one !== 'string' && 'sign' in one ? [one.sign] : []));
  const rest = [...said.slice(0, from), ...said.slice(to)];
  let [first, last] = [Math.min(...told), Math.max(...told)];
  // Without any pointers, `first` and `last` are infinite, so this check must come before they are
  // used. Stakes spread over more than five signs are left alone, as are hands that have no other
  // amount in money.
  if (from < 0 || told.length === 0 || last - first > 4 || !rest.includes('money')) return { signs, said };
  const isOfStakes = (at: number) =>
    /^(?:blinds?|stakes?|level|nlh?|cash|live|at|a|the|[(),:])$/.test(signs[at]?.text ?? '');
  // The cut widens over words that make sense only next to the stakes. Past either end of the text
  // `isOfStakes` sees an empty string, which ends the loops.
  while (isOfStakes(first - 1)) first -= 1;
  while (isOfStakes(last + 1)) last += 1;
  const isCut = (one: Said) => typeof one !== 'string' && 'sign' in one && one.sign >= first && one.sign <= last;
  // A game name such as "200nl" or "nl200" elsewhere would still tell the stakes.
  const isToldAgain = signs.some(({ text }, at) => (at < first || at > last) && /\d(?:nl|pl)|nl\d/.test(text));
  if (isToldAgain || rest.some(isCut)) return { signs, said };
  const moved = (one: Said): Said =>
    typeof one !== 'string' && 'sign' in one && one.sign > last ? { sign: one.sign - (last - first + 1) } : one;
  return { signs: signs.filter((_, at) => at < first || at > last), said: rest.map(moved) };
}

/** The same text as far as a street that it comes to, if all is told in its order. Whether it asks there, nobody knows. */
function cutShort({ signs, said }: Told, chance: Chance): Told {
  const streets = said.flatMap((one, at) => (one === 'turn' || one === 'river' ? [at] : []));
  // With no turn or river the list is empty, `street` is undefined and the hand comes back whole.
  const street = streets[Math.floor(chance() * streets.length)];
  const card = street === undefined ? undefined : said[street + 1];
  if (!card || typeof card === 'string' || !('sign' in card)) return { signs, said };
  const before = said.slice(0, street);
  const last = Math.max(...before.map(one => (typeof one !== 'string' && 'sign' in one ? one.sign : 0)));
  // The text may end only at a mark behind every sign that the kept facts point at and before the
  // card of the street. With the last fact at 30 and the card at 36, a full stop at 33 will do. If
  // the story jumps back and forth, no such mark is found and nothing is cut.
  const end = signs.findLastIndex(({ text }, at) => at > last && at < card.sign && /^[.!?\n]$/.test(text));
  if (end < 0) return { signs, said };
  return { signs: signs.slice(0, end + 1), said: [...before, { either: ['asks', 'over'] }, 'end'] };
}

const RANKS = '23456789TJQKA';
/**
 * Singular and plural alternate, and `varyCards` picks by position, so a second pair of words must
 * keep that order.
 */
const RANK_WORDS: Record<string, string[]> = {
  A: ['ace', 'aces'],
  K: ['king', 'kings'],
  Q: ['queen', 'queens'],
  J: ['jack', 'jacks'],
  T: ['ten', 'tens'],
  '9': ['nine', 'nines'],
  '8': ['eight', 'eights'],
  '7': ['seven', 'sevens'],
  '6': ['six', 'sixes'],
  '5': ['five', 'fives'],
  '4': ['four', 'fours'],
  '3': ['three', 'threes'],
  '2': ['deuce', 'deuces', 'two', 'twos'],
};
const SUIT_NAMES: Record<string, string> = { s: 'spade', h: 'heart', d: 'diamond', c: 'club' };

/**
 * Works on a copy, so the list passed in keeps its order.
 */
function shuffled<T>(list: readonly T[], chance: Chance): T[] {
  const out = [...list];
  for (let i = out.length - 1; i > 0; i--) {
    const k = Math.floor(chance() * (i + 1));
    [out[i], out[k]] = [out[k]!, out[i]!];
  }
  return out;
}

function varyCards({ signs, said }: Told, chance: Chance): Told {
  // One permutation of ranks and one of suits serve the whole text: different cards stay
  // different, and pairs and flushes survive. Straights need not, since neighbouring ranks are
  // scattered.
  const ranks = shuffled([...RANKS], chance);
  const suits = shuffled([...'shdc'], chance);
  const newRank = (rank: string) => ranks[RANKS.indexOf(rank === '10' ? 'T' : rank.toUpperCase())]!;
  const pointed = new Set<number>();
  let isCards = false;
  for (const one of said) {
    // A pointer belongs to the last word before it in `said`, so several cards may follow one
    // "flop".
    if (typeof one === 'string') isCards = ['cards', 'flop', 'turn', 'river'].includes(one);
    else if ('sign' in one && isCards) pointed.add(one.sign);
  }
  const changed = signs.map((sign, at): Sign => {
    if (!pointed.has(at) && !(sign.kind === 'cards' && sign.text.length > 2)) return sign;
    if (sign.kind === 'word') {
      const suit = suitOf(sign);
      if (suit && sign.text.length > 1)
        return { ...sign, text: SUIT_NAMES[suits['shdc'.indexOf(suit)]!]! + (sign.text.endsWith('s') ? 's' : '') };
      if (suit) return { ...sign, text: suits['shdc'.indexOf(suit)]!.repeat(sign.text.length) };
      const cards = cardsOf(sign)?.cards;
      // Only words for one rank can be replaced by a rank word; a word whose cards differ in rank
      // stays as it is.
      if (!cards || sign.text.length < 3 || cards.some(card => card.rank !== cards[0]!.rank)) return sign;
      const words = RANK_WORDS[newRank(cards[0]!.rank!)]!;
      // One card takes the singular and two the plural. If kings become twos, the index is 1 for
      // "deuces" or, with the added 2, 3 for "twos".
      return { ...sign, text: words[cards.length - 1 + (words.length > 2 && chance() < 0.6 ? 2 : 0)]! };
    }
    // The tail, such as "o", "off", "r" or "xx", is split off and put back as written, so that
    // only the cards themselves are mapped.
    const [, body = '', tail = ''] = /^(.*?)((?:of?f?|r|x{1,2}|(?<=[^cdhs])[cdhs]{2,3})?)$/i.exec(sign.text) ?? [];
    const text = body
      .replace(/10|[2-9tjqka]/gi, rank =>
        newRank(rank) === 'T' && chance() < 0.15 ? '10' : newRank(rank).toLowerCase(),
      )
      .replace(/[shdc]/g, suit => suits['shdc'.indexOf(suit)]!);
    // In "aks" the last letter means suited, but the replacement above treats it as spades. It is
    // therefore set back to "s".
    const isSuitedAlone = /^[2-9tjqka]{2}s$/.test(sign.text);
    // The kind follows the new text: "ak" may turn into "98", which is all digits and so a figure.
    const isDigits = /^\d+$/.test(text + tail);
    return {
      ...sign,
      kind: isDigits ? 'figure' : 'cards',
      text: isSuitedAlone ? `${text.slice(0, -1)}s` : text + tail,
    };
  });
  return { signs: changed, said };
}

const FACTORS = [0.01, 0.02, 0.1, 0.2, 0.25, 0.5, 0.5, 1, 2, 2, 2.5, 4, 5, 10, 20, 100];

function varyMoney({ signs, said }: Told, chance: Chance): Told {
  const words = said.filter(one => typeof one === 'string');
  if (words.includes('cents') || words.includes('thousands') || words.includes('stake')) return { signs, said };
  const factor = FACTORS[Math.floor(chance() * FACTORS.length)]!;
  // Figures that a fact uses for something other than money must not be scaled. Figures that no
  // fact points at are scaled too, so a wrong amount keeps its ratio to the right one in a
  // correction.
  const kept = new Set<number>();
  let unit = '';
  for (const one of said) {
    if (typeof one === 'string') unit = one;
    else if ('sign' in one && !['money', 'more'].includes(unit)) kept.add(one.sign);
  }
  const changed = signs.map((sign, at): Sign => {
    const isMoney = sign.kind === 'figure' && !kept.has(at) && /^[$€£]?[\d.,]+k?$/.test(sign.text);
    const next = signs[at + 1]?.text ?? '';
    if (!isMoney || /^(?:bbs?|bigs?|big|blinds?|x|percent|%|handed|max|players?|way|left|of)$/.test(next)) return sign;
    // Only the digits are replaced, so "2k" times 2.5 becomes "5k". The result shows as few
    // decimals as it needs, at most two: 5 times 0.5 is "2.5" and 3 times 0.25 is "0.75".
    const amount = Number(sign.text.replace(/[^\d.]/g, '')) * factor;
    const shown = amount % 1 === 0 ? String(amount) : amount.toFixed((amount * 10) % 1 === 0 ? 1 : 2);
    // An amount that rounds to zero, or that isn't a readable number, keeps its old text.
    return Number(shown) > 0 ? { ...sign, text: sign.text.replace(/[\d.,]+/, shown) } : sign;
  });
  return { signs: changed, said };
}

/** The seats before the blinds, in the order in which they act, with the signs that name them. */
const SEATS: [LineWord, string[][]][] = [
  ['UTG', [['utg'], ['under', 'the', 'gun'], ['ep'], ['utg']]],
  ['UTG+1', [['utg', '+', '1'], ['utg1'], ['under', 'the', 'gun', 'plus', 'one']]],
  ['UTG+2', [['utg', '+', '2'], ['utg2']]],
  ['LJ', [['lojack'], ['lj'], ['lo', '-', 'jack'], ['low', 'jack']]],
  ['HJ', [['hijack'], ['hj'], ['hi', '-', 'jack'], ['high', 'jack']]],
  ['CO', [['cutoff'], ['co'], ['cut', '-', 'off'], ['cut', 'off']]],
  ['BU', [['button'], ['btn'], ['bu'], ['dealer']]],
  ['SB', [['sb'], ['small', 'blind'], ['small']]],
  ['BB', [['bb'], ['big', 'blind'], ['big']]],
];

function varySeats({ signs, said }: Told, chance: Chance): Told {
  const found: { at: number; length: number; seat: number }[] = [];
  for (let at = 0; at < signs.length; ) {
    // The longest name at a place wins, so "utg + 1" is found as UTG+1 and not as UTG with a rest.
    const here = SEATS.flatMap(([, ways], seat) =>
      ways
        .filter(way => way.every((word, i) => signs[at + i]?.text === word))
        .map(way => ({ at, length: way.length, seat })),
    ).sort((a, b) => b.length - a.length)[0];
    if (here) found.push(here);
    at += here?.length ?? 1;
  }
  const said0 = said.filter(one => typeof one === 'string') as string[];
  const named = SEATS.map(([seat]) => said0.includes(seat));
  // Seats move only if each one in `said` is also named in the text. Otherwise the facts would
  // change where the words can't.
  const isWhole = named.every((isNamed, seat) => !isNamed || found.some(one => one.seat === seat));
  const players = Number(said0.find(word => word.startsWith('players'))?.slice(7)) || 9;
  const shift = SEATS.map((_, seat) => seat);
  if (isWhole && chance() < 0.6 && players > 4) {
    const used = shift.slice(0, 7).filter(seat => named[seat] || found.some(one => one.seat === seat));
    // A smaller table lacks the earliest seats: with 6 players the first three are skipped,
    // leaving LJ, HJ, CO and BU.
    const first = Math.max(0, 9 - players);
    const free = shift.slice(first, 7);
    if (used.length <= free.length) {
      // Sorting the drawn seats keeps the order of action: HJ and BU may become LJ and CO, but
      // never CO and LJ. The blinds always stay in place.
      const chosen = shuffled(free, chance)
        .slice(0, used.length)
        .sort((a, b) => a - b);
      for (const [i, seat] of used.entries()) shift[seat] = chosen[i]!;
    }
  }
  // Maps each old sign index to its new one, since a name may take more or fewer signs than
  // before.
  const newAt: number[] = [];
  const out: Sign[] = [];
  for (let at = 0; at < signs.length; ) {
    newAt[at] = out.length;
    const seat = found.find(one => one.at === at);
    const isSame =
      !seat ||
      (shift[seat.seat] === seat.seat && chance() < 0.6) ||
      (seat.seat > 6 && seat.length === 1 && signs[at]!.text.length > 2);
    if (isSame) {
      out.push(signs[at]!);
      at += 1;
      continue;
    }
    // The later spellings are recognised but not written, for example "dealer" or a bare "small".
    const ways = SEATS[shift[seat.seat]!]![1].slice(0, shift[seat.seat] === 0 ? 2 : shift[seat.seat]! > 6 ? 2 : 3);
    // The power favours the first spelling: of three, it is taken for draws up to about 0.48.
    const way = ways[Math.floor(chance() ** 1.5 * ways.length)]!;
    for (const [i, text] of way.entries())
      out.push({
        ...signs[at]!,
        text,
        kind: /^\d$/.test(text) ? 'figure' : text === '+' || text === '-' ? 'mark' : 'word',
        isGlued: i > 0 ? way.includes('+') || way.includes('-') : signs[at]!.isGlued,
      });
    // The first old sign maps to the first new one, and the rest of the name to the last new one.
    for (let i = 1; i < seat.length; i++) newAt[at + i] = out.length - 1;
    at += seat.length;
  }
  const seatOf = (word: LineWord) => {
    const seat = SEATS.findIndex(([name]) => name === word);
    return seat < 0 ? word : SEATS[shift[seat]!]![0];
  };
  return {
    signs: out,
    said: said.map(one => (typeof one === 'string' ? seatOf(one) : 'sign' in one ? { sign: newAt[one.sign]! } : one)),
  };
}

function slip({ signs, said }: Told, chance: Chance): Told {
  // About three texts in ten are careless, with a slip in one of twenty longer words; in the
  // others it is one in two hundred.
  const rate = chance() < 0.3 ? 0.05 : 0.005;
  return {
    said,
    signs: signs.map(sign => {
      if (sign.kind !== 'word' || sign.text.length < 4 || chance() > rate) return sign;
      // The place is never the first or last letter, so `at + 1` exists. With `at` 1, "fold" loses
      // a letter to become "fld" or swaps two to become "flod".
      const at = 1 + Math.floor(chance() * (sign.text.length - 2));
      const { text } = sign;
      const slipped =
        chance() < 0.5
          ? text.slice(0, at) + text.slice(at + 1)
          : text.slice(0, at) + text[at + 1] + text[at] + text.slice(at + 2);
      return { ...sign, text: slipped };
    }),
  };
}
