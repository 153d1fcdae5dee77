/*
 * Builds the wishes for a follow-up session from the one that was held: its signature alone where
 * there is one, otherwise its filters with the concepts to drill.
 */
import type { DrillPlaySessionConfig } from '../../../bridge/service';
import { drilledConcepts } from '../drilledConcepts';
import type { DrillSessionState } from './sessionState';

/** What deals more of the same, or of these concepts alone. */
export function nextDrill(
  { config, signature }: Pick<DrillSessionState, 'config' | 'signature'>,
  weakConcepts?: string[],
): DrillPlaySessionConfig {
  // Weak concepts outrank the signature, even as an empty list.
  if (signature && !weakConcepts) return { seedSource: 'signature', signature };
  const { potType, difficulty, boardTexture, highCard, format, targetHandCount } = config ?? {};
  const concepts = weakConcepts ?? drilledConcepts(config ?? {});
  // One concept goes out as `conceptId`, several as `conceptIds`, and none leaves out both keys.
  return {
    ...(concepts.length === 1 ? { conceptId: concepts[0] } : concepts.length > 1 && { conceptIds: concepts }),
    potType: potType ?? null,
    difficulty: difficulty ?? null,
    boardTexture: boardTexture ?? null,
    highCard: highCard ?? null,
    format: format ?? null,
    targetHandCount: targetHandCount ?? null,
  };
}
