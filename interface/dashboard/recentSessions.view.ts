import type { SessionRow } from '../../bridge/rows';
import { countOf, ordinal } from '../../words/forms';
import type { NightRow } from '../sessions/nights';
import {
  formatActiveDuration,
  formatRelativeTime,
  formatSessionResult,
  getSessionTitle,
  isTournamentSession,
  toEpochMs,
} from '../sessions/sessionFormats';
import { isTournament } from '../sessions/sessionLabels';
import { outcomeOf, type ResultTone, sessionResult } from '../sessions/sessionResult';
import { isAnalyzed, readReview } from '../sessions/sessionReview';
import type { TournamentEnds } from '../sessions/tournamentEnds';

/** What a card of a session shows, as texts. */
export type SessionCardView = {
  title: string;
  room: string;
  /** "MTT", "Cash", or the place in a tournament. */
  kind: string;
  hands: string;
  time: string | null;
  result: string | null;
  /** Money has none. */
  unit?: 'BB' | null;
  tone: ResultTone;
  age: string;
  analysis: ScoreBadge | null;
};

/** A score, or the word for an analysis without one. */
type ScoreBadge = { text: string; tone: 'good' | 'plain' | 'caution' | 'dim'; tooltip: string };

/** A title is found some time after its session was read. */
export function withTitles(sessions: SessionRow[], latest: SessionRow[]): SessionRow[] {
  const titles = new Map(latest.map(({ id, title }) => [id, title]));
  return sessions.map(session => {
    const title = titles.get(session.id) ?? session.title;
    return title === session.title ? session : { ...session, title };
  });
}

/** The nights that were played last, the latest first. */
export const latestNights = (nights: NightRow[], count = 3) =>
  nights.toSorted((a, b) => playedMs(b) - playedMs(a)).slice(0, count);

export function sessionCardView(night: NightRow, ends: TournamentEnds, nowMs: number): SessionCardView {
  const { text, unit, tone } = sessionResult(night, ends, () => formatSessionResult(night).numeral ?? '');
  const place = isTournament(night) && ends.get(night.id)?.place;
  return {
    title: getSessionTitle(night),
    room: night.room ?? '',
    kind: place ? `${ordinal(place)} place` : isTournamentSession(night) ? 'MTT' : 'Cash',
    hands: night.hand_count.toLocaleString(),
    time: formatActiveDuration(night),
    result: text || null,
    unit,
    tone: outcomeOf(night, ends) ? tone : 'none',
    age: formatRelativeTime(night.session_start || night.created_at, nowMs),
    analysis: sessionScoreBadge(night),
  };
}

/** The first that holds counts. */
const VERDICTS = [
  { from: 75, tone: 'good', verdict: 'Strong play' },
  { from: 50, tone: 'plain', verdict: 'Solid with room to grow' },
  { from: Number.NEGATIVE_INFINITY, tone: 'caution', verdict: 'Key areas to improve' },
] as const;

/** What the analysis of a night came to. Nothing before there is one. */
export function sessionScoreBadge(night: NightRow): ScoreBadge | null {
  if (!isAnalyzed(night)) return null;
  const { score, basis, tooFew } = readReview(night) ?? { score: null };
  if (score === null) {
    return { text: 'Analyzed', tone: 'dim', tooltip: tooFew ?? `${countOf(night.hand_count, 'hand')} processed` };
  }
  const { tone, verdict } = VERDICTS.find(({ from }) => score >= from)!;
  const about = `Session score: ${score}/100 —`;
  if (basis?.isMinority) return { text: String(score), tone: 'plain', tooltip: `${about} ${basis.text}` };
  return { text: String(score), tone, tooltip: `${about} ${verdict}` };
}

/** A night of a longer file is its sitting. */
export const screenOfNight = ({ id, night_sitting_id }: NightRow) =>
  night_sitting_id === undefined ? `/session/${id}` : `/sitting/${night_sitting_id}`;

/** Shows what will stand here before there is a session. */
export const DEMO_SESSION_ROWS: Omit<SessionCardView, 'analysis'>[] = [
  {
    title: 'Saturday Night Cash Game',
    room: 'pokerstars',
    kind: 'Cash',
    hands: '247',
    time: '3h 12m',
    result: '+18.6',
    tone: 'good',
    age: '2d',
  },
  {
    title: 'Sunday MTT Grind',
    room: 'ggpoker',
    kind: 'MTT',
    hands: '412',
    time: '5h 45m',
    result: '+124.0',
    tone: 'good',
    age: '4d',
  },
  {
    title: 'Quick 200NL Session',
    room: 'ignition',
    kind: 'Cash',
    hands: '89',
    time: '1h 10m',
    result: '-6.3',
    tone: 'bad',
    age: '1w',
  },
];

const playedMs = ({ session_start, created_at }: NightRow) => toEpochMs(session_start || created_at) ?? 0;
