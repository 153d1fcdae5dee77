import type { BettingStreet } from '../../../handHistory/handRecord';
import type { ActionKind } from '../../../poker/actionCodes';
import { cardNamed } from './cardNamed';
import {
  type AskedSubject,
  type CoachQuestion,
  type Condition,
  type Deed,
  type NamedPreflop,
  OPPONENT,
  PLAYER,
} from './coachQuestion';
import type { Holding } from './holdings';
import type { SaidDeed, SaidSeat, SaidStreet, Subject } from './questionWords';
import type { SaidPlay, SaidQuestion } from './saidQuestions';
import { type AskedSize, sizeIn } from './sizes';

/** The raises before the flop, in the order in which they are made. */
const RAISES: readonly SaidDeed[] = ['open', '3-bet', '4-bet', '5-bet'];

/** 1 for an open. Null for any other play, and for "a raise": that can be any. */
const raiseCountOf = (deed: SaidDeed) => RAISES.indexOf(deed) + 1 || null;

const actionOf = (deed: SaidDeed): ActionKind =>
  RAISES.includes(deed) ? 'raise' : deed === 'limp' ? 'call' : (deed as ActionKind);

const streetsOf = (street: SaidStreet): BettingStreet[] =>
  street === 'all-streets' ? ['preflop', 'flop', 'turn', 'river'] : [street];

const NEXT: Partial<Record<BettingStreet, BettingStreet>> = { flop: 'turn', turn: 'river' };

/** "Everyone" is nobody in particular. */
const seatOf = (seat: SaidSeat | undefined) => (seat && seat !== 'them' ? seat.replace('+', '') : null);

/** These ask for the other one's play, whoever is named. */
const OF_OPPONENT: readonly AskedSubject[] = ['reply', 'replyHands', 'opponentRange'];

/** What is asked of the other one's play in the same words: "How big does he bet?", "Why does he check?" */
const HIS: Partial<Record<Subject, AskedSubject>> = { sizing: 'reply', comparison: 'hisReason' };

/** Puts what the model has said into the form that the answers take. */
export function questionOf(said: SaidQuestion & { subject: Subject }, holdings: Holding[]): CoachQuestion {
  const { given } = said;
  // "Why so small?" asks for the other sizes.
  const isOfSize =
    said.subject === 'comparison' &&
    !said.isHis &&
    said.size !== undefined &&
    (said.deeds.length === 0 || OTHER_SIZE.test(said.size));
  // "And if I had twice the chips?"
  const isRelative = said.deep !== undefined && /\b(?:double|twice|triple|half)\b|\dx\b/i.test(said.deep);
  // "Up to which bet of his can I call?"
  const isOfCall = said.subject === 'sizing' && said.deeds.some(deed => deed === 'call' || deed === 'fold');
  const subject: AskedSubject = isRelative
    ? 'unknown'
    : isOfSize || isOfCall
      ? 'sizing'
      : (said.isHis && HIS[said.subject]) || said.subject;
  const deeds = subject !== said.subject && said.deeds.length === 0 ? (['bet'] as const) : said.deeds;
  // "Does worse call?" is about his call.
  const isAboutOpponent = said.isHis || OF_OPPONENT.includes(subject) || (subject === 'standing' && deeds.length > 0);
  const condition = conditionIn(given);
  // "He 3-bet me. Can he have a set?" is no question about the 3-bet.
  const isAnswered = isNamedPreflop(condition) && (!condition?.isTold || subject === 'choice');
  // "Are sevens a fold under the gun?" Who names his seat beside a hand speaks of the beginning.
  const isHandOfSeat = said.from !== undefined && said.hasHands && !isAboutOpponent && given.length === 0;
  const isBeforeFlop =
    isAnswered ||
    isNamedPreflop(condition?.after) ||
    isHandOfSeat ||
    deeds.some(deed => raiseCountOf(deed) || deed === 'limp');
  const streets = [...new Set(said.streets.flatMap(streetsOf))];
  // "My outs on the turn" were river cards.
  const named =
    subject === 'nextCards' && said.isPast && !said.card ? streets.map(street => NEXT[street] ?? street) : streets;
  // "If I bet the flop and he raises" is all on the flop.
  const supposed =
    condition && (!condition.isTold || said.isPast) ? (condition.street ?? condition.after?.street ?? []) : [];
  return {
    subject,
    streets: named.length > 0 ? named : isBeforeFlop ? ['preflop'] : [supposed].flat(),
    follows: null,
    holdings,
    besides: [],
    actions: [...new Set(deeds.map(actionOf))],
    size: said.size ? (isOfSize ? sizeMissed(said.size) : sizeIn(said.size)) : null,
    otherSize: null,
    isOfResult: false,
    isPast: said.isPast,
    isAboutOpponent,
    condition,
    folded: [seatOf(said.folded) ?? []].flat(),
    seat: seatOf(said.from),
    flop: null,
    card: said.card && !OF_BOARD.test(said.card) ? cardNamed(said.card) : null,
    preflop: preflopIn(said),
    depthBb: said.deep ? depthIn(said.deep) : null,
    isDepthInMoney: said.deep !== undefined && /[$€£]|dollars|bucks|euros?|quid/i.test(said.deep),
    isHisDepth: false,
    isOfStacks: false,
    hisRange: null,
    hisWay: null,
    explained: null,
    figures: [],
    isOfWeakest: false,
    isGuess: false,
    isOfCount: false,
    isOfWholeRange: false,
    isOfArrival: false,
    isOfPrizes: false,
    talk: null,
    heard: null,
    isHedged: false,
    chancesAt: null,
  };
}

