import { useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { CoachMarkdown } from '../../../interface/widgets';

/** A reply as far as it has come. `say(text)` draws it at once: for the console, and for whoever measures it. */
export function Scene() {
  const [text, setText] = useState('Call with **every top pair** and');
  useEffect(() => {
    Object.assign(window, { say: (text: string) => flushSync(() => setText(text)) });
  }, []);
  return <CoachMarkdown streaming>{text}</CoachMarkdown>;
}
