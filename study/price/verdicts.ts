import { capitalized } from '../../words/forms';
import { type OpenCall, wantedWords } from './openCall';
import { percentOf } from './potOdds';

/** All that speaks for or against a call, in equity from 0 to 1. */
export type PriceFacts = {
  /** What a call needs. */
  needed: number;
  /** Against all hands with which he came to the street, and against strong ones alone. */
  all: number;
  strong: number;
  /** What is right against both. Null where that isn't clear. */
  sure: 'call' | 'fold' | null;
  /** Against the hands with which the solver bets, and what is right there even if people bluff half as much or twice. */
  solved: { equity: number; sure: 'call' | 'fold' | null } | null;
  isRiver: boolean;
  /** So many of his bets have to be bluffs for a call, and so many on the river nearly always are. */
  bluffsWanted: number;
  fewBluffs: number;
  /** What to do where that depends on his bluffs. Null where it doesn't. */
  open: OpenCall | null;
};

export type Verdict = {
  play: 'call' | 'fold' | null;
  /** Sure whatever he holds, right against most players, or only to be leant to: that is never graded. */
  is: 'sure' | 'right' | 'lean';
  when: (facts: PriceFacts) => boolean;
  /** Follows on the figures. */
  because: (facts: PriceFacts) => string;
};

const eitherWay = (play: string) => () => `, so a ${play} is right either way.`;
const bySolver = ({ solved }: PriceFacts) =>
  `. Against the hands with which the solver makes such a bet it has ${percentOf(solved!.equity)}, so it is a ${solved!.sure}.`;
const byBluffs = ({ open }: PriceFacts) => `. ${wantedWords(open!)} ${open!.reason}`;

/** The first that holds decides. */
export const VERDICTS: Verdict[] = [
  { play: 'call', is: 'sure', when: it => it.sure === 'call', because: eitherWay('call') },
  { play: 'fold', is: 'sure', when: it => it.sure === 'fold', because: eitherWay('fold') },
  { play: 'call', is: 'right', when: it => it.solved?.sure === 'call', because: bySolver },
  { play: 'fold', is: 'right', when: it => it.solved?.sure === 'fold', because: bySolver },
  {
    play: 'call',
    is: 'right',
    when: it => it.isRiver && it.bluffsWanted <= it.fewBluffs && (it.solved?.equity ?? 1) >= it.needed,
    because: it =>
      it.bluffsWanted > 0
        ? `. So it pays if only ${percentOf(it.bluffsWanted)} of his bets are bluffs, which makes it a call.`
        : eitherWay('call')(),
  },
  { play: 'call', is: 'lean', when: it => it.open?.lean === 'call', because: byBluffs },
  { play: 'fold', is: 'lean', when: it => it.open?.lean === 'fold', because: byBluffs },
  { play: null, is: 'lean', when: it => it.open !== null, because: byBluffs },
  {
    play: 'call',
    is: 'lean',
    when: it => Math.min(it.all, it.strong) > it.needed,
    because: () => ', so it is a call even then, if only just.',
  },
  {
    play: 'fold',
    is: 'lean',
    when: it => Math.max(it.all, it.strong) < it.needed,
    because: () => ', so it is a fold even against all, if only just.',
  },
  { play: null, is: 'lean', when: () => true, because: () => ', so it depends on what he bets with.' },
];

export const verdictOn = (facts: PriceFacts) => VERDICTS.find(({ when }) => when(facts))!;

/** "Call with QhJh", "Rather fold QhJh" */
export function verdictHeadline({ play, is }: Verdict, name: string): string {
  if (play === null) return `It's close with ${name}`;
  const words = play === 'call' ? `call with ${name}` : `fold ${name}`;
  return is === 'lean' ? `Rather ${words}` : capitalized(words);
}

/** A raise beside a right call, by what the hand has against those that pay it. Before the river nobody knows what the better play is. */
export const RAISES = [
  {
    // Who wins two of three times can bear that some of them raise again.
    from: 2 / 3,
    isRiver: true,
    isBetter: true,
    headline: 'Raise',
    because: (name: string) => `A raise wins more than a call: ${name} beats most hands that pay it, too.`,
  },
  {
    from: 0.5,
    isRiver: false,
    isBetter: false,
    headline: 'Call or raise',
    because: (name: string) => `A raise is as good: ${name} beats half of the hands that pay it, too.`,
  },
];
