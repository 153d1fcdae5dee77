import type { HandRecord } from './handRecord';

/** `winnings` are prizes and bounties of one hand, in the money of the tournament. */
export type TournamentResult = { isFinished: boolean; winnings: number };

/** What the hero won with this hand, and whether it was his last. Null when the text tells neither. */
export function tournamentResultOfHand({ header, playerChips, raw }: Partial<HandRecord>): TournamentResult | null {
  if (header?.gametype !== 'tournament') return null;
  return parseTournamentResult(raw?.original, playerChips?.find(({ hero }) => hero)?.name);
}

export function parseTournamentResult(text: string | undefined, player: string | undefined): TournamentResult | null {
  if (!text || !player) return null;
  const lines = text.split('\n').map(line => line.trim());
  const results = lines
    .filter(line => line.startsWith(`${player} `))
    .map(line => readResultLine(line.slice(player.length + 1)))
    .filter(result => result !== null);
  if (results.length === 0) return null;

  const winnings = results.reduce((sum, result) => sum + result.winnings, 0);
  return { isFinished: results.some(result => result.isFinished), winnings: Math.round(winnings * 100) / 100 };
}

/** Reads what follows the name: "wins $5 for eliminating anna", or "finished the tournament in 3rd place and received $20." */
function readResultLine(line: string): TournamentResult | null {
  if (/^(finished|wins) the tournament/.test(line)) {
    if (!/\breceive/.test(line)) return { isFinished: true, winnings: 0 };
    const prize = parseMoneyAmount(/\breceive[sd]?\s+([^\s+()]+)/.exec(line)?.[1]);
    return prize?.currency ? { isFinished: true, winnings: prize.amount } : null;
  }
  const [, token] = /^wins (?:the )?([^\s+()]+) (?:bounty )?for (?:eliminating|splitting)/.exec(line) ?? [];
  const bounty = parseMoneyAmount(token);
  return bounty?.currency ? { isFinished: false, winnings: bounty.amount } : null;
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
