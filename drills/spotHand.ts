/*
 * Turns a drill spot into a hand record, so that code made for recorded hands can replay or study
 * it. `playSpot` plays the spot out once, and its steps then give both the pots of the streets and
 * the action script. Player indexes are places in its `seats`, so the small blind is 0 and the
 * button comes last. `spotRecordOf` builds on the result of `drillSpotToReplayHand` and changes
 * only the header and the script.
 */
import { boardOf } from '../handHistory/board';
import type {
  ActionScriptEntry,
  BettingStreet,
  HandFlags,
  HandHeader,
  HandPlayer,
  HandRecord,
  PlayerChipsEntry,
  PositionLabel,
  StreetPots,
} from '../handHistory/handRecord';
import type { HoleCards } from '../handHistory/parsedHand';
import type { DrillSpot } from './drillSpot';
import { isTournamentSpot, startStackOf } from './seats';
import { playSpot, SPOT_STREETS, type SpotPlay, spotStreetOf } from './spotPlay';

/** A spot as a hand that a table can replay. All money is in big blinds. */
export type SpotHand = Partial<HandRecord> & { _id: string };

/**
 * The stacks in `playerChips` are those before the hand, in the "after" fields too: what is put in
 * shows in `posts` and in the script. `preflopOrder` turns the seats by two, so with six of them
 * the small blind gets (0 + 6 - 2) % 6 = 4, the big blind 5 and the seat after them 0.
 */
export function drillSpotToReplayHand(spot: DrillSpot): SpotHand {
  const play = playSpot(spot);
  const { seats, hero, villain } = play;
  const stack = startStackOf(spot);
  // The hero has a card object even when the spot names no cards, because the summary needs one as
  // well.
  const heroCards = holeCards(spot.heroCards) ?? { card1: '??', card2: '??' };
  // A villain that the spot doesn't name has place -1, which is no seat's. Then nobody is called
  // "Villain".
  const nameOf = (place: number) => (place === hero ? 'Hero' : place === villain ? 'Villain' : seats[place]!);
  // Drills write the button "BTN".
  const posOf = (place: number) => seats[place] as PositionLabel;
  const cardsOf = (place: number) =>
    place === hero ? heroCards : place === villain ? holeCards(spot.villainCards) : undefined;

  // 0 is preflop and 3 the river. A spot on the turn gives 2, so flop and turn count as seen and
  // the river doesn't.
  const street = SPOT_STREETS.indexOf(spotStreetOf(spot));
  return {
    _id: spot._id,
    board: boardOf(spot.board ?? []),
    players: seats.map(
      (_, place): HandPlayer => ({
        pos: posOf(place),
        name: nameOf(place),
        cards: cardsOf(place),
        preflopOrder: (place + seats.length - 2) % seats.length,
        postflopOrder: place,
      }),
    ),
    playerChips: seats.map(
      (_, place) =>
        ({
          pos: posOf(place),
          name: nameOf(place),
          hero: place === hero,
          chips: stack,
          chipsAfter: stack,
          bb: stack,
          bbAfter: stack,
        }) as PlayerChipsEntry,
    ),
    posts: [
      { name: nameOf(0), amount: 0.5, type: 'sb', playerIndex: 0, chips: stack, chipsAfter: stack - 0.5 },
      { name: nameOf(1), amount: 1, type: 'bb', playerIndex: 1, chips: stack, chipsAfter: stack - 1 },
    ],
    preflopSummary: { cards: heroCards, pos: posOf(hero), heroPreflopSummary: '' },
    header: {
      bb: 1,
      sb: 0.5,
      limit: 'nolimit',
      pot: spot.potBB ?? 6.5,
      pots: potsOf(play),
      room: 'drill',
      gametype: spot.gameType ?? (stack > 80 ? 'cash' : 'mtt'),
    } as unknown as HandHeader,
    actionScript: scriptOf(spot, play),
    info: {
      potType: spot.potType?.toLowerCase() ?? 'srp',
      heroPos: posOf(hero),
      heroSeatIndex: hero,
      effStack: stack,
      isVPIP: true,
      sawFlop: street > 0,
      sawTurn: street > 1,
      sawRiver: street > 2,
    } as HandFlags,
  };
}

