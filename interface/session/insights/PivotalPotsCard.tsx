/*
 * Shows the key pots of a session side by side, or stacked where the container is narrower than
 * 720px. PivotalPotsCard makes each pot a button if it gets a callback and a plain block if not,
 * and the title's hint changes with it. Both forms hold the same Pot, which takes its label and
 * icon from the table of kinds.
 */
import { CloudLightning, Coins, Landmark, type LucideIcon, TrendingDown } from 'lucide-react';
import type { PivotalPot } from '../../../insights/sessions/night/pivotalPots';
import { formatSignedNumber } from '../../kit/figures';
import { ARCHIVE_PALETTE, InsightCardTitle } from '../../pieces/InsightCard';
import { HeroCards } from './HeroCards';

/**
 * The Record type forces an entry for each kind, so a new kind doesn't compile until it has one.
 * The label is also compared with a pot's spotLabel, so rewording it can make a caption appear
 * twice.
 */
export const PIVOTAL_POT_KINDS: Record<PivotalPot['kind'], { label: string; color: string; icon: LucideIcon }> = {
  cooler: { label: 'Cooler', color: ARCHIVE_PALETTE.caution, icon: CloudLightning },
  punt: { label: 'Punt', color: ARCHIVE_PALETTE.loss, icon: TrendingDown },
  won: { label: 'Big winner', color: ARCHIVE_PALETTE.win, icon: Coins },
  neutral: { label: 'Key pot', color: ARCHIVE_PALETTE.dim, icon: Landmark },
};

type PivotalPotsCardProps = { pots: PivotalPot[]; onReviewHand?: (handId: number) => void };

/** The pots that decided the night. */
export function PivotalPotsCard({ pots, onReviewHand }: PivotalPotsCardProps) {
  if (pots.length === 0) return null;
  return (
    <section>
      <InsightCardTitle right={onReviewHand ? 'biggest swings · click to replay' : 'biggest swings'}>
        The pots that mattered
      </InsightCardTitle>
      <ul className="mt-4 grid @min-[720px]:auto-cols-fr @min-[720px]:grid-flow-col">
        {pots.map(pot => (
          <li
            key={pot.handId}
            className="border-line not-first:border-t @min-[720px]:not-first:border-t-0 @min-[720px]:not-first:border-l"
          >
            {onReviewHand ? (
              <button
                type="button"
                onClick={() => onReviewHand(pot.handId)}
                className="flex size-full flex-col rounded-xl p-4 text-left transition hover:bg-card-hover"
              >
                <Pot pot={pot} />
              </button>
            ) : (
              <div className="flex flex-col p-4">
                <Pot pot={pot} />
              </div>
            )}
          </li>
        ))}
      </ul>
    </section>
  );
}

/**
 * Built from spans alone, because a button may not contain block elements such as div or p. The
 * icon's colour comes from the kind but the figure's from the tone: a cooler with the tone 'good'
 * has a caution icon beside a win-coloured result. Any other tone gives rose.
 */
function Pot({ pot: { kind, resultBb, tone, heroCards, spotLabel, story } }: { pot: PivotalPot }) {
  const { label, color, icon: Icon } = PIVOTAL_POT_KINDS[kind];
  return (
    <>
      <span className="flex items-center gap-2">
        <Icon size={16} strokeWidth={1.75} color={color} aria-hidden />
        <span className="type-caption">{label}</span>
        <span
          className="ml-auto font-semibold text-[18px]"
          style={{ color: tone === 'good' ? ARCHIVE_PALETTE.win : ARCHIVE_PALETTE.rose }}
        >
          {formatSignedNumber(resultBb, 1)}
        </span>
      </span>
      <span className="mt-3 flex items-center gap-3">
        {heroCards.length > 0 && <HeroCards cards={heroCards} />}
        {spotLabel !== label && <span className="type-caption text-text-2">{spotLabel}</span>}
      </span>
      <span className="type-small mt-3 block text-text-2">{story}</span>
    </>
  );
}
