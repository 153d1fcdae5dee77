/*
 * Turns a replay hand into a title, a few facts and sections of plain lines, ready to be drawn
 * without further formatting. Blinds and antes come from the hand's posts, the other sections from
 * its script, grouped by street. One amountText closure is handed down to both, so every amount in
 * the text uses the same unit.
 */
import type { ScriptAction } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import { capitalized } from '../../../words/forms';
import { scriptWithSizes } from '../../replay/hand/chipsInFront';
import { displayUnit, isAction, moneySign, type ReplayHand } from '../../replay/hand/replayHand';

type Section = { heading: string; lines: string[] };

/** The hand in the words of a hand-history file, street by street. */
export function handHistoryTextView(hand: ReplayHand, displayAsBB: boolean) {
  const { header, posts = [] } = hand;
  const sign = moneySign(hand);
  const amountText = (amount: number) =>
    (amount / displayUnit(hand, displayAsBB)).toFixed(2) + (displayAsBB ? ' BB' : '');

  const postLines = posts.map(post => {
    // The name comes from the post itself and only the position from the seat, so a post without a
    // matching seat still names its player.
    const player = playerText(post.name, hand.playerChips?.[post.playerIndex]?.pos);
    return `${player} posts ${post.type.toUpperCase()} ${amountText(post.amount)}`;
  });
  return {
    title: header?.title || `Hand #${header?.handid ?? ''}`,
    facts: [
      header?.gametype === 'cashgame' ? 'Cash Game' : 'Tournament',
      header?.date || dateText(header),
      header?.bb ? `${sign}${header.sb ?? 0}/${sign}${header.bb}` : '',
    ],
    sections: [
      ...(postLines.length > 0 ? [{ heading: 'Blinds & Antes', lines: postLines }] : []),
      ...streetSections(hand, amountText),
    ],
  };
}

function streetSections(hand: ReplayHand, amountText: (amount: number) => string): Section[] {
  const { script, sizes } = scriptWithSizes(hand);
  // A Map keeps the order in which streets first appear, and that becomes the order of the
  // sections.
  const linesByStreet = new Map<string, string[]>();
  script.forEach((entry, i) => {
    const lines = linesByStreet.get(entry.street) ?? [];
    // Stored before the check for an action, so that an entry which only opens a street still
    // yields its heading.
    linesByStreet.set(entry.street, lines);
    // A missing or zero size becomes empty text instead of "0.00".
    if (isAction(entry)) lines.push(actionLine(hand, entry, sizes[i] ? amountText(sizes[i]) : ''));
  });
  return [...linesByStreet].map(([street, lines]) => ({ heading: capitalized(street), lines }));
}

function actionLine({ playerChips = [] }: ReplayHand, { action, playerIndex }: ScriptAction, amount: string): string {
  const player = playerChips[playerIndex];
  if (!player) return '';
  // Types without words here, such as bet-returned, appear as they are and without an amount.
  const words = ACTION_WORDS.get(action.type)?.(amount) ?? action.type;
  return `${playerText(player.name, player.pos)} ${words}${action.allin ? ' and is all-in' : ''}`;
}

const ACTION_WORDS = new Map<string, (amount: string) => string>([
  ['fold', () => 'folds'],
  ['check', () => 'checks'],
  ['call', amount => `calls ${amount}`],
  ['bet', amount => `bets ${amount}`],
  ['raise', amount => `raises to ${amount}`],
  ['collect', amount => `wins ${amount}`],
]);

const playerText = (name: string, pos: string | undefined) => (pos ? `${name} (${seatName(pos)})` : name);

/** The time at the table, as the room wrote it. */
function dateText(header: ReplayHand['header']): string {
  if (!header?.year) return '';
  const { year, month, day, hour = '0', min = '0', sec = '0' } = header;
  // Pads single digits, so month 1 and day 7 read 01/07, and a missing time reads 00:00:00.
  const two = (part = '') => part.padStart(2, '0');
  return `${year}/${two(month)}/${two(day)} ${two(hour)}:${two(min)}:${two(sec)}`;
}
