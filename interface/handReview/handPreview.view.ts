/*
 * Turns a hand and its analysis into the finished texts, colours and figures of the preview panel.
 * handPreviewView gathers them, with a fallback for what is missing, and leaves mistakes, room and
 * amounts to the functions below it. It is free of React and state, so the same input gives the
 * same view.
 */
import { roundTo, toOneDecimal } from '../../figures/rounding';
import { findRoom } from '../../handHistory/pokerRooms';
import { codeWords, infinitiveWords, pastWords } from '../../study/playWords';
import { capitalized } from '../../words/forms';
import type { HandAnalysisRecord, MistakeFlag, ReplayHand } from '../replay';
import { getRoomIcon, spacedName } from '../sessions/rooms';
import { formatCompactNumber } from '../table';

/**
 * Must run from high to low, since the first band that fits is taken: 59 fails 80 and 60 and lands
 * in Average. The last one fits any score, so the search always finds a band.
 */
const SCORE_BANDS = [
  { from: 80, name: 'Excellent' },
  { from: 60, name: 'Good' },
  { from: 40, name: 'Average' },
  { from: Number.NEGATIVE_INFINITY, name: 'Needs Work' },
];

type MistakeView = { street?: string; action?: string; headline?: string; description?: string };

/** An analysis in the words of the page, or of the row that stores it. */
type AnyAnalysis = HandAnalysisRecord & { hand_score?: number | null };

/** What the panel says about a hand. Any part of it may be missing. */
export function handPreviewView({ header, info }: ReplayHand, analysis: AnyAnalysis | null | undefined) {
  // A missing result counts as 0 and is shown as "0.0BB".
  const resultBb = toOneDecimal(info?.heroWinningBB ?? 0) || 0; // no "-0"
  // A handScore of 0 doesn't fall through to hand_score, as ?? passes over just null and
  // undefined. It ends as no score at all.
  const score = analysis?.handScore ?? analysis?.hand_score ?? 0;
  return {
    room: roomView(header?.room),
    gameType: header?.gametype === 'tournament' ? 'MTT' : 'Cash',
    result: {
      text: `${resultBb > 0 ? '+' : ''}${resultBb.toFixed(1)}BB`,
      colorClass: formatResultBb(resultBb).colorClass,
    },
    figures: [
      { label: 'Stack', value: formatWholeBb(info?.effStack ?? 0) },
      { label: 'Players', value: String(header?.players ?? '-') },
      { label: 'Stakes', value: formatBlinds(header?.sb, header?.bb) },
      { label: 'Pot Type', value: (info?.potType ?? 'srp').toUpperCase() },
    ],
    score: score > 0 ? { value: score, band: SCORE_BANDS.find(({ from }) => score >= from)!.name } : null,
    headline: analysis?.headline || null,
    tlDr: analysis?.tlDr || null,
    mistakes: (analysis?.mistakes ?? []).map(mistakeView),
  };
}

/** What was played, what is better and what it cost. Analyses without a solve have their own words for it. */
function mistakeView(mistake: MistakeFlag & MistakeView): MistakeView {
  const { playedActionId, bestActionId, sizeSubstitution, evLoss } = mistake;
  // "RIVER" becomes "River"; a missing street stays missing.
  const street = mistake.street && capitalized(mistake.street.toLowerCase());
  // Both codes are needed for the comparison. Without them the mistake's own action, headline and
  // description are kept.
  if (!playedActionId || !bestActionId) return { ...mistake, street };
  const size = sizeSubstitution?.played;
  // Names the size that was really played instead of the solved one: "R 90" with a played size of
  // 10.5 reads "raised to 10.5bb". Words without a bb amount have nothing to replace.
  const played = codeWords(playedActionId).replace(/[\d.]+(?=bb)/, solved => String(size ?? solved));
  // The outer Number drops a trailing zero: 4.93 gives "4.9bb", but 1 gives "1bb". Without a loss
  // above 0 there is no description.
  return {
    street,
    action: `You ${pastWords(played)}`,
    headline: `The solver would ${infinitiveWords(codeWords(bestActionId))}`,
    description: Number(evLoss) > 0 ? `It cost ${Number(Number(evLoss).toFixed(1))}bb` : undefined,
  };
}

/** A room is known by its whole name here. */
export function roomView(name: string | undefined) {
  const room = findRoom(name ?? '');
  // The name goes to the icon lookup just when the room was found.
  return { name: room ? spacedName(room) : 'Unknown', icon: getRoomIcon(room && name) };
}

/** "+1.5bb" */
export function formatResultBb(resultBb: number | null | undefined): { text: string; colorClass: string } {
  if (resultBb == null || Number.isNaN(resultBb)) return { text: '-', colorClass: 'text-text-2' };
  // Rounded before the sign is chosen, so 0.04 is a grey "0bb" and not a green "+0.0bb".
  const rounded = roundTo(resultBb, 1);
  if (rounded === 0) return { text: '0bb', colorClass: 'text-text-2' };
  const text = `${rounded > 0 ? '+' : ''}${rounded.toFixed(1)}bb`;
  return { text, colorClass: rounded > 0 ? 'text-good' : 'text-bad' };
}

/** "0.02/0.05", "25/50", "1K/2K" */
export function formatBlinds(sb: number | null | undefined, bb: number | null | undefined): string {
  // One blind is enough: a missing small blind with a big blind of 1 gives "0/1".
  return sb || bb ? [sb ?? 0, bb ?? 0].map(formatBlind).join('/') : '-';
}

/**
 * Below 1000 the number is written as it is, which keeps 0.02 from being rounded away.
 */
const formatBlind = (blind: number) => (blind < 1000 ? String(blind) : formatCompactNumber(blind));

/** "100bb" */
export function formatWholeBb(amountBb: number | null | undefined): string {
  // Zero is a real amount and gives "0bb"; the dash is for a missing one.
  return amountBb == null || Number.isNaN(amountBb) ? '-' : `${Math.round(amountBb)}bb`;
}
