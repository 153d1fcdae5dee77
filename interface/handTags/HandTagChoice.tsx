/*
 * Lets the player switch the tags of a hand on and off, and make or delete tags of his own. The
 * two lists have different owners: the selected ids come in as props and go out as a whole new
 * list, while the player's own tags are state here and are written to local storage with each
 * change. Built-in and own tags go through the same `choice` function. Adding a tag only offers
 * it; the hand gets it when it is clicked.
 */
import { Check, X } from 'lucide-react';
import { type FormEvent, type ReactNode, useState } from 'react';
import { classes } from '../look/classes';
import { Button } from '../pieces/Button';
import { Field } from '../pieces/Field';
import {
  BUILTIN_HAND_TAGS,
  countedTags,
  createUserTag,
  type HandTag,
  loadUserHandTags,
  saveUserHandTags,
  toggleTag,
} from './handTags';

/**
 * The groups in the order of the screen. `custom` isn't among them because own tags come from
 * state and get their group after these. A built-in tag with a category that is missing here
 * wouldn't be drawn.
 */
const GROUPS = [
  { category: 'mistake', title: 'Mistakes' },
  { category: 'good', title: 'Good Plays' },
  { category: 'situation', title: 'Situations' },
  { category: 'study', title: 'Study' },
];

/**
 * `onTagsChange` gets the complete new list of ids, not the difference, so the owner can store it
 * as it is.
 */
type HandTagChoiceProps = { selectedTags: string[]; onTagsChange: (ids: string[]) => void };

/** All tags in their groups, and a field for a new one. */
export function HandTagChoice({ selectedTags, onTagsChange }: HandTagChoiceProps) {
  // The function itself is passed, not its result, so storage is read once on mount and not on
  // each render.
  const [userTags, setUserTags] = useState(loadUserHandTags);
  const [name, setName] = useState('');

  // State and storage change together: the first redraws the list, the second lets the next mount
  // find the same tags.
  function changeUserTags(tags: HandTag[]) {
    setUserTags(tags);
    saveUserHandTags(tags);
  }
  function addTag(event: FormEvent) {
    // Without this the browser would submit the form and load the page anew.
    event.preventDefault();
    const tag = createUserTag(name, userTags);
    // The button already stops blank names, but a taken one gets this far: "Bad Beat" entered a
    // second time gives null. The text then stays in the field to be changed.
    if (!tag) return;
    changeUserTags([...userTags, tag]);
    setName('');
  }
  // A function that returns elements, not a component: a component defined in here would be a new
  // type on each render, and React would mount the buttons afresh. With `tilt` selected, a click
  // on `punt` passes on both ids, and a click on `tilt` then leaves `punt` alone. Deleting changes
  // only the list of own tags, not the selection.
  const choice = (tag: HandTag) => (
    <TagButton
      key={tag.id}
      tag={tag}
      isSelected={selectedTags.includes(tag.id)}
      onToggle={() => onTagsChange(toggleTag(selectedTags, tag.id))}
      onDelete={
        tag.category === 'custom' ? () => changeUserTags(userTags.filter(({ id }) => id !== tag.id)) : undefined
      }
    />
  );

  return (
    <>
      <header className="px-4 pt-3 pb-2">
        <h2 className="font-semibold">Tag this hand</h2>
        <p className="type-small text-text-2">Select tags to categorize this hand</p>
      </header>
      <div className="max-h-[380px] min-h-0 overflow-y-auto px-2 pb-2">
        {GROUPS.map(({ category, title }) => (
          <TagGroup key={category} title={title}>
            {BUILTIN_HAND_TAGS.filter(tag => tag.category === category).map(choice)}
          </TagGroup>
        ))}
        <TagGroup title="Custom">{userTags.map(choice)}</TagGroup>
        <form onSubmit={addTag} className="flex gap-2 px-2 pt-1">
          <Field
            label="New tag"
            isLabelHidden
            placeholder="New tag name..."
            value={name}
            onChange={event => setName(event.target.value)}
            className="min-w-0 flex-1"
          />
          <Button type="submit" disabled={!name.trim()}>
            Add
          </Button>
        </form>
      </div>
      {selectedTags.length > 0 && (
        <footer className="type-small flex items-center justify-between border-line border-t py-2 pr-2 pl-4 text-text-2">
          {countedTags(selectedTags.length)} selected
          <Button look="quiet" className="h-8! px-2!" onClick={() => onTagsChange([])}>
            Clear all
          </Button>
        </footer>
      )}
    </>
  );
}

const TagGroup = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="pt-2">
    <h3 className="type-caption px-2 pb-1 text-text-2">{title}</h3>
    <div className="grid grid-cols-2 gap-x-1">{children}</div>
  </section>
);

/**
 * Without `onDelete` the tag has no delete button, as with the built-in ones.
 */
type TagButtonProps = { tag: HandTag; isSelected: boolean; onToggle: () => void; onDelete?: () => void };

/** Only a tag that the hand doesn't have can be deleted. */
const TagButton = ({ tag: { icon, label }, isSelected, onToggle, onDelete }: TagButtonProps) => (
  <div className="group/tag relative min-w-0">
    <button
      type="button"
      aria-pressed={isSelected}
      onClick={onToggle}
      title={label}
      className={classes(
        'type-small flex h-8 w-full items-center gap-2 rounded-lg px-2 text-left transition',
        isSelected ? 'bg-white/10' : 'hover:bg-card-hover',
      )}
    >
      <span aria-hidden>{icon}</span>
      <span className="truncate">{label}</span>
      {isSelected && <Check size={14} strokeWidth={1.75} className="ml-auto shrink-0 text-accent" aria-hidden />}
    </button>
    {onDelete && !isSelected && (
      <button
        type="button"
        aria-label={`Delete ${label}`}
        onClick={onDelete}
        className="absolute inset-y-0 right-0 grid w-8 place-items-center rounded-lg bg-raised-2 text-text-2 opacity-0 transition hover:text-text focus-visible:opacity-100 group-hover/tag:opacity-100"
      >
        <X size={14} strokeWidth={1.75} aria-hidden />
      </button>
    )}
  </div>
);
