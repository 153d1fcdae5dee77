/*
 * Builds at most one read about his line: it picks the two most telling rungs, words each, and
 * adds what the last card and the player's own hand say. Classes are first narrowed to those that
 * the mechanism's story is about, and lineRungs sorts them into who did a thing and who would not
 * have. Each candidate sentence then carries a priority, which decides whether it is shown, and a
 * place, which decides where it stands. The wording rests on the grades and masses set in
 * lineRungs, so a changed threshold there changes what is said here.
 */
import { groupBy } from '../../figures/groupBy';
import { actionKindOf, isSizedAggression } from '../../poker/actionCodes';
import type { LineFilterClass } from '../../readWorker/ranges/line/lineFilter';
import type { HandTruths } from '../../readWorker/truths/handTruths';
import { fnv1a } from '../../words/fnv1a';
import { capitalized } from '../../words/forms';
import { claimLink, copyText } from '../copy/copy';
import type { FiredRead } from '../fired/firedRead';
import { MECHANISMS, type MechanismId } from '../mechanisms/composeLead';
import type { Mechanism } from '../mechanisms/mechanism';
import { type ActionNoun, BASE_VERBS, isAggressiveKind, PAST_TENSE, thirdPerson } from '../phrases/actions';
import { isPluralWord, pluralClassWord } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import { type Grade, gradeIndex, gradeWordAt } from '../phrases/scales';
import { isThreatRole, type LineRung, lineRungs, mergeByWord, type RungItem, tookMassOf } from './lineRungs';
import { readScareCard } from './scareCard';
import { type ToldLine, villainLine } from './villainLine';

/**
 * For 'threats' the roles threat and top pass, for other values than 'all' just the remaining
 * roles.
 */
const isAbout = ({ hisHands }: Mechanism, one: LineFilterClass) =>
  hisHands === 'all' || isThreatRole(one) === (hisHands === 'threats');

/**
 * A rung is recognised by identity when the label is chosen, so `source` has to be the object from
 * `rungs`, not the copy that withoutLeft makes.
 */
type Sentence = { text: string; priority: number; place: number; source: LineRung | 'scare' | 'closer' };
type LineReadOptions = {
  mechanism?: MechanismId | null;
  /** The held hand, where the line is told for one. */
  hand?: { truths: HandTruths; isBetting: boolean };
};

/** What his line says about the hands he can still have: one read at most, of two sentences at most. */
export function buildLineFilterReads(
  line: ToldLine | null | undefined,
  { mechanism, hand }: LineReadOptions = {},
): FiredRead[] {
  // An absent or unknown id gives no story, and then classes of every role are kept.
  const story = MECHANISMS.find(({ id }) => id === mechanism);
  const classes = (line?.classes ?? []).filter(one => one.ladder.length > 0 && (!story || isAbout(story, one)));
  const known = lineRungs(classes);
  const mostTelling = known.toSorted((a, b) => b.info - a.info).slice(0, 2);
  // Filtering `known` again puts the chosen two back in the order of the line, since sorting by
  // info may have turned them round.
  const rungs = known.filter(rung => mostTelling.includes(rung));
  const [first, second] = rungs;
  if (!line || !first) return [];

  // A first rung exists, so there is a class with a ladder. The street of its last step counts as
  // the current one, whoever acts there.
  const street = classes[0]!.ladder.at(-1)!.street;
  const seed = fnv1a([...rungs.map(({ id }) => id), ...classes.map(({ key }) => key)].join('|'));
  const isOnBoth = first.noun === second?.noun && first.street !== second.street;
  // Classes that the first rung has already told as gone are taken out of the second, so they
  // aren't said to leave twice.
  const told = rungs.map((rung, place) =>
    tellRung(place > 0 ? withoutLeft(rung, first) : rung, { isCurrent: rung.street === street }),
  );
  const both = isOnBoth ? wouldOnBoth(told) : null;
  // Of hands that would have played otherwise nothing more is said.
  const gone = new Set(rungs.flatMap(({ wouldnt }) => wouldnt.map(({ word }) => word)));
  // Rung words are plural already, so the class word has to be made plural before the two can
  // match.
  const left = classes.filter(({ word }) => !gone.has(pluralClassWord(word)));
  // Threats come back in even when they are gone, because the card may have helped just the hands
  // that he gave up.
  const scare = readScareCard(
    classes.filter(one => one.role === 'threat' || left.includes(one)),
    street,
    line.last_card,
  );
  const closer = hand && line.basis !== 'range_only' ? readCloser(left, { story, rungs, hand, seed }) : null;

  // The lowest priorities win: first rung 0, card 1, closer 2, second rung 3, further sentences of
  // a rung 4. With a first-rung sentence and one about the card, both places are taken, so the
  // closer and the second rung drop out. The closer gets in only where one of those two is
  // lacking.
  const sentences: Sentence[] = [
    ...(both
      ? [{ text: both, priority: 0, place: 0, source: first }]
      : told.flatMap(({ texts }, rung) =>
          texts.map((text, place) => ({
            text,
            priority: place > 0 ? 4 : rung > 0 ? 3 : 0,
            place: 10 * rung + place,
            source: rungs[rung]!,
          })),
        )),
    ...(scare ? [{ text: scare.text, priority: 1, place: 50, source: 'scare' as const }] : []),
    ...(closer ? [{ text: closer.text, priority: 2, place: 60, source: 'closer' as const }] : []),
  ];
  // Chosen by priority, then put back in reading order by place.
  const shown = sentences
    .toSorted((a, b) => a.priority - b.priority)
    .slice(0, 2)
    .sort((a, b) => a.place - b.place);
  const [opening] = shown;
  // The closer tells which hands are left. That says something only after a sentence about those that have gone.
  if (!opening || opening.source === 'closer') return [];

  const has = (source: Sentence['source']) => shown.some(sentence => sentence.source === source);
  const isMissed = scare?.kind === 'missed' && has('scare');
  // Icon and direction follow the closer only if its sentence is really shown.
  const end = has('closer') ? closer!.kind : null;
  const scareCard = classes.find(one => one.scare_card && isThreatRole(one))?.scare_card;
  return [
    {
      type: 'LINE_FILTER',
      icon: end === 'beats' ? 'top_range' : end ? 'customers' : 'other_line',
      dir: end === 'beats' ? 'down' : 'up',
      label: isMissed
        ? copyText('read.line_filter.label.missed', { card: scare.rank })
        : typeof opening.source === 'string'
          ? copyText('read.line_filter.label.left')
          : labelOf(opening.source, line, both !== null || (isOnBoth && has(first) && has(second!))),
      gist: shown.map(({ text }) => text).join(' '),
      ...(isMissed && scareCard && { card: scareCard }),
    },
  ];
}

