/*
 * A question field with a list of matching suggestions that the keys or the mouse can pick from.
 * Typing opens the list, and offered is worked out from the text on each render. Choosing a
 * suggestion just fills the field; send passes the question to the parent and clears the state.
 */
import { type KeyboardEvent, useId, useRef, useState } from 'react';
import { takeKey } from '../../kit/keys';
import { classes } from '../../look';
import { AskField } from '../../pieces/AskField';
import type { QuestionOptions } from '../handChat';

type CoachInputProps = {
  onSendMessage: (text: string, options?: QuestionOptions) => void;
  suggestions: readonly string[];
};

const MOST_SUGGESTIONS = 6;

/** Where a question is written, with those that begin alike above it. */
export function CoachInput({ onSendMessage, suggestions }: CoachInputProps) {
  const [text, setText] = useState('');
  const [isListOpen, setListOpen] = useState(false);
  /** The place of the suggestion that the arrow keys have come to. */
  const [marked, setMarked] = useState(-1);
  // The suggestion last taken from the list. send compares it with the text, so one that was
  // edited afterwards no longer counts as a suggestion.
  const [chosen, setChosen] = useState<string | null>(null);
  const frame = useRef<HTMLDivElement>(null);
  const listId = useId();

  const wanted = text.trim().toLowerCase();
  // Case and outer blanks don't matter, and a match may lie anywhere in the suggestion. One that
  // equals the text is left out, since choosing it would change nothing.
  const offered =
    isListOpen && wanted
      ? suggestions
          .filter(one => one.toLowerCase().includes(wanted) && one.toLowerCase() !== wanted)
          .slice(0, MOST_SUGGESTIONS)
      : [];

  function choose(suggestion: string) {
    setText(suggestion);
    setChosen(suggestion);
    setListOpen(false);
    // No ref is passed to AskField, so the input is looked up inside the frame.
    frame.current?.querySelector('input')?.focus();
  }

  function send() {
    const question = text.trim();
    onSendMessage(question, question === chosen ? { source: 'suggestion_dropdown' } : undefined);
    setText('');
    setChosen(null);
    setListOpen(false);
  }

  // Built on each render, so the actions see the present mark and list. Down stops at the last
  // place, while Up wraps: with four offered, -1 and 0 both lead to 3. Enter has an entry only
  // while a suggestion is marked; otherwise the key is left to the field.
  const KEYS: Record<string, () => void> = {
    ArrowDown: () => setMarked(Math.min(marked + 1, offered.length - 1)),
    ArrowUp: () => setMarked(marked <= 0 ? offered.length - 1 : marked - 1),
    Escape: () => setListOpen(false),
    ...(offered[marked] && { Enter: () => choose(offered[marked]!) }),
  };
  function onKeyDown(event: KeyboardEvent) {
    // While an input method composes a word, the keys belong to it. With no list or no entry for
    // the key, the event passes on untouched.
    const act = offered.length > 0 && !event.nativeEvent.isComposing && KEYS[event.key];
    if (!act) return;
    takeKey(event); // Escape closes the list alone
    act();
  }

  return (
    <div ref={frame} className="relative">
      {offered.length > 0 && (
        <div
          id={listId}
          role="listbox"
          aria-label="Suggestions"
          className="absolute right-0 bottom-full left-0 z-10 mb-1 rounded-control border border-line-strong bg-raised p-1 shadow-raised"
        >
          {offered.map((suggestion, place) => (
            <button
              key={suggestion}
              type="button"
              role="option"
              aria-selected={place === marked}
              tabIndex={-1}
              onMouseDown={event => event.preventDefault()} // the field keeps the focus
              onClick={() => choose(suggestion)}
              className={classes(
                'type-small h-8 w-full truncate rounded-lg px-2.5 text-left hover:bg-card-hover',
                place === marked && 'bg-card-hover',
              )}
            >
              {suggestion}
            </button>
          ))}
        </div>
      )}
      <AskField
        label="Ask the coach"
        sendLabel="Send message"
        placeholder="Ask about strategy, ranges, or optimal play..."
        value={text}
        onChange={event => {
          setText(event.target.value);
          setListOpen(true);
          // New text changes which suggestion stands at which place, so an old mark could point at
          // another one.
          setMarked(-1);
        }}
        onSend={send}
        onBlur={() => setListOpen(false)}
        onKeyDown={onKeyDown}
        role="combobox"
        aria-expanded={offered.length > 0}
        aria-controls={listId}
      />
    </div>
  );
}
