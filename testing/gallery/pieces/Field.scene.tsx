/*
 * Shows fields with a hidden label, a hint, an error and disabled, and a text area. No value is
 * held here, so `defaultValue` gives just the starting text.
 */
import { Search } from 'lucide-react';
import { Field } from '../../../interface/pieces/Field';
import { TextArea } from '../../../interface/pieces/TextArea';

export const Scene = () => (
  <>
    <Field label="Search players" isLabelHidden icon={Search} placeholder="Search players" />
    <Field label="Screen name" hint="As it stands in your hand histories." placeholder="RiverRat77" />
    <Field label="Folder" defaultValue="C:\Poker\Hands" error="This folder no longer exists." />
    <TextArea label="Notes" placeholder="What did you notice?" />
    <Field label="Disabled" disabled defaultValue="Not now" />
  </>
);
