import { Upload } from 'lucide-react';
import { Button } from '../app/pieces/Button';
import { importHands } from './importHands';

/** Stands in the title bar of the archive. */
export const ImportButton = () => (
  <Button look="quiet" icon={Upload} className="h-8! px-3!" onClick={() => importHands('sessions')}>
    Import
  </Button>
);
