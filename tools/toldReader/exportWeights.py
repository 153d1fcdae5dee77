"""Writes trained weights as the program reads them: exportWeights.py TRAINED OUT. Large tables in steps of a 127th of each row's greatest."""
import json
import struct
import sys

import numpy as np
import torch

trained, out = sys.argv[1:]
tables, body = [], bytearray()
for name, weights in torch.load(trained).items():
    weights = weights.numpy().astype(np.float32)
    is_large = weights.ndim == 2 and weights.size > 4096
    tables.append({"name": name, "shape": list(weights.shape), "isLarge": bool(is_large)})
    if is_large:
        scale = np.abs(weights).max(1, keepdims=True) / 127 + 1e-12
        body += scale.astype(np.float32).tobytes() + np.rint(weights / scale).astype(np.int8).tobytes()
        body += bytes(-len(body) % 4)
    else:
        body += weights.tobytes()
head = json.dumps(tables).encode()
head += b" " * (-len(head) % 4)
with open(out, "wb") as file:
    file.write(struct.pack("<I", len(head)) + head + body)
print(len(body) / 1e6, "MB")
