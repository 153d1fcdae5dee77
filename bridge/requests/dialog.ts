/*
 * Types two picker requests that share one answer shape, so callers treat a cancelled choice alike
 * for both.
 */
import { request } from './request';

/** Dialogs of the system. */
export const dialogRequests = {
  'dialog:selectFolder': request<(room?: string) => Picked>(),
  'dialog:selectFile': request<(options?: { filters?: FileFilter[]; allowFolders?: boolean }) => Picked>(),
};

export type FileFilter = { name: string; extensions: string[] };

export type Picked = { canceled: boolean; filePaths: string[] };
