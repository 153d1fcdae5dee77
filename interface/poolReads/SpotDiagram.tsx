/*
 * Draws one example hand as a small table: the villain's seat, the pot and the hero's seat on top,
 * and a column for each street below. The line is turned into captions by streetActions, and the
 * same index then picks the street's name, its board cards and its caption, so a line has to begin
 * on the flop. The chosen felt supplies colours that are passed down as inline styles, to the
 * seats as well. Nothing is kept between renders.
 */
import type { PostflopStreet } from '../../insights/pool/hotspots';
import type { ExampleSpot } from '../../insights/pool/poolRead';
import { classes } from '../look/classes';
import { PlayingCard } from '../table';
import { STREETS, streetActions } from './lineSteps';

/**
 * Keyed by the pot types of the spot, so a type added there doesn't compile until it has a name
 * here. The name serves both the label for screen readers and the pill above the pot.
 */
const POT_TYPE_NAMES: Record<ExampleSpot['potType'], string> = {
  SRP: 'Single-raised',
  '3BP': '3-bet pot',
  '4BP': '4-bet pot',
  '5BP': '5-bet pot',
  limped: 'Limped pot',
};

/**
 * Ground and ink colour the whole figure, soft the secondary text, slot the dashed outline of a
 * card not dealt, and chip the fill behind small labels. Slot and chip are translucent so that
 * they tint the ground.
 */
const FELTS = {
  bone: { ground: '#EADFCB', ink: '#2C1E10', soft: '#6B4D30', slot: 'rgb(44 30 16 / 28%)', chip: 'rgb(44 30 16 / 9%)' },
  clay: {
    ground: '#3A2A1D',
    ink: '#F3E6D3',
    soft: '#CDB595',
    slot: 'rgb(243 230 211 / 28%)',
    chip: 'rgb(243 230 211 / 12%)',
  },
};

type SpotDiagramProps = {
  spot: ExampleSpot;
  /** What the hero of the spot does. */
  line: { line: string; sizeToken?: string; street: PostflopStreet; facing: string };
  /** Whose line is looked at: the user's own, or that of somebody against whom he plays. */
  subject?: 'hero' | 'villain';
  /**
   * Names a key of FELTS, so a new felt needs only an entry there.
   */
  felt?: keyof typeof FELTS;
};

/** A line on a small table: two seats, the cards, and what the player of the line does on each street. */
export function SpotDiagram({ spot, line, subject = 'hero', felt = 'bone' }: SpotDiagramProps) {
  const { ground, ink, soft, slot, chip } = FELTS[felt];
  // Holds one caption for each step, and only the last step can carry the size. For a hero out of
  // position, "x>b" with size "75" gives "Check" and "Bet ¾": the turn is then the last action and
  // set in bold, and the river has no action.
  const actions = streetActions(line, spot);
  // Both seats show the same stack, because the effective stack is the most that either can play
  // for against the other.
  const seat = { stackBb: spot.effectiveStackBB, soft, chip };
  return (
    <figure
      aria-label={`${spot.heroPosition} against ${spot.villainPosition}, ${POT_TYPE_NAMES[spot.potType]}`}
      className="w-full max-w-[480px] rounded-2xl px-4 py-3.5 shadow-[inset_0_0_0_1px_rgb(0_0_0/12%),inset_0_-18px_40px_rgb(0_0_0/8%)]"
      style={{ background: ground, color: ink }}
    >
      <div className="grid grid-cols-[1fr_auto_1fr] items-start">
        <MiniSeat {...seat} position={spot.villainPosition} cards={spot.villainCards} isYou={subject === 'villain'} />
        <div className="pt-2 text-center">
          <p className="rounded-full px-2.5 py-0.5 font-mono text-[11px] uppercase" style={{ background: chip }}>
            {POT_TYPE_NAMES[spot.potType]}
          </p>
          <p className="mt-1 font-bold text-[20px] leading-6">{spot.potBB}</p>
          <p className="font-mono text-[11px] leading-4" style={{ color: soft }}>
            BB · POT
          </p>
        </div>
        <MiniSeat {...seat} position={spot.heroPosition} cards={spot.heroCards} isYou={subject === 'hero'} isStudied />
      </div>
      <div className="mt-3 grid grid-cols-[3fr_1.35fr_1.35fr] gap-2">
        {STREETS.map((street, place) => {
          // The flop takes the first three cards, the turn (place 1) the card at index 3 and the
          // river (place 2) the one at index 4, so the board has to be in the order dealt. A slice
          // past the end is empty, which dims the street's name.
          const cards = place === 0 ? spot.board.slice(0, 3) : spot.board.slice(place + 2, place + 3);
          // The number of places is fixed at three or one, whatever was dealt, so the columns keep
          // their shape. A missing card becomes null and is drawn as a dashed outline.
          const slots = Array.from({ length: place === 0 ? 3 : 1 }, (_, index) => cards[index] ?? null);
          return (
            <div key={street} className="flex flex-col items-center">
              <p
                className={classes(
                  'font-mono text-[11px] uppercase tracking-[0.08em]',
                  cards.length === 0 && 'opacity-50',
                )}
                style={{ color: soft }}
              >
                {street}
              </p>
              <div className="mt-1 flex gap-1">
                {slots.map((card, index) =>
                  card ? (
                    <PlayingCard key={card} card={card} size="sm" variant="review" />
                  ) : (
                    <span
                      // biome-ignore lint/suspicious/noArrayIndexKey: empty places have nothing else
                      key={index}
                      className="h-9 w-7 rounded-[7px] border border-dashed"
                      style={{ borderColor: slot }}
                    />
                  ),
                )}
              </div>
              <p
                className={classes(
                  'mt-1.5 text-center text-[12px] leading-4',
                  place === actions.length - 1 && 'font-bold',
                )}
                style={place === actions.length - 1 ? undefined : { color: soft }}
              >
                {actions[place] ?? ' '}
              </p>
            </div>
          );
        })}
      </div>
    </figure>
  );
}

