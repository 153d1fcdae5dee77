/*
 * Shows the note about cashing out, which takes no props here.
 */
import { CashOutNote } from '../../../interface/sessions/CashOutNote';

export const Scene = () => <CashOutNote />;
