/*
 * Puts into words where a node lies: at the player's decision, on the line that was played, or off
 * it. The detail names the street, who acts, and the last action in the history, which is taken as
 * the other side's.
 */
import { actionWords } from '../../../poker/actionCodes';
import { otherSide, type SolveSide, type SolveViewerNode } from '../../../poker/solverNode';
import { STREET_WORDS, streetOfBoard } from '../../../study/solves';
import { isOnPlayedPath, type PlayedSolvePath } from '../../solves/playedPath';

type Place = {
  node: Pick<SolveViewerNode, 'actor' | 'board' | 'history'>;
  /** It is where the player decided. */
  isDecision: boolean;
  /** The way of the hand through the solve. */
  line: Pick<PlayedSolvePath, 'path'> | null;
  heroSide: SolveSide | null;
  positions: Record<SolveSide, string>;
};

/** "Your line · Turn · BB acts after you bet 3.3bb" */
export function navigatorView({ node, isDecision, line, heroSide, positions }: Place) {
  const street = STREET_WORDS[streetOfBoard(node.board)];
  if (isDecision) return { title: 'Your decision', detail: street };
  const title = isOnPlayedPath(line, node) ? 'Your line' : 'Off your line';
  // With a null heroSide neither side is "you", and both are named by their seat.
  const who = node.actor === heroSide ? 'you act' : `${positions[node.actor].toUpperCase()} acts`;
  return { title, detail: `${street} · ${who} ${afterWhat(node, heroSide, positions)}` };
}

function afterWhat({ actor, history }: Place['node'], heroSide: Place['heroSide'], positions: Place['positions']) {
  const last = history.at(-1);
  if (!last) return 'first';
  const words = actionWords(last);
  const before = otherSide(actor);
  if (before === heroSide) return `after you ${words}`;
  // Adds an "s" to the first word, so "bet 3.3bb" becomes "bets 3.3bb". All-in is kept apart, as
  // the same rule would turn it into "alls-in".
  const did = words.startsWith('all-in') ? `goes ${words}` : words.replace(/^\w+/, verb => `${verb}s`);
  return `after ${positions[before].toUpperCase()} ${did}`;
}
