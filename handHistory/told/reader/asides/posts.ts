import { numberAt } from '../../../../reading/figures';
import type { Sign } from '../../../../reading/signs';
import type { LineSize, ToldLine, ToldSeat } from '../../line';
import type { Pointed } from '../lineOf';
import { sentenceBefore } from './sentences';

/** Whether there are antes. Null where the text says nothing about them. */
export function readAnte(signs: readonly Sign[], pointed: Pointed): boolean | null {
  const at = signs.findLastIndex(({ text }) => /^antes?$/.test(text));
  if (at >= 0) return !signs.slice(Math.max(0, at - 3), at).some(({ text }) => /^(?:no|without|zero)$/.test(text));
  const third = thirdPost(signs, pointed);
  if (third) return third.isAnte || null;
  return signs.some(({ text }) => /^(?:spins?|sngs?)$/.test(text)) ? false : null;
}

/** "500/1000/125" names an ante, "2/5/10" a straddle. */
function thirdPost(signs: readonly Sign[], pointed: Pointed): { isAnte: boolean; size: LineSize } | null {
  const bigBlind = [...pointed].findLast(([, word]) => word === 'blinds')?.[0];
  if (bigBlind === undefined || signs[bigBlind + 1]?.text !== '/' || signs[bigBlind + 2]?.kind !== 'figure')
    return null;
  const amount = numberAt(signs, bigBlind + 2)!;
  return { isAnte: amount <= numberAt(signs, bigBlind)!, size: { unit: 'money', amount } };
}

/** Who has straddled, and to how much. */
export function readStraddle(signs: readonly Sign[], pointed: Pointed): ToldLine['straddle'] | null {
  const third = thirdPost(signs, pointed);
  const posted = third && !third.isAnte ? third.size : null;
  const places = signs.flatMap(({ text }, at) =>
    /^(?:re)?straddl/.test(text) && !DENIED.test(sentenceBefore(signs, at)) ? at : [],
  );
  if (places.length === 0) return posted && { by: null, size: posted };
  return {
    by: first(places, at => straddlerAt(signs, at)),
    size: posted ?? first(places, at => sizeAt(signs, at, pointed)),
  };
}

/** "No straddle", "nobody ever straddles here" */
const DENIED = /\b(?:no|not|without|nobody|never|ever|if|sometimes|often|usually|\w+n['’]t)\b/;

function first<Found>(places: readonly number[], find: (at: number) => Found | null): Found | null {
  for (const at of places) {
    const found = find(at);
    if (found) return found;
  }
  return null;
}

const STRADDLERS: [RegExp, 'hero' | ToldSeat][] = [
  [/^(?:i|i['’]?m|hero|we)$/, 'hero'],
  [/^(?:utg|gun)$/, 'UTG'],
  [/^(?:btn|bu|button|dealer)$/, 'BU'],
  [/^(?:co|cutoff)$/, 'CO'],
];
const straddlerCalled = ({ text }: Sign) => STRADDLERS.find(([word]) => word.test(text))?.[1] ?? null;

/** "UTG posts a $10 straddle", "I'm in the straddle", "a straddle on the button" */
function straddlerAt(signs: readonly Sign[], at: number): 'hero' | ToldSeat | null {
  const before = signs.slice(0, at).findLast(({ text, kind }) => kind !== 'figure' && !BETWEEN.test(text));
  const behind = /^(?:on|from|in|by)$/.test(signs[at + 1]?.text ?? '')
    ? signs.slice(at + 2).find(({ text }) => !BETWEEN.test(text))
    : undefined;
  return (before && straddlerCalled(before)) ?? (behind && straddlerCalled(behind)) ?? null;
}
const BETWEEN = /^(?:an?|the|has|have|had|is|am|was|puts?|posts?|posted|on|in|with|live|under|double|dollars?|\$)$/;

/** "A $6 straddle", "straddles to 10", "the straddle is on for 10". A bet is told behind a comma. */
function sizeAt(signs: readonly Sign[], at: number, pointed: Pointed): LineSize | null {
  const end = signs.findIndex(({ kind }, i) => i > at && kind === 'mark' && signs[i]!.text !== '(');
  const near = [
    at - 1,
    at - 2,
    ...signs.slice(at + 1, end < 0 ? at + 6 : Math.min(end, at + 6)).map((_, i) => at + 1 + i),
  ];
  const place = near.find(one => signs[one]?.kind === 'figure' && pointed.get(one) !== 'blinds');
  if (place === undefined) return null;
  const amount = numberAt(signs, place);
  const isBb = signs[place]!.text.endsWith('bb') || signs[place + 1]?.text === 'bb';
  return amount ? { unit: isBb ? 'bb' : 'money', amount } : null;
}
