/*
 * Shows sample hands beneath a finding about a line. The insight's key, family and board tier
 * become a request, the answer becomes rows, and a press on a row stores that hand's id, which
 * opens the drawer.
 */
import { useCallback, useState } from 'react';
import { VOV_ACTION } from '../../classification/dimensions';
import { seatName } from '../../handHistory/positions';
import type { LeakInsightSummary } from '../../insights/hero/leakInsights';
import { isWinning, signedRate } from '../caseFiles';
import { HandReviewDrawer } from '../handReview';
import { useLoaded } from '../kit/latest';
import { splitCards } from '../patterns';
import { PlayingCard } from '../table';

/**
 * The codes are sent over the bridge as `takenActionId`, so they must be those of the
 * classification.
 */
const { FOLD, CHECK, CALL, BET, RAISE, JAM } = VOV_ACTION;

/** What the player does after the line, according to a card of each family. */
const ACTIONS_TOLD = new Map([
  ['line_barrel', [CHECK]],
  ['line_calldown', [FOLD]],
  ['line_callwide', [CALL]],
  ['line_board', [FOLD]],
  ['line_profit', [BET, RAISE, JAM]],
  ['line_giveup', [FOLD]],
]);

/** Some hands in which the player did what a card about a line says. Each opens over the screen. */
export function LineExamples({ insight, since }: { insight: LeakInsightSummary; since: string }) {
  // The request takes what follows the last hyphen of `key`: "a-b-c" gives "c". Without a hyphen
  // `lastIndexOf` gives -1, and the whole key is used from position 0. The prefix itself therefore
  // can't contain one.
  const { key, family, boardTier } = insight;
  // Depends on the single values and not on `insight`, so a new object with the same content keeps
  // the same function. A family that `ACTIONS_TOLD` doesn't list sends `undefined` as its action,
  // and only `line_board` passes its tier on.
  const load = useCallback(
    () =>
      window.ostelvan.vov.getExampleHandsForInsight({
        linePrefix: key.slice(key.lastIndexOf('-') + 1),
        takenActionId: ACTIONS_TOLD.get(family),
        boardTier: family === 'line_board' ? boardTier : null,
        startDate: since,
      }),
    [key, family, boardTier, since],
  );
  const { data: hands } = useLoaded(load);
  // Null means closed. The drawer stays mounted beside the list and is told so through `isOpen`.
  const [openHandId, setOpenHandId] = useState<number | null>(null);
  // Covers both "not loaded yet" and "no such hands". It has to stand after the hooks, which must
  // run in the same order on each render.
  if (!hands?.length) return null;
  return (
    <>
      <ul aria-label="Example hands" className="-mx-2">
        {hands.map(({ handId, heroCards, heroPosition, resultBb }) => (
          <li key={handId}>
            <button
              type="button"
              onClick={() => setOpenHandId(handId)}
              className="-outline-offset-2 flex h-9 w-full items-center gap-3 rounded px-2 text-left transition hover:bg-ink/5"
            >
              <span className="flex gap-0.5">
                {splitCards(heroCards).map(card => (
                  <PlayingCard key={card} card={card} size="xs" />
                ))}
              </span>
              <span className="font-mono text-[11px]">{heroPosition ? seatName(heroPosition) : '—'}</span>
              <span
                className={`ml-auto font-mono text-[12px] ${isWinning(resultBb) ? 'text-green-ink' : 'text-stamp'}`}
              >
                {signedRate(resultBb)} bb
              </span>
            </button>
          </li>
        ))}
      </ul>
      <HandReviewDrawer handId={openHandId} isOpen={openHandId !== null} onClose={() => setOpenHandId(null)} />
    </>
  );
}
