"""Trains the reader on several cores: train.py OUT HOURS WORDS CORES HELD EXAMPLES..., each EXAMPLES a variant of all texts.
FROM=FILE.bin is where it begins: what the program has, or what learnedEnglish.py makes."""
import math
import os
import sys
import time

import numpy as np
import torch
from torch import multiprocessing
from torch.nn import functional as F

from examples import Examples
from exportWeights import read
from model import Reader
from muon import learn, optimizers_of

SIGNS = 1500  # of a batch
BATCHES = 3  # of a step, on each core: Muon takes as long as one
RATE = 8e-4
TURN = 64  # steps from one variant of the texts to the next
ALONE = 8  # steps that each core takes by itself before all meet in the middle


def loss_of(model, batch, words, smoothing):
    signs, said, wanted, roles = batch
    memory, mask = model.encode(*signs)
    logits = model.decode(said, memory, mask).log_softmax(-1)
    known = wanted >= 0
    right = -logits.gather(-1, wanted.clamp(min=0)[:, :, None])[:, :, 0][known]
    if not smoothing:
        return right, (logits.argmax(-1) == wanted) | ~known
    spread = -logits[:, :, :words].mean(-1)[known]
    told = F.cross_entropy(model.role(memory)[roles >= 0], roles[roles >= 0], reduction="sum")
    return ((1 - smoothing) * right + smoothing * spread).sum() / 500 + told / 1500, None


def measure(model, examples, words):
    model.eval()
    losses, whole = [], 0
    with torch.no_grad(), torch.autocast("cpu", torch.bfloat16):  # much faster here than whole floats
        for which in examples.batches(3000):
            loss, hits = loss_of(model, examples.batch(which, words), words, 0)
            losses.append(loss)
            whole += hits.all(-1).sum().item()
    model.train()
    return torch.cat(losses).mean().item(), whole / len(examples)


def work(core, cores, out, hours, words, held, paths, start_from, shared, barrier):
    torch.set_num_threads(1)
    torch.manual_seed(1)
    model = Reader(words)
    if start_from:
        known, own = read(start_from), model.state_dict()
        for table in ("words.weight", "word_bias"):  # words that are new since then
            words_known = known.get(table, own[table][:0])
            known[table] = torch.cat([words_known, own[table][len(words_known) :]])
        model.load_state_dict(own | known)
    torch.manual_seed(core + 7)
    rng, own = np.random.default_rng(1), np.random.default_rng(core + 7)
    parameters = list(model.parameters())
    optimizers = optimizers_of(model)
    if core == 0:
        print(sum(p.numel() for p in parameters) / 1e6, "million weights", flush=True)
        held = {path: Examples(path) for path in held}
    average = {k: v.clone() for k, v in model.state_dict().items()} if core == 0 else {}
    start, step, turn, done = time.time(), 0, 0, 0.0
    last_saved = start
    while done < 1:
        examples = Examples(paths[turn % len(paths)])
        turn += 1
        batches = examples.batches(SIGNS, rng)
        for at in range(core * BATCHES, TURN * cores * BATCHES, cores * BATCHES):
            for more in range(BATCHES):
                which = batches[(at + more) % len(batches)]
                with torch.autocast("cpu", torch.bfloat16):
                    loss, _ = loss_of(model, examples.batch(which, words, 0.1, own), words, 0.02)
                (loss / BATCHES).backward()
            rate = RATE * min(1, (step + 1) / 60) * (0.02 + 0.98 * 0.5 * (1 + math.cos(math.pi * min(1, done))))
            learn(model, optimizers, rate)
            step += 1
            if step % ALONE:
                continue
            now = torch.tensor([(time.time() - start) / hours / 3600, loss.item()])
            with torch.no_grad():
                torch.cat([p.view(-1) for p in parameters] + [now], out=shared[core])
                barrier.wait()
                flat = shared.mean(0)
                barrier.wait()
                done, place = flat[-2].item(), 0
                for p in parameters:
                    p.copy_(flat[place : place + p.numel()].view_as(p))
                    place += p.numel()
            if core == 0:
                if step % (ALONE * 8) == 0:
                    print(f"{step} {turn} {(time.time() - start) / 60:.1f} min, loss {flat[-1].item():.3f}", flush=True)
                for key, value in model.state_dict().items():
                    average[key].lerp_(value, 0.03 if step > 500 else 0.2)
            if done >= 1:
                break
        if core == 0 and (time.time() - last_saved > 150 or done >= 1):
            last_saved = time.time()
            kept = {k: v.clone() for k, v in model.state_dict().items()}
            model.load_state_dict(average)
            for path, one in held.items():
                loss, whole = measure(model, one, words)
                print(f"== turn {turn}, {(time.time() - start) / 60:.1f} min, {path}: loss {loss:.3f}, {whole:.1%} whole if led", flush=True)
            torch.save(average, out)
            model.load_state_dict(kept)


if __name__ == "__main__":
    out, hours, words, cores, held, *paths = sys.argv[1:]
    start_from = os.environ.get("FROM")
    cores = int(cores)
    weights = sum(p.numel() for p in Reader(int(words)).parameters())
    shared = torch.zeros(cores, weights + 2).share_memory_()
    barrier = multiprocessing.get_context("spawn").Barrier(cores)
    multiprocessing.spawn(work, (cores, out, float(hours), int(words), held.split(","), paths, start_from, shared, barrier), cores)
