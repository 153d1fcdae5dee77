/*
 * Draws the small signs that the onboarding screens share. Dial lays a ring of ticks around
 * whatever it is given, and the opening and closing marks are shapes placed on it; Halo puts a
 * glow behind such a mark and sizes it to 70 percent of its box. The drawings are hidden from
 * screen readers, so the screen that uses one has to say its meaning in text or, as with
 * RoundTick, in aria-pressed. RoundTick keeps its check in place while off and only makes it
 * transparent, so a row doesn't shift.
 */
import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { SPADE } from '../coach/CoachFigure';
import { classes } from '../look/classes';

/**
 * The angles 0, 6, 12 and so on to 354, one for each tick. Those divisible by 30, twelve in all,
 * are drawn from radius 57 to 50, stronger and more opaque; the others stop at 53. The view box
 * has its origin in the middle, so a plain rotation carries each tick to its place.
 */
const TICKS = Array.from({ length: 60 }, (_, index) => index * 6);

/** A dial around a sign. */
const Dial = ({ children }: { children: ReactNode }) => (
  <svg viewBox="-60 -60 120 120" className="relative size-full" fill="none" aria-hidden>
    {TICKS.map(angle => (
      <path
        key={angle}
        d={angle % 30 === 0 ? 'M0 -57V-50' : 'M0 -57V-53'}
        transform={`rotate(${angle})`}
        stroke="currentColor"
        strokeWidth={angle % 30 === 0 ? 1.25 : 0.75}
        opacity={angle % 30 === 0 ? 0.6 : 0.3}
      />
    ))}
    {children}
  </svg>
);

/** The application's sign on its dial. */
export const OpeningMark = () => (
  <Dial>
    <circle r="25" stroke="var(--color-text)" strokeWidth="10" />
    <circle cx="25" cy="25" r="9" fill="var(--color-accent)" />
  </Dial>
);

/** The same, closed by a tick. */
export const AllSetMark = () => (
  <Dial>
    <circle r="32" stroke="var(--color-text)" strokeWidth="5" />
    <path
      d="M-13 1L-4 10L14 -9"
      stroke="var(--color-accent)"
      strokeWidth="6"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Dial>
);

/** A soft light behind a mark. It breathes slowly. */
export const Halo = ({ size, children }: { size: number; children: ReactNode }) => (
  <div className="relative grid shrink-0 place-items-center" style={{ width: size, height: size }}>
    <div
      className="absolute inset-0 animate-ov-glow rounded-full"
      style={{
        background: 'radial-gradient(closest-side, rgb(238 123 48 / 50%), rgb(238 123 48 / 12%) 60%, transparent)',
      }}
    />
    <div className="size-[70%] animate-ov-mark text-text-2">{children}</div>
  </div>
);

/** The spade in the accent colour, floating in its light. */
export const BrandMark = ({ size }: { size: number }) => (
  <div className="brand-float relative grid place-items-center" style={{ width: size, height: size }}>
    <div className="absolute inset-[20%] rounded-full bg-accent opacity-30 blur-xl" />
    <div className="brand-ring absolute inset-0 rounded-full border border-accent/20 border-t-accent/80" />
    <svg viewBox="36 33 128 128" className="brand-pulse relative size-[45%]" aria-hidden>
      <path d={SPADE} fill="var(--color-accent)" />
    </svg>
  </div>
);

/** They light up in turn while something goes on. */
export const WaitingDots = () => (
  <span className="text-accent" aria-hidden>
    <span className="animate-ov-ell-1">.</span>
    <span className="animate-ov-ell-2">.</span>
    <span className="animate-ov-ell-3">.</span>
  </span>
);

/** Filled while it is on. */
export const RoundTick = ({ isOn }: { isOn: boolean }) => (
  <span
    className={classes(
      'grid size-5 shrink-0 place-items-center rounded-full border transition',
      isOn ? 'border-accent bg-accent text-on-accent' : 'border-white/25 text-transparent',
    )}
  >
    <Check size={12} strokeWidth={3} aria-hidden />
  </span>
);
