/*
 * Tells a session as a vertical timeline of beats, each with an icon, a headline and a text.
 * SessionStory walks through the beats in the given order and tells StoryBeat which one is last,
 * since the connecting line ends there. A beat that belongs to a hand becomes a button, provided
 * that the caller passed a callback. Icons and colours are looked up by name, with a fallback for
 * names that aren't known.
 */
import {
  Armchair,
  Clock,
  Coins,
  Dices,
  Eye,
  Flame,
  Gauge,
  HeartCrack,
  Layers,
  type LucideIcon,
  Moon,
  MoveRight,
  Snowflake,
  Sparkle,
  Swords,
  TrendingDown,
  TrendingUp,
  Trophy,
  VenetianMask,
} from 'lucide-react';
import type { LocalIntelReport } from '../../../bridge/requests';
import type { StoryBeat as Beat } from '../../../insights/sessions/night/sessionStory';
import { classes } from '../../look/classes';
import { ARCHIVE_PALETTE } from '../../pieces/InsightCard';
import { HeroCards } from './HeroCards';

/** By the names that the story gives. */
export const STORY_BEAT_ICONS: ReadonlyMap<string, LucideIcon> = new Map([
  ['arc-up', TrendingUp],
  ['arc-down', TrendingDown],
  ['arc-flat', MoveRight],
  ['trophy', Trophy],
  ['loss', HeartCrack],
  ['swords', Swords],
  ['flame', Flame],
  ['snowflake', Snowflake],
  ['clock', Clock],
  ['eye', Eye],
  ['seat', Armchair],
  ['layers', Layers],
  ['tempo', Gauge],
  ['spark', Sparkle],
  ['luck', Dices],
  ['moon', Moon],
  ['coins', Coins],
  ['bluff', VenetianMask],
]);

/**
 * The good and bad tones are the same colours as those of the good and bad grades in
 * DECISION_GRADES.
 */
const TONE_COLORS = { good: '#5FB985', bad: '#C76A5C', neutral: '#9DA0A4' };

type ReviewHand = { onReviewHand?: (handId: number) => void };

/** How the session went, from its first beat to the last. */
export function SessionStory({
  story,
  onReviewHand,
}: ReviewHand & { story: Pick<LocalIntelReport['story'], 'narrative'> }) {
  // Only the narrative is needed, which is why the prop asks for no more of the story than that.
  const { beats } = story.narrative;
  if (beats.length === 0) return null;
  return (
    <section aria-labelledby="session-story">
      <h2 id="session-story" className="type-caption mb-5 font-bold! tracking-[0.14em]!">
        Session story
      </h2>
      <ol>
        {beats.map((beat, place) => (
          <li key={beat.id}>
            <StoryBeat beat={beat} onReviewHand={onReviewHand} last={place === beats.length - 1} />
          </li>
        ))}
      </ol>
    </section>
  );
}

/**
 * The last beat has neither the line under its icon nor the bottom padding. That padding makes the
 * row taller than its text, so the line reaches the next icon without a gap.
 */
export function StoryBeat({ beat, onReviewHand, last }: ReviewHand & { beat: Beat; last: boolean }) {
  const { icon, tone, headline, body, tier, heroCards = [], handId } = beat;
  // An unknown icon name gets the same arrow as 'arc-flat'. An unknown tone falls back to neutral
  // in the same way.
  const Icon = STORY_BEAT_ICONS.get(icon) ?? MoveRight;
  const content = (
    <>
      <span className="flex flex-col items-center">
        <span className="grid size-[42px] shrink-0 place-items-center rounded-xl border border-line bg-card">
          <Icon size={21} strokeWidth={1.75} color={TONE_COLORS[tone] ?? TONE_COLORS.neutral} aria-hidden />
        </span>
        {!last && <span className="w-px flex-1" style={{ background: ARCHIVE_PALETTE.border }} />}
      </span>
      <span className={classes('min-w-0 flex-1 pt-2', !last && 'pb-7')}>
        <span className="flex flex-wrap items-baseline justify-between gap-x-4">
          <span className="font-semibold text-[17px] text-text/90 transition group-hover/beat:text-text">
            {headline}
          </span>
          {tier === 'inference' && <span className="text-[11px] text-text-3">one-session read</span>}
        </span>
        <span className="mt-1 block max-w-[68ch] text-[14px] text-text-2 leading-[22px]">{body}</span>
        {heroCards.length > 0 && (
          <span className="mt-3 block">
            <HeroCards cards={heroCards} />
          </span>
        )}
      </span>
    </>
  );
  const look = 'flex w-full gap-4 text-left';
  // Compares with undefined rather than testing for truth, so a hand with the id 0 would still get
  // its button. The group/beat class is set on the button alone, so only beats that can be pressed
  // brighten their headline on hover.
  if (handId === undefined || !onReviewHand) return <div className={look}>{content}</div>;
  return (
    <button
      type="button"
      title="Review this hand"
      onClick={() => onReviewHand(handId)}
      className={`group/beat ${look}`}
    >
      {content}
    </button>
  );
}
