import { type Choice, move, startBetting } from '../../../betting/betting';
import { potSize } from '../../../betting/pots';
import { roundChips } from '../../../figures/rounding';
import type { HandRecord } from '../../../handHistory/handRecord';
import type { PostType } from '../../../handHistory/parsedHand';
import { decisionsBefore } from '../../preflop/table';

/** A number is what somebody has in front of him after a raise, in big blinds. */
export type Deed = 'fold' | 'call' | number;
export const ALL_IN = Number.POSITIVE_INFINITY;

/** What happens before the flop until somebody has to decide. Lists are in the order of the players. */
export type PreflopLine = {
  /** Who decides. */
  hero: number;
  stacksBb: number[];
  deeds: Deed[][];
};

/** How a hand came to an action of the hero's. */
export const lineTo = (hand: HandRecord, actionIndex: number): PreflopLine => ({
  hero: hand.info.heroSeatIndex,
  stacksBb: hand.playerChips.map(({ chips }) => chips / hand.header.bb),
  deeds: hand.playerChips.map((_, player) =>
    decisionsBefore(hand, actionIndex)
      .filter(({ playerIndex }) => playerIndex === player)
      .map(({ action: { type, chipsAfter, chipsInFront } }): Deed => {
        if (type !== 'raise') return type === 'fold' ? 'fold' : 'call';
        return chipsAfter === 0 ? ALL_IN : chipsInFront! / hand.header.bb;
      }),
  ),
});

/** So many parts of a big blind are played with. */
const UNITS = 100;

/**
 * The hand with another line, up to the hero's decision: a fold stands in its place. Who has no deed left folds. When somebody behind the
 * hero raises, he has done what `ownDeed` tells before, against what he faces then. Null where it never comes to that decision.
 */
export function playLineOf(
  hand: HandRecord,
  { hero, stacksBb, deeds }: PreflopLine,
  ownDeed: (facedBb: number) => Deed,
): { hand: HandRecord; own: Deed | null } | null {
  const { header, info, playerChips, posts } = hand;
  const chipsOf = (units: number) => roundChips((units / UNITS) * header.bb);
  const stacks = stacksBb.map(bb => Math.round(bb * UNITS));
  const opening = startBetting({
    stacks,
    bigBlind: UNITS,
    posts: posts.map(({ playerIndex, type, amount }) => ({
      player: playerIndex,
      type: type as PostType,
      amount: Math.round((amount / header.bb) * UNITS),
    })),
  });
  const toCome = deeds.map(some => [...some]);
  const actionScript: HandRecord['actionScript'] = [{ isNewStreet: true, street: 'preflop' }];
  let own: Deed | null = null;
  let isDecided = false;
  for (let { betting } = opening; !isDecided; ) {
    const player = betting.toAct[0];
    if (player === undefined) return null;
    const isRaised = toCome.some((others, place) => place !== hero && others.some(deed => typeof deed === 'number'));
    let deed = toCome[player]!.shift();
    if (player === hero && deed === undefined) {
      isDecided = !isRaised;
      if (isRaised && own !== null) return null;
      if (isRaised) deed = own = ownDeed(betting.bet / UNITS);
    }
    const choice: Choice =
      typeof deed === 'number' ? Math.min(stacks[player]!, Math.round(deed * UNITS)) : (deed ?? 'fold');
    const { players } = betting;
    const { betting: after, action } = move(betting, choice);
    // Nobody raises by less than the rules allow.
    const isPlayable = typeof choice !== 'number' || action.isAllIn || action.raiseTo === choice;
    if (!isPlayable) return null;
    const [pot, { chips }] = [potSize(players), players[player]!];
    actionScript.push({
      action: {
        type: action.type,
        allin: action.isAllIn,
        amount: chipsOf(action.amount),
        pot: chipsOf(pot),
        potAfter: chipsOf(pot + action.amount),
        chips: chipsOf(chips),
        chipsAfter: chipsOf(chips - action.amount),
        chipsInFront: chipsOf(after.players[player]!.inFront),
      },
      playerIndex: player,
      street: 'preflop',
    });
    betting = after;
  }
  const mostOfOthers = Math.max(...stacksBb.filter((_, player) => player !== hero));
  const seated = playerChips.map((entry, player) => ({
    ...entry,
    chips: chipsOf(stacks[player]!),
    hero: player === hero,
  }));
  return {
    own,
    hand: {
      ...hand,
      actionScript,
      info: { ...info, heroSeatIndex: hero, effStack: Math.min(stacksBb[hero]!, mostOfOthers) },
      playerChips: seated,
      posts: opening.posts.map(({ player, type, amount }) => {
        const { name, chips } = seated[player]!;
        return { name, amount: chipsOf(amount), type, playerIndex: player, chips, chipsAfter: chips - chipsOf(amount) };
      }),
    },
  };
}
