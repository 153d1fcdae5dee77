/*
 * Draws an example of solver output for the guide: a switch that is only drawn, a badge with the
 * chosen bet, two bars that grow from nothing, and two figures. The bars come from BARS, while the
 * badge and the figures are written out in the markup, so a changed example has to be changed in
 * each of these places.
 */
import { motion } from 'motion/react';

/**
 * One pct sets both the width of the bar and the printed number, and the two add up to 100. Each
 * bar takes 0.8 seconds, so Check, starting at 0.4, is full at 1.2.
 */
const BARS = [
  { label: 'Bet', pct: 68, color: 'bg-accent', delay: 0.2 },
  { label: 'Check', pct: 32, color: 'bg-white/50', delay: 0.4 },
];

/** What the solver says of one decision. */
export const NumbersPicture = () => (
  <div className="type-small w-80 space-y-4 whitespace-nowrap">
    <div className="flex items-center justify-between">
      <span className="flex rounded-control border border-line bg-card p-0.5 font-medium">
        <span className="px-3 py-0.5 text-text-2">Coach</span>
        <span className="rounded-lg bg-white/10 px-3 py-0.5">Numbers</span>
      </span>
      <span className="flex items-center gap-2 rounded-full bg-accent px-3 py-1 font-semibold text-on-accent">
        <span className="size-1.5 rounded-full bg-white" />
        Bet 75%
        <span className="font-study">+0.8 EV</span>
      </span>
    </div>
    <div className="space-y-2.5">
      {BARS.map(({ label, pct, color, delay }) => (
        <div key={label} className="grid grid-cols-[44px_1fr_36px] items-center gap-2 text-left">
          <span>{label}</span>
          <span className="h-2 overflow-hidden rounded-full bg-white/8">
            <motion.span
              initial={{ width: 0 }}
              animate={{ width: `${pct}%` }}
              transition={{ duration: 0.8, delay }}
              className={`block h-full rounded-full ${color}`}
            />
          </span>
          <span className="text-right font-study">{pct}%</span>
        </div>
      ))}
    </div>
    <div className="grid grid-cols-2 gap-2">
      <Figure value="+0.8" label="Bet EV" />
      <Figure value="+0.2" label="Check EV" isDim />
    </div>
  </div>
);

/**
 * The value is a finished text, sign included. isDim greys the number alone, since the label is
 * grey anyway.
 */
const Figure = ({ value, label, isDim }: { value: string; label: string; isDim?: boolean }) => (
  <span className="rounded-control border border-line bg-card py-2">
    <span className={`type-title block font-study ${isDim ? 'text-text-2' : ''}`}>{value}</span>
    <span className="text-text-2">{label}</span>
  </span>
);
