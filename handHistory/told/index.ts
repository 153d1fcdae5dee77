import { FULL_DECK, type Suit } from '../../poker/cards';
import type { BettingStreet, HandRecord, PositionLabel } from '../handRecord';
import { seatName } from '../positions';
import { type Stakes, speaksMoney, stackInBb } from './amounts';
import { type Assume, firstOf, startAssuming, type ToldAssumption, type ToldFixes } from './assumptions';
import { type DealtCards, dealCards } from './dealCards';
import { firstHand } from './firstHand';
import { blindsOf } from './game';
import { type PlayedTold, playTold } from './play';
import { splitFix, unclearFix } from './playersFix';
import { questionAboutPlay, questionAboutText, type ToldQuestion } from './questions';
import { readDescription } from './readDescription';
import { readWritten } from './readWritten';
import { type Seating, seatPlayers } from './seating';
import { straddleBb } from './straddle';
import type { ToldHand, ToldHolding, ToldStack, ToldTexture } from './toldHand';
import { bestHands, type ToldTable, writeTold } from './writeTold';

export type { ToldAssumption, ToldFixes } from './assumptions';

export type ToldStake = { type: 'cash' | 'mtt'; label: string };

export type ToldReading =
  | {
      status: 'hand';
      /** A hand history that the importer reads. */
      text: string;
      record: HandRecord;
      assumptions: ToldAssumption[];
      /** The text ends with this decision of the hero. */
      openStreet: BettingStreet | null;
    }
  | ToldQuestion
  | { status: 'no_hand'; suggestion: string }
  | { status: 'other_game'; message: string };

export const NO_FIXES: ToldFixes = { stacks: new Map(), cards: null, values: new Map() };

/** Turns a hand that is told in words into a hand history, and lists what the words left open. */
export function readToldHand(description: string, options: Options = {}): ToldReading {
  const { text, count } = firstHand(description);
  const reading = readMended(text, options);
  if (count === 1 || reading.status !== 'hand') return reading;
  return { ...reading, assumptions: [firstOf(count), ...reading.assumptions] };
}

function readMended(description: string, options: Options): ToldReading {
  const reading = readWhole(description, options);
  const { text, fix } = splitFix(description);
  const unmended = fix ? readWhole(text, options) : null;
  if (unmended?.status !== 'hand' || (reading.status === 'hand' && !isSame(reading, unmended))) return reading;
  return {
    ...unmended,
    assumptions: [unclearFix(fix!, 'Say who did what, and on which street.'), ...unmended.assumptions],
  };
}

type Options = { stake?: ToldStake | null; fixes?: ToldFixes };
type Hand = Extract<ToldReading, { status: 'hand' }>;

const isSame = (one: Hand, other: Hand) =>
  one.text === other.text && JSON.stringify(one.assumptions) === JSON.stringify(other.assumptions);

function readWhole(description: string, { stake = null, fixes = NO_FIXES }: Options): ToldReading {
  if (OTHER_GAME.test(description)) {
    return { status: 'other_game', message: "The service only knows no-limit hold'em, and this is another game." };
  }
  const told = readDescription(description);
  if (fixes.cards) told.cards.set('hero', holdingOf(fixes.cards));
  const hero = told.cards.get('hero');
  if (!hero && told.steps.length === 0 && Object.keys(told.streets).length === 0) {
    return { status: 'no_hand', suggestion: NO_HAND };
  }
  // The stake of a tournament says nothing about its blinds.
  const hasStake = stake?.type === 'cash' && !told.game.isTournament;
  const missing = questionAboutText(told, hasStake);
  if (missing || !hero) return missing!;

  const assume = startAssuming(fixes);
  const table = tableOf(told, stake, assume);
  const seating = seatPlayers(told, assume);
  const played = playWithStacks(told, seating, table, assume);
  const unclear = questionAboutPlay(told, seating, played);
  if (unclear) return unclear;
  const cards = dealTold(told, hero, seating, played, assume);
  const winner = played.openStreet ? [] : winnerOf(told, seating, played, cards, assume);
  const text = writeTold({ played, cards, hero: seating.hero, table, winner });
  return {
    status: 'hand',
    text,
    record: readWritten(text, { isOver: played.openStreet === null }),
    assumptions: assume.assumptions,
    openStreet: played.openStreet,
  };
}

