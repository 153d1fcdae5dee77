import { groupBy } from '../../../figures/groupBy';
import { sum } from '../../../figures/sums';
import { sayLines } from '../../../reading/sayLines';
import type { Sign } from '../../../reading/signs';
import { cardNamed } from '../../coach/question/cardNamed';
import { isOwnDeed } from '../../coach/question/handInWords';
import { hisWayIn, OF_PRIZES } from '../../coach/question/hisWay';
import { QUESTION_GRAMMAR } from '../../coach/question/questionGrammar';
import { SAID_SEATS, type SaidSeat } from '../../coach/question/questionWords';
import { type SaidPlay, type SaidQuestion, saidQuestions } from '../../coach/question/saidQuestions';
import { signsInTalk } from '../../coach/question/signsInTalk';
import { sizeIn } from '../../coach/question/sizes';
import { trainedNetwork } from '../../coach/question/trained';
import { normalizePositionName } from '../../seatLabels';
import { handsNamed, type NamedHands, withOwnRanks } from '../hands/namedHands';
import { STREETS } from '../spot/streets';
import type { Asked } from './asked';
import { JUDGING, type Matter, matterOf, SUPPOSING } from './matters';
import { cardMeant, likeliest, onSupposedStreet, overOwnBet, takenUp } from './takenUp';

/** What the next message can take up. */
export type Talk = {
  text: string;
  first: string | null;
  topic: string;
  last: Asked | null;
  /** The player's decision that was spoken of last, by its place in the hand. */
  decision: number | null;
};

/** Where a message isn't clear, `instead` is what else it may ask. */
export type Reading = { asked: Asked[]; instead: Asked[]; isSure: boolean; talk: Talk };

const WAYS = 6;
/** What may be meant with less than that is told beside the answer to what is likelier. */
const SURE_FROM = 0.85;
const WORTH_TELLING = 0.1;
const NOD_FROM = 0.35;

/** What a message asks behind others, beside a hand that is told in words. */
export function readMessage(text: string, before: Talk | null, hand: string): Reading {
  const signs = signsInTalk(text, before && { ...before, last: null, about: null }, hand);
  const ways = sayLines(trainedNetwork(), QUESTION_GRAMMAR, signs, WAYS).map(({ codes, logChance, pointBehind }) => {
    const said = saidQuestions(codes, signs);
    const matters = said.map(one => matterOf(one, before?.last?.matter));
    return { said, matters, pointBehind, chance: Math.exp(logChance) };
  });
  // Many ways to read it lead to the same card, so their chances add up.
  const all = sum(ways.map(({ chance }) => chance));
  const chanceOf = (some: typeof ways) => sum(some.map(({ chance }) => chance)) / all;
  const sorted = [...groupBy(ways, ({ matters }) => matters.join()).values()].toSorted(
    (a, b) => chanceOf(b) - chanceOf(a),
  );
  // Who is answered without having asked is less vexed than who asks and gets a nod.
  const isNod = (some: typeof ways) => some[0]!.matters.every(matter => matter === 'remark' || matter === 'foreign');
  const meant = sorted.find(some => !isNod(some) || chanceOf(some) >= NOD_FROM) ?? sorted[0]!;
  const isSure = chanceOf(meant) >= SURE_FROM;
  const { said, pointBehind } = meant[0]!;
  const chances = chancesAt(signs, pointBehind());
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
      text,
      first: before?.text ?? null,
      topic: spoken ? topicOf(said[asked.indexOf(spoken)]!) : (before?.topic ?? ''),
      last: spoken ?? last,
      decision: spoken ? likeliest(chances) : (before?.decision ?? null),
    },
  };
}

/** Behind its words the reader points at the player's deed that is meant. */
function chancesAt(signs: readonly Sign[], pointed: Float32Array): number[] {
  // It hears no more than so many signs, and the hand stands last.
  const chances = signs.flatMap((sign, at) =>
    isOwnDeed(sign) ? Math.exp(pointed[at] ?? Number.NEGATIVE_INFINITY) : [],
  );
  const all = sum(chances) || 1;
  return chances.map(chance => chance / all);
}

type Beside = Pick<Asked, 'matter' | 'chances'> & { text: string; before: Talk | null };

function askedOf(said: SaidQuestion, { matter, chances, text, before }: Beside): Asked {
  const last = before?.last ?? null;
  const { subject, deeds, size, card, deep, streets, given, hasHands, isPast, isHis, from, vs } = said;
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
    street: STREETS.findLast(one => named.includes(one)) ?? null,
    plays: supposing ? [] : deeds,
    size: size ? sizeIn(size) : null,
    hands:
      hasHands || matter === 'ownCards' || /\bsuited|\boff-?suit/i.test(text)
        ? handsIn(passages.reduce<string>(withoutPassage, text), before)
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
    seats: { from: from ?? (OF_HIM.includes(matter) ? seatNamed(text) : null), versus: vs ?? null },
    depthBb: deep ? Number(/\d+/.exec(deep)?.[0] ?? 0) || null : null,
    hisWay: hisWayIn(text),
    isOfPrizes: OF_PRIZES.test(text),
  };
  const meant =
    subject === 'again' && last ? takenUp(asked, last) : last ? overOwnBet(onSupposedStreet(asked, last), last) : asked;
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

/** "What if I jam?" asks for that play. What follows on it is asked where he answers, or once it is called. */
function ofOwnPlay(asked: Asked): Asked {
  const { matter, supposed, size } = asked;
  const own = supposed.at(-1);
  const isOpen = matter === 'play' && own?.isOwn && own.deed !== 'call' && !own.isTold;
  return isOpen ? { ...asked, plays: [own.deed], size: own.size ?? size, supposed: supposed.slice(0, -1) } : asked;
}

/** What was asked, as the reader hears it behind the next message: "sizing past bet turn" */
function topicOf({ subject, isHis, isPast, deeds, size, streets, hasHands, card, given }: SaidQuestion): string {
  const supposed = given.at(-1);
  return [
    subject.replace(/([A-Z])/g, ' $1').toLowerCase(),
    isHis && 'his',
    isPast && 'past',
    ...deeds,
    size && 'size',
    ...streets,
    hasHands && 'hands',
    card && 'card',
    supposed && `if ${supposed.who === 'I' ? 'i' : 'he'} ${supposed.deed}`,
  ]
    .filter(Boolean)
    .join(' ');
}
