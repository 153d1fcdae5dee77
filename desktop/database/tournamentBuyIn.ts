import { toTwoDecimals } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { PLAY_MONEY } from '../../handHistory/parsedHand';
import { parseMoneyAmount } from '../../handHistory/tournamentResult';

export type BuyIn = { amount: number; currency: string };

const GAME_NAME = /\s(?:[A-Z]{3}\s)?(?:Hold'em|Holdem|Omaha|Stud|Razz|Draw|Courchevel|Short Deck)/i;
// A name such as "Sunday $250 [$1M GTD]" tells the prizes too. They are no part of the price.
const AMOUNTS = [/[$€£¥₹] ?\d[\d.,]*(?![\d.,]|\s?(?:[KM]\b|GTD))/gi, /\d[\d.,]* ?[$€£¥₹]/g];

type Parsed = { buyin?: number | null; currency?: string | null };

/**
 * The price in the first line of a hand, in short: "Tournament #123, $10+$1 USD Hold'em No Limit" gives "$11". Rooms that
 * write it elsewhere have it read as the totals do.
 */
export function parseTournamentBuyInLabel(text: string, parsed: Parsed = {}): string | null {
  const [, afterNumber = ''] = /^.*Tournament #\d+,\s*(.*)/i.exec(text) ?? [];
  const terms = afterNumber.split(GAME_NAME, 1)[0]!;
  if (/freeroll/i.test(terms)) return 'Free';

  const amounts = AMOUNTS.map(pattern => terms.match(pattern)).find(found => found !== null);
  const buyIn = priceOf(amounts ?? []) ?? parseTournamentBuyIn(text, parsed);
  return buyIn && buyIn.currency + buyIn.amount.toFixed(Number.isInteger(buyIn.amount) ? 0 : 2);
}

// Only a price has parts, as in "$10+$1" or "buyIn: 4,50€ + 0,50€". A single amount may be anything.
const TOKEN = String.raw`[^\s\d+()]*\d[\d.,]*[^\s\d+()]*`;
const PRICE = new RegExp(String.raw`(?:Tournament #\d+,?|buy-?in:)\s*(${TOKEN}(?:\s*\+\s*${TOKEN})+)`, 'i');

/** The price in the first lines of a tournament's hand, or else what the parser found. A freeroll has none. */
export function parseTournamentBuyIn(head: string, parsed: Parsed): BuyIn | null {
  const [, price] = PRICE.exec(head.split('\n', 4).join('\n')) ?? [];
  const buyIn = price
    ? priceOf(price.split('+'))
    : { amount: toTwoDecimals(parsed.buyin ?? 0), currency: parsed.currency ?? '' };
  return buyIn && buyIn.amount > 0 && buyIn.currency && buyIn.currency !== PLAY_MONEY ? buyIn : null;
}

/** Null unless all parts are amounts in one currency. */
function priceOf(parts: string[]): BuyIn | null {
  const amounts = parts.map(parseMoneyAmount).filter(money => money !== null);
  const currency = amounts[0]?.currency;
  if (!currency || amounts.length < parts.length || amounts.some(money => money.currency !== currency)) return null;
  return { currency, amount: toTwoDecimals(sumOf(amounts, money => money.amount)) };
}
