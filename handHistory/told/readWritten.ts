import type { HandRecord } from '../handRecord';
import type { ParsedHand } from '../parsedHand';
import { parseHands } from '../parser';
import { toHandRecord } from '../toHandRecord';

/** The record of a hand that was written down by `writeTold`, also of one that waits for the hero. */
export function readWritten(text: string, { isOver }: { isOver: boolean }): HandRecord {
  const [parsed] = parseHands(text).parsedHands;
  if (!parsed) throw new Error('A hand was written so that it can not be read');
  const record = isOver ? toHandRecord(parsed) : unfinishedRecord(parsed);
  const isWon = parsed.showdown.some(({ type }) => type === 'collect');
  return isWon ? record : { ...record, info: { ...record.info, heroWinning: 0, heroWinningBB: 0 } };
}

/** The last bet still stands, and nothing is won or lost yet. */
function unfinishedRecord(parsed: ParsedHand): HandRecord {
  const standing = (['preflop', 'flop', 'turn', 'river'] as const).map(street => [
    street,
    parsed[street].filter(({ type }) => type !== 'bet-returned'),
  ]);
  const hand: ParsedHand = { ...parsed, ...Object.fromEntries(standing) };
  // Who neither posts nor acts counts as away. So everybody who is still to act folds, and his fold is taken out again.
  const isWaiting = (name: string) => ![...hand.posts, ...hand.preflop].some(({ player }) => player === name);
  const waiting = hand.seats.filter(({ player }) => isWaiting(player));
  const folds = waiting.map(({ player, metadata }) => ({ player, type: 'fold' as const, metadata }));
  const record = toHandRecord({ ...hand, preflop: [...hand.preflop, ...folds] });
  const { actionScript, info, preflopSummary } = record;
  const end = actionScript.length - folds.length;
  return {
    ...record,
    actionScript: folds.length > 0 ? actionScript.slice(0, end) : actionScript,
    info: {
      ...info,
      potType: info.potType === 'walk' ? '' : info.potType,
    },
    ...(isWaiting(hand.hero!) && { preflopSummary: { ...preflopSummary, heroPreflopSummary: '' } }),
  };
}
