"""Says who asks the next questions, and for what: dealAskers.py SEED COUNT. The messages are written as meanings.md tells."""
import random
import sys
from pathlib import Path

sys.path.append(str(Path(__file__).parent.parent / "toldReader"))
from dealVoices import weighed  # noqa: E402

SUBJECTS = weighed("""
choice *5
choice, doubting the advice that he was given
comparison *2
options
frequency
sizing *2
callWorth
verdict *2
mistakes *2
review
odds
pot
neededFolds
neededBluffs
defence
commitment *2
impliedOdds
equity *3
standing *2
nextCards *2
nextCards, a certain card or a blank
board
blockers
rangeAdvantage
rangeDuel
threeBet
opponentRange *3
replyHands *2
reply *3
bluffs his
bluffs
bettingRange
valueBets
preflopRange, his own *2
preflopRange, of the other one or of a seat
unknown *3
nothing *2
two questions of your choice
three questions of your choice
a follow-up that takes up what was asked before (again)
""")
SPOTS = weighed("""
before the flop, first in
before the flop, facing a raise
before the flop, facing a 3-bet
before the flop, facing a 4-bet or an all-in
before the flop with 12 big blinds
before the flop, limpers in front
before the flop in a blind
a raise and a caller before him
flop, first to act
flop, checked to him
flop, facing a bet
flop, check-raised
turn, deciding whether to bet again
turn, facing a second bet
turn with a draw
river, facing a big bet
river, facing an all-in
river, thinking of a bluff
river, thinking of a thin bet
the hand is over, he lost
the hand is over, he won
three players in the pot
""")
VOICES = weighed("""
no capitals, no marks
one to five words *2
phone, slips of the pen
a sigh first, then the question
tells what happened, then asks
polite foreigner
slang of online regulars
slang of live players
beginner without the words for it
beginner who describes the deed ("put all my chips in")
exact, with figures
asks in the negative ("isn't that...", "cant i just...")
asks as a statement ("so i have to call")
asks what if (his own deed, then the answer of the other one)
asks what if (the other one's deed)
about himself as "you" or "we"
names hands
names a size
a street later or earlier than the one in view
past tense
impatient, second try
ironic
two ways to choose between
""")

if __name__ == "__main__":
    seed, count = map(int, sys.argv[1:])
    pick = random.Random(seed).choice
    for number in range(1, count + 1):
        print(f"{number}. {pick(SUBJECTS)} | {pick(SPOTS)} | {pick(VOICES)}; {pick(VOICES)}")
