import { SEAT } from './seatWords';
import { HOLDING } from './stacks';

/** "F: K72r x/b33/c" in the words of everybody else: "flop: K72r check, bet 33%, call". */
export function spellOut(text: string): string {
  return SHORTHAND.reduce((spelt, [pattern, words]) => spelt.replace(pattern, words as () => string), text);
}

type Shorthand = [pattern: RegExp, words: string | ((...groups: string[]) => string)];

const STREETS: Record<string, string> = { F: 'flop', T: 'turn', R: 'river' };
const CARD = '[2-9TJQKA][shdc]?';
const NUMBER = '\\d+(?:\\.\\d+)?';
/** One move: x, c, f, b33, r2.5. */
const MOVE = `(?:[xcf]|b${NUMBER}%?|r${NUMBER}x?)`;
const FIGURES = new Map([
  ...'one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen'
    .split(' ')
    .map((word, i): [string, number] => [word, i + 1]),
  ...'twenty thirty forty fifty sixty seventy eighty ninety hundred'
    .split(' ')
    .map((word, i): [string, number] => [word, 10 * (i + 2)]),
]);
const FIGURE = [...FIGURES.keys()].reverse().join('|');
/** "Eight", "twenty-five", "two and a half", as one group. */
const COUNT = `((?:${FIGURE})(?:[ -](?:${FIGURE}))?(?: and a half)?)`;
const START = '(?<![\\p{L}\\d/])';
const END = '(?![\\p{L}\\d-])';
const find = (pattern: string, flags = 'gu') => new RegExp(pattern, flags);

const HAS_BEGUN = new RegExp(`rais|open|limp|${SEAT} \\$?\\d`, 'i');
/** Nobody raises to so much. */
const STACK = `${SEAT} (?:1[3-9]|[2-9]\\d|\\d{3}) ?bb(?=[,;.]|$)`;
const STACK_FIRST = new RegExp(`^(?:[5-9]|1\\d)[\\d.]*(?:bb| bb(?= ${HOLDING}|[,;.?]|$))`, 'i');