/** Hands that would have left his range before are no longer told about. */
function withoutLeft(rung: LineRung, before: LineRung): LineRung {
  // Only the lists shrink. actionMass stays that of his whole range, so later shares are still
  // measured against all who took the action.
  const left = new Set(before.wouldnt.map(({ word }) => word));
  const stays = ({ word }: RungItem) => !left.has(word);
  const { doers, wouldnt, all } = rung;
  return { ...rung, doers: doers.filter(stays), wouldnt: wouldnt.filter(stays), all: all.filter(stays) };
}

/** What the first sentence is about. */
function labelOf({ id, noun, isRare }: LineRung, line: ToldLine, isOnBoth: boolean): string {
  if (isRare) return copyText('read.line_filter.label.size');
  if (isOnBoth) return copyText('read.line_filter.label.both', { noun });
  // villainLine reads the ladder of the first class alone, so an id that isn't on it falls back to
  // the plain noun.
  const name = villainLine(line).find(action => action.id === id)?.name ?? noun;
  return copyText('read.line_filter.label.noun', { noun: name });
}

/**
 * Only the visible word gets a capital. After a merge the key is that of the heaviest class with
 * this word.
 */
const filterLink = ({ word, key }: RungItem, isFirst = false) =>
  claimLink(isFirst ? capitalized(word) : word, `filter:${key}`);
const linkedWordList = (items: readonly RungItem[], isFirst = false) =>
  joinList(items.map((item, place) => filterLink(item, isFirst && place === 0)));
/**
 * One item with a plural word takes a plural verb too. The list must not be empty.
 */
const areSeveral = (items: readonly RungItem[]) => items.length > 1 || isPluralWord(items[0]!.word);

/**
 * `grade` has two meanings: with a counter it says how often they take that other action, without
 * one how often they do what he did.
 */
type WouldGroup = { items: RungItem[]; grade: Grade; counter: ActionNoun | null };
type ToldRung = { street: string; texts: string[]; groups: WouldGroup[]; hasDoers: boolean };

