/*
 * One boolean drives the whole scene: the button flips it, and both marks, the button's expanded
 * state and the unfolding part read it, so they move together. It starts open.
 */
import { useState } from 'react';
import { Button } from '../../../interface/pieces';
import { OpenMark } from '../../../interface/pieces/OpenMark';
import { Unfolding } from '../../../interface/pieces/Unfolding';

export const Scene = () => {
  const [isOpen, setOpen] = useState(true);
  return (
    <>
      <Button aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        <OpenMark isOpen={isOpen} isAside />
        More about it
        <OpenMark isOpen={isOpen} />
      </Button>
      <Unfolding isOpen={isOpen}>
        <p className="type-small pt-3 text-text-2">What stands below makes room while this opens.</p>
      </Unfolding>
    </>
  );
};
