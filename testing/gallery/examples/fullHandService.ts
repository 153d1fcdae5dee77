/*
 * Lets the full-hand drills run against a dealer inside the page. The replaced window.fetch passes
 * session requests to that dealer and answers the training plan itself. After each of the dealer's
 * answers a timer collects the studies that are waiting and feeds them into the session store one
 * by one, as pushed news would arrive. A scene imports this first and then calls openFullHands,
 * which starts a session through the store.
 */
import type { TrainingPlan } from '../../../drills/trainingPlan';
import { drillSessionStore } from '../../../interface/drillPlay';
import { outside } from '../../../interface/service';
import { createDrillDealer, type DrillNews } from '../../drillDealer';

/**
 * A service that deals whole hands, one after the other. `?hero=BTN` gives the player the button, `?plan=1` lets him drill a block
 * of his training plan, `?fails=next-hand` refuses a request, and `?isNew=1` has him take the tour first.
 */
const wanted = new URLSearchParams(location.search);
const dealer = createDrillDealer({
  seed: Number(wanted.get('seed') ?? 4),
  hero: wanted.get('hero') === 'BTN' ? 'BTN' : 'BB',
});
/**
 * What follows this prefix is all that the dealer sees of an address.
 */
const ROOT = '/full-hands/v1/drill-play/sessions';
const THINKS_MS = 250;

const plan: TrainingPlan = {
  eligible: true,
  title: 'Stand your ground',
  blocks: [
    {
      key: 'calls|stable_bluff_catcher|turn',
      handLabel: 'solid bluff catchers',
      handFunction: 'stable_bluff_catcher',
      street: 'turn',
      handsPlayed: 4,
      handsToComplete: 10,
    },
  ],
};
/**
 * Names the same axis, hand function and street as the block of the plan above, so that the
 * session counts as a drill of it. Keep the two alike.
 */
const signature = { axis: 'calls', handFunction: 'stable_bluff_catcher', context: { street: 'turn' } };

if (!wanted.has('isNew')) {
  localStorage.setItem('drillPlay.onboarding.introSeen', '1');
  localStorage.setItem('drillPlay.onboarding.revealSeen', '1');
}
const askOthers = window.fetch;
outside.serviceUrl = `${location.origin}/full-hands`;
Object.assign(window.ostelvan, { auth: { getToken: async () => ({ success: true, token: 'gallery' }) } });

window.fetch = async (address, options) => {
  const { pathname } = new URL(String(address), location.origin);
  if (!pathname.startsWith('/full-hands')) return askOthers(address, options);
  await new Promise(resolve => setTimeout(resolve, THINKS_MS));
  // A pathname holds no question mark, so without the parameter this fits no address. With
  // next-hand, only addresses that end so are refused.
  if (pathname.endsWith(wanted.get('fails') ?? '?')) {
    return Response.json({ message: 'The table is out of reach.' }, { status: 500 });
  }
  if (pathname.endsWith('/training-plan')) return Response.json({ data: plan });
  if (!pathname.startsWith(ROOT)) return Response.json({}, { status: 404 });
  const body = options?.body ? JSON.parse(String(options.body)) : {};
  const answer = dealer.answer(options?.method ?? 'GET', pathname.slice(ROOT.length), body);
  // The studies start 600 ms from here, so the answer is normally with the page before news of its
  // hand comes.
  setTimeout(tellStudies, 600);
  return Response.json(answer.body, { status: answer.status });
};

/** In the place of the channels. */
function tellStudies() {
  const news = dealer.waitingIds().flatMap(id => dealer.study(id));
  // Spaces the news half a second apart in the dealer's order: the first at once, the third after
  // 1000 ms.
  for (const [place, one] of news.entries()) setTimeout(hear, 500 * place, one);
}
function hear([name, event]: DrillNews) {
  // Read anew for each piece of news, since the store may have changed in the half second between
  // two.
  const session = drillSessionStore.getState();
  if (name === 'analysis_complete') session.markHandAnalyzed(event.drillTableId, event.handId, event);
  if (name === 'study_step') session.applyStudyPush(name, event);
  if (name === 'study_hand') session.applyStudyPush(name, event);
}

/** What a scene begins with. */
export async function openFullHands() {
  await drillSessionStore.getState().startSession({ conceptId: 'facing-cbet', format: 'cash' });
  if (wanted.has('plan')) drillSessionStore.setState({ signature });
}
