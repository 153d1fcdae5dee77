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

const SIZES = { xl: 'size-[52px] low:size-9', lg: 'size-11' };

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
    <section aria-label={title} className="min-w-0 low:nth-[n+3]:hidden">
      <h2 className="type-caption text-text-2">{title}</h2>
      <ul className="-mx-2 mt-2 flex low:mt-0">
        {entries.map((entry, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: somebody met in two rooms stands here twice
          <li key={index} className="min-w-0 low:@max-[900px]:nth-[n+5]:hidden">
            <button
              type="button"
              onClick={() => onOpen(entry.actor_name)}
              className="flex w-full flex-col items-center rounded-lg px-2 py-2 transition hover:bg-card-hover low:py-1"
            >
              <PlayerFace name={entry.actor_name} className={classes('rounded-full', SIZES[avatarSize])} />
              <span
                className="mt-1.5 block w-full max-w-24 truncate text-center low:mt-0.5 text-[13px]"
                title={entry.actor_name}
              >
                {entry.actor_name}
              </span>
              <span
                className={classes(
                  'min-h-4 whitespace-nowrap font-mono text-[11px] leading-4 tabular-nums',
                  labelClass,
                )}
              >
                {labelOf(entry, statsByName.get(entry.actor_name))}
              </span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}
