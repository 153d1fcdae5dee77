/*
 * Lays out an introduction in one centred column: a header with eyebrow, headline and subline, the
 * sample board, and a button that calls back to the caller. Header and button fade upwards once as
 * they scroll into view, while the board animates its own parts.
 */
import { ArrowRight, FolderSearch } from 'lucide-react';
import { motion } from 'motion/react';
import { drawer } from '../look/motion';
import { Button } from '../pieces/Button';
import { CaseBoard } from './CaseBoard';

type CaseFilesIntroProps = {
  eyebrow?: string;
  headline?: string;
  subline?: string;
  /**
   * The button appears only when both this and `onCtaClick` are given.
   */
  ctaLabel?: string;
  onCtaClick?: () => void;
  /** The board alone. */
  compact?: boolean;
};

/**
 * Stands in only when `subline` is undefined; an empty text is kept as it is.
 */
const SUBLINE =
  'Ostelvan scouts every opponent you face — builds a case file, stamps the exploits, flags the sharks, and keeps a rap sheet on 10,000+ hands. Know before you click call.';

/**
 * Starts `y` pixels lower. A negative margin shrinks the area that counts as in view, so '-80px'
 * waits until the element is 80 pixels inside. Callers add their own transition.
 */
const rising = (y: number, margin: string) => ({
  initial: { opacity: 0, y },
  whileInView: { opacity: 1, y: 0 },
  viewport: { once: true, margin },
});

/** What opponents' files look like, for somebody who has none yet. */
export function CaseFilesIntro({
  eyebrow = 'Players · Case files',
  headline = 'Every villain gets a file.',
  subline = SUBLINE,
  ctaLabel,
  onCtaClick,
  compact = false,
}: CaseFilesIntroProps) {
  // `compact` takes away the header; the button depends on its own two props.
  return (
    <div className="mx-auto flex w-full max-w-[1200px] flex-col items-center gap-8 low:gap-5">
      {!compact && (
        <motion.header
          className="flex flex-col items-center text-center"
          {...rising(12, '-80px')}
          transition={{ duration: 0.5, ease: drawer.ease }}
        >
          <p className="type-caption flex items-center gap-2 text-accent">
            <FolderSearch size={16} strokeWidth={1.75} aria-hidden />
            {eyebrow}
          </p>
          <h1 className="mt-3 text-balance font-extrabold text-[clamp(34px,5vw,64px)] leading-[1.05] tracking-[-0.03em] low:text-[34px]">
            {headline}
          </h1>
          <p className="mt-4 max-w-[640px] text-text-2 low:mt-2">{subline}</p>
        </motion.header>
      )}
      <CaseBoard />
      {ctaLabel && onCtaClick && (
        <motion.div {...rising(8, '-40px')} transition={{ duration: 0.4, delay: 0.2 }}>
          <Button look="main" className="h-12 px-7 text-[15px]" onClick={onCtaClick}>
            {ctaLabel}
            <ArrowRight size={18} strokeWidth={2} aria-hidden />
          </Button>
        </motion.div>
      )}
    </div>
  );
}
