import { isSizedAggression } from '../poker/actionCodes';
import type { Grade, SolvedAction } from './grading';
import type { SnapshotInput } from './heroDecisions';
import { codeWords, infinitiveWords, nounWords, pastWords } from './playWords';
import type { SolverBlock } from './solverBlock';
import type { StudyDecision } from './studyRecords';

/** All that a comment may speak of. */
export type CommentFacts = { row: StudyDecision; grade: Grade; block: SolverBlock; input: SnapshotInput };

/** Sentences; what doesn't apply is false. */
type Section = { label: string; tell: (facts: CommentFacts) => (string | false)[] };

const SECTIONS: Section[] = [
  {
    label: 'Ranges',
    tell: ({ block: { rangeAdvantage: advantage }, input }) =>
      advantage
        ? [
            `Your range has ${whole(advantage.heroEquity)}% equity against ${opponentOf(input)}'s.`,
            `Top pair or better makes up ${whole(advantage.heroValuePct)}% of yours and ${whole(advantage.villainValuePct)}% of his.`,
          ]
        : [],
  },
  {
    label: 'Board',
    tell: ({ block }) => {
      const { textureTags, straightPossible, flushPossible } = block.boardAnalysis;
      const made = [straightPossible && 'a straight', flushPossible && 'a flush'].filter(Boolean).join(' or ');
      return [`${capitalized(textureTags.join(', '))}.`, made !== '' && `It gives room for ${made}.`];
    },
  },
  {
    label: 'Math',
    tell: ({ block: { handFeatures }, input: { potOdds } }) => [
      potOdds.isFacingBet &&
        `A call pays ${potOdds.betAmountBB}bb for a pot of ${potOdds.potBB}bb and needs ${potOdds.impliedOddsPercentage}% equity.`,
      handFeatures?.equityVsRange != null &&
        `Your hand has ${handFeatures.equityVsRange}% against everything he can hold.`,
    ],
  },
  {
    label: 'Sizing',
    tell: ({ grade, block }) => {
      const size = block.optimalStrategy.actionFrequencies.find(({ sizing }) => sizing);
      const sized = grade.actions.filter(({ actionId }) => isSizedAggression(actionId));
      return [
        !!size?.sizing &&
          `Your range takes ${size.sizing.bb}bb most often, ${whole(size.sizing.potFraction * 100)}% of the pot.`,
        !!size && sized.length > 1 && `For your hand ${listed(sized.map(worth))}.`,
      ];
    },
  },
  {
    label: 'Blockers',
    tell: ({ block: { blockerImpact } }) =>
      blockerImpact
        ? [
            `Your cards take away ${whole(blockerImpact.valueBlockedPct)}% of his strong hands and leave him ${whole(blockerImpact.bluffsUnblockedPct)}% of his draws.`,
          ]
        : [],
  },
  {
    label: 'Position',
    tell: ({ input }) => [
      input.next_to_act === 'ip' ? 'You act last from here on.' : `${opponentOf(input)} acts after you from here on.`,
    ],
  },
  {
    label: 'Plan',
    tell: ({ block: { handFeatures } }) => {
      const outlook = handFeatures?.nextStreetAnalysis;
      if (!outlook) return [];
      const { gains, neutral, losses, bestCard, worstCard } = outlook.summary;
      return [
        `Of ${gains + neutral + losses} next cards, ${gains} clearly help your hand and ${losses} clearly hurt it.`,
        `${bestCard} is the best one and ${worstCard} the worst.`,
      ];
    },
  },
];

/** Markdown. Every sentence follows from the figures of this one decision. */
export function decisionComment(facts: CommentFacts): string {
  const sections = SECTIONS.flatMap(({ label, tell }) => {
    const sentences = tell(facts).filter(Boolean);
    return sentences.length > 0 ? [`**${label}:** ${sentences.join(' ')}`] : [];
  });
  return [opening(facts), ...sections, '---', `> **Takeaway:** ${takeaway(facts)}`].join('\n\n');
}

function opening({ row, grade }: CommentFacts): string {
  const { own, best } = comparedActions(grade, row);
  const played = `You ${pastWords(row.played)}.`;
  if (own === best) return `${played} The solver does so with your hand ${whole(own.frequency * 100)}% of the time.`;
  return `${played} The solver would rather ${infinitiveWords(codeWords(best.actionId))}: ${worth(best)}, ${worth(own)}.`;
}

function takeaway({ row, grade, input: { potOdds }, block }: CommentFacts): string {
  const { own, best } = comparedActions(grade, row);
  if (grade.label === 'correct') {
    const [next] = grade.actions.filter(action => action !== own).sort((a, b) => b.evBb - a.evBb);
    return `${capitalized(worth(own))}${next ? `; the best alternative, ${nounWords(codeWords(next.actionId))}, ${inBb(next)}` : ''}.`;
  }
  const cost = grade.lossPct === 100 ? 'as much as the whole pot' : `${grade.lossPct}% of the pot`;
  const equity = block.handFeatures?.equityVsRange ?? 0;
  const isCheapCall = potOdds.isFacingBet && equity > potOdds.impliedOddsPercentage;
  if (row.playedActionId === 'F' && isCheapCall) {
    return `The price asked for ${potOdds.impliedOddsPercentage}% equity and you had ${equity}%. The fold gave up ${grade.evLossBb}bb, ${cost}.`;
  }
  return `${capitalized(infinitiveWords(codeWords(best.actionId)))} here. What you did gave up ${grade.evLossBb}bb, ${cost}.`;
}

function comparedActions({ actions, bestCode }: Grade, { playedActionId }: StudyDecision) {
  const find = (code: string | undefined) => actions.find(({ actionId }) => actionId === code)!;
  return { own: find(playedActionId), best: find(bestCode) };
}

/** "a bet of 3bb is worth 12.4bb" */
const worth = (action: SolvedAction) => `${nounWords(codeWords(action.actionId))} is worth ${inBb(action)}`;
const inBb = ({ evBb }: SolvedAction) => `${Number(evBb.toFixed(1))}bb`;

const opponentOf = ({ positions, next_to_act }: SnapshotInput) => positions[next_to_act === 'oop' ? 'ip' : 'oop'];
const listed = (items: string[]) => `${items.slice(0, -1).join(', ')} and ${items.at(-1)}`;
const whole = (value: number) => Math.round(value);
const capitalized = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);
