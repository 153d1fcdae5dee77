import type { BettingStreet } from '../../../handHistory/handRecord';
import type { ActionKind } from '../../../poker/actionCodes';
import type { NamedCard } from './cardNamed';
import type { HisWay } from './hisWay';
import type { Holding } from './holdings';
import type { Subject } from './questionWords';
import type { AskedSize } from './sizes';
import type { Talk } from './talk';

/**
 * `playReason`: what speaks for the play that was judged, or against it. `hisReason`: why the other one plays so. `hisVerdict`: whether
 * that was right. `asGood`: whether another play is fine, too. `turningPoint`: what a decision depends on. `ownCards`: whether the same
 * hand is better with a certain card. `difference`: whether so many big blinds are a lot. `enough`: whether so many percent are enough for
 * a call. `calledEquity`: how good the player's hand is against those that call him. `lesson`: what to remember for such a hand, and
 * `boardLesson` for such a flop.
 * `cardForRanges`: whom a card that came has helped, and `cardForHand` what it did to the player's own hand.
 */
export type AskedSubject =
  | Subject
  | 'hisReason'
  | 'hisVerdict'
  | 'asGood'
  | 'playReason'
  | 'turningPoint'
  | 'ownCards'
  | 'difference'
  | 'enough'
  | 'calledEquity'
  | 'lesson'
  | 'boardLesson'
  | 'cardForRanges'
  | 'cardForHand'
  | 'talk';

/** Only what was played can be right or wrong. */
export const JUDGED: readonly AskedSubject[] = ['verdict', 'mistakes'];

/** One thing that a player wants to know of his hand. What he doesn't name is empty. */
export type CoachQuestion = {
  subject: AskedSubject;
  streets: BettingStreet[];
  /** What was asked before it in the same talk. It may tell which decision is meant. */
  follows: CoachQuestion | null;
  holdings: Holding[];
  /** "What does he go all-in with besides a nine?" These are known already. */
  besides: Holding[];
  actions: ActionKind[];
  /** Of the bet or raise that is asked about. */
  size: AskedSize | null;
  /** "7 or 14, which one?" What the size is measured by. */
  otherSize: AskedSize | null;
  /** "Would I have lost less if I had only called?" It asks for this one hand, and not for what a play wins on average. */
  isOfResult: boolean;
  /** "Should I have called?": it is about what the player has done, and not about what is to come. */
  isPast: boolean;
  /** It is about the other one's play. */
  isAboutOpponent: boolean;
  /** Null for what really happened. */
  condition: Condition | null;
  /** "If the SB folds": the seats of those who are out by then. */
  folded: string[];
  /** "Which hands does CO open?" */
  seat: string | null;
  /** "What if the river is an ace?", "What if a heart comes?", "What if the turn pairs the board?" */
  card: NamedCard | null;
  /** "On K72, would I call?": the ranks of a flop that it names. */
  flop: string | null;
  /** The decision before the flop that it names. */
  preflop: NamedPreflop | null;
  /** "What should I do at 55bb?" */
  depthBb: number | null;
  /** "$60" is so many big blinds only in a certain hand. */
  isDepthInMoney: boolean;
  /** "What if he had 30bb?" */
  isHisDepth: boolean;
  /** "Up to how many blinds is it a jam?", "What makes him fold more?" Other stacks tell. */
  isOfStacks: boolean;
  /** "He only jams pairs and big aces": what the other one is supposed to have before the flop, as a range is written. */
  hisRange: string | null;
  /** "He never folds a king": how the other one plays, where that isn't as the solver would. */
  hisWay: HisWay | null;
  /** "Still a call near the bubble?" */
  isOfPrizes: boolean;
  /** What was asked before, where it is about how the figures of that answer come about. */
  explained: AskedSubject | null;
  /** The figures that it names, as they were typed. */
  figures: string[];
  /** "What's the worst hand that I can call with?" */
  isOfWeakest: boolean;
  /** "What does he fold, a queen?": all such hands are asked for, and those that it names are a guess. */
  isGuess: boolean;
  /** "How many combos is that?", "How often do you flop a set?", "How many outs against a set?" Nothing but the number is asked. */
  isOfCount: boolean;
  /** "And against all that he shoves there, not just that hand?" The hand that he showed is not what is meant. */
  isOfWholeRange: boolean;
  /** "Which kings has he after calling the flop?" It is about all that he came to the next street with. */
  isOfArrival: boolean;
  /** What is answered alike in every hand: "What is a c-bet?" */
  talk: Talk | null;
  /** What the whole message was taken for, where it may mean something else: "how often he folds if you bet". */
  heard: string | null;
  /** It may hang on what nobody at this hand can know: "He's tilting, jam?" */
  isHedged: boolean;
  /** How likely each of the player's decisions is meant, as the message reads beside the hand. Null where no hand was told. */
  chancesAt: readonly number[] | null;
};

/** What somebody does, as a question tells it: "bets half pot", "a 3-bet". */
export type Deed = {
  action: ActionKind;
  /** Which raise before the flop it is: 1 for an open, and 0 for a limp. Null for any other play, and for "a raise". */
  raise: number | null;
  size: AskedSize | null;
  street: BettingStreet | null;
  /** "If he had shoved": in place of what was done. */
  isInstead: boolean;
};

/** "If he bets pot": what a question takes for given, where the hand may have gone another way. */
export type Condition = Deed & {
  by: 'player' | 'opponent';
  /** "If CO bets" */
  seat: string | null;
  /** "If I bet and he raises": what the player does before. */
  after: Deed | null;
  /** "He bets pot. Should I call?" tells what has happened. */
  isTold: boolean;
};

/** The decision before the flop that a question names. What it leaves open is null. */
export type NamedPreflop = {
  /** How many have raised before: 1 for somebody who answers an open. */
  raises: number | null;
  /** Who decides. */
  seat: string | null;
  /** Whose raise he answers. */
  versus: string | null;
  /** Somebody has raised, or would. */
  isRaised: boolean;
  /** "Should I 3-bet before the flop?" Without these words a 3-bet can be a raise on any street. */
  isStreetNamed: boolean;
  /** "If UTG raises and the CO calls" */
  isCalled: boolean;
};
/** In place of a seat: the player who asks, and the other one of his decision. */
export const PLAYER = 'player';
export const OPPONENT = 'opponent';
/** "From which seat can I open that?" */
export const ANY_SEAT = 'any';
/** "Two places earlier": so many seats before his own. */
export const SEATS_BEFORE = 'before ';
