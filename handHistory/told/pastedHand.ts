/*
 * Finds the first room history in a description and returns its record, with what the player has
 * mended worked into it. The record is built once from the joined text. Only if cards, board or
 * stacks were changed is its raw text parsed again, mended as a parsed hand and converted anew, so
 * that whatever the conversion derives follows from the mended values.
 */
import { boardOf, cardsOn } from '../board';
import type { HandRecord } from '../handRecord';
import type { HoleCards, ParsedHand } from '../parsedHand';
import { parseHands } from '../parser';
import { seatName } from '../positions';
import { processHands } from '../processHands';
import { toHandRecord } from '../toHandRecord';
import { firstOf, type ToldAssumption, type ToldFixes } from './assumptions';
import { takeBoardFixes } from './boardFix';
import { splitFix, unclearFix } from './playersFix';

type PastedHand = { record: HandRecord; assumptions: ToldAssumption[] };

/** Reads a description that holds the hand history of a room: its first hand. Null when there is none. */
export function readPastedHand(description: string, fixes: ToldFixes): PastedHand | null {
  const records = processHands(joinPictures(description));
  const [record] = records;
  if (!record) return null;
  const assumptions = records.length > 1 ? [firstOf(records.length)] : [];
  const { text, board } = takeBoardFixes(description);
  const { fix } = splitFix(text);
  if (fix)
    assumptions.unshift(unclearFix(fix, 'Of a pasted hand, only cards and stacks can be changed, in the list above.'));
  // For a street mended in both places, the fix from the options wins over the one in the text.
  const all = { ...fixes, board: { ...board, ...fixes.board } };
  if (!all.cards && all.stacks.size === 0 && Object.keys(all.board).length === 0) return { record, assumptions };
  // Where the raw text yields no hand this time, the record goes back unmended.
  const [parsed] = parseHands(record.raw.original).parsedHands;
  return { record: parsed ? toHandRecord(mended(parsed, record, all)) : record, assumptions };
}

/** What the screens put above the text of each picture. */
export const PICTURE_HEADING = /\n?^Screenshots? (?:\d+ of \d+ )?from the same hand:\n?/gim;

/** Pictures of one history are often taken so that the next one begins with some lines of the last. */
function joinPictures(description: string): string {
  const [first = '', ...others] = description.split(PICTURE_HEADING);
  return others.reduce((text, part) => {
    const above = text.trimEnd().split('\n');
    const below = part.trimEnd().replace(/^\n+/, '').split('\n');
    const most = Math.min(above.length, below.length);
    // The longest overlap is tried first. Lines A B C followed by B C D fail at three, match at
    // two, and only D is added. At zero the whole part is kept.
    let repeated = most;
    while (repeated > 0 && above.slice(-repeated).join('\n') !== below.slice(0, repeated).join('\n')) repeated--;
    return [...above, ...below.slice(repeated)].join('\n');
  }, first);
}

function mended(
  hand: ParsedHand,
  { playerChips, header }: HandRecord,
  { cards, board, stacks }: ToldFixes,
): ParsedHand {
  const own = cards && { card1: cards[0], card2: cards[1] };
  // Only entries that already show a card change, so a hero who showed nothing still shows
  // nothing.
  const withOwn = <Entry extends Partial<HoleCards> & { player: string }>(entry: Entry): Entry =>
    own && entry.player === hand.hero && entry.card1 ? { ...entry, ...own } : entry;
  const lying = [...(board.flop?.cards ?? [null, null, null]), board.turn?.cards[0], board.river?.cards[0]];
  // Rank and suit fall back separately: 9h with only a king told becomes Kh. Streets that weren't
  // dealt stay absent.
  return {
    ...hand,
    ...(own && { holecards: own }),
    board: boardOf(cardsOn(hand.board).map((card, i) => (lying[i]?.rank ?? card[0]!) + (lying[i]?.suit ?? card[1]!))),
    showdown: hand.showdown.map(withOwn),
    summary: hand.summary.map(withOwn),
    seats: hand.seats.map(seat => {
      const player = playerChips.find(({ name }) => name === seat.player);
      const stackBb = player && stacks.get(seatName(player.pos));
      if (!player || stackBb === undefined) return seat;
      // Nobody can have had less than he put in.
      const paid = Math.max(0, player.chips - player.chipsAfter);
      // At a big blind of 2, a told 20 gives 40 chips, but 55 for a player who lost 55.
      return { ...seat, chips: Math.max(stackBb * header.bb, paid) };
    }),
  };
}
