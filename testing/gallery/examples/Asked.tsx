/*
 * A button that runs an async question and prints its result. The answer goes through String, so
 * false, null or undefined can be read too.
 */
import { useState } from 'react';
import { Button } from '../../../interface/pieces/Button';

/** Asks the player something, and shows what he answered. */
export function Asked({ name, ask }: { name: string; ask: () => Promise<unknown> }) {
  const [answer, setAnswer] = useState('');
  return (
    <div className="flex items-center gap-4">
      <Button onClick={async () => setAnswer(String(await ask()))}>{name}</Button>
      <output className="type-small text-text-2">{answer}</output>
    </div>
  );
}
