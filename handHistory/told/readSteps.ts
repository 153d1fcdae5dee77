import type { BettingStreet } from '../handRecord';
import { inOrder } from './tokenOrder';
import { type Token, tokensOf } from './tokens';
import type { ToldAction, ToldHand, ToldPlayer, ToldSeat, ToldSize, ToldStep } from './toldHand';
import { VILLAIN } from './wordRules';

export const STREETS: readonly BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];
const indexOf = (street: BettingStreet) => STREETS.indexOf(street);

type Steps = Pick<ToldHand, 'steps' | 'streets' | 'namesStreet' | 'unnamed' | 'cards' | 'seats' | 'winner'>;

/** Goes through a description word by word and notes who does what, on which street. */
export function readSteps(text: string): Steps {
  const reading = startReading(inOrder(tokensOf(text)));
  for (reading.at = 0; reading.at < reading.tokens.length; reading.at++) {
    const token = reading.tokens[reading.at]!;
    (READERS[token.kind] as ((reading: Reading, token: Token) => void) | undefined)?.(reading, token);
  }
  const { streets, namesStreet, unnamed, winner, heading } = reading;
  const { steps, cards, seats } = withHero(reading);
  // "CO vs BB, 3-bet pot": the player names himself first, unless the text then tells what that seat does.
  const isOther = (seat: ToldSeat) => seat === seats.villain || steps.some(({ player }) => player === seat);
  const hero = seats.hero ?? heading.find(seat => !isOther(seat));
  const villain = seats.villain ?? heading.find(seat => seat !== hero);
  const known = { ...(hero && { hero }), ...(villain && { villain }) };
  // "UTG raises. Call, call. I ..."
  const isCaller = ({ player, action, street }: ToldStep) =>
    player === null && action === 'call' && street === 'preflop';
  const callers = steps.filter(isCaller);
  const others = callers.length > 1 ? steps.filter(step => !isCaller(step)) : steps;
  if (callers.length > 1) unnamed.callers += callers.length;
  // "Fold, fold, raise, I'm on the BTN": what stands behind a fold is another's.
  const isNobodys = (step?: ToldStep) => step?.player === null && step.street === 'preflop';
  for (const [at, step] of others.entries()) {
    const before = others[at - 1];
    if (isNobodys(step) && isNobodys(before) && before!.action === 'fold' && step.action !== 'fold')
      step.player = 'villain';
  }
  // "He 3-bets my CO open"
  const own = others.map(step => (hero && step.player === hero ? { ...step, player: 'hero' as const } : step));
  return { steps: own, streets, namesStreet, unnamed, cards, winner, seats: known };
}

/** "UTG opens, CO 3-bets with AQs": the one whose cards are told tells the hand, unless he also says "I". */
function withHero({ steps, cards, seats }: Reading): Pick<Steps, 'steps' | 'cards' | 'seats'> {
  const [[player, holding] = []] = cards;
  // "BB calls with KK. I was the BB."
  const own = seats.hero && cards.get(seats.hero);
  if (own && !cards.has('hero')) return { steps, cards: new Map([['hero', own], ...cards]), seats };
  const isTold = seats.hero || steps.some(step => step.player === 'hero');
  if (cards.size !== 1 || !player || !holding || player === 'hero' || player === 'villain' || isTold) {
    return { steps, cards, seats };
  }
  return {
    steps: steps.map(step => (step.player === player ? { ...step, player: 'hero' } : step)),
    cards: new Map([['hero', holding]]),
    seats: { ...seats, hero: player },
  };
}

type Reading = Steps & {
  tokens: Token[];
  at: number;
  street: BettingStreet;
  subject: ToldPlayer | 'both' | null;
  /** Whose turn it is behind the next comma, as in "it folds to the BTN, raise". */
  next: ToldPlayer | null;
  /** A nickname whose seat is still to be told, and the seats of the others. */
  nickname: string | null;
  nicknames: Map<string, ToldSeat>;
  /** The seats of others, whoever was named last at the end. */
  named: ToldSeat[];
  /** The seats in "CO vs BB". */
  heading: ToldSeat[];
  /** The steps since the last comma. */
  clause: ToldStep[];
  /** What is told next came before this. */
  earlierThan: ToldStep | null;
  /** Waits for the action behind it, as in "a half pot bet". */
  size: ToldSize | null;
  isDoing: boolean;
  isSuffering: boolean;
};

