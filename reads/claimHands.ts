import { cardCode } from '../poker/cards';
import { handClassLabel } from '../poker/handClassWords';
import { RANGE_BUCKETS, type RangeBucket, rangeBucketOf } from '../poker/rangeBuckets';
import { rankCodes } from '../poker/ranking';
import { otherSide } from '../poker/solverNode';
import type { NodeRead } from '../readWorker/ranges/nodeRead';
import type { StepChainRecord } from '../readWorker/record/stepChainRecord';
import type { StepChain } from '../readWorker/steps/stepChain';
import { cardsOf } from '../study/archetype';
import { rangeRoles } from './range/rangeRoles';
import { factsOf } from './readDecision';
import { type HandRefs, refsOf } from './wholeRange/handRefs';

type ReadHand = {
  nodeRead: NodeRead;
  chain: StepChain;
  record: Pick<StepChainRecord, 'line_filter'> | null;
};

const LABELS: Record<RangeBucket, string> = {
  beats: 'the hands that have you beat',
  pairs: 'his pairs',
  draws: 'his draws',
  air: 'his air',
  rest: 'the rest of his range',
};
const colorOf = (role: RangeBucket) => RANGE_BUCKETS.find(({ key }) => key === role)!.color;

/** Words about whom the hand wins from. They are looked for first, for some of them stand beside words of the other kind. */
const AHEAD_OF = /pay|stick around|worse|you beat|cannot beat you|those hands|hands that fold|weaker hands|bluff/i;
const BEHIND = /has you beat|what calls has you|top of his range|ahead of|strong/i;

/**
 * The hands of his range that a marked word in the read of a hand is about: "b-draws" his draws, "fam-set" his sets, "filter:…" a
 * class of his line, and "lead" what its words say. Null where it is about no hands.
 */
export function claimHands(claim: string, phrase: string, read: ReadHand): HandRefs | null {
  if (claim.startsWith('filter:')) return lineHands(claim.split(':')[1]!, read);
  if (claim.startsWith('fam-')) return familyHands(claim.slice('fam-'.length), read);
  if (claim.startsWith('b-')) return roleHands(claim.slice('b-'.length) as RangeBucket, read);
  if (claim !== 'lead') return null;
  if (AHEAD_OF.test(phrase)) return beatenHands(read);
  return BEHIND.test(phrase) ? roleHands('beats', read) : null;
}

/** Whether a word could be about some, before anybody points at it. */
export const isAboutHands = (claim: string) => /^(filter:|fam-|b-|lead$)/.test(claim);

/** Without those that the player's own cards rule out. */
function liveClasses({ nodeRead, chain }: ReadHand) {
  const held = cardsOf(chain.combo);
  const isLive = (combo: string) => !cardsOf(combo).some(card => held.includes(card));
  return nodeRead.fineComp.villain.map(({ desc, combos }) => ({ desc, combos: combos.filter(isLive) }));
}

function refsTo(read: ReadHand, combos: string[], role: RangeBucket, label = LABELS[role]): HandRefs | null {
  return refsOf({ actor: otherSide(read.nodeRead.actor), combos, color: colorOf(role), label });
}

function familyHands(family: string, read: ReadHand): HandRefs | null {
  const combos = liveClasses(read).flatMap(({ desc, combos }) => (desc === family ? combos : []));
  return refsTo(read, combos, rangeBucketOf(family), handClassLabel(family));
}

/** As the bar of the read divides his range: by how the player's hand stands against each class. */
function roleHands(role: RangeBucket, read: ReadHand): HandRefs | null {
  const roles = rangeRoles(factsOf(read.chain.all_candidates.filter(candidate => candidate.fired)).RANGE);
  const roleOf = new Map(roles.flatMap(({ role, families }) => families.map(({ family }) => [family, role] as const)));
  const combos = liveClasses(read).flatMap(({ desc, combos }) => ((roleOf.get(desc) ?? 'rest') === role ? combos : []));
  return refsTo(read, combos, role);
}

/** What the hand beats as the cards lie now. */
function beatenHands(read: ReadHand): HandRefs | null {
  const board = read.nodeRead.board.map(cardCode);
  const strengthOf = (combo: string) => rankCodes([...cardsOf(combo).map(cardCode), ...board]);
  const own = strengthOf(read.chain.combo);
  const combos = liveClasses(read).flatMap(({ combos }) => combos.filter(combo => strengthOf(combo) < own));
  return refsTo(read, combos, 'pairs', 'the hands you are ahead of');
}

function lineHands(key: string, read: ReadHand): HandRefs | null {
  const found = read.record?.line_filter?.classes.find(one => one.key === key);
  if (!found) return null;
  const { combos_arriving: combos, combos_filtered: ghostCombos, word } = found;
  if (combos.length + ghostCombos.length === 0) return null;
  return {
    actor: otherSide(read.nodeRead.actor),
    combos,
    ghostCombos,
    color: '#C4604E',
    label: `his ${word || 'hands of this kind'}`,
  };
}
