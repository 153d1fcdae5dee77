/*
 * Shows a card that floats by a button, with the button as its child.
 */
import { Button } from '../../../interface/pieces/Button';
import { FloatingCard } from '../../../interface/pieces/FloatingCard';

export const Scene = () => (
  <FloatingCard content={<p className="type-small text-text-2">A card that the pointer may enter.</p>}>
    <Button look="quiet">Floating card</Button>
  </FloatingCard>
);
