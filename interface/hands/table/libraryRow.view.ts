/*
 * Turns a stored hand into what its row shows: short texts, colour classes, cards and badges.
 * libraryRowView gathers it all and takes the present time as an argument, so the clock isn't read
 * here. Board and analysis are stored as JSON and parsed on each call. notesExcerpt also serves
 * the table, which estimates the height of a row by it.
 */
import type { LibraryHandRow } from '../../../bridge/rows';
import { bySign } from '../../../figures/rounding';
import { seatName } from '../../../handHistory/positions';
import { lossOfHand, lossText } from '../../../study/lossOfHand';
import { countOf } from '../../../words/forms';
import { readAnalysisRow } from '../../replay/hand/handAnalysis';
import { hasNotes, notesText } from '../../replay/hand/storedNotes';
import { getRoomIcon, guessRoom } from '../../sessions/rooms';
import { formatHandAge } from '../../sessions/sessionFormats';

/**
 * The order counts, because the first three that apply are shown. A hand with VPIP, PFR, 3BET and
 * AI set shows no all-in badge.
 */
export const HAND_STAT_BADGES = [
  { key: 'VPIP', image: 'vpip.svg', title: 'VPIP — Voluntarily Put $ In Pot', isSet: hand => hand.is_vpip },
  { key: 'PFR', image: 'pfr.svg', title: 'PFR — Pre-Flop Raise', isSet: hand => hand.is_pfr },
  { key: '3BET', image: '3bet.svg', title: '3-Bet — Re-raised Preflop', isSet: hand => hand.is_three_bet },
  { key: '4BET', image: '4bet.svg', title: '4-Bet — Re-re-raised Preflop', isSet: hand => hand.is_four_bet },
  { key: 'AI', image: 'allin.svg', title: 'All-In — Went All-In', isSet: hand => hand.is_all_in },
] satisfies { key: string; image: string; title: string; isSet: (hand: LibraryHandRow) => unknown }[];

const MOST_BADGES = 3;
const EXCERPT_LENGTH = 140;

/** What a row of the library shows. Null for what the hand doesn't have. */
export function libraryRowView(hand: LibraryHandRow, nowMs: number) {
  // The flop is shown when all three of its cards are there; turn and river each stand alone. Hole
  // cards are cut from a string with two characters a card, so "AhKd" gives "Ah" and "Kd", and a
  // shorter string gives none.
  const { card1, card2, card3, card4, card5 } = boardOf(hand);
  const resultBb = hand.hero_winning_bb ?? 0;
  // A missing score becomes 0, and 0 is shown as no score at all.
  const score = hand.hand_score ?? 0;
  return {
    date: formatHandAge(hand.timestamp, nowMs),
    room: roomBadge(hand.room),
    position: seatName(hand.hero_position ?? '') || '—',
    stakes: formatBlindsCompact(hand.small_blind, hand.big_blind),
    seats: hand.seats ? `${hand.seats}m` : null,
    stack: formatStackCompact(hand.effective_stack),
    holeCards: (hand.hero_cards?.length ?? 0) >= 4 ? [hand.hero_cards!.slice(0, 2), hand.hero_cards!.slice(2, 4)] : [],
    flop: card1 && card2 && card3 ? [card1, card2, card3] : [],
    turn: card4 ? [card4] : [],
    river: card5 ? [card5] : [],
    score: score > 0 ? { value: score, colorClass: scoreColor(score) } : null,
    result: {
      text: formatCompactSigned(resultBb),
      colorClass: bySign(resultBb ?? 0, 1, ['text-bad', 'text-text-2', 'text-good']),
    },
    badges: HAND_STAT_BADGES.filter(badge => badge.isSet(hand)).slice(0, MOST_BADGES),
    hasNotes: hasNotes(hand.notes),
    excerpt: notesExcerpt(hand.notes),
    mistakes: mistakesOf(hand),
    headline: hand.headline || undefined,
  };
}

/** How many, and what they cost together with the inaccuracies. */
function mistakesOf({ mistakes, analysis: stored }: LibraryHandRow) {
  const analysis = stored ? readAnalysisRow(JSON.parse(stored)) : null;
  // A stored count of 0 or null falls back to the length of the list in the analysis. If that
  // gives nothing either, there is no mark, even when the hand has inaccuracies.
  const count = mistakes || analysis?.mistakes?.length;
  if (!count) return null;
  const loss = lossText(lossOfHand(analysis));
  const inaccuracies = analysis?.inaccuracies?.length;
  const found = [countOf(count, 'mistake'), inaccuracies && countOf(inaccuracies, 'inaccuracy', 'inaccuracies')];
  return { count, loss, title: [found.filter(Boolean).join(' and '), loss].filter(Boolean).join(' ') };
}

export function notesExcerpt(notes: string | null): string | null {
  // Line breaks and runs of spaces become single spaces before the length is taken, so the excerpt
  // flows as one paragraph.
  const text = notesText(notes).replace(/\s+/g, ' ').trim();
  // 141 characters are cut to 140 and an ellipsis; 140 stay whole. Empty text becomes null, which
  // keeps the row at its low height.
  return text.length > EXCERPT_LENGTH ? `${text.slice(0, EXCERPT_LENGTH)}…` : text || null;
}

function roomBadge(name: string | null) {
  const room = guessRoom(name);
  return room ? { label: room.shortName, ...getRoomIcon(name) } : null;
}

const scoreColor = (score: number) => {
  // Tested from the top down: 85 and more is good, 70 up to 85 plain, 50 up to 70 caution, and
  // anything lower bad.
  if (score >= 85) return 'text-good';
  if (score >= 70) return 'text-text';
  return score >= 50 ? 'text-caution' : 'text-bad';
};

type Board = Partial<Record<'card1' | 'card2' | 'card3' | 'card4' | 'card5', string>>;
/**
 * The first fallback is for a hand without a board, the second for a stored JSON null. Either way
 * the cards come out undefined and not as an error.
 */
const boardOf = ({ board }: LibraryHandRow): Board => JSON.parse(board ?? '{}') ?? {};

/** "0.02/0.05", "25/50", "1.5k/3k" */
export const formatBlindsCompact = (sb: number | null, bb: number | null): string | null =>
  sb && bb ? [sb, bb].map(blind => (blind < 1000 ? String(blind) : thousands(blind))).join('/') : null;

/**
 * Whole thousands lose their decimal: 3000 gives "3k" and 1500 gives "1.5k".
 */
const thousands = (amount: number) => `${(amount / 1000).toFixed(amount % 1000 === 0 ? 0 : 1)}k`;

export function formatStackCompact(stackBb: number | null): string {
  // 0 counts as unknown, just like null.
  if (!stackBb) return '—';
  return stackBb < 1000 ? String(Math.round(stackBb)) : `${(stackBb / 1000).toFixed(1)}k`;
}

/** "+12.5", "-3.0", "+12k" */
export function formatCompactSigned(value: number | null | undefined): string {
  if (value == null) return '—';
  const size = Math.abs(value);
  const sign = bySign(value, 1, ['-', '', '+']);
  if (size >= 1_000_000) return `${sign}${(size / 1_000_000).toFixed(1)}M`;
  // One decimal below 10,000 and none from there on, to keep the text short: 1234 gives "1.2k" and
  // 12,345 gives "12k".
  if (size >= 1000) return `${sign}${(size / 1000).toFixed(size < 10_000 ? 1 : 0)}k`;
  return `${sign}${size.toFixed(1)}`;
}
