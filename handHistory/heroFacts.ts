import type { HandFlags, PotTypeKey, ScriptAction } from './handRecord';
import type { Player } from './players';
import type { PlayedHand } from './playThrough';
import { staysIn } from './potType';

const LETTERS: Partial<Record<string, string>> = { fold: 'F', call: 'C', raise: 'R', check: 'X', bet: 'B' };

/** What the hero did on a street, in order: a call and then a raise give "C/R". */
export function heroLetters(street: ScriptAction[], hero: Player | undefined): string {
  const own = street.filter(({ playerIndex }) => playerIndex === hero?.index);
  return own.flatMap(({ action }) => LETTERS[action.type] ?? []).join('/');
}

/**
 * Before the flop a fold counts only when it was all he did. A hero to whom everybody folded has "W"; one who had no
 * decision, since he or all others were all-in, has no letter.
 */
export function heroPreflopLetters({ hero, actions, players, folded }: PlayedHand): string {
  const letters = heroLetters(actions.preflop, hero);
  if (letters) return letters.replace('/F', '');
  if (!hero) return 'F';
  return folded.size === players.length - 1 ? 'W' : '';
}

export function heroPreflopFlags({ hero, actions }: PlayedHand, potType: PotTypeKey) {
  const { preflop, flop, turn, river } = actions;
  const isHeros = ({ playerIndex }: ScriptAction) => playerIndex === hero?.index;
  const first = preflop.find(entry => isHeros(entry) && staysIn(entry))?.action.type;
  const isVPIP = first !== undefined && first !== 'check';
  const raises = preflop.filter(({ action }) => action.type === 'raise');
  // Which raise of the hand was the hero's first: 1 is the open, 2 the 3-bet. 0 when he never raised.
  const raiseNumber = raises.findIndex(isHeros) + 1;
  const facingOpen = heroFacingOpen(preflop, hero);

  return {
    isVPIP,
    isPFR: first === 'raise',
    isHeroAllIn: [preflop, flop, turn, river].some(street => street.some(e => isHeros(e) && e.action.allin)),
    heroPos: hero?.pos ?? '',
    isHero2B: potType === 'srp' && raiseNumber === 1,
    isHero3B: facingOpen === 'raise',
    isHero3BOpp: facingOpen !== undefined,
    isHero4B: potType === '4bp' && raiseNumber === 3,
    isHero5B: potType === '5bp+' && raiseNumber === 4,
  } satisfies Partial<HandFlags>;
}

/** What the hero did when exactly one raise stood before him. */
function heroFacingOpen(preflop: ScriptAction[], hero: Player | undefined): string | undefined {
  let raises = 0;
  for (const { action, playerIndex } of preflop) {
    if (raises === 1 && playerIndex === hero?.index && action.type !== 'bet-returned') return action.type;
    if (action.type === 'raise') raises++;
  }
  return undefined;
}
