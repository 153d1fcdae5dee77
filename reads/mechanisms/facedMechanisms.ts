import { formatPct as pct } from '../../poker/numberFormats';
import { capitalized } from '../../words/forms';
import { copyText, namingClause } from '../copy/copy';
import { LEAST_LOSS } from '../outlook/showdown';
import { asBluffs, classDisplayName, withHands } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import { relationPhrase, shareWord } from '../phrases/scales';
import type { Mechanism, MechanismContext } from './mechanism';

const isCall = ({ played }: MechanismContext) => played.play === 'call';
const isRaise = ({ played }: MechanismContext) => played.play === 'raise';
const needed = ({ price }: MechanismContext) => price!.required_equity;
const equity = ({ price }: MechanismContext) => price!.equity_vs_live_range;
const oneDecimal = { digits: 1 };

/** Who beats most of what bets catches no bluffs: he is paid. */
const isBluffCatcher = ({ ahead }: MechanismContext) => ahead === null || ahead < 0.7;
const isBehind = ({ ahead }: MechanismContext) => ahead !== null && ahead < 0.35;

/** Somebody has bet. The first that holds and has a voice speaks. */
export const FACED_MECHANISMS = [
  {
    id: 'cannot_lose',
    tag: 'freeroll',
    when: it => isCall(it) && it.showdown !== null && it.showdown.lose < LEAST_LOSS && it.showdown.tie > 0.3,
    evidence: ({ showdown }) =>
      copyText(showdown!.ahead < 0.02 ? 'cannot_lose.evidence.split' : 'cannot_lose.evidence.full', {
        tie: shareWord(showdown!.tie),
      }),
    ...inEveryRegister(it => {
      const even = it.facts.MATCHUP?.donors.find(([, eq]) => Math.abs(eq - 0.5) <= 0.06);
      return it.say(it.showdown!.ahead < 0.02 ? 'cannot_lose.lead.split' : 'cannot_lose.lead.any', 0, {
        chopName: even ? withHands(classDisplayName(even[0])) : 'made hands',
      });
    }),
  },
  {
    id: 'bluff_catch_price',
    tag: 'bluffcatch',
    when: it =>
      isCall(it) &&
      isBluffCatcher(it) &&
      it.showdown !== null &&
      it.showdown.ahead >= needed(it) &&
      it.showdown.lose >= 0.1,
    evidence: it =>
      copyText('bluff_catch_price.evidence', { beat: pct(it.showdown!.ahead), req: pct(needed(it), oneDecimal) }),
    ...inEveryRegister(it => it.say('bluff_catch_price.lead.any', 8, { claimKeyV2: 'price' })),
  },
  {
    id: 'clean_fold',
    when: it => it.played.play === 'fold' && it.price !== undefined,
    evidence: it =>
      copyText('clean_fold.evidence', { reqEq: pct(needed(it)), relation: relationPhrase(equity(it), needed(it)) }),
    voice(it) {
      if (foldsForLater(it)) return it.say('clean_fold.lead.later', 9);
      const first = it.say('clean_fold.lead.clear', 9, {
        whatClaim: namingClause('clean_fold.clause.what', 'deadName', it.deadName),
        bkKey: it.beats > 0.02 ? 'b-beats' : 'lead',
      });
      const deadName = it.deadName && withHands(it.deadName);
      const second = it.say('clean_fold.lead.clear_story', 9, {
        deadNameClauseV2: namingClause('clean_fold.clause.dead_name_v2', 'deadName', deadName),
      });
      return [...first, ...second];
    },
    close: it => it.say(foldsForLater(it) ? 'clean_fold.lead.later_close' : 'clean_fold.lead.close', 16),
  },
  {
    id: 'bluffcatch_call',
    tag: 'bluffcatch',
    when: it =>
      isCall(it) && isBluffCatcher(it) && !(isBehind(it) && it.drawName !== null) && (it.unmadeShare ?? 0) >= 0.5,
    evidence: it =>
      copyText('bluffcatch_call.evidence', {
        donorNames: joinList(it.bluffs) || 'high-card bluffs',
        priceClause: it.price
          ? `. You need ${pct(needed(it), oneDecimal)} to call and hold ${pct(equity(it), oneDecimal)}`
          : '',
      }),
    voice(it) {
      const room = priceRoom(it);
      return it.say('bluffcatch_call.lead.clear', 18, {
        me: capitalized(it.heroName),
        who: bluffsPhrase(it),
        priceLineText: copyText(`bluffcatch_call.price_room.${room}`),
        raiseNote:
          it.raiseFreq >= 0.1 ? ' The solver mixes in some raises too, but the call is the spine of the plan.' : '',
      });
    },
    close: it => it.say('bluffcatch_call.lead.close', 19, { whoBare: bluffsPhrase(it).replace(/^the /, '') }),
  },
  {
    id: 'draw_call',
    when: it =>
      isCall(it) &&
      isBehind(it) &&
      it.drawName !== null &&
      it.price !== undefined &&
      (equity(it) >= needed(it) || isImpliedOddsCall(it)),
    evidence: it =>
      copyText('draw_call.evidence', {
        ahead: pct(it.ahead),
        req: pct(needed(it), oneDecimal),
        eq: pct(equity(it), oneDecimal),
      }),
    voice(it) {
      const behindWord = copyText(`draw_call.word.${it.ahead! <= 0.1 ? 'behind_all' : 'behind_most'}`);
      const draw = it.drawName;
      return isImpliedOddsCall(it)
        ? it.say('draw_call.lead.implied', 23, { behindWord, draw, who: whoBeatsYou(it) })
        : it.say('draw_call.lead.clear', 21, { behindWord, draw, priceClause: drawPrice(it) });
    },
    close: it => it.say('draw_call.lead.close', 22, { draw: it.drawName, priceClause: drawPrice(it) }),
  },
  {
    id: 'value_farm_call',
    tag: 'keepin',
    when: it => isCall(it) && it.soft > 0 && it.soft >= it.beats && !isBehind(it),
    evidence: it =>
      copyText(it.canBet ? 'value_farm_call.evidence' : 'value_farm_call.evidence_all_in', { soft: pct(it.soft) }),
    voice(it) {
      const who = donorHands(it);
      if (!mayRaise(it)) {
        return it.say('value_farm_call.lead.clear', 10, {
          betStillClauseV1: namingClause('value_farm_call.clause.bet_still_v1', 'who', who),
          betStillClauseV2: namingClause('value_farm_call.clause.bet_still_v2', 'who', who),
        });
      }
      const lead = it.say('value_farm_call.lead.clear_raiselive', 10, {
        favorClaim: `it folds out the ${who ?? 'junk'} he is betting and keeps the hands that beat you`,
        rkKey: it.raiseKey,
        mostClauseV2: namingClause('value_farm_call.clause.most_v2', 'who', who),
      });
      return it.isPruned ? [...lead, ...it.say('value_farm_call.lead.pruned_note', 10)] : lead;
    },
    close(it) {
      const who = donorHands(it);
      const claims = {
        moneyClaimV1: who
          ? `his bet is full of ${who} that cannot beat you, and calling keeps them in`
          : 'most of his bet cannot beat you, and calling keeps exactly those hands in',
        aheadClaimV2: `he is still betting ${who ?? 'hands'} you beat`,
      };
      if (!mayRaise(it)) return it.say('value_farm_call.lead.close', 15, claims);
      const closingClaimV3 = `calling keeps his weaker hands in the pot${who ? `, mostly ${who}` : ''}`;
      return it.say('value_farm_call.lead.close_raiselive', 15, { ...claims, closingClaimV3, rkKey: it.raiseKey });
    },
  },
  {
    id: 'pressure_raise',
    when: it => isRaise(it) && it.beats > 0.45,
    evidence: it => copyText('pressure_raise.evidence', { beats: pct(it.beats) }),
    voice: it => it.say('pressure_raise.lead.clear', 0, { rkKey: it.raiseKey }),
    close: null,
  },
  {
    id: 'value_raise',
    when: isRaise,
    evidence: it => copyText('value_raise.evidence', { chargedShare: pct(1 - it.beats) }),
    voice: it => it.say('value_raise.lead.clear', 0),
    close: null,
  },
] as const satisfies Mechanism[];

