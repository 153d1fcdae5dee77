import { roundChips } from '../../figures/rounding';
import type { ParsedInfo, ParsedPost, ParsedSeat } from '../parsedHand';
import { readAmount } from './amounts';

/** The blinds as players post them, for games whose first lines name none, or only the sizes of the bets. */
export function readPostedBlinds(text: string): Pick<ParsedInfo, 'sb' | 'bb'> {
  const [small, big, late] = POSTED_BLINDS.map(post => post.exec(text)?.[1]);
  const sb = small ? readAmount(small) : 0;
  const bb = big || late ? readAmount((big || late)!) : sb * 2;
  return { sb: sb || smallBlindOf(bb), bb };
}

// "anna posts small blind [$0.10 USD]", "Player anna has big blind (0.50)", or who comes late: "anna: posts $0.50".
const POSTED_BLINDS = ['(?:posts|has) (?:the )?small blind', '(?:posts|has) (?:the )?big blind', 'posts'].map(
  post => new RegExp(`${post}\\W{1,4}(\\d[\\d.,]{0,15})(?!.*all-in)`, 'i'),
);

/** Half of the big blind, but no table plays for half a cent: $0.10 belongs to $0.25, and $0.02 to $0.05. */
const smallBlindOf = (bb: number) => (Math.round(bb * 100) % 2 === 0 ? bb / 2 : roundChips(bb * 0.4));

/**
 * The stakes, for rooms that tell them by the posts alone. Who is all-in by posting may have posted less than the blind, and
 * the small blind may be missing: then it follows from the big one.
 */
export function postedStakes(posts: ParsedPost[]): Pick<ParsedInfo, 'sb' | 'bb' | 'ante'> {
  const [sb, bb] = ['sb', 'bb'].map(blind => posts.find(({ type, allin }) => type === blind && !allin)?.amount);
  const highest = Math.max(0, ...posts.map(({ amount }) => amount));
  const ante = Math.max(0, ...posts.filter(({ type }) => type === 'ante').map(({ amount }) => amount));
  return { ...(ante > 0 && { ante }), sb: sb ?? smallBlindOf(bb ?? highest), bb: bb ?? (sb ? sb * 2 : highest) };
}

/**
 * The button, for rooms that mark it beside a player and say nothing of one on an empty seat. When the small blind is
 * missing too, the big blind is the first player behind it.
 */
export function buttonOf(dealer: ParsedSeat | undefined, seats: ParsedSeat[], posts: ParsedPost[]): number | undefined {
  if (dealer) return dealer.seatno;
  const [blind] = posts.filter(({ type }) => type === 'sb' || type === 'bb');
  const bigBlind = seats.find(({ player }) => blind?.type === 'bb' && player === blind.player);
  return bigBlind && bigBlind.seatno - 1;
}
