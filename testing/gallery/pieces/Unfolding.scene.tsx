import { useState } from 'react';
import { Button } from '../../../interface/pieces';
import { Unfolding } from '../../../interface/pieces/Unfolding';

export const Scene = () => {
  const [isOpen, setOpen] = useState(true);
  return (
    <>
      <Button aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        More about it
      </Button>
      <Unfolding isOpen={isOpen}>
        <p className="type-small pt-3 text-text-2">What stands below makes room while this opens.</p>
      </Unfolding>
    </>
  );
};
