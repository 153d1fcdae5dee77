import type { SessionFinding } from '../../../bridge/service';
import { capitalized } from '../../../words/forms';
import { finiteOr, type JourneyEntry } from '../journey';
import { splitLeadRest } from './gradingTexts';

/** What the coach found in a session: a sentence, or with it what proves it. */
export type Finding =
  | string
  | (Partial<SessionFinding> & {
      /** Takes the place of the title that the text has. */
      badge?: string;
      /** Takes the place of the rest of the text. */
      evidence?: string;
      cited?: JourneyEntry[];
      handId?: string;
    });

export const FINDING_TINTS = { good: '#5FB985', bad: '#C76A5C' };

const MOST_CHIPS = 3;
const LEAST_IMPACT_BB = 0.05;

/** Null for one that says nothing. */
export function findingView(finding: Finding, journey: readonly JourneyEntry[]) {
  const told = typeof finding === 'string' ? { text: finding } : finding;
  const { text = '', badge, evidence, impact, citations = [], cited = [], handId } = told;
  const { lead, rest } = splitLeadRest(text);
  const title = badge || lead;
  if (!title) return null;
  const ids = new Set([...citations, ...cited.map(entry => entry.handId), handId].filter(id => id));
  const impactBb = finiteOr(Number(impact), 0);
  return {
    title,
    body: capitalized(evidence || rest),
    impact: impactBb > LEAST_IMPACT_BB ? `${impactBb.toFixed(1)}bb` : null,
    // The same hand may be cited by two forms of its id.
    hands: [...new Set([...ids].slice(0, MOST_CHIPS).map(id => findCitedEntry(id, journey)))].flatMap(entry =>
      entry ? { entry, number: journey.indexOf(entry) + 1 } : [],
    ),
  };
}

/** A shorter piece of an id would stand for many hands. */
const LEAST_SHARED = 8;

/** The hand that is meant. The coach may write its id shortened, or with something before it. */
export function findCitedEntry(id: string | undefined, journey: readonly JourneyEntry[]): JourneyEntry | null {
  const cited = id?.toLowerCase() ?? '';
  if (!cited) return null;
  const find = (isMeant: (own: string) => boolean) =>
    journey.find(({ handId }) => handId && isMeant(String(handId).toLowerCase()));
  const shares = (isPart: (whole: string, part: string) => boolean) => (own: string) => {
    const [part, whole] = own.length < cited.length ? [own, cited] : [cited, own];
    return part.length >= LEAST_SHARED && isPart(whole, part);
  };
  return (
    find(own => own === cited) ??
    find(shares((whole, part) => whole.startsWith(part))) ??
    find(shares((whole, part) => whole.endsWith(part))) ??
    null
  );
}
