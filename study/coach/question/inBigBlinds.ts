import type { HandRecord } from '../../../handHistory/handRecord';
import type { Asked } from './asked';
import type { AskedSize } from './sizes';

/** "If he bets $20?", "What if I make it 1200?" The same question with its sizes in big blinds. */
export function inBigBlinds(asked: Asked, { header, info }: HandRecord): Asked {
  const counted = (size: AskedSize | null): AskedSize | null => {
    if (!size || !('bb' in size)) return size;
    // Nobody can bet more than there is.
    const isMoney = size.unit === 'money' || (size.unit === 'open' && size.bb > info.effStack);
    return isMoney ? { bb: size.bb / header.bb } : size;
  };
  return {
    ...asked,
    size: counted(asked.size),
    supposed: asked.supposed.map(play => ({ ...play, size: counted(play.size) })),
  };
}
