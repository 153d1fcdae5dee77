import { sumOf } from '../../figures/sums';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import type { Words } from '../../words/fillText';
import { type CopyPart, copyParts } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import type { DeckCounts, LookAhead } from '../outlook/nextCards';
import { type Showdown, showdownOf } from '../outlook/showdown';
import { asBluffs, classDisplayName, isUnmade, ownDrawName, ownHandName, withHands } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import { betsIn, type FamilyAnswer, foldCallRaise, type ReadDecision } from '../readDecision';

/** One story of why a hand plays as it does. */
export type Mechanism<Id extends string = string> = {
  id: Id;
  /** Which of his hands it is about: what his line says is told of them alone. Threats are those that beat the player. */
  hisHands: 'all' | 'threats' | 'others';
  /** It says itself how the hand stands against his, so his line doesn't add that most of them beat it. */
  tellsStanding?: true;
  /** The tag that says the same. Whoever reads the story needs no such tag. */
  tag?: string;
  /** Whether it is true of the hand. */
  when: (it: MechanismContext) => boolean;
  /** The plain figures behind it. */
  evidence: (it: MechanismContext) => string;
  /** Null where it says nothing to a decision of this kind, and leaves the word to the next one. */
  voice: ((it: MechanismContext) => CopyPart[]) | null;
  /** For a decision that is close. */
  close: ((it: MechanismContext) => CopyPart[]) | null;
};

/** For a story that is told alike whether the decision is close or not. */
export const inEveryRegister = (voice: Mechanism['voice']) => ({ voice, close: voice });

/** Everything that the stories are told from. */
export type MechanismContext = ReadDecision & {
  deck: DeckCounts | null;
  price: StepFacts['PRICE'] | undefined;
  showdown: Showdown | null;
  /** "your pair of sevens" */
  heroName: string;
  /** "nut flush draw" */
  drawName: string | null;
  /** One of the wordings, always the same for the same decision. */
  say: (key: CopyKey, salt: number, slots?: Words) => CopyPart[];
};

export function mechanismContext(decision: ReadDecision, lookAhead: LookAhead | null): MechanismContext {
  const { facts, hero, seed, street } = decision;
  const desc = facts.STANDING?.desc ?? '';
  return {
    ...decision,
    deck: lookAhead?.counts ?? null,
    price: facts.PRICE,
    showdown: showdownOf(facts.SHOWDOWN_PRICE),
    heroName: desc ? ownHandName(desc, hero) : 'your hand',
    drawName: street === 'river' ? null : ownDrawName(desc),
    say: (key, salt, slots) => copyParts(key, slots, { seed, salt }),
  };
}

const MOST_NAMES = 2;
type NamedFamily = Pick<FamilyAnswer, 'family' | 'share' | 'eq'>;

/**
 * "top pair and sets": the families on one side of the hand, where two names stand for at least half of them all, which are
 * `total` of his range. Null where they don't, or "mostly" would be wrong.
 */
function mostlyNamed(
  families: readonly NamedFamily[],
  side: 'beaten' | 'better',
  total: number,
  nameOf = (family: string) => withHands(classDisplayName(family)),
): string | null {
  const shares = new Map<string, number>();
  for (const { family, share, eq } of families) {
    if (side === 'beaten' ? eq < 0.6 : eq > 0.4) continue;
    const name = nameOf(family);
    shares.set(name, (shares.get(name) ?? 0) + share);
  }
  const named = [...shares].sort(([, a], [, b]) => b - a).slice(0, MOST_NAMES);
  const isMost = total > 0 && sumOf(named, ([, share]) => share) >= total / 2;
  const names = joinList(named.filter(([, share]) => share >= 0.1 * total).map(([name]) => name));
  return isMost ? names.replace(/-high hands(?= and \w+-high hands$)/, '-high') : null;
}

const thatDo = (families: readonly FamilyAnswer[], doing: (actions: FamilyAnswer['actions']) => number) =>
  families.map(({ actions, share, ...family }) => ({ ...family, share: share * doing(actions) }));

/** Who bets after a check with hands that beat the player. */
export function betterBettors({ families, truths: { check } }: ReadDecision): string | null {
  const { share, ahead, even } = check!.bets;
  return mostlyNamed(thatDo(families.check, betsIn), 'better', share * (1 - ahead - even));
}
export const beatenBettors = ({ families, truths: { bluffs } }: ReadDecision) =>
  mostlyNamed(thatDo(families.check, betsIn), 'beaten', bluffs);

/** Those of them without a pair of their own. */
export function bluffingHands({ families, truths: { bluffs } }: ReadDecision): string | null {
  const unmade = families.check.filter(({ family }) => isUnmade(family));
  return mostlyNamed(thatDo(unmade, betsIn), 'beaten', bluffs, bluffName);
}
const bluffName = (family: string) => asBluffs(classDisplayName(family));

/** Who calls the bet or raise although the player beats him. */
export function payers({ families, truths: { bet } }: ReadDecision): string | null {
  const { share, ahead } = bet!.calls;
  return mostlyNamed(
    thatDo(families.bet, actions => foldCallRaise(actions).call),
    'beaten',
    share * ahead,
  );
}

const familiesOf = ({ facts: { RANGE: range } }: ReadDecision): NamedFamily[] =>
  Object.entries(range?.shown ?? {}).map(([family, found]) => ({ family, ...found }));

/** Whom the player beats and whom he doesn't, of all that he can meet. */
export const beatenHands = (it: ReadDecision) => mostlyNamed(familiesOf(it), 'beaten', it.truths.ahead);
export const betterHands = (it: ReadDecision) => mostlyNamed(familiesOf(it), 'better', it.truths.behind);

/** Whom the player beats of those without a pair of their own. Null where others are more than a few of them. */
export function bluffs(it: ReadDecision): string | null {
  const beaten = familiesOf(it).filter(({ eq }) => eq >= 0.6);
  const unmade = beaten.filter(({ family }) => isUnmade(family));
  const isAll = sumOf(unmade, ({ share }) => share) >= 0.8 * sumOf(beaten, ({ share }) => share);
  return isAll ? mostlyNamed(unmade, 'beaten', it.truths.ahead, bluffName) : null;
}

/** The player has no pair, and neither has much of what beats him. */
export function losesToBluffs(it: ReadDecision): boolean {
  if (!isUnmade(it.facts.STANDING?.desc ?? 'pair')) return false;
  const better = familiesOf(it).filter(({ eq, family }) => eq <= 0.4 && isUnmade(family));
  return sumOf(better, ({ share }) => share) >= 0.3 * it.truths.behind;
}
