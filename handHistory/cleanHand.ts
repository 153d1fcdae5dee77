import { decodeText } from './decodeText';

/** The lines of a hand as the room wrote them, whatever mail programs, archives, editors and web pages did to them. */
export function cleanHand(text: string): string {
  let hand = text.includes('\0') ? text.replaceAll('\0', '') : text;
  if (hand.includes('\r')) hand = hand.replaceAll('\r\n', '\n');
  if (hand.includes('\r')) hand = hand.replace(/\r+\n?/g, '\n');
  if (hand.includes('\u00a0')) hand = hand.replaceAll('\u00a0', ' ');
  if (hand.includes('\t\n')) hand = hand.replace(/\t+\n/g, '\n');
  if (hand.includes('=') && isQuotedPrintable(hand)) hand = withoutQuotedPrintable(hand);
  if (SPACED_OUT.test(hand)) hand = hand.replaceAll('\n\n', '\n');
  const [, margin] = MARGIN.exec(hand) ?? [];
  if (margin) hand = hand.replaceAll(`\n${margin}`, '\n');
  hand = hand.trimEnd();
  return hand.endsWith('***') ? hand.replace(ARCHIVE_NUMBER, '').trimEnd() : hand;
}

/** Mails write "=20" for a blank at the end of a line, "=" where they cut a long one, and "=3D" for "=" itself. */
const isQuotedPrintable = (hand: string) => /=(?:20)?\n|=E2=82=A/.test(hand) && !/=(?!\n|[\dA-F]{2}|$)/.test(hand);

const withoutQuotedPrintable = (hand: string) =>
  hand.replaceAll('=\n', '').replace(/(?:=[\dA-F]{2})+/g, codes =>
    decodeText(
      Uint8Array.from(codes.slice(1).split('='), code => Number.parseInt(code, 16)),
      'utf-8',
    ),
  );

const SPACED_OUT = /^.*\n\n.*\n\n/;

// Archives that a room sends by e-mail number their hands, "*********** # 2 **************".
const ARCHIVE_NUMBER = /\n\*+ # \d+ \*+$/;

// Some of them indent each line, and answered mails begin it with ">".
const MARGIN = /^.*\n([> \t]{1,20})[^\s<>"{]/;
