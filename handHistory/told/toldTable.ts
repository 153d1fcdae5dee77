import type { Assume } from './assumptions';
import type { ToldLine } from './line';
import type { ToldTable } from './writeTold';

export type ToldStake = { type: 'cash' | 'mtt'; label: string };

/** What was said in the text counts more than what the player has set for all hands. */
export function tableOf(
  game: Pick<ToldLine['table'], 'isTournament' | 'blinds' | 'hasAnte' | 'players'>,
  stake: ToldStake | null,
  assume: Assume,
): ToldTable {
  const isTournament = game.isTournament ?? stake?.type === 'mtt';
  const fits = stake && (stake.type === 'mtt') === isTournament ? Number(/\d+/.exec(stake.label)?.[0]) : null;
  // Heads-up games seldom have one.
  const isOpen = isTournament && game.players !== 2;
  const hasAnte =
    game.hasAnte ?? (isOpen && assume.choice('ante', '1bb', ['1bb', 'none'], 'Ante', ANTE_REASON) === '1bb');
  const anteOf = (bb: number) => (hasAnte ? bb : 0);
  if (game.blinds) return { isTournament, ...game.blinds, ante: anteOf(game.blinds.bb), price: fits };
  if (isTournament) return { isTournament, sb: 50, bb: 100, ante: anteOf(100), price: fits };
  if (fits) return { isTournament, ...blindsOf(fits / 100), ante: 0, price: null };
  assume.fact('stakes', '$0.50/$1', 'Blinds of $0.50/$1', 'You named no stake. It only matters for amounts in money.');
  return { isTournament, ...blindsOf(1), ante: anteOf(1), price: null };
}

const ANTE_REASON = 'You named none, but nearly all tournaments have one.';

/** A room names a table by a hundred big blinds: "NL25". */
export function blindsOf(bb: number) {
  const sb = Math.floor((bb * 100) / 2) / 100;
  return { sb: bb === 0.25 ? 0.1 : sb, bb };
}
