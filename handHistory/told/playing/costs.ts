/** What it costs to fill in what a line of play leaves out, and to read it otherwise than it stands. */
export const COST = {
  /** The big blind checks his option, or somebody checks after the flop, without a word. */
  silentOption: 30,
  silentCheck: 80,
  silentCall: 150,
  silentFoldAfterDeed: 15,
  silentFoldOfHero: 200,

  /** "Somebody" is one who has done nothing so far, though another one would do. */
  newcomer: 20,
  somebodyIsSeated: 50,
  somebodyIsHero: 150,
  secondOfSeat: 40,
  heroSitsElsewhere: 250,

  otherTable: 400,
  straddle: 130,
  straddleTold: 20,

  betIsRaise: 60,
  raiseIsBet: 50,
  callIsCheck: 150,
  checkIsCall: 250,
  foldIsCheck: 200,
  allInIsShort: 60,
  raiseIsShort: 60,
  isOverStack: 60,
  callOfOtherSize: 60,

  impliedBet: 200,
  anotherPlayer: 300,
  leftOut: 500,
  isRepeated: 100,
  isAsked: 150,
  noDecision: 300,
  handWasOver: 1000,
};
