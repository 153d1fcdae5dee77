/** What the solver says to a player who asks what to do now. */
export type StudyAnswer = {
  /** False where the hand had left what the solve knows. All that follows is there for true alone. */
  answered: boolean;
  /** "turn" */
  street: string;
  /** What he has to answer. Empty for the first to act. */
  facing: { seat?: string; action?: 'bet' | 'raise' | 'check' | 'call'; amountBb?: number | null };
  actions: AnsweredAction[];
  mostPlayedActionId: string | null;
  /** From 0 to 1: how often the opponent gets here in the solve. */
  lineFrequency: number | null;
};

export type AnsweredAction = {
  actionId: string;
  /** "bet 3.5bb" */
  words: string;
  evBb: number;
  /** From 0 to 1. */
  frequency: number;
  /** What it gives up against the solver's choice. Missing where the solver can't judge, and in older answers. */
  lossBb?: number;
  isSlowPlay?: true;
};