const OTHER_GAME =
  /\b(?:plo\d?|omaha|stud|razz|badugi|short ?deck|6\+ hold|limit hold|draw poker|2-7)\b(?<!no.limit hold)/i;

const NO_HAND =
  'Tell which cards you held, where you sat, and what everybody did on each street. For example: "BTN opened 2.5x, I 3-bet from the BB with AKs to 11bb, he called. Flop K92 rainbow ..."';

const holdingOf = (cards: [string, string]): ToldHolding => {
  const [first, second] = cards.map(card => ({ rank: card[0]!, suit: card[1] as Suit }));
  return { cards: [first!, second!], isSuited: null };
};

/** What was said in the text counts more than what the player has set for all hands. */
function tableOf({ game }: ToldHand, stake: ToldStake | null, assume: Assume): ToldTable {
  const isTournament = game.isTournament ?? stake?.type === 'mtt';
  const fits = stake && (stake.type === 'mtt') === isTournament ? Number(/\d+/.exec(stake.label)?.[0]) : null;
  const hasAnte =
    game.hasAnte ?? (isTournament && assume.choice('ante', '1bb', ['1bb', 'none'], 'Ante', ANTE_REASON) === '1bb');
  const anteOf = (bb: number) => (hasAnte ? bb : 0);
  if (game.blinds) return { isTournament, ...game.blinds, ante: anteOf(game.blinds.bb), price: fits };
  if (isTournament) return { isTournament, sb: 50, bb: 100, ante: anteOf(100), price: fits };
  if (fits) return { isTournament, ...blindsOf(fits / 100), ante: 0, price: null };
  assume.fact('stakes', '$0.50/$1', 'Blinds', 'You named no stake. It only matters for amounts in money.');
  return { isTournament, ...blindsOf(1), ante: anteOf(1), price: null };
}

const ANTE_REASON = 'You named none, but nearly all tournaments have one.';

const USUAL_STACK_BB = { cash: 100, mtt: 40 };
/** With less, the cents of a small table come to nothing. */
const LEAST_STACK_BB = 0.5;
/** How deep a table is taken to be when the told bets need more. */
const DEEPER_BB = [100, 150, 200, 300, 500, 1000, 5000];

function playWithStacks(told: ToldHand, seating: Seating, table: ToldTable, assume: Assume): PlayedTold {
  const { stacks } = told.game;
  const { fixes } = assume;
  const stakes: Stakes = {
    sbBb: table.sb / table.bb,
    anteBb: table.ante / table.bb,
    straddleBb: straddleBb(told.game, table.bb, assume),
    bigBlind: table.bb,
    speaksMoney: speaksMoney(told, table.bb),
  };
  const usual = table.isTournament ? USUAL_STACK_BB.mtt : USUAL_STACK_BB.cash;
  const inBb = (stack: ToldStack) => stackInBb(stack, table.bb, usual);
  const atLeast = (bb: number | null) => bb && Math.max(bb, LEAST_STACK_BB);
  const own = new Map<PositionLabel, number>();
  for (const [player, stack] of Object.entries(stacks)) {
    if (player === 'all') continue;
    const position =
      player === 'hero' ? seating.hero : player === 'villain' ? seating.villain : seating.positionOf(player as 'BB');
    own.set(position, inBb(stack));
  }
  const toldBb =
    stacks.all !== undefined
      ? inBb(stacks.all)
      : (own.get(seating.hero) ?? (own.size > 0 ? Math.max(...own.values()) : null));
  const fixedBb = atLeast(Number(fixes.values.get('effStackBB')) || null);

  const stackOf = (position: PositionLabel) =>
    atLeast(fixes.stacks.get(seatName(position)) ?? own.get(position) ?? null);
  const play = (defaultStackBb: number, assumeHere: Assume) =>
    playTold({ told, seating, stakes, stackOf, defaultStackBb, assume: assumeHere });

  // The told bets must fit into the stacks, so a trial play first finds out how deep the table has to be.
  const trial = play(fixedBb ?? toldBb ?? usual, startAssuming(fixes));
  const isDeeper = trial.neededBb !== null && toldBb === null && !fixedBb;
  const depth = isDeeper ? (DEEPER_BB.find(bb => bb >= trial.neededBb!) ?? DEEPER_BB.at(-1)!) : usual;
  const allInBb = fixedBb ? null : trial.allInStackBb;
  if (toldBb === null && allInBb === null) {
    const reason = isDeeper ? 'Your bets would not fit into smaller stacks.' : "You didn't say how deep you were.";
    assume.number('effStackBB', depth, 'Effective stack', reason);
  }
  // Who can call an all-in of a told amount has as much when it is his turn.
  if (toldBb === null && allInBb !== null) own.set('BB', allInBb + stakes.anteBb);
  return play(fixedBb ?? toldBb ?? allInBb ?? depth, assume);
}

