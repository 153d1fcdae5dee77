import { handOfNine, handOfSix, handOfTwo } from '../examples/hands';
import { OwnTable } from '../examples/OwnTable';

export const room = 'width';

/** With two players and with six, empty, and standing up. */
export const Scene = () => (
  <div className="grid items-center gap-8 px-4 xl:grid-cols-2">
    <OwnTable hand={handOfTwo} forceHorizontal />
    <OwnTable hand={handOfSix} forceHorizontal />
    <OwnTable forceHorizontal />
    <OwnTable hand={handOfNine} forceVertical />
  </div>
);