/** A 3-bet, or a limp. */
const isNamedPreflop = (deed: Deed | null | undefined) => deed != null && deed.raise !== null;

/** What counts of all that is supposed: the last deed, with the player's own one before it. What is only told stands behind. */
function conditionIn(given: readonly SaidPlay[]): Condition | null {
  const supposed = given.filter(({ isTold }) => !isTold);
  const plays = (supposed.length > 0 ? supposed : given).map(playOf);
  const last = plays.at(-1);
  const before = plays.at(-2);
  return last ? { ...last, after: last.by === 'opponent' && before?.by === 'player' ? before : null } : null;
}

/** "On the river, with four to a straight out there" names no card that comes. */
const OF_BOARD = /\bto (?:an? |the )?(?:straight|flush)\b/i;

const playOf = ({ who, deed, size, street, isInstead, isTold }: SaidPlay): Condition => ({
  by: who === 'I' ? 'player' : 'opponent',
  seat: who === 'I' || who === 'he' ? null : seatOf(who),
  action: actionOf(deed),
  // "If he had made it 9bb" is whatever raise he made.
  raise: deed === 'limp' ? 0 : isInstead && size ? null : raiseCountOf(deed),
  // "A bet that big" is the one that was spoken of.
  size: size && !/^(?:that|this|such)\b/i.test(size) ? sizeIn(size) : null,
  street: street ? (streetsOf(street)[0] ?? null) : null,
  isInstead,
  after: null,
  isTold,
});

/** The decision before the flop, where one is named. */
function preflopIn({ deeds, from, vs, given, isHis, streets }: SaidQuestion): NamedPreflop | null {
  const raised = given.filter(({ deed }) => actionOf(deed) === 'raise');
  // "If I open and he raises" is a 3-bet.
  const faced = raised.reduce<number | null>((count, { deed }) => raiseCountOf(deed) ?? (count && count + 1), null);
  const own = Math.max(0, ...deeds.map(deed => raiseCountOf(deed) ?? 0));
  const raiser = raised.at(-1);
  const versus =
    seatOf(vs) ?? (raiser?.who === 'I' ? PLAYER : raiser && raiser.who !== 'he' ? seatOf(raiser.who) : null);
  const preflop = {
    // A limp comes before any raise.
    raises: faced ?? (own > 0 ? own - 1 : deeds.includes('limp') ? 0 : null),
    seat: seatOf(from) ?? (isHis && own > 0 ? OPPONENT : null),
    versus,
    isRaised: raised.length > 0,
    isCalled: given.some(({ who, deed }) => who !== 'I' && actionOf(deed) === 'call'),
  };
  const isNamed = Object.values(preflop).some(value => value !== null && value !== false);
  return isNamed ? { ...preflop, isStreetNamed: streets.includes('preflop') } : null;
}

/** "Why bet so little?", "Why not bet bigger?" */
const OTHER_SIZE = /^(?:so|that|this|only|just)\b|\b(?:\w+er|more|less)\b/i;

/** "Why so small?" wants to know of a larger one. */
function sizeMissed(text: string): AskedSize | null {
  const size = sizeIn(text);
  if (!size || !('than' in size) || !/^(?:so|that|this|only|just)\b/i.test(text)) return size;
  return { than: size.than === 'larger' ? 'smaller' : 'larger' };
}

function depthIn(text: string): number | null {
  const size = sizeIn(text.replace(/\ba dozen\b/i, '12'));
  return size && 'bb' in size && size.unit !== 'times' ? size.bb : null;
}
