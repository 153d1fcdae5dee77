/*
 * Presents the recommended action with its frequency and expected value, and compares it with what
 * the hero did. The action's text is first reduced to a kind, which decides the icon and the verb.
 * The frequency can be looked up in the mix, and the loss line appears only when the difference is
 * large enough. Without an action, a short notice takes the card's place.
 */
import { Check, Info, TrendingUp, X, Zap } from 'lucide-react';
import { roundTo } from '../../../figures/rounding';
import { formatSignedNumber } from '../../../interface/kit/figures';
import type { ActionKind } from '../../../poker/actionCodes';
import type { DecisionAction } from '../../../study/decisionSnapshot';
import { actionKind, frequencyOf, KIND_WORDS } from './actionWords';

type OptimalPlayCardProps = {
  /** The best action: "Bet 3.3". */
  action?: string;
  /** Stands after the verb. */
  sizing?: string;
  /** In percent. As in the mix when missing. */
  freq?: number;
  /** In big blinds, like `heroEV`. */
  ev?: number | null;
  /**
   * Read only to find the frequency of the recommended action.
   */
  mix?: DecisionAction[];
  heroAction?: string;
  heroEV?: number | null;
};

const ICONS: Record<ActionKind, typeof Zap> = {
  bet: TrendingUp,
  raise: TrendingUp,
  call: Check,
  check: Check,
  fold: X,
  'all-in': Zap,
};
/**
 * The loss has to exceed this, and it is rounded to two places first: a gap of 0.104 becomes 0.1
 * and stays hidden.
 */
const WORTH_TELLING_BB = 0.1;

/** The action that the solver recommends, and what the hero's own one gave up. */
export function OptimalPlayCard({ action, sizing, freq, ev, mix = [], heroAction, heroEV }: OptimalPlayCardProps) {
  if (!action) {
    return (
      <p className="type-small flex items-center gap-2 rounded-xl border border-line bg-card p-4 text-text-2">
        <Info size={16} strokeWidth={1.75} aria-hidden />
        Optimal action unavailable
      </p>
    );
  }
  // A text that fits no known pattern but contains an "a", such as "Jam", counts as all-in. With
  // no kind at all the icon is the lightning bolt and the headline holds only the sizing.
  const kind = actionKind(action) ?? (/a/i.test(action) ? 'all-in' : null);
  const Icon = kind ? ICONS[kind] : Zap;
  // Needs the very same text, case included, unlike the comparison for the praise badge, which
  // ignores case.
  const own = mix.find(entry => entry.action === action);
  // A given frequency of 0 is kept. If the mix has no such entry either, this is undefined and the
  // line is left out.
  const frequency = freq ?? (own && frequencyOf(own));
  // With 3.42 for the best action and 3.10 for the hero's, the loss is 0.32 and reads "-0.32 BB".
  // A negative result, where the hero's value is the higher one, shows nothing.
  const lossBb = heroAction && ev && heroEV ? roundTo(ev - heroEV, 2) : 0;
  return (
    <section className="rounded-xl border border-line bg-card p-4">
      <header className="flex items-center justify-between gap-4">
        <h3 className="type-small font-semibold">Optimal Play</h3>
        {heroAction?.toLowerCase() === action.toLowerCase() && (
          <span className="rounded-full bg-good/12 px-2.5 py-0.5 font-semibold text-[12px] text-good leading-[18px]">
            You played optimally!
          </span>
        )}
      </header>
      <div className="mt-2 flex items-center justify-between gap-4">
        <div>
          <p className="type-title flex items-center gap-2">
            <Icon size={20} strokeWidth={1.75} className="text-accent" aria-hidden />
            {[kind && KIND_WORDS[kind], sizing].filter(Boolean).join(' ')}
          </p>
          {frequency !== undefined && (
            <p className="text-[12px] text-text-2 leading-[18px]">{roundTo(frequency, 1)}% frequency</p>
          )}
        </div>
        {typeof ev === 'number' && (
          <p className="text-right text-[12px] text-text-2 leading-[18px]">
            <b className="type-title block text-text">{formatSignedNumber(ev, 2)} BB</b>
            Expected Value
          </p>
        )}
      </div>
      {lossBb > WORTH_TELLING_BB && (
        <p className="mt-3 border-line border-t pt-2 text-[12px] text-text-2 leading-[18px]">
          EV Loss from your play: <b className="font-semibold text-bad">-{lossBb.toFixed(2)} BB</b>
        </p>
      )}
    </section>
  );
}
