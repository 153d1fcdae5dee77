export type CoachBreakdownSection = { type: string; label: string; content: string };
export type CoachBreakdown = { opening: string; sections: CoachBreakdownSection[]; closing: string };

const LABEL = /\*\*(Ranges|Board|Math|Exploits|Sizing|Blockers|Position|Plan):\*\*/;
const RULE = /\n---\s*(?:\n|$)/;

/** Cuts a comment of the coach into its opening, labelled sections and takeaway. Null for one without sections. */
export function splitCoachBreakdown(text: string | null | undefined): CoachBreakdown | null {
  // Label and content take turns.
  const [opening = '', ...pieces] = (text ?? '').split(LABEL);
  if (pieces.length === 0) return null;
  const sections = pieces.flatMap((label, place) => {
    if (place % 2) return [];
    const [content = ''] = `\n${pieces[place + 1]!.trim()}`.split(RULE);
    return { type: label.toLowerCase(), label, content: content.trim() };
  });
  return { opening: opening.trim(), sections, closing: takeawayOf(pieces.at(-1)!) };
}

/** What is quoted below the rule after the last section. */
function takeawayOf(lastSection: string): string {
  const rule = RULE.exec(lastSection);
  const after = rule ? lastSection.slice(rule.index + rule[0].length).trim() : '';
  if (!after.includes('>')) return '';
  return after
    .replace(/^>\s*\*\*Takeaway:\*\*\s*/i, '')
    .replace(/^>[^\S\n]*/gm, '')
    .trim();
}
