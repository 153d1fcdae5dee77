/** What a question can be about. */
export type Subject = (typeof SUBJECTS)[number]['subject'];

const OPPONENT = '(?:(?:the |my )?(?:opponent|villain)|he|she|they|utg(?:\\+\\d)?|mp|lj|hj|co|btn|button|sb|bb)';

/** The first that fits a question decides, so what says more stands first. Texts come in small letters. */
export const SUBJECTS = [
  { subject: 'preflopRange', asked: /preflop.*range|opening range|(?:opening|calling) ?\/ ?calling range/ },
  { subject: 'commitment', asked: /commit|\bspr\b.*\b(?:low|small)|\blow spr/ },
  { subject: 'impliedOdds', asked: /implied odds|deep stack/ },
  {
    subject: 'callWorth',
    asked:
      /(?:profitable|good|right|correct|bad|losing) call|call (?:profitable|good|right|correct)|can i call|(?:is|was) (?:it|this|that|my) (?:a )?call/,
  },
  { subject: 'odds', asked: /\bodds\b|\bprice\b|what (?:equity|percentage) do i need/ },
  { subject: 'options', asked: /options?\b|alternatives?|what else|compare/ },
  { subject: 'bettingRange', asked: /betting range|what do i bet|which hands (?:do|should|would) i bet/ },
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
  { subject: 'sizing', asked: /\bsiz(?:e|es|ing)\b|how (?:big|large|small|much (?:should|do|to))/ },
  { subject: 'nextCards', asked: /\bcards?\b.*|(?:best|worst|good|bad) (?:turn|river|runout)s?\b/ },
  {
    subject: 'board',
    asked:
      /draws? on (?:the )?board|texture|(?:board|flop|turn|river) (?:favou?r|hit|chang|wet|dry)|how does (?:this|the) .*chang/,
  },
  { subject: 'blockers', asked: /block/ },
  { subject: 'mistakes', asked: /mistake|misplay|wrong|error|blunder|\bcost\b|\blos(?:e|t|ing)\b.*\bev\b/ },
  { subject: 'equity', asked: /equity|am i (?:ahead|behind|beat|good|winning)|how strong/ },
  {
    subject: 'reply',
    asked: new RegExp(`\\b(?:does|do|will|would|can|should) ${OPPONENT}\\b.*\\b(?:fold|call|rais|bet|check|do\\b)`),
  },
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
