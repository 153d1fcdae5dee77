/*
 * Lays out the hand as it was read: a sentence, the cards, the stacks and the assumptions, with a
 * box for a fix in words below. Values come from `edits` where there is one, and otherwise from
 * `check`. A changed fact goes up through `onEdit` and comes back in `edits`, while a fix in words
 * goes up through `onApplyCorrection` to have the hand read again. The one thing kept here is the
 * text that is being typed.
 */
import { RotateCw } from 'lucide-react';
import { useState } from 'react';
import type { ParsedHandCheck } from '../../../bridge/service';
import { describePlay } from '../../../handHistory/told/describePlay';
import { UNCLEAR_FIX } from '../../../handHistory/told/playersFix';
import { capitalized } from '../../../words/forms';
import { classes } from '../../look';
import { Button } from '../../pieces';
import { TextArea } from '../../pieces/TextArea';
import { positionLabel } from '../list/handLabels';
import { AssumptionRow } from './AssumptionRow';
import { CardsEditor } from './CardsEditor';
import { CheckSection } from './CheckSection';
import type { CheckEdits } from './corrections';
import { NumberEditor } from './NumberEditor';

type HandCheckPanelProps = {
  check: ParsedHandCheck;
  edits: CheckEdits;
  /**
   * The caller merges `changes` one level deep, so a key that is handed over replaces the old one
   * whole. That is why stacks and assumptions are spread into a new record with each change.
   */
  onEdit: (changes: Partial<CheckEdits>) => void;
  onApplyCorrection: (text: string) => void;
  isReparsing: boolean;
};

/** What was understood, in facts that can be changed, and a box for all that can't. */
export function HandCheckPanel({ check, edits, onEdit, onApplyCorrection, isReparsing }: HandCheckPanelProps) {
  const { heroPos, positions = [] } = check;
  // An unclear fix arrives in the list of assumptions but isn't one the player can correct. It is
  // taken out of the list, and its reason is shown at the fix box.
  const unclearFix = check.assumptions?.find(({ field }) => field === UNCLEAR_FIX);
  // Without an unclear fix this compares with undefined, and so keeps them all.
  const assumptions = (check.assumptions ?? []).filter(assumption => assumption !== unclearFix);
  // Both places are handed on even when a card is unknown, so the board begins at index 2: with
  // only "Ah" known and a flop, the list is Ah, undefined and then the three board cards.
  // `onChange` takes it apart in the same way.
  const { card1, card2 } = edits.cards;
  return (
    <section aria-label="Check the hand" className="type-small flex min-h-0 flex-col">
      <div className="min-h-0 flex-1 space-y-4 overflow-y-auto p-4">
        <header>
          <h2 className="type-title">Check the hand</h2>
          <p className="mt-1">{capitalized(describePlay(check.virtualHand))}.</p>
          <p className="mt-1 text-text-2">
            This is how we read your description. Fix anything that is off, then analyze.
          </p>
        </header>
        <CardsEditor
          cards={[card1, card2, ...edits.board]}
          position={positionLabel(heroPos) ?? 'Position unknown'}
          onChange={([card1, card2, ...board]) =>
            onEdit({ cards: { card1, card2 }, board: board.filter(card => card !== undefined) })
          }
        />
        {positions.length > 0 && (
          <CheckSection title="Stacks">
            <ul className="grid grid-cols-2 gap-x-6">
              {positions.map(({ position = '', pos = position, bb, stackBB = bb }) => (
                <StackRow
                  key={pos}
                  position={pos}
                  isHero={pos === heroPos}
                  stackBb={edits.stacks[pos] ?? stackBB}
                  onChange={stack => onEdit({ stacks: { ...edits.stacks, [pos]: stack } })}
                />
              ))}
            </ul>
          </CheckSection>
        )}
        {assumptions.length > 0 && (
          <CheckSection title="What we assumed">
            <ul>
              {assumptions.map(assumption => (
                <AssumptionRow
                  key={assumption.field}
                  assumption={{ ...assumption, assumed: edits.assumptions[assumption.field] ?? assumption.assumed }}
                  onCorrect={(field, value) => onEdit({ assumptions: { ...edits.assumptions, [field]: value } })}
                />
              ))}
            </ul>
          </CheckSection>
        )}
      </div>
      <FixBox unclear={unclearFix?.reason} onApplyCorrection={onApplyCorrection} isReparsing={isReparsing} />
    </section>
  );
}

type StackRowProps = {
  /**
   * The key in `edits.stacks`; `positionLabel` turns it into what is shown.
   */
  position: string;
  isHero: boolean;
  /**
   * The edited stack, or else the one from the check. Undefined if neither gives a number.
   */
  stackBb: number | undefined;
  onChange: (stackBb: number) => void;
};

/**
 * A stack that wasn't given has no editor. The test is for undefined, so a stack of 0 still gets
 * one.
 */
const StackRow = ({ position, isHero, stackBb, onChange }: StackRowProps) => (
  <li className="flex h-8 items-center gap-2">
    <span className={classes('font-medium', !isHero && 'text-text-2')}>{positionLabel(position)}</span>
    {isHero && <span className="type-caption rounded-md bg-white/8 px-1.5 text-text-2">You</span>}
    <span className="ml-auto">
      {stackBb === undefined ? (
        <span className="text-text-2">Not given</span>
      ) : (
        <NumberEditor label={`Stack of ${position}`} value={stackBb} unit="bb" onChange={onChange} />
      )}
    </span>
  </li>
);

type FixBoxProps = Pick<HandCheckPanelProps, 'onApplyCorrection' | 'isReparsing'> & {
  /** Why the last fix changed nothing. */
  unclear: string | undefined;
};

/**
 * The complaint about the last fix shows only while the box is empty and nothing is being read, so
 * it goes away as soon as the player types.
 */
function FixBox({ unclear, onApplyCorrection, isReparsing }: FixBoxProps) {
  const [text, setText] = useState('');
  // The button is disabled for blank text and during a reading, so neither gets here. The text
  // goes up untrimmed.
  function send() {
    onApplyCorrection(text);
    // An empty box is also what lets the answer to this fix show, should it be unclear again.
    setText('');
  }
  return (
    <footer className="space-y-2 border-line border-t p-4">
      <TextArea
        label="Something wrong?"
        rows={2}
        value={text}
        onChange={({ target }) => setText(target.value)}
        error={text || isReparsing ? undefined : unclear}
        placeholder="Describe the fix, for example: it was 6-max and 75bb deep"
      />
      <Button className="w-full" disabled={!text.trim() || isReparsing} onClick={send}>
        <RotateCw
          size={16}
          strokeWidth={1.75}
          className={isReparsing ? 'animate-spin motion-reduce:animate-none' : undefined}
          aria-hidden
        />
        {isReparsing ? 'Reading it again' : 'Read it again with this fix'}
      </Button>
    </footer>
  );
}
