"""Tells short hands as players do among themselves: sizes in parts of the pot, stacks that have grown, check-raises in one word.
What is hard about them is said in a hundred ways, and the facts keep each size as it is told. everydayTellings.py SEED COUNT OUT"""
import json
import random
import sys

R = random.Random()
pick = R.choice
RANKS = "23456789TJQKA"
ORDER = ["UTG", "UTG+1", "LJ", "HJ", "CO", "BTN", "SB", "BB"]
SEATS = {
    "UTG": ["utg", "UTG", "under the gun"], "UTG+1": ["utg+1", "UTG+1"], "LJ": ["lojack", "LJ", "the lojack"], "HJ": ["hijack", "HJ", "the hijack"],
    "CO": ["cutoff", "CO", "the cutoff", "the CO"], "BTN": ["button", "BTN", "the button", "btn"], "SB": ["sb", "SB", "the small blind"], "BB": ["bb", "BB", "the big blind", "big blind"],
}
NAMES = ["Dave", "Mike", "grandpa", "the reg", "the fish", "hoodie", "Sunglasses", "Anna", "the old guy", "Big Tom", "the whale", "Lee", "some kid", "the nit", "Carlos", "the dentist", "my boss", "Jen"]
NUMBERED = ["Dave {}", "player {}", "guy {}", "Chris {}", "seat {}", "villain {}", "V{}", "limper {}", "John {}", "opponent {}", "reg {}", "Steve {}"]
WORDS = {"A": "ace", "K": "king", "Q": "queen", "J": "jack", "T": "ten", "9": "nine", "8": "eight", "7": "seven", "6": "six", "5": "five", "4": "four", "3": "three", "2": "two"}
SUITS = {"s": "spades", "h": "hearts", "d": "diamonds", "c": "clubs"}
SIGNS = {"s": "♠", "h": "♥", "d": "♦", "c": "♣"}
CASH = [(0.05, 0.1), (0.1, 0.25), (0.5, 1), (1, 2), (1, 2), (1, 2), (1, 3), (1, 3), (2, 5), (2, 5), (5, 10)]
CHIPS = [(50, 100), (100, 200), (200, 400), (300, 600), (500, 1000), (1000, 2000), (2000, 4000), (5000, 10000), (10000, 20000)]

# A share of the pot in per cent, as somebody may say it. {} is where "pot" may follow.
SHARES = {
    20: ["20%", "a fifth of the pot", "20 percent", "1/5 pot"],
    25: ["25%", "a quarter pot", "quarter pot", "1/4 pot", "25 percent", "a quarter of the pot", "25% pot", "1/4"],
    30: ["30%", "30% pot", "30 percent"],
    33: ["33%", "a third", "1/3", "1/3 pot", "third pot", "one third pot", "33% pot", "33 percent", "a third of the pot", "one-third", "b33", "33"],
    40: ["40%", "40% pot", "40 percent of the pot"],
    50: ["half pot", "half", "50%", "1/2 pot", "half the pot", "50% pot", "half-pot", "b50", "50 percent", "1/2"],
    60: ["60%", "60% pot", "60 percent pot"],
    66: ["two-thirds", "2/3", "2/3 pot", "66%", "two thirds pot", "two thirds", "two-thirds pot", "66% pot", "b66", "two thirds of the pot"],
    70: ["70%", "70 percent"],
    75: ["75%", "3/4 pot", "three quarters pot", "75% pot", "3/4", "three-quarters", "b75", "75 percent"],
    80: ["80%", "80% of the pot", "80 percent"],
    100: ["pot", "full pot", "the pot", "a pot-sized bet", "100%", "pot size", "the full pot", "100% pot", "pot-size"],
    125: ["125%", "125% pot", "1.25x pot"],
    150: ["150%", "1.5x pot", "150% pot", "150 percent"],
    200: ["200%", "2x pot", "twice the pot"],
}
LIKELY = [33] * 6 + [50] * 6 + [66] * 6 + [75] * 6 + [100] * 7 + [25] * 3 + [150] * 2 + list(SHARES)


