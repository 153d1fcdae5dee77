import { use } from 'react';
import type { ServiceHand } from '../../../bridge/service';

const hand: Promise<ServiceHand> = fetch('/solved.json').then(answer => answer.json());

/** A hand that was really solved: top pair folds to a small bet. The first who asks for it waits some seconds. */
export const useSolvedHand = () => use(hand);

/** Its last decision, with all that the solver says about it. */
export const useSolvedDecision = () => useSolvedHand().analysis!.snapshots.at(-1)!;