const SHORTHAND: Shorthand[] = [
  // "I bet fifteen", "a hundred big blinds". In "two pair" and "a flop of nine eight three" they stay words.
  [
    find(
      `(?<=\\b(?:to|for|it|bets?|raises?|raised|opens?|opened|shoves?|jams?) )${COUNT}${END}(?! (?:pair|bet|thirds?|quarters?|players?|people|callers?|limpers?|others?|times|of|on the)\\b)`,
      'giu',
    ),
    (_, count) => figureOf(count!),
  ],
  [find(`${START}${COUNT}(?= (?:bbs?|bigs|big blinds?)\\b)`, 'giu'), (_, count) => figureOf(count!)],
  [find(`${START}([FTR])(?: ?[:=]| (?=\\([$\\d.]+ ?(?:bbs?)?\\)))`), (_, letter) => `${STREETS[letter!]}: `],
  // Three cards in a row are a flop, also without its name when their suits stand behind them: "952r".
  [find(`${START}F (?=${CARD} ?${CARD} ?${CARD})`), 'flop '],
  [find(`(?<!flop:? |board:? |on |a |the |[\\p{L}\\d/])(?=[2-9TJQKA]{3}(?:r|tt)${END})`, 'giu'), 'flop '],
  // "he calls T 2 I check"
  [find(`(?<=(?:[a-z]{2}|[%.,;]|\\b[xcf]) )([TR]) (?=${CARD}(?: [a-zI]|[.,]))`), (_, letter) => `${STREETS[letter!]} `],
  // "x/b25/c 3 x/b66/c K x/x"
  ...['turn', 'river'].map(
    (street): Shorthand => [find(`(?<=${START}(?:${MOVE}/)+${MOVE} )(?=${CARD} ${MOVE}${END})`, 'u'), `${street} `],
  ),
  // "x/c" is what one player does, "x/b33/c" what two of them do in turn.
  [
    find(`${START}${MOVE}(?:[ /]${MOVE})+${END}`),
    moves => (/^x.[cf]$/.test(moves!) ? moves! : moves!.split(/[ /]/).map(spellMove).join(', ')),
  ],
  // "Hero calls" is also the name of a brave call.
  [find(`${START}hero (?=${MOVE}${END})`, 'giu'), 'I '],
  [
    find(`${START}(${SEAT}|i|he|villain) (${MOVE})(?!/)${END}`, 'giu'),
    (_, person, move) => `${person} ${spellMove(move!)}`,
  ],
  [find(`${START}b${NUMBER}%?${END}`), spellMove],
  // "I 3-bet his open (3bb) to 10bb"
  [find(`${START}(opens?|raises?|c?-?bets?) \\((${NUMBER} ?(?:bbs?|x)?)\\)`, 'giu'), '$2 $1'],
  // "He raises my 8bb to 24"
  [find(`${START}(my|his|her) (\\$?${NUMBER} ?(?:bbs?)?)(?= to )`, 'giu'), '$1 $2 bet'],
  [find(`${START}(?:(?:both|the) )*blinds (check|call)s?${END}`, 'giu'), 'SB and BB $1'],
  // "BTN SB BB call"
  [find(`${START}(${SEAT}) (${SEAT}) (?=${SEAT} (?:call|check|fold|limp)(?:ed|s)?${END})`, 'giu'), '$1, $2 and '],
  // "CO, BTN and the BB call". In "I raise from the CO and BB calls" one of them does.
  [
    find(
      `(?<!\\b(?:from|in|on|at) )(?<!\\b(?:from|in|on|at) the )${START}((?:(?:the )?${SEAT}(?:, and |, | and ))+(?:the )?${SEAT}) (call|check|fold|limp)(ed)?${END}`,
      'giu',
    ),
    (_, seats, verb, past) =>
      // "I opened AKs BTN, BB called": one of them does.
      past && !/ and /.test(seats!)
        ? `${seats} ${verb}ed`
        : seats!
            .split(/, and |, | and /)
            .map(seat => `${seat} ${verb}s`)
            .join(', '),
  ],
  [
    find(`${START}blinds (?:have|had|with) (${NUMBER} ?bbs?) and (${NUMBER} ?bbs?)${END}`, 'giu'),
    'stacks: SB $1, BB $2',
  ],
  [find(`(?<=\\bin the )(big|small)(?= (?:with|w/|and)\\b|[,.])`, 'gi'), '$1 blind'],
  [find(`(?<=\\bblinds? (?:are |of |at )?)(\\d+k?)-(?=\\d)`, 'gi'), '$1/'],
  // "t15000" are chips.
  [find('\\bt(?=\\d{3})', 'gi'), ''],
  [find(`${START}limp(?:s|ed)?[-/](?=re-?rais|jam|shov|[34]-?bet|fold|call)`, 'giu'), 'limp and '],
  // "3b or fold?" asks.
  [find(`${START}([345])b(?= or\\b)|(?<=\\bor )([345])b${END}`, 'giu'), (_, first, last) => `${first ?? last}-bet`],
  [find(`${START}([345])b${END}(?! pot)`, 'giu'), '$1-bets'],
  [find(`${START}c/ ?bets?${END}`, 'giu'), 'c-bets'],
  // "CO 2.5, BTN 8". Larger numbers are stacks, and so are the smaller ones beside them.
  [
    find(
      // Where a seat and a number stand is found first, because looking back takes long.
      `${START}(?=(?:${SEAT}|me|he) \\$?\\d)(?<!(?:stacks?\\b[^.]*|${STACK}[^.]*|\\bstraddl[^.,]*|\\bopen(?:s|ed)? [^,.]*))(?![^.]*${STACK})(${SEAT}|me|he) (\\$?(?:\\d|1[0-2])(?:\\.\\d+)?(?:x| ?bb)?)(?=[,;?]|\\.(?!\\d)| ${SEAT}| (?:hero|with)\\b|$)`,
      'giu',
    ),
    // "K7s BTN 12bb", "BTN 6 bb K7s": nobody opens to so much.
    (said, who, size, at, text) =>
      STACK_FIRST.test(text!.slice(Number(at) + who!.length + 1)) && !HAS_BEGUN.test(text!.slice(0, Number(at)))
        ? said!
        : `${who} raises to ${size}`,
  ],
];

function figureOf(count: string): string {
  let total = 0;
  for (const word of count.toLowerCase().split(/[ -]/)) {
    if (word === 'hundred') total = 100 * (total || 1);
    else total += word === 'half' ? 0.5 : (FIGURES.get(word) ?? 0);
  }
  return String(total);
}

function spellMove(move = ''): string {
  const [letter, size] = [move[0]!.toLowerCase(), move.slice(1)];
  if (letter === 'b') return `bets ${size.endsWith('%') || Number(size) < 20 ? size : `${size}%`}`;
  if (letter === 'r') return size.endsWith('x') ? `raises ${size}` : `raises to ${size}`;
  // Not "checks": two of them in a row would be read as everybody checking.
  return { x: 'taps', c: 'calls', f: 'folds' }[letter]!;
}