class Voice:
    """One who tells a hand: he keeps to his words."""

    def __init__(self):
        self.me = pick(["I", "I", "I", "I", "I", "hero", "we", "Hero"])
        self.is_past = R.random() < 0.35
        self.is_low = R.random() < 0.4
        self.ends = pick([". ", ". ", ". ", ", ", "\n", "; "])
        self.joins = pick([", ", ", ", " and ", ". ", ", then "])
        self.sizes = pick(["share", "share", "share", "share", "money", "bb", "mixed", "none"])
        self.cards = pick(["short", "short", "spaced", "words", "signs"])
        self.street = R.randrange(7)
        self.short = R.random() < 0.25
        self.words = {
            "bet": pick(["bet", "bet", "bet", "fire", "lead", "cbet", "barrel", "stab", "bet out"]), "check": pick(["check", "check", "x", "check it", "tap"]),
            "call": pick(["call", "call", "call", "flat", "peel", "come along"]), "fold": pick(["fold", "fold", "let it go", "muck", "give up"]),
            "raise": pick(["raise to", "make it", "make it", "pop it to", "bump it to", "raise to"]), "all-in": pick(["jam", "shove", "go all in", "push", "rip it", "move all in", "ship it"]),
            "open": pick(["open", "raise", "open", "come in"]), "3bet": pick(["3bet", "3-bet", "three-bet", "reraise", "3b"]),
        }

    def verb(self, word, is_me):
        head, *rest = self.words.get(word, word).split(" ")
        if self.is_past:
            head = {"bet": "bet", "fire": "fired", "lead": "led", "make": "made", "let": "let", "give": "gave", "come": "came", "go": "went", "rip": "ripped", "ship": "shipped", "jam": "jammed", "stab": "stabbed", "pop": "popped", "flat": "flatted", "tap": "tapped", "x": "x", "cbet": "cbet", "3bet": "3bet", "3b": "3b", "3-bet": "3-bet", "three-bet": "three-bet", "shove": "shoved", "raise": "raised", "reraise": "reraised"}.get(head, head + "ed")
        elif not is_me or self.me.lower() == "hero":
            head = {"push": "pushes", "go": "goes", "x": "x"}.get(head, head + "s")
        return " ".join([head, *rest])


def rank(card, voice):
    return WORDS[card[0]] if voice.cards == "words" else "10" if card[0] == "T" and R.random() < 0.2 else card[0]


def one_card(card, voice, has_suit):
    if not has_suit:
        return rank(card, voice)
    if voice.cards == "words" or R.random() < 0.25:
        return f"{pick(['the ', 'the ', ''])}{'deuce' if card[0] == '2' and R.random() < 0.4 else WORDS[card[0]]} of {SUITS[card[1]]}"
    return card[0] + (SIGNS[card[1]] if voice.cards == "signs" else card[1])


def holding(cards, voice):
    """The player's cards, and what they say: "98s", "9,8s in hearts"."""
    a, b = sorted(cards, key=lambda card: -RANKS.index(card[0]))
    ranks = a[0] + b[0]
    if a[0] == b[0]:
        name = WORDS[a[0]] + ("es" if a[0] == "6" else "s")
        return pick([ranks, ranks, f"pocket {name}", name, f"a pair of {name}"]), ranks
    if a[1] != b[1]:
        way = R.randrange(5)
        if way == 0:
            return pick([f"{ranks}o", f"{ranks} off", f"{ranks} offsuit", f"{WORDS[a[0]]} {WORDS[b[0]]} off"]), ranks + "o"
        if way == 1:
            return one_card(a, voice, True).replace("the ", "") + " " + one_card(b, voice, True).replace("the ", ""), a + b
        return pick([ranks, f"{a[0]} {b[0]}", f"{WORDS[a[0]]} {WORDS[b[0]]}", f"{WORDS[a[0]]}-{WORDS[b[0]]}"]), ranks
    suit = SUITS[a[1]]
    way = R.random()
    if way < 0.35:
        sooted = pick(["suited", "suited", "sooted", "soooted", "suted", "soot"])
        return pick([f"{ranks}s", f"{ranks}s", f"{ranks} {sooted}", f"{WORDS[a[0]]} {WORDS[b[0]]} {sooted}", f"{a[0]},{b[0]}s", f"{a[0]} {b[0]}s", f"{sooted} {WORDS[a[0]]} {WORDS[b[0]]}", f"{a[0]}-{b[0]} {sooted}"]), ranks + "s"
    if way < 0.7:
        return pick([f"{a[0]},{b[0]}s in {suit}", f"{ranks}s in {suit}", f"{ranks} of {suit}", f"{WORDS[a[0]]} {WORDS[b[0]]} of {suit}", f"{ranks} in {suit}", f"{a[0]}-{b[0]} suited, {suit}", f"{ranks}s ({suit})", f"{a[0]} {b[0]}s, both {suit}", f"{WORDS[a[0]]}-{WORDS[b[0]]} suited in {suit}", f"{ranks}{a[1]}{a[1]}", f"{ranks} sooted in {suit}"]), a + b
    return pick([a + b, f"{a} {b}", a[0] + SIGNS[a[1]] + b[0] + SIGNS[b[1]]]), a + b


