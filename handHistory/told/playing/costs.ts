/** What it costs to fill in what a line of play leaves out, and to read it otherwise than it stands. */
export const COST = {
  /** The big blind checks his option, or somebody checks after the flop, without a word. */
  silentOption: 30,
  silentCheck: 80,
  silentCall: 150,
  silentFoldAfterDeed: 15,
  silentFoldOfHero: 200,
  foldsLater: 60,

  /** "Somebody" is one who has done nothing so far. */
  newcomer: 40,
  /** Nor is he the one who raised last. */
  notRaiser: 20,
  unlikelySeat: 25,
  somebodyIsSeated: 50,
  somebodyIsHero: 150,
  untoldOpening: 20,
  secondOfSeat: 40,
  heroSitsElsewhere: 250,

  /** For each player more than is usual, where nobody says how many there are. */
  largerTable: 10,
  otherTable: 400,
  /** A tournament without an ante, where the line says nothing of it. */
  noAnte: 100,
  straddle: 130,
  straddleTold: 20,

  betIsRaise: 60,
  raiseIsBet: 50,
  /** Nobody is left who could answer it. */
  raiseIsCall: 100,
  callIsCheck: 150,
  checkIsCall: 250,
  foldIsCheck: 200,
  /** Who goes all-in has less than is usual. */
  isShort: 60,
  /** A call or an all-in of another size than what is on the table. */
  otherSize: 60,
  /** A raise to less than the bet, or to more than he has. */
  oddSize: 60,
  /** For each time by which a size is twice or half of what is common. */
  doubledSize: 30,

  impliedBet: 200,
  anotherPlayer: 300,
  leftOut: 500,
  isRepeated: 100,
  isAsked: 150,
  noDecision: 300,
  untoldQuestion: 100,
  handWasOver: 1000,
};
