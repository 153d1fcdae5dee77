import { groupBy } from '../../../figures/groupBy';
import { sum } from '../../../figures/sums';
import { sayLines } from '../../../reading/sayLines';
import type { Sign } from '../../../reading/signs';
import { normalizePositionName } from '../../seatLabels';
import { type NamedHands, withOwnRanks } from '../hands/namedHands';
import type { Asked } from './asked';
import { cardNamed } from './cardNamed';
import { isOwnDeed } from './handInWords';
import { handsNamed } from './handsNamed';
import { JUDGING, type Matter, matterOf, SUPPOSING } from './matters';
import { QUESTION_GRAMMAR } from './questionGrammar';
import { SAID_SEATS, type SaidSeat } from './questionWords';
import { type SaidPlay, type SaidQuestion, saidQuestions } from './saidQuestions';
import { type SaidBefore, signsInTalk } from './signsInTalk';
import { sizeIn } from './sizes';
import { STREETS } from './streets';
import { cardMeant, likeliest, onSupposedStreet, overOwnBet, takenUp, withSizeSpokenOf } from './takenUp';
import { trainedNetwork } from './trained';

/** What the next message can take up. */
export type Talk = SaidBefore & { last: Asked | null };

/** Where a message isn't clear, `instead` is what else it may ask. */
export type Reading = { asked: Asked[]; instead: Asked[]; isSure: boolean; talk: Talk };

const WAYS = 6;
/** What may be meant with less than that is told beside the answer to what is likelier. */
const SURE_FROM = 0.85;
const WORTH_TELLING = 0.1;
const NOD_FROM = 0.2;

/** What a message asks behind others, beside a hand that is told in words. */
export function readMessage(text: string, before: Talk | null, hand: string): Reading {
  const signs = signsInTalk(text, before, hand);
  const ways = sayLines(trainedNetwork(), QUESTION_GRAMMAR, signs, WAYS).map(({ codes, logChance, pointBehind }) => {
    const said = saidQuestions(codes, signs).flatMap(ofEachStreet);
    const matters = said.map(one => matterOf(one, before?.last?.matter));
    return { said, matters, pointBehind, chance: Math.exp(logChance) };
  });
  // Many ways to read it lead to the same answer, so their chances add up.
  const all = sum(ways.map(({ chance }) => chance));
  const chanceOf = (some: typeof ways) => sum(some.map(({ chance }) => chance)) / all;
  const sorted = [...groupBy(ways, ({ matters }) => matters.join()).values()].toSorted(
    (a, b) => chanceOf(b) - chanceOf(a),
  );
  // Who is answered without having asked is less vexed than who asks and gets a nod.
  const isNod = (some: typeof ways) => some[0]!.matters.every(matter => matter === 'remark' || matter === 'foreign');
  const meant = sorted.find(some => !isNod(some) || chanceOf(some) >= NOD_FROM) ?? sorted[0]!;
  const isSure = chanceOf(meant) >= SURE_FROM;
  const chances = chancesAt(signs, meant[0]!.pointBehind());
  const askedIn = ([way]: typeof ways) =>
    way!.said.map((one, place) => {
      const matter = way!.matters[place]!;
      // What may be a foreign language is mostly a sigh.
      return askedOf(one, { matter: matter === 'foreign' && !isSure ? 'remark' : matter, chances, text, before });
    });

  const last = before?.last ?? null;
  const asked = askedIn(meant);
  const other = isSure ? undefined : sorted.find(some => some !== meant && !isNod(some));
  const spoken = asked.findLast(({ matter }) => matter !== 'remark');
  return {
    asked,
    instead: other && chanceOf(other) >= WORTH_TELLING ? askedIn(other) : [],
    isSure,
    talk: {
      // A sigh between two questions leaves the talk where it was.
      text: spoken ? text : (before?.text ?? ''),
      last: spoken ?? last,
      decision: spoken ? likeliest(chances) : (before?.decision ?? null),
    },
  };
}

/** Behind its words the reader points at the player's deed that is meant. */
export function chancesAt(signs: readonly Sign[], pointed: Float32Array): number[] {
  // It hears no more than so many signs, and the hand stands last.
  const chances = signs.flatMap((sign, at) =>
    isOwnDeed(sign) ? Math.exp(pointed[at] ?? Number.NEGATIVE_INFINITY) : [],
  );
  const all = sum(chances) || 1;
  return chances.map(chance => chance / all);
}

const OF_PRIZES =
  /\b(?:bubble|icm|pay ?jumps?|prizes?|ladder|final table|bust(?:ed|ing)?|(?:in|near|off|before|close to|from) the money)\b/i;

type Beside = Pick<Asked, 'matter' | 'chances'> & { text: string; before: Talk | null };

