/** What a player reads when something could not be stored. He can do something about it, so every screen says it as it stands. */
export const DISK_FULL = 'Your disk is full. Free some space and try again.';
