import { isCurrency } from '../../../../reading/figures';
import type { Sign } from '../../../../reading/signs';
import type { ToldLine } from '../../line';
import type { Pointed } from '../lineOf';
import { withOwnSuits } from './ownSuits';
import { readAnte, readStraddle } from './posts';
import { readShown, readWinner } from './showdown';
import { hasFlushDraw, streetWithSuits } from './suits';

/** Adds to a line what the text says and the model has no word for. */
export function withAsides(line: ToldLine, signs: readonly Sign[], pointed: Pointed): ToldLine {
  const straddle = line.table.isTournament ? null : readStraddle(signs, pointed);
  const shown = readShown(signs, pointed);
  const winner = readWinner(signs);
  const { preflop, flop, turn, river } = line.streets;
  return {
    ...line,
    hero: { ...line.hero, cards: withOwnSuits(line.hero.cards, signs, pointed) },
    table: { ...line.table, isTournament: isTournament(line, signs), hasAnte: readAnte(signs, pointed) },
    streets: {
      ...(preflop && { preflop }),
      ...(flop && { flop: streetWithSuits('flop', flop, signs, pointed) }),
      ...(turn && { turn: streetWithSuits('turn', turn, signs, pointed) }),
      ...(river && { river: streetWithSuits('river', river, signs, pointed) }),
    },
    ...(straddle && { straddle }),
    ...(hasFlushDraw(signs, pointed) && { hasFlushDraw: true }),
    ...(shown && { shown }),
    ...(winner && { winner }),
    ...(signs.some((_, at) => isCurrency(signs, at) && !pointed.has(at)) && { hasOtherMoney: true }),
  };
}

/** The model calls a game for cash that the text doesn't name. Then it is whatever the player mostly plays. */
function isTournament({ table }: ToldLine, signs: readonly Sign[]): boolean | null {
  const isNamed = table.isTournament || table.blinds || signs.some(({ text }) => /^(?:cash|live|zoom)$/.test(text));
  return isNamed ? table.isTournament : null;
}
