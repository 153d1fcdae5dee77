/*
 * Arranges the player archetypes around a chosen one, which stands in front as a large card that
 * opens the dossier. The parent owns the index: arrow keys, side cards, round buttons and dots all
 * just ask for another one through `onChoose`. The new index gives every visible card a new
 * offset, and the offset alone decides position, turn, size and dimming. Cards keep their name as
 * key, so they glide to their new places instead of being replaced.
 */
import { ChevronLeft, ChevronRight, type LucideIcon } from 'lucide-react';
import { AnimatePresence, motion, useSpring, useTransform } from 'motion/react';
import type { PointerEvent } from 'react';
import type { ArchetypeCard } from '../../../insights/archetypes/archetypeTables';
import { useKeys } from '../../kit/keys';
import { classes } from '../../look/classes';
import { ARCHETYPE_ICONS, faded, MANUAL_PALETTE } from '../../poolReads/palette';
import { ArchetypeFrame } from './ArchetypeFrame';
import { ARCHETYPE_CARD_HEIGHT, ARCHETYPE_CARD_WIDTH, CAROUSEL_SPRING, MiniStat } from './displayPieces';
import { placesAround } from './placesAround';

type ArchetypeCarouselProps = {
  cards: ArchetypeCard[];
  /**
   * Must point into `cards`, which may not be empty: the card in front is read without a check.
   */
  index: number;
  onChoose: (index: number) => void;
  onOpen: () => void;
};

/** The kinds of players in a ring. The one in front opens. */
export function ArchetypeCarousel({ cards, index, onChoose, onOpen }: ArchetypeCarouselProps) {
  // The ring closes at both ends. The length is added because % keeps the minus sign in
  // JavaScript: with 7 cards, one step left of 0 is (0 - 1 + 7) % 7 = 6.
  const turn = (by: number) => onChoose((index + by + cards.length) % cards.length);
  useKeys({ ArrowLeft: () => turn(-1), ArrowRight: () => turn(1), Enter: onOpen });
  // Also the key of the backdrop, so a change of color fades the old glow out while the new one
  // fades in. Two cards with the same accent share one glow without a fade.
  const color = MANUAL_PALETTE[cards[index]!.accent];

  return (
    <div className="relative flex h-full min-h-[500px] flex-col overflow-hidden bg-[radial-gradient(rgb(255_255_255/7%)_1px,transparent_1px)] [background-size:18px_18px]">
      <AnimatePresence initial={false}>
        <motion.div
          key={color}
          className="pointer-events-none absolute inset-0"
          style={{ background: `radial-gradient(60% 55% at 50% 30%, ${faded(color, 20)}, transparent)` }}
          initial={{ opacity: 0 }}
          animate={{ opacity: 1 }}
          exit={{ opacity: 0 }}
          transition={{ duration: 0.8 }}
        />
      </AnimatePresence>
      <header className="relative pt-7 text-center low:pt-3">
        <p className="type-caption text-accent">Population Field Manual</p>
        <h1 className="type-heading mt-1">Player Archetypes</h1>
      </header>
      <div className="relative grid min-h-0 flex-1 place-items-center [perspective:1200px] [@media(max-height:680px)]:scale-80">
        {placesAround(index, cards.length).map(({ place, offset }) => (
          <CarouselPlace key={cards[place]!.name} offset={offset}>
            {offset === 0 ? (
              <CharacterCard card={cards[place]!} onOpen={onOpen} />
            ) : (
              <SideCard card={cards[place]!} onChoose={() => onChoose(place)} />
            )}
          </CarouselPlace>
        ))}
        <TurnButton icon={ChevronLeft} label="left" onClick={() => turn(-1)} />
        <TurnButton icon={ChevronRight} label="right" onClick={() => turn(1)} />
      </div>
      <footer className="relative pb-6 text-center low:pb-3">
        <div className="flex justify-center">
          {cards.map(({ name }, place) => (
            <button
              key={name}
              type="button"
              aria-label={name}
              aria-current={place === index}
              onClick={() => onChoose(place)}
              className="grid h-8 min-w-5 place-items-center px-1"
            >
              <span
                className={classes('h-1.5 rounded-full transition-all', place === index ? 'w-7' : 'w-2 bg-white/20')}
                style={place === index ? { background: color } : undefined}
              />
            </button>
          ))}
        </div>
        <p className="font-mono text-[12px] text-text-2">← → to browse · click the card to open the dossier</p>
      </footer>
    </div>
  );
}

/**
 * From one place to the next, counted from the middle: offset -2 stands 500 px to the left.
 */
const SHIFT_PX = 250;
/**
 * Looked up by the distance from the front, so both sides look alike. The three entries cover
 * offsets from -2 to 2; showing more places needs more entries.
 */
const BY_DISTANCE = [
  { scale: 1, opacity: 1, filter: 'brightness(1)' },
  { scale: 0.74, opacity: 0.6, filter: 'brightness(0.7)' },
  { scale: 0.56, opacity: 0.28, filter: 'brightness(0.7)' },
];

/**
 * Offset 1 stands 250 px to the right, turned by -34 degrees, at scale 0.74 and z-index 9, behind
 * the front card with 10. With `initial` off, cards stand in place on the first render and move
 * only when the offset changes.
 */
