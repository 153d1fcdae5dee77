"""Finds how much each doubt weighs: fitDoubts.py DOUBTS.json... Prints the weights for chooseReading.ts, and what they would show or let pass."""
import json
import sys

import numpy as np

rows = [row for path in sys.argv[1:] for row in json.load(open(path))]
x = np.array([[1.0, *row["doubts"]] for row in rows])
y = np.array([row["isRight"] for row in rows], float)


def fit(x, y):
    w = np.zeros(x.shape[1])
    for _ in range(50):
        p = 1 / (1 + np.exp(-x @ w))
        penalty = np.full(len(w), 0.5)
        penalty[0] = 0
        w -= np.linalg.solve((x * (p * (1 - p))[:, None]).T @ x + np.diag(penalty), x.T @ (p - y) + penalty * w)
    return w


# Each tenth is judged by what the others teach.
p = np.zeros(len(y))
for part in range(10):
    held = np.arange(len(y)) % 10 == part
    p[held] = 1 / (1 + np.exp(-x[held] @ fit(x[~held], y[~held])))
for limit in (0.5, 0.6, 0.7, 0.75, 0.8, 0.85, 0.9, 0.95):
    sure = p >= limit
    print(f"from {limit}: {sure.mean():.0%} sure, {(sure & (y == 1)).mean():.0%} right and sure, {(sure & (y == 0)).mean():.1%} wrong without a word")
order = np.argsort(-p)
wrong = np.cumsum(1 - y[order]) / len(y)
print("SURE_FROM for 5% wrong without a word", round(float(p[order][np.searchsorted(wrong, 0.05)]), 2))
print("BIAS and WEIGHTS", [round(float(one), 3) for one in fit(x, y)])