const startReading = (tokens: Token[]): Reading => ({
  tokens,
  at: 0,
  street: 'preflop',
  subject: null,
  next: null,
  nickname: null,
  nicknames: new Map(),
  named: [],
  heading: [],
  clause: [],
  earlierThan: null,
  size: null,
  isDoing: false,
  isSuffering: false,
  steps: [],
  streets: {},
  namesStreet: false,
  unnamed: { callers: 0, limpers: 0 },
  cards: new Map(),
  seats: {},
  winner: null,
});

type Of<Kind extends Token['kind']> = Extract<Token, { kind: Kind }>;
const READERS: { [Kind in Token['kind']]?: (reading: Reading, token: Of<Kind>) => void } = {
  stop(reading, { isWeak, isBackwards = false }) {
    // "He 3-bets after I open"
    reading.earlierThan = isBackwards ? (reading.clause.at(-1) ?? null) : null;
    if (!isWeak) {
      reading.subject = reading.next;
      reading.next = null;
    }
    reading.nickname = null;
    Object.assign(reading, { clause: [], size: null, isDoing: false, isSuffering: false });
  },

  street(reading, { street, told, isAhead }) {
    const isNamedAfter = told.cards.length === 0 && !isAhead && reading.clause.length > 0;
    // "He bets the turn"
    if (isNamedAfter) for (const step of reading.clause) step.street = later(step.street, street);
    reading.street = later(reading.street, street);
    reading.namesStreet = true;
    if (street !== 'preflop' && (told.cards.length > 0 || !reading.streets[street])) reading.streets[street] = told;
  },

  board(reading, { told }) {
    told.forEach((street, i) => {
      reading.streets[STREETS[i + 1]!] = street;
    });
    // "He bets half pot on K72"
    const isBehind = reading.tokens[reading.at - 1]?.kind === 'place';
    if (isBehind) for (const step of reading.clause) step.street = later(step.street, 'flop');
    // "Board K92 7 4. I opened ...": the whole of it stands before the play.
    if (told.length === 1 || reading.steps.length > 0) reading.street = later(reading.street, 'flop');
    reading.namesStreet = true;
  },

  /** "Two callers". Of several after the flop, the text goes on to speak. */
  crowd(reading, { action: told, count }) {
    if (reading.street !== 'preflop') {
      // "UTG bets, one caller" is somebody else, "one caller on the button" is told by his seat.
      const isOther = reading.clause.length === 0 && ['hero', null].includes(reading.steps.at(-1)?.player ?? null);
      const isPlaced = reading.tokens[reading.at + 1]?.kind === 'place';
      if (count === 1) addStep(reading, isPlaced ? 'villain' : isOther ? lastOther(reading) : null, CALL);
      return;
    }
    const action = reading.steps.some(({ action }) => action === 'raise' || action === 'jam') ? told : 'limp';
    // "I isolated a limper, he called": he had limped before.
    if (action === 'limp') reading.steps.unshift(makeStep({ ...reading, size: null }, 'villain', LIMP, false));
    reading.unnamed[action === 'limp' ? 'limpers' : 'callers'] += count;
  },

  player(reading, { player, name, did }) {
    const { tokens, at, nicknames } = reading;
    if (name && !nicknames.has(name)) {
      // "The BTN (fish) calls", "the BTN, who is a fish, calls"
      const before = tokens.slice(0, at).findLast(({ kind }) => kind !== 'owner');
      const isTold = before?.kind === 'seat' || before?.kind === 'who';
      if (isTold && isSeat(reading.subject)) return void nicknames.set(name, reading.subject);
      reading.nickname = name;
    }
    reading.next = null;
    const unknown = name && name !== VILLAIN ? 'villain' : lastOther(reading);
    const doer = did && reading.steps.find(step => step.action === did && step.player !== 'hero')?.player;
    reading.subject = player === 'villain' ? (doer ?? nicknames.get(name ?? '') ?? unknown) : player;
  },

  ahead({ steps }) {
    for (const step of steps) Object.assign(step, { player: step.player ?? 'villain', isMentioned: false });
  },

  who(reading) {
    const person = reading.tokens.slice(0, reading.at).findLast(({ kind }) => kind === 'seat' || kind === 'player');
    if (person?.kind !== 'seat') return;
    reading.subject = person.seat === reading.seats.hero ? 'hero' : person.seat;
    reading.next = reading.subject;
  },

  foldsTo(reading, { isEverybody }) {
    const { tokens, subject, clause } = reading;
    const seatAt = tokens.findIndex(({ kind }, at) => at > reading.at && kind === 'seat');
    const { seat, isOwner } = tokens[seatAt] as Of<'seat'>;
    // "I fold to the BTN", "he folds to the BTN's raise"
    const isHis = !isEverybody && subject && subject !== 'both' && clause.length === 0;
    if (isHis || isOwner) return READERS.action!(reading, { kind: 'action', action: 'fold', isAllIn: false });
    const [next, afterNext] = tokens.slice(seatAt + 1, seatAt + 4).filter(({ kind }) => kind !== 'stop');
    const isHero = next?.kind === 'player' && next.player === 'hero' && ACTS.includes((afterNext ?? STOP).kind);
    if (isHero) reading.seats.hero ??= seat;
    else nameOther(reading, seat);
    reading.subject = seat === reading.seats.hero ? 'hero' : seat;
    reading.next = reading.subject;
    reading.isDoing = true;
    reading.at = seatAt;
  },

  seat(reading, { seat, isOwner }) {
    const { tokens, at } = reading;
    const before = tokens[at - 1];
    const [next, afterNext] = tokens.slice(at + 1);
    reading.next = null;
    // "I call UTG's raise with 55"
    if (isOwner) return nameOther(reading, seat);
    if (next?.kind === 'who' || (next?.kind === 'stop' && afterNext?.kind === 'who')) return nameOther(reading, seat);
    if (
      next?.kind === 'versus' &&
      afterNext?.kind === 'seat' &&
      reading.steps.every(({ isMentioned }) => isMentioned)
    ) {
      reading.heading = [seat, afterNext.seat];
      reading.at += 2;
      return;
    }
    // "CO, raised to 3", "AQo BTN.", "CO with AJ: I raise", "BB hero raises"
    const isBehindCards = before?.kind === 'holding' && reading.cards.has('hero') && reading.subject === null;
    const isFirst =
      isBehindCards || (['stop', 'holding'].includes((before ?? STOP).kind) && reading.steps.length === 0);
    const goesOn = next?.kind === 'stop' && next.isWeak && ACTS.includes((afterNext ?? STOP).kind);
    const ends =
      next?.kind === 'holding' ? !ACTS.includes((afterNext ?? STOP).kind) : (next ?? STOP).kind === 'stop' && !goesOn;
    const isHeros = next?.kind === 'player' && next.player === 'hero' && (before ?? STOP).kind === 'stop';
    if (!reading.seats.hero && (isHeros || (isFirst && ends))) {
      reading.seats.hero = seat;
      return;
    }
    // "AA utg raise 3x. BB 3-bets": unless he goes on with "I call", the cards are those of the seat.
    const isOpening =
      before?.kind === 'holding' &&
      tokens.slice(0, at - 1).every(({ kind }) => kind === 'stop') &&
      reading.steps.length === 0;
    const follows = tokens.slice(at + 1).find(({ kind }) => kind === 'player' || kind === 'seat');
    if (isOpening && !(follows?.kind === 'player' && follows.player === 'hero')) {
      reading.seats.hero = seat;
      reading.subject = 'hero';
      return;
    }
    const beforeThat = tokens.slice(0, at).findLast(({ kind }) => kind !== 'the' && kind !== 'size');
    if (beforeThat?.kind === 'versus' || beforeThat?.kind === 'by') return nameOther(reading, seat);
    // "I call a BTN jam", "I 3-bet his CO open"
    if (beforeThat?.kind === 'owner' && beforeThat.player !== 'hero') {
      // "I 3-bet over a CO 3x"
      if (next?.kind === 'size' && afterNext?.kind !== 'action') addMentioned(reading, seat, { ...RAISE, level: 1 });
      return nameOther(reading, seat);
    }
    // "He 3-bet my BTN open"
    if (beforeThat?.kind === 'owner' && beforeThat.player === 'hero') {
      reading.seats.hero = seat;
      return;
    }
    // "UTG jams for 4bb, BTN for 8bb"
    const last = reading.steps.at(-1);
    const isSameDeed = (before ?? STOP).kind === 'stop' && next?.kind === 'size' && (afterNext ?? STOP).kind === 'stop';
    if (isSameDeed && last && !PASSIVE.includes(last.action)) {
      reading.subject = seat;
      const isLimp = last.action === 'limp'; // "UTG limps, BTN 15"
      return addStep(reading, seat, isLimp ? RAISE : { action: last.action, isAllIn: last.isAllIn });
    }
    const isPlace = beforeThat?.kind === 'place' || beforeThat?.kind === 'player';
    const isNicknamed = next?.kind === 'player' && next.name && !isPlace;
    if (isPlace || !(isNicknamed || actsNext(reading))) return placeSomebody(reading, seat, isPlace);
    reading.subject = seat;
    nameOther(reading, seat);
  },

  does(reading) {
    reading.isDoing = true;
  },
  suffers(reading) {
    reading.isSuffering = true;
  },

  action(reading, { action, isAllIn, isFromCheck = false, size, level }) {
    reading.next = null;
    // "Raised by UTG"
    if (reading.tokens[reading.at + 1]?.kind === 'by') reading.isSuffering = true;
    reading.size ??= size ?? null;
    const sizes = reading.tokens.slice(0, reading.at).findLastIndex(({ kind }) => kind !== 'size');
    // "raises 60bb all in" has a size in between, "raised the 60bb bet" an article.
    const before = reading.tokens[action === 'jam' ? sizes : reading.at - 1];
    const last = reading.clause.at(-1);
    // "3-bet shove", "calls all-in", "open raise"
    if (before?.kind === 'action' && last && !isFromCheck && isOneAct(last.action, action)) {
      last.isAllIn ||= isAllIn && last.action !== 'call';
      return;
    }
    if (action === 'check' && isFromCheck) return addStep(reading, 'both', CHECK);
    const deed: Deed = { action, isAllIn, ...(level !== undefined && { level }) };
    const owner = ownerOf(reading, action);
    if (owner !== undefined) return addMentioned(reading, owner, deed);
    if (isFromCheck) addStep(reading, reading.subject, CHECK, true);
    // "He bets 4, call": nobody answers his own bet.
    const isAnswer = PASSIVE.includes(action) && last && !last.isMentioned && !PASSIVE.includes(last.action);
    const isOther = isAnswer && last.player === reading.subject && action !== 'check';
    addStep(reading, isOther ? otherThan(reading, last.player) : reading.subject, deed);
  },

  checkDown(reading) {
    const isOver = reading.steps.some(({ street }) => street === reading.street);
    for (const street of STREETS.slice(indexOf(reading.street) + (isOver ? 1 : 0))) {
      reading.street = street;
      addStep(reading, 'both', CHECK);
    }
  },

  size(reading, { size }) {
    // "My 3x BTN open"
    const isOwned = reading.tokens[reading.at - 1]?.kind === 'owner';
    const next = reading.tokens
      .slice(reading.at + 1)
      .find(({ kind }) => kind !== 'size' && !(isOwned && kind === 'seat'));
    const isOpen = ({ size }: ToldStep) => size === null || (size.of === 'pot' && size.isVague);
    const open = reading.clause.filter(step => isOpen(step) && !['fold', 'check'].includes(step.action));
    // "bet 8 raise 24 call": what stands behind a bet is its size.
    const isBehind = reading.tokens[reading.at - 1]?.kind === 'action';
    const isNext = next?.kind === 'action' && !isBehind && !PASSIVE.includes(next.action);
    if (isNext) reading.size = size;
    else {
      const raised = open.findLast(({ action, isMentioned }) => !isMentioned && action !== 'call') ?? open.at(-1);
      // "I open KJs from the CO, 2.5bb."
      const last = reading.steps.at(-1);
      const isAlone = reading.tokens[reading.at - 1]?.kind === 'stop' && (next ?? STOP).kind === 'stop';
      const isBehindRaise = isAlone && last?.street === reading.street && last.action === 'raise' && isOpen(last);
      const sized = raised ?? (isBehindRaise ? last : null);
      if (sized) sized.size = size;
    }
  },

  holding(reading, { holding }) {
    const before = reading.tokens[reading.at - 1];
    const isHis = before?.kind === 'versus' || (before?.kind === 'owner' && before.player === 'villain');
    const subject = reading.subject === 'both' || reading.subject === null ? 'hero' : reading.subject;
    const isOwnPlay = reading.clause.at(-1)?.isMentioned && reading.clause.at(-1)?.player === 'hero';
    const holder = isOwnPlay
      ? 'hero'
      : isHis
        ? lastOther(reading)
        : before?.kind === 'owner' && before.player === 'hero'
          ? 'hero'
          : subject;
    // What is said first about a player counts: the rest are hands that he thinks of.
    if (!reading.cards.has(holder)) reading.cards.set(holder, holding);
  },

  won(reading, { isWon }) {
    if (reading.steps.length === 0) return;
    const isHero = reading.subject === 'hero' || reading.subject === null;
    reading.winner = isWon === null ? 'both' : isHero === isWon ? 'hero' : 'villain';
  },
};