class Hand:
    def __init__(self, voice):
        self.voice = voice
        self.is_tournament = R.random() < 0.3
        self.sb, self.bb = pick(CHIPS if self.is_tournament else CASH)
        deck = [rank + suit for rank in RANKS for suit in "shdc"]
        R.shuffle(deck)
        # Suited hands and boards are where suits matter.
        while R.random() < 0.5 and deck[0][1] != deck[1][1]:
            R.shuffle(deck)
        self.cards, self.board = deck[:2], deck[2:7]
        self.actions, self.parts = [], []
        self.has_blinds = voice.sizes == "money" or R.random() < (0.4 if self.is_tournament else 0.25)
        self.in_thousands = self.is_tournament and self.bb >= 100 and R.random() < 0.6
        self.said_thousands = self.has_raise = self.is_allin = False
        self.pot, self.bet, self.front, self.staked = 0.0, 0.0, {}, {}

    def money(self, bb):
        amount = bb * self.bb
        if self.in_thousands and amount >= 1000:
            amount = round(amount / 1000, 1 if amount < 10000 else 0)
            text = f"{amount:g}" + ("k" if not self.said_thousands or R.random() < 0.3 else "")
            self.said_thousands = True
            return text, amount * 1000 / self.bb
        amount = round(amount, 2) if self.bb < 1 else round(amount)
        amount = max(amount, 1) if self.bb >= 1 else amount
        self.said_thousands = self.said_thousands and not self.is_tournament
        sign = "$" if not self.is_tournament and R.random() < 0.35 else ""
        return sign + (f"{amount:,}" if amount >= 1000 and R.random() < 0.5 else f"{amount:g}"), amount / self.bb

    def size(self, street, is_raise):
        """What is said of a size, and what the facts have of it."""
        style = self.voice.sizes
        if style == "mixed":
            style = pick(["share", "share", "bb", "none"] + (["money"] if self.has_blinds else []))
        if style == "money" and not self.has_blinds or style == "none" and is_raise and street > 0 and R.random() < 0.5:
            style = "share"
        if street == 0:
            first = self.bet <= 1
            target = pick([2, 2.2, 2.5, 3, 3, 4, 5]) if first else round(self.bet * pick([2.3, 3, 3, 3.5, 4]), 0)
            if style == "share" or style == "none" or R.random() < 0.15:
                times = pick([3, 3, 3, 4, 2.5]) if not first else 0
                return (pick([f"{times}x", f"{times:g}x"]), f"{times:g}x", self.bet * times) if times and R.random() < 0.4 else (None, None, target)
            if style == "money":
                text, bb = self.money(target)
                return text, round(bb, 2), bb
            return f"{target:g}{pick(['bb', 'bb', 'x', ' bb'] if first else ['bb', 'bb', ' bb', ''])}", target, target
        if is_raise:
            times = pick([2.5, 3, 3, 3, 4, 2])
            bb = self.bet * times
            if style == "share":
                if R.random() < 0.2:
                    return "pot", "100%", self.bet + self.pot + self.bet
                return pick([f"{times:g}x", f"{times:g}x", f"{times:g}x his bet"]) if times != 2 or R.random() < 0.5 else "double", f"{times:g}x", bb
        else:
            share = pick(LIKELY)
            bb = self.pot * share / 100
            if style == "share":
                return pick(SHARES[share]), f"{share}%", bb
        if style == "none":
            return None, None, bb
        if style == "money":
            text, bb = self.money(bb)
            return text, round(bb, 2), bb
        # Odd sizes are told, too.
        bb = pick([1, 2, round(3 * bb)]) if R.random() < 0.12 and not is_raise else round(bb, 1 if bb < 4 else 0)
        return f"{max(bb, 1):g}{pick(['bb', 'bb', ' bb', ' big blinds', ' bigs'])}", max(bb, 1), max(bb, 1)

    def put(self, who, total):
        added = total - self.front.get(who, 0)
        self.pot += added
        self.front[who] = total
        self.staked[who] = self.staked.get(who, 0) + added
        self.bet = max(self.bet, total)


