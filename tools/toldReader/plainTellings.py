"""Tells dealt hands in plain words, in endless number: not how people talk, but who is next and what follows from what. The model learns this much
more cheaply from them than from the tellings that people wrote. plainTellings.py SEED COUNT OUT"""
import json
import sys

from deal import R, deal

pick = R.choice

SEATS = {
    "UTG": ["utg", "under the gun", "UTG", "first to act"],
    "UTG+1": ["utg+1", "UTG+1", "the next player"],
    "UTG+2": ["utg+2", "UTG+2"],
    "LJ": ["lojack", "LJ", "the lojack", "lj"],
    "HJ": ["hijack", "HJ", "the hijack", "hj"],
    "CO": ["cutoff", "CO", "the cutoff", "co"],
    "BTN": ["button", "BTN", "the button", "btn", "the dealer"],
    "SB": ["sb", "small blind", "SB", "the small blind"],
    "BB": ["bb", "big blind", "BB", "the big blind"],
}
NAMES = ["Tom", "the old man", "a reg", "V1", "the kid", "Anna", "a loose player", "Mike", "one guy", "villain", "the whale", "a nit", "seat 5", "Big Dave"]
VERBS = {
    "fold": ["folds", "gives up", "mucks", "lets it go", "is out"],
    "check": ["checks", "x", "taps the table", "checks it"],
    "call": ["calls", "flats", "comes along", "peels", "just calls", "c"],
    "limp": ["limps", "calls", "limps in"],
    "bet": ["bets", "leads", "fires", "puts in", "cbets", "donks", "bets out"],
    "raise": ["raises to", "makes it", "raises", "pops it to", "bumps it to", "goes"],
    "open": ["opens to", "raises to", "makes it", "opens", "opens for"],
    "all-in": ["shoves", "jams", "moves all in", "goes all in", "is all in", "pushes"],
}
I = {"folds": "fold", "gives up": "give up", "mucks": "muck", "lets it go": "let it go", "is out": "am out", "x": "x", "c": "c", "goes": "go", "is all in": "am all in"}


def mine(verb):
    if verb in I:
        return I[verb]
    first, *rest = verb.split(" ")
    first = first[:-2] if first.endswith("shes") or first.endswith("xes") else first[:-1] if first.endswith("s") else first
    return " ".join([first, *rest])


def money(bb, big, style):
    if style == "bb":
        return f"{bb:g}{pick(['bb', ' bb', 'x', ' big blinds', 'bb'])}"
    amount = bb * big
    text = f"{amount:,.2f}" if amount % 1 else f"{amount:,.0f}" if R.random() < 0.6 else f"{amount:.0f}"
    return ("$" if style == "$" else "") + text


