/*
 * Holds the text for the field: typing replaces it, and sending empties it without the question
 * going anywhere.
 */
import { useState } from 'react';
import { AskField } from '../../../interface/pieces/AskField';

export function Scene() {
  const [text, setText] = useState('What are the pot odds?');
  return (
    <AskField
      label="Question"
      sendLabel="Send"
      placeholder="Ask about this spot..."
      value={text}
      onChange={event => setText(event.target.value)}
      onSend={() => setText('')}
    />
  );
}
