/*
 * Puts the feedback dialog behind a button that opens it.
 */
import { FeedbackDialog } from '../../../interface/account/FeedbackDialog';
import { Opener } from '../examples/Opener';

export const Scene = () => <Opener name="Feedback">{state => <FeedbackDialog {...state} />}</Opener>;
