import type { ComponentProps } from 'react';
import { Button } from '../pieces/Button';

type StepButtonsProps = {
  /** The way that is not the main one. */
  other: string;
  onOther: () => void;
} & ComponentProps<'button'>;

/** The way on, and beside it the other one. */
export const StepButtons = ({ other, onOther, ...main }: StepButtonsProps) => (
  <div className="flex gap-2">
    <Button look="quiet" className="h-11!" onClick={onOther}>
      {other}
    </Button>
    <Button look="main" className="h-11! px-6!" {...main} />
  </div>
);
