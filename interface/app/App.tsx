import { Upload } from 'lucide-react';
import { Button } from './pieces/Button';
import { Card } from './pieces/Card';

export function App() {
  return (
    <main className="grid h-full place-items-center p-8">
      <Card className="max-w-md space-y-4 text-center">
        <h1 className="type-heading">
          Ostelvan<span className="text-accent">.</span>
        </h1>
        <p className="text-text-2">Choose hand-history files to see your hands here.</p>
        <Button look="main" icon={Upload} onClick={() => window.ostelvan.dialog.selectFile()}>
          Import Hands
        </Button>
      </Card>
    </main>
  );
}
