/*
 * Draws one titled list of players who stand out, in two forms with the same props: faces beside
 * each other with name and label below, or a single line. In the line, entries without room wrap
 * to a second row, which the fixed height hides, so they drop out whole. A click on either form
 * hands on the player's name.
 */
import { PlayerFace } from '../../avatars/PlayerFace';
import { classes } from '../../look/classes';

/** Somebody who stands out, and by how much. The room is there where a list has one of the same name in another. */
export type TopPlayer = { name: string; label: string; room?: string };

type TopPlayersListProps = {
  title: string;
  /**
   * Room and name together are the React key, so the same name may come twice only with different
   * rooms. The order given is the order shown.
   */
  entries: TopPlayer[];
  onOpen: (name: string) => void;
  /**
   * Takes the place of the default colour and isn't added to it.
   */
  labelClass?: string;
};

export const TopPlayersList = ({ title, entries, onOpen, labelClass = 'text-text-2' }: TopPlayersListProps) => (
  <section aria-label={title} className="min-w-0">
    <h2 className="type-caption text-text-2">{title}</h2>
    <ul className="-mx-2 mt-2 flex">
      {entries.map(({ name, label, room }) => (
        <li key={`${room} ${name}`} className="min-w-0">
          <button
            type="button"
            onClick={() => onOpen(name)}
            className="flex w-full flex-col items-center rounded-lg px-2 py-2 transition hover:bg-card-hover"
          >
            <PlayerFace name={name} className="size-[52px] rounded-full" />
            <span className="mt-1.5 block w-full max-w-24 truncate text-center text-[13px]" title={name}>
              {name}
            </span>
            <span className={classes(LABEL, 'min-h-4 text-center', labelClass)}>{label}</span>
          </button>
        </li>
      ))}
    </ul>
  </section>
);

/** The same in one line: as many of them as have room. */
export const TopPlayersLine = ({ title, entries, onOpen, labelClass = 'text-text-2' }: TopPlayersListProps) => (
  <ul aria-label={title} className="flex h-9 min-w-0 flex-1 flex-wrap gap-x-1 overflow-hidden">
    {entries.map(({ name, label, room }) => (
      <li key={`${room} ${name}`}>
        <button
          type="button"
          onClick={() => onOpen(name)}
          className="-outline-offset-2 flex h-9 items-center gap-2 rounded-lg px-2 transition hover:bg-card-hover"
        >
          <PlayerFace name={name} className="size-6 rounded-full" />
          <span className="max-w-28 truncate text-[13px]" title={name}>
            {name}
          </span>
          <span className={classes(LABEL, 'whitespace-nowrap', labelClass)}>{label}</span>
        </button>
      </li>
    ))}
  </ul>
);

/**
 * May stand below the components that use it, because they read it only when they are drawn, after
 * the module has run.
 */
const LABEL = 'font-mono text-[11px] leading-4 tabular-nums';
