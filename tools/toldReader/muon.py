import torch


class Muon(torch.optim.Optimizer):
    """Steps that are as long in every direction, for the matrices of a model's blocks. It learns the same in half the time."""

    def __init__(self, parameters, lr, momentum=0.95, weight_decay=0.05):
        super().__init__(parameters, {"lr": lr, "momentum": momentum, "weight_decay": weight_decay})

    @torch.no_grad()
    def step(self):
        for group in self.param_groups:
            for p in group["params"]:
                if p.grad is None:
                    continue
                mean = self.state[p].setdefault("mean", torch.zeros_like(p)).lerp_(p.grad, 1 - group["momentum"])
                step = evened(p.grad.lerp(mean, group["momentum"]))
                p.mul_(1 - group["lr"] * group["weight_decay"])
                p.add_(step, alpha=-group["lr"] * 0.2 * max(p.shape) ** 0.5)  # as long as AdamW's


def evened(step):
    """Nearly the same matrix with all singular values at 1, by a polynomial that drives them there."""
    x = step.bfloat16() if step.shape[0] <= step.shape[1] else step.bfloat16().T
    x = x / (x.norm() + 1e-7)
    for _ in range(5):
        square = x @ x.T
        x = 3.4445 * x + (-4.7750 * square + 2.0315 * square @ square) @ x
    return (x if step.shape[0] <= step.shape[1] else x.T).float()


# What has learned English already takes smaller steps than what begins with poker.
TEXT = ("signs", "places", "sign_norm", "encoder.")
TEXT_PACE = 0.35


def optimizers_of(model):
    """Muon for the matrices of the decoder, AdamW for the rest: it suits what was trained with it before."""
    named = list(model.named_parameters())
    of_text = [p for name, p in named if name.startswith(TEXT)]
    is_block = lambda name, p: p.dim() == 2 and name.startswith(("decoder.", "point", "shortened"))
    tables = [p for name, p in named if p.dim() == 2 and not is_block(name, p) and not name.startswith(TEXT)]
    rest = [
        {"params": of_text, "weight_decay": 0, "pace": TEXT_PACE},
        {"params": tables, "weight_decay": 0.05, "pace": 1},
        {"params": [p for name, p in named if p.dim() < 2 and not name.startswith(TEXT)], "weight_decay": 0, "pace": 1},
    ]
    muon = [{"params": [p for name, p in named if is_block(name, p)], "pace": 1}]
    return [Muon(muon, 0), torch.optim.AdamW(rest, lr=0, betas=(0.9, 0.98))]


def learn(model, optimizers, rate):
    """One step against the losses that were followed back since the last."""
    torch.nn.utils.clip_grad_norm_(model.parameters(), 1.0)
    for optimizer in optimizers:
        for group in optimizer.param_groups:
            group["lr"] = rate * group["pace"]
        optimizer.step()
    model.zero_grad(set_to_none=True)
