/*
 * Hands the example question askToDelete to Asked under the name "Confirm", and keeps no state of
 * its own.
 */
import { Asked } from '../examples/Asked';
import { askToDelete } from '../examples/askToDelete';

export const Scene = () => <Asked name="Confirm" ask={askToDelete} />;