/** The pot at the start of each street. */
function potsOf({ steps }: SpotPlay): StreetPots {
  // Takes the pot after the last step of any earlier street, so a street without actions of its
  // own still gets the right sum. For a street that the hand hasn't reached it is the pot as it
  // stands now.
  const potBefore = (street: string) =>
    steps.findLast(step => SPOT_STREETS.indexOf(step.street) < SPOT_STREETS.indexOf(street as BettingStreet))?.potBB ??
    0;
  // Step 1 is the big blind's post, so the preflop pot holds both blinds, and the ante if there is
  // one.
  return {
    preflop: steps[1]!.potBB,
    flop: potBefore('flop'),
    turn: potBefore('turn'),
    river: potBefore('river'),
    showdown: 0,
  };
}

/**
 * Two characters make a card: "AhKd" becomes "Ah" and "Kd". A missing or empty text gives
 * undefined.
 */
const holeCards = (cards: string | undefined): HoleCards | undefined =>
  cards ? { card1: cards.slice(0, 2), card2: cards.slice(2, 4) } : undefined;

/**
 * Every street under its own marker, the last one also where nobody has acted on it yet. Each row of the hand's story has its
 * action here, so that a table can keep step with them.
 */
function scriptOf(spot: DrillSpot, { steps }: SpotPlay): ActionScriptEntry[] {
  const lastStreet = SPOT_STREETS.indexOf(spotStreetOf(spot));
  return SPOT_STREETS.slice(0, lastStreet + 1).flatMap((street): ActionScriptEntry[] => [
    { isNewStreet: true, street },
    ...steps.flatMap((step, i): ActionScriptEntry[] => {
      // Steps of other streets are skipped here and not filtered out before, because `i` must stay
      // the index in the whole hand for the lookups below.
      if (step.street !== street) return [];
      const { place, type, isAllIn, amountBB, inFrontBB, stackBB, potBB } = step;
      // The player's own last step, maybe on an earlier street, tells what he had left. Only his
      // first step falls back to the starting stack.
      const before = steps.findLast((other, j) => j < i && other.place === place);
      const chips = before?.stackBB ?? startStackOf(spot);
      // A step holds the total of a raise, while the script wants what leaves the stack. Who has 2
      // in front and raises to 19 adds 17, which is the difference of his stacks. A bet has
      // nothing in front of it, so its total is already what it adds.
      const action = {
        type,
        ...(isAllIn && { allin: true }),
        amount: type === 'raise' ? chips - stackBB : amountBB,
        pot: steps[i - 1]?.potBB ?? 0,
        potAfter: potBB,
        chips,
        chipsAfter: stackBB,
        chipsInFront: inFrontBB,
      };
      return [{ action, playerIndex: place, street }];
    }),
  ]);
}

/** The same hand as the study reads it, up to the player's decision. */
export function spotRecordOf(spot: DrillSpot): HandRecord {
  const hand = drillSpotToReplayHand(spot);
  const isTournament = isTournamentSpot(spot);
  const gametype = isTournament ? 'tournament' : 'cashgame';
  // Only preflop spots of tournaments get this flag, whatever the stack.
  const isJamOrFold = isTournament && spotStreetOf(spot) === 'preflop';
  // The blinds stand in the posts alone, and a street begins with its first action.
  const script = hand.actionScript!.filter(entry => entry.isNewStreet || entry.action.type !== 'post');
  // When nobody has acted on the last street, its marker would stand at the end with no action
  // after it, so it is dropped. A preflop spot in which the first player is to decide ends with an
  // empty script.
  const actionScript = script.at(-1)?.isNewStreet ? script.slice(0, -1) : script;
  return { ...hand, header: { ...hand.header, gametype, isJamOrFold }, actionScript } as HandRecord;
}
