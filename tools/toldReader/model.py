"""The model that says a told hand as a line of play: an encoder over the signs of the text, a decoder that says words or points at signs."""
import math
from pathlib import Path

import torch
from torch import nn
from torch.nn import functional as F

POINTER, EITHER = 100, 90
ROLES = 64
TURN_ROWS = 55  # as in handHistory/told/reader/turn.ts


PIECES = (Path(__file__).parent / "wordPieces.txt").read_text().rstrip("\n").split("\n")
BEGINNING_AND_END = (PIECES.index("[CLS]"), PIECES.index("[SEP]"))
OTHER_ROWS = 1024 + 3072  # as in reading/features.ts


class Relative(nn.Module):
    """How much attention a distance gets, for each head."""

    def __init__(self, heads, reach=32):
        super().__init__()
        self.reach = reach
        self.bias = nn.Parameter(torch.zeros(heads, 2 * reach + 1))

    def forward(self, rows, columns):
        distance = torch.arange(columns)[None, :] - torch.arange(rows)[:, None]
        near = distance.clamp(-8, 8)
        far = (distance.abs().clamp(min=8).float() / 8).log2() * 6
        step = near + torch.sign(distance) * far.round().long() * (distance.abs() > 8)
        return self.bias[:, step.clamp(-self.reach, self.reach) + self.reach]


class Dropout(nn.Module):
    """Forgets a share of the values; where, it takes from a store of chances, since drawing them anew costs a tenth of the training."""

    kept = {}  # by share

    def __init__(self, share):
        super().__init__()
        self.share = share

    def forward(self, x):
        if not self.training or not self.share:
            return x
        count = x.numel()
        kept = self.kept.get(self.share)
        if kept is None or len(kept) < 1.5 * count:
            kept = self.kept[self.share] = (torch.rand(2 * count) >= self.share).bfloat16() / (1 - self.share)
        start = int(torch.randint(len(kept) - count, ()))
        return x * kept[start : start + count].view(x.shape)


class Attention(nn.Module):
    def __init__(self, width, heads):
        super().__init__()
        self.heads = heads
        self.query = nn.Linear(width, width)
        self.key_value = nn.Linear(width, 2 * width)
        self.out = nn.Linear(width, width)

    def split(self, x):
        return x.view(x.shape[0], x.shape[1], self.heads, -1).transpose(1, 2)

    def forward(self, x, memory, bias):
        q = self.split(self.query(x))
        k, v = self.key_value(memory).chunk(2, -1)
        k, v = self.split(k), self.split(v)
        weights = (q @ k.transpose(-1, -2) / math.sqrt(q.shape[-1]) + bias).softmax(-1)
        return self.out((weights.to(v.dtype) @ v).transpose(1, 2).reshape(x.shape))


class Listening(nn.Module):
    """A block of the encoder, in the form in which it learned English."""

    def __init__(self, width, heads, inner, dropout):
        super().__init__()
        self.own = Attention(width, heads)
        self.own_norm = nn.LayerNorm(width)
        self.up = nn.Linear(width, inner)
        self.down = nn.Linear(inner, width)
        self.inner_norm = nn.LayerNorm(width)
        self.dropout = Dropout(dropout)

    def forward(self, x, bias):
        x = self.own_norm(x + self.dropout(self.own(x, x, bias)))
        return self.inner_norm(x + self.dropout(self.down(F.gelu(self.up(x)))))


class Saying(nn.Module):
    """A block of the decoder."""

    def __init__(self, width, heads, inner, dropout):
        super().__init__()
        self.own_norm = nn.LayerNorm(width)
        self.own = Attention(width, heads)
        self.memory_norm = nn.LayerNorm(width)
        self.memory = Attention(width, heads)
        self.inner_norm = nn.LayerNorm(width)
        self.up = nn.Linear(width, inner)
        self.down = nn.Linear(inner, width)
        self.dropout = Dropout(dropout)

    def forward(self, x, bias, memory, memory_bias):
        y = self.own_norm(x)
        x = x + self.dropout(self.own(y, y, bias))
        x = x + self.dropout(self.memory(self.memory_norm(x), memory, memory_bias))
        return x + self.dropout(self.down(F.relu(self.up(self.inner_norm(x)))))


class Reader(nn.Module):
    def __init__(self, words, width=256, heads=4, inner=768, decoders=3, text_width=384, text_heads=12, text_inner=1536, encoders=6, dropout=0.1):
        super().__init__()
        self.width, self.text_width = width, text_width
        self.signs = nn.EmbeddingBag(len(PIECES) + OTHER_ROWS, text_width, mode="sum")
        self.places = nn.Embedding(512, text_width)
        self.sign_norm = nn.LayerNorm(text_width)
        self.encoder = nn.ModuleList(Listening(text_width, text_heads, text_inner, dropout) for _ in range(encoders))
        self.shortened = nn.Linear(text_width, width)
        self.memory_norm = nn.LayerNorm(width)
        self.words = nn.Embedding(words, width)
        nn.init.normal_(self.words.weight, std=0.3)
        self.pointed = nn.Linear(width, width)
        self.said_norm = nn.LayerNorm(width)
        self.known = nn.Embedding(TURN_ROWS, width)
        nn.init.zeros_(self.known.weight)
        self.decoder = nn.ModuleList(Saying(width, heads, inner, dropout) for _ in range(decoders))
        self.decoder_distance = Relative(heads)
        self.out_norm = nn.LayerNorm(width)
        self.word_bias = nn.Parameter(torch.zeros(words))
        self.point_query = nn.Linear(width, width)
        self.point_key = nn.Linear(width, width)
        self.role = nn.Linear(width, ROLES)
        self.dropout = Dropout(dropout)

    def encode(self, rows, weights, offsets, where, places, is_sign, shape):
        """`where` says at which place of the batch each sign lies, `places` at which of its text; `shape` is (texts, longest)."""
        flat = self.signs(rows, offsets, per_sample_weights=weights) + self.places(places)
        x = torch.zeros(shape[0] * shape[1], self.text_width).index_copy(0, where, self.sign_norm(flat)).view(shape[0], shape[1], -1)
        mask = torch.full((shape[0] * shape[1],), -1e4).index_fill(0, where, 0.0).view(shape[0], 1, 1, shape[1])
        x = self.dropout(x)
        for block in self.encoder:
            x = block(x, mask)
        signs = torch.full((shape[0] * shape[1],), -1e4).index_fill(0, where[is_sign], 0.0).view(shape[0], 1, 1, shape[1])
        return self.memory_norm(self.shortened(x).float()), signs

    def decode(self, said, memory, mask):
        """The logits of what comes after each of `said`: first the words, then the signs. `known` says whose turn it is there."""
        said, known = said
        pointers = (said - POINTER).clamp(min=0)
        pointed = self.pointed(memory.gather(1, pointers[:, :, None].expand(-1, -1, self.width)))
        word = self.words(said.clamp(0, self.words.num_embeddings - 1))
        x = self.dropout(self.said_norm(torch.where((said >= POINTER)[:, :, None], pointed, word)) + self.known(known).sum(2))
        length = said.shape[1]
        causal = torch.full((length, length), -1e4).triu(1)
        bias = self.decoder_distance(length, length)[None] + causal
        for block in self.decoder:
            x = block(x, bias, memory, mask)
        x = self.out_norm(x)
        words = x @ self.words.weight.T / math.sqrt(self.width) * 4 + self.word_bias
        points = self.point_query(x) @ self.point_key(memory).transpose(1, 2) / math.sqrt(self.width) + mask[:, 0]
        return torch.cat([words, points], -1)
