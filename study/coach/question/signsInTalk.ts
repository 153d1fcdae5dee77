import { readSigns, type Sign } from '../../../reading/signs';
import { isOwnDeed } from './handInWords';

/** What a message can take up: the one before it, and which of the player's decisions that was about, by its place in the hand. */
export type SaidBefore = { text: string; decision: number | null };

/** Whoever writes more has said by then what he asks about. */
const MOST_EARLIER = 40;

/** "So that's what percent?" is understood by what stands before it and by the hand, which follow here behind the text. */
export function signsInTalk(text: string, before: SaidBefore | null, hand = ''): Sign[] {
  const ofHand = readSigns(hand).map((sign): Sign => ({ ...sign, said: 'hand' }));
  const spokenOf = ofHand.filter(isOwnDeed)[before?.decision ?? -1];
  const earlier = before ? readSigns(before.text).slice(0, MOST_EARLIER) : [];
  return [
    ...readSigns(text),
    ...earlier.map((sign): Sign => ({ ...sign, said: 'earlier' })),
    ...ofHand.map((sign): Sign => (sign === spokenOf ? { ...sign, said: 'spoken' } : sign)),
  ];
}
