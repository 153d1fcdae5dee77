import { classes } from '../../look';
import { SuitIcon } from '../../table';

/** Flop, turn and river, each a little apart from the street before it. */
const BOARD = ['Ks', '8h', '4c', 'Jd', '2s'];
const OWN_CARDS = ['As', 'Kh'];

/** A whole hand in two printed colours: the board, and the player's own cards in front of it. */
export const FullHandPicture = ({ className }: { className?: string }) => (
  <div className={classes('relative h-28 w-72', className)} aria-hidden>
    <div className="flex justify-center gap-1.5">
      {BOARD.map((card, place) => (
        <PrintedCard key={card} card={card} className={classes('h-14 w-10', place >= 3 && 'ml-2')} />
      ))}
    </div>
    <div className="absolute inset-x-0 top-10 flex justify-center">
      {OWN_CARDS.map((card, place) => (
        <PrintedCard
          key={card}
          card={card}
          className={classes('h-20 w-14', place === 0 ? 'rotate-[-9deg]' : '-ml-3 rotate-[7deg]')}
        />
      ))}
    </div>
  </div>
);

/** The second colour lies beside the first, as in a cheap print. */
const PrintedCard = ({ card, className }: { card: string; className: string }) => (
  <span
    className={classes(
      'grid place-items-center rounded-md border-[1.5px] border-current bg-[#f3ecdf] shadow-[3px_3px_0_var(--color-accent)]',
      className,
    )}
  >
    <SuitIcon suit={card[1]!} size={18} className="" />
  </span>
);
