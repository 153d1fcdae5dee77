/*
 * Turns session rows into the words, numbers and bars of the recent form. Sessions are split into
 * nights by their links, and nights that fail `hasPlayed` drop out; outcomes are counted by night,
 * while big blinds and hours are added up by session. For the bars, `recentNights` first settles
 * which nights are shown and whether their results can be compared, then `barOfNight` gives each
 * its texts. The present time is handed in, not read here.
 */
import type { SessionRow } from '../../../bridge/rows';
import { shownSign } from '../../../figures/rounding';
import { sum } from '../../../figures/sums';
import { countedPlay, isTournamentGame } from '../../../handHistory/countedPlay';
import { countOf } from '../../../words/forms';
import { formatSignedDelta, formatSignedNumber } from '../../kit/figures';
import { countedSessions, countedText, hasPlayed, playedHands } from '../../sessions/counted';
import { type NightRow, splitSessionsIntoNights } from '../../sessions/nights';
import { hasSessionBreaks, sessionActiveMs } from '../../sessions/sessionFormats';
import { countOutcomes, outcomeOf, sessionResult } from '../../sessions/sessionResult';
import type { SessionLists } from '../../sessions/sessionsStore';
import type { TournamentEnds } from '../../sessions/tournamentEnds';
import { formatResult } from '../archiveFigures';
import { startedMs } from '../sessionSort';
import type { ResultBar } from './resultBars.view';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;
const NIGHTS_SHOWN = 14;

/** The running result over the sessions that count. */
export function runningResultView(all: SessionRow[], links: SessionLists['links'], ends: TournamentEnds) {
  const { sessions, what, isCash } = countedSessions(all);
  const nights = splitSessionsIntoNights(sessions, links).filter(hasPlayed);
  const hands = playedHands(sessions);
  const resultBb = sum(sessions.map(session => session.hero_win_loss_bb));
  const hours = playedHours(sessions);
  // 0.75 hours read "45m", 1.5 hours "1.5h".
  const played = hours < 1 ? `${Math.round(hours * 60)}m` : `${hours.toFixed(1)}h`;
  return {
    result: formatResult(resultBb),
    isWin: isCash && shownSign(resultBb, 1) >= 0,
    volume: `${countedText({ what, sessions: nights.length, hands })} · ${played}`,
    winShare: winShareOf(nights, ends),
    winRate: `${formatSignedNumber(hands === 0 ? 0 : (resultBb / hands) * 100)} bb/100`,
  };
}

/** "58% win", or "31% win of 13 known" where the ends of some tournaments are not. */
function winShareOf(nights: NightRow[], ends: TournamentEnds) {
  const { won, known } = countOutcomes(nights, ends);
  // Without a known end the share would be 0 / 0. With 4 won of 13 known it is 31%.
  if (known === 0) return nights.length === 0 ? '0% win' : 'No end known';
  const share = `${Math.round((won / known) * 100)}% win`;
  return known < nights.length ? `${share} of ${known.toLocaleString()} known` : share;
}

type RecentNight = NightRow & Pick<ResultBar, 'isCounted'>;

/** The latest nights of the whole archive, the oldest of them first. */
export function recentNights({ sessions, links }: SessionLists): RecentNight[] {
  const nights = splitSessionsIntoNights(sessions, links).filter(hasPlayed);
  // Asked of all nights, not just the few shown. The set finds a night by identity, so the last
  // step has to look up `night` itself and not the copy it makes.
  const counted = new Set(countedPlay(nights));
  return nights
    .sort((a, b) => startedMs(b) - startedMs(a))
    .slice(0, NIGHTS_SHOWN)
    .reverse()
    .map(night => ({ ...night, isCounted: counted.has(night) && !isTournamentGame(night.game_type) }));
}

/**
 * Compares place by place: from [a, b] to [a, b, c] nothing has moved, to [b, c] both have. Once
 * the strip is full, a new night shifts all the others.
 */
export const haveMoved = (shown: NightRow[], next: NightRow[]) =>
  shown.some(({ night_key }, place) => night_key !== next[place]?.night_key);

/** "5W · 3L · last 9" */
export function formView(nights: NightRow[], ends: TournamentEnds) {
  const { won, lost } = countOutcomes(nights, ends);
  return `${won}W · ${lost}L · last ${nights.length}`;
}

/**
 * An unknown outcome becomes 0, so such a night gets the grey dash of a result of zero.
 */
export const barOfNight = (night: RecentNight, ends: TournamentEnds, nowMs: number): ResultBar => ({
  id: night.night_key,
  result: outcomeOf(night, ends) ?? 0,
  isCounted: night.isCounted,
  text: resultText(night, ends),
  title: night.title || night.filename || night.room || 'Session',
  hands: countOf(night.hand_count, 'hand'),
  when: formatTimeAgo(startedMs(night), nowMs),
});

function resultText(night: NightRow, ends: TournamentEnds): string {
  const { text, unit } = sessionResult(night, ends, formatSignedDelta);
  return [text, unit].filter(Boolean).join(' ');
}

/** Tables that were played at the same time count once. Where a session had breaks, only its own time is known. */
export function playedHours(sessions: SessionRow[]): number {
  const withBreaks = sessions.filter(hasSessionBreaks);
  // A missing or unreadable time parses to NaN, which fails the comparison below, so such a
  // session adds nothing. The order by start is what lets one pass find the overlaps.
  const spans = sessions
    .filter(session => !hasSessionBreaks(session))
    .map(({ session_start, session_end }) => ({
      startMs: Date.parse(session_start ?? ''),
      endMs: Date.parse(session_end ?? ''),
    }))
    .filter(({ startMs, endMs }) => endMs > startMs)
    .sort((a, b) => a.startMs - b.startMs);

  // Added in full, even where these sessions overlap each other or the spans.
  let playedMs = sum(withBreaks.map(session => sessionActiveMs(session) ?? 0));
  let countedToMs = Number.NEGATIVE_INFINITY;
  for (const { startMs, endMs } of spans) {
    // Only the part after what is already counted is new: 20:00 to 22:00 adds two hours, then
    // 21:00 to 23:00 adds one.
    playedMs += Math.max(0, endMs - Math.max(startMs, countedToMs));
    // A span inside an earlier one ends sooner and must not move this back, or the next span would
    // count some time twice.
    countedToMs = Math.max(countedToMs, endMs);
  }
  return playedMs / HOUR_MS;
}

/**
 * The first match wins, so the largest unit has to stand first. Months begin at 35 days, not 30:
 * 34 days read "4w ago", 35 days "1mo ago".
 */
const AGES = [
  { fromMs: 35 * DAY_MS, unitMs: 30 * DAY_MS, unit: 'mo' },
  { fromMs: 7 * DAY_MS, unitMs: 7 * DAY_MS, unit: 'w' },
  { fromMs: DAY_MS, unitMs: DAY_MS, unit: 'd' },
  { fromMs: HOUR_MS, unitMs: HOUR_MS, unit: 'h' },
  { fromMs: 2 * MINUTE_MS, unitMs: MINUTE_MS, unit: 'm' },
];

/** "Just now", "5m ago", "23h ago", "6d ago", "4w ago", "3mo ago" */
export function formatTimeAgo(timeMs: number, nowMs: number): string {
  // Negative for a start that lies ahead; that matches no entry and reads "Just now".
  const ageMs = nowMs - timeMs;
  const age = AGES.find(({ fromMs }) => ageMs >= fromMs);
  return age ? `${Math.floor(ageMs / age.unitMs)}${age.unit} ago` : 'Just now';
}
