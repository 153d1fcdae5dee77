/*
 * Builds the panel's rows in two steps: the ranges and the replayed line give pending rows at
 * once, and the charts fill them in later. Each row's request becomes a key, an effect fetches the
 * keys, and the answers come back through the chartAnswers store into resolveRow.
 */
import { useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { derivePreflopLine, type PreflopLine } from '../../../reads/preflop/preflopLine';
import { type PlayerRanges, type PreflopRangeRow, preflopRows, resolveRow } from '../../../reads/preflop/rangeRows';
import { useReplay } from '../../replay';
import { chartAnswers, fetchChartDecision, requestKey } from './chartDecisions';

type Options = { followReplay: boolean; heroDecides: boolean };

/** A row for each player who matters before the flop, with its chart as soon as that is there. */
export function usePreflopDecision(
  playerRanges: PlayerRanges | null | undefined,
  heroPos: string | null | undefined,
  { followReplay, heroDecides }: Options,
): PreflopRangeRow[] {
  // As a text, so that steps that change nothing here draw nothing.
  const written = useReplay(({ hand, currentActionIndex }) =>
    followReplay && hand ? JSON.stringify(derivePreflopLine(hand, currentActionIndex)) : 'null',
  );
  const pending = useMemo(
    () => preflopRows({ playerRanges, line: JSON.parse(written) as PreflopLine | null, heroPos, heroDecides }),
    [playerRanges, written, heroPos, heroDecides],
  );
  // A row without a request keeps an empty key, so that `keys`, `answers` and `pending` stay in
  // step by place.
  const keys = pending.map(({ request }) => (request ? requestKey(request) : ''));
  // `keys` is a new array on each render; one joined text lets the effect run only when its
  // content changes. No key may hold a "|" itself.
  const wanted = keys.filter(Boolean).join('|');
  useEffect(() => {
    for (const key of new Set(wanted.split('|').filter(Boolean))) void fetchChartDecision(key);
  }, [wanted]);

  // The selector builds a new array each time, so without the shallow comparison it would count as
  // changed on each read.
  const answers = useStore(
    chartAnswers,
    useShallow(known => keys.map(key => known[key])),
  );
  return useMemo(
    () => pending.map((row, place) => resolveRow(row, answers[place], playerRanges)),
    [pending, answers, playerRanges],
  );
}
