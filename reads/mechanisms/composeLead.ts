import { formatPct as pct } from '../../poker/numberFormats';
import { type CopyPart, copyText } from '../copy/copy';
import type { EvidenceEntry } from '../outlook/evidence';
import { frequencyPhrase, gapPhrase } from '../phrases/scales';
import { MOSTLY_SPLITS } from '../readDecision';
import { FACED_MECHANISMS } from './facedMechanisms';
import { beatenHands, type Mechanism, type MechanismContext } from './mechanism';
import { OPEN_MECHANISMS } from './openMechanisms';
import { SPARE_MECHANISMS } from './spareMechanisms';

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
  when: it => it.played.register === 'close',
  isTrue: it => it.truths.isEven || isSmall(it.played.gap),
  evidence: ({ played: { gap } }) =>
    gap === null
      ? copyText('co_optimal.evidence.generic')
      : copyText('co_optimal.evidence.gap', { gapPhrase: gapPhrase(gap) }),
  voice: null,
  close: it => [
    ...it.say('co_optimal.lead.close', 1, {
      gapText: it.played.gap !== null && isSmall(it.played.gap) ? gapPhrase(it.played.gap) : 'about the same',
      gapKey: it.played.gap === null ? 'lead' : 'margin',
    }),
    ...tipOf(it),
  ],
} as const satisfies Mechanism;

const SMALL_GAP_CHIPS = 5;
const isSmall = (gap: number | null) => gap === null || Math.abs(gap) <= SMALL_GAP_CHIPS;

/** What tips it. */
function tipOf(it: MechanismContext): CopyPart[] {
  if (!it.isFacing && it.stab !== null && it.stab >= 0.5) {
    return it.say('co_optimal.tip.stab', 1, { stabFreq: frequencyPhrase(it.stab) });
  }
  // Who may fold isn't paid either way, nor is who raises the worse hands out.
  const folds = it.chain.policy.mix.find(({ label }) => label === 'F')?.freq ?? 0;
  const donorNames = it.isFacing && folds < 0.02 && it.truths.isPaid ? beatenHands(it) : null;
  return donorNames ? it.say('co_optimal.tip.donors', 1, { donorNames }) : [];
}

const ALL = [SPLIT_POT, ...OPEN_MECHANISMS, ...FACED_MECHANISMS, CO_OPTIMAL, ...SPARE_MECHANISMS] as const;
export type MechanismId = (typeof ALL)[number]['id'];
/** The first that is for the decision, true of the hand, and has a voice for it speaks. */
export const MECHANISMS: readonly Mechanism<MechanismId>[] = ALL;

/** The paragraph that says why, and the story it comes from. */
type MechanismLead = { mech: MechanismId; tag: string | null; parts: CopyPart[]; evidence: EvidenceEntry };

/** Null where no story fits, and where he can't hold anything: then the solve never comes here. */
export function composeMechanismLead(it: MechanismContext): MechanismLead | null {
  if (!it.facts.RANGE) return null;
  for (const mechanism of MECHANISMS) {
    const voice = it.played.register === 'close' ? mechanism.close : mechanism.voice;
    if (!voice || !mechanism.when(it) || mechanism.isTrue?.(it) === false) continue;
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