const STOP = { kind: 'stop' };
/** The tokens that say, behind a player, that he does something. */
const ACTS = ['action', 'size', 'does', 'suffers', 'checkDown', 'won'];
type Deed = Pick<ToldStep, 'action' | 'isAllIn' | 'level'>;
const LIMP: Deed = { action: 'limp', isAllIn: false };
const CALL: Deed = { action: 'call', isAllIn: false };
const RAISE: Deed = { action: 'raise', isAllIn: false };
const CHECK: Deed = { action: 'check', isAllIn: false };
/** What follows a bet, and has no size of its own. */
const PASSIVE: ToldAction[] = ['call', 'fold', 'check'];

const later = (a: BettingStreet, b: BettingStreet) => (indexOf(b) > indexOf(a) ? b : a);

/** "3-bet jam" is one thing, and so are "calls all in" and "opens with a raise". */
const isOneAct = (first: ToldAction, second: ToldAction) =>
  second === 'jam'
    ? first !== 'fold' && first !== 'check'
    : first === second || (first === 'raise' && second === 'bet');

/** Whom "he" means: the last one who was named and still plays. */
const lastOther = ({ named, seats, steps }: Reading): ToldPlayer =>
  named.findLast(
    seat => seat !== seats.hero && !steps.some(({ player, action }) => player === seat && action === 'fold'),
  ) ?? 'villain';

