/*
 * Shows what a bet costs the hero and how his range divides into hands that defend and hands that
 * fold. The view helpers group the range into strength classes and cut them at the required
 * defence; the resulting segments then feed the bar, the dividing line, the name lists and the
 * sentence about the hero's hand. One class can be cut in two and so appear in both zones.
 * Hovering a segment opens a card with its finer classes and how they are played. Without a
 * defence figure only the price remains.
 */
import { Info } from 'lucide-react';
import { sumOf } from '../../../figures/sums';
import type { DecisionCategory, DecisionComboStrategy, DecisionPotOdds } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { moveByArrows } from '../../pieces/chooseByArrows';
import { FloatingCard } from '../../pieces/FloatingCard';
import { frequencyOf } from './actionWords';
import {
  type DefenceSegment,
  defenceSegments,
  heroDefence,
  KIND_COLORS,
  kindColor,
  shownSubClasses,
  strengthClasses,
} from './defence.view';
import { tenths, whole } from './figures';

/**
 * Categories and combo strategy may be missing; the header with the price needs neither of them.
 */
type DefenceSectionProps = {
  potOdds: DecisionPotOdds;
  categories?: DecisionCategory[];
  comboStrategy?: DecisionComboStrategy | null;
  street?: string;
  compact: boolean;
};

/** The price of a bet, and which hands of the range must go on so that a bluff with any two cards gains nothing. */
export function DefenceSection({ potOdds, categories = [], comboStrategy, street, compact }: DefenceSectionProps) {
  // The pot odds can carry either spelling of a field. With || an empty ratio also gives way to
  // the other spelling, while the amounts below use ?? and so keep a real 0.
  const ratio = potOdds.potOddsRatio || potOdds.pot_odds_ratio;
  const betBb = potOdds.betAmountBB ?? potOdds.bet_amount_bb ?? 0;
  const potBb = potOdds.potBB ?? potOdds.pot_bb ?? 0;
  // A share from 0 to 1, not a percentage: 0.6 is written as DEFEND 60% and FOLD 40%. It is
  // compared with null further down, so a defence of 0 still draws the bar.
  const defence = potOdds.mdf_if_heads_up ?? null;
  return (
    <section className="border-line border-t pt-3">
      <header className="flex flex-wrap items-center justify-between gap-x-4">
        <h4 className="type-small flex items-center gap-1.5 font-semibold">
          Defense Required
          <MdfNote />
        </h4>
        <p className="text-[12px] text-text-2 leading-[18px]">
          Facing {ratio} ({tenths(betBb)}bb to win {tenths(potBb)}bb)
        </p>
      </header>
      {defence !== null && (
        <DefenceBar
          segments={defenceSegments(strengthClasses(categories, comboStrategy), defence)}
          defence={defence}
          comboStrategy={comboStrategy}
          street={street}
          compact={compact}
        />
      )}
    </section>
  );
}

/**
 * The button carries a label of its own because the icon, its only content, is hidden from screen
 * readers.
 */
const MdfNote = () => (
  <FloatingCard
    placement="top"
    openAfterMs={0}
    isUntouchable
    className="w-72 space-y-1 px-3 py-2 text-[12px] text-text-2 leading-[18px]"
    content={
      <>
        <p className="font-semibold text-text">Minimum Defense Frequency (MDF)</p>
        <p>
          MDF is a theoretical guideline for how often you should defend (call or raise) to prevent being exploited by
          bluffs.
        </p>
        <p>
          <b className="font-semibold text-text">Note:</b> This calculation is for heads-up pots. In multiway pots, each
          player can defend less frequently.
        </p>
      </>
    }
  >
    <button type="button" aria-label="About the minimum defense frequency" className="p-1 text-text-2 hover:text-text">
      <Info size={14} strokeWidth={1.75} aria-hidden />
    </button>
  </FloatingCard>
);

/**
 * The segments arrive already cut at the defence figure; the figure itself comes along only for
 * the caption under the bar.
 */
