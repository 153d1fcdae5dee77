import { PlayerFace } from '../../avatars/PlayerFace';
import { classes } from '../../look/classes';
import type { ListedPlayer } from '../playersList';

export type TopPlayer = { actor_name: string; hands: number; hero_net_bb_x100?: number };

type TopPlayersListProps<Entry extends TopPlayer> = {
  title: string;
  avatarSize: 'xl' | 'lg';
  entries: Entry[];
  statsByName: Map<string, ListedPlayer>;
  onOpen: (name: string) => void;
  labelOf: (entry: Entry, player: ListedPlayer | undefined) => string;
  labelClass?: string;
};

const SIZES = { xl: 'size-[52px]', lg: 'size-11' };

/** A few players who stand out, and by how much. */
export function TopPlayersList<Entry extends TopPlayer>({
  title,
  avatarSize,
  entries,
  statsByName,
  onOpen,
  labelOf,
  labelClass = 'text-text-2',
}: TopPlayersListProps<Entry>) {
  if (entries.length === 0) return null;
  return (
    <section aria-label={title} className="min-w-0">
      <h2 className="type-caption text-text-2">{title}</h2>
      <ul className="-mx-2 mt-2 flex flex-wrap">
        {entries.map((entry, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: somebody met in two rooms stands here twice
          <li key={index}>
            <button
              type="button"
              onClick={() => onOpen(entry.actor_name)}
              className="flex flex-col items-center rounded-lg px-2 py-2 transition hover:bg-card-hover"
            >
              <PlayerFace name={entry.actor_name} className={classes('rounded-full', SIZES[avatarSize])} />
              <span className="mt-1.5 block max-w-24 truncate text-[13px]" title={entry.actor_name}>
                {entry.actor_name}
              </span>
              <span className={classes('min-h-4 font-mono text-[11px] leading-4 tabular-nums', labelClass)}>
                {labelOf(entry, statsByName.get(entry.actor_name))}
              </span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}