const isSeat = (player: Reading['subject']): player is ToldSeat =>
  player !== null && !['hero', 'villain', 'both'].includes(player);

const nameOther = (reading: Reading, seat: ToldSeat) => void reading.named.push(seat);

/** Whether an action follows that the seat just named may do. */
function actsNext({ tokens, at }: Reading): boolean {
  const next = tokens.slice(at + 1).find(({ kind }) => !['size', 'does', 'suffers', 'holding'].includes(kind));
  return next?.kind === 'action' || next?.kind === 'checkDown' || next?.kind === 'won';
}

/** "I raised from the CO", "Hero BTN" */
function placeSomebody(reading: Reading, seat: ToldSeat, isPlace: boolean) {
  const mentioned = reading.clause.findLast(({ isMentioned }) => isMentioned);
  const { subject, seats } = reading;
  // "I call a raise from the CO", "facing a 3-bet from the BB": the raiser sits there. Who calls from a blind sits there himself.
  const isBlind = seat === 'SB' || seat === 'BB';
  const isOwnBlind = isBlind && !reading.seats.hero && reading.clause.some(({ isMentioned }) => !isMentioned);
  // "I call a raise with QJs on the BTN"
  const placeAt = reading.tokens.slice(0, reading.at).findLastIndex(({ kind }) => kind === 'place');
  const place = reading.tokens[placeAt];
  const isBehindCards = place?.kind === 'place' && !place.isFrom && reading.tokens[placeAt - 1]?.kind === 'holding';
  if (mentioned?.player === 'villain' && !isOwnBlind && !(isPlace && isBehindCards)) {
    mentioned.player = seat;
    return nameOther(reading, seat);
  }
  // "AKo in the SB. Raise from MP, call from the BTN."
  const last = reading.clause.at(-1);
  const isElsewhere = seats.hero ? seats.hero !== seat : placesHeroLater(reading);
  if (isPlace && subject === null && last?.player === null && isElsewhere) {
    last.player = seat;
    return nameOther(reading, seat);
  }
  const isHero = subject === 'hero' || subject === null || subject === 'both';
  // "Opened 65s UTG+2"
  const isOwnPlay = subject === null && reading.clause.at(-1)?.player === null;
  if (isHero && !seats.hero && (isPlace || subject === 'hero' || isOwnPlay)) seats.hero = seat;
  else if (subject === 'villain') {
    // "The fish on the BTN calls"
    if (reading.nickname) reading.nicknames.set(reading.nickname, seat);
    if (!reading.nickname || reading.nickname === VILLAIN) seats.villain = seat;
    nameOther(reading, seat);
    reading.subject = seat;
    for (const step of reading.clause) if (step.player === 'villain') step.player = seat;
  } else if (seat !== seats.hero) nameOther(reading, seat);
}

