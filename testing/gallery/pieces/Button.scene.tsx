/*
 * Shows the button with each look used here, without a look and disabled, and an icon button,
 * which has its label in place of written content.
 */
import { Search, Upload } from 'lucide-react';
import { Button } from '../../../interface/pieces/Button';
import { IconButton } from '../../../interface/pieces/IconButton';

export const Scene = () => (
  <div className="flex flex-wrap items-center gap-2">
    <Button look="main" icon={Upload}>
      Import Hands
    </Button>
    <Button>Plain</Button>
    <Button look="quiet">Quiet</Button>
    <Button look="danger">Delete</Button>
    <Button disabled>Disabled</Button>
    <IconButton icon={Search} label="Search" />
  </div>
);
