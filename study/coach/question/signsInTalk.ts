import { readSigns, type Sign } from '../../../handHistory/told/reader/signs';

/** Whoever writes more has said by then what he asks about. */
const MOST_EARLIER = 40;

/** "So that's what percent?" is understood by what stands before it, which follows here behind the text. */
export function signsInTalk(text: string, earlier: string | null): Sign[] {
  const before = earlier ? readSigns(earlier).slice(0, MOST_EARLIER) : [];
  return [...readSigns(text), ...before.map(sign => ({ ...sign, isEarlier: true }))];
}