type MiniSeatProps = {
  position: string;
  stackBb: number;
  /** "AhKd" */
  cards?: string;
  isYou: boolean;
  /**
   * Outlines the position label of the hero of the spot. It shows only when that seat isn't the
   * user's, since the accent colours of isYou take precedence.
   */
  isStudied?: boolean;
  soft: string;
  chip: string;
};

/**
 * The cards are cut into pairs of characters, so "AhKd" gives "Ah" and "Kd", and each pair is also
 * the React key. Without cards the default empty string leaves out the whole row, as when the
 * villain's hand isn't known.
 */
const MiniSeat = ({ position, stackBb, cards = '', isYou, isStudied, soft, chip }: MiniSeatProps) => (
  <div className="flex flex-col items-center gap-1">
    <SeatSilhouette isYou={isYou} />
    <span
      className="rounded-full px-2 font-bold font-mono text-[11px] leading-[18px]"
      style={
        isYou
          ? { background: 'var(--color-accent)', color: 'var(--color-on-accent)' }
          : { background: chip, boxShadow: isStudied ? 'inset 0 0 0 1px currentColor' : undefined }
      }
    >
      {position} · {isYou ? 'YOU' : 'THEM'}
    </span>
    <span className="text-[11px] leading-4" style={{ color: soft }}>
      {stackBb} bb
    </span>
    {cards && (
      <span className="flex gap-0.5">
        {(cards.match(/../g) ?? []).map(card => (
          <PlayingCard key={card} card={card} size="xs" variant="review" />
        ))}
      </span>
    )}
  </div>
);

/** You smile; the other one doesn't. */
const SeatSilhouette = ({ isYou }: { isYou: boolean }) => (
  <svg viewBox="0 0 40 40" width={40} height={40} className="rounded-full" aria-hidden>
    <rect width="40" height="40" fill={isYou ? '#2F7D54' : '#8C4A36'} />
    <path d="M4 42c0-9 7-14 16-14s16 5 16 14z" fill="#fff" opacity=".82" />
    <circle cx="20" cy="17" r="9" fill="#fff" />
    <circle cx="16.8" cy="15.5" r="1.3" fill="#2C1E10" />
    <circle cx="23.2" cy="15.5" r="1.3" fill="#2C1E10" />
    {isYou ? (
      <path d="M16 19.500c2 2.6 6 2.6 8 0" fill="none" stroke="#2C1E10" strokeWidth="1.5" strokeLinecap="round" />
    ) : (
      <ellipse cx="20" cy="20.8" rx="2" ry="1.5" fill="#2C1E10" />
    )}
  </svg>
);
