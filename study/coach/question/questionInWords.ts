/*
 * Turns a decoded question into a short English phrase that tells what it was taken to ask. Deeds
 * and holdings are first made into ready text, then the subject's entry in SUBJECT_WORDS builds
 * the core, and streets, stack depth and conditions are hung behind it. Small helpers bend the
 * verb to whoever acts. A subject without an entry ends in null before any wording starts.
 */
import { eitherOf } from '../../../words/forms';
import { cardNamed } from './cardNamed';
import type { Holding } from './holdings';
import type { SaidDeed, SaidSeat, SaidStreet, SaidSubject, Subject, WiderSubject } from './questionWords';
import type { SaidPlay, SaidQuestion } from './saidQuestions';
import { sizeIn } from './sizes';

/** What the coach can't answer needs no repeating. */
type ToldSubject = Exclude<Subject, 'unknown'> | WiderSubject;
type Asked = { said: SaidQuestion; deeds: string; held: string };

/** What a question was taken for: "how often he folds on the turn if you bet". Null where it has no subject of its own. */
export function questionInWords(said: SaidQuestion, holdings: readonly Holding[]): string | null {
  if (!isTold(said.subject)) return null;
  const deeds = eitherOf(said.deeds.map(ownDeed));
  // The size is added to the deeds themselves, so it lands right behind the verb: "whether to bet
  // (half pot)". Without a deed, or where sizeIn can't read it, it is left out here.
  const size = said.size && said.deeds.length > 0 && sizeIn(said.size) ? ` (${said.size})` : '';
  const asked = SUBJECT_WORDS[said.subject]({ said, deeds: deeds + size, held: eitherOf(holdings) });
  // "With four to a straight out there" names none that comes.
  const isNamed = said.card && said.subject !== 'nextCards' && cardNamed(said.card) !== 'some';
  const card = isNamed ? [said.isPast ? `after "${said.card}" came` : `if "${said.card}" comes`] : [];
  // Only the first condition keeps its "if" or "after": "if he bets and if you raise" becomes "if
  // he bets and you raise". The card stands before the plays, so it then gives the opening word
  // for all of them.
  const given = [...card, ...said.given.map(playWords)].join(' and ').replaceAll(/ and (?:if|after) /g, ' and ');
  const deep = said.deep && `with stacks of ${said.deep}`;
  // The filter drops a missing depth and empty conditions, which would otherwise leave "undefined"
  // or stray spaces in the phrase.
  return [asked, ...said.streets.map(street => STREET_WORDS[street]), deep, given].filter(Boolean).join(' ');
}

/**
 * The table itself decides what can be told, so a subject added to ToldSubject needs an entry
 * there before this compiles.
 */
const isTold = (subject: SaidSubject): subject is ToldSubject => subject in SUBJECT_WORDS;

const withHeld = (words: string, held: string) => (held ? `${words} with ${held}` : words);
/** "he calls", "CO folds" */
const hisDeeds = ({ said }: Asked, otherwise: string) =>
  `${seatWords(said.from)} ${eitherOf(said.deeds.map(said.from === 'them' ? ownDeed : hisDeed)) || otherwise}`;

/**
 * A named deed goes before a size: with both, the size already stands in brackets behind the deed.
 */
const ownReason = ({ said, deeds, held }: Asked) =>
  withHeld(deeds ? `what it is worth to ${deeds}` : said.size ? 'about another size' : 'why that is right', held);

