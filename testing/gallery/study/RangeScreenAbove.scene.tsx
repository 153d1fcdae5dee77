import { use, useState } from 'react';
import { Drawer } from '../../../interface/pieces/Drawer';
import { createReplay, ReplayScope } from '../../../interface/replay';
import { StudiedHand, showStudied } from '../examples/StudiedHand';
import { studiedHands } from '../examples/studiedHands';

export const room = 'window';

const replay = createReplay();
const isShown = showStudied(replay, 'above', studiedHands[1]);

/** Another hand over that of the page, each with a table and ranges of its own. */
export function Scene() {
  use(isShown);
  const [isOpen, setOpen] = useState(true);
  return (
    <>
      <StudiedHand />
      <Drawer isOpen={isOpen} onClose={() => setOpen(false)} title="Another hand" className="w-2/3">
        <ReplayScope replay={replay}>
          <StudiedHand />
        </ReplayScope>
      </Drawer>
    </>
  );
}
