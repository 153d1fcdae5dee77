import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { authStore } from '../../account/authStore';
import { goOnWith } from '../../kit/goOnWith';
import { replayStore } from '../../replay/replayStore';
import { createSessionStudy, NO_SESSION_STUDY, type SessionStudy } from '../../studyRuns';
import { openSession, type SessionContainer } from '../openSession';
import { dropStudiedHands, isHandComplete, showLiveStudy, takeStudiedHand, takeWrittenComments } from './studiedHands';

/** The study of the session on the session page. */
export const openStudy = createStore<SessionStudy>(() => NO_SESSION_STUDY);
export const useOpenStudy = <T>(select: (study: SessionStudy) => T) => useStore(openStudy, select);

let followed: ReturnType<typeof createSessionStudy> | null = null;
export const startOpenStudy = () => followed?.start();
/** By the service's id of the hand. Null follows whichever is solved. */
export const followStudiedHand = (handId: string | null) => followed?.choose(handId);

/** Follows the study of a session or sitting, and keeps its hands true, until the function that it gives is called. */
export function followOpenStudy(container: SessionContainer) {
  const study = createSessionStudy(container, { onHandSynced: takeStudiedHand, isHandComplete });
  followed = study;
  const stops = [
    study.store.subscribe(state => openStudy.setState(state, true)),
    study.follow(),
    openStudy.subscribe(showLiveStudy),
    replayStore.subscribe(takeWrittenComments),
    // An upload from before may be studied already.
    openSession.subscribe(({ session }, before) => {
      if (session && session.remote_id !== before.session?.remote_id) study.setRemoteSession(session.remote_id);
    }),
    window.ostelvan.on('analysis:otherService', () => study.setRemoteSession(null)),
    // The service answers nobody who is not signed in.
    authStore.subscribe(
      ({ isAuthenticated }) => isAuthenticated,
      isAuthenticated => void (isAuthenticated && study.load()),
    ),
    // A hand may also be analysed alone.
    window.ostelvan.on('analysis:complete', async ({ localHandId, handId: remoteHandId }) => {
      if (!remoteHandId) return;
      const { analysis } = await window.ostelvan.analysis
        .getAnalysis(localHandId)
        .catch(goOnWith({ analysis: null }, `[Session] The analysis of hand ${localHandId} is not shown`));
      if (followed === study) takeStudiedHand({ localHandId, remoteHandId, analysis });
    }),
  ];
  return () => {
    followed = null;
    dropStudiedHands();
    for (const stop of stops) stop();
    openStudy.setState(NO_SESSION_STUDY, true);
  };
}
