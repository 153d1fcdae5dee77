/*
 * Takes a description through reading, seating, playing and dealing, and writes the result as a
 * hand history. Each stage may end it early with a question or a refusal, so later stages can rely
 * on what the earlier ones settled. One Assume object passes through the stages and gathers what
 * had to be guessed. The whole chain may run twice for one description, with and without its
 * correction, and the play within it always runs twice, first to find how deep the stacks must be.
 */
import { FULL_DECK } from '../../poker/cards';
import type { BettingStreet, HandRecord, PositionLabel } from '../handRecord';
import { seatName } from '../positions';
import { type Stakes, speaksMoney, stackInBb } from './amounts';
import { type Assume, firstOf, NO_FIXES, startAssuming, type ToldAssumption, type ToldFixes } from './assumptions';
import { dealTold, holdingOf, winnerOf } from './dealTold';
import { firstHand } from './firstHand';
import { NO_HAND } from './notToRead';
import { type PlayedTold, playTold } from './play';
import { splitFix, unclearFix } from './playersFix';
import { questionAboutPlay, questionAboutText, type ToldQuestion } from './questions';
import { readDescription } from './readDescription';
import { readWritten } from './readWritten';
import { type Seating, seatPlayers } from './seating';
import { straddleBb } from './straddle';
import type { ToldHand, ToldHolding, ToldStack } from './toldHand';
import { type ToldStake, tableOf } from './toldTable';
import { type ToldTable, writeTold } from './writeTold';

export type ToldReading =
  | {
      status: 'hand';
      /** A hand history that the importer reads. */
      text: string;
      /**
       * Read back from the text above, so the two describe the same hand.
       */
      record: HandRecord;
      assumptions: ToldAssumption[];
      /** The text ends with this decision of the hero. */
      openStreet: BettingStreet | null;
      /** False where the text may mean something else. Then the player is shown how it was read. */
      isSure: boolean;
    }
  | ToldQuestion
  | { status: 'no_hand'; suggestion: string }
  | { status: 'other_game'; message: string };

/** Turns a hand that is told in words into a hand history, and lists what the words left open. */
export function readByRules(description: string, options: Options = {}): ToldReading {
  const { text, count } = firstHand(description);
  const reading = readMended(text, options);
  // A question or refusal carries no assumptions, so the note about further hands is added only to
  // a finished hand.
  if (count === 1 || reading.status !== 'hand') return reading;
  return { ...reading, assumptions: [firstOf(count), ...reading.assumptions] };
}

function readMended(description: string, options: Options): ToldReading {
  const reading = readWhole(description, options);
  const { text, fix } = splitFix(description);
  const unmended = fix ? readWhole(text, options) : null;
  // The correction stands if the text without it gives no hand, or if both give hands that differ.
  // If it changed nothing, or spoiled a hand that reads well without it, the plain reading is
  // returned with a note that the correction was unclear.
  if (unmended?.status !== 'hand' || (reading.status === 'hand' && !isSame(reading, unmended))) return reading;
  return {
    ...unmended,
    assumptions: [unclearFix(fix!, 'Say who did what, and on which street.'), ...unmended.assumptions],
  };
}

type Options = { stake?: ToldStake | null; fixes?: ToldFixes };
type Hand = Extract<ToldReading, { status: 'hand' }>;

/**
 * The assumptions are compared too, since a correction may leave the text alike and still settle
 * something that was guessed before.
 */
const isSame = (one: Hand, other: Hand) =>
  one.text === other.text && JSON.stringify(one.assumptions) === JSON.stringify(other.assumptions);

function readWhole(description: string, { stake = null, fixes = NO_FIXES }: Options): ToldReading {
  if (OTHER_GAME.test(description)) {
    return { status: 'other_game', message: "The service only knows no-limit hold'em, and this is another game." };
  }
  const told = readDescription(description);
  // Fixed cards replace the told ones before anything looks at them, so they also answer a
  // question about missing cards.
  if (fixes.cards) told.cards.set('hero', holdingOf(fixes.cards));
  const hero = told.cards.get('hero');
  // Cards, a deed or a street is enough to count as a hand; with none of them there is nothing to
  // ask about.
  if (!hero && told.steps.length === 0 && Object.keys(told.streets).length === 0) {
    return { status: 'no_hand', suggestion: NO_HAND };
  }
  // The stake of a tournament says nothing about its blinds.
  const hasStake = stake?.type === 'cash' && !told.game.isTournament;
  const missing = questionAboutText(told, hasStake);
  if (missing || !hero) return missing!;

  // The stages share this object, and its list is taken only after the last of them has run.
  const assume = startAssuming(fixes);
  const table = tableOf(told.game, stake, assume);
  const seating = seatPlayers(told, assume);
  const played = playWithStacks(told, seating, table, assume);
  // Some gaps show only once the hand has been played, so this question can't be asked together
  // with the one about the text.
  const unclear = questionAboutPlay(told, seating, played);
  if (unclear) return unclear;
  const { streets, hasFlushDraw } = told;
  const others = shownHoldings(told, seating);
  const cards = dealTold({ hero, others, streets, hasFlushDraw, lastStreet: played.lastStreet }, assume);
  const live = played.seats.filter(({ hasFolded }) => !hasFolded).map(({ position }) => position);
  // A hand that stops at a decision of the hero has no winner yet.
  const winner = played.openStreet ? [] : winnerOf({ live, hero: seating.hero, winner: told.winner }, cards, assume);
  const text = writeTold({ played, cards, hero: seating.hero, table, winner });
  return {
    status: 'hand',
    text,
    record: readWritten(text, { isOver: played.openStreet === null }),
    assumptions: assume.assumptions,
    openStreet: played.openStreet,
    isSure: true,
  };
}