/** "Raise from UTG, I have AA in the BB": he goes on to say where he sits. */
function placesHeroLater({ tokens, at }: Reading): boolean {
  const later = tokens.slice(at + 1);
  const behind = later.slice(later.findIndex(token => token.kind === 'player' && token.player === 'hero') + 1);
  const next = behind.find(({ kind }) => !['holding', 'place', 'the'].includes(kind));
  return behind.length < later.length && next?.kind === 'seat';
}

/** Whose action is only named. Undefined when it is done by the subject, null when the text doesn't say whose it is. */
function ownerOf(reading: Reading, action: ToldAction): ToldPlayer | null | undefined {
  const { tokens, at, subject, clause, isDoing } = reading;
  if (isDoing || reading.isSuffering) return undefined;
  let place = at - 1;
  while (tokens[place]?.kind === 'size') place--;
  const token = tokens[place];
  if (token?.kind === 'owner') return token.player === 'villain' ? lastOther(reading) : token.player;
  if (token?.kind === 'the') return null;
  if (token?.kind === 'seat') {
    const before = tokens.slice(0, place).findLast(({ kind }) => kind !== 'the' && kind !== 'size');
    const isNamed = token.isOwner || ['versus', 'owner', 'foldsTo'].includes(before?.kind ?? '');
    if (!isNamed) return undefined;
    return token.seat === reading.seats.hero ? 'hero' : token.seat;
  }
  // "I called a bet" without the article.
  const last = clause.at(-1);
  const isSame = last && last.player === subject && !last.isMentioned;
  const isAnswered = !PASSIVE.includes(action) && ['call', 'fold', 'raise'].includes(last?.action ?? '');
  return isSame && place < at - 1 && isAnswered ? null : undefined;
}

