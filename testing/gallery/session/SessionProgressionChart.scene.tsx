/*
 * Shows the progression chart with many results and with a single one. The second still gets the
 * whole list of hands, so results and hands differ in length there.
 */
import { SessionProgressionChart } from '../../../interface/session/progression/SessionProgressionChart';
import type { SessionHand } from '../../../interface/session/sessionHand';

export const room = 'width';

/**
 * A slow wave of up to 4 and a quick one of up to 9, added: no result goes beyond 13 either way,
 * and the line is the same at each load.
 */
const RESULTS = Array.from({ length: 300 }, (_, hand) => Math.sin(hand / 9) * 4 + Math.cos(hand * 7) * 9);
/**
 * The id of a hand is the place of its result, from 0 to 299.
 */
const HANDS = RESULTS.map((_, id) => ({ id, hero_cards: 'AhTd', hero_position: 'BU' })) as SessionHand[];

export const Scene = () => (
  <div className="grid gap-4 md:grid-cols-2">
    <SessionProgressionChart results={RESULTS} hands={HANDS} onHandClick={() => {}} />
    <SessionProgressionChart results={RESULTS.slice(0, 1)} hands={HANDS} onHandClick={() => {}} />
  </div>
);
