/**
 * Resolves to a new empty object, whatever keys and date it gets.
 */
const enrichInsights = async (_keys: unknown[], _startDate: string) => ({});

export const toBuild = { enrichInsights };