function tellRung(rung: LineRung, { isCurrent }: { isCurrent: boolean }): ToldRung {
  const { street, noun } = rung;
  if (rung.isRare) {
    const text = tellRareSize(rung, isCurrent);
    return { street, texts: text ? [text] : [], groups: [], hasDoers: true };
  }
  const verb = isCurrent ? BASE_VERBS[noun] : earlierVerb(noun, street);
  const doers = tellDoers(rung, verb);
  const groups = wouldGroups(rung);
  const [would, ...others] = groups.map((group, place) =>
    tellWould(group, doers && place === 0 ? 'do' : verb, isCurrent ? null : street),
  );
  // The full stop of the first sentence gives way to a semicolon, and the second drops its street,
  // which the verb before has named. With neither sentence the list is empty.
  const texts =
    doers && would
      ? [`${doers.slice(0, -1)}; ${withoutCapital(would).replace(` on the ${street}.`, '.')}`]
      : [doers ?? would ?? []].flat();
  return { street, texts: [...texts, ...others], groups, hasDoers: doers !== null };
}

/** "call on the flop", "bet the flop" */
const earlierVerb = (noun: ActionNoun, street: string) =>
  `${BASE_VERBS[noun]} ${noun === 'call' || noun === 'fold' ? 'on ' : ''}the ${street}`;

/** A size that he seldom takes tells who takes it. */
function tellRareSize({ all, actionMass, noun, street }: LineRung, isCurrent: boolean): string | null {
  const items = mergeByWord(all, 'tookMass').filter(({ tookMass }) => tookMass > 0);
  // The fewest words that make up half of the action. With actionMass 0.10 and masses 0.03, 0.025
  // and 0.01, one gives 0.03 and two give 0.055, so two are named.
  const most = [1, 2, 3].map(count => items.slice(0, count)).find(some => tookMassOf(some) >= 0.5 * actionMass);
  const size = isCurrent ? 'this size' : `this size of his ${street} ${noun}`;
  if (most) return copyText('read.line_filter.rung.rare_mostly', { size, list: linkedWordList(most) });
  const [first] = items;
  // Where three words don't reach half, the biggest is named alone if it makes up a quarter: 0.03
  // of 0.10 does, 0.02 doesn't.
  if (!first || first.tookMass < 0.25 * actionMass) return null;
  return copyText('read.line_filter.rung.rare_biggest', { list: filterLink(first), size });
}

function tellDoers({ doers, actionMass }: LineRung, verb: string): string | null {
  const most = mergeByWord(doers, 'tookMass').slice(0, 2);
  if (most.length === 0) return null;
  // Here the list explains the action itself: 0.14 and 0.06 out of 0.30 make 0.20, above the 0.18
  // needed. Below that, it is only told how often each class does it.
  if (tookMassOf(most) >= 0.6 * actionMass) {
    return copyText('read.line_filter.rung.mostly', { tookPresent: thirdPerson(verb), list: linkedWordList(most) });
  }
  // Two items at most make two groups at most. With equal grades there is one group and one shared
  // sentence.
  const [first, second] = [...groupBy(most, ({ grade }) => grade)] as [[Grade, RungItem[]], [Grade, RungItem[]]?];
  const words = {
    ListCap: linkedWordList(first[1], true),
    grade: gradeWordAt(first[0]),
    verb: thirdPerson(verb, areSeveral(first[1])),
  };
  if (!second) return copyText('read.line_filter.rung.doers', words);
  return copyText('read.line_filter.rung.doers_two', {
    ...words,
    listB: linkedWordList(second[1]),
    gradeB: gradeWordAt(second[0]),
    doB: areSeveral(second[1]) ? 'do' : 'does',
  });
}

/** Who would have done something else, together with those who would have done the same. */
function wouldGroups({ wouldnt }: LineRung): WouldGroup[] {
  // Weighed by what was there, not by what took the action, since these hands hardly took it.
  const items = mergeByWord(wouldnt, 'mass')
    .slice(0, 2)
    .map(item => {
      const { class_top_kind: most, class_top_kind_share: share, took } = item.rung;
      const grade = gradeIndex(share ?? 0);
      // Another size of bet or raise is no different action, so two sized ones don't count as a
      // contrast.
      const isOther = most !== null && !(isSizedAggression(most) && isSizedAggression(took!)) && most !== took![0];
      // The other action is named only from grade 3 on. Below that, it is just told that they
      // seldom do this.
      const counter = isOther && grade >= 3 ? actionKindOf(most) : null;
      return { item, counter, grade: counter ? grade : item.grade };
    });
  // The same counter joins two classes whatever their grades, and the lower grade is told so that
  // it holds for both: 3 and 4 give 3.
  return [...groupBy(items, ({ counter, grade }) => counter ?? grade).values()].map(some => ({
    items: some.map(({ item }) => item),
    grade: Math.min(...some.map(({ grade }) => grade)) as Grade,
    counter: some[0]!.counter,
  }));
}

