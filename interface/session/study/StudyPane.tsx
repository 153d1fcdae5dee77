import { useMemo } from 'react';
import { oncePerHand } from '../../replay/hand/oncePerHand';
import { useReplay } from '../../replay/replayStore';
import { SessionStudyPanel } from '../../study';
import { openMoment } from './openMoment';
import { followStudiedHand, useOpenStudy } from './openStudy';

/** The session while it is studied, in place of its overview. */
export function StudyPane() {
  const { status, steps, chosenHandId } = useOpenStudy(study => study);
  const hands = useReplay(replay => replay.hands);
  const uploaded = useMemo(() => hands.filter(hand => hand.remote_id).map(asUploaded), [hands]);
  return (
    <SessionStudyPanel
      hands={uploaded}
      counts={status?.counts ?? null}
      rows={status?.live ?? NO_ROWS}
      stepsByHand={steps}
      chosenHandId={chosenHandId}
      onChoose={followStudiedHand}
      onOpenHand={handId => openMoment({ handId })}
    />
  );
}

const NO_ROWS = {};

/** Under the name that the service has for it. */
const asUploaded = oncePerHand(hand => ({ ...hand, _id: String(hand.remote_id) }));
