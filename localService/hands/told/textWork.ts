import { readMessage } from '../../../study/coach/question/readMessage';
import { readText } from './readText';

/** What the thread reads: hands that are told, and what players ask about one. */
export const textWork = { readText, readMessage };
export type TextWork = typeof textWork;