/** "On the flop and the turn?" */
const ofEachStreet = (said: SaidQuestion): (SaidQuestion & { isOfEach: boolean })[] =>
  said.streets.length > 1
    ? said.streets.map(street => ({ ...said, streets: [street], isOfEach: true }))
    : [{ ...said, isOfEach: false }];

function askedOf(said: ReturnType<typeof ofEachStreet>[number], { matter, chances, text, before }: Beside): Asked {
  const last = before?.last ?? null;
  const { subject, isOfEach, deeds, size, card, deep, streets, given, hasHands, isPast, isHis, from, vs } = said;
  const passages = [size, card, deep, ...given.map(play => play.size)];
  const named = [...streets, ...given.map(play => play.street)];
  const supposing = SUPPOSING[subject];
  const plays: SaidPlay[] = supposing
    ? deeds.map(deed => ({ who: supposing, deed, isTold: false, isInstead: false }))
    : [];
  const asked: Asked = {
    matter,
    subject,
    chances,
    staysAt: null,
    street: STREETS.findLast(one => named.includes(one)) ?? null,
    isOfEach,
    plays: supposing ? [] : deeds,
    size: size ? sizeIn(size) : null,
    hands:
      hasHands || matter === 'ownCards' || matter === 'habits' || /\bsuited|\boff-?suit/i.test(text)
        ? handsIn(passages.reduce<string>(withoutPassage, text), hasHands ? before : null)
        : [],
    card: card ? cardMeant(cardNamed(card), last) : null,
    isPast: isPast || JUDGING.includes(subject),
    isHis,
    supposed: [...given, ...plays].map(({ who, size, street, deed, isTold, isInstead }) => ({
      ...{ deed, isTold, isInstead },
      isOwn: who === 'I',
      size: size ? sizeIn(size) : null,
      street: STREETS.find(one => one === street) ?? null,
    })),
    // "What did the CO have?" He is named, and no seat to play from.
    seats: { from: from ?? (OF_HIM.includes(matter) ? seatNamed(text) : null), versus: vs ?? seatIn(given) },
    depthBb: deep ? Number(/\d+/.exec(deep)?.[0] ?? 0) || null : null,
    isOfPrizes: OF_PRIZES.test(text),
  };
  const meant =
    subject === 'again' && last
      ? { ...takenUp(asked, last), staysAt: before!.decision }
      : last
        ? withSizeSpokenOf(overOwnBet(onSupposedStreet(asked, last), last), last)
        : asked;
  // "My equity against a nine" names no card that comes.
  const isHeld = OF_HANDS.includes(matter) && card !== undefined && meant.hands.length === 0;
  return ofOwnPlay(isHeld ? { ...meant, hands: handsNamed(card), card: null } : meant);
}
const OF_HIM: readonly Matter[] = ['hisHands', 'hisPlay'];
const OF_HANDS: readonly Matter[] = ['strength', 'hisHands'];

/** "I feared the queen." "How often has he one?" speaks of the hands before. */
function handsIn(text: string, before: Talk | null): NamedHands[] {
  const named = handsNamed(text);
  if (named.length === 0 && before) return handsNamed(before.text);
  // "T9 calls?" "Suited, ok." That hand is meant, and not the player's own.
  const [last] = before?.last?.hands ?? [];
  return last?.ranks?.length === 2 ? withOwnRanks(named, last.ranks) : named;
}

/** "If UTG opens, do I play this?" */
const seatIn = (given: readonly SaidPlay[]) => SAID_SEATS.find(seat => given.some(({ who }) => who === seat)) ?? null;

function seatNamed(text: string): SaidSeat | null {
  const [said] =
    /\b(?:utg(?:\+[12])?|lj|lojack|hj|hijack|co|cutoff|btn|button|sb|small blind|bb|big blind)\b/i.exec(text) ?? [];
  const seat = normalizePositionName(said);
  return SAID_SEATS.find(one => normalizePositionName(one) === seat) ?? null;
}

function withoutPassage(text: string, passage: string | undefined): string {
  const at = passage ? text.toLowerCase().indexOf(passage) : -1;
  return at < 0 ? text : `${text.slice(0, at)} ${text.slice(at + passage!.length)}`;
}

/** "What if I jam?" and "How often must he fold if I bet pot?" ask for that play. What follows on it is asked where he answers, or once it is called. */
function ofOwnPlay(asked: Asked): Asked {
  const { matter, supposed, size } = asked;
  const own = supposed.at(-1);
  const isOpen = (matter === 'play' || matter === 'sizes') && own?.isOwn && own.deed !== 'call' && !own.isTold;
  return isOpen ? { ...asked, plays: [own.deed], size: own.size ?? size, supposed: supposed.slice(0, -1) } : asked;
}
