import type { CopyPart } from '../copy/copy';
import { copyText } from '../copy/copy';
import type { EvidenceEntry } from '../outlook/evidence';
import { withHands } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import { frequencyPhrase, gapPhrase } from '../phrases/scales';
import { FACED_MECHANISMS } from './facedMechanisms';
import type { Mechanism, MechanismContext } from './mechanism';
import { OPEN_MECHANISMS } from './openMechanisms';

/** When two ways are equally good and nothing else explains it. */
const CO_OPTIMAL = {
  id: 'co_optimal',
  when: it => it.played.register === 'close',
  evidence: ({ played: { gap } }) =>
    gap === null
      ? copyText('co_optimal.evidence.generic')
      : copyText('co_optimal.evidence.gap', { gapPhrase: gapPhrase(gap) }),
  voice: null,
  close(it) {
    const { gap } = it.played;
    const lead = it.say('co_optimal.lead.close', 1, {
      gapText: gap !== null && Math.abs(gap) <= SMALL_GAP_CHIPS ? gapPhrase(gap) : 'about the same',
      gapKey: gap === null ? 'lead' : 'margin',
    });
    return [...lead, ...tipOf(it)];
  },
} as const satisfies Mechanism;

const SMALL_GAP_CHIPS = 5;

/** What tips it. */
function tipOf(it: MechanismContext): CopyPart[] {
  if (!it.isFacing && it.stab !== null && it.stab >= 0.5) {
    return it.say('co_optimal.tip.stab', 1, { stabFreq: frequencyPhrase(it.stab) });
  }
  const donorNames = joinList(it.donors.map(withHands));
  return it.isFacing && donorNames ? it.say('co_optimal.tip.donors', 1, { donorNames }) : [];
}

const MECHANISMS = [...OPEN_MECHANISMS, ...FACED_MECHANISMS, CO_OPTIMAL] as const;
export type MechanismId = (typeof MECHANISMS)[number]['id'];

/** The paragraph that says why, and the story it comes from. */
export type MechanismLead = { mech: MechanismId; tag: string | null; parts: CopyPart[]; evidence: EvidenceEntry };

/** Null where no story fits. */
export function composeMechanismLead(it: MechanismContext): MechanismLead | null {
  for (const mechanism of MECHANISMS as readonly Mechanism<MechanismId>[]) {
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
