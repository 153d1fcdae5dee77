import { dirname, join, resolve } from 'node:path';

/** Holds what we cut out of files with several games: a file for each session. It lies beside the database. */
export const splitFolderOf = (databasePath: string) => join(dirname(resolve(databasePath)), 'split-sessions');
