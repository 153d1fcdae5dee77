"""Writes trained weights as the program reads them: exportWeights.py TRAINED... OUT. Of several runs the mean, also with what the program has. Large tables in steps of a 127th of each row's greatest."""
import json
import struct
import sys

import numpy as np
import torch

from model import PIECES


def write(trained, out):
    tables, body = [], bytearray()
    runs = [read(path) if path.endswith(".bin") else torch.load(path) for path in trained]
    for name in runs[0]:
        if name.startswith("role."):  # only helps to learn
            continue
        weights = np.mean([run[name].numpy() for run in runs], axis=0, dtype=np.float32)
        is_large = weights.ndim == 2 and weights.size > 4096
        tables.append({"name": name, "shape": list(weights.shape), "isLarge": bool(is_large)})
        if is_large:
            scale = np.abs(weights).max(1, keepdims=True) / 127 + 1e-12
            body += scale.astype(np.float32).tobytes() + np.rint(weights / scale).astype(np.int8).tobytes()
            body += bytes(-len(body) % 4)
        else:
            body += weights.tobytes()
    head = json.dumps({"tables": tables, "pieces": PIECES}).encode()
    head += b" " * (-len(head) % 4)
    with open(out, "wb") as file:
        file.write(struct.pack("<I", len(head)) + head + body)


def read(path):
    """What the program has, to go on from there."""
    data = open(path, "rb").read()
    (length,) = struct.unpack_from("<I", data)
    at, weights = 4 + length, {}
    for table in json.loads(data[4:at])["tables"]:
        shape, count = table["shape"], int(np.prod(table["shape"]))
        if table["isLarge"]:
            scale = np.frombuffer(data, np.float32, shape[0], at)[:, None]
            steps = np.frombuffer(data, np.int8, count, at + 4 * shape[0]).reshape(shape)
            at += 4 * shape[0] + count + -count % 4
            values = scale * steps
        else:
            values = np.frombuffer(data, np.float32, count, at).reshape(shape)
            at += 4 * count
        weights[table["name"]] = torch.from_numpy(values.astype(np.float32))
    return weights


if __name__ == "__main__":
    *trained, out = sys.argv[1:]
    write(trained, out)
