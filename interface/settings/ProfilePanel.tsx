import { Card } from '../pieces/Card';
import { Field } from '../pieces/Field';
import { PanelHeader } from './parts';

type ProfilePanelProps = { screenName: string; setScreenName: (screenName: string) => void };

export const ProfilePanel = ({ screenName, setScreenName }: ProfilePanelProps) => (
  <>
    <PanelHeader title="Profile">Your identity in the app</PanelHeader>
    <Card>
      <Field
        label="Screen Name"
        placeholder="Your poker screen name"
        hint="Used to identify your hands in imported histories"
        value={screenName}
        onChange={event => setScreenName(event.target.value)}
      />
    </Card>
  </>
);
