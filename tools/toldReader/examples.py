"""Reads what writeExamples.ts has written, and makes batches of texts of like length."""
import os

import numpy as np
import torch

from model import BEGINNING_AND_END, EITHER, PIECES, POINTER


OWNERS = (12, 13, 14, 37, 40, 42, 43, 44)  # blinds, stake, bigBlind, cards, stack, flop, turn, river
DEEDS = range(45, 51)


class Examples:
    def __init__(self, path):
        counts = np.fromfile(path + ".counts", np.int32).reshape(-1, 2)
        self.signs, self.said = counts[:, 0], counts[:, 1]
        self.feature_counts = np.fromfile(path + ".featureCounts", np.uint8)
        self.features = np.fromfile(path + ".features", np.uint16)
        self.targets = np.fromfile(path + ".targets", np.int16)
        self.known = np.zeros((len(self.targets), 3), np.uint8)
        if os.path.exists(path + ".known"):
            self.known = np.fromfile(path + ".known", np.uint8).reshape(-1, 3)
        self.first_sign = np.concatenate([[0], np.cumsum(self.signs)])
        self.first_said = np.concatenate([[0], np.cumsum(self.said)])
        self.first_feature = np.concatenate([[0], np.cumsum(self.feature_counts, dtype=np.int64)])

    def weights(self, a, b, x, y):
        """The pieces of a word share its weight."""
        is_piece = self.features[x:y] < len(PIECES)
        sign = np.repeat(np.arange(b - a), self.feature_counts[a:b])
        pieces = np.bincount(sign[is_piece], minlength=b - a)
        return np.where(is_piece, 1 / np.maximum(1, pieces)[sign], 1)

    def __len__(self):
        return len(self.signs)

    def batches(self, signs, rng=None):
        """Lists of examples with so many signs together, of like length."""
        order = np.argsort(self.signs + (rng.random(len(self)) * 8 if rng is not None else 0))
        batches, batch = [], []
        for i in order:
            batch.append(i)
            if (self.signs[i] * (1 + self.signs[i] / 250) + 0.8 * self.said[i]) * len(batch) >= signs:
                batches.append(batch)
                batch = []
        if batch:
            batches.append(batch)
        if rng is not None:
            rng.shuffle(batches)
        return batches

    def batch(self, which, words, forget=0.0, rng=None):
        longest = max(self.signs[i] for i in which) + 2
        rows, weights, offsets, where, places, is_sign, count = [], [], [], [], [], [], 0
        for k, i in enumerate(which):
            a, b = self.first_sign[i], self.first_sign[i + 1]
            n = b - a
            where.append(np.arange(n + 2) + k * longest)
            places.append(np.concatenate([np.arange(1, n + 1), [0, n + 1]]))
            is_sign.append(np.arange(n + 2) < n)
            x, y = self.first_feature[a], self.first_feature[b]
            offsets.append(np.concatenate([self.first_feature[a:b] - x, [y - x, y - x + 1]]) + count)
            rows += [self.features[x:y], BEGINNING_AND_END]
            weights += [self.weights(a, b, x, y), [1, 1]]
            count += y - x + 2
        rows = np.concatenate(rows).astype(np.int64)
        weights = np.concatenate(weights).astype(np.float32)
        if forget:  # now and then a piece of a word is missing
            weights = np.where(rng.random(len(rows)) < forget, 0, weights).astype(np.float32)
        length = max(self.said[i] for i in which)
        said = np.zeros((len(which), length), np.int64)
        known = np.zeros((len(which), length, 3), np.int64)
        wanted = np.full((len(which), length), -1, np.int64)
        for k, i in enumerate(which):
            target = self.targets[self.first_said[i] : self.first_said[i + 1]].astype(np.int64)
            heard = target < 0  # not to be learned
            target = np.where(heard, -1 - target, target)
            shown = np.where(target == EITHER, 0, target)
            said[k, 1 : len(target)] = shown[:-1]
            known[k, : len(target)] = self.known[self.first_said[i] : self.first_said[i + 1]]
            wanted[k, : len(target)] = np.where((target == EITHER) | heard, -1, np.where(target >= POINTER, target - POINTER + words, target))
        t = torch.from_numpy
        # What each sign is pointed at for: his cards, the turn, a stack, or the unit of a bet.
        roles = np.full((len(which), longest), -1, np.int64)
        for k, i in enumerate(which):
            roles[k, : self.signs[i]] = 0
            owner = word = 0
            for code in self.targets[self.first_said[i] : self.first_said[i + 1]]:
                if code >= POINTER:
                    roles[k, code - POINTER] = word if owner in DEEDS else owner
                else:
                    word = code
                    owner = code if code in OWNERS or code in DEEDS else owner
        t = torch.from_numpy
        return (t(rows), t(weights), t(np.concatenate(offsets)), t(np.concatenate(where)), t(np.concatenate(places)), t(np.concatenate(is_sign)), (len(which), int(longest))), (t(said), t(known)), t(wanted), t(roles)
