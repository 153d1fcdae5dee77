import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { type Play, playOf } from '../../poker/actionCodes';
import { formatPct as pct } from '../../poker/numberFormats';
import { capitalized } from '../../words/forms';
import { type CopyPart, copyText } from '../copy/copy';
import type { EvidenceEntry } from '../outlook/evidence';
import { thirdPerson } from '../phrases/actions';
import { joinList } from '../phrases/lists';
import { gapPhrase } from '../phrases/scales';
import { MOSTLY_SPLITS } from '../readDecision';
import { FACED_MECHANISMS } from './facedMechanisms';
import type { Mechanism, MechanismContext } from './mechanism';
import { OPEN_MECHANISMS } from './openMechanisms';

/** Whatever is done on the river, both have the same hand. A call of that kind has a story of its own. */
const SPLIT_POT = {
  id: 'split_pot',
  hisHands: 'all',
  when: ({ splits, played }) => splits >= MOSTLY_SPLITS && played.play !== 'call' && played.play !== 'fold',
  evidence: ({ splits }) => copyText('split_pot.evidence', { tie: pct(splits) }),
  voice: it => it.say('split_pot.lead.any', 0),
  close: it => it.say('split_pot.lead.any', 0),
} as const satisfies Mechanism;

/** When two ways are equally good and nothing else explains it. */
const CO_OPTIMAL = {
  id: 'co_optimal',
  hisHands: 'all',
  when: it => it.truths.isEven,
  evidence: ({ played }) => copyText('co_optimal.evidence', { gapPhrase: gapPhrase(played.gap!) }),
  voice: it => [
    ...it.say('co_optimal.lead.pure', 1, {
      Other: capitalized(PLAYING[bestOther(it)]),
      does: thirdPerson(it.played.play),
    }),
    ...it.say('co_optimal.lead.sides', 1, { sides: sidesOf(it) }),
  ],
  close: it => [
    ...it.say(`co_optimal.lead.${it.played.share < 0.75 ? 'mixed' : 'mostly'}`, 1, {
      plays: capitalized(joinList(evenPlays(it).map(play => PLAYING[play]))),
      does: thirdPerson(it.played.play),
    }),
    ...it.say('co_optimal.lead.sides', 1, { sides: sidesOf(it) }),
  ],
} as const satisfies Mechanism;

const PLAYING: Record<Play, string> = {
  fold: 'folding',
  check: 'checking',
  call: 'calling',
  bet: 'betting',
  raise: 'raising',
};

function bestOther({ chain: { policy }, isFacing, played }: MechanismContext): Play {
  const others = policy.mix.filter(({ label }) => playOf(label, isFacing) !== played.play);
  return playOf(others.reduce((best, one) => (one.ev > best.ev ? one : best)).label, isFacing);
}

/** What the hand does, the most played first. Nobody asks what it does once in a while. */
function evenPlays({ chain: { policy }, isFacing }: MechanismContext): Play[] {
  return [...groupBy(policy.mix, ({ label }) => playOf(label, isFacing))]
    .map(([play, some]) => ({ play, share: sumOf(some, ({ freq }) => freq) }))
    .filter(({ share }) => share >= 0.05)
    .sort((a, b) => b.share - a.share)
    .map(({ play }) => play);
}

/** What speaks for each of them, as far as it is known. */
function sidesOf(it: MechanismContext): string {
  const { bet, check, isPaid, equity } = it.truths;
  const plays = evenPlays(it);
  const raise = it.isFacing ? 'A raise' : 'A bet';
  const folds = bet?.folds.share ?? 0;
  const ofBet = isPaid
    ? copyText('co_optimal.side.paid', { raise })
    : copyText('co_optimal.side.folds', { raise, folds: pct(folds) });
  const isBetTold = bet !== null && plays.some(play => play === 'bet' || play === 'raise') && (isPaid || folds >= 0.25);
  const stab = check?.bets.share ?? 0;
  const ofCheck = stab >= 0.25 ? copyText('co_optimal.side.stab', { stab: pct(stab) }) : '';
  const end = it.comingStreet ? 'card' : equity > 0.05 ? 'showdown' : 'lost';
  const ofCard = it.isLastToAct ? copyText(`co_optimal.side.${end}`) : '';
  return (isBetTold ? ofBet : '') + ofCheck + ofCard;
}

const ALL = [SPLIT_POT, ...OPEN_MECHANISMS, ...FACED_MECHANISMS, CO_OPTIMAL] as const;
export type MechanismId = (typeof ALL)[number]['id'];
/** The first that holds, and has a voice for the decision, speaks. */
export const MECHANISMS: readonly Mechanism<MechanismId>[] = ALL;

/** The paragraph that says why, and the story it comes from. */
type MechanismLead = { mech: MechanismId; tag: string | null; parts: CopyPart[]; evidence: EvidenceEntry };

/** Null where no story fits, and where he can't hold anything: then the solve never comes here. */
export function composeMechanismLead(it: MechanismContext): MechanismLead | null {
  if (!it.facts.RANGE) return null;
  for (const mechanism of MECHANISMS) {
    const voice = it.played.register === 'close' ? mechanism.close : mechanism.voice;
    if (!voice || !mechanism.when(it)) continue;
    return {
      mech: mechanism.id,
      tag: mechanism.tag ?? null,
      parts: voice(it),
      evidence: {
        title: copyText('mechanism.evidence_title'),
        text: mechanism.evidence(it),
        grade: it.isApprox ? 'analog' : 'exact',
        field: `step facts · mechanism gate ${mechanism.id}`,
      },
    };
  }
  return null;
}
