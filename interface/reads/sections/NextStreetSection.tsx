// Only the gallery shows this.
import { Footprints, type LucideIcon, TrendingDown, TrendingUp } from 'lucide-react';
import { bySign } from '../../../figures/rounding';
import type { Card } from '../../../poker/cards';
import { copyText } from '../../../reads/copy/copy';
import type { DeckCounts } from '../../../reads/outlook/nextCards';
import type { TurnLine } from '../../../reads/outlook/turnLine';
import { classes } from '../../look';
import { PlayingCard } from '../../table';
import { ClaimText } from '../ClaimLine';
import { ReadPanel, SectionEyebrow } from '../ReadPanel';
import { NEXT_CARD_SEGMENTS, nextCardLeadKey } from '../readLook';
import type { BindClaim } from '../useEvidenceTooltip';

/** What the next card does to the hand, and what he does on it. */
export function NextStreetSection({ turn, bind }: { turn: TurnLine; bind: BindClaim }) {
  // Without a deck only the eyebrow and the sentence remain. When fromDeck is set, the headline
  // from nextCardLeadKey is dropped but the ring and the cards still show.
  const { eyebrow, parts, deck, fromDeck } = turn;
  return (
    <ReadPanel className="space-y-3">
      <SectionEyebrow icon={Footprints} label={eyebrow} />
      {deck && !fromDeck && <p className="font-semibold text-[15px]">{copyText(nextCardLeadKey(deck))}</p>}
      <p className="text-[15px] text-text-2 leading-[1.75]">
        <ClaimText parts={parts} bind={bind} />
      </p>
      {deck && (
        <div {...bind('deck')} className="cursor-help space-y-3">
          <div className="flex items-center gap-5">
            <DeckRing deck={deck} />
            <div className="min-w-0 flex-1 space-y-2">
              <DeckCard icon={TrendingUp} label="Best" card={deck.best} delta={deck.bestDelta} className="text-good" />
              <DeckCard icon={TrendingDown} label="Worst" card={deck.worst} delta={deck.worstDelta} />
            </div>
          </div>
          <ul className="type-small flex flex-wrap gap-x-4">
            {NEXT_CARD_SEGMENTS.map(
              ({ key, label }) =>
                deck[key] > 0 && (
                  <li key={key} className="text-text-2">
                    <b className={classes('font-study', key === 'gains' && 'text-good')}>{deck[key]}</b>{' '}
                    {copyText(label)}
                  </li>
                ),
            )}
          </ul>
        </div>
      )}
    </ReadPanel>
  );
}

/**
 * In units of the 56 by 56 viewBox. With a stroke of 5 around the centre at 28, the ring reaches
 * out to 22.5 and is not cut off at the edge.
 */
const RADIUS = 20;
/**
 * The circumference, about 125.7. Dash lengths are parts of it, and as the gap it is long enough
 * that no dash repeats within the circle.
 */
const AROUND = 2 * Math.PI * RADIUS;

/** How many cards help and hurt, around what they do on average. */
function DeckRing({ deck: { total, gains, losses, avgDelta } }: { deck: DeckCounts }) {
  // Lengths of the two arcs. With 12 gains and 24 losses among 48 cards they are about 31.4 and
  // 62.8. The negative dash offset starts the losses where the gains end, and what stays uncovered
  // is the neutral rest. The total has to be above zero, as both are divided by it.
  const [good, bad] = [(gains / total) * AROUND, (losses / total) * AROUND];
  // Shared by all three circles so that the arcs lie exactly on the track. A circle's stroke
  // begins at three o'clock, and the quarter turn on the svg moves that to the top.
  const ring = { cx: 28, cy: 28, r: RADIUS, fill: 'none', strokeWidth: 5 };
  return (
    <div className="relative grid size-14 shrink-0 place-items-center">
      <svg viewBox="0 0 56 56" className="absolute inset-0 -rotate-90" aria-hidden>
        <circle {...ring} className="stroke-white/7" />
        <circle {...ring} className="stroke-good" strokeDasharray={`${good} ${AROUND}`} />
        <circle {...ring} className="stroke-white/38" strokeDasharray={`${bad} ${AROUND}`} strokeDashoffset={-good} />
      </svg>
      <p className="text-center font-study text-[13px] leading-3">
        {averageText(avgDelta)}
        <span className="block font-sans text-[11px] text-text-2">avg</span>
      </p>
    </div>
  );
}

/** Changes are percentage points. */
const averageText = (delta: number) => (Math.abs(delta) < 0.05 ? '±0' : signed(delta, Math.abs(delta) < 1 ? 1 : 0));
/**
 * The number is printed without its sign, and the sign is put in front as a true minus, nothing or
 * a plus. The average uses one digit below 1 and none from there on: 0.4 reads +0.4, 3.6 reads +4,
 * and 0.03 is too small and reads ±0. Best and Worst use no digits.
 */
const signed = (value: number, digits = 0) => bySign(value, digits, ['−', '', '+']) + Math.abs(value).toFixed(digits);

/**
 * Either value may be null. Without a card the whole line is left out, and without a delta only
 * the number is.
 */
type DeckCardProps = { icon: LucideIcon; label: string; card: Card | null; delta: number | null; className?: string };

/**
 * The default colour is the muted one that the worst card takes, while the best card passes its
 * own.
 */
const DeckCard = ({ icon: Icon, label, card, delta, className = 'text-text-2' }: DeckCardProps) =>
  card && (
    <p className={classes('type-small flex items-center gap-2', className)}>
      <Icon size={16} strokeWidth={1.75} aria-hidden />
      <span className="w-11">{label}</span>
      <PlayingCard card={card} size="sm" variant="review" />
      {delta !== null && <b className="ml-auto font-study">{signed(delta)}</b>}
    </p>
  );