function inEveryRegister(voice: Mechanism['voice']) {
  return { voice, close: voice };
}

/** The hand wins often enough for the price, if only nobody bet any more. */
const foldsForLater = (it: MechanismContext) => it.comingStreet !== null && equity(it) >= needed(it);

const mayRaise = ({ raiseFreq, isPruned }: MechanismContext) => raiseFreq >= 0.05 || isPruned;
const donorHands = ({ donors }: MechanismContext) => joinList(donors.map(withHands)) || null;

/** "the ace-high and king-high bluffs" */
const bluffsPhrase = ({ bluffs }: MechanismContext) =>
  bluffs.length > 0 ? `the ${joinList(bluffs.map(asBluffs))} bluffs` : 'his bluffs';

function priceRoom(it: MechanismContext) {
  const room = equity(it) - needed(it);
  return room >= 0.08 ? 'clear' : room >= 0.03 ? 'ok' : 'thin';
}

const drawPrice = (it: MechanismContext) =>
  copyText(`draw_call.word.${equity(it) >= 1.3 * needed(it) ? 'price_cheap' : 'price_covers'}`);

/** A little short of the price, and called all the same. */
const isImpliedOddsCall = (it: MechanismContext) =>
  it.comingStreet !== null && it.played.share >= 0.9 && equity(it) < needed(it) && equity(it) >= 0.8 * needed(it);

/** Who pays when the draw gets there. */
const whoBeatsYou = ({ facts }: MechanismContext) => {
  const names = (facts.MATCHUP?.donors ?? []).map(([family]) => withHands(classDisplayName(family)));
  return joinList([...new Set(names)].slice(0, 2)) || 'the hands that beat you now';
};
