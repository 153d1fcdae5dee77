/*
 * Shows one concept of a day as a row that unfolds into its attempts, each with the cards, the
 * seats, what was played and what was best. Whether it is open is decided by the parent, which
 * also learns which attempt was clicked. The wording of actions and times sits in two exported
 * helpers at the end, apart from the markup.
 */
import { ArrowRight } from 'lucide-react';
import type { DrillAttempt } from '../../bridge/service';
import { amountText } from '../../drills/actionTexts';
import { countOf } from '../../words/forms';
import { displaySeat } from '../drillSpots';
import { classes } from '../look';
import { OpenMark } from '../pieces/OpenMark';
import { ScoreArc } from '../pieces/ScoreArc';
import { Unfolding } from '../pieces/Unfolding';
import { PlayingCard } from '../table';
import { accuracyPct, attemptTone, type ConceptGroup, conceptDisplayName } from './dayBrief.view';
import { ToneMark } from './ToneMark';

type AttemptGroupProps = {
  group: ConceptGroup;
  isOpen: boolean;
  onToggle: () => void;
  onOpenAttempt: (attempt: DrillAttempt) => void;
};

/** How the player did with a concept that day. It unfolds into the spots. */
export function AttemptGroup({ group, isOpen, onToggle, onOpenAttempt }: AttemptGroupProps) {
  const { concept, attempts, correct, acceptable, incorrect } = group;
  // Counts of zero turn into false and are filtered out before joining: four attempts with three
  // correct and one incorrect read "4 spots · 3 correct · 1 off".
  const details = [
    countOf(attempts.length, 'spot'),
    correct > 0 && `${correct} correct`,
    acceptable > 0 && `${acceptable} mix`,
    incorrect > 0 && `${incorrect} off`,
  ];
  return (
    <li className="rounded-card border border-line bg-card">
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={onToggle}
        className="-outline-offset-2 flex w-full items-center gap-4 rounded-card px-4 py-3 text-left transition hover:bg-card-hover"
      >
        <AccuracyRing pct={accuracyPct(group)} />
        <span className="min-w-0 flex-1">
          <span className="block truncate font-semibold">{conceptDisplayName(concept)}</span>
          <span className="type-small block text-text-2">{details.filter(Boolean).join(' · ')}</span>
        </span>
        <OpenMark isOpen={isOpen} isAside className="text-text-2" />
      </button>
      <Unfolding isOpen={isOpen}>
        <ul>
          {attempts.map(attempt => (
            <li key={attempt._id} className="border-line border-t">
              <AttemptRow attempt={attempt} onOpen={() => onOpenAttempt(attempt)} />
            </li>
          ))}
        </ul>
      </Unfolding>
    </li>
  );
}

/**
 * The arc and the number in it show the same percentage, which is not rounded here. The glow
 * begins at exactly 75, so 74 goes without it.
 */
const AccuracyRing = ({ pct }: { pct: number }) => (
  <ScoreArc
    score={pct}
    size={46}
    stroke={3}
    className={classes('text-good', pct >= 75 && '[&_circle+circle]:drop-shadow-[0_0_4px_rgb(75_222_128/50%)]')}
  >
    <span title="Accuracy: the mix counts half" className="font-semibold text-[13px] text-text">
      {pct}
    </span>
  </ScoreArc>
);

function AttemptRow({ attempt, onOpen }: { attempt: DrillAttempt; onOpen: () => void }) {
  // A missing board becomes an empty one, and both are shown as Preflop. From the fourth card on,
  // each gets a small gap before it, which sets turn and river apart from the flop.
  const { heroCards, board = [], heroPosition, villainPosition, createdAt } = attempt;
  // Cuts the text into pairs of characters, so "AsKd" gives "As" and "Kd". Anything but two pairs
  // is shown as a dash.
  const cards = heroCards?.match(/../g) ?? [];
  return (
    <button
      type="button"
      onClick={onOpen}
      className="type-small -outline-offset-2 flex min-h-14 w-full flex-wrap items-center gap-x-4 gap-y-1 px-4 py-1.5 text-left transition hover:bg-card-hover"
    >
      <ToneMark tone={attemptTone(attempt)} />
      <span className="flex w-[68px] gap-1">
        {cards.length === 2
          ? cards.map(card => <PlayingCard key={card} card={card} size="md" variant="review" />)
          : '—'}
      </span>
      <span className="flex w-[196px] items-center gap-1 border-line-strong border-l pl-4 max-lg:w-auto">
        {board.length === 0 && <span className="text-text-2">Preflop</span>}
        {board.map((card, place) => (
          <span key={card} className={classes('flex', place >= 3 && 'ml-1')}>
            <PlayingCard card={card} size="md" variant="review" />
          </span>
        ))}
      </span>
      <span className="w-24">
        {displaySeat(heroPosition ?? '—')} <span className="text-text-2">vs</span> {displaySeat(villainPosition ?? '—')}
      </span>
      <span className="ml-auto flex items-center gap-2">
        {attempt.isAllIn ? 'All-in' : attemptActionLabel(attempt.selectedAction, attempt.selectedSizeBB)}
        <ArrowRight size={14} strokeWidth={1.75} className="text-text-2" aria-hidden />
        <span className="font-medium text-accent first-letter:uppercase">
          {attemptActionLabel(attempt.optimalAction, attempt.optimalSizeBB)}
        </span>
      </span>
      <span className="w-16 text-right text-text-2">{timeOfDay(createdAt)}</span>
    </button>
  );
}

/**
 * Only these actions carry a size. The keys are lower case because the word is lowered before the
 * lookup.
 */
const WORDS: Record<string, string> = { bet: 'Bet', b: 'Bet', raise: 'Raise', r: 'Raise' };
const PLAIN: Record<string, string> = { check: 'Check', fold: 'Fold', call: 'Call' };

/** "Bet 2.5bb" */
export function attemptActionLabel(action: string | undefined, sizeBB: number | null): string {
  // Only the first word counts, so whatever follows it in the action is dropped and the size comes
  // from sizeBB alone.
  const word = action?.split(' ')[0] ?? '';
  const sized = WORDS[word.toLowerCase()];
  // An unknown word is shown as it was written, and a missing or empty action becomes a dash. A
  // size is ignored in both cases, as it is for a check, a fold or a call.
  if (!sized) return PLAIN[word.toLowerCase()] ?? (word || '—');
  // Number.isFinite is false for null and converts nothing, so a bet without a size reads just
  // "Bet", while a size of 0 would still be shown.
  return Number.isFinite(sizeBB) ? `${sized} ${amountText(sizeBB!)}bb` : sized;
}

/**
 * A missing time gives an empty text, and so does 0. The empty list of locales leaves the format
 * to the user's own settings.
 */
export const timeOfDay = (atMs: number | undefined) =>
  atMs ? new Date(atMs).toLocaleTimeString([], { hour: 'numeric', minute: '2-digit' }) : '';
