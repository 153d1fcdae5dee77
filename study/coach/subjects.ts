import { OPPONENT } from './conditions';

/** What a question can be about. */
export type Subject = (typeof SUBJECTS)[number]['subject'] | 'reply' | 'replyHands' | 'unknown';

/** What is asked of the opponent's play in the same words. */
export const OF_OPPONENT: Partial<Record<Subject, Subject>> = {
  choice: 'reply',
  comparison: 'reply',
  frequency: 'reply',
  options: 'reply',
  bettingRange: 'replyHands',
  valueBets: 'replyHands',
};

/** The first that fits a question decides, so what says more stands first. Texts come in small letters. */
export const SUBJECTS = [
  {
    subject: 'preflopRange',
    asked: /preflop.*range|opening range|(?:opening|calling) ?\/ ?calling range|\bopen(?:s|ing)?\b/,
  },
  { subject: 'bluffs', asked: /bluff/ },
  { subject: 'commitment', asked: /commit|\bspr\b.*\b(?:low|small)|\blow spr/ },
  { subject: 'impliedOdds', asked: /implied odds|deep stack/ },
  {
    subject: 'callWorth',
    asked:
      /(?:profitable|good|right|correct|bad|losing) call|call (?:profitable|good|right|correct)|can i call|(?:is|was) (?:it|this|that|my) (?:a )?call/,
  },
  { subject: 'odds', asked: /\bodds\b|\bprice\b|what (?:equity|percentage) do i need/ },
  { subject: 'options', asked: /options?\b|alternatives?|what else|compare/ },
  {
    subject: 'bettingRange',
    asked:
      /betting range|what do i bet|what range (?:do|should|would) (?:i|we)|(?:which|what) (?:kind of )?hands|(?:bet|raise|call|jam|shove|push|all-?in|fold) with(?= *$| on )/,
  },
  { subject: 'valueBets', asked: /value[- ]?bet|bet(?:ting)? for value/ },
  { subject: 'defence', asked: /defen[sc]|defend|\bmdf\b/ },
  { subject: 'rangeDuel', asked: /range (?:vs\.?|versus|against) range|ranges? compare/ },
  { subject: 'rangeAdvantage', asked: /(?:range|nuts?) (?:advantage|edge)|(?:whose|who has).*range|range.*ahead/ },
  {
    subject: 'opponentRange',
    asked: new RegExp(
      `\\b${OPPONENT}(?:'s)?\\b.*\\b(?:ranges?|have|hold(?:ing)?)\\b|(?:his|her|their|opponent'?s?) range`,
    ),
  },
  { subject: 'sizing', asked: /\bsiz(?:e|es|ing)\b|how (?:big|large|small|much (?:should i|do i|to))/ },
  { subject: 'nextCards', asked: /\bcards?\b.*|(?:best|worst|good|bad) (?:turn|river|runout)s?\b/ },
  {
    subject: 'board',
    asked:
      /draws? on (?:the )?board|texture|(?:board|flop|turn|river) (?:favou?r|hit|chang|wet|dry)|how does (?:this|the) .*chang/,
  },
  { subject: 'blockers', asked: /block/ },
  {
    subject: 'comparison',
    asked: /(?:would|does|will) an? (?:check|bet|call|fold|raise|jam|shove|all-?in) (?:cost|lose)\b/,
  },
  { subject: 'mistakes', asked: /mistake|misplay|wrong|error|blunder|\bcost\b|\blos(?:e|t|ing)\b.*\bev\b/ },
  { subject: 'options', asked: /\bev\b|expected value/ },
  { subject: 'equity', asked: /equity|am i (?:ahead|behind|beat|good|winning)|how strong/ },
  { subject: 'frequency', asked: /how (?:often|frequent)|frequenc|what (?:percent|share|part)|percentage/ },
  {
    subject: 'comparison',
    asked:
      /^why\b|(?:what|how) about (?:a |an |the )?(?:check|bet|call|fold|rais|jam|shov|all)|should i ever|what if i/,
  },
  {
    subject: 'review',
    asked: /analy[sz]e|analysis|explain|review|walk me through|tell me about|how did i (?:play|do)/,
  },
  {
    subject: 'choice',
    asked:
      /should i|what (?:to do|do i do|now|would|does (?:the solver|gto))|(?:best|right|correct|optimal) (?:play|move|action|line|choice|decision)|\bgto\b|how (?:do|should|would) (?:i|you) play/,
  },
] as const;
