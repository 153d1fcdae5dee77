"""Trains the reader of questions: train.py OUT MINUTES WORDS CORES HELD EXAMPLES..., each EXAMPLES a variant of all messages.
FROM=questionReader.bin goes on with what the program has. Otherwise it begins with what the reader of told hands has learned of poker players' language."""
import math
import os
import sys
import time
from pathlib import Path

import numpy as np
import torch
from torch import multiprocessing

sys.path.append(str(Path(__file__).parent.parent / "toldReader"))
from examples import Examples  # noqa: E402
from exportWeights import read  # noqa: E402
from model import Reader  # noqa: E402
from muon import learn, optimizers_of  # noqa: E402

SHAPE = {"decoders": 2, "dropout": 0.15}
SIGNS = 2000  # of a step, on each core
RATE = float(os.environ.get("RATE", 1e-3))
FORGOTTEN = 0.15  # of the pieces of words
TOLD = Path(__file__).parents[2] / "handHistory/told/reader/toldReader.bin"
ALONE = 8  # steps that each core takes by itself before all meet in the middle
MEASURED_EVERY = 240  # seconds


def losses(model, batch):
    signs, said, wanted, _ = batch
    memory, mask = model.encode(*signs)
    logits = model.decode(said, memory, mask).log_softmax(-1)
    known = wanted >= 0
    return -logits.gather(-1, wanted.clamp(min=0)[:, :, None])[:, :, 0][known], logits, known, wanted


def measure(model, examples, words):
    """The mean loss, and how many messages have all words right, and their first subject."""
    model.eval()
    right, whole, first = [], 0, 0
    with torch.no_grad(), torch.autocast("cpu", torch.bfloat16):  # much faster here than whole floats
        for which in examples.batches(3000):
            loss, logits, known, wanted = losses(model, examples.batch(which, words))
            hits = (logits.argmax(-1) == wanted) | ~known
            right.append(loss)
            whole += hits.all(-1).sum().item()
            first += hits[:, 0].sum().item()
    model.train()
    return torch.cat(right).mean().item(), whole / len(examples), first / len(examples)


def work(core, cores, out, minutes, words, held, paths, start_from, shared, barrier):
    torch.set_num_threads(1)
    torch.manual_seed(1)
    model = Reader(words, **SHAPE)
    own = model.state_dict()
    for name, table in read(start_from or TOLD).items():
        if name in own and table.shape == own[name].shape:
            own[name] = table
        elif name in ("words.weight", "word_bias") and start_from and len(table) < words:
            own[name][: len(table)] = table  # words that it learns now stand behind the others
    model.load_state_dict(own)
    torch.manual_seed(core + 7)
    rng = np.random.default_rng(core + 7)
    parameters = list(model.parameters())
    optimizers = optimizers_of(model)
    held = Examples(held)
    average = {k: v.clone() for k, v in model.state_dict().items()} if core == 0 else {}
    start, measured, step, turn, done, seen = time.time(), time.time(), 0, core, 0.0, 0.0
    while done < 1:
        examples = Examples(paths[turn % len(paths)])
        turn += 1
        for which in examples.batches(SIGNS, rng):
            with torch.autocast("cpu", torch.bfloat16):
                right, logits, known, _ = losses(model, examples.batch(which, words, FORGOTTEN, rng))
                spread = -logits[:, :, :words].mean(-1)[known]
                loss = 0.93 * right.mean() + 0.07 * spread.mean()
            rate = RATE * min(1, (step + 1) / 100) * (0.02 + 0.49 * (1 + math.cos(math.pi * min(1, done))))
            loss.backward()
            learn(model, optimizers, rate)
            step += 1
            seen += 0.01 * (right.mean().item() - seen)
            if step % ALONE:
                continue
            with torch.no_grad():
                now = torch.tensor([(time.time() - start) / minutes / 60])
                torch.cat([p.view(-1) for p in parameters] + [now], out=shared[core])
                barrier.wait()
                flat, place = shared.mean(0), 0
                barrier.wait()
                done = flat[-1].item()
                for p in parameters:
                    p.copy_(flat[place : place + p.numel()].view_as(p))
                    place += p.numel()
            if core == 0:
                for key, value in model.state_dict().items():
                    average[key].lerp_(value, 0.04 if step > 800 else 0.2)
                if time.time() - measured > MEASURED_EVERY or done >= 1:
                    measured = time.time()
                    kept = {k: v.clone() for k, v in model.state_dict().items()}
                    model.load_state_dict(average)
                    loss, whole, first = measure(model, held, words)
                    print(f"{(measured - start) / 60:.1f} min, {step} steps, {turn} turns, loss {seen:.3f}, held {loss:.3f}: {whole:.1%} whole if led, {first:.1%} subjects", flush=True)
                    torch.save(average, out)
                    model.load_state_dict(kept)
            if done >= 1:
                break


if __name__ == "__main__":
    out, minutes, words, cores, held, *paths = sys.argv[1:]
    cores = int(cores)
    weights = sum(p.numel() for p in Reader(int(words), **SHAPE).parameters())
    print(f"{weights / 1e6:.1f} million weights", flush=True)
    shared = torch.zeros(cores, weights + 1).share_memory_()
    barrier = multiprocessing.get_context("spawn").Barrier(cores)
    multiprocessing.spawn(work, (cores, out, float(minutes), int(words), held, paths, os.environ.get("FROM"), shared, barrier), cores)
