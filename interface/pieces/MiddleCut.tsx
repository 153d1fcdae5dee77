import { classes } from '../look';

const LONGEST_END = 28;

/** A path or file name on one line. Where room is missing its middle goes, since the end tells most. */
export function MiddleCut({ text, className }: { text: string; className?: string }) {
  const cut = endBegins(text);
  return (
    <span title={text} className={classes('flex min-w-0', className)}>
      <span className="truncate whitespace-pre">{text.slice(0, cut)}</span>
      <span className="shrink-0 whitespace-pre">{text.slice(cut)}</span>
    </span>
  );
}

/** The last part of a path stays whole, unless it is very long itself. */
function endBegins(text: string): number {
  const lastPart = Math.max(text.lastIndexOf('/', text.length - 2), text.lastIndexOf('\\', text.length - 2));
  const longest = Math.min(LONGEST_END, Math.ceil(text.length / 2));
  return lastPart >= 0 ? Math.max(lastPart, text.length - LONGEST_END) : text.length - longest;
}
