/*
 * Turns a hand in play into the spot that drills work with, as it stands after a given part of its
 * script. `liveBetting` replays that part for the pot and for who has folded, while the postflop
 * actions give the history and the opponents' steps. Parts that the record lacks get defaults, so
 * a bare record still yields a spot.
 */
import { potSize } from '../betting/pots';
import { roundTo } from '../figures/rounding';
import type { ActionScriptEntry, HandRecord, ScriptAction } from '../handHistory/handRecord';
import { seatName } from '../handHistory/positions';
import type { DrillSpot, SpotStreet } from './drillSpot';
import { chipsPerBb, heroIndexOf, liveBetting } from './liveBetting';
import { postflopSeatsOf } from './seats';

/** A hand that is being played. Who deals it may leave out any part. */
export type LiveHandRecord = Partial<HandRecord> & {
  _id?: string;
  handId?: string;
  concept?: string;
  conceptId?: string;
  info?: { villainPos?: string; conceptId?: string };
};

const POSTFLOP = ['flop', 'turn', 'river'];
/**
 * Calls and folds are no steps, so they raise neither `decisionStep` nor the number at the end of
 * `_id`.
 */
const STEPS = ['check', 'bet', 'raise'];

/** The hand as a spot, after these entries of its script, for everything that tells spots. */
export function liveHandSpot(
  hand: LiveHandRecord,
  script: readonly ActionScriptEntry[],
  { isOver = false, conceptId }: { isOver?: boolean; conceptId?: string } = {},
): DrillSpot {
  const { info, header, playerChips = [], preflopSummary } = hand;
  const bbSizeChips = chipsPerBb(hand);
  const hero = heroIndexOf(hand);
  const { players } = liveBetting(hand, script);
  // The first opponent in seat order who is still in. Once all have folded this is -1, and the
  // position falls back to the name in `info` or to "Villain".
  const villain = players.findIndex(({ hasFolded }, place) => place !== hero && !hasFolded);
  const heroPosition = positionOf(info?.heroPos || playerChips[hero]?.pos || 'Hero');
  const villainPosition = positionOf(info?.villainPos || playerChips[villain]?.pos || 'Villain');

  // Preflop actions are missing from the history, but their chips still count in the pot, which
  // comes from the replay of the whole script.
  const actions = script.filter(isPostflopAction);
  // The total in front of the player on that street, in chips; the amount of the single action
  // stands in when the total isn't recorded.
  const levelOf = ({ action }: ScriptAction) => action.chipsInFront ?? action.amount ?? 0;
  const villainSteps = actions.filter(({ playerIndex, action }) => playerIndex !== hero && STEPS.includes(action.type));
  const lastStep = villainSteps.at(-1);
  // An entry that only opens a street counts too, so the spot is on the turn before anybody has
  // acted there.
  const street = (script.findLast(entry => POSTFLOP.includes(entry.street))?.street ?? 'preflop').toUpperCase();
  // The stack before any chips went in, not what is left now. 975 chips at a big blind of 10
  // become 98; a missing or zero stack counts as 100 big blinds.
  const stackBB = Math.round((playerChips[hero]?.chips || 100 * bbSizeChips) / bbSizeChips);
  return {
    _id: `${hand._id ?? hand.handId ?? 'live'}-${street.toLowerCase()}-${villainSteps.length}`,
    concept: hand.concept ?? hand.conceptId ?? info?.conceptId ?? conceptId,
    street: street as SpotStreet,
    heroCards: Object.values(preflopSummary?.cards ?? {}).join(''),
    heroPosition,
    villainPosition,
    heroPositionRelative: postflopSeatsOf(heroPosition, villainPosition).heroIsIP ? 'ip' : 'oop',
    potType: (info?.potType ?? 'SRP').toUpperCase(),
    gameType: header?.gametype === 'tournament' ? 'mtt' : 'cash',
    bbSizeChips,
    effectiveStackBB: stackBB,
    stackBB,
    potBB: roundTo(potSize(players) / bbSizeChips, 4),
    actionHistory: actions.flatMap(entry => {
      const { type } = entry.action;
      if (type === 'bet' || type === 'raise') return `${type} ${roundTo(levelOf(entry), 2)}`;
      return ['check', 'call', 'fold'].includes(type) ? type : [];
    }),
    decisionStep: villainSteps.length,
    ...(lastStep && {
      lastVillainStep: {
        street: lastStep.street,
        type: lastStep.action.type as 'bet',
        bb: roundTo(levelOf(lastStep) / bbSizeChips, 4),
      },
    }),
    terminal: isOver,
  };
}

const positionOf = (position: string) => seatName(position.toUpperCase());

const isPostflopAction = (entry: ActionScriptEntry): entry is ScriptAction =>
  !entry.isNewStreet && POSTFLOP.includes(entry.street);
