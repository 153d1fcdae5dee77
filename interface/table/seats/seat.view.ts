/*
 * Derives what a seat shows from the replay position, without keeping anything between calls.
 * seatView picks the player by seat index, narrows the entries shown so far to his own actions,
 * and reads fold, last action and stack from those. The helpers below work out the action label,
 * the win, the cards and the amount. With no hand or an empty seat the defaults apply: empty name,
 * no cards, a stack of 0.
 */
import { sumOf } from '../../../figures/sums';
import type { PlayerChipsEntry, ScriptAction } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import { cardsOf, displayUnit, isAction, isDecision, type ReplayHand } from '../../replay/hand/replayHand';
import { isCollect, isShowdownAt, type ReplayPosition, shownEntries, streetAt } from '../../replay/replayPosition';
import { getPlayerState } from '../appearance/tableThemes';

export type SeatView = ReturnType<typeof seatView>;

/**
 * Types without an entry are shown in capitals, such as 'raise' as 'RAISE'.
 */
const ACTION_LABELS: ReadonlyMap<string, string> = new Map([
  ['bet-returned', 'BACK'],
  ['all-in', 'ALL IN'],
  ['collect', 'WIN'],
]);

/** All that a seat shows at this moment of the replay. `playerState` gives its colours and its animation. */
export function seatView(
  replay: ReplayPosition,
  seat: number,
  { displayAsBB, showPlayerNames }: { displayAsBB: boolean; showPlayerNames: boolean },
) {
  const { hand, currentActionIndex } = replay;
  const player = hand?.playerChips?.[seat];
  const { name = '', pos: playerPos = '', hero: isHero = false } = player ?? {};
  const shown = shownEntries(replay);
  const own = shown.filter((entry): entry is ScriptAction => isAction(entry) && entry.playerIndex === seat);
  const last = own.at(-1);
  // At index -1, before the first action, this is entry 0.
  const next = hand?.actionScript?.[currentActionIndex + 1];

  const folded = own.some(({ action }) => action.type === 'fold');
  // Compares the very same entry object. Without the first test, a seat would count as active
  // while nothing has been shown, since both sides are undefined then.
  const isActive = last !== undefined && last === shown.at(-1);
  const isNextAction = isAction(next) && next.playerIndex === seat && isDecision(next);
  const isShowDown = isShowdownAt(replay);
  const isWinner = isShowDown && hand !== null && hasWon(hand, seat);
  const currentAction = folded ? null : currentActionOf(replay, name, last);
  const isAggressive = ['bet', 'raise', 'all-in'].includes(currentAction ?? '');
  const isPassive = ['call', 'check'].includes(currentAction ?? '');
  return {
    name,
    playerPos,
    seatLabel: isHero ? [seatName(playerPos), 'YOU'].filter(Boolean).join(' · ') : seatName(playerPos),
    nameLabel: showPlayerNames && !isHero && name !== 'Villain' ? name || null : null,
    cards: hand && player ? cardsOfSeat(hand, player) : [],
    bounty: player?.bounty ? `$${Number(player.bounty.replace('$', '')).toFixed(2)}` : null,
    isHero,
    folded,
    isActive,
    isNextAction,
    isShowDown,
    isWinner,
    currentAction,
    actionLabel: currentAction ? (ACTION_LABELS.get(currentAction) ?? currentAction.toUpperCase()) : '',
    isAggressive,
    isPassive,
    playerState: getPlayerState({
      isFolded: folded,
      isWinner,
      isActive,
      isAggressive,
      isPassive,
      isNextToAct: isNextAction,
      isHero,
    }),
    /** In big blinds or chips, as they are displayed. */
    currentStack: hand && player ? displayed(stackOf(hand, player, last), hand, displayAsBB) : 0,
  };
}

/** What he did on this street. Nobody has done anything when a street begins. */
function currentActionOf(replay: ReplayPosition, name: string, last: ScriptAction | undefined): string | null {
  const { hand, currentActionIndex } = replay;
  // Before the first action only posts count, and these are matched by name, not by seat index.
  if (currentActionIndex === -1) return hand?.posts?.some(post => post.name === name) ? 'post' : null;
  if (!last || hand?.actionScript?.[currentActionIndex]?.isNewStreet || last.street !== streetAt(replay)) return null;
  // The all-in flag outranks the type, so a call for the whole stack reads 'ALL IN' and counts as
  // aggressive, not passive.
  return last.action.allin ? 'all-in' : last.action.type;
}

/**
 * Searches the whole script, even entries not yet shown. seatView asks only at showdown, so the
 * result is not given away earlier.
 */
const hasWon = ({ actionScript = [] }: ReplayHand, seat: number) =>
  actionScript.some(
    entry => isAction(entry) && entry.playerIndex === seat && isCollect(entry) && (entry.action.amount ?? 0) > 0,
  );

function cardsOfSeat({ preflopSummary, spoilers = [] }: ReplayHand, { hero, pos }: PlayerChipsEntry) {
  return cardsOf(hero ? preflopSummary?.cards : spoilers.find(shown => shown.pos === pos)?.cards);
}

/** A winner's stack gives way to what the hand brought him. */
function stackOf({ posts = [] }: ReplayHand, player: PlayerChipsEntry, last: ScriptAction | undefined): number {
  // The net gain: 100 chips before the hand and 150 after it show 50.
  if (last?.action.type === 'collect') return player.chipsAfter - player.chips;
  if (last) return Math.max(0, last.action.chipsAfter ?? 0);
  // Until his first action the posts are taken off here, several being added up: 200 chips with
  // posts of 2 and 1 leave 197.
  const posted = sumOf(posts, ({ name, amount }) => (name === player.name ? amount : 0));
  return Math.max(0, player.chips - posted);
}

/**
 * Number drops trailing zeros: with a unit of 100, 2000 gives 20 and 1250 gives 12.5.
 */
const displayed = (amount: number, hand: ReplayHand, displayAsBB: boolean) =>
  Number((amount / displayUnit(hand, displayAsBB)).toFixed(displayAsBB ? 1 : 2));
