/*
 * A fixed announcement without props, state or anything to press. In a low window the caption,
 * tags and picture go, and the heading is left to screen readers. The bold lead-in then stands in
 * for it on screen, hidden from screen readers so that the name isn't read twice.
 */
import { Fragment } from 'react';
import { FullHandPicture } from './FullHandPicture';

/**
 * Each tag is also its React key, so no two may be alike.
 */
const TAGS = ['Live coach', 'Every street', 'Session recap'];

/** What the newer mode is about. */
export const FullHandModeBanner = () => (
  <section
    aria-label="Full Hand mode"
    className="relative animate-[arrive-from-below_0.5s_backwards] overflow-hidden rounded-card bg-[#ded5c4] px-6 py-4 text-[#15140f] low:py-2"
  >
    <p className="type-caption opacity-70 low:hidden">New · Drill mode</p>
    <h2 className="type-title mt-0.5 low:sr-only">Full Hand mode</h2>
    <p className="type-small mt-1 max-w-[560px] low:mt-0 low:max-w-none">
      <b aria-hidden className="hidden font-semibold low:inline">
        Full Hand:{' '}
      </b>
      Play complete hands preflop through river. Tovo coaches every street and calls out leaks the moment you make them.
    </p>
    <p className="mt-3 flex low:hidden gap-3 font-medium text-[12px] leading-4">
      {TAGS.map((tag, place) => (
        <Fragment key={tag}>
          {place > 0 && <span className="w-px bg-current opacity-30" />}
          {tag}
        </Fragment>
      ))}
    </p>
    <FullHandPicture className="absolute! top-4 right-8 max-lg:hidden low:hidden" />
  </section>
);
