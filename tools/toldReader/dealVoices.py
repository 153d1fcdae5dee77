"""Says who tells the next hands, and what makes each text hard to read: dealVoices.py SEED COUNT. How it is used stands in voices.md."""
import random
import sys


def weighed(text):
    """One choice a line; "*3" behind it makes it three times as likely."""
    lines = [line.partition(" *") for line in text.strip().splitlines()]
    return [choice for choice, _, times in lines for _ in range(int(times or 1))]


MEDIA = weighed("""
first post of a forum thread
reply in a thread, one hand as an example
short question in a chat room
voice message, typed off
weekly column in a newspaper
chapter of a strategy book
quiz question with the answer left out
live report of a tournament, third person
hand of the day in a newsletter
diary of a grinder
e-mail to a friend
question to a coach, notes only
coach's note on a student's hand
comment under a video
subtitles of a stream
interview
post in a local club's group
review of a session, one hand of several
bad-beat lament
brag after a win
list with headings (stacks, preflop, flop)
shorthand of a regular
question translated from another language
transcript of a podcast
notes from a phone, typed at the table
letter to a magazine's expert
answer to "what would you do?"
blog of a travelling player
hand told by a dealer
rules question after a strange hand
essay on one idea with a hand as its proof
tweet-long question
exam question for beginners
table talk afterwards, "you had what?"
log of an online table, retyped by hand
solver user's summary of a line
question asked twice, the second time with what was missing
story told to somebody who doesn't play
""")
AUTHORS = weighed("""
beginner, third week
retired man, live game
student, online micros
professional, high stakes
nurse who plays on Sundays
German, careful English
Brazilian, quick English
Frenchman who uses commas oddly
Indian software engineer, exact
Texan, tells everything
Scot, dry
Russian, no articles
Scandinavian, correct and short
Australian, slang
woman who runs a home game
coach with a system
angry regular
cheerful loser
satellite player
cash-game nit
maniac who knows it
teenager without capitals
old-school author
accountant, figures first
taxi driver
former chess player
Filipino dealer
Italian on holiday
Dutch club player
casino reporter
statistician
musician on tour
Canadian, polite
Irishman, one long sentence
Japanese, very polite
poker wife who watched it
bar-league champion
sit-and-go grinder
mixed-games player
someone who has just read a book
""")
NAMES = weighed("""
by seat
"villain"
"he" only, after one mention
names
nicknames
by looks or clothes
by age or trade
by seat number
V1 and V2
by stack ("the big stack")
by position to the author ("on my left", "the guy behind me")
"the raiser", "the caller"
initials
by nationality
"opp"
screen names
"she"
not at all where it is plain
first by seat, then by name
by what he did ("the limper")
""")
ORDERS = weighed("""
as it was played *5
the end first, then from the start
starts on the flop, the raise before it told afterwards
the board first, all of it, then the bets
the hand first, the stakes last
a re-raise told before the raise that it answers
question first
interrupted by a read on somebody
interrupted by another hand's figures that don't belong to it
street by street in separate lines
everything in one breath
""")
STACKS = weighed("""
not told *4
effective, in big blinds
effective, in money
the author's and one other's, in money
what is left behind at the last bet, not at the start
each player's in a list
in passing, with the all-in ("for his last 340")
only who covers whom
in big blinds, some only
""")
SIZES = weighed("""
all told, in money *2
all told, in chips
all told, in big blinds
shares of the pot after the flop
pot sizes at each street
only some told
hardly any told
by how much it is raised ("300 more")
multiples ("3x", "min-raise")
words ("two-thirds", "overbet", "small")
in words ("fifteen", "a grand")
mixed
""")
DIFFICULTIES = weighed("""
several call without being named one by one
"both call"
"all fold to", "it folds around"
limpers, and a raise over them
blinds get out or in by the way
straddle or dead money mentioned and not part of it
a cold call between raiser and author
check-raise told as one word
the author isn't in the hand, he reports it
action checks through, told in half a word
somebody folds silently and is gone later
a bet is told by the answer to it ("he paid my 40")
a 4-bet or 5-bet
all-in for less, the others go on
blind against blind
heads-up table
three-handed
short stack pushes, another calls, then the author
a check isn't told, though it must have happened
the author's seat follows only from who acts when
the turn and river are told together ("ran out 4, J")
the hand is told to its end with what they showed
what could have been done is told, too ("I could have raised")
what would happen next is imagined
squeeze after a raise and a caller
slow-played big pair
a donk bet
a min-raise after the flop
probe after a checked flop
an odd word for a deed that everybody understands
abbreviations only (x, b, c, f, r, jam)
suits told late or only "two hearts"
the opponent's hand is known and told
history of both players, with other hands' actions mentioned
several streets skipped with "I barrelled off"
suits as words
ranks as words
a correction by the author himself ("no wait, he had checked")
position told by relation ("two off the button")
players told as a count ("five of us left")
an ante or the payouts with figures
""")
ENDS = weighed("""
before the flop, author to act
before the flop, told to its end
on the flop, to act
on the flop, told to its end
on the turn, to act *2
on the river, to act *2
to its end *2
""")
PLAYERS = weighed("""
2 in *6
3 in at first *4
4 or more in at first *2
""")
LENGTHS = [18, 25, 30, 35, 40, 45, 50, 60, 60, 70, 80, 90, 110, 130]

if __name__ == "__main__":
    seed, count = map(int, sys.argv[1:])
    chance = random.Random(seed)
    pick = chance.choice
    for number in range(1, count + 1):
        hard, harder = chance.sample(DIFFICULTIES, 2)
        print(
            f"{number}. {pick(MEDIA)}; {pick(AUTHORS)}; others called {pick(NAMES)}; told {pick(ORDERS)}; "
            f"stacks {pick(STACKS)}; sizes {pick(SIZES)}; {pick(PLAYERS)}; stops {pick(ENDS)}; {hard}; {harder}; "
            f"~{pick(LENGTHS)} words"
        )
