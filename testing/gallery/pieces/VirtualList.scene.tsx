/*
 * Shows a list of 20,000 rows in which a click chooses a row. The choice is kept here as an index
 * and handed back to the list as its active one.
 */
import { useState } from 'react';
import { VirtualList } from '../../../interface/pieces/VirtualList';

/**
 * The numbers 1 to 20,000, none of them twice, so each can serve as its own key.
 */
const HANDS = Array.from({ length: 20_000 }, (_, index) => index + 1);

export function Scene() {
  // An index and not a hand's number: 0 is the row that reads "Hand 1".
  const [chosen, setChosen] = useState(0);
  // The winnings are worked out from the number, so a row shows the same each time it is rendered:
  // hand 7 gives 49 % 40 = 9, halved to 4.5.
  return (
    <VirtualList
      label="Hands"
      items={HANDS}
      keyOf={hand => hand}
      rowHeight={36}
      activeIndex={chosen}
      className="h-56"
      renderRow={(hand, index) => (
        <button
          type="button"
          onClick={() => setChosen(index)}
          className={`type-small flex size-full items-center justify-between rounded-lg px-3 ${index === chosen ? 'bg-white/8' : 'hover:bg-card-hover'}`}
        >
          Hand {hand.toLocaleString()}
          <span className="text-good">+{((hand * 7) % 40) / 2} BB</span>
        </button>
      )}
    />
  );
}
