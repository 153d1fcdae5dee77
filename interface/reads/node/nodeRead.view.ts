import { actionWords, formatActionCode, sortActionMenu } from '../../../poker/actionCodes';
import { otherSide, type SolveSide, type SolveViewerNode } from '../../../poker/solverNode';
import type { NodeAnnotation } from '../../../reads/annotations/nodeAnnotations';
import { copyText } from '../../../reads/copy/copy';
import { classifyReadWord } from '../../../reads/readWord/readWord';
import type { StepChain } from '../../../readWorker/steps/stepChain';
import type { DecisionAction } from '../../../study/decisionSnapshot';
import { STREET_WORDS, streetOfBoard } from '../../../study/solves';
import type { PolicyAction } from '../range/policy.view';
import type { Seats } from '../range/rangeStory';

type Node = SolveViewerNode;

export const seatsAt = ({ actor }: Pick<Node, 'actor'>, positions: Record<SolveSide, string>): Seats => ({
  seat: positions[actor].toUpperCase(),
  villainSeat: positions[otherSide(actor)].toUpperCase(),
});

const lastWords = ({ history }: Pick<Node, 'history'>) => (history.length > 0 ? actionWords(history.at(-1)!) : null);

/** What whoever acts is up against: "first to act", "checked to", "vs bet 3.3bb". */
export function facingPhrase(node: Pick<Node, 'history'>): string {
  const words = lastWords(node);
  if (!words) return 'first to act';
  return words.includes('check') ? 'checked to' : `vs ${words}`;
}

/** The same above a read that is still being made, as far as it is known to stay. */
export function pendingEyebrow(node: Pick<Node, 'history' | 'board'>): string | null {
  const words = lastWords(node);
  const stance = !words ? 'First to act' : words.includes('check') ? 'Checked to you' : null;
  return stance && `${stance} · ${STREET_WORDS[streetOfBoard(node.board)]}`;
}

/** What a hand does at a node, from the largest bet to the fold. Null where the node doesn't know it. */
export function handPolicy(
  { combos, menu }: Pick<Node, 'combos' | 'menu'>,
  combo: string | null,
): PolicyAction[] | null {
  const row = Object.values(combos)
    .flat()
    .find(one => one.combo === combo);
  if (!row) return null;
  return sortActionMenu(menu).map(label => {
    const place = menu.indexOf(label);
    return { label, freq: row.frequencies[place] ?? 0, ev: row.action_ev?.[place] ?? null };
  });
}

const LEAST_SHOWN = 0.005;

/** In words and percent. */
export const policyBars = (mix: readonly PolicyAction[] | null): DecisionAction[] =>
  (mix ?? [])
    .filter(({ freq }) => freq >= LEAST_SHOWN)
    .map(({ label, freq }) => ({ action: formatActionCode(label), frequency: freq * 100 }));

/** Without those that the name of the play and its qualifier say already. */
export function untoldAnnotations(annotations: readonly NodeAnnotation[], chain: StepChain): NodeAnnotation[] {
  const word = classifyReadWord(chain);
  const name = lettersOf(word?.name ?? '');
  const priced = [copyText('word.qualifier.priced_in'), copyText('word.qualifier.paying_ahead')];
  // A fold costs too much, however good the odds look.
  const isPriceTold =
    priced.includes(word?.qualifier ?? '') || word?.word === 'clear_fold' || word?.word === 'close_fold';
  const hasPrice = annotations.some(({ slot }) => slot === 'price');
  return annotations.filter(({ slot, label, tag }) => {
    if (slot === 'policy' && name.includes(lettersOf(label.replace(/^(to|an?) /, '')))) return false;
    if (word?.word === 'slow_play' && tag.endsWith(':TRAP]')) return false;
    // What both plays are for can't be said by the one that is played a little more.
    if (word?.word === 'indifference' && tag.startsWith('[ACTION:')) return false;
    // The name goes by finer classes, and the tag may call the same bet something else.
    if (word && /^\[(ACTION|REASONING):/.test(tag) && /bluff|value/.test(label)) return false;
    if (slot === 'price' && isPriceTold) return false;
    return !(tag.endsWith(':POT_ODDS]') && (isPriceTold || hasPrice));
  });
}

/** "a semi-bluff" says the same as "Semibluff". */
const lettersOf = (text: string) => text.toLowerCase().replace(/[^a-z]/g, '');

/** Why there is no read, in a sentence. */
export const failureText = (reason: string | undefined) =>
  reason === 'combo_not_in_node'
    ? 'This combination has no weight at this node.'
    : `The chain could not be built (${reason ?? 'unknown'}).`;
