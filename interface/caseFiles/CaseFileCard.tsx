/*
 * Renders one paper file: a black header with number and archetype, a portrait under height lines
 * and stamps, then name, win rate and hand count. The caller decides place, tilt and size. The
 * card settles into them when it scrolls into view, and lifts and straightens a little under the
 * pointer.
 */
import { motion } from 'motion/react';
import type { CSSProperties } from 'react';
import { CaseFileAvatar } from './CaseFileAvatar';
import { CaseRate } from './CaseRate';
import { CaseStamp, type Stamp } from './CaseStamp';
import { FRAME_BLACK } from './caseFileColors';
import { HeightChartStrip, HeightRules } from './HeightChartStrip';
import { settling } from './settling';

export type CaseFileCardProps = {
  /**
   * Decides the face alone; the name shown comes from `name`.
   */
  seed: string;
  caseId: string;
  name: string;
  archetype: string;
  /**
   * Any CSS background. The text on it stays paper-coloured, so it needs a colour dark enough to
   * read on.
   */
  archetypeColor: string;
  bb100: number;
  hands: number;
  /**
   * The text of a stamp is its key, so one file can't carry the same text twice.
   */
  stamps?: Stamp[];
  /** Its place on the board. */
  style: CSSProperties;
  /** In degrees. */
  rotate?: number;
  /**
   * The final size, which the animations multiply: at 0.9 the card enters at 0.846 and grows to
   * about 0.93 under the pointer.
   */
  scale?: number;
  /** In seconds. */
  delay?: number;
  /**
   * Left out or empty, the dashed rule above it goes too.
   */
  dimIntel?: string;
};

/** A file as it is pinned to the board. It opens nothing. */
export function CaseFileCard({
  seed,
  caseId,
  name,
  archetype,
  archetypeColor,
  bb100,
  hands,
  stamps = [],
  style,
  rotate = 0,
  scale = 1,
  delay = 0,
  dimIntel,
}: CaseFileCardProps) {
  // Hovering keeps 60% of the tilt, so -5 degrees become -3. Its transition is its own, or the
  // entrance delay would hold it back as well.
  return (
    <motion.div
      className="absolute w-60 rounded-md bg-paper text-ink shadow-[0_18px_40px_rgb(0_0_0/55%)]"
      style={style}
      {...settling({ from: { y: 20, rotate, scale: scale * 0.94 }, to: { rotate, scale }, delay })}
      whileHover={{ scale: scale * 1.035, rotate: rotate * 0.6, zIndex: 50, transition: { duration: 0.2 } }}
    >
      <span className="-translate-x-1/2 -top-2 absolute left-1/2 z-1 h-[18px] w-[70px] rotate-[-2deg] bg-[rgb(232_213_192/55%)]" />
      <div
        className="flex items-center justify-between rounded-t-md px-3 py-1.5 font-mono text-[11px] text-paper uppercase tracking-[0.08em]"
        style={{ background: FRAME_BLACK }}
      >
        <span>№ {caseId}</span>
        <span className="rounded-sm px-1.5 font-bold" style={{ background: archetypeColor }}>
          {archetype}
        </span>
      </div>
      <div className="relative aspect-square">
        <CaseFileAvatar seed={seed} />
        <HeightRules />
        <HeightChartStrip />
        {stamps.map(stamp => (
          <CaseStamp key={stamp.text} {...stamp} />
        ))}
      </div>
      <div className="px-3 pt-2 pb-3">
        <p className="truncate font-bold text-[15px]">{name}</p>
        <p className="flex items-baseline justify-between">
          <CaseRate bbPer100={bb100} className="text-[17px]" />
          <span className="text-[11px] text-ink/60 uppercase tabular-nums">{hands.toLocaleString()}h</span>
        </p>
        {dimIntel && (
          <p className="mt-2 border-ink/20 border-t border-dashed pt-2 font-mono text-[11px] text-ink-2 leading-[14px]">
            {dimIntel}
          </p>
        )}
      </div>
    </motion.div>
  );
}