def tell(fact):
    big = fact["table"]["blinds"][1]
    hero, isLow = fact["hero"], R.random() < 0.4
    style = pick(["$", "", "", "bb"]) if fact["table"]["type"] == "cash" else pick(["", "", "bb"])
    you = pick(["I", "I", "I", "hero", "you"])
    cards = fact["cards"]
    if R.random() < 0.4:
        cards = cards[0] + cards[2] + ("" if cards[0] == cards[2] else pick(["s", " suited"]) if cards[1] == cards[3] else pick(["o", " offsuit"]))
        fact["cards"] = cards[0] + cards[1] + ("" if cards[0] == cards[1] else "s" if "s" in cards[2:] and "o" not in cards[2:] else "o")
    seats = {}
    for move in fact["actions"]:
        if isinstance(move, list) and move[0] != hero and move[0] not in seats:
            hidden = R.random() < 0.2 and not (fact["table"]["players"] == 2)
            seats[move[0]] = (pick(NAMES), True) if hidden else (pick(SEATS[move[0]]), False)
    parts = []
    sb = fact["table"]["blinds"][0]
    blinds = pick([f"{sb:g}/{big:g}", f"blinds {sb:g}/{big:g}", f"${sb:g}/${big:g}", f"{sb:g}-{big:g}"])
    if style == "bb" and R.random() < 0.5:
        fact["table"]["blinds"] = None
        parts.append("tournament" if fact["table"]["type"] == "tournament" else "cash game")
    else:
        parts.append(blinds + (" tournament" if fact["table"]["type"] == "tournament" else ""))
    if R.random() < 0.5:
        parts.append({2: "heads up", 6: "6max", 9: "full ring"}.get(fact["table"]["players"], f"{fact['table']['players']} handed"))
    else:
        fact["table"]["players"] = None
    stacks = fact["stacks"]
    if R.random() < 0.4 and len(set(stacks.values())) == 1:
        parts.append(f"{money(next(iter(stacks.values())), big, style)} {pick(['effective', 'eff', 'deep', 'each'])}")
    elif R.random() < 0.25 and stacks:
        parts.append(f"{'I have' if you == 'I' else you + ' has'} {money(stacks[hero], big, style)}")
        fact["stacks"] = {hero: stacks[hero]}
    else:
        fact["stacks"] = None
    own = pick([f"{you} {'have' if you != 'hero' else 'has'} {cards} {pick(['on', 'in', 'from'])} {pick(SEATS[hero])}", f"{pick(SEATS[hero])} with {cards}", f"{cards} {pick(SEATS[hero])}"])
    R.shuffle(parts)
    text = ", ".join(parts) + pick([". ", ", ", ": ", "\n"])
    board = fact["board"].split(" ")
    bet, street, said, alone = 1, 0, [], None
    isOwnFirst = R.random() < 0.7
    if isOwnFirst:
        text += own + ". "
    live = {move[0] for move in fact["actions"] if isinstance(move, list)}
    for move in fact["actions"]:
        if isinstance(move, str):
            street += 1
            bet = 0
            text += (pick([", ", ", then ", ". "]).join(said) + ". ") if said else ""
            said = []
            text += pick([f"{move} {board[street - 1]}", f"{move}: {board[street - 1]}", f"{board[street - 1]} on the {move}", f"{move} comes {board[street - 1]}", board[street - 1]]) + pick([". ", ", ", ": ", "\n"])
            continue
        who, action, *size = move
        others = live - {hero}
        word, isHidden = (you, False) if who == hero else seats[who]
        if who != hero and len(others) == 1 and said and R.random() < 0.5 or (who != hero and len(others) == 1 and street and R.random() < 0.6):
            word = pick(["he", "villain", "he", "she"])
        elif isHidden:
            pass
        kind = "limp" if action == "call" and bet == 1 and street == 0 else "open" if action == "raise" and street == 0 and bet == 1 else action
        verb = pick(VERBS[kind])
        if who == hero and you in ("I", "you"):
            verb = mine(verb)
        if size and action == "all-in" and R.random() < 0.6:
            verb += " for " + money(size[0], big, style)
        elif size and action != "all-in":
            if R.random() < 0.85 or kind == "raise":
                verb += " " + money(size[0], big, style)
            else:
                verb = verb.replace(" to", "").replace("makes it", "raises").replace("make it", "raise").replace("puts in", "bets").replace("put in", "bet")
                del move[2:]
        elif size:
            del move[2:]
        if size:
            bet = size[0]
        if action == "fold":
            live.discard(who)
        said.append(f"{word} {verb}")
        if isHidden:
            move[0] = "?"
    text += (pick([", ", ", then ", ". "]).join(said) + ". ") if said else ""
    if not isOwnFirst:
        text += own + ". "
    if fact["question"]:
        text += pick(["", "call?", "what now?", "what should I do?", "fold or call?", "?", "what's your play?"])
    fact["text"] = text.lower() if isLow else text
    return fact


if __name__ == "__main__":
    seed, count, out = int(sys.argv[1]), int(sys.argv[2]), sys.argv[3]
    R.seed(seed)
    facts = []
    while len(facts) < count:
        dealt = deal()
        if dealt and 0 < len([move for move in dealt["actions"] if isinstance(move, list)]) < 15:
            facts.append(tell(dealt))
    json.dump(facts, open(out, "w"))
