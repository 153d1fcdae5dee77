import { isSizedAggression } from '../../../../poker/actionCodes';
import type { AskedSubject } from '../coachQuestion';
import { JUDGED } from '../coachQuestion';
import { ownPlay } from '../inTalk';
import { OF_OWN_PLAY, type Reading } from './reading';

const OF_PRICE: readonly AskedSubject[] = ['odds', 'callWorth'];

/** Who gets the price. "He bets 20, do I have the odds?" is about the player's. */
const HIS_PRICE =
  /\b(?:he|she|they|villain|opponent|(?:did|does|was) the (?!call|bet|pot|price)\w+)(?: \w+){0,2} (?:get|gets|got|getting|have|had|has|need|needs|needed|pay|paid|priced)\b|\b(?:give|gave|given|giving|offer(?:ed|ing)?|la(?:y|id|ying)|charg(?:e|ed|ing)|pric(?:e|ed|ing)) (?:him|her|them|villain|(?:(?:the|a|his|all) )?(?:\w+ )?draws?)\b|\b(?:his|her|their) (?:price|(?:pot )?odds)\b/i;
const OWN_PRICE =
  /\b(?:me|have to (?:bet|raise|fold))\b|\b(?:i|we) (?:\w+ )?(?:need|get|got|getting|have|had|call|called|fold)\b(?! (?:bet|raised|shoved|jammed|made))/i;

const PERCENT = '(\\d+(?:\\.\\d+)?) ?(?:%|percent\\b|pct\\b)';
/** "So I need 28%, right?", "28 percent needed, correct?" */
const NEEDED = new RegExp(`\\bneed(?:s|ed)?\\b[^.?!]*?${PERCENT}|${PERCENT}[^.?!]*\\bneed(?:s|ed)?\\b`, 'i');

