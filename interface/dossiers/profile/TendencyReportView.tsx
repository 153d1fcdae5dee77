/*
 * Turns a threshold report into rows of sentences, grouped as exploitable, preflop and postflop. A
 * report below its minimum of hands or without findings ends early in a message. Each sentence is
 * cut at its dash: exploitable rows show the advice as well, the others only the finding, beside a
 * small bar that places the value in its range. Both kinds of row end with a word on how far the
 * number of hands can be relied on.
 */
import { ClipboardList } from 'lucide-react';
import type { ReactNode } from 'react';
import type { StatInsight, StatThresholdInsights } from '../../../insights/opponents/statThresholds';
import { capitalized, countOf } from '../../../words/forms';
import { EmptyState } from '../../pieces/EmptyState';
import { classifyStatBand, handConfidenceWord, type StatCuts, statBandDotTone, statBandTextTone } from './statBands';

/**
 * Used only to tell how many hands are still needed. Whether there are enough is decided by the
 * report's own flag, so the two have to agree.
 */
const LEAST_HANDS = 100;

/** What stands out in his figures, in sentences. */
export function TendencyReportView({ report }: { report: StatThresholdInsights }) {
  const { preflop, postflop, exploitable, totalHands, minimumHandsMet } = report;
  const picture = <ClipboardList size={32} strokeWidth={1.5} aria-hidden />;
  if (!minimumHandsMet) {
    // With 42 hands this asks for 58 more. At 0 hands the line is left out and the title stands
    // alone.
    const text = `Currently ${countOf(totalHands, 'hand')} — ${LEAST_HANDS - totalHands} more needed`;
    return (
      <EmptyState
        picture={picture}
        title="Need 100+ hands for tendency analysis"
        text={totalHands > 0 ? text : undefined}
      />
    );
  }
  if (preflop.length + postflop.length + exploitable.length === 0) {
    return <EmptyState picture={picture} title="No notable tendencies detected yet" />;
  }
  return (
    <div className="flex flex-col gap-5">
      <Group title="Exploitable" tone="text-accent" items={exploitable}>
        {exploitable.map(item => (
          <ExploitableTendencyRow key={item.text} {...item} />
        ))}
      </Group>
      {exploitable.length > 0 && preflop.length + postflop.length > 0 && <hr className="border-line" />}
      <Group title="Preflop" items={preflop}>
        {preflop.map(item => (
          <TendencyRow key={item.text} {...item} />
        ))}
      </Group>
      <Group title="Postflop" items={postflop}>
        {postflop.map(item => (
          <TendencyRow key={item.text} {...item} />
        ))}
      </Group>
    </div>
  );
}

type GroupProps = { title: string; tone?: string; items: StatInsight[]; children: ReactNode };

/**
 * Gives false for an empty group, which React draws as nothing. The items serve for the check and
 * the count; the rows themselves come as children.
 */
const Group = ({ title, tone = 'text-text-2', items, children }: GroupProps) =>
  items.length > 0 && (
    <section>
      <h4 className={`type-caption mb-1 ${tone}`}>
        {title} <span className="opacity-60">{items.length}</span>
      </h4>
      {children}
    </section>
  );

/** What a sentence finds, and the advice behind its dash. */
function cutAtDash(text: string) {
  // Only the first dash separates. Later ones are put back into the advice, so "Folds often —
  // bluff — but rarely" gives "Folds often" and "Bluff — but rarely". Without a dash the advice is
  // empty and its paragraph is skipped.
  const [lead = '', ...rest] = text.split('—');
  const advice = rest.join('—').trim();
  return { lead: lead.trim(), advice: capitalized(advice) };
}

function ExploitableTendencyRow({ text, stat, hands }: StatInsight) {
  const { lead, advice } = cutAtDash(text);
  return (
    <div className="group flex gap-6 border-line border-b py-3 last:border-0">
      <div className="min-w-0 flex-1">
        <p className="font-semibold text-[14px]">{lead}</p>
        {advice && <p className="type-small mt-0.5 text-text-2">{advice}</p>}
        <Confidence hands={hands} />
      </div>
      {stat && (
        <p className="text-right">
          <span className="type-caption block text-text-2">{stat.label}</span>
          <span className="font-mono font-semibold text-[22px] text-accent">{stat.display}</span>
        </p>
      )}
    </div>
  );
}

function TendencyRow({ text, stat, hands }: StatInsight) {
  // A finding without a stat has nothing to classify and takes the tones of the normal band.
  const band = stat ? classifyStatBand(stat.value, stat.range) : 'normal';
  const isExtreme = band.startsWith('extreme');
  return (
    <div className="group flex items-center gap-3 py-2 text-[13px]">
      <span className={`size-1.5 shrink-0 rounded-full ${statBandDotTone(band)}`} aria-hidden />
      <span className={`min-w-0 flex-1 ${isExtreme ? 'text-text' : 'text-text-2'}`}>{cutAtDash(text).lead}</span>
      {stat && (
        <span className={`flex items-center gap-2.5 font-mono ${statBandTextTone(band)}`}>
          <span className="text-[11px] uppercase max-md:hidden">{stat.label}</span>
          <span className="w-11 text-right font-medium">{stat.display}</span>
          <StatRangeBar value={stat.value} cuts={stat.range} />
        </span>
      )}
      <Confidence hands={hands} />
    </div>
  );
}

/**
 * The exact count appears only while the row is hovered, which relies on the group class of the
 * row around it.
 */
function Confidence({ hands }: { hands: number }) {
  const { word, tone } = handConfidenceWord(hands);
  return (
    <span className={`w-32 shrink-0 text-[11px] ${tone}`}>
      {word}
      {hands > 0 && <span className="ml-1.5 text-text-2 opacity-0 transition group-hover:opacity-100">{hands}h</span>}
    </span>
  );
}

/** Where a value lies, with the usual range marked. Drawn in the colour of the text around it. */
function StatRangeBar({ value, cuts: [veryLow, low, high, veryHigh] }: { value: number; cuts: StatCuts }) {
  // The scale begins at 0, or at half the lowest cut when that cut is negative.
  const start = Math.min(veryLow * 0.5, 0);
  // Gives a percentage along the bar, which ends 30% beyond the highest cut. Cuts of 10, 20, 30
  // and 40 make a scale from 0 to 52, with the usual range from about 38% to 58%. A value of 60
  // would lie at 115%, so the marker is held between 2 and 98. The cuts must rise, or the usual
  // range gets a negative width.
  const placeOf = (figure: number) => ((figure - start) / (veryHigh * 1.3 - start)) * 100;
  return (
    <span className="relative h-1.5 w-16 rounded-full bg-white/6" aria-hidden>
      <span
        className="absolute inset-y-0 rounded-full bg-white/12"
        style={{ left: `${placeOf(low)}%`, width: `${placeOf(high) - placeOf(low)}%` }}
      />
      <span
        className="-translate-x-1/2 absolute inset-y-0 w-1.5 rounded-full bg-current"
        style={{ left: `${Math.min(98, Math.max(2, placeOf(value)))}%` }}
      />
    </span>
  );
}
