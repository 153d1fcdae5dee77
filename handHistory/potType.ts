import type { PotTypeKey, ScriptAction } from './handRecord';

/** Players are named by their index. */
type PreflopFacts = {
  isAllIn: boolean;
  isFoldedRound: boolean;
  /** Who called before the first raise. */
  limpers: number[];
  raisers: number[];
  /** The first who called between the first two raises. */
  coldCaller?: number;
  /** Absent when the hand was only watched. */
  hero?: number;
};

// The first rule that holds decides, so the order matters.
const POT_TYPES: { potType: PotTypeKey; when: (facts: PreflopFacts) => boolean }[] = [
  { potType: 'aipf', when: f => f.isAllIn },
  { potType: 'walk', when: f => f.isFoldedRound },
  { potType: 'limped', when: f => f.raisers.length === 0 },
  { potType: 'lp1', when: f => f.limpers.length > 0 && f.raisers.length === 1 },
  { potType: 'lp2', when: f => f.raisers.length === 2 && f.limpers.includes(f.raisers[1]!) },
  {
    potType: 'lp3',
    when: f => f.raisers.length === 3 && f.limpers.includes(f.raisers[1]!) && f.raisers[2] === f.raisers[0],
  },
  { potType: 'limped', when: f => f.limpers.length > 0 },
  { potType: 'srp', when: f => f.raisers.length === 1 },
  { potType: 'sqz_caller', when: f => f.raisers.length === 2 && f.hero !== undefined && f.coldCaller === f.hero },
  { potType: 'sqz_opener', when: f => f.raisers.length === 2 && f.coldCaller !== undefined && f.raisers[0] === f.hero },
  { potType: '3bp', when: f => f.raisers.length === 2 },
  { potType: 'c4bp', when: f => f.raisers.length === 3 && isColdRaise(f.raisers) && f.raisers[2] !== f.hero },
  { potType: '4bp', when: f => f.raisers.length === 3 },
];

export function classifyPotType(preflop: ScriptAction[], hero: number | undefined): PotTypeKey {
  const raisers: number[] = [];
  const callers: number[][] = [[], []];
  let isFoldedRound = true;
  let isAllIn = false;
  for (const entry of preflop) {
    const { action, playerIndex } = entry;
    if (action.allin) isAllIn = true;
    if (action.type === 'raise') raisers.push(playerIndex);
    if (action.type === 'call') callers[raisers.length]?.push(playerIndex);
    if (staysIn(entry)) isFoldedRound = false;
  }
  const [limpers = [], coldCallers = []] = callers;
  const facts = { isAllIn, isFoldedRound, limpers, raisers, coldCaller: coldCallers[0], hero };
  return POT_TYPES.find(({ when }) => when(facts))?.potType ?? '5bp+';
}

/** A check, call, bet or raise. */
export const staysIn = ({ action }: ScriptAction) => action.type !== 'fold' && action.type !== 'bet-returned';

/** The third raise came from somebody who had not raised before. */
const isColdRaise = ([first, second, third]: number[]) => third !== first && third !== second;
