import type { HandRecord } from '../../../handHistory/handRecord';
import { handClassOfCombo, handGridNames } from '../../../poker/startingHands';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { chartBetween, gameOf, type PlayedChart, playedChartAt } from '../../preflop/chartAtTable';
import { CHART_FAMILIES } from '../../preflop/chartReading';
import { type NamedSeat, seatOf, tableSeat } from '../../preflop/chartSpot';
import { raisesBefore } from '../../preflop/table';
import type { Asked } from '../question/asked';
import { rivalOf } from './handSupposed';
import type { StudiedPlay } from './studiedPlays';

/** What is known of a decision before the flop. */
export type KnownBeforeFlop = {
  hand: HandRecord;
  play: StudiedPlay;
  /** What an all-in or its call is worth. Null where nobody would ask. */
  allIn: AllInAnswer | null;
  /** 169 rows: how often each hand beats each other one. */
  equities: ArrayLike<number>;
};

/** The decision before the flop that a question is about: after how many raises, and who answers whom. */
export type PreflopSpot = KnownBeforeFlop & {
  raises: number;
  own: NamedSeat;
  versus: NamedSeat | null;
  /** Whether it was played, and is no other one to which the question leads. */
  isPlayed: boolean;
  /** Null where the charts don't know it. */
  charts: PlayedChart | null;
  /** "AQo" */
  ownClass: string;
};

/** What a raise is called, by the number of those before it. */
export const RAISES = ['open', '3-bet', '4-bet', '5-bet'];

export function preflopSpotMeant({ matter, plays, supposed, seats }: Asked, known: KnownBeforeFlop): PreflopSpot {
  const { hand, play } = known;
  const hero = seatOf(hand, hand.info.heroSeatIndex);
  const named = (label: string | null): NamedSeat | null => {
    const seat = label && label !== 'them' ? tableSeat(label, hand.playerChips.length) : null;
    return seat && { ...seat, name: label!.replace('+', '') };
  };
  const isHis = matter === 'hisHands' || matter === 'hisPlay';
  const own = (!isHis && named(seats.from)) || hero;
  const other = rivalOf(hand, play);
  const rival = own.name !== hero.name ? hero : other === null ? null : seatOf(hand, other);
  const said = named(isHis ? seats.from : seats.versus);
  const against = said?.name === hero.name ? null : said;
  // "If he 3-bets", "Do I 4-bet?" Each raise answers the one before it.
  const raised = supposed.filter(({ isOwn, isTold }) => !isOwn && !isTold).map(({ deed }) => RAISES.indexOf(deed));
  const ownRaises = isHis ? [] : plays.map(deed => RAISES.indexOf(deed));
  const faced = Math.max(-1, ...raised) + 1 || Math.max(-1, ...ownRaises);
  const made = raisesBefore(hand, play.actionIndex);
  const played = made.length;
  // Who has been 3-bet can only raise once more, whatever he calls it, unless he speaks of his own 3-bet.
  const isOwn = made[faced]?.playerIndex === hand.info.heroSeatIndex;
  const isOver = own.name === hero.name && faced > 0 && faced < played && !isOwn;
  // "UTG opens, do I play this?" Who acts first, and is answered, has raised.
  const isOpened = faced < 0 && played === 0 && against !== null && turnOf(against) < turnOf(own);
  const raises = isOpened ? 1 : faced < 0 || isOver ? played : faced;
  const versus = against ?? rival ?? (raises > 0 ? usualRival(hand, raises) : null);
  const isPlayed = raises === played && own.name === hero.name && (!against || against.name === rival?.name);
  const family = CHART_FAMILIES[raises];
  const between = () =>
    family ? chartBetween(family, own, raises === 0 ? null : versus, gameOf(hand, play.actionIndex)) : null;
  const { card1, card2 } = hand.preflopSummary.cards!;
  return {
    ...known,
    ...{ raises, own, versus, isPlayed },
    charts: isPlayed ? playedChartAt(hand, play.actionIndex) : between(),
    ownClass: handClassOfCombo(card1 + card2),
  };
}

/** Nobody has come in yet: an open comes from the first seat, and a 3-bet from the big blind. */
function usualRival(hand: HandRecord, raises: number): NamedSeat {
  const others = hand.playerChips.flatMap((_, player) =>
    player === hand.info.heroSeatIndex ? [] : seatOf(hand, player),
  );
  const inTurn = others.toSorted((a, b) => turnOf(a) - turnOf(b));
  return raises === 1 ? inTurn[0]! : inTurn.at(-1)!;
}

/** Who acts before others has less. */
const turnOf = ({ pos, fromButton }: NamedSeat) => (pos === 'BB' ? 2 : pos === 'SB' ? 1 : -fromButton);

/** The starting hands that a question names, or else the player's own. */
export function classesMeant({ hands }: Pick<Asked, 'hands'>, { ownClass }: PreflopSpot): string[] {
  const named = hands.flatMap(({ ranks }) =>
    handGridNames.filter(name => ranks && ranks.length > 1 && name.startsWith(ranks)),
  );
  // "And 22 instead of 66?" His own hand is only named beside the other one.
  const others = named.filter(
    name => name !== ownClass && !(named.includes(ownClass) && name.slice(0, 2) === ownClass.slice(0, 2)),
  );
  return others.length > 0 ? others.slice(0, 4) : [ownClass];
}
