import { fillText } from '../../words/fillText';
import { rounded } from '../findings/finding';
import texts from './data/correlationPatterns.json';
import type { PatternEvalContext, PatternRule, PatternTexts } from './patternRule';
import { ratesOf } from './ruleLogic';
import { SHOWDOWN_RULES } from './showdownRules';
import { SPOT_RULES } from './spotRules';

const LOGIC = new Map(Object.entries({ ...SPOT_RULES, ...SHOWDOWN_RULES }));

/** Joins the texts of a table with what the rules decide. Whoever tells the same patterns of the hero has a table of his own. */
export const makePatternRules = (table: PatternTexts[]): PatternRule[] => table.map(makePatternRule);

function makePatternRule({ metric, tip, llmTendency, detail, ...rule }: PatternTexts): PatternRule {
  const logic = LOGIC.get(rule.id);
  if (!logic) throw new Error(`makePatternRules: nothing decides about "${rule.id}"`);
  const { condition, score, asks, foldPct, words = () => ({}), textIndex = () => 0, pots } = logic;
  const tendencies = [llmTendency].flat();
  const fill = (text: string, context: PatternEvalContext) => {
    const figures = Object.entries({ ...ratesOf(context), ...words(context) });
    const written = figures.map(([name, value]) => [name, typeof value === 'number' ? rounded(value, 0) : value]);
    return fillText(text, Object.fromEntries(written));
  };
  return {
    ...rule,
    condition,
    score,
    asks,
    foldPct,
    pots,
    tip: () => tip,
    metric: context => fill(metric, context),
    // A table may have one text where another has several.
    llmTendency: context => fill(tendencies[textIndex(context)] ?? tendencies[0]!, context),
    ...(detail && { detail: context => fill(detail, context) }),
  };
}

/** What several spots together say about an opponent, in the order in which it is looked for. */
export const CORRELATION_PATTERNS = makePatternRules(texts as PatternTexts[]);
