import { type ActionKind, actionKindOf, inThirdPerson } from '../../../poker/actionCodes';
import { handClassOfCombo } from '../../../poker/startingHands';
import type { StreetNode } from '../../../solver/street';
import { codeWords, infinitiveWords } from '../../playWords';
import { kindsWords, percent } from '../hands/kinds';
import { isAmong } from '../hands/namedHands';
import { kindOf } from '../spot/nodeMeant';
import { equityAgainst, heldAt, partOf, playedWith } from '../spot/ranges';
import { type Card, linesOf } from './card';
import { hisHandsCard } from './hisHands';

/** How he plays where he decides: against the player's bet, or with his own. */
export const hisPlayCard: Card = {
  afterFlop(spot, asked) {
    const { node, combo, play } = spot;
    const { hisCards } = play;
    const shown = hisCards ? { words: handClassOfCombo(hisCards), ranks: handClassOfCombo(hisCards) } : null;
    const named = asked.hands.length > 0 ? asked.hands : shown ? [shown] : [];
    const goesOn = playedWith(node, code => code !== 'F', combo);
    const equity = node.menu.includes('F') ? equityAgainst(spot, goesOn) : undefined;
    return linesOf(
      ...named.map(hand => {
        const mix = mixOf(node, held => isAmong(held, hand, node.board));
        const [most, ...others] = (mix ?? []).map(({ words, share }) => `${inThirdPerson(words)} ${percent(share)}`);
        return most
          ? `**With ${hand.words} he ${most}**${others.map(other => `, ${other}`).join('')}.`
          : `**He practically never has ${hand.words} there.**`;
      }),
      playsBy(node, 'He', asked.plays.map(kindOf), combo),
      spot.foldsNeeded !== null &&
        `A bluff of that size has to work ${percent(spot.foldsNeeded)} of the time.${equity === undefined ? '' : ` You win ${percent(equity)} against the hands that go on.`}`,
    );
  },
  beforeFlop: (spot, asked) => hisHandsCard.beforeFlop(spot, asked),
};

/** What somebody does at a node: how often, and with which hands. What was asked about stands first. `gone` are cards that he can't have. */
export function playsBy(node: StreetNode, who: 'You' | 'He', asked: readonly ActionKind[], gone = ''): string {
  const all = playedWith(node, () => true, gone);
  return [...new Set(node.menu.map(actionKindOf))]
    .map(kind => {
      const range = playedWith(node, code => actionKindOf(code) === kind, gone);
      return { kind, range, share: partOf(range, all) };
    })
    .filter(({ kind, share }) => share >= SELDOM || asked.includes(kind))
    .sort((a, b) => Number(asked.includes(b.kind)) - Number(asked.includes(a.kind)) || b.share - a.share)
    .map(({ kind, share, range }) => {
      const does = who === 'He' ? inThirdPerson(kind) : infinitiveWords(kind);
      return share < SELDOM
        ? `- **${who} practically never ${does}**`
        : `- **${who} ${does} ${percent(share)}**: ${kindsWords(range, node.board, 4)}`;
    })
    .join('\n');
}

/** What is played less often isn't worth a line. */
const SELDOM = 0.02;

/** How some hands are played there, the most frequent play first. Null where nobody has them. */
export function mixOf(
  node: StreetNode,
  isMeant: (combo: string) => boolean,
): { words: string; share: number }[] | null {
  const held = heldAt(node).filter(({ combo }) => isMeant(combo));
  const all = held.map(({ combo, input_weight: weight }) => ({ combo, weight }));
  const playedSo = (code: string) => playedWith(node, one => one === code).filter(({ combo }) => isMeant(combo));
  return held.length === 0
    ? null
    : node.menu
        .map(code => ({ words: codeWords(code), share: partOf(playedSo(code), all) }))
        .filter(({ share }) => share >= SELDOM)
        .sort((a, b) => b.share - a.share);
}
