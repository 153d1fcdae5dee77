/*
 * Holds at most one finished session as an offer and shows it in the lower right corner. Events
 * from the bridge set or clear the offer, while the route and the occupied state only decide
 * whether it is drawn. An offer that arrives during practice therefore waits in the state and
 * appears afterwards. Each button ends by clearing it.
 */
import { X } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { useEffect, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import type { SessionEndedEvent } from '../../bridge/requests';
import { countOf } from '../../words/forms';
import { useIsOccupied } from '../kit/occupied';
import { appear } from '../look/motion';
import { Button } from '../pieces/Button';
import { IconButton } from '../pieces/IconButton';

/** There the lower right corner holds what the player presses next. */
const PRACTICE = /^\/(drill|training-plan)/;

/**
 * Offers to analyse the session that was just played, on whatever screen the player is, but after his practice, and when he has
 * finished what he writes. A newer one takes its place.
 */
export function SessionFinishedDialog() {
  const navigate = useNavigate();
  const isPractising = PRACTICE.test(useLocation().pathname);
  const isOccupied = useIsOccupied();
  const [offer, setOffer] = useState<SessionEndedEvent | null>(null);
  const withdraw = () => setOffer(null);
  useEffect(() => {
    // The effect runs once, so a captured `offer` would stay null here. The updater form reads the
    // current one instead, and a change to another session or another kind leaves it standing.
    const stops = [
      window.ostelvan.on('sessions:ended', setOffer),
      window.ostelvan.on('sessions:analysis-changed', ({ kind, id }) =>
        setOffer(offered => (kind === 'session' && id === offered?.sessionId ? null : offered)),
      ),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  function analyze(sessionId: number) {
    // Navigating alone would leave the dialog standing above the session's page, because only
    // practice routes hide it.
    navigate(`/session/${sessionId}`, { state: { autoAnalyze: true } });
    withdraw();
  }

  // AnimatePresence stays mounted around the condition, so that a leaving section can still be
  // animated. The key makes a newer session a new section instead of a change of text in the old
  // one.
  return (
    <AnimatePresence>
      {offer && !isPractising && !isOccupied && (
        <motion.section
          key={offer.sessionId}
          {...appear}
          role="dialog"
          aria-label="Session finished"
          className="fixed right-6 bottom-6 z-30 w-[340px] rounded-card border border-line-strong bg-raised p-5 shadow-raised"
        >
          <IconButton icon={X} label="Dismiss" onClick={withdraw} className="absolute! top-3 right-3" />
          <p className="type-caption text-accent">Session finished</p>
          <p className="mt-2 truncate pr-8 font-semibold" title={offer.title}>
            {offer.title}
          </p>
          <p className="type-small mt-1 text-text-2">
            {countOf(offer.handCount, 'hand')}. Analyze it while the session is fresh?
          </p>
          <div className="mt-4 flex justify-end gap-2">
            <Button look="quiet" onClick={withdraw}>
              Later
            </Button>
            <Button look="main" onClick={() => analyze(offer.sessionId)}>
              Analyze
            </Button>
          </div>
        </motion.section>
      )}
    </AnimatePresence>
  );
}
