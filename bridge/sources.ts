/** A poker room or tracking program whose hand histories lie on this computer. */
export type DetectedSource = SourceFolderMatch & {
  id: string;
  name: string;
  kind: 'room' | 'tracker';
  /** The file name of its picture. */
  icon: string | null;
};

export type SourceFolderMatch = { path: string; fileCount: number; files: string[] };
