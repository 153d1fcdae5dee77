/*
 * Keeps the answer in its own state until Enter hands it to answerQuestion, which launches a new
 * run whose description is the earlier text plus the answer.
 */
import { useState } from 'react';
import { Card } from '../../pieces/Card';
import { Field } from '../../pieces/Field';
import { answerQuestion } from '../flow/tellHand';

/** Asks for what the service needs to know before it can go on. */
export function ClarificationCard({ question }: { question: string }) {
  const [answer, setAnswer] = useState('');
  return (
    <Card className="shrink-0 space-y-3">
      <header>
        <h2 className="font-semibold">Need a bit more info</h2>
        <p className="type-small text-text-2">Help us understand your hand better</p>
      </header>
      <Field
        label={question}
        hint="Press Enter ↵"
        placeholder="Type your response..."
        value={answer}
        autoFocus
        onChange={({ target }) => setAnswer(target.value)}
        onKeyDown={event => {
          // An Enter that ends an input method's composition doesn't send, and neither does a
          // blank answer.
          if (event.key === 'Enter' && !event.nativeEvent.isComposing && answer.trim()) void answerQuestion(answer);
        }}
      />
    </Card>
  );
}
