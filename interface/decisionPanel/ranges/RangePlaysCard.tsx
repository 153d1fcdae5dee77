/*
 * Lists how the main parts of the hero's range are played, in two columns, each entry with its
 * text, action, frequency and an icon. rangePlays chooses and words the entries, and LOOKS turns
 * the type of each into an icon and a colour. With no plays the card is left out.
 */
import { CircleCheck, type LucideIcon, Shield, Shuffle, TrendingUp } from 'lucide-react';
import type { DecisionCategory } from '../../../study/decisionSnapshot';
import { type RangePlay, rangePlays } from './rangePlays.view';

/**
 * Keyed by the whole union, so a type added to RangePlay won't compile until it has a look here.
 */
const LOOKS: Record<RangePlay['type'], { icon: LucideIcon; tone: string }> = {
  pure: { icon: CircleCheck, tone: 'text-accent' },
  strong: { icon: TrendingUp, tone: 'text-caution' },
  mixed: { icon: Shuffle, tone: 'text-text-2' },
  defensive: { icon: Shield, tone: 'text-good' },
};

/** The largest parts of the hero's range, and how they are played. */
export function RangePlaysCard({ categories = [] }: { categories?: readonly DecisionCategory[] | null }) {
  // The default covers only a missing prop; null gets past it and is caught by the `??`.
  const plays = rangePlays(categories ?? []);
  if (plays.length === 0) return null;
  return (
    <section>
      <h3 className="type-small mb-2 font-semibold">How Your Range Plays</h3>
      <ul className="grid grid-cols-2 gap-x-4 gap-y-2">
        {plays.map(({ text, action, freq, type }) => {
          // Renamed with a capital, since JSX would take a lower case `icon` for an HTML tag.
          const { icon: Icon, tone } = LOOKS[type];
          return (
            <li key={text} className="flex min-w-0 gap-2 text-[12px] leading-[18px]">
              <Icon size={14} strokeWidth={1.75} className={`mt-0.5 shrink-0 ${tone}`} aria-hidden />
              <span className="min-w-0 flex-1">
                <span className="flex gap-1.5">
                  <span className="truncate" title={text}>
                    {text}
                  </span>
                  <b className={`ml-auto font-semibold ${tone}`}>{freq}</b>
                </span>
                <span className="text-text-2">{action}</span>
              </span>
            </li>
          );
        })}
      </ul>
    </section>
  );
}