/**
 * The lookbehind lets "no-limit hold'em" and "no limit hold'em" pass, though both contain "limit
 * hold".
 */
const OTHER_GAME =
  /\b(?:plo\d?|omaha|stud|razz|badugi|short ?deck|6\+ hold|limit hold|draw poker|2-7)\b(?<!no.limit hold)/i;

const USUAL_STACK_BB = { cash: 100, mtt: 40 };
/** With less, the cents of a small table come to nothing. */
const LEAST_STACK_BB = 0.5;
/** How deep a table is taken to be when the told bets need more. */
const DEEPER_BB = [100, 150, 200, 300, 500, 1000, 5000];

function playWithStacks(told: ToldHand, seating: Seating, table: ToldTable, assume: Assume): PlayedTold {
  const { stacks } = told.game;
  const { fixes } = assume;
  // Everything but bigBlind and speaksMoney is in big blinds: blinds of 1 and 2 give an sbBb of
  // 0.5.
  const stakes: Stakes = {
    sbBb: table.sb / table.bb,
    anteBb: table.ante / table.bb,
    straddleBb: straddleBb(told.game, table.bb, assume),
    bigBlind: table.bb,
    speaksMoney: speaksMoney(told, table.bb),
  };
  const usual = table.isTournament ? USUAL_STACK_BB.mtt : USUAL_STACK_BB.cash;
  const inBb = (stack: ToldStack) => stackInBb(stack, table.bb, usual);
  // Null stays null and means that nothing is known, while a stack of 0.2 is raised to 0.5.
  const atLeast = (bb: number | null) => bb && Math.max(bb, LEAST_STACK_BB);
  const own = new Map<PositionLabel, number>();
  for (const [player, stack] of Object.entries(stacks)) {
    // A stack told for all belongs to no position. It serves below as the default depth.
    if (player === 'all') continue;
    const position =
      player === 'hero' ? seating.hero : player === 'villain' ? seating.villain : seating.positionOf(player as 'BB');
    own.set(position, inBb(stack));
  }
  // The default depth is the stack told for all, else the hero's, else the largest told one. Null
  // means that no stack was told, and then own is empty.
  const toldBb =
    stacks.all !== undefined
      ? inBb(stacks.all)
      : (own.get(seating.hero) ?? (own.size > 0 ? Math.max(...own.values()) : null));
  // A missing fix gives NaN, which becomes null here like a zero.
  const fixedBb = atLeast(Number(fixes.values.get('effStackBB')) || null);

  // A fix for the seat goes before the told stack. The map is read at each call, so the stack set
  // for the big blind after the trial counts in the final play.
  const stackOf = (position: PositionLabel) =>
    atLeast(fixes.stacks.get(seatName(position)) ?? own.get(position) ?? null);
  // The trial gets an Assume of its own, so what it assumes doesn't show up twice in the reading.
  const play = (defaultStackBb: number, assumeHere: Assume) =>
    playTold({ told, seating, stakes, stackOf, defaultStackBb, assume: assumeHere });

  // The told bets must fit into the stacks, so a trial play first finds out how deep the table has to be.
  const trial = play(fixedBb ?? toldBb ?? usual, startAssuming(fixes));
  // Only an untold depth may grow. Told or fixed stacks stay as they are, even if the bets need
  // more.
  const isDeeper = trial.neededBb !== null && toldBb === null && !fixedBb;
  // Bets that need 120 big blinds give a depth of 150. Beyond the last step, the depth stays at
  // 5000.
  const depth = isDeeper ? (DEEPER_BB.find(bb => bb >= trial.neededBb!) ?? DEEPER_BB.at(-1)!) : usual;
  const allInBb = fixedBb ? null : trial.allInStackBb;
  // A told all-in already sets the depth, so only without one is the depth listed as an
  // assumption.
  if (toldBb === null && allInBb === null) {
    const reason = isDeeper ? 'Your bets would not fit into smaller stacks.' : "You didn't say how deep you were.";
    assume.number('effStackBB', depth, 'Effective stack', reason);
  }
  // Who can call an all-in of a told amount has as much when it is his turn.
  if (toldBb === null && allInBb !== null) own.set('BB', allInBb + stakes.anteBb);
  // What the player fixed goes first, then what he told, then the all-in, and last the guessed
  // depth.
  return play(fixedBb ?? toldBb ?? allInBb ?? depth, assume);
}

/**
 * A holding told for the hero's own position is dropped, because his cards are dealt separately
 * and a position can hold only one hand.
 */
function shownHoldings({ cards }: ToldHand, { hero, villain, positionOf }: Seating): [PositionLabel, ToldHolding][] {
  return [...cards].flatMap(([player, holding]) => {
    if (player === 'hero') return [];
    const position = player === 'villain' ? villain : positionOf(player);
    return position === hero ? [] : [[position, holding]];
  });
}

/**
 * Takes values of any type. The spelling must match the deck exactly, including upper and lower
 * case.
 */
export const isCard = (card: unknown): card is string => typeof card === 'string' && FULL_DECK.includes(card);