def tell_deed(hand, name, action, size, is_me):
    voice = hand.voice
    kind = "open" if action == "raise" and size is None and hand.bet <= 1 and not hand.street else "3bet" if action == "raise" and not hand.street and hand.bet > 1 and R.random() < 0.6 else action
    verb = voice.verb(kind, is_me)
    if size is None:
        if kind == "raise":
            verb = voice.verb("raise", is_me).split(" ")[0]
            verb = {"make": "raise", "makes": "raises", "made": "raised"}.get(verb, verb) + (" it" if verb.startswith(("pop", "bump")) else "")
    else:
        if kind == "3bet":
            verb += pick([" to ", " "]) if "x" not in size else " "
        elif kind == "open":
            verb += pick([" ", " to "])
        elif action == "bet" and size.startswith("a pot-sized"):
            verb = verb.replace(" out", "") + " "
        else:
            verb += " "
        if action == "raise" and ("x" in size or size in ("pot", "double")):
            verb = voice.verb(pick(["raise", "make it"]), is_me)
            verb = verb if " " in verb else verb
            verb = verb.replace(" to", "") + " "
        verb += size
    return (f"{name} " if name else "") + verb


QUESTIONS = ["Call?", "What now?", "Fold?", "call or fold?", "what would you do", "Raise?", "Now what?", "jam or fold?", "Thoughts?", "Is this a call?", "?", "what's my play", "Can I fold?", "what do I do here?", "Bet or check?"]
REMARKS = ["Did I lose value?", "thoughts?", "Was my sizing ok?", "Standard?", "How did I play it?", "Should I bet more?", "nh", "He has it half the time.", "I bet to charge the draws.", "Would a check be better?", "ty", "Too loose?", "any other line?", "I felt sick.", "Good or bad?"]


def tell_stack(hand):
    """What the hero has, often beside what he had. It is enough for his bets."""
    least = 1.3 * max(hand.staked.values())
    own = pick([bb for bb in ([15, 20, 25, 30, 40, 50, 60] if hand.is_tournament else [40, 60, 80, 100, 120, 150, 200, 250]) if bb > least] or [None])
    if own is None:
        return None, None
    if not hand.has_blinds:
        return pick([f"{own}bb deep", f"{own}bb eff", f"{own}bb", f"{own} bigs each", f"effective stacks {own}bb", f"{own}bb effective", f"we both have {own}bb", f"{own} big blinds deep"]), own
    amount = own * hand.bb
    now = f"{amount:,.0f}" if amount >= 10 else f"{amount:g}"
    sign = "" if hand.is_tournament or R.random() < 0.4 else "$"
    if hand.is_tournament:
        start = pick(["20k", "30,000", "25k", "10k", "50,000"])
        return pick([f"I have {now}", f"started with {start}, have {now} now", f"sitting on {now}", f"{now} behind from a {start} start", f"I'm down to {now}", f"{now} effective", f"my stack is {now}"]), own
    first = pick([share for share in [40, 50, 60, 100, 150, 200] if share != own]) * hand.bb
    was = f"{first:,.0f}" if first >= 10 else f"{first:g}"
    return pick([
        f"Bought in for {sign}{was}, have about {sign}{now} now", f"bought in {sign}{was}, up to {sign}{now}", f"I have {sign}{now} (bought in for {sign}{was})", f"sat down with {sign}{was} and have {sign}{now} in front of me",
        f"in for {sign}{was}, sitting on {sign}{now}", f"started with {sign}{was}, now at {sign}{now}", f"My stack is {sign}{now} after buying in for {sign}{was}", f"I've run {sign}{was} into {sign}{now}",
        f"sat with {sign}{was} at noon, the stack reads {sign}{now} by now", f"turned {sign}{was} into {sign}{now} so far", f"{sign}{now} in front of me, {sign}{was} of it was the buy-in",
        f"my buy-in was {sign}{was} but there's {sign}{now} on the table now", f"I bought {sign}{was}, then won a few, so {sign}{now} behind", f"stack: {sign}{now} ({sign}{was} buy-in)", f"I came with {sign}{was} and I'm playing {sign}{now}",
        f"{sign}{was} buy in, {sign}{now} stack", f"the {sign}{was} I sat down with is {sign}{now} by now", f"after a double up my {sign}{was} is {sign}{now}",
        f"{sign}{now} effective", f"I have about {sign}{now}", f"I'm {sign}{now} deep", f"bought in for {sign}{was} an hour ago, {sign}{now} now", f"After a {sign}{was} buyin I'm at {sign}{now}", f"down to {sign}{now} from my {sign}{was} buy-in",
    ]), own