/** Prices and stacks. The first that fits counts. */
export const OF_PRICES: readonly Reading[] = [
  // "What were his odds on the flop with the nut draw against my set?" Two hands have equities, and no price.
  {
    said: /\b(?:his|her|their) odds\b[^?]*\b(?:vs\.?|versus|against) my\b/i,
    not: /\bmy (?:\w+ )?(?:bet|raise|shove|jam|all[- ]?in)\b/i,
    of: ['odds', 'equity'],
    means: { subject: 'equity', isAboutOpponent: true, isPast: true, holdings: [], actions: [] },
  },
  // "Did he get the right price to call my bet?", "What odds did I give him?"
  {
    said: HIS_PRICE,
    not: OWN_PRICE,
    of: OF_PRICE,
    isMeant: ({ condition }) => condition?.by !== 'opponent',
    // "My 6 big blinds" are a bet.
    means: ({ depthBb, size }) => ({
      subject: 'odds',
      isAboutOpponent: true,
      actions: [],
      depthBb: null,
      size: size ?? (depthBb === null ? null : { bb: depthBb }),
    }),
  },
  // "My flop bet was 1.8. Isn't that giving the flush draw a present?"
  {
    said: /\b(?:giv(?:e|ing)|let(?:ting)?|too cheap for|charg(?:e|ing))\b[^?]*\bdraws?\b/i,
    // "Is 30 too much? I wanted to charge the draws" asks for the size.
    not: /\b(?:he|she|they|villain|fold|call with|my (?:\w+ )?draw|bigger|larger|more|too (?:much|big|large))\b/i,
    of: ['odds', 'comparison', 'mistakes', 'verdict', 'sizing'],
    isMeant: ({ condition, isAboutOpponent, actions }) =>
      !condition && !isAboutOpponent && actions.every(isSizedAggression),
    means: { subject: 'odds', isAboutOpponent: true, actions: [], size: null, holdings: [] },
  },
  // "I make it about 28% needed. Is that correct?"
  {
    said: NEEDED,
    not: /\b(?:enough|bluffs?|folds?|have|more|less)\b/i,
    of: ['odds', 'callWorth', 'neededBluffs'],
    isMeant: ({ condition, isAboutOpponent }) => condition === null && !isAboutOpponent,
    means: (_, text) => ({
      subject: 'odds',
      isGuess: true,
      figures: [NEEDED.exec(text)!.slice(1).find(Boolean)!],
      actions: [],
      size: null,
      heard: null,
    }),
  },
  // "I had the price to call 6 there?", "But only 58 to call, that's 2.5 to 1!" It asks whether that was enough.
  {
    said: /\b(?:had|have|got|was|is|it['’]?s|that['’]?s|only)\b/i,
    not: /\b(?:what|how|which|needs?|needed|much|percent|tell)\b|%/i,
    of: ['odds'],
    isMeant: ({ isAboutOpponent, condition }) => !isAboutOpponent && condition === null,
    means: { subject: 'callWorth', actions: ['call'] },
  },
  // "What did I need to call the 25?" "And did I have it?"
  {
    said: /\b(?:did|do|had) i (?:have |got )?(?:it|enough)\b/i,
    of: ['equity'],
    isMeant: ({ holdings }, before) => before?.subject === 'odds' && !before.isAboutOpponent && holdings.length === 0,
    means: (_, __, before) => ({ subject: 'callWorth', actions: before!.actions, size: before!.size }),
  },
  // "Is 10bb a big bet here?"
  {
    said: /\b(?:is|was) (?:(?:that|his|this) )?\d+(?:\.\d+)?(?: ?(?:bbs?|big blinds?|blinds?))? an? (?:big|small|large|huge|tiny|normal|standard|usual) (?:bet|size)\b/i,
    not: /\b(?:my|i bet|should i)\b/i,
    of: [...JUDGED, 'sizing', 'choice', 'pot', 'odds'],
    isMeant: ({ condition, size }) => !condition && size !== null,
    means: { subject: 'odds', actions: ['bet'], isAboutOpponent: false, isPast: false },
  },
  // "Did he have good odds to call my turn bet?"
  {
    said: new RegExp(`(?=.*\\b(?:price|odds)\\b)(?:${HIS_PRICE.source})`, 'i'),
    not: OWN_PRICE,
    of: ['reply', 'hisVerdict'],
    isMeant: ({ condition }) => condition?.by !== 'opponent',
    means: ({ condition }) => ({
      subject: 'odds',
      isAboutOpponent: true,
      actions: [],
      condition: condition?.size ? condition : null,
    }),
  },
  // "How much have I put in already?"
  {
    said: /\bhow (?:much|many)\b[^?]*\b(?:have|did|had|ve) i\b[^?]*\b(?:put in|invest(?:ed)?|paid|pay)\b(?! (?:him|off))|\bhow much of my (?:stack|chips|money) (?:is|was|did|have|had)\b/i,
    of: ['odds', 'pot', 'commitment'],
    isMeant: ({ condition }) => !condition,
    means: { subject: 'commitment', condition: ownPlay('fold'), actions: [], size: null },
  },
  // "If I shove and get called, am I broke?"
  {
    said: /\b(?:am|are|was|were|would|be) (?:i |we )?(?:be )?(?:out(?! of)|broke|bust(?:ed)?)\b/i,
    not: /\b(?:he|she|they) (?:be |is |was )?(?:out|broke|bust)/i,
    of: ['commitment', 'callWorth', 'choice', 'equity', 'pot'],
    means: ({ condition }) => ({
      subject: 'commitment',
      condition: condition?.by === 'player' || condition?.after ? condition : ownPlay('call'),
      actions: [],
      size: null,
    }),
  },
  // "How big would a pot-size bet be?"
  {
    said: /\bhow (?:big|much|many)\b[^?]*\b(?:is|are|was|would|be)\b[^?]*\b(?:pot|half|third|quarter|%)/i,
    not: /\b(?:i|he|she|they|we|should|too)\b/i,
    of: OF_OWN_PLAY,
    isMeant: ({ size, condition, isAboutOpponent }) =>
      size !== null && 'potShare' in size && !condition && !isAboutOpponent,
    means: { subject: 'pot', actions: [] },
  },
  // "MDF on the river?" asks for it, whatever was asked before.
  {
    said: /\bmdf\b|\bminimum defen[cs]e\b/i,
    of: ['commitment', 'odds', 'callWorth', 'choice', 'frequency', 'bettingRange'],
    means: { subject: 'defence', actions: [], condition: null },
  },
];