function dealTold(
  told: ToldHand,
  hero: ToldHolding,
  seating: Seating,
  { lastStreet }: PlayedTold,
  assume: Assume,
): DealtCards {
  const { cards, streets, hasFlushDraw } = told;
  const [first, second] = hero.cards;
  const isOpen = hero.isSuited === null && first.rank !== second.rank && (!first.suit || !second.suit);
  const isSuited = isOpen
    ? hasFlushDraw ||
      assume.choice(
        'heroSuits',
        'offsuit',
        ['offsuit', 'suited'],
        'Your cards',
        "You didn't say whether they were suited.",
      ) === 'suited'
    : hero.isSuited;
  const flop = streets.flop;
  const isTextureOpen =
    lastStreet !== 'preflop' && !flop?.texture && !(flop?.cards.length && flop.cards.every(({ suit }) => suit));
  const texture: ToldTexture =
    flop?.texture ??
    (hasFlushDraw || !isTextureOpen
      ? 'two-tone'
      : assume.choice(
          'flopSuits',
          'rainbow',
          ['rainbow', 'two-tone', 'monotone'],
          'Suits of the flop',
          'You named no suits.',
        ));
  const positionOf = (player: string) =>
    player === 'villain' ? seating.villain : seating.positionOf(player as Parameters<Seating['positionOf']>[0]);
  const dealt = dealCards({
    hero: { ...hero, isSuited },
    others: [...cards].flatMap(([player, holding]) =>
      player === 'hero' || positionOf(player) === seating.hero ? [] : [[positionOf(player), holding] as const],
    ) as [string, ToldHolding][],
    streets,
    boardSize: { preflop: 0, flop: 3, turn: 4, river: 5 }[lastStreet],
    texture,
    hasFlushDraw,
  });
  for (const street of dealt.open.ranks) {
    const place = { preflop: 0, flop: 0, turn: 3, river: 4 }[street];
    const shown = street === 'flop' ? dealt.board.slice(0, 3).join(' ') : dealt.board[place]!;
    assume.fact(`${street}Cards`, shown, `The ${street}: ${shown}`, "You didn't say what came, so it is a blank.");
  }
  return dealt;
}

function winnerOf(
  told: ToldHand,
  seating: Seating,
  { seats }: PlayedTold,
  { hero, shown, board }: DealtCards,
  assume: Assume,
): string[] {
  const live = seats.filter(({ hasFolded }) => !hasFolded).map(({ position }) => position);
  if (live.length === 1) return live;
  const others = live.filter(position => position !== seating.hero);
  const isHeroIn = others.length < live.length;
  if (told.winner) {
    const winners =
      told.winner === 'both' ? live : told.winner === 'hero' && isHeroIn ? [seating.hero] : others.slice(0, 1);
    return winners;
  }
  const known = live.flatMap((position): [string, string[]][] => {
    const cards = position === seating.hero ? hero : shown.get(position);
    return cards ? [[position, [...cards]]] : [];
  });
  const best = board.length >= 3 && known.length === live.length ? bestHands(known, board) : null;
  if (best && board.length === 5) return best;
  const leader = best?.length === 1 ? (best[0] === seating.hero ? 'won' : 'lost') : 'split';
  const reason = best
    ? "You didn't tell the rest of the board, so the best hand so far wins."
    : "You didn't say who won, so the pot is divided.";
  const result = assume.choice('result', leader, ['split', 'won', 'lost'], 'The showdown', reason);
  return result === 'split' ? live : result === 'won' && isHeroIn ? [seating.hero] : others.slice(0, 1);
}

export const isCard = (card: unknown): card is string => typeof card === 'string' && FULL_DECK.includes(card);