/** In "I called his bet", the bet is only mentioned, but comes before the call. */
function addMentioned(reading: Reading, owner: ToldPlayer | null, deed: Deed) {
  const player = owner ?? otherThan(reading, reading.subject);
  const step = makeStep(reading, player, deed, true);
  const answer = reading.clause.findLast(one => one.player !== player && !one.isMentioned && one.action !== 'check');
  // "He bets the flop after I called his open"
  if (deed.level === 1) for (const one of [step, answer]) if (one) one.street = 'preflop';
  reading.clause.push(step);
  if (answer) reading.steps.splice(reading.steps.indexOf(answer), 0, step);
  else putInOrder(reading, step);
}

/** "I 3-bet, he had opened", "I 3-bet after a CO open" */
function putInOrder({ steps, earlierThan }: Reading, step: ToldStep) {
  const next = steps.findIndex(
    one => one === earlierThan || (one.level !== undefined && one.level > (step.level ?? one.level)),
  );
  steps.splice(next < 0 ? steps.length : next, 0, step);
}

function addStep(reading: Reading, player: ToldStep['player'], deed: Deed, isMentioned = false) {
  const actor = reading.isSuffering ? sufferedFrom(reading) : player;
  // "I open, he 3-bets me after I open"
  const isRepeated = ({ street, level, player }: ToldStep) =>
    street === reading.street && level !== undefined && level === deed.level && player === actor;
  const repeated = reading.steps.find(isRepeated);
  if (repeated) {
    reading.clause.push(repeated); // its size may follow
    reading.isSuffering = false;
    return;
  }
  const step = makeStep(reading, actor, deed, isMentioned);
  // "Raise, reraise, I have QQ in the SB": two others.
  const last = reading.steps.at(-1);
  const isHeroKnown = reading.seats.hero || reading.cards.has('hero');
  if (actor === null && last?.player === null && last.action === 'raise' && deed.action === 'raise' && !isHeroKnown) {
    for (const one of [last, step]) one.player = 'villain';
  }
  reading.clause.push(step);
  putInOrder(reading, step);
  if (actor && actor !== 'hero' && actor !== 'both' && actor !== 'villain') nameOther(reading, actor);
  reading.isSuffering = false;
}

function makeStep(reading: Reading, player: ToldStep['player'], deed: Deed, isMentioned: boolean): ToldStep {
  const size = deed.action === 'check' ? null : reading.size;
  if (size) reading.size = null;
  return { street: reading.street, player, ...deed, size, isMentioned };
}

const otherThan = (reading: Reading, player: ToldStep['player']): ToldPlayer =>
  player === 'hero' || player === null || player === 'both' ? lastOther(reading) : 'hero';

/** "I got called by the BB" */
function sufferedFrom(reading: Reading): ToldPlayer {
  const [by, next, afterNext] = reading.tokens.slice(reading.at + 1);
  const named = next?.kind === 'the' ? afterNext : next;
  if (by?.kind === 'by' && named?.kind === 'seat') return named.seat;
  return otherThan(reading, reading.subject);
}