/** `street` is there for what has happened on an earlier one. */
function tellWould({ items, grade, counter }: WouldGroup, verb: string, street: string | null): string {
  const gradeSp = grade >= 4 ? '' : `${gradeWordAt(grade)} `;
  const common = { ListCap: linkedWordList(items, true), gradeSp, where: street ? ` on the ${street}` : '' };
  // Raises and bets take the street directly, "raised the flop", while a fold needs "on". Hence
  // `where` replaces the one in `common`.
  if (counter && (isAggressiveKind(counter) || counter === 'fold')) {
    const where = street ? ` ${counter === 'fold' ? 'on ' : ''}the ${street}` : '';
    return copyText('read.line_filter.rung.would_active', { ...common, topPast: PAST_TENSE[counter], where });
  }
  if (counter) {
    const key = `read.line_filter.rung.would_passive${street ? '_before' : ''}` as const;
    return copyText(key, { ...common, topBase: BASE_VERBS[counter], topPast: PAST_TENSE[counter] });
  }
  const how = {
    ...common,
    verb: verb === 'do' && !areSeveral(items) ? 'does' : thirdPerson(verb, areSeveral(items)),
    grade: gradeWordAt(grade),
  };
  // Without a counter the grade is 2 at most, as addItem lets nothing higher into `wouldnt`. So 2
  // is seldom, and 0 or 1 is rarely.
  return copyText(grade >= 2 ? 'read.line_filter.rung.seldom' : 'read.line_filter.rung.rarely', how);
}

/** "[Sets](…) would" goes on in the middle of a sentence, and "Kx" stays. */
const withoutCapital = (text: string) => text.replace(/^\[?[A-Z](?!x\b)/, start => start.toLowerCase());

/** "Sets would have raised the flop, and overpairs the turn." */
function wouldOnBoth([one, other]: readonly ToldRung[]): string | null {
  // One sentence can stand for both streets only if each has a single group and no doers, whom it
  // would leave out. Otherwise null, and the rungs are told apart.
  const [a, b] = [one!, other!].map(({ groups, hasDoers }) => (hasDoers || groups.length !== 1 ? null : groups[0]!));
  if (!a?.counter || !b?.counter || a.counter !== b.counter || !isAggressiveKind(a.counter)) return null;
  return copyText('read.line_filter.rung.would_active_two', {
    ListCap: linkedWordList(a.items, true),
    gradeSp: a.grade >= 4 ? '' : `${gradeWordAt(a.grade)} `,
    topPast: PAST_TENSE[a.counter],
    street: one!.street,
    listB: linkedWordList(b.items),
    streetB: other!.street,
  });
}

type CloserFacts = {
  story: Mechanism | undefined;
  rungs: readonly LineRung[];
  hand: NonNullable<LineReadOptions['hand']>;
  seed: number;
};

/** What is left for the player. */
function readCloser(classes: readonly LineFilterClass[], { story, rungs, hand, seed }: CloserFacts) {
  const { truths, isBetting } = hand;
  // A rung done mainly by threats has already said that he is strong, so the closer would repeat
  // it. The share is the one that tellDoers asks for, but taken over all doers.
  const isToldAlready = rungs.some(
    ({ doers, actionMass }) =>
      doers.length > 0 && doers.every(({ isThreat }) => isThreat) && tookMassOf(doers) >= 0.6 * actionMass,
  );
  // Being behind comes first, before any talk of hands that pay.
  if (truths.behind >= 0.6 && !isToldAlready && !story?.tellsStanding) {
    return { kind: 'beats', text: copyText('read.line_filter.closer.beats', {}, { seed, salt: 5 }) };
  }
  const [payer] = isBetting && truths.isPaid ? classes.flatMap(payingIn).sort((a, b) => b.mass - a.mass) : [];
  if (payer) {
    const word = pluralClassWord(payer.word);
    const words = { word, key: payer.key, call: thirdPerson('call', isPluralWord(word)) };
    return { kind: 'pays', text: copyText('read.line_filter.closer.pays_with', words) };
  }
  return truths.ahead >= 0.6 ? { kind: 'pays', text: copyText('read.line_filter.closer.pays') } : null;
}

function payingIn({ key, word, role, arrives, response }: LineFilterClass) {
  const isPaying = role === 'customer' && arrives >= 0.02 && response && response.call >= 0.5;
  // An unknown share of worse hands counts as 0, so such a class isn't named as a payer. Mass
  // weighs presence by calls: 0.10 × 0.6 = 0.06 comes before 0.08 × 0.7 = 0.056.
  return isPaying && (response.worse_share_of_calls ?? 0) >= 0.6 ? [{ key, word, mass: arrives * response.call }] : [];
}