function CarouselPlace({ offset, children }: { offset: number; children: React.ReactNode }) {
  return (
    <motion.div
      className="absolute"
      style={{ width: ARCHETYPE_CARD_WIDTH, height: ARCHETYPE_CARD_HEIGHT, zIndex: 10 - Math.abs(offset) }}
      initial={false}
      animate={{ x: offset * SHIFT_PX, rotateY: -34 * Math.sign(offset), ...BY_DISTANCE[Math.abs(offset)] }}
      transition={CAROUSEL_SPRING}
    >
      {children}
    </motion.div>
  );
}

const TurnButton = ({
  icon: Icon,
  label,
  onClick,
}: {
  icon: LucideIcon;
  /**
   * Both the name read out and the side on which the button stands. Its z-index of 20 keeps it
   * above the cards, which reach 10 at most.
   */
  label: 'left' | 'right';
  onClick: () => void;
}) => (
  <button
    type="button"
    aria-label={label}
    onClick={onClick}
    className={classes(
      'absolute z-20 grid size-11 place-items-center rounded-full border border-line-strong bg-ground/70 transition hover:bg-raised-2',
      label === 'left' ? 'left-6 max-md:left-3' : 'right-6 max-md:right-3',
    )}
  >
    <Icon size={20} strokeWidth={1.75} aria-hidden />
  </button>
);

/**
 * The spring through which the tilt follows the pointer and later settles back.
 */
const TILT = { stiffness: 150, damping: 18 };
/**
 * `as const` keeps the easing a literal type; as a plain string it would not fit the type of a
 * transition.
 */
const FLOAT = { duration: 5, ease: 'easeInOut', repeat: Number.POSITIVE_INFINITY } as const;

/** Floats, and turns a little towards the pointer. */
function CharacterCard({ card, onOpen }: { card: ArchetypeCard; onOpen: () => void }) {
  const { name, accent, tagline, pack } = card;
  const Icon = ARCHETYPE_ICONS[name];
  const color = MANUAL_PALETTE[accent];
  // The pointer's place on the card, from -0.5 to 0.5 with 0 in the middle. These are motion
  // values, so following the pointer does not render the component again.
  const x = useSpring(0, TILT);
  const y = useSpring(0, TILT);
  // Opposite signs, because a positive turn around the x axis tips the top edge away and one
  // around the y axis the right edge. At the edges this comes to 10 degrees up or down and 13 to
  // the sides.
  const rotateX = useTransform(y, place => -20 * place);
  const rotateY = useTransform(x, place => 26 * place);
  function follow({ clientX, clientY, currentTarget }: PointerEvent) {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    // On a card 300 px wide, a pointer 225 px from the left gives 0.25, which turns the card by
    // 6.5 degrees.
    x.set((clientX - left) / width - 0.5);
    y.set((clientY - top) / height - 0.5);
  }
  // Sets only the targets; the springs bring the card back to level gradually.
  function rest() {
    x.set(0);
    y.set(0);
  }
  // Zero is shown as a dash in green, any other count in the color of the card.
  const leaks = pack.leaks.length;
  return (
    <button
      type="button"
      aria-label={`${name}: open the dossier`}
      onClick={onOpen}
      className="w-full rounded-[28px] text-center [perspective:900px]"
    >
      <motion.div animate={{ y: [0, -7, 0] }} transition={FLOAT}>
        <motion.div style={{ rotateX, rotateY }} onPointerMove={follow} onPointerLeave={rest}>
          <ArchetypeFrame card={card} />
        </motion.div>
      </motion.div>
      <span className="mt-3 flex items-center justify-center gap-2.5 font-bold text-[26px] leading-8 tracking-[-0.02em]">
        <Icon size={22} strokeWidth={2} style={{ color }} aria-hidden />
        {name}
      </span>
      <span className="block text-[14px] leading-5" style={{ color }}>
        {tagline}
      </span>
      <span className="mt-2.5 grid grid-cols-3 gap-2 [@media(max-height:680px)]:[&_.type-caption]:text-[14px]">
        <MiniStat value={`${pack.style.vpip}/${pack.style.pfr}`} label="VPIP / PFR" />
        <MiniStat value={`${pack.player_share}%`} label="of pool" />
        <MiniStat value={leaks ? String(leaks) : '—'} label="leaks" color={leaks ? color : MANUAL_PALETTE.green} />
      </span>
    </button>
  );
}

/**
 * A card beside the front one. Clicking brings it to the front and does not open it. It is left
 * out of the tab order because the dots below lead to the same cards.
 */
function SideCard({ card, onChoose }: { card: ArchetypeCard; onChoose: () => void }) {
  const Icon = ARCHETYPE_ICONS[card.name];
  return (
    <button type="button" tabIndex={-1} onClick={onChoose} className="w-full rounded-[28px] text-center text-text-2">
      <ArchetypeFrame card={card} isDimmed />
      <span className="mt-3 flex items-center justify-center gap-2.5 font-bold text-[24px] [@media(max-height:680px)]:text-[26px]">
        <Icon size={20} strokeWidth={2} aria-hidden />
        {card.name}
      </span>
    </button>
  );
}
