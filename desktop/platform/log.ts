/** Whoever reads our log may be gone. Told as an error, that would be written, too, and fail again without end. */
export function outliveLogReaders() {
  for (const log of [process.stdout, process.stderr]) log.on('error', () => {});
}
