/*
 * Builds the texts and addresses for sharing a hand around a single link, so that each way of
 * sharing leads to the same page.
 */
import type { HandAnalysisRecord } from '../../replay';
import { outside } from '../../service/outside';

const INTENT_URL = 'https://x.com/intent/post';

/** What is passed on about an analysed hand. `handId` is its id on the service. */
export function shareTexts({ headline }: Pick<HandAnalysisRecord, 'headline'>, handId?: string | null) {
  const link = `${outside.webSiteUrl}/public-hand/${handId || 'preview'}`;
  // Here a space becomes `+` and a real plus sign `%2B`, so the replacement below turns only
  // spaces into `%20`.
  const post = new URLSearchParams({ text: `${headline || 'Check out this hand analysis'} 🃏`, url: link });
  return {
    link,
    title: headline || 'Hand Analysis',
    postUrl: `${INTENT_URL}?${String(post).replaceAll('+', '%20')}`,
    discord: `**${headline || 'Hand Analysis'}**\n${link}`,
    sheet: {
      title: headline || 'Hand Analysis | Ostelvan',
      text: `Check out this hand analysis: ${headline ?? ''}`,
      url: link,
    },
  };
}