const SUBJECT_WORDS: Record<ToldSubject, (asked: Asked) => string> = {
  choice: ({ deeds, held }) => withHeld(deeds ? `whether to ${deeds}` : 'what to do', held),
  comparison: asked =>
    asked.said.isHis ? withHeld(`why ${hisDeeds(asked, 'plays so')}`, asked.held) : ownReason(asked),
  source: () => 'how these figures come about',
  options: () => 'how your options compare',
  frequency: ({ deeds, held }) => withHeld(`how often to ${deeds || 'play so'}`, held),
  // With a call or a fold the size in question is the other one's bet, so this is checked before
  // isHis: "up to which bet of his to call".
  sizing: ({ said, deeds }) =>
    said.deeds.some(deed => deed === 'call' || deed === 'fold')
      ? `up to which bet of his to ${deeds}`
      : said.isHis
        ? 'how much he bets'
        : `how much to ${deeds || 'bet'}`,
  callWorth: () => 'whether a call pays',
  verdict: ({ deeds }) => (deeds ? `whether it was right to ${deeds}` : 'whether you played it right'),
  mistakes: ({ deeds }) => (deeds ? `what was wrong with your choice to ${deeds}` : 'what you did wrong'),
  review: () => 'what there is to say of it',
  odds: () => 'what price you get',
  pot: ({ said }) => (said.size ? `how much "${said.size}" is` : 'how big the pot is'),
  neededFolds: () => 'how often he must fold',
  neededBluffs: () => 'how often he must bluff',
  defence: () => 'how much of your range to defend',
  commitment: () => 'whether you are committed',
  impliedOdds: () => 'what you can still win later',
  equity: () => 'how good your hand is',
  standing: asked => (asked.deeds ? `which better and worse hands ${asked.deeds}` : 'which hands beat yours'),
  // The card is worded here, which is why questionInWords adds no "if it comes" for this subject.
  nextCards: ({ said, deeds }) =>
    said.card
      ? `what a card such as "${said.card}" changes`
      : deeds
        ? `on which cards to ${deeds}`
        : 'which cards help you',
  board: () => 'what the board makes possible',
  blockers: () => 'what your cards block',
  rangeAdvantage: () => 'whom the board favours',
  rangeDuel: () => 'how both ranges compare',
  threeBet: () => 'what the 3-bet changes',
  opponentRange: ({ held }) => (held ? `whether he can have ${held}` : 'what he can have'),
  // Once hands are named, asking which hands he does it with makes no sense, so it turns into how
  // often: with a call and JJ, "how often he calls with JJ".
  replyHands: asked => (asked.held ? SUBJECT_WORDS.reply(asked) : `with which hands ${hisDeeds(asked, 'plays so')}`),
  // The fallback for hisDeeds can stay empty, since it is called only where deeds were said.
  reply: asked => withHeld(asked.deeds ? `how often ${hisDeeds(asked, '')}` : 'how he answers', asked.held),
  bluffs: ({ said }) =>
    said.isHis ? 'how often he bluffs' : said.isPast ? 'whether that was a bluff' : 'which hands to bluff with',
  bettingRange: ({ deeds }) => (deeds ? `with which hands to ${deeds}` : 'which hands you can have'),
  valueBets: ({ said }) => (said.isHis ? 'which hands he bets for value' : 'which hands to bet for value'),
  // The subject already implies the street, so it is added only where none was said; otherwise
  // questionInWords would tell it a second time. "open from CO" gives "which hands CO opens before
  // the flop".
  preflopRange: asked =>
    (asked.said.isHis || asked.said.from
      ? `which hands ${hisDeeds(asked, 'plays')}`
      : `which hands to ${asked.deeds || 'play'}`) + (asked.said.streets.length > 0 ? '' : ` ${STREET_WORDS.preflop}`),
  hisVerdict: ({ deeds, held }) => withHeld(deeds ? `whether he should ${deeds}` : 'whether he played it right', held),
  lesson: () => 'what to remember from this hand',
  luck: ({ said }) => (said.isHis ? 'whether he was lucky' : 'whether it was bad luck or your own play'),
  ownCards: () => 'whether another card in your hand would matter',
  turningPoint: () => 'what the decision hangs on',
  asGood: ({ deeds }) => (deeds ? `whether to ${deeds} is as good` : 'how close it is'),
  cheaper: () => 'how to lose less',
  winMore: () => 'how to win more',
  dearest: () => 'which play was the worst',
  givenUp: () => 'what all your mistakes cost together',
};

/** "if he bets half pot", "after you raise" */
function playWords({ isTold, who, deed, size, street, isInstead }: SaidPlay): string {
  // "He" is passed on as undefined, the same as a question that names no seat, and seatWords makes
  // "he" of both.
  const player = who === 'I' ? 'you' : seatWords(who === 'he' ? undefined : who);
  // "They" takes the bare verb as "you" does: "they call", but "CO calls".
  const done = who === 'I' || who === 'them' ? ownDeed(deed) : hisDeed(deed);
  const told = size && sizeIn(size) && `(${size})`;
  // The order is fixed by English: "if he bets (half pot) on the turn instead". Whatever wasn't
  // said falls out in the filter.
  return [isTold ? 'after' : 'if', player, done, told, street && STREET_WORDS[street], isInstead && 'instead']
    .filter(Boolean)
    .join(' ');
}

const seatWords = (seat: SaidSeat | undefined) => (seat === 'them' ? 'they' : (seat ?? 'he'));

const ownDeed = (deed: SaidDeed) => (deed === 'all-in' ? 'go all-in' : deed);
/**
 * An "s" is enough for the other deeds, "3-bets" included; "all-in" is no verb and needs one of
 * its own.
 */
const hisDeed = (deed: SaidDeed) => (deed === 'all-in' ? 'goes all-in' : `${deed}s`);

export const STREET_WORDS: Record<SaidStreet, string> = {
  preflop: 'before the flop',
  flop: 'on the flop',
  turn: 'on the turn',
  river: 'on the river',
  'all-streets': 'in the whole hand',
};