def make():
    voice = Voice()
    hand = Hand(voice)
    # Who plays: mostly the hero and one other.
    seats = sorted(R.sample(range(2, 8), 1) + [7 if R.random() < 0.6 else pick([3, 4, 5, 6])])
    if len(set(seats)) < 2:
        return None
    if R.random() < 0.18:
        seats = sorted(set(seats + [pick(range(2, 8))]))
    seats = [ORDER[i] for i in seats]
    hero = pick(seats)
    others = [seat for seat in seats if seat != hero]
    names, told = {}, {}
    numbered = len(others) > 1 and R.random() < 0.7
    number_names, numbers = pick(NUMBERED), pick([["one", "two"], ["1", "2"], ["one", "two"]])
    for i, seat in enumerate(others):
        by_name = numbered or R.random() < 0.15
        name = number_names.format(numbers[i]) if numbered and len(others) == 2 else pick(NAMES)
        names[seat], told[seat] = (name, "?") if by_name else (pick(SEATS[seat]), seat)
    told[hero] = hero
    later = {seat: name if told[seat] == "?" and len(others) > 1 or len(others) > 1 else pick([name, "he", "he", "he", "villain", "V", "she"]) for seat, name in names.items()}

    def call_him(seat, is_first=False):
        return voice.me if seat == hero else names[seat] if is_first else later[seat]

    hand.street = 0
    hand.pot, hand.bet, hand.front = 1.5, 1.0, {"SB": 0.5, "BB": 1.0}
    deeds = []

    def do(seat, action, size=None, fact=None, total=None, is_first=False):
        # Some say "x, bet, call" and nobody's name.
        deeds.append(tell_deed(hand, call_him(seat, is_first), action, size, seat == hero))
        hand.actions.append([told[seat], action, *([fact] if fact else [])])
        if action == "call":
            total = hand.bet
        if total:
            hand.put(seat, total)

    opener = seats[0]
    limped = "BB" in seats and opener != "SB" and R.random() < 0.2
    if limped:
        do(opener, "call", total=1, is_first=True)
        deeds[-1] = deeds[-1].replace(voice.verb("call", opener == hero), voice.verb("limp", opener == hero))
    else:
        text, fact, bb = hand.size(0, True)
        do(opener, "raise", text, fact, bb, True)
    for seat in seats[1:]:
        if R.random() < 0.2 and hand.bet < 8 and not limped:
            text, fact, bb = hand.size(0, True)
            do(seat, "raise", text, fact, bb, True)
        elif limped and seat == "BB":
            do(seat, "check", is_first=True)
        else:
            do(seat, "call", is_first=True)
    for seat in seats[:-1]:
        if hand.front.get(seat, 0) < hand.bet:
            do(seat, "call")

    where = pick(SEATS[hero])
    text_cards, fact_cards = holding(hand.cards, voice)
    own = pick([f"{voice.me} {voice.verb('have', True) if voice.me == 'I' and not voice.is_past else 'had' if voice.is_past else 'has' if voice.me.lower() == 'hero' else 'have'} {text_cards} {pick(['on', 'in', 'from'])} {where}", f"{text_cards} {pick(['on', 'in'])} {where}", f"{where} with {text_cards}", f"{text_cards} {where}"])
    head = []
    is_blinds_told = hand.has_blinds
    if is_blinds_told:
        k = lambda x: f"{x / 1000:g}k" if hand.is_tournament and x >= 1000 and hand.in_thousands else f"{x:g}"
        blinds = pick([f"{k(hand.sb)}/{k(hand.bb)}", f"{k(hand.sb)}-{k(hand.bb)}", f"blinds {k(hand.sb)}/{k(hand.bb)}"])
        head.append(blinds + (pick([" tournament", " mtt", ", tourney", " in the sunday tournament"]) if hand.is_tournament else pick([" live", " cash", "", " at the casino", " home game", " zoom"])))
    elif hand.is_tournament:
        head.append(pick(["MTT", "tournament", "mtt"]))
    own_first = R.random() < 0.75
    out = []
    preflop = voice.joins.join(deeds)
    if not own_first:
        preflop += pick([f", {voice.me} {'hold' if voice.me in ('I', 'we') else 'holds'} {text_cards} in {where}", f". {text_cards} for me in {where}", f" ({text_cards}, {voice.me} {'am' if voice.me == 'I' else 'are' if voice.me == 'we' else 'is'} {where})"])
    out.append(preflop)

    # The streets
    live, board_fact, question, is_over = [seat for seat in ["SB", "BB", *ORDER[:6]] if seat in seats], [], None, False
    suits = pick(["none", "none", "all", "all", "texture"])
    last = pick([0, 1, 1, 1, 2, 2, 2, 3, 3]) if len(live) == 2 else pick([1, 1, 2])
    for street in range(1, last + 1):
        hand.street, hand.bet, hand.front = street, 0.0, {}
        name = ["flop", "turn", "river"][street - 1]
        cards = hand.board[:3] if street == 1 else [hand.board[street + 1]]
        has_suits = suits == "all" or suits == "texture" and street > 1 and R.random() < 0.7
        if street == 1:
            body = [one_card(card, voice, has_suits).replace("the ", "") for card in cards]
            is_long = any(" " in one for one in body)
            shown = (", " if is_long else " " if voice.cards in ("spaced", "words") else "").join(body)
            if not has_suits and suits == "texture":
                most = max("shdc", key=lambda suit: sum(card[1] == suit for card in cards))
                count = sum(card[1] == most for card in cards)
                shown += {1: pick([" rainbow", "r" if " " not in shown else " rainbow"]), 2: pick([f" with two {SUITS[most]}", f", two {SUITS[most]}", " two tone"]), 3: f", all {SUITS[most]}"}[count]
        else:
            shown = one_card(cards[0], voice, has_suits)
        board_fact.append("".join(card if has_suits else card[0] for card in cards))
        intro = [f"{name} {shown}", f"{name} {shown}", f"{name}: {shown}", f"{name} is {shown}", f"{name} comes {shown}", f"{name[0].upper()}: {shown}" if voice.short else f"the {name} is {shown}", f"{shown} {name}"][voice.street]
        hand.actions.append(name)
        deeds.clear()
        to_act, is_last = list(live), street == last
        open_end = is_last and R.random() < 0.7
        stop = None
        while to_act:
            seat = to_act.pop(0)
            is_me = seat == hero
            if is_last and hand.bet and not is_me and len(live) == 2 and R.random() < 0.3:
                is_over = True  # nobody says what he answered
                break
            if is_me and open_end and (hand.bet or street == last) and R.random() < (0.8 if hand.bet else 0.3):
                stop = seat
                break
            if hand.bet == 0:
                # "I check-jam", "he check-raises 3x", "check/call half pot"
                rival = next((one for one in to_act), None)
                if len(live) == 2 and rival and R.random() < 0.22:
                    size, fact, total = hand.size(street, False)
                    kind = pick(["jam", "jam", "raise", "call", "fold"])
                    if kind in ("raise", "jam"):
                        size, fact = None, None
                    mark = pick(["-", "-", " ", "/"])
                    first = "x" if mark == "/" and R.random() < 0.6 else "check"
                    hand.actions.append([told[seat], "check"])
                    hand.actions.append([told[rival], "bet", *([fact] if fact else [])])
                    hand.put(rival, total)
                    ending = "s" if (not is_me or voice.me.lower() == "hero") and not voice.is_past else "ed" if voice.is_past else ""
                    who = call_him(seat)
                    if kind == "jam":
                        word = pick(["jam", "shove", "jam", "raise all in", "raise all-in", "ship"])
                        head_word, *tail = word.split(" ")
                        past = {"jam": "jammed", "shove": "shoved", "raise": "raised", "ship": "shipped"}
                        word = " ".join([past[head_word] if ending == "ed" else head_word + ending, *tail])
                        deeds.append(f"{who} {first}{mark}{word}")
                        hand.actions.append([told[seat], "all-in"])
                        hand.put(seat, hand.bet * 4)
                        to_act = [rival]
                        if rival == hero:
                            question, stop = name, rival
                            break
                        answer = pick(["", "", "fold", "call"])
                        if answer:
                            do(rival, answer)
                        is_over = True
                        to_act = []
                        break
                    if kind == "raise":
                        size, fact, total = hand.size(street, True)
                        word = "raised" if ending == "ed" else "raise" + ending
                        between = "" if size is None else " " if "x" in size or size in ("pot", "double") else " to "
                        deeds.append(f"{who} {first}{mark}{word}{between}{size or ''}")
                        hand.actions.append([told[seat], "raise", *([fact] if fact else [])])
                        hand.put(seat, total)
                        if rival == hero and open_end:
                            stop = rival
                            break
                        do(rival, "call")
                        to_act = []
                        break
                    word = {"call": "called", "fold": "folded"}[kind] if ending == "ed" else kind + ending
                    deeds.append(f"{who} {first}{mark}{word}{' ' + size if size else ''}")
                    hand.actions.append([told[seat], kind])
                    if kind == "call":
                        hand.put(seat, hand.bet)
                    else:
                        is_over = True
                    to_act = []
                    break
                if R.random() < 0.55:
                    do(seat, "check")
                    continue
                size, fact, total = hand.size(street, False)
                if is_last and R.random() < 0.12:
                    do(seat, "all-in", total=total * 2)
                    hand.is_allin = True
                else:
                    do(seat, "bet", size, fact, total)
                to_act = [one for one in live[live.index(seat) + 1 :] + live[: live.index(seat)]]
                continue
            chance = 0.2 + 0.8 * R.random() if hand.is_allin else R.random()
            if chance < 0.14 and not hand.has_raise and len(live) == 2:
                hand.has_raise = True
                if R.random() < 0.35:
                    do(seat, "all-in", total=hand.bet * 4)
                    hand.is_allin = True
                else:
                    size, fact, total = hand.size(street, True)
                    do(seat, "raise", size, fact, total)
                to_act = [one for one in live if one != seat]
            elif chance < 0.3 and (is_last or len(live) > 2):
                do(seat, "fold")
                live = [one for one in live if one != seat]
                if len(live) == 1 or seat == hero:
                    is_over = True
                    if seat == hero:
                        to_act = []
            else:
                do(seat, "call")
        hand.has_raise = False
        out.append(intro + pick([", ", ", ", ". ", " and ", " "] if R.random() < 0.5 else [", "]) + voice.joins.join(deeds) if deeds else intro)
        if stop:
            question = name
            break
        if is_over or len(live) < 2 or any(move[1] == "all-in" for move in hand.actions if isinstance(move, list)):
            break
    if last == 0 and seats[-1] == hero and hand.actions[-1][0] == hero and hand.actions[-1][1] == "call" and R.random() < 0.7:
        # Nobody has told yet what he does.
        hand.actions.pop()
        out[-1] = voice.joins.join(deeds[:-1]) + ("" if own_first else f". {text_cards} in {where}")
        question = "preflop"
    stack, stack_bb = tell_stack(hand) if R.random() < (0.5 if is_blinds_told else 0.25) else (None, None)
    if stack:
        head.append(stack)
    if own_first:
        head.append(own)
    text = voice.ends.join([*head, *out])
    if question:
        text += pick([". ", " ", "\n"]) + pick(QUESTIONS) if R.random() < 0.7 else ""
    elif R.random() < 0.35:
        text += pick([". ", ". ", "\n"]) + pick(REMARKS)
    fact = {
        "text": text.lower() if voice.is_low else text[0].upper() + text[1:],
        "table": {"type": "tournament" if hand.is_tournament else "cash", "blinds": [hand.sb, hand.bb] if is_blinds_told else None, "players": None},
        "hero": hero, "cards": fact_cards, "board": " ".join(board_fact), "actions": hand.actions, "stacks": {hero: stack_bb} if stack else None, "question": question,
    }
    return fact


if __name__ == "__main__":
    seed, count, out = int(sys.argv[1]), int(sys.argv[2]), sys.argv[3]
    R.seed(seed)
    facts = []
    while len(facts) < count:
        fact = make()
        if fact and len(fact["text"]) > 25:
            facts.append(fact)
    json.dump(facts, open(out, "w"), ensure_ascii=False)
