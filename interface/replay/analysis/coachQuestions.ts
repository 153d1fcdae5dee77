import {
  Brain,
  CircleAlert,
  Crosshair,
  Droplets,
  Layers,
  type LucideIcon,
  Percent,
  Scale,
  Shield,
  TrendingUp,
} from 'lucide-react';
import { roundTo } from '../../../figures/rounding';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { DecisionContext } from './decisionContext';

type CoachQuestion = { type: string; message: string; icon: LucideIcon; color: string };

type Facts = DecisionContext & { evLoss: number; rangeAdvantage: number };
type Rule = {
  type: string;
  icon: LucideIcon;
  color: string;
  when: (facts: Facts) => unknown;
  ask: (facts: Facts) => string;
};

/** All that hold are asked, in this order. */
const QUESTIONS: Rule[] = [
  {
    type: 'pot_odds',
    icon: Percent,
    color: 'text-accent',
    when: ({ scenario, potOdds }) => scenario === 'facing_bet' && potOdds,
    ask: ({ potOdds }) => `Getting ${potOdds}% pot odds - is this a profitable call?`,
  },
  {
    type: 'mistake_analysis',
    icon: CircleAlert,
    color: 'text-bad',
    when: ({ scenario, evLoss }) => scenario === 'facing_bet' && evLoss > 1,
    ask: ({ evLoss }) => `Facing bet cost you ${roundTo(evLoss, 1).toFixed(1)}BB - explore better options?`,
  },
  {
    type: 'position_play',
    icon: Crosshair,
    color: 'text-caution',
    when: ({ scenario }) => scenario === 'facing_raise',
    ask: ({ isIP }) => `Facing aggression ${isIP ? 'in position' : 'out of position'} - range vs range?`,
  },
  {
    type: 'position_advantage',
    icon: TrendingUp,
    color: 'text-good',
    when: ({ scenario, position, isIP }) => scenario === 'after_check' && (isIP || position?.toLowerCase() === 'btn'),
    ask: ({ isIP }) => `Checked to you ${isIP ? 'in position' : ''} - betting range opportunity?`,
  },
  {
    type: 'preflop_range',
    icon: Layers,
    color: 'text-accent',
    when: ({ scenario, position }) => scenario === 'preflop_decision' && position,
    ask: ({ position }) => `${position?.toUpperCase()} preflop - what's your opening/calling range here?`,
  },
  {
    type: 'spr_analysis',
    icon: Scale,
    color: 'text-caution',
    when: ({ spr }) => spr && Number(spr) < 2,
    ask: ({ spr }) => `Low SPR (${spr}) - commitment threshold decisions`,
  },
  {
    type: 'deep_stack',
    icon: Scale,
    color: 'text-good',
    when: ({ spr }) => spr && Number(spr) > 10,
    ask: ({ spr }) => `Deep stacks (SPR ${spr}) - implied odds in play`,
  },
  {
    type: 'range_advantage',
    icon: Brain,
    color: 'text-good',
    when: ({ rangeAdvantage }) => rangeAdvantage > 0.1,
    ask: () => 'Strong range advantage - value betting opportunity?',
  },
  {
    type: 'range_disadvantage',
    icon: Shield,
    color: 'text-bad',
    when: ({ rangeAdvantage }) => rangeAdvantage < -0.1,
    ask: () => 'Opponent has range advantage - defensive strategy needed?',
  },
  {
    type: 'board_texture',
    icon: Droplets,
    color: 'text-accent',
    when: ({ street, board }) =>
      street !== 'PREFLOP' && board.length >= 3 && new Set(board.map(card => card[1])).size === 2,
    ask: () => 'Flush draw on board - how does this change your strategy?',
  },
];

/** What the player could ask the coach about a decision. */
export function suggestCoachQuestions(
  context: DecisionContext | null,
  snapshot: DecisionSnapshot | null | undefined,
): CoachQuestion[] {
  if (!context || !snapshot) return [];
  const facts = {
    ...context,
    evLoss: Number(snapshot.mistake?.evLoss),
    // Only older analyses tell it as one number.
    rangeAdvantage: Number.parseFloat(String(snapshot.solver?.rangeAdvantage)),
  };
  return QUESTIONS.filter(({ when }) => when(facts)).map(({ ask, type, icon, color }) => ({
    type,
    icon,
    color,
    message: ask(facts),
  }));
}
