import type { HandHeader } from './handRecord';
import type { ParsedHand, ParsedInfo } from './parsedHand';
import type { PlayedHand } from './playThrough';

/** What the text says about the hand, completed: a room leaves out what its players take for granted. */
export function handHeader({ info, table }: ParsedHand, { players, actions, pots }: PlayedHand): HandHeader {
  const hasPostedBlind = players.some(({ postedSb, postedBb }) => postedSb > 0 || postedBb > 0);
  return {
    players: players.length,
    anyInvested: hasPostedBlind || actions.preflop.some(({ action }) => ['bet', 'call', 'raise'].includes(action.type)),
    anySawFlop: actions.flop.length > 0,
    maxseats: table.maxseats,
    pots,
    timestamp: timestampOf(info),
    ...info,
    ante: info.ante ?? 0,
    currency: info.currency ?? '$',
    donation: info.donation ?? 10,
    rake: info.rake ?? 1,
  };
}

/** Rooms write the time of the player's own clock, so it is read as such. Null when there is no such date. */
export function timestampOf({ year, month, day, hour = '0', min = '0', sec = '0' }: ParsedInfo): number | null {
  const date = new Date(Number(year), Number(month) - 1, Number(day), Number(hour), Number(min), Number(sec));
  // A date such as 31 February would silently become another one.
  const isRealDate = date.getMonth() === Number(month) - 1 && Number(hour) < 24 && Number(min) < 60 && Number(sec) < 60;
  return isRealDate ? date.getTime() : null;
}
