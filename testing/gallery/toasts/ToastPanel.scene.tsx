/*
 * Offers a button for each kind of toast, with and without a duration, an action or a known
 * progress. Most buttons make one call and forget it; the last keeps the id it gets back and
 * changes its toast later.
 */
import { Button } from '../../../interface/pieces/Button';
import { useToast } from '../../../interface/toasts/ToastProvider';

export function Scene() {
  const toast = useToast();
  return (
    <div className="flex flex-wrap gap-2">
      <Button onClick={() => toast.success('Imported 1,204 hands from 12 files', { duration: 60_000 })}>Success</Button>
      <Button onClick={() => toast.error('Import failed: HH20240105 Halley.txt', { duration: 0 })}>Error</Button>
      <Button
        onClick={() =>
          toast.warning('The folder is on a slow drive', { action: { label: 'Change', onClick: () => {} } })
        }
      >
        Warning
      </Button>
      <Button onClick={() => toast.info('No new hands found')}>Info</Button>
      <Button onClick={() => toast.loading('Importing — 3/10 files · 1,500 hands', { progress: 0.3 })}>Progress</Button>
      <Button onClick={() => toast.loading('Importing')}>Unknown end</Button>
      <Button
        onClick={() => {
          // The id ties both calls together: 500 ms after the click, the toast that said "Saving"
          // becomes a success.
          const id = toast.loading('Saving');
          setTimeout(() => toast.update(id, { type: 'success', message: 'Saved', duration: 500 }), 500);
        }}
      >
        Saved soon
      </Button>
    </div>
  );
}
