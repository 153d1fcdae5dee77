import { FieldManual } from '../../../interface/fieldManual/manual/FieldManual';
import { FIELD_MANUAL_MODES } from '../../../interface/fieldManual/manual/manualModes';

export const room = 'window';

const MODES = FIELD_MANUAL_MODES.map(mode => ({ ...mode, live: true }));

/** With all that it can tell, also what is not live yet. */
export const Scene = () => <FieldManual modes={MODES} />;
