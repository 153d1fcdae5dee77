import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { type FamilyStanding, type RangePart, SIDES } from '../../readWorker/record/handFigures';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import type { Words } from '../../words/fillText';
import { type CopyPart, copyParts } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import type { DeckCounts, LookAhead } from '../outlook/nextCards';
import { type Showdown, showdownOf } from '../outlook/showdown';
import { asBluffs, classDisplayName, isUnmade, ownDrawName, ownHandName, withHands } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import type { ReadDecision } from '../readDecision';

/** One story of why a hand plays as it does. */
export type Mechanism<Id extends string = string> = {
  id: Id;
  /** Which of his hands it is about: what his line says is told of them alone. Threats are those that beat the player. */
  hisHands: 'all' | 'threats' | 'others';
  /** It says itself how the hand stands against his, so his line doesn't add that most of them beat it. */
  tellsStanding?: true;
  /** The tag that says the same. Whoever reads the story needs no such tag. */
  tag?: string;
  /** Which decisions it is for. */
  when: (it: MechanismContext) => boolean;
  /** What its words claim of the hand. Where the solve denies that, the word is left to the next story. */
  isTrue?: (it: MechanismContext) => boolean;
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
    stab: decision.truths.check?.bets.share ?? decision.stab,
    deck: lookAhead?.counts ?? null,
    price: facts.PRICE,
    showdown: showdownOf(facts.SHOWDOWN_PRICE),
    heroName: desc ? ownHandName(desc, hero) : 'your hand',
    drawName: street === 'river' ? null : ownDrawName(desc),
    say: (key, salt, slots) => copyParts(key, slots, { seed, salt }),
  };
}

export const isCheck = ({ played }: MechanismContext) => played.play === 'check';
export const isBet = ({ played }: MechanismContext) => played.play === 'bet';
export const isRiver = ({ street }: MechanismContext) => street === 'river';
/** How much of his range folds to the bet or raise. */
export const folds = ({ truths: { bet } }: MechanismContext) => bet?.folds.share ?? 0;

const MOST_NAMES = 2;
/** So little of his range is nobody. */
const LEAST_NAMED = 0.02;

/**
 * "top pair and sets": whose hands are most of those in a part of his range that the player beats, or doesn't. Null where two names
 * don't stand for half of them, or "mostly" would be wrong. A name with many hands on the other side, too, means nobody.
 */
function mostlyNamed(
  { share: partShare, families }: RangePart,
  side: Side,
  { isMeant = () => true, nameOf = family => withHands(classDisplayName(family)) }: Naming = {},
): string | null {
  const total = shareIn(Object.values(families), side);
  const meant = Object.entries(families).filter(([family]) => isMeant(family));
  const named = [...groupBy(meant, ([family]) => nameOf(family))]
    .map(([name, some]) => {
      const standings = some.map(([, standing]) => standing);
      const share = shareIn(standings, side);
      return { name, share, isOnSide: share >= 0.6 * sumOf(SIDES, one => shareIn(standings, one)) };
    })
    .filter(({ share, isOnSide }) => isOnSide && share >= 0.1 * total)
    .sort((a, b) => b.share - a.share)
    .slice(0, MOST_NAMES);
  if (partShare * total < LEAST_NAMED || sumOf(named, ({ share }) => share) < total / 2) return null;
  return joinList(named.map(({ name }) => name)).replace(/-high hands(?= and \w+-high hands$)/, '-high');
}
type Side = (typeof SIDES)[number];
type Naming = { isMeant?: (family: string) => boolean; nameOf?: (family: string) => string };

const shareIn = (standings: readonly FamilyStanding[], side: Side) => sumOf(standings, standing => standing[side]);
const unmadeShare = ({ families }: RangePart, side: Side) =>
  shareIn(
    Object.entries(families).flatMap(([family, standing]) => (isUnmade(family) ? standing : [])),
    side,
  );

/** As those who do something: "top pair hands have you beat". */
export const asSeveral = (names: string | null) => (names === null || names.endsWith('s') ? names : `${names} hands`);

/** Who bets after a check: those that beat the player, and those that he beats. */
export const betterBettors = ({ truths: { check } }: ReadDecision) => asSeveral(mostlyNamed(check!.bets, 'behind'));
export const beatenBettors = ({ truths: { check } }: ReadDecision) => asSeveral(mostlyNamed(check!.bets, 'ahead'));

/** Those of them without a pair of their own. */
const asBluffers: Naming = { isMeant: isUnmade, nameOf: family => asBluffs(classDisplayName(family)) };
export const bluffingHands = ({ truths: { check } }: ReadDecision) => mostlyNamed(check!.bets, 'ahead', asBluffers);

/** The same of all that he can have. Null where others are more than a few of those that the player beats. */
export function bluffs({ chain: { figures } }: ReadDecision): string | null {
  const { range } = figures;
  const isAll = range !== null && unmadeShare(range, 'ahead') >= 0.8 * range.ahead;
  return isAll ? mostlyNamed(range, 'ahead', asBluffers) : null;
}

/** Who calls the bet or raise although the player beats him. */
export const payers = ({ truths: { bet } }: ReadDecision) => mostlyNamed(bet!.calls, 'ahead');

/** Some of them. */
export const payingHands = ({ truths: { bet }, facts: { RANGE: range } }: ReadDecision) =>
  Object.entries(bet!.calls.families)
    .filter(([, { ahead, even, behind }]) => ahead >= 0.02 && ahead >= 0.6 * (ahead + even + behind))
    .sort(([, a], [, b]) => b.ahead - a.ahead)
    .flatMap(([family]) => range?.shown[family]?.refs ?? []);

/** Whom the player beats and whom he doesn't, of all that he can meet. */
export const beatenHands = ({ chain }: ReadDecision) =>
  chain.figures.range && asSeveral(mostlyNamed(chain.figures.range, 'ahead'));
export const betterHands = ({ chain }: ReadDecision) =>
  chain.figures.range && mostlyNamed(chain.figures.range, 'behind');

/** How much of what the player beats has no pair. */
export const unmadeAmongBeaten = ({ chain: { figures } }: ReadDecision) =>
  figures.range && figures.range.ahead > 0.02 ? unmadeShare(figures.range, 'ahead') / figures.range.ahead : 0;