type DefenceBarProps = Pick<DefenceSectionProps, 'comboStrategy' | 'street' | 'compact'> & {
  segments: DefenceSegment[];
  defence: number;
};

/**
 * Expects the segments in the order they are to stand, defended ones first, since the line is
 * placed by adding up widths and not by looking at positions. A cut class gives two segments of
 * one name, so the zone is part of the key.
 */
function DefenceBar({ segments, defence, comboStrategy, street, compact }: DefenceBarProps) {
  // Slivers under 1 percent would be too thin to see or point at. They are left out of the bar
  // only: a class of 0.4 percent still appears in the name lists and counts toward the line.
  const shown = segments.filter(({ widthPct }) => widthPct >= 1);
  // The set drops repeated names within a zone and keeps their order. A class that was cut is
  // named under both zones.
  const namesIn = (zone: string) => [
    ...new Set(segments.filter(segment => segment.zone === zone).map(({ strength }) => strength.name)),
  ];
  const lists = [
    ['Defend', namesIn('defend')],
    ['Fold', namesIn('fold')],
  ] as const;
  // Sums the widths of the defended segments: 40, 15 and 5 put the line at 60 percent. It follows
  // the segments, not the defence figure, so it stays on the border between the zones.
  const linePct = sumOf(segments, ({ zone, widthPct }) => (zone === 'defend' ? widthPct : 0));
  // Without a combo strategy there is no hand to speak of, and the sentence is left out.
  const hero = comboStrategy && heroDefence(segments, comboStrategy);
  return (
    <>
      <ul className="mt-1 flex gap-4 text-[11px] text-text-2 leading-4">
        <Legend mark="size-2 rounded-sm bg-good">Defend</Legend>
        <Legend mark="size-2 rounded-sm bg-white/20">Fold</Legend>
        <Legend mark="h-3 w-0.5 bg-white">MDF Line</Legend>
      </ul>
      {shown.length > 0 && (
        // biome-ignore lint/a11y/noStaticElementInteractions: arrows lead through the buttons in it
        <div className={classes('relative mt-2 flex gap-px', compact ? 'h-9' : 'h-12')} onKeyDown={moveByArrows}>
          {shown.map((segment, place) => (
            <Segment
              key={segment.strength.name + segment.zone}
              segment={segment}
              street={street}
              isTabStop={place === 0}
            />
          ))}
          <span
            aria-hidden
            className="pointer-events-none absolute -inset-y-1 w-0.5 -translate-x-1/2 rounded-full bg-white"
            style={{ left: `${linePct}%` }}
          />
        </div>
      )}
      <p className="mt-1.5 flex justify-between whitespace-nowrap text-[11px] text-text-2 leading-4">
        <span>← DEFEND {whole(defence * 100)}%</span>
        <span>FOLD {whole(100 - defence * 100)}% →</span>
      </p>
      {hero && (
        <p className="mt-2 flex items-baseline gap-2 text-[12px] leading-[18px]">
          <span aria-hidden className={classes('size-1.5 shrink-0 rounded-full', hero.dot)} />
          <span>
            <b className="font-semibold">{hero.hand}</b>
            {hero.text}
          </span>
        </p>
      )}
      <dl className="mt-2 text-[12px] text-text-2 leading-[18px]">
        {lists.map(
          ([zone, names]) =>
            names.length > 0 && (
              <div key={zone} className="flex gap-2">
                <dt className="w-12 shrink-0">{zone}</dt>
                <dd className={zone === 'Defend' ? 'text-text' : ''}>{names.join(', ')}</dd>
              </div>
            ),
        )}
      </dl>
    </>
  );
}

/**
 * The mark is a full set of classes, so the same item can show a square swatch or the thin upright
 * line.
 */
const Legend = ({ mark, children }: { mark: string; children: string }) => (
  <li className="flex items-center gap-1.5">
    <span aria-hidden className={mark} />
    {children}
  </li>
);

/**
 * Exactly one segment, the first one shown, is a tab stop. The others have a tab index of -1 and
 * are reached with the arrow keys that the bar handles, so Tab passes the bar in one step.
 */
