/** A leak or strength as the page names it. Any other kind is told neutrally. */
export type InsightRef = { key: string; kind: string };

/** What a leak or strength rests on, in a sentence and a paragraph. */
export type InsightVerdict = { verdict: string; detail: string; confidence: 'insufficient' | 'noisy' | 'solid' };
