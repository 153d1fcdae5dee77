/** Puts right what is misread in the picture of a hand history: stars, cards, names and small blinds. */
export function mendPictureText(text: string): string {
  const lines = text
    .replace(/[‘’`]/g, "'")
    .replace(/§/g, '$')
    .split('\n')
    .map(line => line.trim())
    .filter(line => line !== '')
    .map(line => mendDates(mendCards(mendMark(line))));
  return mendSmallBlind(mendNames(lines)).join('\n');
}

/** "=*x TURN *+* [Ks 7d 2c] [5h]" */
const MARK = /^[^\sA-Z[]{1,5}\s*(HOLE CARDS|FLOP|TURN|RIVER|SHOW ?DOWN|SUMMARY)(?:\s*[^\sA-Z[]{1,5})?\s*(\[.*)?$/;
const mendMark = (line: string) =>
  line.replace(MARK, (_, name: string, cards = '') => `*** ${name} *** ${cards}`.trimEnd());

const SUITS: Record<string, string> = { '5': 's', S: 's', $: 's', '¢': 'c', '€': 'c', C: 'c', H: 'h', D: 'd' };
const mendCards = (line: string) =>
  line.replace(/\[[^\]]{2,20}\]/g, cards =>
    cards.replace(/(?<![\w¢€$])(10|[2-9TJQKA])([5S$¢€CHD])(?![\w¢€$])/g, (_, rank, suit) => rank + SUITS[suit]),
  );

/** A nought with a stroke looks like a 6 or an 8: "2024/61/63" */
const mendDates = (line: string) =>
  line.replace(/\b(\d{4})\/(\d\d)\/(\d\d)\b/g, (_, year, month, day) =>
    [year, upTo(12, month), upTo(31, day)].join('/'),
  );
const upTo = (most: number, digits: string) => (Number(digits) > most ? `0${digits[1]}` : digits);

/** The same for names that only differ in what looks alike. */
const lookOf = (name: string) =>
  name
    .toLowerCase()
    .replace(/[^\p{L}\d]/gu, '')
    .replace(/[il1]/g, 'l')
    .replace(/[o0]/g, 'o');

const SEAT = /^Seat \d+: (.+) \(\D{0,2}[\d.,]+ in chips/;
const WITH_NAME: RegExp[] = [
  /^()(.{1,40}?)(: (?:posts|folds|checks|calls|bets|raises|shows|mucks|doesn't).*)$/,
  /^()(.{1,40}?)( collected .*)$/,
  /^(Dealt to )(.+)( \[.*)$/,
  /^(Uncalled bet \(.*\) returned to )(.+)()$/,
  /^(Seat \d+: )(.+?)( (?:\(|showed |folded |mucked |collected ).*)$/,
];

/** Everybody is called what his seat says. */
function mendNames(lines: string[]): string[] {
  const names = new Map<string, string>();
  for (const line of lines) {
    const name = SEAT.exec(line)?.[1];
    if (name && !names.has(lookOf(name))) names.set(lookOf(name), name);
  }
  return lines.map(line => {
    for (const pattern of WITH_NAME) {
      const [, before, name, behind] = pattern.exec(line) ?? [];
      const own = name && names.get(lookOf(name));
      if (own) return `${before}${own}${behind}`;
    }
    return line;
  });
}

/** The same nought in "$0.5": no small blind is larger than the big one. */
function mendSmallBlind(lines: string[]): string[] {
  const [, small = '', big = ''] = /\(\D?([\d.]+)\/\D?([\d.]+)/.exec(lines.join('\n')) ?? [];
  const right = small.replace(/^[68]\./, '0.');
  if (Number(small) < Number(big) || right === small) return lines;
  return lines.map(line => (/\/|posts small blind/.test(line) ? line.replace(small, right) : line));
}
