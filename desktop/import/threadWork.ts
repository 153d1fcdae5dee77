import { moveLog } from '../database/moveLog';
import { FILE_WORK } from './handFile';

/** What the threads of the import process can do. */
export const THREAD_WORK = { ...FILE_WORK, moveLog };
export type ThreadWork = typeof THREAD_WORK;
