import type { BettingStreet } from '../../../handHistory/handRecord';
import type { ActionKind } from '../../../poker/actionCodes';
import { type AskedSubject, type CoachQuestion, JUDGED } from './coachQuestion';
import { AFTER_FLOP, SEVERAL_TIMES } from './wording/reading';

const OF_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'verdict', 'mistakes', 'frequency', 'unknown'];

/** What a question asks of each street, where it speaks of several. Else the question itself. */
export function streetByStreet(question: CoachQuestion, text: string): CoachQuestion[] {
  const sizes = sizesInTurn(question, text);
  if (sizes.length > 1) return sizes;
  // "So on a blank river I go for three streets?" The last of them is what is open.
  if (question.card && question.streets.length > AFTER_FLOP.length && !question.isAboutOpponent)
    return [{ ...question, streets: [] }];
  if (isOfEachTime(question, text)) return [{ ...question, streets: ALL_STREETS }];
  if (!OF_PLAY.includes(question.subject) || question.isAboutOpponent) return [question];
  const asked = { ...question, holdings: [], size: null, isPast: false, condition: null };
  const line = lineIn(text.toLowerCase());
  if (line) return line.map(one => ({ ...asked, ...one, subject: 'asGood' }));
  const [, ...apart] = APART.exec(text.toLowerCase()) ?? [];
  const [earlier, later] = apart.map(street => [street as BettingStreet]);
  if (!earlier || apart[0] === apart[1] || question.subject !== 'comparison' || question.condition) return [question];
  const isOfCall = question.actions.some(type => type === 'call' || type === 'fold');
  return [
    // What has changed is his range, and the price.
    { ...asked, streets: earlier, ...(isOfCall ? { subject: 'equity', actions: ['call'] } : { actions: [] }) },
    { ...asked, streets: later!, actions: [] },
  ];
}

/** "I called down like a donkey. How bad?" But "Triple barreled. Was the last one spew?" is about that one. */
const isOfEachTime = ({ subject, actions, isPast, isAboutOpponent, condition, size }: CoachQuestion, text: string) =>
  JUDGED.includes(subject) &&
  actions.length > 0 &&
  isPast &&
  !(isAboutOpponent || condition || size) &&
  SEVERAL_TIMES.test(text) &&
  !/\b(?:flop|turn|river|last|final|end)\b/i.test(text);
const ALL_STREETS: BettingStreet[] = ['preflop', ...AFTER_FLOP];

const OF_OWN_SIZE: readonly AskedSubject[] = ['sizing', 'verdict', 'mistakes'];
const IN_TURN = /(?<![\w.])\d+(?:\.\d+)?(?: ?bbs?)?(?:,? (?:and )?then \d+(?:\.\d+)?(?: ?bbs?)?)+/i;

/** "My sizes, 3 then 8. Good?" Each bet is found by its size. */
function sizesInTurn(question: CoachQuestion, text: string): CoachQuestion[] {
  const [said = ''] = (OF_OWN_SIZE.includes(question.subject) && !question.isAboutOpponent && IN_TURN.exec(text)) || [];
  return (said.match(/\d+(?:\.\d+)?/g) ?? []).map(bb => ({
    ...question,
    subject: 'mistakes',
    actions: ['bet'],
    size: { bb: Number(bb), unit: 'open' },
    otherSize: null,
    streets: [],
    figures: [bb],
    isPast: true,
  }));
}

/** "Why call the turn but fold the river?" */
const APART = /\bwhy\b[^?]*\b(flop|turn|river)\b[^?]*\b(?:but|and|yet|then)\b[^?]*\b(flop|turn|river)\b/;

const DEED = /(check|bet|call|fold|raise|give up)(?: (?:on )?(?:the )?(flop|turn|river))?/;
const NEXT = /(?:[ ,/-]+(?:(?:and|then|just) )*)/;
const DEEDS = new RegExp(`\\b${DEED.source}(?:${NEXT.source}${DEED.source})+\\b`);

/** "So the best line is check, check, fold?" Null where no line is told: "check, call" may be on one street, and "call, raise, fold" a choice. */
function lineIn(text: string): Pick<CoachQuestion, 'streets' | 'actions'>[] | null {
  const found = DEEDS.exec(text);
  // "Flop raise, turn bet" names them the other way round.
  if (!found || /\b(?:flop|turn|river) $|\bwhy\b/.test(text.slice(0, found.index))) return null;
  const deeds = [...found[0].matchAll(new RegExp(DEED, 'g'))];
  const isNamed = deeds.every(([, deed, street], at) => street || (at > 0 && deed === 'give up'));
  const isRepeated = new Set(deeds.map(([, deed]) => deed)).size < deeds.length;
  const isOfEach = deeds.length === AFTER_FLOP.length && (isRepeated || /\b(?:line|plan)\b/.test(text));
  if (!isNamed && !isOfEach) return null;
  let next = 0;
  const line = deeds.map(([, deed, street]) => {
    const place = street ? AFTER_FLOP.indexOf(street as BettingStreet) : next;
    next = place + 1;
    const actions: ActionKind[] = deed === 'give up' ? ['check', 'fold'] : [deed as ActionKind];
    return { place, actions };
  });
  const isInOrder = line.every(({ place }, at) => place < AFTER_FLOP.length && place > (line[at - 1]?.place ?? -1));
  return isInOrder ? line.map(({ place, actions }) => ({ streets: [AFTER_FLOP[place]!], actions })) : null;
}
