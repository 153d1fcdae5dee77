import { toTwoDecimals } from '../figures/rounding';
import { sumOf } from '../figures/sums';
import type { HandRecord } from './handRecord';
import { readAmount } from './rooms/amounts';

/** `winnings` are prizes and bounties of one hand, in the money of the tournament. */
export type TournamentResult = { isFinished: boolean; winnings: number };

/** What the hero won with this hand, and whether it was his last. Null when the text tells neither. */
export function tournamentResultOfHand({ header, playerChips, raw }: Partial<HandRecord>): TournamentResult | null {
  const hero = playerChips?.find(({ hero }) => hero);
  if (header?.gametype !== 'tournament' || !hero || !raw) return null;
  return (
    parseTournamentResult(raw.original, hero.name) ??
    (lastsNoLonger(playerChips!) ? readSessionResult(raw.original) : null)
  );
}

type Stacks = HandRecord['playerChips'];

/** The hero has lost his last chips with this hand, or taken those of everybody else. */
const lastsNoLonger = (stacks: Stacks) =>
  stacks.some(({ hero, chipsAfter }) => hero && chipsAfter === 0) || hasAllChips(stacks);
const hasAllChips = (stacks: Stacks) =>
  stacks.length > 1 && stacks.every(({ hero, chipsAfter }) => Boolean(hero) === chipsAfter > 0);

export function parseTournamentResult(text: string | undefined, player: string | undefined): TournamentResult | null {
  if (!text || !player || !ANY_RESULT.test(text)) return null;
  const results = text
    .split('\n')
    .map(line => readResultLine(wordsAbout(player, line.trim())))
    .filter(result => result !== null);
  if (results.length === 0) return null;

  const winnings = sumOf(results, result => result.winnings);
  return { isFinished: results.some(result => result.isFinished), winnings: toTwoDecimals(winnings) };
}

/** How a tournament ended for the hero, as his last hand in it tells it. The place is null where the file has none. */
export function tournamentEndOfHand({ playerChips, raw }: Partial<HandRecord>) {
  const hero = playerChips?.find(({ hero }) => hero);
  if (!hero || !raw) return { place: null, isOver: false };
  const place = placeIn(raw.original, hero.name) ?? (hasAllChips(playerChips!) ? 1 : null);
  return { place, isOver: place !== null || lastsNoLonger(playerChips!) };
}

function placeIn(text: string, player: string): number | null {
  const places = text.split('\n').flatMap(line => {
    const words = wordsAbout(player, line.trim());
    return /^wins the tournament/.test(words) ? 1 : Number(PLACE.exec(words)?.[1] ?? 0) || [];
  });
  return places[0] ?? (Number(/<place>(\d+)</.exec(text)?.[1] ?? 0) || null);
}

const PLACE = /^(?:finished (?:the tournament )?in|Ranking) (\d+)/;

// Few hands end a tournament. Reading the lines of all others would slow down each import.
const ANY_RESULT = /finished |wins |Ranking |Prize |PRIZE /;

/** What follows the name in "anna wins ...", "Player anna finished ..." or, where players have no names, "UTG [ME] : ...". */
function wordsAbout(player: string, line: string): string {
  const name = [`${player} `, `Player ${player} `].find(start => line.startsWith(start));
  return name ? line.slice(name.length) : (/^.{1,20}\[ME\] ?: (.*)/.exec(line)?.[1] ?? '');
}

/** Reads "wins $5 for eliminating anna", "finished the tournament in 3rd place and received $20." and the like. */
function readResultLine(line: string): TournamentResult | null {
  if (/^(finished|wins) the tournament|^finished in \d/.test(line)) {
    if (!/\breceive/.test(line)) return { isFinished: true, winnings: 0 };
    const prize = parseMoneyAmount(/\breceive[sd]?\s+([^\s+()]+)/.exec(line)?.[1]);
    return prize?.currency ? { isFinished: true, winnings: prize.amount } : null;
  }
  if (/^Ranking \d/.test(line)) return { isFinished: true, winnings: 0 };
  const [, token] =
    /^wins (?:the )?([^\s+()]+) (?:bounty )?for (?:eliminating|splitting)/.exec(line) ??
    /^(?:Prize Cash|Bounty Prize) \[([^\s\]]+)\]/i.exec(line) ??
    [];
  const won = parseMoneyAmount(token);
  return won?.currency ? { isFinished: false, winnings: won.amount } : null;
}

/**
 * Some files tell place and prize once for all hands, so they belong to the last one. After a rebuy nothing tells which
 * hand that was.
 */
function readSessionResult(text: string): TournamentResult | null {
  const [place, prize = '', price = '', paid = ''] = ['place', 'win', 'buyin', 'totalbuyin'].map(
    name => new RegExp(`<${name}>([^<]{1,40})<`).exec(text)?.[1],
  );
  // As the player's own country writes them: "1.250,50 €".
  const amountIn = (money: string) => (/\d/.test(money) ? readAmount(money) : 0);
  const hasRebought = amountIn(paid) > price.split('+').reduce((sum, part) => sum + amountIn(part), 0.005);
  return Number(place) > 0 && /\d/.test(prize) && !hasRebought ? { isFinished: true, winnings: amountIn(prize) } : null;
}

/** Reads one word such as "$1,250.50", "1,50€" or "USD10". */
export function parseMoneyAmount(token = ''): { amount: number; currency: string } | null {
  const money = token.trim();
  const figures = /\d[\d.,]*/.exec(money);
  if (!figures) return null;

  const before = money.slice(0, figures.index);
  const after = money.slice(figures.index + figures[0].length);
  const amount = Number(withDecimalPoint(figures[0].replace(/[.,]+$/, '')));
  if (/\d/.test(after) || Number.isNaN(amount)) return null;
  return { amount, currency: before.trim() || after.trim() };
}

/** A comma stands between thousands in "1,250" and "1,250.50", and before the cents in "1,50". */
const withDecimalPoint = (figures: string) =>
  /,\d{3}(?!\d)/.test(figures) && !/,\d{1,2}$/.test(figures) ? figures.replaceAll(',', '') : figures.replace(',', '.');
