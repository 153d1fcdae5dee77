import { Drawer } from '../../../interface/pieces/Drawer';
import { handOfTwo } from '../examples/hands';
import { Opener } from '../examples/Opener';
import { OwnTable } from '../examples/OwnTable';

/** Another hand on a table of its own, over whatever the page shows. */
export const Scene = () => (
  <Opener name="Open another hand">
    {state => (
      <Drawer {...state} title="Another hand" className="w-[720px]">
        <OwnTable hand={handOfTwo} />
      </Drawer>
    )}
  </Opener>
);
