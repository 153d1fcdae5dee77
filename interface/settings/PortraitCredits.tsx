/*
 * Credits the portrait styles by loading each one and reading the author, source and license from
 * its own metadata. The list is empty until all have loaded, and its minimum height holds the
 * place meanwhile. Link shows plain text wherever the metadata has no address.
 */
import type { ReactNode } from 'react';
import { loadAvatarStyle } from '../avatars/avatarStyles';
import { useLoaded } from '../kit/latest';
import { Card } from '../pieces/Card';
import { avatarStyles } from '../table/appearance/tableThemes';

const LIBRARY = { name: 'DiceBear', url: 'https://www.dicebear.com' };

/**
 * Promise.all keeps the order of avatarStyles however the loads finish, and rejects as a whole if
 * one of them does. A style that loads as nothing still gets its row, with meta undefined.
 */
const readStyles = () =>
  Promise.all(avatarStyles.map(async ({ id, name }) => ({ id, name, meta: (await loadAvatarStyle(id))?.meta })));

/** Who drew the faces, as the styles themselves say it. */
export function PortraitCredits() {
  // readStyles stands outside the component, so the hook is given the same function on each
  // render.
  const { data: styles } = useLoaded(readStyles);
  return (
    <Card className="type-small">
      <h3 className="font-medium">Player portraits</h3>
      <p className="mt-1 text-text-2">
        Made with <Link to={LIBRARY.url}>{LIBRARY.name}</Link> (MIT). Styles and their authors:
      </p>
      <ul className="mt-3 min-h-[384px] space-y-1">
        {styles?.map(({ id, name, meta }) => (
          <li key={id} className="flex items-baseline justify-between gap-4">
            <span className="min-w-0 text-text-2">
              {name || id}: <Link to={meta?.source}>{meta?.title}</Link> by {meta?.creator}
            </span>
            <span className="shrink-0 text-text-2">
              <Link to={meta?.license?.url}>{meta?.license?.name}</Link>
            </span>
          </li>
        ))}
      </ul>
    </Card>
  );
}

/** It opens in the player's browser. */
const Link = ({ to, children }: { to?: string; children: ReactNode }) =>
  to ? (
    <a
      href={to}
      className="rounded text-text underline decoration-white/30 underline-offset-4 transition hover:decoration-accent"
    >
      {children}
    </a>
  ) : (
    children
  );
