import { Upload } from 'lucide-react';
import { importHands } from '../imports/importHands';
import { Button } from '../pieces/Button';

/** Stands in the title bar of the archive. */
export const ImportButton = () => (
  <Button look="quiet" icon={Upload} className="h-8! px-3!" onClick={() => importHands('sessions')}>
    Import
  </Button>
);
