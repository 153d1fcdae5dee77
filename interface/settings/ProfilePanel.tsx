/*
 * Shows the one field of the Profile tab, for the screen name.
 */
import { Card } from '../pieces/Card';
import { Field } from '../pieces/Field';
import { PanelHeader } from './parts';

/**
 * The text is held by the parent: each keystroke goes out whole through setScreenName, and the
 * field shows it once it comes back as screenName.
 */
type ProfilePanelProps = { screenName: string; setScreenName: (screenName: string) => void };

export const ProfilePanel = ({ screenName, setScreenName }: ProfilePanelProps) => (
  <>
    <PanelHeader title="Profile">Your identity in the app</PanelHeader>
    <Card>
      <Field
        label="Screen Name"
        placeholder="Your poker screen name"
        hint="Your name at the tables. Your hands are found without it."
        value={screenName}
        onChange={event => setScreenName(event.target.value)}
      />
    </Card>
  </>
);