type SegmentProps = { segment: DefenceSegment; street?: string; isTabStop: boolean };

function Segment({ segment, street, isTabStop }: SegmentProps) {
  // The width belongs to this segment, while the strength describes the whole class, even where
  // the class was cut in two.
  const { strength, zone, widthPct, isSplit } = segment;
  // A narrow segment has no room for a name, and a cut class is named in its defended part only.
  // Cut into 12 and 20, it is labelled once, on the 12; cut into 8 and 20, not at all. The spoken
  // label and the card name it either way. The ring around the hero's class is likewise left off
  // when the class is cut.
  const hasLabel = widthPct >= 10 && !(isSplit && zone === 'fold');
  return (
    <FloatingCard
      content={<SegmentCard segment={segment} street={street} />}
      placement="top"
      isUntouchable
      className="min-w-60 max-w-[300px] space-y-2 p-3"
    >
      <button
        type="button"
        aria-label={`${strength.name}, ${zone}`}
        tabIndex={isTabStop ? 0 : -1}
        className={classes(
          'min-w-0 cursor-default truncate px-1 font-semibold text-[11px] transition first:rounded-l-lg last-of-type:rounded-r-lg',
          zone === 'defend' ? 'bg-good/80 text-on-accent hover:bg-good' : 'bg-white/15 text-text hover:bg-white/25',
          strength.isHero && !isSplit && 'z-1 ring-2 ring-white',
        )}
        style={{ width: `${widthPct}%` }}
      >
        {hasLabel && strength.name}
      </button>
    </FloatingCard>
  );
}

/**
 * The percentage is that of the whole class, so both parts of a cut class show the same number and
 * differ only in the zone badge. In each row the actions with a frequency above 0 become strips,
 * whose widths are their frequencies in percent.
 */
function SegmentCard({ segment: { strength, zone }, street }: Omit<SegmentProps, 'isTabStop'>) {
  const subClasses = shownSubClasses(strength, street);
  // Zero or negative for up to four variants, hence the check before it is shown. With 7 there are
  // four rows and "+3 more variants...".
  const more = subClasses.length - 4;
  return (
    <>
      <p className="flex items-center justify-between gap-4">
        <b className="type-small font-semibold">{strength.name}</b>
        <span
          className={classes(
            'rounded px-1.5 font-semibold text-[11px] leading-4',
            zone === 'defend' ? 'bg-good/20 text-good' : 'bg-white/12 text-text-2',
          )}
        >
          {zone.toUpperCase()}
        </span>
      </p>
      <p className="text-[12px] text-text-2 leading-4">{tenths(strength.percentOfRange)}% of range</p>
      <ul className="space-y-1.5">
        {subClasses.slice(0, 4).map(({ displayName, percentOfRange, strategyActions }, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows don't move
          <li key={place} className="text-[12px] leading-4">
            <p className="flex justify-between gap-4">
              <span className="truncate">{displayName}</span>
              <span className="text-text-2">{tenths(percentOfRange)}%</span>
            </p>
            <p aria-hidden className="mt-0.5 flex h-1 gap-px overflow-hidden rounded-full">
              {strategyActions
                .filter(action => frequencyOf(action) > 0)
                .map(action => (
                  <span
                    key={action.actionType ?? action.action}
                    className={kindColor(action)}
                    style={{ width: `${frequencyOf(action)}%` }}
                  />
                ))}
            </p>
          </li>
        ))}
      </ul>
      {more > 0 && <p className="text-[11px] text-text-2 leading-4">+{more} more variants...</p>}
      <ul className="flex gap-3 text-[11px] text-text-2 leading-4">
        <Legend mark={classes('size-2 rounded-sm', KIND_COLORS.bet)}>Bet/Raise</Legend>
        <Legend mark={classes('size-2 rounded-sm', KIND_COLORS.call)}>Call</Legend>
        <Legend mark={classes('size-2 rounded-sm', KIND_COLORS.fold)}>Fold</Legend>
      </ul>
    </>
  );
}
