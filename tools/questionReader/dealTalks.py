"""Says who talks with the coach next: dealTalks.py SEED COUNT. A writer imagines each person and writes 8 to 10 messages, most of which
take up the answer before; two of the four words stand in them, so that he writes what he wouldn't have written otherwise."""
import random
import sys
from pathlib import Path

from dealAskers import SPOTS, SUBJECTS, VOICES

PIECES = (Path(__file__).parents[1] / "toldReader/wordPieces.txt").read_text().split("\n")
WORDS = [piece for piece in PIECES if piece.isascii() and piece.isalpha() and len(piece) > 3]
TURNS = """
doubts a figure that he was told
corrects himself or the coach
takes up a share or figure from the answer
asks for the difference to another seat, street, size or hand
asks what comes after the next card
asks for the reason behind the reason
supposes that the other one plays otherwise
goes through his options one by one
says what he thinks and wants it confirmed
asks the same again in plainer words
wants numbers
wants hands
wants a rule for next time
turns to the other one's view
turns to his own range
returns to the beginning of the hand
mixes in something about his evening
is short: three words at most each time
asks about later streets
asks about money, chips or big blinds
agrees and goes a step further
asks how a figure of the coach's was worked out
finds that two figures of the coach's don't fit together
asks what a figure is measured against: all hands, or those that bet
asks why the other one would play so, or never plays so
asks for the whole range after his own hand, or the other way round
plans the next street: what to do when the card helps, misses, or he bets again
was misunderstood and says what he meant
argues against the advice with the coach's own figures
""".strip().split("\n")

if __name__ == "__main__":
    seed, count = map(int, sys.argv[1:])
    chance = random.Random(seed)
    for number in range(1, count + 1):
        spot, voice, subject = (chance.choice(some) for some in (SPOTS, VOICES, SUBJECTS))
        turns, words = chance.sample(TURNS, 2), chance.sample(WORDS, 4)
        print(f"{number}. {spot} | {voice} | begins with: {subject} | {'; '.join(turns)} | words: {', '.join(words)}")
