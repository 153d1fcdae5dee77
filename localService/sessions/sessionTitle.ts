import type { HandRecord } from '../../handHistory/handRecord';
import { PLAY_MONEY } from '../../handHistory/parsedHand';
import { type Endpoints, refuse } from '../ground/http';

/** Names a session after the game of its first hand. */
export const sessionTitleEndpoints: Endpoints = {
  'POST /v1/sessions/detect-title': ({ body }) => {
    const title = sessionTitle(readHeader(body.rawHand));
    // Everything it says stands in the hand.
    return title ? { status: 'success', data: { title, confidence: 1 } } : refuse(422, 'The hand names no game');
  },
};

type Header = Partial<HandRecord['header']>;

const LIMITS: Record<string, string> = { nolimit: 'NL', potlimit: 'PL', fixedlimit: 'FL' };
const GAMES: Record<string, string> = { holdem: "Hold'em", omaha: 'Omaha', omahahilo: 'Omaha Hi-Lo' };

/** "$0.05/$0.10 NL Hold'em, 6-max" or "$5.50 NL Hold'em Tournament". Empty when the hand doesn't say what is played. */
function sessionTitle({ gametype, pokertype, limit, currency = '', sb, bb, buyin, maxseats }: Header): string {
  const game = [LIMITS[limit ?? ''], GAMES[pokertype ?? '']].filter(Boolean).join(' ');
  const sign = currency === PLAY_MONEY ? '' : currency;
  const money = (amount: number) => sign + (Number.isInteger(amount) ? amount : amount.toFixed(2));
  if (gametype && gametype !== 'cashgame') {
    return [buyin ? money(buyin) : '', game, 'Tournament'].filter(Boolean).join(' ');
  }
  if (!sb || !bb) return '';
  const seats = maxseats === 2 ? ', heads-up' : maxseats ? `, ${maxseats}-max` : '';
  return `${money(sb)}/${money(bb)} ${game}`.trimEnd() + seats;
}

function readHeader(rawHand: unknown): Header {
  try {
    return JSON.parse(String(rawHand)).header ?? {};
  } catch {
    return {}; // no hand of ours, so it names no game
  }
}
